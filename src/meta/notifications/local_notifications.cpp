/*
 * Schedules reminders on the device when the game goes to the background and cancels them when it
 * returns. The base service starts to listen for both signals once a user has loaded, and then
 * hands itself to the reminder functions of the features. AndroidNotificationService turns each
 * request into a platform notification and records its id twice: in `sentIds` for the current run,
 * and in NotificationStorage, which writes it to local storage so that a later run can still find
 * it.
 */
#include "meta/notifications/local_notifications.h"

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "meta/events/event_reminders.h"
#include "meta/progression/progression_reminders.h"
#include "meta/shop/shop_reminders.h"
#include "player/game_state.h"
#include "sdk/notifications.h"
#include "social/friends/social_reminders.h"
#include "toolbox/storage/preference_store.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::The;

constexpr const char* notificationChannel = "qnt_channel_def";
constexpr const char* notificationIdsKey = "OneSignalNotifications";

INotificationService* FindNotificationService() {
    // Asks for the binding first, so that a context without this service leads to null and a
    // warning rather than to a failed lookup.
    if (core::GlobalContext::Services().HasBinding<INotificationService>())
        return GetService<INotificationService>().Get();
    core::Logger<INotificationService>().LogWarning("No notification service available!");
    return nullptr;
}

BaseNotificationService::BaseNotificationService() {
    // Listens only once, because OnUserLoaded adds the background listeners and would add them
    // again at a second login.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&BaseNotificationService::OnUserLoaded>(this));
}

bool BaseNotificationService::ArePushNotificationsRequested() const {
    return GetService<toolbox::ILocalStorageReader>()->GetBool(NotificationTypes::NOTIFICATION_REQUESTED_KEY, false);
}

void BaseNotificationService::OnUserLoaded(const player::User&) {
    GetSignal<app::GameToBackgroundSignal>().AddListener(Bind<&BaseNotificationService::OnGameToBackground>(this));
    GetSignal<app::GameFromBackgroundSignal>().AddListener(Bind<&BaseNotificationService::OnGameFromBackground>(this));
}

void BaseNotificationService::OnGameToBackground() {
    const auto state = core::GlobalContext::GetModel<player::IGameState>();
    // Without a loaded profile nothing is scheduled, since the user is dereferenced next.
    if (!state->IsProfileLoaded()) return;
    const player::User& user = *state->User();
    ScheduleActiveEvents(user);
    ScheduleQuests(user);
    AddPushNotification_GameEvents(*this);
    AddPushNotification_EventPassEnding(*this, user.eventPassLifetime.TimeLeft());
}

void BaseNotificationService::ScheduleActiveEvents(const player::User& user) {
    AddPushNotification_HeroKeysReadyToCollect(*this, user);
    social::AddPushNotification_CollectedFriendBonusCommand(*this);
    AddPushNotification_DWCRReadyToCollect(*this, user);
    AddPushNotification_WinCountRewardCommand(*this, user);
    AddPushNotification_IdleRewardCollectedCommand(*this, user);
    social::AddPushNotification_SpellRequestAvailable(*this, user);
}

void BaseNotificationService::ScheduleQuests(const player::User& user) {
    AddPushNotification_QuestNotStarted(*this, user);
    // Finds the running quest with the least time left among all heroes, so at most one reminder
    // for a running quest is added. With 900, 300 and 600 left, the 300 wins; on a tie the earlier
    // hero's quest stays.
    const player::MapReward* next = nullptr;
    for (const auto& hero : user.heroStorage.GetHeroes()) {
        const player::MapReward* const quest = user.GetRunningQuest(*hero);
        if (quest && (!next || quest->timeLeft < next->timeLeft)) next = quest;
    }
    if (next) AddPushNotification_QuestStartedCommand(*this, *next);
}

// If the stored value is damaged, the entries before the damage are kept.
void NotificationStorage::Init() {
    notificationStorage.clear();
    const auto store = GetService<toolbox::ILocalStorageReader>();
    if (!store->HasValue(notificationIdsKey)) return;
    try {
        const engine::Bytes bytes = store->GetBytes(notificationIdsKey);
        engine::ByteReader reader(bytes);
        // Reads what Save has written: a count, then that many pairs of type and id. A count of
        // zero or less reads nothing.
        for (int left = reader.Read<int>(); left > 0; --left) {
            std::string type, id;
            reader(type, id);
            // A repeated type counts as damage. emplace does not overwrite, so the first id stays
            // and reading stops here.
            if (!notificationStorage.emplace(type, id).second) throw engine::DataError(type + " is stored twice");
        }
    } catch (const std::exception& error) {
        core::Logger<NotificationStorage>().LogDebug("{0}", error.what());
    }
}

void NotificationStorage::Save() const {
    engine::ByteWriter writer;
    writer.WriteCount(notificationStorage.size());
    for (const auto& [type, id] : notificationStorage) writer(type, id);
    GetService<toolbox::ILocalStorageWriter>()->SetBytes(notificationIdsKey, writer.Take());
}

void NotificationStorage::AddNotification(const std::string& type, std::string notificationId) {
    // Replaces the id of an earlier notification of this type. The whole map is written again
    // after each change.
    notificationStorage[type] = std::move(notificationId);
    Save();
}

std::optional<std::string> NotificationStorage::GetNotification(const std::string& type) const {
    const auto found = notificationStorage.find(type);
    return found == notificationStorage.end() ? std::nullopt : std::optional(found->second);
}

std::optional<std::string> NotificationStorage::RemoveNotification(const std::string& type) {
    // The id has to be read before the entry is erased, so that it can be returned. An unknown
    // type gives nullopt, and the map is saved all the same.
    auto id = GetNotification(type);
    notificationStorage.erase(type);
    Save();
    return id;
}

// The qualified name calls this class's own version. Virtual dispatch in a constructor would not
// reach an override in a derived class either.
AndroidNotificationService::AndroidNotificationService() { AndroidNotificationService::ClearNotificationShade(); }

void AndroidNotificationService::Init() {
    storage.Init();
    // ClearAll leaves `storage` as it is, so the ids loaded above stay there until their type is
    // scheduled again.
    ClearAll();
    RegisterForPushNotifications();
}

void AndroidNotificationService::RegisterForPushNotifications() {
    // Recent Android releases show a notification only if its channel exists, so this has to run
    // before the first one is posted.
    The<sdk::Notifications>().RegisterChannel({notificationChannel, "Default Channel", "Generic notifications", 3});
}

// The delay is in seconds. Without `ignoreMinDelay`, 0 is dropped silently, 299 is dropped with a
// log entry and 300 is scheduled; with it, 1 is enough. The text is localized here, so a later
// change of language does not affect a reminder that is already scheduled.
void AndroidNotificationService::SchedulePushNotification(const std::string& type, const ui::ILocalizedText& message,
                                                          int delay, bool ignoreMinDelay) {
    auto& logger = core::Logger<AndroidNotificationService>();
    if (delay < 1) return;
    if (delay < NotificationTypes::MIN_NOTIFICATION_DELAY && !ignoreMinDelay) {
        return logger.LogDebug(
            "Will not schedule notification with type '{0}' since the notification delay is too short ({1})!", type,
            delay);
    }
    try {
        const int id = The<sdk::Notifications>().Schedule({
            .title = "Quintara",
            .text = message.Localize(),
            .fireTime = The<engine::Clock>().UtcNow() + engine::TimeSpan::FromSeconds(delay),
            .smallIcon = "ic_stat_onesignal_default",
            .largeIcon = "ic_onesignal_large_icon_default",
            .channel = notificationChannel,
        });
        // A multimap keeps the earlier ids of the same type, while `storage` overwrites them. If
        // Schedule throws, neither of the two records anything.
        sentIds.emplace(type, id);
        storage.AddNotification(type, std::to_string(id));
    } catch (const std::exception& exception) {
        logger.LogException("Failed to schedule Notification", exception);
    }
}

// Shown and scheduled notifications need different calls, so the status decides. An id with
// another status is left alone, which matters because Delete can pass the same id twice.
static void CancelNotification(int id) {
    auto& center = The<sdk::Notifications>();
    const auto status = center.Status(id);
    if (status == sdk::Notifications::EStatus::Delivered) center.CancelShown(id);
    if (status == sdk::Notifications::EStatus::Scheduled) center.CancelScheduled(id);
}

// Takes the ids of this run out of `sentIds` one by one until none of the type is left. The stored
// id follows, because it may come from an earlier run that `sentIds` knows nothing about.
void AndroidNotificationService::Delete(const std::string& type) {
    while (const auto sent = sentIds.extract(type)) CancelNotification(sent.mapped());
    const auto id = engine::ParseNumber<int>(storage.GetNotification(type).value_or(""));
    if (id) CancelNotification(*id);
}

void AndroidNotificationService::ClearNotificationShade() {
    core::Logger<AndroidNotificationService>().LogDebug("Removed all delivered Notifications");
    The<sdk::Notifications>().CancelAllShown();
}

void AndroidNotificationService::ClearAll() {
    // The ids of this run can be forgotten, since everything scheduled or shown is cancelled
    // below.
    sentIds.clear();
    The<sdk::Notifications>().CancelAllScheduled();
    The<sdk::Notifications>().CancelAllShown();
}

void ClearNotificationShadeCommand::Execute(engine::TimeSpan) {
    // A missing service is skipped here, as FindNotificationService has already logged the
    // warning.
    if (auto* const notifications = FindNotificationService()) notifications->ClearNotificationShade();
}

}
