/*
 * Makes a transform available under its authored name from the component's creation, without a
 * direct reference between the objects.
 */
#include "toolbox/scene/named_transform.h"

#include "core/messaging/registry.h"

namespace quintara::toolbox {

void NamedTransform::Describe(engine::Description<NamedTransform>& d) {
    d.Base<Component>().Fields<&NamedTransform::instanceName>();
}

void NamedTransform::OnCreated() {
    core::NamedSingletonRegistry<engine::Ref<engine::Transform>>::Bind(instanceName, &GetTransform());
}

}
