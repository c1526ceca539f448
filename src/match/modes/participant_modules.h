#pragma once

#include "app/assets/asset_reference.h"
#include "match/modes/match_modules.h"

namespace quintara::match {

// Compares the actor number in the room. While the connection is lost there is none, so the player's tag is compared
// instead.
bool IsLocalPlayer(int actorNumber, const player::MatchPlayerData& data);

// Two steps that most creators share. If there is only one player, he is the local one.
MatchParticipants CreateHumanParticipants(const IMatchParticipantCreator::PlayerData& players,
                                          const PlayerStartHealthDefinition* startHealth);
void FillUpWithBots(MatchParticipants& participants, const GameMode& gameMode, const std::shared_ptr<BotConfig>& bot,
                    const PlayerStartHealthDefinition* startHealth);

// Creates the human players, and fills up with bots.
class MatchParticipantCreator
    : public engine::WithoutFields<MatchParticipantCreator, AMatchParticipantCreatorModuleDefinition> {
public:
    std::vector<GameModuleRole> RequiredGameModules() const override {
        return {RoleOf<IMatchSettingsModule>(), RoleOf<BotModule>()};
    }
    MatchParticipants CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                              std::shared_ptr<BotConfig> bot) const override;
};

// Plays the tutorial level that the player has reached. A victory takes him to the next level.
class TutorialModule : public AGameModuleDefinition, public IMatchParticipantCreator {
public:
    static void Describe(engine::Description<TutorialModule>& d) {
        d.Base<AGameModuleDefinition>().Fields<&TutorialModule::tutorialControllerPrefab>();
    }
    void Setup(const GameMode& gameMode) const override;
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
    MatchParticipants CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                              std::shared_ptr<BotConfig> bot) const override;

private:
    app::AssetReference tutorialControllerPrefab;  // guides the player through the level
};

}
