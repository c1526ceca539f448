#pragma once

#include <string>

#include "app/features/feature_service.h"
#include "app/services/error_service.h"
#include "app/services/game_options_service.h"
#include "engine/component.h"
#include "engine/disposable.h"

namespace quintara::app {

// Shows and changes the stored options while the game runs.
class GameOptionsDebugger : public engine::Component {
public:
    static void Describe(engine::Description<GameOptionsDebugger>& d);

private:
    void Load();
    void SetOption();

    std::string playerPrefsKey = "gameOptions";
    std::string key, value;
};

// Shows and changes the status of a feature, and tells of each change.
class FeatureDebugger : public engine::Component {
public:
    static void Describe(engine::Description<FeatureDebugger>& d);

protected:
    void OnCreated() override;

private:
    void OnFeatureStatusChanged(EFeatures changed, EFeatureStatus newStatus);
    void GetStatus();
    void OverrideStatus();
    void ClearOverride();
    void UpdateStates();

    EFeatures feature = EFeatures::DEFAULT;
    EFeatureStatus status = EFeatureStatus::LOCKED;
};

// Opens the popups that tell of errors.
class ErrorTester : public engine::Component {
public:
    enum class Modes { Exception, Error, CustomButton };

    static void Describe(engine::Description<ErrorTester>& d);

private:
    template<const GameErrorCode& code> void Show() { Test(code); }
    void Test(const GameErrorCode& code) const;

    Modes mode = Modes::Exception;
    bool reload = false;
    std::string exceptionMessage;
};

// Finds listeners of the game's signals that are gone, but were never removed: when asked to, or after each new
// context.
class SystemObserverService : public core::IService, public engine::IDisposable {
public:
    void EnableObserving();
    void DisableObserving();
    void Dispose() override { DisableObserving(); }

    void ValidateSystem() const;
    void LogSignals(bool includeListeners) const;

private:
    void OnContextInstalled(const std::string&) { ValidateSystem(); }

    bool isObserving = false;
};

}
