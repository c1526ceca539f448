/*
 * Declares the toast widget and the controller that lends widgets out for toasts. The widget only
 * displays and animates; the controller decides when it starts and ends, and keeps a record of
 * each running toast to find it by its text or its widget.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "toolbox/layout/component_pool.h"
#include "ui/dialogs/toast.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

class ToastWidget : public AWidget {
public:
    static void Describe(engine::Description<ToastWidget>& d);

    void SetToast(const ToastVO& toast);
    engine::Routine Show();  // lasts until the animator leaves the state "Show"

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::SceneObject> iconContainer;
    engine::Ref<LocalizedTextComponent> messageLabel;
    engine::Ref<engine::Animator> animator;
};

// Shows the toasts of a scene.
class ToastController : public engine::Component {
public:
    static void Describe(engine::Description<ToastController>& d);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct RunningToast {
        // The localized text, so two different keys that read the same count as the same toast.
        std::string text;
        engine::Ref<ToastWidget> widget;
    };

    void ShowToast(const ToastVO& toastData);
    engine::Routine Run(engine::Ref<ToastWidget> widget);
    // Ends a toast early or after its animation; a widget without an entry in the list does no
    // harm to the list.
    void End(engine::Ref<ToastWidget> widget);

    engine::Ref<ToastWidget> widgetTemplate;
    engine::Ref<engine::SceneObject> widgetContainer;
    // Created in OnCreated, since it needs the template.
    std::optional<toolbox::ComponentPool<ToastWidget>> widgetPool;
    std::vector<RunningToast> runningToasts;
};

}
