/*
 * Lists statistics in cells and pays out milestone rewards before the backend confirms them. A
 * cell draws its statistic and forwards taps with a position to its delegate; the list then shows
 * the tooltip or starts the collection. Collecting changes the statistic and the gem balance,
 * announces the new state and sends the request. Success sends one more signal, while failure
 * takes the changes back if they still apply. The list is refreshed once the last open request has
 * settled.
 */
#include "meta/profile/player_stat_list_widget.h"

#include "backend/network_service.h"
#include "backend/requests/reward_requests.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/profile/text_tooltip_widget.h"
#include "meta/rewards/reward_helper.h"
#include "player/game_state.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;

void PlayerStatCell::Describe(engine::Description<PlayerStatCell>& d) {
    using D = PlayerStatCell;
    d.Base<DynamicCellRenderer<player::PlayerStat>>()
        .Fields<&D::nameTxt, &D::descriptionTxt, &D::progressTxt, &D::rewardAmount, &D::progressBar, &D::levelShards>()
        .Fields<&D::collectButton, &D::tooltipInfoButton, &D::animator, &D::rewardDropAnchor, &D::icon, &D::icons>();
}

void PlayerStatCell::InitializeWidget() {
    collectButton->AddListener(Bind<&PlayerStatCell::OnCollectTapped>(this));
    tooltipInfoButton->AddListener(Bind<&PlayerStatCell::OnInfoTapped>(this));
}

void PlayerStatCell::OnDataUpdated() {
    const player::PlayerStat& stat = *Data();
    nameTxt->SetText(stat.Name());
    descriptionTxt->SetText(stat.Task());
    rewardAmount->SetText(ui::LocalizedNumber(stat.GemReward()));
    if (const auto found = icons.find(stat.Type()); found != icons.end()) icon->SetSprite(found->second);
    for (int i = 0; i < std::ssize(levelShards); ++i) {
        // The shard marks a collected reward and its parent the place for one. With 5 shards, 3
        // milestones and 2 collected rewards, three places show and the first two are filled.
        levelShards[i]->SetActive(i < stat.CollectedRewards());
        levelShards[i]->Parent()->SetActive(i < stat.MaxLevel());
    }
    // A reward can also be due on another player's profile, but the cell doesn't offer it there.
    animator->SetBool("IsCollectable", stat.IsRewardCollectable() && stat.isLocalPlayer);
    animator->SetBool("IsCompleted", stat.Completed());
    progressTxt->SetKey("label_progress_playerStatMilestone", ui::LocalizedNumber(stat.Score()),
                        ui::LocalizedNumber(stat.RequiredScore()));
    progressBar->SetProgress(stat.LevelProgress(), stat.Completed());
}

void PlayerStatCell::OnCollectTapped() {
    const engine::Vector3 position = rewardDropAnchor->Position();
    if (delegate && Data()) delegate->OnCollect(*Data(), {position.x, position.y});
}

void PlayerStatCell::OnInfoTapped() {
    const engine::Vector3 position = tooltipInfoButton->GetTransform().Position();
    if (delegate && Data()) delegate->OnShowTooltip(*Data(), {position.x, position.y});
}

void PlayerStatListWidget::Describe(engine::Description<PlayerStatListWidget>& d) {
    d.Base<DynamicListWidget<player::PlayerStat*, PlayerStatCell>>().Fields<&PlayerStatListWidget::tooltip>();
}

void PlayerStatListWidget::SetEntries(std::vector<player::PlayerStat*> entries) {
    DynamicListWidget::SetEntries(std::move(entries));
    // An open tooltip describes one of the old entries, so it goes at once.
    tooltip->Hide(true);
}

void PlayerStatListWidget::Focus(player::EPlayerStatTypes type, const ui::ScrollParams& params) {
    DynamicListWidget::Focus([type](const player::PlayerStat& stat) { return stat.Type() == type; }, params);
}

void PlayerStatListWidget::OnShowTooltip(player::PlayerStat& stat, engine::Vector2 position) {
    tooltip->SetContent(stat.Name(), stat.Description()).Show(position);
}

void PlayerStatListWidget::OnCollect(player::PlayerStat& stat, engine::Vector2 position) {
    tooltip->Hide(true);
    OnCollectReward(stat, position);
}

// Adds the gems at once, before the backend's answer.
void PlayerStatListWidget::OnCollectReward(player::PlayerStat& stat, engine::Vector2 position) {
    // Has to come before Reward is dereferenced below, as that may be null when no milestone is
    // left.
    if (!stat.isLocalPlayer || !stat.IsRewardCollectable()) return;
    if (!core::GlobalContext::GetService<backend::NetworkService>()->InternetReachable(true, false)) return;

    ++openCollectCount;
    // Precedes the change of the balance, so that automatic updates are off when the signals below
    // announce it.
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
    constexpr auto gems = player::ERewardType::HARD_CURRENCY;
    // Has to be read before CollectReward, which moves the statistic on to its next milestone.
    const int amount = RewardHelper::GetRewardAmount(gems, *stat.Reward());
    stat.CollectReward();
    UpdateCell(&stat);
    player::User& user = player::LocalUser();
    user.hardCurrency.Add(amount);
    GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    GetSignal<AnimateCurrencyCollectionSignal>().Dispatch(
        CurrencyAnimationData::CreateFlow(position).Add(gems, user.hardCurrency.Amount(), amount));

    const engine::Callback<> settled = Bind<&PlayerStatListWidget::OnCollectSettled>(this);
    const auto onPaid = [=, type = stat.Type()] {
        GetSignal<AchievementCollectedSignal>().Dispatch(type, amount);
        settled();
    };
    // The time of the last record is copied now and compared on failure. If it is unchanged, the
    // local change still stands and is taken back: 100 gems became 110 with a reward of 10 and
    // return to 100. The statistic and the user are captured by reference, so both must outlive
    // the request.
    const auto onFailed = [=, &stat, &user, recordAppliedAt = user.recordAppliedAt](const std::exception&) {
        if (user.recordAppliedAt == recordAppliedAt) {  // otherwise a new record has already undone it
            // Goes one step back from the present count, so another open collection of the same
            // statistic stays counted.
            stat.Update(stat.Score(), stat.CollectedRewards() - 1);
            user.hardCurrency.Substract(amount);
            GetSignal<player::UserUpdatedSignal>().Dispatch(user);
        }
        GetSignal<UpdateCurrienciesSignal>().Dispatch(user);  // the currency bar already counts the gems
        settled();
    };
    backend::CollectAchievementRewardBackendRequest::SendRequest(stat.Type(), false).Done(onPaid, onFailed);
}

void PlayerStatListWidget::OnCollectSettled() {
    // Updates the list only after the last answer. Records in earlier answers don't contain the later requests yet, and
    // would show their rewards as collectable again.
    if (--openCollectCount > 0) return;
    UpdateList();
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
}

}
