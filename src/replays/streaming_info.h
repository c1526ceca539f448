#pragma once

#include <string>
#include <string_view>

#include "engine/description.h"
#include "engine/draw/picture.h"

namespace quintara::match {
class SpellCardDeck;
}
namespace quintara::player {
class IPlayerProfile;
class MatchData;
}

namespace quintara::replays {

// Writes small text and picture files about the current match, which broadcasting software shows over the picture. The
// files of player 0 begin with "player_0_".
class StreamingInfoController {
public:
    struct Config {
        static void Describe(engine::Description<Config>& d);

        std::string infoOutputPath;  // a folder in the game's data
        // Folders with pictures that replace the game's own, such as "bram_Pose2.png" for a hero or "meltdown.tif" for
        // a spell.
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

}
