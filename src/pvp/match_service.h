#pragma once

#include "core/messaging/binding.h"

namespace quintara::pvp {

// Counts how long a match waits for a peer. Starting it twice, or stopping it twice, does nothing.
class SynchronizationObserver {
public:
    virtual ~SynchronizationObserver() = default;
    virtual void Start(bool updateScore) = 0;
    virtual void Stop() = 0;
};

// Bound while a match runs over the network.
class MatchService : public core::IService {
public:
    virtual bool IsPvPMatch() const = 0;
    virtual bool IsConnected() const = 0;
    virtual bool IsPaused() const = 0;                                        // while a peer reconnects
    virtual SynchronizationObserver* GetSynchronizationObserver() const = 0;  // or null
};

// What the devices of a match have told each other.
class HandshakeModel : public core::IModel {
public:
    virtual bool HasUnhandledMismatches() const = 0;  // their states differ
};

}
