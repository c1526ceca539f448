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

namespace quintara::meta {

namespace NotificationTypes {

constexpr const char* NOTIFICATION_REQUESTED_KEY = "requested_notifications";
constexpr int MIN_NOTIFICATION_DELAY = 300;  // in seconds

}

// Reminders in the device's notification area. The game schedules them when it goes to the background, and cancels all
// of them when it returns. The type is a text that names a kind of reminder; see NotificationStorage.
class INotificationService : public core::IService {
public:
    virtual bool ArePushNotificationsRequested() const = 0;
    virtual void RegisterForPushNotifications() = 0;
    // Ignores a delay of less than a second. Also ignores one below MIN_NOTIFICATION_DELAY, unless `ignoreMinDelay` is
    // set.
    virtual void SchedulePushNotification(const std::string& type, const ui::ILocalizedText& message, int delay,
                                          bool ignoreMinDelay = false) = 0;
    virtual void Delete(const std::string& type) = 0;  // whether it is scheduled or already shown
    virtual void ClearNotificationShade() = 0;         // only those that are shown
    virtual void ClearAll() = 0;
};

INotificationService* FindNotificationService();  // null, with a warning, if there is no such service

// Schedules the reminders of all features whenever the game goes to the background, beginning with the first login.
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

// Stores the id of the last notification of each type on the device.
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

    void Init();  // loads the stored ids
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
    void Init();  // cancels what an earlier run has scheduled

    bool ArePushNotificationsRequested() const override { return true; }
    void RegisterForPushNotifications() override;
    void SchedulePushNotification(const std::string& type, const ui::ILocalizedText& message, int delay,
                                  bool ignoreMinDelay = false) override;
    void Delete(const std::string& type) override;
    void ClearNotificationShade() override;
    void ClearAll() override;

private:
    NotificationStorage storage;
    std::multimap<std::string, int> sentIds;  // by type; `storage` only has the last one of each
};

class ClearNotificationShadeCommand : public core::ICommand<engine::TimeSpan> {
public:
    void Execute(engine::TimeSpan) override;
};

}
