#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/draw/picture.h"

namespace quintara::match {
class SpellCardDeck;
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
class IPlayerProfile;
class MatchData;
}

namespace quintara::replays {

// Tells broadcasting software about the match that is shown, by small text and picture files that it lays over the
// picture. The files of player 0 begin with "player_0_".
class StreamingInfoController {
public:
    struct Config {
        static void Describe(engine::Description<Config>& d);

        std::string infoOutputPath;  // a folder in the game's data
        // Folders with other pictures than the game's own: "bram_Pose2.png" of a hero, "meltdown.tif" of a spell.
        std::string heroImageSourcePath, spellImageSourcePath;
    };

    explicit StreamingInfoController(Config config) : config(std::move(config)) {}

    void SetMatch(const player::MatchData& match) const;
    void UpdatePlayerInfo(int playerIndex, const player::IPlayerProfile& profile) const;
    void UpdatePlayerDeck(int playerIndex, const match::SpellCardDeck& deck) const;

private:
    void Write(int playerIndex, std::string_view name, const std::string& content) const;
    void WriteImage(int playerIndex, std::string_view name, const std::string& sourceFolder,
                    const std::string& sourceName, const engine::Sprite& ownImage) const;

    Config config;
};

// Writes the same files from authored values, for setting up the broadcasting software.
class StreamingDebugger : public engine::Component {
public:
    static void Describe(engine::Description<StreamingDebugger>& d);
    void UpdatePlayerInfo();
    void UpdateSpells();

private:
    StreamingInfoController::Config config;
    int playerIndex = 0;
    std::string playerName;
    int elo = 0;
    const player::CharacterDefinition* hero = nullptr;
    std::vector<const match::SpellDefinition*> spells;
};

}
