#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/scroll_view.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The picture at the top of the shop. Its graphs have the trigger "Shake".
class ShopHeaderWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ShopHeaderWidget>& d);

    void SetVisible(bool visible) { Object().SetActive(visible); }
    void PlayShowAnimation();  // called when the shop gets the focus

private:
    std::vector<engine::Ref<engine::Animator>> animators;
};

// A layer that moves more slowly than the scroll view's content. Its local z position determines how much.
class ParallaxLayer : public engine::Component {
public:
    static void Describe(engine::Description<ParallaxLayer>& d);

    float Depth() const { return GetTransform().LocalPosition().z; }
    void UpdatePosition(float dragHeight, float depthFactor);  // `dragHeight` above 0: pulled down beyond the top

private:
    float maxHeight = 0, minHeight = 0;
    bool stayAtTop = false;
};

class ParallaxController : public engine::Component {
public:
    static void Describe(engine::Description<ParallaxController>& d);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdatePositions();
    void OnScrolled(engine::Vector2) { UpdatePositions(); }

    std::vector<engine::Ref<ParallaxLayer>> layers;  // if empty, all layers below this object
    engine::Ref<engine::ScrollView> scrollRect;
    float focalDepth = 100, factor = 1;
};

}
