#pragma once

#include "core/messaging/command.h"
#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::meta {

class RateGameSignal : public engine::Signal<> {};                // dispatched at good moments to ask for a rating
class GameRatingResponseSignal : public engine::Signal<bool> {};  // true: the player opened the store

// Asks for a rating, unless the player has given one or has declined within the last week.
class RateGameCommand : public core::ICommand<> {
public:
    static constexpr const char* playerPrefsKey = "gameRating";
    static constexpr engine::TimeSpan minimalTimeBetweenRating = engine::TimeSpan::FromDays(7);

    void Execute() override;

private:
    void ShowRatingDialog();
    void OnGameRatingResponseReceived(bool rated);

    bool isRating = false;  // the dialog is open
};

}
