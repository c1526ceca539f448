#pragma once

#include "engine/ui/input/button.h"
#include "pvp/match/handshake_model.h"
#include "ui/localization/localized_text_component.h"

// Small views with which developers watch and steer a running match.
namespace quintara::cheats {

// Pauses the match, in a mode that can be paused. Whoever else holds a pause keeps it.
class MatchPauseButton : public engine::Component {
public:
    static void Describe(engine::Description<MatchPauseButton>& d);
    void TogglePause();
};

class BotPausePanel : public engine::Component {
public:
    static void Describe(engine::Description<BotPausePanel>& d);
    void OnClick();

protected:
    void OnCreated() override;

private:
    void UpdateUI();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> pausedState, unpausedState;
};

// Leaves the match for the menu, without a result.
class DebugMatchCloseButton : public engine::Component {
public:
    static void Describe(engine::Description<DebugMatchCloseButton>& d);
    void UserActionLeave();
};

// Tells when the two devices of a match have drifted apart, and offers the match log.
class HashcodemismatchPanel : public engine::Component {
public:
    static void Describe(engine::Description<HashcodemismatchPanel>& d);

protected:
    void OnStarted() override;

private:
    void OnHashcodeMismatchOccured(const pvp::HashcodeMismatch& mismatch);

    engine::Ref<ui::LocalizedTextComponent> headerTxt;
    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<engine::Button> closeButton, saveLogButton, printLogButton, printSerializedLogButton;
};

// Counts ticks and turns.
class MatchDebugPanel : public engine::Component {
public:
    static void Describe(engine::Description<MatchDebugPanel>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<ui::LocalizedTextComponent> tickCountTxt, turnCountTxt;
};

// Lets a match that only this device plays run faster until it comes to a tick.
class MatchFastForward : public engine::Component {
public:
    static void Describe(engine::Description<MatchFastForward>& d);
    void Forward();

private:
    void OnTargetReached() const;

    int targetTick = 0;
    float timeScale = 1;
    bool breakOnReached = false;  // the game stands still there
};

// Shows and hides a part of the screen.
class SceneObjectToggle : public engine::Component {
public:
    static void Describe(engine::Description<SceneObjectToggle>& d);

    bool IsActivated() const { return panel->IsActive(); }
    void Activate() { panel->SetActive(true); }
    void Deactivate() { panel->SetActive(false); }
    void ToggleActivity() { panel->SetActive(!panel->IsActive()); }

protected:
    void OnCreated() override { panel->SetActive(activeByDefault); }

private:
    engine::Ref<engine::SceneObject> panel;
    bool activeByDefault = true;
};

}
