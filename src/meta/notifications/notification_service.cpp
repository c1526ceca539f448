/*
 * Keeps badges as one list of ids per kind, saves them in local storage and announces changes by
 * signals. Initialize sets the key, moves badges over from the old key, loads them and drops the
 * ids that the game database does not contain. Adding and removing a badge raise a signal of their
 * own and then end in SaveAndAnnounce, while the queries read through GetNofiticationsOfEvent.
 * UpdateNotificationsFromRewardCommand turns received rewards into badges, and the
 * HeroNotifications functions look them up for the content of one hero.
 */
#include "meta/notifications/notification_service.h"

#include <algorithm>
#include <set>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_tree.h"
#include "player/game_database.h"
#include "player/hero.h"
#include "player/shared/reward.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using enum ENotificationEvents;

namespace {

constexpr std::string_view keyWithoutPlayerTag = "qnt-notifications";  // used by earlier versions

// One badge in its stored form. Save flattens the lists into these records, and Load groups them
// by kind again.
struct SerializedNotification {
    int EventId = 0, DefinitionId = 0;

    // The order of the fields is part of the stored format. Swapping them would misread the badges
    // that are already on devices.
    static void Transfer(auto& bytes, auto& record) { bytes(record.EventId, record.DefinitionId); }
};

core::IBrendixLogger& BadgeLog() { return core::Logger<NotificationService>(); }

}

void NotificationService::Initialize(std::string key) {
    preferenceKey = std::move(key);
    // Both members must be set before the migration below: Save does nothing while this is false,
    // and it writes to `preferenceKey`.
    isInitialized = true;
    const auto store = GetService<toolbox::ILocalStorageReader>();
    // Migrates only if this player has no stored badges yet. The old key is deleted after the new
    // one is written, so the first player to get here on a device takes over the old badges and
    // later players find none.
    if (!store->HasValue(preferenceKey) && store->HasValue(keyWithoutPlayerTag)) {
        BadgeLog().LogDebug("Migrating notifications!");
        Load(keyWithoutPlayerTag);
        Save();
        GetService<toolbox::ILocalStorageWriter>()->Delete(keyWithoutPlayerTag);
    }
    // Load also clears the list, so without a stored value the player starts with no badges.
    Load(preferenceKey);
    // The list without the outdated badges reaches the storage only with the next Save.
    CleanUp();
}

// If the stored value is damaged, the records before the damage are kept.
void NotificationService::Load(std::string_view key) {
    // Clears before looking for the key, so that badges from before do not mix with those of this
    // key.
    notifications.clear();
    const auto store = GetService<toolbox::ILocalStorageReader>();
    if (!store->HasValue(key)) return;
    try {
        const engine::Bytes bytes = store->GetBytes(key);
        engine::ByteReader reader(bytes);
        // An empty value counts as zero records, because reading a count from it would fail.
        for (int left = bytes.empty() ? 0 : reader.Read<int>(); left > 0; --left) {
            const auto record = reader.Read<SerializedNotification>();
            // A number that matches no enumerator is kept as it is. CleanUp does not touch such a
            // kind, so Save writes it back.
            FindOrAdd(static_cast<ENotificationEvents>(record.EventId)).push_back(record.DefinitionId);
        }
        BadgeLog().LogDebug("Notifications loaded");
    } catch (const std::exception& error) {
        BadgeLog().LogWarning("The stored notifications are damaged: {0}", error.what());
    }
}

void NotificationService::Save() const {
    // Before Initialize there is no key to save under.
    if (!isInitialized) return;
    std::vector<SerializedNotification> records;
    // With the ids 5 and 7 under HeroUnlocked, this gives the records (21, 5) and (21, 7). A kind
    // with an empty list leaves no record, so it is absent after the next Load.
    for (const auto& [kind, ids] : notifications) {
        for (const int id : ids) records.push_back({static_cast<int>(kind), id});
    }
    GetService<toolbox::ILocalStorageWriter>()->SetBytes(preferenceKey, engine::ToBytes(records));
}

void NotificationService::SaveAndAnnounce() const {
    Save();
    GetSignal<NotificationsUpdatedSignal>().Dispatch();
}

// Collects the ids of all existing content, then erases the badges whose id is not among them.
void NotificationService::CleanUp() {
    std::set<int> characters, skins, slots, emotes;
    for (const auto* character : player::Database().characterDatabase.GetCharacters()) {
        characters.insert(character->Id());
        // The default skin is added on its own, so it counts even if `skins` does not list it. The
        // set absorbs it if it does.
        if (character->defaultSkin) skins.insert(character->defaultSkin->Id());
        for (const auto* skin : character->skins) skins.insert(skin->Id());
        for (const auto* emote : character->emotes) emotes.insert(emote->Id());
        if (!character->spellTree) continue;
        for (const auto& slot : character->spellTree->spells) slots.insert(slot.id);
    }
    // The pairs refer to the sets above instead of copying them, and two kinds can share one set.
    // Kinds that are not listed here, such as KTPlayActivity, keep all their badges.
    const std::pair<ENotificationEvents, const std::set<int>&> contents[] = {
        {HeroUnlocked, characters}, {SkinUnlocked, skins}, {SkinDiscovered, skins},
        {SpellUnlocked, slots},     {SpellUpgrade, slots}, {EmoteUnlocked, emotes},
    };
    for (const auto& content : contents) {
        auto* const ids = Find(content.first);
        const auto removed = ids ? std::erase_if(*ids, [&](int id) { return !content.second.contains(id); }) : 0;
        if (removed > 0) BadgeLog().LogInfo("Removed {0} notifications of type {1}", removed, content.first);
    }
}

void NotificationService::AddNotification(ENotificationEvents kind, int definitionId) {
    // A badge that is already there causes no signal and no save, so adding never creates a
    // duplicate.
    if (HasNotification(kind, definitionId)) return;
    FindOrAdd(kind).push_back(definitionId);
    BadgeLog().LogDebug("Notification added for event {0} definitionId: {1}", kind, definitionId);
    // Listeners already find the badge in the list at this point, but it is saved only afterwards.
    GetSignal<NotificationAddedSignal>().Dispatch(kind, definitionId);
    SaveAndAnnounce();
}

void NotificationService::RemoveNotification(ENotificationEvents kind, int definitionId) {
    auto* const ids = Find(kind);
    // std::erase returns how many ids it has removed. If there was none, listeners hear nothing
    // and nothing is written.
    if (!ids || std::erase(*ids, definitionId) == 0) return;
    GetSignal<NotificationRemovedSignal>().Dispatch(kind, definitionId);
    SaveAndAnnounce();
    BadgeLog().LogDebug("Notification removed for event {0} definitionId {1}", kind, definitionId);
}

// The callbacks may change the badges, so these functions iterate over copies.
void NotificationService::RemoveNotificationsOfEvent(ENotificationEvents kind) {
    if (!Find(kind)) return;
    ForeachNotification(kind, [kind](int id) { GetSignal<NotificationRemovedSignal>().Dispatch(kind, id); });
    // Looks the list up again instead of reusing the first result. A listener may have added a
    // badge of a new kind, and when `notifications` grows, its elements can move.
    if (auto* const ids = Find(kind)) ids->clear();
    BadgeLog().LogDebug("Notifications cleared for event: {0}", kind);
    SaveAndAnnounce();
}

void NotificationService::RemoveAllNotifications() {
    // The copy lives until the loop ends, so listeners may change `notifications` in the meantime.
    for (const auto& [kind, ids] : std::vector(notifications)) {
        for (const int id : ids) GetSignal<NotificationRemovedSignal>().Dispatch(kind, id);
    }
    notifications.clear();
    BadgeLog().LogDebug("All Notifications cleared");
    SaveAndAnnounce();
}

void NotificationService::ForeachNotification(ENotificationEvents kind, const std::function<void(int)>& functor) const {
    // The functor sees exactly the ids that were present at the start, even if it adds or removes
    // badges itself.
    for (const int id : std::vector(GetNofiticationsOfEvent(kind))) functor(id);
}

bool NotificationService::HasNotification(ENotificationEvents kind, int definitionId) const {
    return std::ranges::count(GetNofiticationsOfEvent(kind), definitionId) > 0;
}

int NotificationService::GetNotificationCountOfEvent(ENotificationEvents kind) const {
    return static_cast<int>(GetNofiticationsOfEvent(kind).size());
}

// Adds up the lengths of the lists. If id 7 has a badge under both SkinUnlocked and
// SkinDiscovered, it counts twice here, but once in GetUniqueNotificationCountOfEvents.
int NotificationService::GetNotificationCountOfEvents(const std::vector<ENotificationEvents>& kinds) const {
    int count = 0;
    for (const auto kind : kinds) count += GetNotificationCountOfEvent(kind);
    return count;
}

int NotificationService::GetUniqueNotificationCountOfEvents(const std::vector<ENotificationEvents>& kinds) const {
    std::set<int> ids;
    for (const auto kind : kinds) ForeachNotification(kind, [&](int id) { ids.insert(id); });
    return static_cast<int>(ids.size());
}

int NotificationService::GetTotalNoticationCount() const {
    int count = 0;
    for (const auto& badges : notifications) count += static_cast<int>(badges.ids.size());
    return count;
}

int NotificationService::GetNotificationCount(ENotificationEvents kind,
                                              const std::function<bool(int)>& validator) const {
    int count = 0;
    // The validator's bool adds 1 or 0.
    ForeachNotification(kind, [&](int id) { count += validator(id); });
    return count;
}

const std::vector<int>& NotificationService::GetNofiticationsOfEvent(ENotificationEvents kind) const {
    // Lets the function return a reference even for a kind that has no list, so the queries need
    // no null check.
    static const std::vector<int> none;
    const auto found = std::ranges::find(notifications, kind, &Badges::kind);
    return found == notifications.end() ? none : found->ids;
}

// The pointer is valid only until `notifications` grows or is cleared, so do not keep it across a
// signal.
std::vector<int>* NotificationService::Find(ENotificationEvents kind) {
    const auto found = std::ranges::find(notifications, kind, &Badges::kind);
    return found == notifications.end() ? nullptr : &found->ids;
}

std::vector<int>& NotificationService::FindOrAdd(ENotificationEvents kind) {
    auto* const ids = Find(kind);
    // Appending a kind can move the other lists, which invalidates references obtained earlier.
    return ids ? *ids : notifications.emplace_back(Badges{kind, {}}).ids;
}

// Tests each item against the reward types that can unlock something. dynamic_cast gives null for
// a different type, so other rewards add no badge. A null reward is ignored.
void UpdateNotificationsFromRewardCommand::Execute(const std::shared_ptr<player::Reward>& reward) {
    if (!reward) return;
    const auto badges = GetService<NotificationService>();
    for (const auto& item : reward->rewards) {
        if (const auto* runes = dynamic_cast<const player::HeroRunesReward*>(item.get()); runes && runes->hero) {
            if (runes->UnlockedHero()) badges->AddNotification(HeroUnlocked, runes->hero->Definition().Id());
        }
        if (const auto* points = dynamic_cast<const player::SpellPointsReward*>(item.get()); points && points->spell) {
            // CleanUp and HasSpellNotifications also work with slot ids. A badge under the spell's
            // own id would not match them.
            const int slotId = points->spell->SpellSlotDefinitionId();
            // The two checks are independent, so one reward can add both badges for the same slot.
            if (points->unlockedSpell) badges->AddNotification(SpellUnlocked, slotId);
            if (points->UnlockedUpgrade()) badges->AddNotification(SpellUpgrade, slotId);
        }
        if (const auto* part = dynamic_cast<const player::SkinFragmentReward*>(item.get()); part && part->skin) {
            // Unlocking takes precedence: a skin that is both discovered and unlocked by this
            // reward gets only the SkinUnlocked badge.
            if (part->UnlockedSkin())
                badges->AddNotification(SkinUnlocked, part->skin->Id());
            else if (part->DiscoveredSkin())
                badges->AddNotification(SkinDiscovered, part->skin->Id());
        }
        if (const auto* emote = dynamic_cast<const player::EmoteReward*>(item.get()); emote && emote->emote) {
            if (emote->unlocked) badges->AddNotification(EmoteUnlocked, emote->emote->Id());
        }
    }
}

static bool HasBadge(ENotificationEvents kind, int id) {
    return GetService<NotificationService>()->HasNotification(kind, id);
}

// Goes through the hero's own skins and looks up their badges, because a badge holds only an id
// and does not say which hero it belongs to.
int HeroNotifications::GetSkinNotificationCount(const player::Hero& hero) {
    return static_cast<int>(std::ranges::count_if(hero.skinStorage.GetSkins(), [](const auto& skin) {
        return skin->IsVisibleForPlayer() &&
               (HasBadge(SkinUnlocked, skin->Id()) || HasBadge(SkinDiscovered, skin->Id()));
    }));
}

int HeroNotifications::GetEmoteNotificationCount(const player::Hero& hero) {
    return static_cast<int>(std::ranges::count_if(hero.emoteStorage.GetEmotes(), [](const player::Emote& emote) {
        return HasBadge(EmoteUnlocked, emote.definition->Id());
    }));
}

bool HeroNotifications::HasSpellNotifications(const player::Hero& hero) {
    // Stops at the first spell with a badge, as the caller only learns whether there is one.
    return std::ranges::any_of(hero.SpellTree().SpellList(), [](const auto& spell) {
        const int slotId = spell->SpellSlotDefinitionId();
        return HasBadge(SpellUnlocked, slotId) || HasBadge(SpellUpgrade, slotId);
    });
}

}
