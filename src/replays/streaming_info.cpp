/*
 * Writes the info about a match into files of the output folder: the mode, and for each player
 * some texts, a picture of the hero and those of the spells. SetMatch goes through the players,
 * and UpdatePlayerInfo and UpdatePlayerDeck collect the values. Write and WriteImage add the
 * player's index to the file name, as in player_0_rank.txt. The first error ends the whole update,
 * so later files and players are left out.
 */
#include "replays/streaming_info.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <tuple>

#include "engine/ui/sprites.h"
#include "match/modes/game_mode.h"
#include "match/players/mana_definition.h"
#include "match/records/saved_files.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "replays/replay_player_utils.h"
#include "ui/localization/localized_text.h"

namespace quintara::replays {

static std::string NameOf(const engine::Asset& definition) {
    // Takes the last part of the path: Spells/Fire/Bolt becomes Bolt.
    return std::filesystem::path(definition.Path()).filename().string();
}

static auto PlaceInDeck(const match::ISpellCard& card) {
    const match::SpellDefinition& spell = *card.SpellDefinition();
    // Compared from left to right, so (1, 2, 50) comes before (1, 3, 10). A spell without a mana
    // type counts as 0. The card must have a known spell.
    return std::tuple(spell.category->level, spell.manaType ? spell.manaType->sortOrder : 0, spell.basePower);
}

void StreamingInfoController::Config::Describe(engine::Description<Config>& d) {
    d.Field<&Config::infoOutputPath>("InfoOutputPath")
        .Field<&Config::heroImageSourcePath>("HeroImageSourcePath")
        .Field<&Config::spellImageSourcePath>("SpellImageSourcePath");
}

void StreamingInfoController::Write(int playerIndex, std::string_view name, const std::string& content) const {
    match::SaveFile(config.infoOutputPath, engine::Format("player_{0}_{1}", playerIndex, name), content);
}

void StreamingInfoController::WriteImage(int playerIndex, std::string_view name, const std::string& sourceFolder,
                                         const std::string& sourceName, const engine::Sprite& ownImage) const {
    // Without a source folder, the game's own picture is saved, or skipped if there is no path for
    // it.
    if (sourceFolder.empty()) {
        const std::string path =
            match::PathToSave(config.infoOutputPath, engine::Format("player_{0}_{1}", playerIndex, name));
        if (!path.empty()) ownImage.picture->Pixels().SavePng(path);
        return;
    }
    const std::string source = sourceFolder + "/" + sourceName;
    // Binary mode keeps the bytes of the picture unchanged on platforms that convert line ends.
    std::ifstream file(source, std::ios::binary);
    if (!file) throw engine::Error("There is no picture " + source);
    std::ostringstream content;
    content << file.rdbuf();
    Write(playerIndex, name, content.str());
}

void StreamingInfoController::SetMatch(const player::MatchData& match) const {
    using enum match::EMatchTypes;
    const char* const mode = match.matchType == PvPMatch     ? "PvP Match"
                             : match.matchType == EventMatch ? "Event Match"
                                                             : "";
    // Other match types also write this file, with an empty text.
    match::SaveFile(config.infoOutputPath, "gameModeName.txt", mode);
    for (int i = 0; i < std::ssize(match.players); ++i) UpdatePlayerInfo(i, match.players[i]);
}

void StreamingInfoController::UpdatePlayerInfo(int playerIndex, const player::IPlayerProfile& profile) const {
    const auto* const hero = player::Database().characterDatabase.GetCharacter(profile.CharacterDefinitionId());
    // Checked before the first file of this player is written, since the hero's name and picture
    // have no fallback here.
    if (!hero) throw engine::Error(engine::Format("There is no hero {0}", profile.CharacterDefinitionId()));
    Write(playerIndex, "playerName.txt", profile.PlayerName());
    Write(playerIndex, "rank.txt", std::to_string(ReplayPlayerUtils::GetRank(profile)));
    Write(playerIndex, "level.txt", std::to_string(profile.CharacterLevel()));
    Write(playerIndex, "heroName.txt", ui::LocalizedText(hero->details.characterName).Localize());
    // The name of the folder that holds the hero's asset: Heroes/Mage/Definition leads to the
    // picture Mage_Pose2.png.
    const std::string heroName = std::filesystem::path(hero->Path()).parent_path().filename();
    WriteImage(playerIndex, "heroImage.png", config.heroImageSourcePath, heroName + "_Pose2.png",
               engine::LoadSprite(hero->details.marketingArtReference.RuntimeKey()));
    UpdatePlayerDeck(playerIndex, profile.Deck());
}

void StreamingInfoController::UpdatePlayerDeck(int playerIndex, const match::SpellCardDeck& deck) const {
    // A copy, because the deck is const. Unknown spells must be gone before the sort, since
    // PlaceInDeck reads the definition of each card.
    match::SpellCardDeck known = deck;
    known.RemoveUnknownSpells();
    std::vector cards(known.begin(), known.end());
    std::ranges::stable_sort(cards, {}, [](const auto& card) { return PlaceInDeck(*card); });
    // The number in the file name is the place after sorting, not the one in the deck, so
    // spell_0.png shows the spell with the lowest category level.
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const match::SpellDefinition& spell = *cards[i]->SpellDefinition();
        WriteImage(playerIndex, engine::Format("spell_{0}.png", i), config.spellImageSourcePath, NameOf(spell) + ".tif",
                   spell.visuals.icon);
    }
}

}
