#pragma once

#include "app/assets/asset_reference.h"
#include "match/modes/match_modules.h"

namespace quintara::match {

// By the number in the room. While the link is broken the client has none, but the player's tag still tells.
bool IsLocalPlayer(int actorNumber, const player::MatchPlayerData& data);

// The two steps that most creators share. A player who is alone is the local one.
MatchParticipants CreateHumanParticipants(const IMatchParticipantCreator::PlayerData& players,
                                          const PlayerStartHealthDefinition* startHealth);
void FillUpWithBots(MatchParticipants& participants, const GameMode& gameMode, const std::shared_ptr<BotConfig>& bot,
                    const PlayerStartHealthDefinition* startHealth);

// The human players, and bots for those who are missing.
class MatchParticipantCreator
    : public engine::WithoutFields<MatchParticipantCreator, AMatchParticipantCreatorModuleDefinition> {
public:
    std::vector<GameModuleRole> RequiredGameModules() const override {
        return {RoleOf<IMatchSettingsModule>(), RoleOf<BotModule>()};
    }
    MatchParticipants CreateMatchParticipants(const GameMode& gameMode, const PlayerData& players,
                                              std::shared_ptr<BotConfig> bot) const override;
};

// Plays the level of the tutorial that the player has reached. Who wins goes on to the next one.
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
