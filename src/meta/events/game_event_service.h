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
}

namespace quintara::meta {

struct MapSlotCollectionResult;
struct Reward;

// Counts what the player does for the running game events at once, and has the backend count it, too. The backend sees
// matches and rewards by itself; spells are reported to it when the menu is back, or when the game is started again.
class GameEventService : public core::IService {
public:
    GameEventService();

    // Where the user's storage has the SerializedGameEventState that the player saw last.
    static std::string SeenStateKey(const std::string& eventUid) { return "eventState" + eventUid; }

    bool WasEventSeen(const Event& event) const;
    void MarkEventAsSeen(const SharedEvent& event);
    int GetUnseenEventCount() const;
    int GetCollectableRewardCount() const;  // of all game events, with what the event pass allows

    void CaptureGameAction(const GameAction& action);
    // Scores for one event, whatever its conditions say. The backend's next answer puts that right.
    void CaptureGameAction(const SharedEvent& event, const GameAction& action, int scorePerAction,
                           const ui::SharedText& description);
    void RequestUpdate(bool force) { updater.RequestUpdate(force); }
    void SendGameActions();  // a request that relies on the shown score comes after this

    void LogInfo() const;  // lists the game events

    SharedEvent lastViewedEvent;  // or null

private:
    void OnUserLoaded(const player::User& user);
    void OnMatchFinished(const match::MatchResultVO& result);
    void OnSpellCast(const match::SpellCastVO& cast);
    void OnDamageReceived(const match::DamageResult& damage);
    void OnRewardsReceived(const std::shared_ptr<Reward>& reward);
    void OnMapRewardCollected(const MapSlotCollectionResult& result);

    bool Capture(const SharedEvent& event, const GameAction& action);  // false when it does not count
    void UpdateEventState(const SharedEvent& event, int scoreIncrease, bool reducesLimitation);

    void Report(const GameAction& action);
    void EnqueueClientAction(const GameAction& action);
    void StoreGameActions() const;
    void RestoreGameActions();
    void OnMenuStatesChanged();
    void OnSendingFailed(std::vector<GameAction> actions, const std::exception& failure);
    void ExecuteEventUpdate();

    GameEventUpdater updater;
    std::vector<GameAction> gameActionQueue;
    std::vector<std::string> seenGameEvents;  // by uid
    bool isWaitingForMenu = false;
};

}
