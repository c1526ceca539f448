#pragma once

#include <string>

#include "app/features/feature_service.h"
#include "app/services/error_service.h"
#include "app/services/game_options_service.h"
#include "engine/component.h"

namespace quintara::cheats {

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
    void OnFeatureStatusChanged(app::EFeatures changed, app::EFeatureStatus newStatus);
    void GetStatus();
    void OverrideStatus();
    void ClearOverride();
    void UpdateStates();

    app::EFeatures feature = app::EFeatures::DEFAULT;
    app::EFeatureStatus status = app::EFeatureStatus::LOCKED;
};

// Opens the error popups for a test.
class ErrorTester : public engine::Component {
public:
    enum class Modes { Exception, Error, CustomButton };

    static void Describe(engine::Description<ErrorTester>& d);

private:
    template<const app::GameErrorCode& code> void Show() { Test(code); }
    void Test(const app::GameErrorCode& code) const;

    Modes mode = Modes::Exception;
    bool reload = false;
    std::string exceptionMessage;
};

}
