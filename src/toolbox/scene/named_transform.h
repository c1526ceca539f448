#pragma once

#include <string>
#include "engine/scene_object.h"

namespace quintara::toolbox {

// Registers its object's transform under a name, for as long as it exists:
//
//     core::NamedSingletonRegistry<engine::Ref<engine::Transform>>::Get("HeroStage")
class NamedTransform : public engine::Component {
public:
    static void Describe(engine::Description<NamedTransform>& d);
    const std::string& InstanceName() const { return instanceName; }

protected:
    void OnCreated() override;

private:
    std::string instanceName;
};

}
