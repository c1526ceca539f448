#pragma once

#include <memory>

#include "engine/callback_list.h"
#include "player/shared/reward.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows a victory, a draw or a defeat in the MatchResultDialog.
class MatchResultWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchResultWidget>& d);

    virtual void ShowIntro(const player::Hero* hero) = 0;  // the hero may be null
    // Called once, at any time after `ShowIntro`. Null if the match has paid nothing.
    virtual void ShowReward(const std::shared_ptr<player::MatchReward>&) {}
    virtual void Step() {}  // called for a tap or the back key

    engine::CallbackList<> OnFinished;

protected:
    void Finish() { OnFinished(); }
};

// Hides the winner and the match's displays. The animation of each result calls it when its shade is nearly dark:
// earlier, the last hit could not be seen, and later, they would shine through.
void HideMatch();

}
