#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/figure_image.h"

namespace quintara::meta {

// The figure that accompanies an ad. Its animator has the states "Intro" and "Hidden", and the bool "IsInOutro", which
// shows the figure for the outro and hides it afterwards. While hidden, it is neither drawn nor animated.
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
