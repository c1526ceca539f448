#pragma once

#include <string>
#include <tuple>
#include <vector>

#include "app/assets/asset_reference.h"
#include "core/messaging/global_context.h"
#include "engine/animation/animator.h"
#include "match/bots/bot_model.h"
#include "match/engine/input_signals.h"
#include "match/grid/grid_waves.h"
#include "match/players/player_signals.h"
#include "toolbox/views/progress_bar.h"
#include "tutorial/tutorial_step.h"
#include "ui/localization/localized_text_component.h"

// Steps that control the running match.
namespace quintara::tutorial {

// Dispatches a signal of the match with arguments that the tutorial has chosen.
template<class Signal, class... Arguments> class SignalTutorialStep : public ITutorialStep {
public:
    explicit SignalTutorialStep(Arguments... arguments) : arguments(arguments...) {}
    engine::Routine Execute(TutorialController&) override {
        const auto dispatch = [](Arguments... each) { core::GlobalContext::GetSignal<Signal>().Dispatch(each...); };
        std::apply(dispatch, arguments);
        co_return;
    }

private:
    std::tuple<Arguments...> arguments;
};

using SetAutoWaveSpawningTutorialStep = SignalTutorialStep<match::SetWaveAutoSpawningSignal, bool>;
using SpawnNextWaveTutorialStep = SignalTutorialStep<match::SpawnNextWaveSignal>;
using SetBotPauseTutorialStep = SignalTutorialStep<match::PauseBotsSignal, bool>;
using SetPlayerInputAllowedTutorialStep = SignalTutorialStep<match::SetInputAllowedSignal, bool>;
using SetGridSpellDetailsEnabledTutorialStep = SignalTutorialStep<match::SetGridSpellDetailsDialogEnabledSignal, bool>;
using SetLevelUpAnimationEnabledTutorialStep = SignalTutorialStep<match::SetLevelUpAnimationEnabledSignal, bool>;

// Locks for `TutorialSteps::Lock`.
void MatchPause(const engine::Living& anchor, bool isLocked);
void TokenUpdates(const engine::Living& anchor, bool isLocked);  // tokens don't age while this is locked

class SetWaveEntryAmountTutorialStep : public ITutorialStep {
public:
    explicit SetWaveEntryAmountTutorialStep(int entryAmount) : entryAmount(entryAmount) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    int entryAmount;
};

// Clears both grids and spawns the next authored wave of the level.
class SpawnScriptedWaveTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// The opponent links the cards in these cells, with a delay after each, and casts the chain.
class BotInputTutorialStep : public ITutorialStep {
public:
    using Cells = std::vector<match::GridCoordinates>;

    BotInputTutorialStep(float inputDelay, Cells inputCoordinates)
        : inputDelay(inputDelay),
          inputCoordinates(std::move(inputCoordinates)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    float inputDelay;
    Cells inputCoordinates;
};

// A banner with the title of a level and the player's progress through the levels.
class TutorialProgressUiPanel : public engine::Component {
public:
    static void Describe(engine::Description<TutorialProgressUiPanel>& d);

    void SetTitle(const ui::SharedText& title) { titleText->SetText(title); }
    void SetProgress(int current, int total);
    void Close() { animator->SetBool("IsOpen", false); }

private:
    engine::Ref<toolbox::ProgressBar> progressBar;
    engine::Ref<ui::LocalizedTextComponent> progressText, titleText;
    engine::Ref<engine::Animator> animator;
};

class ShowTutorialProgressTutorialStep : public ITutorialStep {
public:
    ShowTutorialProgressTutorialStep(app::AssetReference panel, std::string title, int progress)
        : panel(std::move(panel)),
          title(std::move(title)),
          progress(progress) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    app::AssetReference panel;  // a TutorialProgressUiPanel
    std::string title;          // a localization key
    int progress;
};

}
