/*
 * Declares a dialog that is refilled for each context and keeps the underlay's initial opacity as
 * the fallback.
 */
#pragma once

#include "engine/ui/image.h"
#include "meta/progression/details_dialogs.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// Explains what a token on the grid does.
class TokenDetailsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<TokenDetailsDialog>& d);

protected:
    // Has to run before the first context is applied, since afterwards the image may carry that
    // context's opacity.
    void InitializeView() override { authoredUnderlayOpacity = underlayImage->GetColor().a; }
    void OnContextChanged() override;

private:
    engine::Ref<engine::Image> tokenIcon, underlayImage;
    engine::Ref<ui::LocalizedTextComponent> headerTxt, descriptionTxt;
    float authoredUnderlayOpacity = 1;
};

}
