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

// Finds the opponent of one match. A search ends through exactly one of its three callbacks.
class IMatchmakingController : public virtual engine::Living {
public:
    struct Callbacks {
        engine::Callback<const MatchPlayers&, std::shared_ptr<match::BotConfig>> onFinished;  // null against a human
        engine::Callback<EMatchmakingAbortedReason> onAborted;
        engine::Callback<> onFailed;
    };

    virtual void SetGameMode(std::shared_ptr<const match::GameMode>) {}  // before the start
    virtual void StartMatchmaking(Callbacks callbacks) = 0;
    virtual bool AbortMatchmaking(EMatchmakingAbortedReason) { return false; }  // false when it is too late
    virtual void StartStrongBotMatch() {}
    virtual void Abandon() {}  // ends the search at once, at any stage and without a callback

    const app::Observable<bool>& IsMatchAbortable() const { return isMatchAbortable; }
    const app::Observable<bool>& HasSlowConnection() const { return hasSlowConnection; }
    // The search goes on, although the player could have a bot that is stronger than their hero.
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
