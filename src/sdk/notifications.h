#pragma once

#include <map>
#include <string>

#include "engine/time.h"
#include "sdk/desktop_programs.h"

namespace quintara::sdk {

// The device's local notifications. While the window is minimized, one that is due goes to notify-send, or else to the
// log. They end with the program, unless KeepAfterQuit hands them to the user's own timers.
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
    // Returns a random id, so that an id stored by an earlier run does not name it. Throws without its channel.
    int Schedule(Notification notification);
    EStatus Status(int id) const;

    void CancelScheduled(int id) { scheduled.erase(id); }
    void CancelShown(int id);
    void CancelAllScheduled() { scheduled.clear(); }
    void CancelAllShown();

    // What is still scheduled when the game ends will be shown by timers of systemd. Cancels those of the last run. The
    // owner is what tells players of one machine apart. For a game in a window only.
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
    std::map<int, std::string> bubbles;  // the desktop's ids of those that are shown
    std::string timerPrefix;
    DesktopPrograms desktop;
};

}
