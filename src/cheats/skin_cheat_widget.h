#pragma once

#include "ui/widgets/base_button.h"

namespace quintara::meta {
class SkinDetailsWidget;
}

namespace quintara::cheats {

// A button that gives developers a fragment of the shown skin. Only their accounts see it.
class SkinCheatWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SkinCheatWidget>& d);

protected:
    void InitializeWidget() override;
    void OnEnabled() override;

private:
    void OnCheat();

    engine::Ref<ui::BaseButton> button;
    engine::Ref<meta::SkinDetailsWidget> detailsWidget;
};

}
