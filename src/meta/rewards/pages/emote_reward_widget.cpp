/*
 * Lays emotes out in rows, reveals them one by one and then plays them in random order until the
 * button is pressed. The animator calls Event_ShowEmotes, whose routine ends in StartIdleState;
 * from then on OnFrame passes the time to emotePlayer, and a tap on a cell plays that cell at
 * once. Step only shortens the intro or the outro, while OnConfirm starts the way out. Leaving the
 * "Hide" state finishes the page.
 */
#include "meta/rewards/pages/emote_reward_widget.h"

#include <limits>

#include "core/collections/list_tools.h"
#include "engine/time.h"
#include "player/emotes.h"
#include "toolbox/animation/animation_events.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

void EmoteRewardCell::Describe(engine::Description<EmoteRewardCell>& d) {
    using D = EmoteRewardCell;
    d.Base<Component>().Fields<&D::anchor, &D::button, &D::animator>();
}

void EmoteRewardCell::OnCreated() {
    // The lambda reads clickCallback at the time of the click, so the callback may be set after
    // the cell has been created.
    button->OnClick.Add(engine::Bind(this, [this] { clickCallback(*this); }));
}

void EmoteRewardCell::SetEmote(const player::EmoteDefinition& emote) {
    anchor->SetEmote("RewardCell", emote.prefab, true);
}

void EmoteRewardCell::Show(bool instant) { SetVisible(true, instant); }

void EmoteRewardCell::Hide(bool instant) {
    SetVisible(false, instant);
    if (instant) animator->Advance(std::numeric_limits<float>::min());  // applies the trigger in this frame
}

// Resets an old "Instant" trigger, which would otherwise skip the animation.
void EmoteRewardCell::SetVisible(bool isVisible, bool instant) {
    animator->SetBool("IsVisible", isVisible);
    if (instant)
        animator->SetTrigger("Instant");
    else
        animator->ResetTrigger("Instant");
}

void EmoteRewardRow::Describe(engine::Description<EmoteRewardRow>& d) {
    d.Base<Component>().Fields<&EmoteRewardRow::cells, &EmoteRewardRow::layouter>();
}

void EmoteAnimationPlayer::StartPlayer() {
    // Must come before Play, which does nothing while the player is stopped.
    isPlaying = true;
    Play(GetRandomCell());
}

void EmoteAnimationPlayer::Play(EmoteRewardCell& cell) {
    if (!isPlaying) return;
    // A tapped cell loses its turn in the current cycle. If it has already played, nothing is
    // erased and it simply plays once more.
    std::erase(unshownCells, &cell);
    cell.PlayAnimation();
    timeTilNextUpdate = duration;
}

void EmoteAnimationPlayer::Pass(float seconds) {
    if (!isPlaying) return;
    timeTilNextUpdate -= seconds;
    if (timeTilNextUpdate <= 0) Play(GetRandomCell());
}

EmoteRewardCell& EmoteAnimationPlayer::GetRandomCell() {
    // Starts a new cycle once each cell has had its turn. The last cell of one cycle can also be
    // the first of the next. There must be at least one cell to choose from.
    if (unshownCells.empty()) unshownCells = cells;
    return *core::SelectRandomEntry(unshownCells);
}

void EmoteRewardWidget::Describe(engine::Description<EmoteRewardWidget>& d) {
    using D = EmoteRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::rowPrefab, &D::animator, &D::continueButton, &D::grid, &D::cellShowDelay, &D::cellHideDelay>()
        .Call<&D::Event_ShowEmotes>("Event_ShowEmotes");
}

void EmoteRewardWidget::InitializeWidget() {
    continueButton->OnClick.Add(engine::Bind<&EmoteRewardWidget::OnConfirm>(this));
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Hide",
                              engine::Bind<&EmoteRewardWidget::Finish>(this));
}

// Adds rows until the items run out. Five emotes in rows of three cells give two rows, and the
// sixth cell is switched off and left out of cells. The row prefab needs at least one cell, or the
// loop would not advance.
void EmoteRewardWidget::SetRewards(Items items) {
    auto next = items.begin();
    while (next != items.end()) {
        EmoteRewardRow& row = engine::Instantiate(*rowPrefab, &grid->Object());
        for (const auto& cell : row.cells) {
            cell->Object().SetActive(next != items.end());
            if (next == items.end()) continue;
            // The item is used up even if it has no emote, so the cells after it still get the
            // right ones.
            if (const auto* const emote = (*next++)->emote) cell->SetEmote(*emote);
            cell->Hide(true);
            cell->SetClickCallback(engine::Bind<&EmoteRewardWidget::OnCellClicked>(this));
            cells.push_back(cell);
        }
        row.RebuildLayout();
    }
    grid->RebuildLayout();
    // The player keeps its own list, so it is created after the last row has been added.
    emotePlayer = EmoteAnimationPlayer(cells);
}

void EmoteRewardWidget::ShowRewards() {
    currentState = EStates::Intro;
    animator->Play("Hidden");
    animator->SetBool("IsVisible", true);
}

engine::Routine EmoteRewardWidget::ShowEmotes() {
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->Show(false);
        co_await engine::Seconds(cellShowDelay);
    }
    StartIdleState();
}

void EmoteRewardWidget::StartIdleState() {
    currentState = EStates::Idle;
    emotePlayer.StartPlayer();
}

void EmoteRewardWidget::OnFrame() {
    if (currentState == EStates::Idle) emotePlayer.Pass(engine::The<engine::Clock>().DeltaTime());
}

void EmoteRewardWidget::OnCellClicked(EmoteRewardCell& cell) {
    if (currentState == EStates::Idle) emotePlayer.Play(cell);
}

void EmoteRewardWidget::Step() {
    switch (currentState) {
        case EStates::None:
        case EStates::Idle:
            return;
        case EStates::Intro:
            skipOutro = true;
            JumpToEndOf("Show");
            // Ends a running ShowEmotes, which would otherwise go on showing cells and enter the
            // idle state a second time.
            StopAllRoutines();
            for (const auto& cell : cells) cell->Show(true);
            return StartIdleState();
        case EStates::HidingCells:
        case EStates::Hide:
            return JumpToEndOf("Hide");
    }
}

void EmoteRewardWidget::OnConfirm() {
    // Relies on the order of EStates: HidingCells and Hide come last, so a second press while the
    // page closes skips the rest.
    if (currentState >= EStates::HidingCells) return Step();
    // The button also works during the intro. A ShowEmotes left running would start the emote
    // player again while the page closes.
    StopAllRoutines();
    emotePlayer.StopPlayer();
    if (!skipOutro) {
        currentState = EStates::HidingCells;
        StartRoutine(HideCells());
        return;
    }
    currentState = EStates::Hide;
    JumpToEndOf("Hide");
}

engine::Routine EmoteRewardWidget::HideCells() {
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->Hide(false);
        co_await engine::Seconds(cellHideDelay);
    }
    // Reached one delay after the last cell began to hide: four cells at 0.2 seconds take 0.8
    // seconds before the page itself goes.
    currentState = EStates::Hide;
    animator->SetBool("IsVisible", false);
}

void EmoteRewardWidget::JumpToEndOf(std::string_view state) {
    ui::SoundUtility::StopAllSounds(*animator);
    animator->Play(state, 0, 0.999f);
}

}
