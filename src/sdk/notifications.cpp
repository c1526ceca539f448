#include "sdk/notifications.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/world.h"

namespace quintara::sdk {

int Notifications::Schedule(Notification notification) {
    if (!channels.contains(notification.channel)) throw engine::Error("There is no channel " + notification.channel);
    int id = 0;
    do {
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

// Looks at the clock once a frame, for as long as there is something to wait for.
void Notifications::Watch() {
    if (isWatching || (scheduled.empty() && children.empty())) return;
    isWatching = true;
    Later([this] {
        isWatching = false;
        ShowDue();
        std::erase_if(children, [](pid_t child) { return waitpid(child, nullptr, WNOHANG) != 0; });
        Watch();
    });
}

void Notifications::ShowDue() {
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    std::erase_if(scheduled, [&](const auto& entry) {
        if (entry.second.fireTime > now) return false;
        Show(shown.insert(entry).first->second);
        return true;
    });
}

void Notifications::Show(const Notification& notification) {
    const bool hasWindow = SDL_WasInit(SDL_INIT_VIDEO) != 0;
    const bool isAway = hasWindow && SDL_GetKeyboardFocus() == nullptr;
    const char* const arguments[] = {"notify-send", "--", notification.title.c_str(), notification.text.c_str(),
                                     nullptr};
    pid_t child = 0;
    if (isAway && posix_spawnp(&child, arguments[0], nullptr, nullptr, const_cast<char**>(arguments), environ) == 0) {
        children.push_back(child);
    } else {
        engine::Log::Message("Notification: {0}", notification.text);
    }
}

}
