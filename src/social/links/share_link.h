#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ui/localization/localized_text.h"

// A shared link as it is written and as it is read.
//
//     https://HOST/?action=add_friend&tag=AB12&token=0f3c      what players send each other
//     quintara://HOST/add_friend?tag=AB12&token=0f3c           what the page at that address opens in the game
namespace quintara::social {

// The actions that a link can have.
namespace ShareKeys {
constexpr char AddFriend[] = "add_friend";
constexpr char ShareReplay[] = "share_replay";
constexpr char ShareSpellDeck[] = "share_deck";
constexpr char JoinClan[] = "join_clan";
constexpr char SharePlayerProfile[] = "show_profile";
}

struct ShareRequest {
    std::string WebLink(const std::string& host) const;

    std::string requestKey;  // one of ShareKeys
    ui::LocalizedText subject, message;
    std::vector<std::pair<std::string, std::string>> parameters;  // key and value
};

// A parsed link. The constructor throws if the link is malformed.
class Query {
public:
    explicit Query(std::string_view link);

    const std::string& Path() const { return path; }         // the action
    std::string GetParameter(const std::string& key) const;  // empty if missing

private:
    std::string path;
    std::map<std::string, std::string> parameters;
};

}
