#pragma once

#include "engine/animation/animator.h"
#include "match/players/quintara_player.h"
#include "ui/widgets/base_button.h"

namespace quintara::match {

// Keeps the animator on its object visible while the match runs.
class MatchViewAnimator : public engine::WithoutFields<MatchViewAnimator, engine::Component> {
protected:
    void OnStarted() override;

private:
    void SetVisible(bool isVisible) { Object().Get<engine::Animator>()->SetBool("IsVisible", isVisible); }
};

class MatchQuitButton : public engine::Component {
public:
    static void Describe(engine::Description<MatchQuitButton>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<ui::BaseButton> button;
};

// Tells the player that his friend has left the match.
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
