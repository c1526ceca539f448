/*
 * Lets other features follow the signed-in player and the state of the game. IGameState gives the
 * current record on request, while the two user signals push the same kind of record to their
 * listeners, and UpdateGameStateSignal carries one of the EGameStates.
 */
#pragma once

#include <string>
#include <vector>

#include "app/contracts/feature_service.h"
#include "app/contracts/observable.h"
#include "core/logging/log_manager.h"
#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::player {

enum class EAccountLevels { DEFAULT = 0, TESTER = 10, DEVELOPER = 100 };

struct Hero {
    bool isLocked = true;
    int keys = 0;
};

// The record of the signed-in player.
struct User {
    std::string playerTag;
    EAccountLevels accountLevel = EAccountLevels::DEFAULT;
    std::vector<app::EFeatures> unlockedFeatures;
    app::Observable<int> areaDefinitionId{"User-AreaDefinitionId"};
    bool isIdleRewardRunning = false;
    bool hasCollectedKeys = false;
    std::vector<Hero> heroes;
    core::EBrendixLogType logLevel = core::LogManager::DefaultLogLevel;
    bool isPapertrailLogEnabled = false;
};

enum class EGameStates { Loading, MainMenu, Match };
class UpdateGameStateSignal : public engine::Signal<EGameStates> {};

class UserLoadedSignal : public engine::Signal<const User&> {};   // after each login
class UserUpdatedSignal : public engine::Signal<const User&> {};  // after each change

class IGameState : public core::IModel {
public:
    // Check for null before each use; the signals pass a reference and need no such check.
    virtual const player::User* User() const = 0;  // null before the login
};

}
