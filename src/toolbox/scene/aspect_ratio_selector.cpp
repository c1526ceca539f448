/*
 * Picks a template by the screen's shape and keeps one instance of it. The initialization step
 * decides whether OnCreated or OnStarted creates it; otherwise a caller has to use Instantiate.
 */
#include "toolbox/scene/aspect_ratio_selector.h"

#include <cmath>
#include <limits>

#include "engine/ui/screen.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::SceneObject;

void AspectRatioSelector::AspectRatioTemplateVO::Describe(engine::Description<AspectRatioTemplateVO>& d) {
    using D = AspectRatioTemplateVO;
    d.Fields<&D::Width, &D::Height, &D::Template>();
}

void AspectRatioSelector::Describe(engine::Description<AspectRatioSelector>& d) {
    using D = AspectRatioSelector;
    d.Base<Component>().Fields<&D::defaultTemplate, &D::initializationStep, &D::instance, &D::parent, &D::templates>();
}

void AspectRatioSelector::OnCreated() {
    if (initializationStep == EInitializationSteps::Created) Instantiate();
}

void AspectRatioSelector::OnStarted() {
    if (initializationStep == EInitializationSteps::FirstFrame) Instantiate();
}

void AspectRatioSelector::Instantiate() {
    // The earlier instance goes first, even if no template is found afterwards. Since `instance`
    // is also an authored field, this includes one set in the data.
    DestroyInstance();
    const auto screen = engine::The<engine::Screen>().Size();
    usedAspectRatio = screen.x / screen.y;
    SceneObject* const chosen = GetTemplate(usedAspectRatio);
    if (chosen) instance = &engine::Instantiate(*chosen, parent.Get());
}

void AspectRatioSelector::DestroyInstance() {
    engine::Destroy(instance.Get());
    instance = nullptr;
}

SceneObject* AspectRatioSelector::GetTemplate(float aspectRatio) const {
    SceneObject* chosen = defaultTemplate.Get();
    float best = std::numeric_limits<float>::max();
    for (const auto& variant : templates) {
        // An entry without a height has no ratio and would divide by zero.
        if (variant.Height == 0) continue;
        const float ratio = static_cast<float>(variant.Width) / static_cast<float>(variant.Height);
        const float distance = std::abs(aspectRatio - ratio);
        // On a tie the earlier entry wins. For a screen ratio of 1.6, 16:9 is about 0.18 away and
        // 4:3 about 0.27, so 16:9 is chosen.
        if (distance >= best) continue;
        chosen = variant.Template.Get();
        best = distance;
    }
    return chosen;
}

}
