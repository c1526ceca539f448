#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "core/messaging/command.h"
#include "engine/signal.h"

namespace quintara::player {
class Hero;
struct Reward;
}

namespace quintara::meta {

// The kinds of badges. Each badge also has an id, whose meaning depends on the kind. The numbers are stored.
enum class ENotificationEvents {
    SpellUnlocked = 1,  // id of the slot in the spell tree, not of the spell
    SpellUpgrade = 2,
    SkinUnlocked = 11,
    SkinDiscovered = 12,
    HeroUnlocked = 21,  // id of the character
    EmoteUnlocked = 31,
    KTPlayActivity = 101,  // the id is always 0
    KTPlayActivity_Tab = 102,
};

class NotificationAddedSignal : public engine::Signal<ENotificationEvents, int> {};
class NotificationRemovedSignal : public engine::Signal<ENotificationEvents, int> {};
class NotificationsUpdatedSignal : public engine::Signal<> {};  // raised after each change, when it is already saved

// Badges that mark content as new until the player has looked at it. Screens query and remove them. Before Initialize
// nothing is saved, and Initialize replaces the current badges by the stored ones.
class NotificationService : public core::IService {
public:
    struct Badges {
        ENotificationEvents kind;
        std::vector<int> ids;
    };

    void Initialize(std::string key);  // `key`: where the badges are stored in the preferences
    bool IsInitialized() const { return isInitialized; }

    void AddNotification(ENotificationEvents kind, int definitionId);
    void RemoveNotification(ENotificationEvents kind, int definitionId);
    // These dispatch NotificationRemovedSignal before they remove the badges.
    void RemoveNotificationsOfEvent(ENotificationEvents kind);
    void RemoveAllNotifications();

    bool HasNotification(ENotificationEvents kind, int definitionId) const;
    int GetNotificationCountOfEvent(ENotificationEvents kind) const;
    int GetNotificationCountOfEvents(const std::vector<ENotificationEvents>& kinds) const;
    int GetUniqueNotificationCountOfEvents(const std::vector<ENotificationEvents>& kinds) const;  // counts each id once
    int GetTotalNoticationCount() const;
    int GetNotificationCount(ENotificationEvents kind, const std::function<bool(int)>& validator) const;
    void ForeachNotification(ENotificationEvents kind, const std::function<void(int)>& functor) const;
    const std::vector<Badges>& GetAllNotifications() const { return notifications; }

    void CleanUp();  // removes badges of content that no longer exists, without a signal and without saving
    void Save() const;

private:
    const std::vector<int>& GetNofiticationsOfEvent(ENotificationEvents kind) const;
    std::vector<int>* Find(ENotificationEvents kind);
    std::vector<int>& FindOrAdd(ENotificationEvents kind);
    void Load(std::string_view key);
    void SaveAndAnnounce() const;

    bool isInitialized = false;
    std::string preferenceKey;
    std::vector<Badges> notifications;  // in the order in which the kinds were first used
};

// Adds the badges for what a reward has unlocked.
class UpdateNotificationsFromRewardCommand : public core::ICommand<std::shared_ptr<player::Reward>> {
public:
    void Execute(const std::shared_ptr<player::Reward>& reward) override;
};

// The number of badges of one hero.
namespace HeroNotifications {

int GetSkinNotificationCount(const player::Hero& hero);  // counts visible skins, each at most once
int GetEmoteNotificationCount(const player::Hero& hero);
bool HasSpellNotifications(const player::Hero& hero);

}

}
