#pragma once

#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_signals.h"
#include "meta/events/game_event_updater.h"

namespace quintara::match {
struct DamageResult;
struct MatchResultVO;
struct SpellCastVO;
}
namespace quintara::player {
struct User;
struct Reward;
}

namespace quintara::meta {

struct MapSlotCollectionResult;

// Adds score for the player's actions to the running game events at once, and lets the backend count it, too. The
// backend sees matches and rewards by itself. Spells are reported to it when the player is back in the menu, and again
// until it answers, also after a restart.
class GameEventService : public core::IService {
public:
    GameEventService();

    // The key in the user's storage for the SerializedGameEventState that the player has last seen.
    static std::string SeenStateKey(const std::string& eventUid) { return "eventState" + eventUid; }

    bool WasEventSeen(const Event& event) const;
    void MarkEventAsSeen(const SharedEvent& event);
    int GetUnseenEventCount() const;
    int GetCollectableRewardCount() const;  // of all game events; without a pass, those that need one don't count

    void CaptureGameAction(const player::GameAction& action);
    // Scores for one event without checking its conditions. The backend's next answer corrects the score.
    void CaptureGameAction(const SharedEvent& event, const player::GameAction& action, int scorePerAction,
                           const ui::SharedText& description);
    void RequestUpdate(bool force) { updater.RequestUpdate(force); }
    void SendGameActions();  // call it before requests that depend on the current score

    void LogInfo() const;  // lists the game events

    SharedEvent lastViewedEvent;  // or null

private:
    void OnUserLoaded(const player::User& user);
    void OnMatchFinished(const match::MatchResultVO& result);
    void OnSpellCast(const match::SpellCastVO& cast);
    void OnDamageReceived(const match::DamageResult& damage);
    void OnRewardsReceived(const std::shared_ptr<player::Reward>& reward);
    void OnMapRewardCollected(const MapSlotCollectionResult& result);

    bool Capture(const SharedEvent& event, const player::GameAction& action);  // returns whether the action counts
    void UpdateEventState(const SharedEvent& event, int scoreIncrease, bool reducesLimitation);

    void Report(const player::GameAction& action);
    void EnqueueClientAction(player::GameAction action);
    void StoreGameActions() const;
    void RestoreGameActions();
    void OnMenuStatesChanged();
    void ForgetGameActions(const std::vector<player::GameAction>& actions);
    void ExecuteEventUpdate();

    GameEventUpdater updater;
    std::vector<player::GameAction> gameActionQueue;  // until the backend has answered their report
    std::string nextReportId;
    std::vector<std::string> seenGameEvents;  // by uid
    bool isWaitingForMenu = false;
};

}
