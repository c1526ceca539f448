/*
 * Declares a button that stores no availability of its own: its fields are references to the parts
 * it drives, and both kinds of change signal end in a full refresh.
 */
#pragma once

#include "app/features/feature_service.h"
#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Opens the window of the players' community, or shows why it is not available.
class KtPlayButton : public ui::AWidget {
public:
    static void Describe(engine::Description<KtPlayButton>& d);
    void UpdateButton();

protected:
    void InitializeWidget() override;

private:
    bool IsKtPlayAvailable() const;
    void OnClicked();
    // The arguments can be ignored because the refresh reads the current status itself.
    void OnFeatureStatusChanged(app::EFeatures, app::EFeatureStatus) { UpdateButton(); }
    void OnServiceChanged(bool) { UpdateButton(); }

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Button> button;
    engine::Ref<ui::LocalizedTextComponent> notAvailableText;
};

}
