#pragma once

#include <string>

#include "engine/callback.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// Hands the game the links of its scheme "quintara". One may have started the game. Later ones are pasted outside of
// text fields, as a whole message that somebody has shared or as the link alone.
class DeepLinks : public StandIn {
public:
    DeepLinks();

    void SetLaunchText(std::string text) { launchText = std::move(text); }
    bool WasLaunchedByLink();  // if so, the link follows

    void Open(const std::string& text);  // does nothing when the text has no link
    engine::Callback<std::string> onOpened;

    bool isSilent = false;  // the link that started the game never comes

private:
    void Deliver(const std::string& link);

    std::string launchText;
};

// Finds the first link in a text, and does the work of the web page to which shared links lead:
// "https://HOST/?action=ACTION&PARAMETERS" becomes "quintara://HOST/ACTION?PARAMETERS". Empty when there is none.
std::string FindDeepLink(const std::string& text);

}
