#pragma once

#include "core/messaging/binding.h"

// The part of the match's connection that its rules use. The implementations are in pvp/match/.
namespace quintara::match {

// Counts how long a match waits for a peer. Starting it twice, or stopping it twice, does nothing.
class ISynchronizationObserver {
public:
    virtual ~ISynchronizationObserver() = default;
    virtual void Start(bool updateScore) = 0;
    virtual void Stop() = 0;
};

// Only bound in online matches.
class MatchService : public core::IService {
public:
    virtual bool IsPvPMatch() const = 0;  // whether the opponent is a person on another device
    virtual bool IsConnected() const = 0;
    virtual bool IsPaused() const = 0;                                         // true if the match can't continue
    virtual ISynchronizationObserver* GetSynchronizationObserver() const = 0;  // or null
};

}
