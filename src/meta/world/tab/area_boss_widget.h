#pragma once

#include "engine/ui/input/button.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"

namespace quintara::match {
class BotDefinition;
}

namespace quintara::meta {

// Lets a player who has reached the area's boss choose between the boss fight and a normal match.
class AreaBossWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<AreaBossWidget>& d);

    void SetBoss(const match::BotDefinition* boss);  // null in an area without one
    void Open();
    void Close();

    void RequestBossBattle();
    void RequestNormalBattle();

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::BaseButton> bossFightButton;
    engine::Ref<LabelButton> normalFightButton;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> headlineLocaText;
};

}
