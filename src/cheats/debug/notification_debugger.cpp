/*
 * Turns a developer's commands into calls of the notification service. One group works with the
 * event type and definition id set in the fields, or with all notifications at once. The other
 * ignores these fields: it walks through the local user's unlocked heroes and adds a notification
 * for each hero, spell or skin it finds.
 */
#include "cheats/debug/notification_debugger.h"

#include "core/logging/log_manager.h"
#include "match/spells/owned_spell.h"
#include "player/game_state.h"
#include "player/hero.h"

namespace quintara::cheats {

using meta::ENotificationEvents;

void NotificationDebugger::Describe(engine::Description<NotificationDebugger>& d) {
    using D = NotificationDebugger;
    d.Base<Component>()
        .Fields<&D::eventType, &D::definitionId>()
        .Call<&D::LogNotificationCountForEvent>("LogNotificationCountForEvent")
        .Call<&D::LogTotalNotificationCount>("LogTotalNotificationCount")
        .Call<&D::AddNotification>("AddNotification")
        .Call<&D::ClearNotification>("ClearNotification")
        .Call<&D::ClearNotificationsOfEvent>("ClearNotificationsOfEvent")
        .Call<&D::ClearAllNotifications>("ClearAllNotifications")
        .Call<&D::CleanUp>("CleanUp")
        .Call<&D::UnlockHeroes>("UnlockHeroes")
        .Call<&D::UnlockSpells>("UnlockSpells")
        .Call<&D::UnlockSkins>("UnlockSkins");
}

// Looks the service up anew on each call. Use the reference within the same statement, as the
// callers here do, because nothing in this class keeps the service alive.
static meta::NotificationService& Badges() { return *core::GlobalContext::GetService<meta::NotificationService>(); }

// Returns plain pointers to heroes that the user's storage still owns. Use the list at once and
// don't keep it, since it doesn't follow later changes in the storage.
static std::vector<const player::Hero*> UnlockedHeroes() {
    std::vector<const player::Hero*> heroes;
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        if (!hero->IsLocked()) heroes.push_back(hero.get());
    }
    return heroes;
}

void NotificationDebugger::LogNotificationCountForEvent() {
    core::Logger<NotificationDebugger>().LogInfo("Notifications for event {0}: {1}", eventType,
                                                 Badges().GetNotificationCountOfEvent(eventType));
}

void NotificationDebugger::LogTotalNotificationCount() {
    core::Logger<NotificationDebugger>().LogInfo("Notifications: {0}", Badges().GetTotalNoticationCount());
}

void NotificationDebugger::AddNotification() { Badges().AddNotification(eventType, definitionId); }
// Addresses the notification by the same pair of event type and id as AddNotification, so with
// unchanged fields it targets the one added there.
void NotificationDebugger::ClearNotification() { Badges().RemoveNotification(eventType, definitionId); }
void NotificationDebugger::ClearNotificationsOfEvent() { Badges().RemoveNotificationsOfEvent(eventType); }
void NotificationDebugger::ClearAllNotifications() { Badges().RemoveAllNotifications(); }
void NotificationDebugger::CleanUp() { Badges().CleanUp(); }

void NotificationDebugger::UnlockHeroes() {
    for (const auto* hero : UnlockedHeroes()) {
        Badges().AddNotification(ENotificationEvents::HeroUnlocked, hero->Definition().Id());
    }
}

// A spell counts only if both it and its hero are unlocked. A hero with three spells, one of them
// locked, leads to two calls, and a locked hero leads to none. The id is that of the spell's slot
// definition.
void NotificationDebugger::UnlockSpells() {
    for (const auto* hero : UnlockedHeroes()) {
        for (const auto& spell : hero->SpellTree().SpellList()) {
            if (spell->IsLocked()) continue;
            Badges().AddNotification(ENotificationEvents::SpellUnlocked, spell->SpellSlotDefinitionId());
        }
    }
}

// The event stands for discovery and not for unlocking, so a skin's own lock isn't checked. Skins
// of locked heroes are still left out.
void NotificationDebugger::UnlockSkins() {
    for (const auto* hero : UnlockedHeroes()) {
        for (const auto& skin : hero->skinStorage.GetSkins()) {
            Badges().AddNotification(ENotificationEvents::SkinDiscovered, skin->Id());
        }
    }
}

}
