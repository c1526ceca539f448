#pragma once

#include "engine/ui/image.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows a heading and a message, with an optional icon (template widgets/detailed_information).
class DetailedInformationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<DetailedInformationWidget>& d);
    void SetData(ui::SharedText header, ui::SharedText message, const engine::Sprite& picture = {});

private:
    engine::Ref<ui::LocalizedTextComponent> headerTxt, messageTxt;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::SceneObject> iconContainer;
};

}
