#pragma once

#include "engine/animation/animator.h"
#include "meta/menu/main_dialog_contexts.h"

namespace quintara::meta {

// The strip behind the currency bar. It is hidden on the world map, which shows no currencies.
class MainDialogTopBar : public engine::Component {
public:
    static void Describe(engine::Description<MainDialogTopBar>& d);

protected:
    void OnCreated() override;
    void OnEnabled() override { animator->SetBool("Visible", isVisible); }

private:
    void OnTabFocused(EMainDialogTabs tab);

    engine::Ref<engine::Animator> animator;
    bool isVisible = true;
};

}
