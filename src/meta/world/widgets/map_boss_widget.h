#pragma once

#include "engine/animation/figure.h"
#include "toolbox/animation/animator_helpers.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class BotDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchor2D;

enum class EMapBossStates { Locked, Active, Finished };

// A figure around the boss that follows his state. Its skeleton has the clips "inactive", "active" and "done".
class MapBossVisuals : public engine::Component {
public:
    static void Describe(engine::Description<MapBossVisuals>& d);
    void SetState(EMapBossStates state, bool instant);

protected:
    void OnCreated() override;

private:
    void PlayAnimation(std::string_view animationName, float speed = 1);
    void OnEnterLockedState() { PlayAnimation("inactive"); }
    void OnEnterActiveState() { PlayAnimation("active"); }
    void OnEnterFinishState() { PlayAnimation("done"); }
    void OnEnterFinishedState() { PlayAnimation("done", 0); }

    engine::Ref<toolbox::AdvancedAnimator> animator;
    float transitionDuration = 1;
    engine::Ref<engine::Figure> skeletonAnimation;
    bool isInstant = false;
};

// The boss at the end of an area, with his level and remaining hit points.
class MapBossWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapBossWidget>& d);

    void SetBoss(const match::BotDefinition& boss);
    void SetBossDamage(float bossDamage);  // as a share of his hit points
    void SetState(EMapBossStates value, bool instant);
    void Clear();  // called before the widget returns to its pool

private:
    engine::Ref<AsyncHeroAnchor2D> heroAnchor;
    engine::Ref<engine::Animator> animator;
    engine::Ref<MapBossVisuals> bossVisuals;
    engine::Ref<ui::LocalizedTextComponent> bossNameTxt, bossLevelText, hitpointsTxt;
    engine::Ref<toolbox::ProgressBar> hitpointsBar;

    EMapBossStates bossState = EMapBossStates::Locked;
    int maxHitpoints = 0;
};

}
