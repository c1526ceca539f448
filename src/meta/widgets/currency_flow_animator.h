#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "meta/widgets/currency_animation_entry.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::ui {
class AAudioProvider;
class ADialog;
}

namespace quintara::meta {

class CurrencyWidget;

// Lets particles of a currency fly into its counter, or out of it. The counter starts to count a gain when the first
// particle arrives, and an expense at once. Several flows can run side by side. A flow that is stopped early still sets
// the counter to its amount.
class CurrencyFlowAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CurrencyFlowAnimator>& d);

    // `position` is the world position where a gain comes from, or where spending goes.
    void Animate(const CurrencyAnimationEntry& data, engine::Vector2 position, float lerpDuration);
    void Stop();  // ends all flows
    bool IsAnimating() const { return !flows.empty(); }
    int GetParticleCount(int deltaAmount) const;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    // Keeps particles above a dialog, also when the dialog's sorting changes.
    class DialogBinding : public engine::Living {
    public:
        DialogBinding(ParticleAttractorAnimator& animator, int sortingOffset);
        ~DialogBinding() override { UnbindFromDialog(); }

        void BindToDialog(ui::ADialog& newDialog);
        void UnbindFromDialog();

    private:
        void OnSortingChanged(engine::Sorting sorting);

        engine::Ref<ParticleAttractorAnimator> animator;
        int sortingOffset;
        engine::Ref<ui::ADialog> dialog;
    };

    struct Flow {
        int version;  // from CurrencyWidget::AnnounceAmount
        int newAmount;
        float lerpDuration;
        engine::Ref<ParticleAttractorAnimator> animator;
        std::unique_ptr<DialogBinding> binding;
    };

    Flow& BeginFlow(int newAmount, float lerpDuration);
    void EndFlow(int version);

    engine::Curve particleCountCurve = engine::Curve::Linear({{0, 10}, {25000, 100}});  // by the amount gained
    int sortingOffset = 250;
    engine::Ref<CurrencyWidget> currencyWidget;
    engine::Ref<ParticleAttractorAnimator> particleAnimatorPrefab;
    engine::Ref<engine::Transform> currencyAnchor;
    const ui::AAudioProvider* arriveAudioProvider = nullptr;
    const ui::AAudioProvider* spawnAudioProvider = nullptr;

    std::optional<toolbox::ComponentPool<ParticleAttractorAnimator>> animatorPool;
    std::vector<Flow> flows;
};

}
