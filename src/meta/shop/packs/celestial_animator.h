#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/figure_image.h"

namespace quintara::meta {

// The figure that leads through an ad. Its animator has the states "Intro" and "Hidden" and the bool "IsInOutro", which
// brings it on for the outro and lets it leave afterwards. Hidden, it is neither drawn nor moved.
class CelestialAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CelestialAnimator>& d);

    void PlayIntro();
    void PlayOutro();
    void Hide();
    void HideInstantly() { animator->Play("Hidden"); }

protected:
    void OnCreated() override;

private:
    void SetVisible(bool isVisible);

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::FigureImage> figure;
};

}
