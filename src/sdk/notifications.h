#pragma once

#include <map>
#include <string>

#include "engine/time.h"
#include "sdk/desktop_programs.h"

namespace quintara::sdk {

// The device's local notifications. Due ones are shown with notify-send while the game's window is not active, and
// otherwise written to the log. They end with the program, unless KeepAfterQuit turns them into timers of the user's
// systemd.
class Notifications : public StandIn {
public:
    struct Channel {
        std::string id, name, description;
        int importance = 0;
    };
    struct Notification {
        std::string title, text;
        engine::DateTime fireTime;  // in UTC, so that a change of the time zone does not move it
        std::string smallIcon, largeIcon, channel;
    };
    enum class EStatus { Unavailable = -1, Unknown, Scheduled, Delivered };

    void RegisterChannel(Channel channel) { channels[channel.id] = channel; }
    // Returns a random id, so that it cannot match an id that an earlier run has stored. Throws if the channel is not
    // registered.
    int Schedule(Notification notification);
    EStatus Status(int id) const;

    void CancelScheduled(int id) { scheduled.erase(id); }
    void CancelShown(int id);
    void CancelAllScheduled() { scheduled.clear(); }
    void CancelAllShown();

    // Notifications that are still scheduled when the game ends will be shown by systemd timers. Cancels the timers of
    // the last run. `owner` distinguishes several players on one machine. Only for a game in a window.
    void KeepAfterQuit(const std::string& owner);

    std::map<std::string, Channel> channels;
    std::map<int, Notification> scheduled, shown;  // by id

private:
    void Watch();
    void ShowDue();
    void Show(int id, const Notification& notification);
    void CloseBubble(int id);
    void StartTimers();

    bool isWatching = false;
    std::map<int, std::string> bubbles;  // the desktop's ids of the shown notifications
    std::string timerPrefix;
    DesktopPrograms desktop;
};

}
