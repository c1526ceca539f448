#pragma once

#include <vector>

#include "toolbox/scene/template_linking.h"

namespace quintara::toolbox {

// Shows the variant of a view that was authored for the screen's shape, or the nearest one.
class AspectRatioSelector : public engine::Component {
public:
    struct AspectRatioTemplateVO {
        static void Describe(engine::Description<AspectRatioTemplateVO>& d);

        int Width = 0;
        int Height = 0;
        engine::Ref<engine::SceneObject> Template;
    };

    static void Describe(engine::Description<AspectRatioSelector>& d);

    void Instantiate();  // for the screen as it is now, in place of the earlier instance
    void DestroyInstance();
    engine::SceneObject* GetTemplate(float aspectRatio) const;
    engine::SceneObject* GetInstance() const { return instance.Get(); }
    float UsedAspectRatio() const { return usedAspectRatio; }

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    engine::Ref<engine::SceneObject> defaultTemplate;  // without variants
    EInitializationSteps initializationStep = EInitializationSteps::Created;
    engine::Ref<engine::SceneObject> instance;
    engine::Ref<engine::SceneObject> parent;
    std::vector<AspectRatioTemplateVO> templates;
    float usedAspectRatio = 0;
};

}
