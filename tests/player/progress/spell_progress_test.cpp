/*
 * Plays spell upgrades and unlocks through the started game with a logged-in account. An upgrade
 * is asked for by a signal and takes two steps: the client applies the result it expects, and the
 * answer arrives during Settle. The first test demands that both agree; the others follow
 * failures, which reach the player as a popup or the caller as a rejected promise. Cheats give the
 * account what a new one lacks.
 */
#include <gmock/gmock.h>

#include "match/spells/owned_spell.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"
#include "startup/started_devices.h"

namespace quintara::player {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

class SpellProgressTest : public testing::Test, public StartedDevices {
protected:
    // The hero must have a spell in the wanted state, since the result of the search is
    // dereferenced as it is.
    std::shared_ptr<match::SpellVO> FirstSpell(bool isLocked) const {
        const auto& spells = hero.SpellTree().SpellList();
        return *std::ranges::find(spells, isLocked, &match::SpellVO::IsLocked);
    }

    // The login has to come before the hero, which is taken from the user; the order of these
    // members matters.
    User& user = Login();
    Hero& hero = user.ActiveHero();
};

TEST_F(SpellProgressTest, AnUpgradeIsShownAtOnceAndTheAnswerAgrees) {
    Cheat("getSoftCurrency");
    Cheat("getSpellPoints", {hero.Definition().Id()});
    const auto spell = FirstSpell(false);
    // These are the values an upgrade may touch: the spell's level and points, the hero's level
    // and experience, the money, and two statistics of the public profile.
    const auto state = [&] {
        return std::vector{spell->Level(),
                           spell->spellPoints,
                           hero.level,
                           hero.xp,
                           user.softCurrency.Amount(),
                           user.publicProfile->GetStat(EPlayerStatTypes::SpellUpgraded)->Score(),
                           user.publicProfile->GetStat(EPlayerStatTypes::SpellLevelReached)->Score()};
    };
    match::SpellUpgradeResult result;
    match::SpellVO* confirmed = nullptr;
    GetSignal<match::SpellUpgradedSignal>().AddListener([&](const match::SpellUpgradeResult& told) { result = told; });
    GetSignal<match::SpellUpgradeFinishedSignal>().AddListener([&](match::SpellVO* told) { confirmed = told; });

    GetSignal<match::UpgradeSpellSignal>().Dispatch(spell.get());
    EXPECT_EQ(result.newSpellLevel, result.previousSpellLevel + 1);
    // No answer has come yet, so the new level above is the client's own prediction.
    EXPECT_EQ(confirmed, nullptr);
    // This has to be taken before Settle; afterwards there would be nothing to compare the answer
    // with.
    const auto predicted = state();
    Settle();
    EXPECT_EQ(confirmed, spell.get());
    EXPECT_EQ(state(), predicted);
}

TEST_F(SpellProgressTest, AnUpgradeThatFailsShowsOnePopup) {
    GetSignal<match::UpgradeSpellSignal>().Dispatch(FirstSpell(false).get());  // a new account has no spell points
    Settle();
    // The list is emptied while it is read, so the second failure below is judged by its own popup
    // alone.
    EXPECT_THAT(std::exchange(Current().popups, {}), testing::ElementsAre("ErrorService-Error-271"));

    // The account still has no spell points, yet the error is a different one: the negative
    // balance takes precedence.
    user.hardCurrency.SetAmount(-5);
    GetSignal<match::UpgradeSpellSignal>().Dispatch(FirstSpell(false).get());
    Settle();
    EXPECT_THAT(Current().popups, testing::ElementsAre("ErrorService-Error-269"));
}

TEST_F(SpellProgressTest, AnUnlockNeedsTheFeatureALockedSpellAndEnoughTokens) {
    Cheat("unlockEndgame");
    const auto tokens = GetService<meta::UnlockTokenService>();
    const auto unlockable = tokens->GetUnlockableSpells(hero);
    ASSERT_FALSE(unlockable.empty());
    const auto spell = unlockable.front();
    // The text stays empty if the unlock is accepted. It is read without a call to Settle, so a
    // refusal has to come at once.
    const auto refusal = [&](const std::shared_ptr<match::SpellVO>& wanted) {
        std::string reason;
        meta::SpellUnlockHandler::UnlockSpell(wanted, false).Catch([&](const std::exception& why) {
            reason = why.what();
        });
        return reason;
    };
    // One token short of the price. Adding the missing one below makes the exact amount, which is
    // enough.
    user.unlockTokens.SetAmount(tokens->GetRequiredTokens(*spell) - 1);
    EXPECT_FALSE(tokens->IsSpellUnlockPurchaseable(spell.get()));
    EXPECT_EQ(refusal(spell), "Not enough unlock tokens!");
    EXPECT_EQ(refusal(FirstSpell(false)), "Spell is not unlockable!");

    user.unlockTokens.Add(1);
    EXPECT_TRUE(tokens->HasPurchaseableUnlock(hero));
    // The tokens still suffice, so the locked feature alone turns the answer to false.
    GetService<app::FeatureService>()->OverrideStatus(app::EFeatures::UNLOCK_TOKENS, app::EFeatureStatus::LOCKED);
    EXPECT_FALSE(tokens->HasPurchaseableUnlock(hero));
}

}
}
