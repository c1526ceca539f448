#pragma once

#include "engine/animation/animator.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::pvp {

// Shows why the match stands still: it has not started yet, or it waits for the other device.
class NetworkStatusIndicatorPanelScript : public engine::Component {
public:
    static void Describe(engine::Description<NetworkStatusIndicatorPanelScript>& d);

protected:
    void OnCreated() override;

private:
    void OnMatchStarted();
    void OnSynchronizationUpdated(bool isSynchronizing);
    void SetVisible(const std::string& textKey, bool isVisible);  // an empty key keeps the text

    engine::Ref<ui::LocalizedTextComponent> text;
    engine::Ref<engine::Animator> animator;
};

}
