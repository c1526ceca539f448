#pragma once

#include <vector>

#include "meta/rewards/intros/reward_intros.h"

namespace quintara::player {
class Hero;
struct MapReward;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

class QuestRewardIntroHeroSlot : public engine::Component {
public:
    static void Describe(engine::Description<QuestRewardIntroHeroSlot>& d);

    void SetHero(const player::Hero& hero);
    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }

private:
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
};

// Shows the heroes who return from a quest: first the main hero, then his supporters one by one, and finally the bonus
// for a watched ad. The clips of its animator call the two events.
class QuestRewardIntro : public SimpleRewardIntro {
public:
    static void Describe(engine::Description<QuestRewardIntro>& d);

    void Setup(const player::Hero& mainHero, const std::vector<player::Hero*>& supportHeroes, bool hasAdBonusValue);
    void Hide() override;

private:
    void Event_PlayHeroAnimation();
    void Event_ShowSupporters() { StartRoutine(ShowSupporters()); }
    engine::Routine ShowSupporters();

    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> introTxt, supportBonusTxt;
    std::vector<engine::Ref<QuestRewardIntroHeroSlot>> supportSlots;
    engine::Ref<engine::SceneObject> adBonusVisuals, supportContainer;
    float supportSlotShowInterval = 0.2f;  // in seconds

    int filledSupportSlots = 0;
    bool hasAdBonus = false;
};

class QuestRewardIntroFactory : public RewardIntroFactoryOf<QuestRewardIntro> {
public:
    explicit QuestRewardIntroFactory(const player::MapReward& quest);  // needs its assigned heroes
    QuestRewardIntroFactory(player::Hero& mainHero, std::vector<player::Hero*> supportHeroes, bool hasAdBonus)
        : mainHero(&mainHero),
          supportHeroes(std::move(supportHeroes)),
          hasAdBonus(hasAdBonus) {}

protected:
    ERewardIntroType GetIntroType() const override { return ERewardIntroType::Quest; }
    void SetupIntro(QuestRewardIntro& intro) const override { intro.Setup(*mainHero, supportHeroes, hasAdBonus); }

private:
    const player::Hero* mainHero;
    std::vector<player::Hero*> supportHeroes;
    bool hasAdBonus;
};

}
