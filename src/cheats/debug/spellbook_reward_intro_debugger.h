#pragma once

#include "meta/progression/spellbook_definition.h"
#include "meta/widgets/reward_intro.h"

namespace quintara::cheats {

// Shows below its object how a spellbook of any look is opened, without a reward.
class SpellbookRewardIntroDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SpellbookRewardIntroDebugger>& d);

    void Show();
    void Tap();   // opens the book
    void Hide();  // as when the reward has come

private:
    std::string spellbookName = "Test spellbook!";
    meta::ESpellbookType spellbook = meta::ESpellbookType::Magical;
    meta::ESpellbookTheme theme = meta::ESpellbookTheme::Default;
    const player::CharacterDefinition* hero = nullptr;
    const match::ManaDefinition* mana = nullptr;

    engine::Ref<meta::RewardIntro> intro;
};

}
