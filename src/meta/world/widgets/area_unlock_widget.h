#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "meta/world/widgets/unlocked_hero_cell.h"
#include "player/area_definitions.h"

namespace quintara::meta {

// A banner with the name of a new area and the heroes who can be unlocked there. Its owner starts the routines.
class AreaUnlockWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<AreaUnlockWidget>& d);

    engine::Routine Show(const player::AreaDefinition& area);
    engine::Routine WaitForClick();
    engine::Routine Hide() { return SetVisible(false); }

protected:
    void InitializeWidget() override;

private:
    engine::Routine SetVisible(bool isVisible);
    void SetupUnlockedHeroes(const player::AreaDefinition& area);
    void OnClicked() { waitingForClick = false; }

    engine::Ref<UnlockedHeroCell> heroCellPrefab;
    engine::Ref<engine::SceneObject> unlockedHeroesContainer, list;
    engine::Ref<ui::LocalizedTextComponent> areaNameTxt, newHeroesHintTxt;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Button> clickArea;
    bool waitingForClick = false;
};

}
