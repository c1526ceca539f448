/*
 * Finds links to the game in launch texts and pasted texts and passes them to onOpened by way of
 * Later. A link that arrives before onOpened is set waits in launchText until WasLaunchedByLink
 * takes it out.
 */
#include "sdk/deep_links.h"

#include <sstream>
#include <utility>

#include "engine/ui/input/input.h"
#include "engine/world.h"

namespace quintara::sdk {

DeepLinks::DeepLinks() { engine::The<engine::Input>().OnPasted.Add(engine::Bind<&DeepLinks::Open>(this)); }

bool DeepLinks::WasLaunchedByLink() {
    // Emptying the launch text makes a second call return false, so the link is not delivered
    // twice.
    const std::string link = FindDeepLink(std::exchange(launchText, ""));
    if (!link.empty() && !isSilent) Deliver(link);
    return !link.empty();
}

void DeepLinks::Open(const std::string& text) {
    const std::string link = FindDeepLink(text);
    if (link.empty()) return;
    if (!onOpened.IsAlive()) return SetLaunchText(link);
    Deliver(link);
}

void DeepLinks::Deliver(const std::string& link) {
    Later([this, link] { onOpened(link); });
}

std::string FindDeepLink(const std::string& text) {
    constexpr std::string_view scheme = "https://", action = "/?action=";
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word.starts_with("quintara:")) return word;
        const auto hostEnd = word.find(action);
        if (!word.starts_with(scheme) || hostEnd == word.npos) continue;
        std::string query = word.substr(hostEnd + action.size());
        if (const auto end = query.find('&'); end != query.npos) query[end] = '?';
        return "quintara://" + word.substr(scheme.size(), hostEnd - scheme.size()) + "/" + query;
    }
    return "";
}

}
