#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/input/pointer.h"
#include "match/grid/grid_waves.h"
#include "match/view/hud/player_view.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {

class GameMode;

// Explains a part of the interface while it is asked for.
class TooltipComponent : public engine::WithoutFields<TooltipComponent, engine::Component> {};

// Shows all tooltips below it while a finger rests on it, and pauses what is seen of the match.
class IngameUITooltipController : public engine::Component, public engine::IPointerPress {
public:
    static void Describe(engine::Description<IngameUITooltipController>& d);
    void UserActionTooltip() { StartRoutine(ShowWhileTouched()); }
    void OnPointerDown(const engine::Pointer&) override { touchActive = true; }
    void OnPointerUp(const engine::Pointer&) override { touchActive = false; }

protected:
    void OnCreated() override;

private:
    engine::Routine ShowWhileTouched();
    void SetVisible(bool isVisible);

    engine::Ref<engine::SceneObject> tooltipClosePanel;
    std::vector<engine::Ref<engine::SceneObject>> tooltips;
    bool touchActive = false;
};

// Fills until the next wave of the player comes. When the wave is put off, it waits.
class WaveSpawnTimerPanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<WaveSpawnTimerPanel>& d);
    void SetPlayer(QuintaraPlayer* player) override;

protected:
    void OnStarted() override;

private:
    void ResetProgress();
    void UpdateProgress();
    void OnWaveTurnUpdated(QuintaraPlayer* player, const engine::Living& caller, EWaveTurnUpdateReasons reason,
                           int turn);

    engine::Ref<engine::Animator> animator;
    engine::Ref<toolbox::ProgressBar> progressBar;
    QuintaraPlayer* owner = nullptr;
    int progressStartTick = 0, nextSpawnTick = 0;
    float shownProgress = -1;
    std::vector<engine::LifeToken> pauseCallers;  // who have put the wave off since the bar moved last
};

// Counts the last seconds before the sudden death.
class MatchEndCountdownPanelScript : public engine::Component {
public:
    static void Describe(engine::Description<MatchEndCountdownPanelScript>& d);

protected:
    void OnStarted() override;

private:
    void Show(ui::SharedText text);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> infoText;
};

// Points to where the cards of the local player fall.
class MatchGridForceIndicatorWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchGridForceIndicatorWidget>& d);

protected:
    void InitializeWidget() override;

private:
    void Turn();

    engine::Ref<engine::Transform> rotationTarget;
    float lerpDuration = 0;  // in seconds
    engine::Ease lerpEase = engine::Ease::Linear;
    engine::Tween tweener;
};

// Marks a match that isn't played over the network.
class OfflineMatchInfoPanel : public engine::Component {
public:
    static void Describe(engine::Description<OfflineMatchInfoPanel>& d);

protected:
    void OnStarted() override;

private:
    void Show(const GameMode& gameMode);

    engine::Ref<engine::Animator> animator;
};

}
