#pragma once

#include <vector>

#include "toolbox/scene/template_linking.h"

namespace quintara::toolbox {

// Instantiates the template whose aspect ratio is closest to that of the screen.
class AspectRatioSelector : public engine::Component {
public:
    struct AspectRatioTemplateVO {
        static void Describe(engine::Description<AspectRatioTemplateVO>& d);

        int Width = 0;
        int Height = 0;
        engine::Ref<engine::SceneObject> Template;
    };

    static void Describe(engine::Description<AspectRatioSelector>& d);

    void Instantiate();  // replaces the earlier instance by one for the current screen
    void DestroyInstance();
    engine::SceneObject* GetTemplate(float aspectRatio) const;
    engine::SceneObject* GetInstance() const { return instance.Get(); }
    float UsedAspectRatio() const { return usedAspectRatio; }

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    engine::Ref<engine::SceneObject> defaultTemplate;  // used if there are no other templates
    EInitializationSteps initializationStep = EInitializationSteps::Created;
    engine::Ref<engine::SceneObject> instance;
    engine::Ref<engine::SceneObject> parent;
    std::vector<AspectRatioTemplateVO> templates;
    float usedAspectRatio = 0;
};

}
