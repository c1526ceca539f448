#pragma once

#include "engine/description.h"

namespace quintara::app {

struct PhotonConfig {
    static void Describe(engine::Description<PhotonConfig>& d);

    int protocol = 1;  // TCP
    int logLevel = 3;  // a core::EBrendixLogType
};

// How long a match waits for a player's connection, in seconds.
struct ConnectionSetup {
    static void Describe(engine::Description<ConnectionSetup>& d);

    float reconnectionTime, connectionTimeout;
};
struct MatchConfig {
    static void Describe(engine::Description<MatchConfig>& d);

    float deckSelectionDuration = 0;
    ConnectionSetup pvpConfig{5, 10};
    ConnectionSetup botConfig{30, 30};
};

// The index of the area in which the backend unlocks each feature.
struct FeatureUnlockConfig {
    static void Describe(engine::Description<FeatureUnlockConfig>& d);

    int community = 1, clans = 1, multiDecks = 5, events = 0;
};

struct LogConfig {
    static void Describe(engine::Description<LogConfig>& d);

    bool sendsToCrashReporter = false;
};

struct AdsConfig {
    static void Describe(engine::Description<AdsConfig>& d);

    int backgroundTimeout = 3;  // in seconds
};

struct DebugConfig {
    static void Describe(engine::Description<DebugConfig>& d);

    bool allowSceneChangeUnload = true;
};

struct EventConfig {
    static void Describe(engine::Description<EventConfig>& d);

    int focusedUpdateInterval = 30;  // in seconds
};

}
