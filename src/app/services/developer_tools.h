#pragma once

#include <string>

#include "app/features/feature_service.h"
#include "app/services/error_service.h"
#include "app/services/game_options_service.h"
#include "engine/component.h"
#include "engine/disposable.h"

namespace quintara::app {

// Shows and changes the stored options at run time.
class GameOptionsDebugger : public engine::Component {
public:
    static void Describe(engine::Description<GameOptionsDebugger>& d);

private:
    void Load();
    void SetOption();

    std::string playerPrefsKey = "gameOptions";
    std::string key, value;
};

// Shows and changes the status of a feature, and logs each change.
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

// Opens the error popups for a test.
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

// Finds listeners of the game's signals whose owner was destroyed without removing them. It searches on request, or
// whenever a context was installed.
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
