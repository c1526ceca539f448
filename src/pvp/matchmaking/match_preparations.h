#pragma once

#include <memory>
#include <string>

#include "pvp/connection/photon_task.h"
#include "pvp/match_loader_signals.h"
#include "pvp/matchmaking/matchmaking_controller.h"
#include "toolbox/routines/clocks.h"

namespace quintara::pvp {

// Lets the player choose one of his hero's decks within a countdown, and activates it. In an online match, the choices
// are exchanged through the room. Afterwards `players` contains the decks for the match.
class DeckSelectionMatchPreparation : public IMatchPreparation, public virtual engine::Living {
public:
    DeckSelectionMatchPreparation(bool isOnline, bool canSelectDeck, std::shared_ptr<MatchPlayers> players,
                                  std::shared_ptr<const match::GameMode> gameMode);
    void Execute(MatchLoaderInstance& loaderInstance, engine::Callback<bool> callback) override;

private:
    void BeginSelection();
    void OnFrame(float) { clock.Update(); }
    void CountDown(float seconds);
    void ConfirmSelection();
    void SelectDeck(int deckIndex);
    void OnExchangeFailed(EMatchmakingFailedReason reason);
    void Finish();

    const bool isOnline, canSelectDeck;
    const std::shared_ptr<MatchPlayers> players;
    const std::shared_ptr<const match::GameMode> gameMode;
    toolbox::RealtimeClock clock;  // the countdown continues in the background, because the opponent is waiting
    std::shared_ptr<PhotonTask> task;
    engine::Ref<MatchLoaderInstance> loaderInstance;
    engine::Callback<bool> callback;
    float duration = 0, remainingTime = 0;
    bool hasSelectedDeck = false;
};

// Only waits, so that developers can look at the intro.
class DebugMatchPreparation : public IMatchPreparation {
public:
    DebugMatchPreparation(std::string message, float duration) : message(std::move(message)), duration(duration) {}
    void Execute(MatchLoaderInstance&, engine::Callback<bool> callback) override;

private:
    const std::string message;
    const float duration;
    Timer timer;
};

}
