#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "match/players/quintara_player.h"
#include "ui/widgets/base_button.h"

namespace quintara::ui {
class PopUpDialogContext;
}

namespace quintara::match {

// Keeps the animator on its object visible while the match runs.
class MatchViewAnimator : public engine::WithoutFields<MatchViewAnimator, engine::Component> {
protected:
    void OnStarted() override;

private:
    void SetVisible(bool isVisible) { Object().Get<engine::Animator>()->SetBool("IsVisible", isVisible); }
};

// Leaves the match. Where that costs something, it asks first, and the match goes on meanwhile.
class MatchQuitButton : public engine::Component {
public:
    static void Describe(engine::Description<MatchQuitButton>& d);

protected:
    void OnStarted() override;

private:
    void OnClicked();
    void AskWhetherToGiveUp();

    engine::Ref<ui::BaseButton> button;
    std::weak_ptr<ui::PopUpDialogContext> question;  // expires when the popup closes or shows another message
};

// Tells the player that a bot now plays for his friend.
class FriendMatchUIService : public engine::Component {
public:
    static void Describe(engine::Description<FriendMatchUIService>& d);
    void TestPlayerDisconnect();  // for developers

protected:
    void OnCreated() override;

private:
    void OnPlayerDisconnected(QuintaraPlayer* player);
};

}
