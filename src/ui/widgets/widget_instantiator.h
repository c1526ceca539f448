#pragma once

#include <concepts>

#include "core/pools/template_pool.h"
#include "toolbox/scene/template_linking.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui::WidgetInstantiator {

// Makes a copy of a template and initializes it. It is taken from the template's pool if there is one.
template<std::derived_from<AWidget> T>
T& Instantiate(const T& original, engine::SceneObject* parent, bool keepWorldPlace = false) {
    T* widget;
    if (core::TemplatePool::HasPool(&original.Object())) {
        widget = &core::TemplatePool::Get(original);
        widget->Object().SetParent(parent, keepWorldPlace);
    } else {
        widget = &toolbox::TemplateInstantiator::Instantiate(original, parent, keepWorldPlace);
    }
    widget->Initialize();
    return *widget;
}
template<std::derived_from<AWidget> T> T& Instantiate(const T& original) {
    return WidgetInstantiator::Instantiate(original, nullptr, true);
}

}
