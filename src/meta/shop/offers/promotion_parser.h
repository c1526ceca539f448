#pragma once

#include "meta/events/event_factory.h"

namespace quintara::meta {

enum class EPromotionRewardType { Undefined = -1, DefinitionReward, DefinedReward, DefinedSpellbookReward };

// Parses the backend's records of special offers. A record's parameters describe an authored package, a reward of one
// kind, or a spellbook. They are listed in server/check_schedule.cpp.
class PromotionParser : public IEventParser {
public:
    std::shared_ptr<Event> Parse(const backend::BackendEvent& record) const override;
    // Updates only the priority and the number of purchases that are left.
    void UpdateEvent(Event& event, const backend::BackendEvent& record) const override;
};

}
