#pragma once

#include <map>
#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "core/messaging/command.h"
#include "engine/time.h"

namespace quintara::player {
struct User;
}
namespace quintara::ui {
class ILocalizedText;
}

namespace quintara::platform {

namespace NotificationTypes {

constexpr const char* NOTIFICATION_REQUESTED_KEY = "requested_notifications";
constexpr int MIN_NOTIFICATION_DELAY = 300;  // in seconds

}

// Reminders in the device's notification shade. The game schedules them when it goes to the background, and cancels all
// of them when it comes back. A type is a text that names one kind of reminder; see NotificationStorage.
class INotificationService : public core::IService {
public:
    virtual bool ArePushNotificationsRequested() const = 0;
    virtual void RegisterForPushNotifications() = 0;
    // Drops a delay below one second, and one below MIN_NOTIFICATION_DELAY unless told to ignore that.
    virtual void SchedulePushNotification(const std::string& type, const ui::ILocalizedText& message, int delay,
                                          bool ignoreMinDelay = false) = 0;
    virtual void Delete(const std::string& type) = 0;  // scheduled or shown
    virtual void ClearNotificationShade() = 0;         // only those that are shown
    virtual void ClearAll() = 0;
};

INotificationService* FindNotificationService();  // null, with a warning, when none is bound

// Asks the features for their reminders, from the first login on.
class BaseNotificationService : public INotificationService {
public:
    BaseNotificationService();
    bool ArePushNotificationsRequested() const override;

private:
    void OnUserLoaded(const player::User&);
    void OnGameToBackground();
    void OnGameFromBackground(engine::TimeSpan) { ClearAll(); }
    void ScheduleActiveEvents(const player::User& user);
    void ScheduleQuests(const player::User& user);
};

// Remembers the id of the last notification of each type, also between runs.
class NotificationStorage {
public:
    static constexpr const char* DWC_AVAILABLE = "DWC_AVAILABLE";
    static constexpr const char* DWC_READY_TO_COLLECT = "DWC_READY_TO_COLLECT";
    static constexpr const char* QUEST_READY_TO_START = "QUEST_READY_TO_START";
    static constexpr const char* QUEST_READY_TO_COLLECT = "QUEST_READY_TO_COLLECT";
    static constexpr const char* FRIEND_BONUS_READY_TO_COLLECT = "FRIEND_BONUS_READY_TO_COLLECT";
    static constexpr const char* IDLE_REWARD_READY_TO_COLLECT = "IDLE_REWARD_READY_TO_COLLECT";
    static constexpr const char* HERO_KEYS_READY_TO_COLLECT = "HERO_KEYS_READY_TO_COLLECT";
    static constexpr const char* SPELL_REQUEST_READY_TO_START = "SPELL_REQUEST_READY_TO_START";
    static constexpr const char* GAMEEVENT_START = "GAMEEVENT_START";
    static constexpr const char* GAMEEVENT_END = "GAMEEVENT_END";
    static constexpr const char* EVENTPASS_ENDING = "EVENTPASS_ENDING";
    static constexpr const char* SEASON_RESET_REWARD_AVAILABLE = "SEASON_RESET_REWARD_AVAILABLE";
    static constexpr const char* SEASON_RESET_IMMINENT = "SEASON_RESET_IMMINENT";
    static constexpr const char* GENERIC_CALL_TO_ACTION = "GENERIC_CALL_TO_ACTION";

    void Init();  // loads it
    void AddNotification(const std::string& type, std::string notificationId);
    std::optional<std::string> GetNotification(const std::string& type) const;
    std::optional<std::string> RemoveNotification(const std::string& type);

private:
    void Save() const;

    std::map<std::string, std::string> notificationStorage;
};

class AndroidNotificationService : public BaseNotificationService {
public:
    AndroidNotificationService();
    void Init();  // nothing that is scheduled survives a start

    bool ArePushNotificationsRequested() const override { return true; }
    void RegisterForPushNotifications() override;
    void SchedulePushNotification(const std::string& type, const ui::ILocalizedText& message, int delay,
                                  bool ignoreMinDelay = false) override;
    void Delete(const std::string& type) override;
    void ClearNotificationShade() override;
    void ClearAll() override;

private:
    NotificationStorage storage;
    std::multimap<std::string, int> sentIds;  // by type; the storage has only the last of each
};

class ClearNotificationShadeCommand : public core::ICommand<engine::TimeSpan> {
public:
    void Execute(engine::TimeSpan) override;
};

}
