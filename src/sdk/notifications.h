#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/time.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The device's local notifications. While the window is minimized, one that is due goes to notify-send, or else to the
// log. They end with the program.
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
    void CancelShown(int id) { shown.erase(id); }
    void CancelAllScheduled() { scheduled.clear(); }
    void CancelAllShown() { shown.clear(); }

    std::map<std::string, Channel> channels;
    std::map<int, Notification> scheduled, shown;  // by id

private:
    void Watch();
    void ShowDue();
    void Show(const Notification& notification);

    bool isWatching = false;
    std::vector<int> children;  // the processes of notify-send that have not been waited for
};

}
