#pragma once

#include "meta/progression/spellbook_definition.h"
#include "meta/widgets/reward_intro.h"

namespace quintara::cheats {

// Shows the opening of a spellbook with any look below its object, without a reward.
class SpellbookRewardIntroDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SpellbookRewardIntroDebugger>& d);

    void Show();
    void Tap();   // opens the book
    void Hide();  // as if the reward had arrived

private:
    std::string spellbookName = "Test spellbook!";
    meta::ESpellbookType spellbook = meta::ESpellbookType::Magical;
    meta::ESpellbookTheme theme = meta::ESpellbookTheme::Default;
    const player::CharacterDefinition* hero = nullptr;
    const match::ManaDefinition* mana = nullptr;

    engine::Ref<meta::RewardIntro> intro;
};

}
