/*
 * Declares the signals that carry news of game events from the code that handles them to their
 * listeners; most pass the shared event itself.
 */
#pragma once

#include <memory>

#include "engine/signal.h"
#include "meta/events/live_event.h"
#include "player/shared/game_action.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

using SharedEvent = std::shared_ptr<Event>;

class GameEventStartedSignal : public engine::Signal<SharedEvent> {};
class GameEventUpdatedSignal : public engine::Signal<SharedEvent> {};  // after a backend answer or a player's action
class GameEventStatusChangedSignal : public engine::Signal<SharedEvent, EEventStatus> {};
class GameEventEndedSignal : public engine::Signal<SharedEvent> {};
class GameEventSeenSignal : public engine::Signal<SharedEvent> {};  // null: all events, after the login

// One scored action with its points. It holds no event, so a listener cannot tell from it which
// event the points belong to.
struct GameEventScoring {
    player::GameAction action;
    int score = 0;
    ui::SharedText description;
};
class GameEventScoreReceivedSignal : public engine::Signal<GameEventScoring> {};

}
