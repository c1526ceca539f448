#pragma once

#include "engine/animation/animator.h"
#include "engine/callback_list.h"
#include "engine/routine.h"
#include "engine/ui/shapes.h"
#include "meta/progression/win_count_reward.h"
#include "player/cooldowns.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

// The daily chest on the map tab (template widgets/win_count_reward). It only shows the values that it is given,
// because the map's transitions animate each change. It counts its cooldown down by itself.
class WinCountRewardWidget : public ui::AWidget {
public:
    class IController : public virtual engine::Living {
    public:
        virtual bool IsWinCountRewardCollectable() const = 0;
        virtual void OnCollectReward() = 0;
    };

    static void Describe(engine::Description<WinCountRewardWidget>& d);

    void SetController(std::shared_ptr<IController> value) { controller = std::move(value); }
    void SetRequiredPointCount(int count);
    void SetCurrentPoints(int points);
    void SetCooldown(int remainingSeconds);
    void SetState(EWinCountRewardStates state, bool instant);

    void Victory(int newAmount);    // a trophy flies into the chest, which then gains a point
    void GainPoint(int newAmount);  // adds a point without a trophy
    void CollectReward();           // animates from Collectable to Cooldown
    void SetAttractionAnchor();

    engine::Transform& IconAnchor() const { return *iconAnchor; }
    engine::Transform& VictoryParent() const { return *victoryParent; }

    engine::CallbackList<> FinishedPointGain;  // when the circle starts to fill

protected:
    void InitializeWidget() override;
    void DestroyWidget() override { cooldown.Dispose(); }

private:
    void OnCollectTapped();
    void OnCooldownUpdated(engine::TimeSpan remaining);
    void OnGainPointEntered();
    void ShowCollectableWhenFull();
    engine::Routine AnimatePoint();
    void UpdateProgressText();
    void Fill(float share);
    float ShareOf(int points) const;

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::BaseButton> collectButton;
    engine::Ref<engine::CircleGraphic> circle;
    engine::Ref<ui::LocalizedTextComponent> progressTxt, cooldownTxt;
    engine::Ref<ui::PopupWidgetVisualizer> infoVisualizer;
    engine::Ref<engine::Transform> iconAnchor, victoryAppearRect, victoryParent, victoryMovementAnchor;
    const ui::AAudioProvider* pointAudio = nullptr;

    int requiredPoints = WinCountRewardHelper::RequiredWinCount;
    int currentPoints = 0;
    player::Cooldown cooldown{"WinCountRewardWidget-Cooldown"};
    engine::RoutineHandle pointAnimation;
    std::shared_ptr<IController> controller;
};

}
