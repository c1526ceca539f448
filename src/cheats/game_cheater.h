#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "player/user.h"

namespace quintara::cheats {

struct Cheat {
    std::string name;
    // May be called after the menu is destroyed, so it must only capture values.
    std::function<void()> execute;
};

// Paths of categories. The root has an empty path.
namespace CheatCategories {
constexpr const char* Root = "";
constexpr const char* Heroes = "Heroes";
constexpr const char* Emotes = "Heroes/Emotes";
constexpr const char* Progression = "Progression";
constexpr const char* AreaWorld = "Progression/Area World";
constexpr const char* VictoryBonus = "Progression/Team Bonus";
constexpr const char* Economy = "Economy";
constexpr const char* Currencies = "Economy/Currencies";
constexpr const char* Rewards = "Economy/Rewards";
constexpr const char* Misc = "Misc";
constexpr const char* Dialogs = "Misc/Dialogs";
constexpr const char* Debug = "Debug";
constexpr const char* Performance = "Debug/Performance";
constexpr const char* Achievements = "Features/Achievements";
constexpr const char* Ranking = "Features/Ranking";
constexpr const char* Support = "Features/Support";
constexpr const char* Friends = "Features/Friends";
constexpr const char* SocialFeed = "Features/Social Feed";
constexpr const char* SocialEvents = "Features/Social Events";
constexpr const char* PlayerStatus = "Features/Player Status";
constexpr const char* Replays = "Features/Replays";
constexpr const char* Events = "Features/Events";
constexpr const char* FeatureUnlocks = "Features/Unlock";
constexpr const char* Themes = "Features/Themes";
constexpr const char* Notifications = "Features/Notifications";
constexpr const char* Addressables = "Debug/Addressables";
}

// The tree of cheats that an account may use. Ordinary accounts have none.
class GameCheater {
public:
    struct Category {
        Category& GetCategory(std::string_view childName);  // creates a missing child

        std::string name;
        Category* parent = nullptr;
        std::vector<Cheat> cheats;
        std::vector<std::unique_ptr<Category>> subCategories;
    };

    explicit GameCheater(player::EAccountLevels accountLevel);
    GameCheater(const GameCheater&) = delete;
    GameCheater& operator=(const GameCheater&) = delete;

    // Adds the cheats to the category with this path, such as "A/B/C". Ignored if the account's level is too low.
    void RegisterCheats(std::string_view path, player::EAccountLevels requiredLevel, std::vector<Cheat> cheats);

    // Returns the cheats whose names contain all words of the filter.
    std::vector<const Cheat*> FindCheats(std::string_view filter) const;

    Category& Root() { return root; }

private:
    const player::EAccountLevels accountLevel;
    Category root{"Cheats"};
};

}
