/*
 * Presents the heroes of a quest together with the bonus they brought. The factory takes the main
 * hero, the supporters and the ad bonus from the quest and passes them to Setup, which fills in
 * everything but keeps supporters and ad bonus hidden. The animator events then play the main
 * hero's animation and reveal the rest. Setup has to come first, because ShowSupporters relies on
 * the slot count and the flag that it stores.
 */
#include "meta/progression/quests/quest_reward_intro.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/messaging/global_context.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"
#include "player/map_slots.h"

namespace quintara::meta {

// Achievements for quests are held back until now, so that they don't give away the result.
static void PresentQuestAchievements() {
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::QuestFinished);
}

static void ShowSkin(AsyncHeroAnchorUI& anchor, const std::string& name, const player::Hero& hero) {
    anchor.SetSkinUI(name, hero.ActiveSkin().Definition(), hero.Definition().defaultSkin);
}

void QuestRewardIntroHeroSlot::Describe(engine::Description<QuestRewardIntroHeroSlot>& d) {
    d.Base<Component>().Fields<&QuestRewardIntroHeroSlot::heroAnchor>();
}

void QuestRewardIntroHeroSlot::SetHero(const player::Hero& hero) {
    ShowSkin(*heroAnchor, "QuestRewardIntroSlot", hero);
    heroAnchor->SetAnimated(false);
}

void QuestRewardIntro::Describe(engine::Description<QuestRewardIntro>& d) {
    using D = QuestRewardIntro;
    d.Base<SimpleRewardIntro>()
        .Fields<&D::heroAnchor, &D::introTxt, &D::supportBonusTxt, &D::supportSlots, &D::adBonusVisuals,
                &D::supportContainer, &D::supportSlotShowInterval>()
        .Call<&D::Event_PlayHeroAnimation>("Event_PlayHeroAnimation")
        .Call<&D::Event_ShowSupporters>("Event_ShowSupporters");
}

void QuestRewardIntro::Setup(const player::Hero& mainHero, const std::vector<player::Hero*>& supportHeroes,
                             bool hasAdBonusValue) {
    const player::CharacterDetailsDefinition& details = mainHero.Definition().details;
    // The text key depends on the sex of the character, so that the sentence can agree with it;
    // the name is inserted as an argument.
    introTxt->SetKey(engine::Format("label_heroExperience_questRewards_{0}", details.characterSex),
                     ui::LocalizedText(details.characterName));
    ShowSkin(*heroAnchor, "QuestRewardIntro", mainHero);

    hasAdBonus = hasAdBonusValue;
    adBonusVisuals->SetActive(false);
    // The container is needed for either kind of bonus, so an ad bonus without supporters shows
    // it, too.
    supportContainer->SetActive(hasAdBonus || !supportHeroes.empty());
    float bonus = hasAdBonus ? backend::rules::questAdBonus : 0;
    // The sum covers all supporters, even those for whom no slot is left. With five supporters and
    // four slots, four are shown but five are counted.
    for (const player::Hero* hero : supportHeroes) bonus += backend::rules::SupportBonus(hero->level);
    supportBonusTxt->SetText(ui::LocalizedPercentage(bonus));

    filledSupportSlots = static_cast<int>(std::min(supportHeroes.size(), supportSlots.size()));
    for (int i = 0; i < filledSupportSlots; ++i) supportSlots[i]->SetHero(*supportHeroes[i]);
    // Hides the filled slots until their turn comes, and the others for the whole intro.
    for (const auto& slot : supportSlots) slot->SetVisible(false);
}

void QuestRewardIntro::Hide() {
    SimpleRewardIntro::Hide();
    // Covers an intro that is hidden before its clip reaches Event_PlayHeroAnimation; otherwise
    // the achievements would stay held back.
    PresentQuestAchievements();
}

void QuestRewardIntro::Event_PlayHeroAnimation() {
    PresentQuestAchievements();
    heroAnchor->PlayQuestFinishedAnimation();
}

// With three supporters and an interval of 0.2 seconds, they appear after 0, 0.2 and 0.4 seconds
// and the ad bonus after 0.6. Without supporters, the ad bonus appears at once.
engine::Routine QuestRewardIntro::ShowSupporters() {
    for (int i = 0; i < filledSupportSlots; ++i) {
        supportSlots[i]->SetVisible(true);
        co_await engine::Seconds(supportSlotShowInterval);
    }
    adBonusVisuals->SetActive(hasAdBonus);
}

// The first assigned hero is the main hero and must not be null, since SetupIntro dereferences
// him. For an empty list, `at` throws before the body can step past the beginning.
QuestRewardIntroFactory::QuestRewardIntroFactory(const player::MapReward& quest)
    : mainHero(quest.assignedHeroes.at(0)),
      hasAdBonus(quest.bonusCounter > 0) {
    // Empty support slots are null in the quest. Leaving them out here lets Setup dereference each
    // supporter.
    std::copy_if(quest.assignedHeroes.begin() + 1, quest.assignedHeroes.end(), std::back_inserter(supportHeroes),
                 [](const player::Hero* hero) { return hero != nullptr; });
}

}
