/*
 * Runs the deck choice before a match, from the loader's call to the callback that lets it
 * continue. Execute either opens the widget with a countdown or, if the player may not choose,
 * passes deck 0 straight to SelectDeck. The confirm button and the end of the countdown both lead
 * to SelectDeck too, which accepts one choice per run. Offline it finishes at once; online it
 * first runs a room task, with a rejoin and a second attempt on failure. Finish undoes what the
 * start set up and reports to the loader.
 */
#include "pvp/matchmaking/match_preparations.h"

#include "app/context/application_signals.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "pvp/match/room_tasks.h"
#include "pvp/match_config_model.h"
#include "pvp/match_loader.h"
#include "pvp/matchmaking/match_deck_selection_widget.h"

namespace quintara::pvp {

using core::GlobalContext::GetSignal;
using engine::Bind;
using DeckSelection = DeckSelectionMatchPreparation;
using EFailure = EMatchmakingFailedReason;

DeckSelection::DeckSelectionMatchPreparation(bool isOnline, bool canSelectDeck, std::shared_ptr<MatchPlayers> players,
                                             std::shared_ptr<const match::GameMode> gameMode)
    : isOnline(isOnline),
      canSelectDeck(canSelectDeck),
      players(std::move(players)),
      gameMode(std::move(gameMode)),
      clock(Bind<&DeckSelection::CountDown>(this)) {}

void DeckSelection::Execute(MatchLoaderInstance& instance, engine::Callback<bool> newCallback) {
    loaderInstance = &instance;
    callback = std::move(newCallback);
    // Reset here because SelectDeck sets it for good; otherwise a second run of this object would
    // ignore every choice.
    hasSelectedDeck = false;
    if (canSelectDeck) return BeginSelection();
    core::Logger<DeckSelection>().LogDebug("Feature locked. Sending default deck.");
    instance.DeckSelectionWidget().Hide(true);
    instance.SetWaitingVisualsVisible(true);
    // This also makes deck 0 the active one, since SelectDeck dispatches the index like a choice
    // of the player.
    SelectDeck(0);
}

void DeckSelection::BeginSelection() {
    const auto& config = core::GlobalContext::GetModel<MatchConfigModel>()->config;
    // Without a config the duration is 0, so the first tick of the clock confirms the preselected
    // deck.
    remainingTime = duration = config ? config->deckSelectionDuration : 0;
    clock.Start();
    // The clock only advances when OnFrame updates it. Finish removes this listener with the same
    // binding.
    GetSignal<app::UnityUpdateSignal>().AddListener(Bind<&DeckSelection::OnFrame>(this));

    const player::HeroDeckStorage& decks = player::LocalUser().ActiveHero().DeckStorage();
    MatchDeckSelectionWidget& widget = loaderInstance->DeckSelectionWidget();
    widget.Setup(Bind<&DeckSelection::ConfirmSelection>(this), decks.GetSpellCardDecks(),
                 decks.ActiveDeck().DeckIndex());
    widget.SetTimerProgress(1);
    widget.Show();
}

void DeckSelection::CountDown(float seconds) {
    if (!loaderInstance) return;
    remainingTime -= seconds;
    // With a duration of 20 and 5 left, the bar shows 0.25. The check keeps the last step from
    // going below 0 and also avoids dividing by a duration of 0.
    loaderInstance->DeckSelectionWidget().SetTimerProgress(remainingTime > 0 ? remainingTime / duration : 0);
    if (remainingTime <= 0) ConfirmSelection();
}

// When time runs out, this takes whichever deck the widget has selected at that moment, so the
// player needs no click.
void DeckSelection::ConfirmSelection() { SelectDeck(loaderInstance->DeckSelectionWidget().SelectedDeck()); }

void DeckSelection::SelectDeck(int deckIndex) {
    // The clock keeps running until Finish, so after time is up CountDown confirms again on each
    // tick while the exchange is under way. Only the first call gets past this line.
    if (std::exchange(hasSelectedDeck, true)) return;
    if (canSelectDeck && isOnline) loaderInstance->DeckSelectionWidget().StartWaiting();
    core::Logger<DeckSelection>().LogInfo("Selecting deck: {0}", deckIndex);
    const player::User& user = player::LocalUser();
    // Must come before the loop, which reads the deck for the match from ActiveDeck().
    GetSignal<player::SetDeckIndexSignal>().Dispatch(user.ActiveHero(), deckIndex);

    // Stays null if the local player is the only entry in the map.
    std::shared_ptr<const player::IPlayerProfile> opponent;
    for (const auto& [actorNumber, data] : *players) {
        if (data->playerTag != user.playerTag) opponent = data;
        if (data->playerTag == user.playerTag) data->deck = user.ActiveHero().ActiveDeck().GetCardDeck();
    }
    if (!isOnline) return Finish();
    task = std::make_shared<Match_SelectDeckTask>(deckIndex, opponent, gameMode, players);
    task->Execute(Bind<&DeckSelection::Finish>(this), nullptr, Bind<&DeckSelection::OnExchangeFailed>(this));
}

// If the connection was lost, tries once more. If that fails, too, the match begins all the same, and its
// `MatchService` finds a new room with a bot.
void DeckSelection::OnExchangeFailed(EFailure reason) {
    core::Logger<DeckSelection>().LogWarning("Deck selection failed: {0}!", reason);
    // Given to both later steps in place of OnExchangeFailed, so a second failure ends in Finish
    // and not in another rejoin.
    const PhotonTask::Failed beginAnyway = Bind(this, [this](EFailure) { Finish(); });
    // Runs the same task object again, with the deck index and the players it was created with.
    const auto exchangeAgain = [this, beginAnyway] {
        task->Execute(Bind<&DeckSelection::Finish>(this), nullptr, beginAnyway);
    };
    std::make_shared<Match_RejoinTask>(gameMode->MatchType())->Execute(Bind(this, exchangeAgain), nullptr, beginAnyway);
}

void DeckSelection::Finish() {
    if (!loaderInstance) return;
    core::Logger<DeckSelection>().LogInfo("Decks selected");
    loaderInstance->SetWaitingVisualsVisible(false);
    if (canSelectDeck) loaderInstance->DeckSelectionWidget().Hide(false);
    GetSignal<app::UnityUpdateSignal>().RemoveListener(Bind<&DeckSelection::OnFrame>(this));
    clock.Stop();
    // The member is emptied before the call, so the callback may start a new run without its own
    // callback being overwritten. The result is true even after a failed exchange, because the
    // match begins anyway.
    std::exchange(callback, nullptr)(true);
}

void DebugMatchPreparation::Execute(MatchLoaderInstance&, engine::Callback<bool> callback) {
    core::Logger<DebugMatchPreparation>().LogInfo("MATCH PREPARATION: {0}", message);
    timer.Start(duration, [callback] { callback(true); });
}

}
