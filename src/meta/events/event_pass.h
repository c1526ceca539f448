#pragma once

#include <string_view>

#include "engine/life.h"
#include "engine/time.h"
#include "meta/progression/spell_sharing_service.h"

namespace quintara::meta {

// Something that the owner of the event pass gets.
class IEventPassFeature : public engine::Living {
public:
    virtual std::string_view Name() const = 0;  // for the log
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
};

// Quests run side by side.
class QuestEventPassFeature : public IEventPassFeature {
public:
    std::string_view Name() const override { return "QuestEventPassFeature"; }
    void Activate() override;
    void Deactivate() override;
};

// Raises the limits of spell sharing to those that the backend allows with a pass.
class SpellsharingEventPassFeature : public IEventPassFeature, public ISpellSharingModifier {
public:
    std::string_view Name() const override { return "SpellsharingEventPassFeature"; }
    void Activate() override;
    void Deactivate() override;

    int AddSoftCurrencyCap(int cap) const override;
    int AddRequestSize(int requestSize) const override;
};

// Tells the player in the menu that the pass ends soon, that it has ended, and at a later start that it ended recently.
class EventPassNotificationHandler {
public:
    EventPassNotificationHandler(engine::TimeSpan reminderTimeBeforeExpiration,
                                 engine::TimeSpan reminderTimeAfterExpiration)
        : reminderTimeBeforeExpiration(reminderTimeBeforeExpiration),
          reminderTimeAfterExpiration(reminderTimeAfterExpiration) {}

    void InitState(bool ownsPass);
    void UpdatePassState(bool ownsPass, engine::TimeSpan remainingTime);

private:
    const engine::TimeSpan reminderTimeBeforeExpiration, reminderTimeAfterExpiration;
    bool hasPass = false;
    bool hasShownReminder = false;
};

}
