/*
 * Keeps notifications in `scheduled` until they are due, then moves them to `shown` and displays
 * them. Schedule starts a check that renews itself each frame until nothing is left to wait for.
 * The desktop reports its own id for a bubble only after notify-send has ended, so cancelling has
 * to work both before and after that moment. On quitting, whatever is still scheduled can be
 * handed to systemd.
 */
#include "sdk/notifications.h"

#include <SDL.h>

#include <boost/algorithm/string/replace.hpp>
#include <utility>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/world.h"

namespace quintara::sdk {

int Notifications::Schedule(Notification notification) {
    if (!channels.contains(notification.channel)) throw engine::Error("There is no channel " + notification.channel);
    int id = 0;
    do {
        // Halving brings the largest value of eight hex digits, 4294967295, down to 2147483647,
        // the largest int, so an id is not negative.
        id = static_cast<int>(std::stoul(engine::RandomHex(8), nullptr, 16) / 2);
    } while (Status(id) != EStatus::Unknown);
    scheduled.emplace(id, std::move(notification));
    Watch();
    return id;
}

Notifications::EStatus Notifications::Status(int id) const {
    if (scheduled.contains(id)) return EStatus::Scheduled;
    return shown.contains(id) ? EStatus::Delivered : EStatus::Unknown;
}

void Notifications::CancelShown(int id) {
    // The id leaves `shown` before the bubble is closed. If the desktop's id has not arrived yet,
    // the callback in Show notices the missing entry and closes the bubble then.
    if (shown.erase(id) > 0) CloseBubble(id);
}

void Notifications::CancelAllShown() {
    for (const auto& [id, notification] : std::exchange(shown, {})) CloseBubble(id);
}

// Checks once per frame whether a notification is due, while any is scheduled.
void Notifications::Watch() {
    // The flag allows only one pending check, however many notifications are scheduled in the same
    // frame.
    if (isWatching || scheduled.empty()) return;
    isWatching = true;
    Later([this] {
        isWatching = false;
        ShowDue();
        Watch();
    });
}

void Notifications::ShowDue() {
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    std::erase_if(scheduled, [&](const auto& entry) {
        if (entry.second.fireTime > now) return false;
        shown.insert(entry);
        Show(entry.first, entry.second);
        return true;
    });
}

void Notifications::Show(int id, const Notification& notification) {
    const bool hasWindow = SDL_WasInit(SDL_INIT_VIDEO) != 0;
    const bool isAway = hasWindow && SDL_GetKeyboardFocus() == nullptr;
    // Holds its own copy of the notification, because the original may be erased before the
    // program ends.
    const auto onEnded = [this, id, notification](int exitCode, const std::string& bubble) {
        if (exitCode != 0) {  // an older notify-send, which does not support ids
            desktop.Start({"notify-send", "--", notification.title, notification.text});
            return;
        }
        bubbles[id] = bubble.substr(0, bubble.find('\n'));
        if (!shown.contains(id)) CloseBubble(id);  // the player has returned in the meantime
    };
    const bool isOnDesktop =
        isAway && desktop.Start({"notify-send", "--print-id", "--", notification.title, notification.text}, onEnded);
    if (!isOnDesktop) engine::Log::Message("Notification: {0}", notification.text);
}

void Notifications::CloseBubble(int id) {
    // Taking the entry out means that a second call for the same id does nothing.
    const auto bubble = bubbles.extract(id);
    if (bubble.empty()) return;
    desktop.Start({"dbus-send", "--session", "--dest=org.freedesktop.Notifications", "/org/freedesktop/Notifications",
                   "org.freedesktop.Notifications.CloseNotification", "uint32:" + bubble.mapped()});
}

void Notifications::KeepAfterQuit(const std::string& owner) {
    // The hash turns any owner into 16 hex digits, which are valid in a unit name, and limits the
    // pattern below to this owner's timers.
    timerPrefix = "quintara-" + engine::Sha256Hex(owner).substr(0, 16) + "-";
    // In the first frame, because a game that is refused before it has one must leave the reminders alone.
    Later([this] { desktop.Start({"systemctl", "--user", "stop", timerPrefix + "*.timer"}); });
    engine::The<engine::Application>().OnQuit.AddListener(engine::Bind<&Notifications::StartTimers>(this));
}

void Notifications::StartTimers() {
    for (const auto& [id, notification] : scheduled) {
        // systemd expands variables in the command line, and a doubled dollar sign stands for a
        // single one: "5$" is passed as "5$$".
        const auto escaped = [](const std::string& text) { return boost::replace_all_copy(text, "$", "$$"); };
        desktop.Start({"systemd-run", "--user", "--collect", "--unit=" + timerPrefix + std::to_string(id),
                       engine::Format("--on-calendar={0:yyyy-MM-dd HH:mm:ss} UTC", notification.fireTime),
                       "notify-send", "--", escaped(notification.title), escaped(notification.text)});
    }
}

}
