#pragma once

#include <string>

#include "engine/callback.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// Passes links with the scheme "quintara" to the game: one that has started the game, and later those that the player
// pastes outside of text fields, alone or within a shared message.
class DeepLinks : public StandIn {
public:
    DeepLinks();

    void SetLaunchText(std::string text) { launchText = std::move(text); }
    bool WasLaunchedByLink();  // if true, the link is delivered in a later frame

    // Does nothing when the text has no link. Before `onOpened` is set, the link counts as the one that started the
    // game.
    void Open(const std::string& text);
    engine::Callback<std::string> onOpened;

    bool isSilent = false;  // for tests: the link that started the game is never delivered

private:
    void Deliver(const std::string& link);

    std::string launchText;
};

// Finds the first link in a text; empty if there is none. It also does the work of the web page to which shared links
// lead: "https://HOST/?action=ACTION&PARAMETERS" becomes "quintara://HOST/ACTION?PARAMETERS".
std::string FindDeepLink(const std::string& text);

}
