#pragma once

#include <memory>
#include <string>

#include "app/services/observable.h"
#include "match/engine/match_types.h"
#include "match/modes/game_mode.h"

namespace quintara::pvp {

using match::MatchTypes::EMatchmakingAbortedReason;
using match::MatchTypes::EMatchmakingFailedReason;
using MatchPlayers = match::IMatchParticipantCreator::PlayerData;  // by actor number

// Finds the opponent for one match. Each search ends with exactly one of the three callbacks.
class IMatchmakingController : public virtual engine::Living {
public:
    struct Callbacks {
        // No bot if the opponent is human.
        engine::Callback<const MatchPlayers&, std::shared_ptr<match::BotConfig>> onFinished;
        engine::Callback<EMatchmakingAbortedReason> onAborted;
        engine::Callback<> onFailed;
    };

    virtual void SetGameMode(std::shared_ptr<const match::GameMode>) {}  // call it before the start
    virtual void StartMatchmaking(Callbacks callbacks) = 0;
    virtual bool AbortMatchmaking(EMatchmakingAbortedReason) { return false; }  // returns false if it is too late
    virtual void StartStrongBotMatch() {}
    virtual void Abandon() {}  // ends the search at once, in any state, without a callback

    const app::Observable<bool>& IsMatchAbortable() const { return isMatchAbortable; }
    const app::Observable<bool>& HasSlowConnection() const { return hasSlowConnection; }
    // True if the player can choose a bot that is stronger than his hero while the search continues.
    const app::Observable<bool>& IsStrongBotMatchAvailable() const { return isStrongBotMatchAvailable; }
    const std::shared_ptr<match::BotConfig>& MatchBotInfo() const { return matchBotInfo; }

protected:
    IMatchmakingController(const std::string& abortableName, const std::string& slowName, const std::string& botName)
        : isMatchAbortable(abortableName),
          hasSlowConnection(slowName),
          isStrongBotMatchAvailable(botName) {}

    app::Observable<bool> isMatchAbortable, hasSlowConnection, isStrongBotMatchAvailable;
    std::shared_ptr<match::BotConfig> matchBotInfo;
};

}
