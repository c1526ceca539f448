#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The "Tap to continue" line of reward and result screens.
class ContinueOverlay : public ui::AWidget {
public:
    static void Describe(engine::Description<ContinueOverlay>& d);

    void SetText(ui::SharedText text);
    void SetDefaultContinueText();

protected:
    void InitializeWidget() override { SetDefaultContinueText(); }

private:
    engine::Ref<ui::LocalizedTextComponent> txt;
};

}
