#pragma once

#include <string>

#include "engine/ui/graphic.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::social {

// The button that connects the player's account to the social network. It is disabled once that is done.
class FacebookConnectWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<FacebookConnectWidget>& d);

    bool IsConnectedToFacebook() const;
    void SetInteractable(bool isInteractable);

protected:
    void InitializeWidget() override;
    void OnEnabled() override {
        if (State() == EViewState::Initialized) UpdateFacebookConnectButton();
    }

private:
    void UpdateFacebookConnectButton() { SetInteractable(!IsConnectedToFacebook()); }
    void OnFacebookIdUpdated(const std::string& id);
    void OnButtonPressed();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Graphic> label;
};

}
