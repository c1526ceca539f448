/*
 * Builds the tree of cheats and searches it by name. The constructor has the whole catalogue
 * registered, each call walks or creates the categories on its path, and the search later visits
 * the tree from the root.
 */
#include "cheats/game_cheater.h"

#include <algorithm>
#include <boost/algorithm/string/case_conv.hpp>
#include <iterator>
#include <ranges>

#include "cheats/catalogue.h"

namespace quintara::cheats {

// Children are held by pointer, so a returned reference stays valid when more siblings are added.
GameCheater::Category& GameCheater::Category::GetCategory(std::string_view childName) {
    const auto found = std::ranges::find(subCategories, childName, [](const auto& child) { return child->name; });
    if (found != subCategories.end()) return **found;
    return *subCategories.emplace_back(new Category{std::string(childName), this});
}

GameCheater::GameCheater(player::EAccountLevels accountLevel) : accountLevel(accountLevel) { RegisterAllCheats(*this); }

void GameCheater::RegisterCheats(std::string_view path, player::EAccountLevels requiredLevel,
                                 std::vector<Cheat> cheats) {
    // Leaves before the path is walked, so an account without access gets no empty categories
    // either.
    if (accountLevel < requiredLevel) return;
    Category* category = &root;
    // "Economy/Rewards" takes two steps down, while an empty path has no pieces and stays at the
    // root.
    for (const auto piece : std::views::split(path, '/')) {
        category = &category->GetCategory(std::string_view(piece.begin(), piece.end()));
    }
    std::ranges::move(cheats, std::back_inserter(category->cheats));
}

// Adds pointers into the tree itself, so registering more cheats can invalidate the results.
static void CollectCheats(const GameCheater::Category& category, const std::vector<std::string>& words,
                          std::vector<const Cheat*>& found) {
    for (const Cheat& cheat : category.cheats) {
        const std::string name = boost::to_lower_copy(cheat.name);
        if (std::ranges::all_of(words, [&](const std::string& word) { return name.find(word) != std::string::npos; })) {
            found.push_back(&cheat);
        }
    }
    for (const auto& child : category.subCategories) CollectCheats(*child, words, found);
}

std::vector<const Cheat*> GameCheater::FindCheats(std::string_view filter) const {
    std::vector<const Cheat*> found;
    // Without this check an empty list of words would match each cheat.
    if (filter.empty()) return found;
    std::vector<std::string> words;
    for (const auto word : std::views::split(filter, ' ')) {
        words.push_back(boost::to_lower_copy(std::string(word.begin(), word.end())));
    }
    CollectCheats(root, words, found);
    return found;
}

}
