#pragma once

#include "engine/animation/clip_player.h"
#include "engine/ui/image.h"

namespace quintara::meta {

// A frame that can be placed around any object on the screen.
class RectTransformHighlighter : public engine::Component {
public:
    static void Describe(engine::Description<RectTransformHighlighter>& d);

    void Highlight(const engine::Transform& target, bool useAltColor);
    void Hide();

private:
    engine::Ref<engine::ClipPlayer> animator;
    engine::Ref<engine::Image> image;
    engine::Color mainColor{1, 1, 1, 1}, altColor{1, 1, 1, 1};
};

}
