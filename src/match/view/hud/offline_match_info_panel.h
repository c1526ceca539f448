/*
 * Declares a component that turns the connection mode of a game mode into a flag on its animator.
 */
#pragma once

#include "engine/animation/animator.h"

namespace quintara::match {

class GameMode;

// Shows that a match is played offline.
class OfflineMatchInfoPanel : public engine::Component {
public:
    static void Describe(engine::Description<OfflineMatchInfoPanel>& d);

protected:
    void OnStarted() override;

private:
    void Show(const GameMode& gameMode);

    engine::Ref<engine::Animator> animator;
};

}
