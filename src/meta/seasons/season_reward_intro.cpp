/*
 * Shows how the player and the winner did in a season, then lets the player open the chest with a
 * tap. Setup fills the texts and creates the chest, and Play starts the animator, which drives the
 * rest: its events show and hide the chest, and its states report when a tap is expected and when
 * the intro is over. Step turns the tap into the opening of the chest and the fade-out. The chest
 * may be missing, and the sequence still has to reach its end then.
 */
#include "meta/seasons/season_reward_intro.h"

#include "app/assets/asset_loading_service.h"
#include "core/logging/log_manager.h"
#include "meta/events/season_event.h"
#include "meta/rewards/results/chest_result_animator.h"
#include "meta/widgets/continue_overlay.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void SeasonRewardIntro::Describe(engine::Description<SeasonRewardIntro>& d) {
    using D = SeasonRewardIntro;
    d.Base<RewardIntro>()
        .Fields<&D::seasonNameText, &D::playerNameText, &D::winnerNameText, &D::topXPercentText, &D::rankText>()
        .Fields<&D::scoreText, &D::winnerScoreText, &D::emblem, &D::chestContainer, &D::animator, &D::continueOverlay>()
        .Call<&D::Event_ShowChest>("Event_ShowChest")
        .Call<&D::Event_HideChest>("Event_HideChest");
}

void SeasonRewardIntro::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    // The tap counts from the moment this state is entered, and leaving "Hide" ends the intro.
    toolbox::AddEventListener(*animator, StateEntered, "WaitForClick",
                              engine::Bind<&SeasonRewardIntro::OnWaitForClick>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&SeasonRewardIntro::OnHidden>(this));
    // Keeps the animator still until Play, so that Setup can fill the widget first.
    animator->SetEnabled(false);
    continueOverlay->SetText(ui::LocalizedText("label_tapToOpen_seasonChest"));
    ui::Hide(*continueOverlay, true);
}

void SeasonRewardIntro::Setup(const Event& season, const std::optional<player::SeasonResult>& result,
                              const player::RewardDefinition& chest) {
    // The chest must have season end details, as they are read without a check.
    const player::SeasonEndRewardDetailsDefinition& details = *chest.seasonEndRewardDetails;
    // Null if the event carries other data or none. The winner then falls back to a default
    // result.
    const auto* const data = dynamic_cast<const SeasonEventData*>(season.data.get());
    core::Logger<SeasonRewardIntro>().LogDebug(
        "Showing intro for SeasonID={0}, Month={1}, MinPlayerPosition={2}, HasResult={3}", season.eventId,
        data ? data->month : 1, details.minPlayerPosition, result.has_value());
    const player::EndgameSeasonDefinition& definition = SeasonOf(season);
    seasonNameText->SetKey(definition.seasonName);
    emblem->LoadSprite(definition.emblem);

    const SeasonEventResult winner = data ? data->result : SeasonEventResult();
    winnerNameText->SetText(ui::PlayerText(winner.winnerName));
    winnerScoreText->SetText(ui::LocalizedNumber(winner.winnerScore));

    // Without a result of their own, the player is shown with the reset score. The rank is not
    // taken from this substitute, see below.
    const player::SeasonResult own =
        result.value_or(player::SeasonResult{.score = player::Database().SeasonResetScore(), .topXPercent = 1});
    playerNameText->SetText(ui::PlayerText(player::LocalUser().PlayerName()));
    topXPercentText->SetText(ui::LocalizedText("label_topPercent_seasonIntro",
                                               ui::SharedText(ui::LocalizedPercentage(own.topXPercent, 1, 100))));
    // Rank 1 with a topXPercent of 1 replaces the percentage by the winner label, while rank 1
    // with 0.01 keeps it.
    const bool wasAlone = own.rank == 1 && own.topXPercent >= 1;
    if (wasAlone) topXPercentText->SetKey("label_winner_seasonIntro");
    rankText->SetText(ui::FixedLocalizedText("–"));
    if (result) {
        rankText->SetText(ui::LocalizedText("label_place_seasonIntro", ui::SharedText(ui::LocalizedNumber(own.rank))));
    }
    scoreText->SetText(ui::LocalizedNumber(own.score));

    // The chest comes last, so a prefab that can't be loaded leaves the texts complete and
    // chestAnimator null.
    const auto assets = core::GlobalContext::GetService<app::AssetLoadingService>();
    const auto* const original = assets->LoadAsset<ChestResultAnimator>(details.introChestPrefab);
    if (!original) return;
    chestAnimator = &engine::Instantiate(*original, chestContainer.Get());
    chestAnimator->OnShown.Add(engine::Bind<&SeasonRewardIntro::OnChestShown>(this));
}

void SeasonRewardIntro::Play() {
    animator->SetEnabled(true);
    animator->SetBool("IsVisible", true);
}

void SeasonRewardIntro::OnWaitForClick() {
    isWaitingForClick = true;
    ui::Show(*continueOverlay, false);
}

void SeasonRewardIntro::Step() {
    // Taking the flag back makes a tap count once: one that comes too early, or a second one
    // during the fade-out, does nothing.
    if (!std::exchange(isWaitingForClick, false)) return;
    ui::Hide(*continueOverlay, false);
    if (chestAnimator) chestAnimator->Animator().SetTrigger("Open");
    // Not tied to the chest, so the intro also closes without one.
    animator->SetBool("IsVisible", false);
}

void SeasonRewardIntro::OnHidden() {
    animator->SetEnabled(false);
    OnFinished();
}

void SeasonRewardIntro::Event_ShowChest() {
    if (!chestAnimator) return OnChestShown();  // otherwise the intro would wait for it forever
    chestAnimator->Show();
}

void SeasonRewardIntro::Event_HideChest() {
    if (chestAnimator) chestAnimator->Hide();
}

}
