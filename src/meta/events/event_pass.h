#pragma once

#include <string_view>

#include "engine/life.h"
#include "engine/time.h"
#include "meta/menu/menu_action_service.h"
#include "meta/progression/spell_sharing_service.h"

namespace quintara::meta {

// An advantage for the owners of the event pass.
class IEventPassFeature : public engine::Living {
public:
    virtual std::string_view Name() const = 0;  // for the log
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
};

// Several quests can run at the same time.
class QuestEventPassFeature : public IEventPassFeature {
public:
    std::string_view Name() const override { return "QuestEventPassFeature"; }
    void Activate() override;
    void Deactivate() override;
};

// Raises the limits of spell sharing to the backend's limits for owners of a pass.
class SpellsharingEventPassFeature : public IEventPassFeature, public ISpellSharingModifier {
public:
    std::string_view Name() const override { return "SpellsharingEventPassFeature"; }
    void Activate() override;
    void Deactivate() override;

    int AddSoftCurrencyCap(int cap) const override;
    int AddRequestSize(int requestSize) const override;
};

// Notifies the player in the menu when the pass is about to end and when it has ended. Until some days after that, each
// start of the game reminds him of it.
class EventPassNotificationHandler {
public:
    EventPassNotificationHandler(engine::TimeSpan reminderTimeBeforeExpiration,
                                 engine::TimeSpan reminderTimeAfterExpiration)
        : reminderTimeBeforeExpiration(reminderTimeBeforeExpiration),
          reminderTimeAfterExpiration(reminderTimeAfterExpiration) {}

    void InitState(bool ownsPass);
    void UpdatePassState(bool ownsPass, engine::TimeSpan remainingTime);

private:
    void Notify(const char* message);

    const engine::TimeSpan reminderTimeBeforeExpiration, reminderTimeAfterExpiration;
    bool hasPass = false;
    bool hasShownReminder = false;
    MenuActionHandle notice;  // may still wait for an idle menu
};

}
