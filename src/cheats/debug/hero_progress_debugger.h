#pragma once

#include "engine/component.h"

namespace quintara::meta {
class RewardWidget;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::cheats {

// Shows below its object how runes bring a hero nearer to the player, whether the shop sells him or not.
class HeroProgressDebugger : public engine::Component {
public:
    static void Describe(engine::Description<HeroProgressDebugger>& d);

    void Show();
    void Tap();

private:
    const player::CharacterDefinition* hero = nullptr;  // null: any
    float previousProgress = 0.2f, newProgress = 0.7f;  // as shares of the runes that unlock him
    bool isSoldInShop = true;

    engine::Ref<meta::RewardWidget> widget;
};

}
