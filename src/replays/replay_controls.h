#pragma once

#include "engine/component.h"

namespace quintara::toolbox {
class ProgressBar;
}
namespace quintara::ui {
class BaseButton;
class LocalizedTextComponent;
}

// The interface that is shown over a running replay.
namespace quintara::replays {

constexpr char replayControlsTemplate[] = "match/view/replay/controls";
constexpr char replayTimerTemplate[] = "match/view/replay/timer";  // the same without the buttons

// Shows the progress of a replay. In any other match it destroys its object.
class AReplayProgressWidget : public engine::Component {
public:
    static void Describe(engine::Description<AReplayProgressWidget>& d);

protected:
    void OnStarted() override;
    virtual void ShowText(int currentTick, int matchEndTick) = 0;

    engine::Ref<ui::LocalizedTextComponent> timerTxt;

private:
    void UpdateTimerProgress();

    engine::Ref<toolbox::ProgressBar> timeProgressbar;
};

// Shows the remaining time.
class ReplayTimerWidget : public engine::WithoutFields<ReplayTimerWidget, AReplayProgressWidget> {
protected:
    void ShowText(int currentTick, int matchEndTick) override;
};

// Shows a percentage and a quit button.
class ReplayConsoleWidget : public AReplayProgressWidget {
public:
    static void Describe(engine::Description<ReplayConsoleWidget>& d);

protected:
    void OnStarted() override;
    void ShowText(int currentTick, int matchEndTick) override;

private:
    engine::Ref<ui::BaseButton> quitButton;
};

// Returns to the menu, like the back key.
class ReplayQuitButton : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ReplayQuitButton>& d);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void OnBackButtonPressed();

    engine::Ref<ui::BaseButton> button;
    bool isBehindDialog = false;  // in the last frame
};

// Shares a link to the replay.
class ShareReplayButton : public engine::Component {
public:
    static void Describe(engine::Description<ShareReplayButton>& d);

protected:
    void OnStarted() override;

private:
    void OnShareReplay();

    engine::Ref<ui::BaseButton> button;
};

}
