#pragma once

#include "engine/ui/input/button.h"
#include "match/view/arena/emote_anchor.h"
#include "meta/rewards/pages/reward_widget.h"
#include "toolbox/views/ui_layouter.h"

namespace quintara::meta {

// One emote, which plays when it is told to. The animator has the bool "IsVisible" and the trigger "Instant".
class EmoteRewardCell : public engine::Component {
public:
    static void Describe(engine::Description<EmoteRewardCell>& d);

    void SetClickCallback(engine::Callback<EmoteRewardCell&> callback) { clickCallback = std::move(callback); }
    void SetEmote(const player::EmoteDefinition& emote);
    void Show(bool instant);
    void Hide(bool instant);
    void PlayAnimation() { anchor->Play(); }
    void StopAnimation() { anchor->ShowStill(); }

protected:
    void OnCreated() override;

private:
    void SetVisible(bool isVisible, bool instant);

    engine::Ref<match::EmoteAnchor> anchor;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Animator> animator;
    engine::Callback<EmoteRewardCell&> clickCallback;
};

class EmoteRewardRow : public engine::Component {
public:
    static void Describe(engine::Description<EmoteRewardRow>& d);
    void RebuildLayout() { layouter->RebuildLayout(); }

    std::vector<engine::Ref<EmoteRewardCell>> cells;

private:
    engine::Ref<toolbox::UILayouter> layouter;
};

// Plays the emotes in turn. In each cycle every cell plays once, in random order.
class EmoteAnimationPlayer {
public:
    using Cells = std::vector<engine::Ref<EmoteRewardCell>>;

    explicit EmoteAnimationPlayer(Cells cells = {}) : cells(std::move(cells)) {}

    void StartPlayer();
    void StopPlayer() { isPlaying = false; }
    void Play(EmoteRewardCell& cell);  // counts as the cell's turn, and restarts the delay before the next one
    void Pass(float seconds);

private:
    EmoteRewardCell& GetRandomCell();

    static constexpr float duration = 3;  // seconds from one cell to the next

    Cells cells, unshownCells;
    bool isPlaying = false;
    float timeTilNextUpdate = 0;
};

// Shows the emotes of a reward in rows. Only the button closes the page, because taps play the emotes. The animator has
// the states "Hidden", "Show" and "Hide" and the bool "IsVisible", and calls Event_ShowEmotes.
class EmoteRewardWidget : public RewardWidgetOf<player::EmoteReward>, public engine::IPerFrame {
public:
    static void Describe(engine::Description<EmoteRewardWidget>& d);
    void Step() override;
    void OnFrame() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override;
    void ShowRewards() override;

private:
    enum class EStates { None, Intro, Idle, HidingCells, Hide };

    void Event_ShowEmotes() { StartRoutine(ShowEmotes()); }
    engine::Routine ShowEmotes();
    void StartIdleState();
    void OnCellClicked(EmoteRewardCell& cell);
    void OnConfirm();
    engine::Routine HideCells();
    void JumpToEndOf(std::string_view state);

    engine::Ref<EmoteRewardRow> rowPrefab;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Button> continueButton;
    engine::Ref<toolbox::UILayouter> grid;
    float cellShowDelay = 0.2f, cellHideDelay = 0.2f;  // in seconds

    std::vector<engine::Ref<EmoteRewardCell>> cells;
    EStates currentState = EStates::None;
    bool skipOutro = false;
    EmoteAnimationPlayer emotePlayer;
};

}
