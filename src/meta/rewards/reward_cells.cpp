/*
 * Fills the tiles of a reward and animates their amounts. RewardCell runs the routines and calls
 * SetupShow and SetAmount, through which a derived cell draws its content. The field `amount` is
 * the base for a later bonus, so a reveal or ShowInstant has to set it before a bonus is added.
 * The instant methods stop running routines first, since a count still in progress would overwrite
 * their number.
 */
#include "meta/rewards/reward_cells.h"

#include <cmath>

#include "core/messaging/global_context.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

void RewardCell::Describe(engine::Description<RewardCell>& d) {
    d.Base<Component>().Fields<&RewardCell::animator, &RewardCell::countUpDuration, &RewardCell::countUpDelay>();
}

engine::RoutineHandle RewardCell::ShowReward(std::shared_ptr<player::IReward> item, bool isBonus) {
    return StartRoutine(Reveal(std::move(item), isBonus));
}

engine::Routine RewardCell::Reveal(std::shared_ptr<player::IReward> item, bool isBonus) {
    SetupShow(*item);
    SetAmount(0);
    animator->Play("Show");
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Show", 0);
    co_await toolbox::WaitForAnimationStateLeave(*animator, "Show", 0);
    // Until this line, `amount` still has its old value, so a bonus started earlier would count
    // from there.
    amount = item->Amount();
    co_await engine::Seconds(countUpDelay);
    co_await engine::Finished(StartRoutine(CountUp(isBonus, 0, amount)));
}

engine::Routine RewardCell::CountUp(bool isBonus, int from, int to) {
    if (isBonus) animator->SetBool("IsBonus", true);
    const auto& clock = engine::The<engine::Clock>();
    for (float elapsed = 0; elapsed < countUpDuration; elapsed += clock.DeltaTime()) {
        // Halfway through a count from 0 to 40, at 0.25 of 0.5 seconds, this shows 20.
        SetAmount(
            static_cast<int>(std::nearbyint(std::lerp(static_cast<double>(from), to, elapsed / countUpDuration))));
        co_await engine::NextFrame();
    }
    // The loop may stop short of the end value, and with a duration of 0 it doesn't run at all, so
    // the exact amount is set here.
    SetAmount(to);
}

void RewardCell::ShowInstant(const player::IReward& item, bool withBonus) {
    StopAllRoutines();
    SetupShow(item);
    amount = item.Amount();
    SetAmount(amount);
    animator->SetBool("IsBonus", withBonus);
    animator->Play("Idle");
    // A step of no time makes the new state take effect now rather than with the next frame.
    animator->Advance(0);
}

void RewardCell::ShowBonusInstant(int bonusAmount) {
    StopAllRoutines();
    animator->SetBool("IsBonus", true);
    animator->Advance(0);
    // `amount` stays without the bonus, so a repeated call doesn't add it twice.
    SetAmount(amount + bonusAmount);
}

void CurrencyRewardCell::Describe(engine::Description<CurrencyRewardCell>& d) {
    using D = CurrencyRewardCell;
    d.Base<RewardCell>().Fields<&D::icon, &D::amountTxt>().Call<&D::Event_PlayAudio>("Event_PlayAudio");
}

void CurrencyRewardCell::SetupShow(const player::IReward& item) {
    const auto currencies = core::GlobalContext::GetService<CurrencyService>();
    const player::CurrencyDefinition* const currency = currencies->GetCurrencyDefinition(item.RewardType());
    audioProvider = currency ? currency->audioProvider : nullptr;
    if (currency) icon->SetSprite(currency->icon);
}

void CurrencyRewardCell::SetAmount(int value) {
    amountText->SetAmount(value);
    // The text object is reused, so it is handed over again after each change of its amount.
    amountTxt->SetText(amountText);
}

void CurrencyRewardCell::Event_PlayAudio() { ui::PlayAny(audioProvider); }

void HeroKeyRewardCell::Describe(engine::Description<HeroKeyRewardCell>& d) {
    using D = HeroKeyRewardCell;
    d.Base<Component>().Fields<&D::animator, &D::keysTxt, &D::heroAnchor>();
}

void HeroKeyRewardCell::SetReward(const player::HeroKeysReward& item) {
    keysTxt->SetText(ui::LocalizedText("label_keyAmount_keyRewards", item.amount));
    // Without a hero, only the number changes and the picture stays as it was.
    if (!item.hero) return;
    heroAnchor->SetSkinUI("HeroKeyRewardCell", item.hero->ActiveSkin().Definition(),
                          item.hero->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
}

void HeroKeyRewardCell::ShowInstantly() {
    SetVisible(true);
    animator->Play("Idle");
}

void RewardCellFactory::Describe(engine::Description<RewardCellFactory>& d) {
    d.Base<Component>().Fields<&RewardCellFactory::rendererPrefabs>();
}

RewardCell* RewardCellFactory::CreateCell(player::ERewardType type, engine::SceneObject* parent) const {
    const auto original = rendererPrefabs.find(type);
    return original == rendererPrefabs.end() ? nullptr : &engine::Instantiate(*original->second, parent);
}

}
