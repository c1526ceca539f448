#pragma once

#include "core/messaging/binding.h"

// What the rules of a match ask about its connection. The classes behind it stand in pvp/match/.
namespace quintara::pvp {

// Counts how long a match waits for a peer. Starting it twice, or stopping it twice, does nothing.
class ISynchronizationObserver {
public:
    virtual ~ISynchronizationObserver() = default;
    virtual void Start(bool updateScore) = 0;
    virtual void Stop() = 0;
};

// Bound while a match runs over the network.
class MatchService : public core::IService {
public:
    virtual bool IsPvPMatch() const = 0;  // the opponent is a person on another device
    virtual bool IsConnected() const = 0;
    virtual bool IsPaused() const = 0;                                         // the match cannot go on
    virtual ISynchronizationObserver* GetSynchronizationObserver() const = 0;  // or null
};

}
