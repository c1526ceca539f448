#pragma once

#include "engine/ui/input/button.h"
#include "match/engine/handshake_model.h"
#include "ui/localization/localized_text_component.h"

// Small views for developers to observe and control a running match.
namespace quintara::cheats {

// Pauses or continues the match, if its mode allows pauses. Pauses that were requested elsewhere are not changed.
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

// Returns to the menu without a result.
class DebugMatchCloseButton : public engine::Component {
public:
    static void Describe(engine::Description<DebugMatchCloseButton>& d);
    void UserActionLeave();
};

// Appears when the hashes of the two devices differ, and offers the match log.
class HashcodemismatchPanel : public engine::Component {
public:
    static void Describe(engine::Description<HashcodemismatchPanel>& d);

protected:
    void OnStarted() override;

private:
    void OnHashcodeMismatchOccured(const match::HashcodeMismatch& mismatch);

    engine::Ref<ui::LocalizedTextComponent> headerTxt;
    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<engine::Button> closeButton, saveLogButton, printLogButton, printSerializedLogButton;
};

// Shows the current tick and turn.
class MatchDebugPanel : public engine::Component {
public:
    static void Describe(engine::Description<MatchDebugPanel>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<ui::LocalizedTextComponent> tickCountTxt, turnCountTxt;
};

// Speeds up a match until it reaches a tick. Only works if no other device takes part.
class MatchFastForward : public engine::Component {
public:
    static void Describe(engine::Description<MatchFastForward>& d);
    void Forward();

private:
    void OnTargetReached() const;

    int targetTick = 0;
    float timeScale = 1;
    bool breakOnReached = false;  // pauses the game at the target tick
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
