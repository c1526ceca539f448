#pragma once

#include "ui/widgets/base_button.h"

namespace quintara::meta {

class SkinDetailsWidget;

// For developers, whose accounts alone see its button: gives them a fragment of the shown skin.
class SkinCheatWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SkinCheatWidget>& d);

protected:
    void InitializeWidget() override;
    void OnEnabled() override;

private:
    void OnCheat();

    engine::Ref<ui::BaseButton> button;
    engine::Ref<SkinDetailsWidget> detailsWidget;
};

}
