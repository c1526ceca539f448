#pragma once

#include <any>
#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "engine/ui/shapes.h"
#include "meta/menu/ingame_notification_config.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A banner that slides in, counts down and slides out. Its animator has the triggers and states "show" and "hide", and
// rests in "hidden".
class IngameNotification : public engine::Component {
public:
    struct Background {
        static void Describe(engine::Description<Background>& d);

        engine::Ref<engine::SceneObject> background;
        ui::ENotificationType type = ui::ENotificationType::None;
    };

    static void Describe(engine::Description<IngameNotification>& d);

    void Setup(const NotificationSetupPreset& preset, const ui::IngameNotificationContext& context);
    void UpdatePendingStack(int count);  // the number of banners that wait to be shown

    engine::Routine Show();  // ends when its time is over, or it is dismissed
    engine::Routine Hide();
    void Dismiss();
    void Dismiss(engine::Callback<IngameNotification&> callback);           // calls back when the banner has slid out
    void OverrideCallback(engine::Callback<IngameNotification&> callback);  // for the accept button; null hides it
    const std::vector<std::any>& Data() const { return data; }

protected:
    void OnCreated() override;

private:
    void OnSelect();

    engine::Ref<engine::Animator> animator;
    std::vector<Background> backgrounds;
    engine::Ref<ui::LocalizedTextComponent> titleText, messageText, acceptButtonText, pendingCount;
    std::vector<engine::Ref<engine::SceneObject>> pendingStack;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Button> acceptButton, dismissButton;
    engine::Ref<engine::CircleGraphic> dismissTimer;

    float lifetime = 0;
    bool dismissed = false;
    engine::Callback<IngameNotification&> acceptCallback, dismissCallback;
    std::vector<std::any> data;
    std::optional<ui::VibrationPreset> vibration;
    ui::VibrationHandle vibrationHandle;
};

}
