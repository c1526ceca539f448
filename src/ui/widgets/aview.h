/*
 * Separates the idea of a view from its implementation: `AView` keeps no state of its own, but
 * uses the active flag of its object for all three operations.
 */
#pragma once

#include "engine/scene_object.h"

namespace quintara::ui {

// Something that can be shown and hidden.
class IView {
public:
    virtual ~IView() = default;
    virtual bool IsVisible() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

class AView : public engine::Component, public IView {
public:
    static void Describe(engine::Description<AView>& d) { d.Base<Component>(); }

    bool IsVisible() const override { return Object().IsActive(); }
    void Show() override { Object().SetActive(true); }
    void Hide() override { Object().SetActive(false); }
};

}
