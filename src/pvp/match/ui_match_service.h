#pragma once

#include "engine/component.h"
#include "match/engine/match_result.h"

namespace quintara::ui {
class DialogController;
}

namespace quintara::pvp {

// A component of the match scene. It shows the result of a finished match, or an error if the match has failed. Then it
// leads the player to the menu, to the next tutorial match, or wherever the mode's `ICustomLeaveModule` goes.
class UIMatchService : public engine::Component {
public:
    static void Describe(engine::Description<UIMatchService>& d);

protected:
    void OnCreated() override;

private:
    void OnFinishedMatch(const match::MatchResultVO& matchResult);
    void OnMatchResultShown();
    void OnMatchFailed();

    engine::Ref<ui::DialogController> dialogController;
};

}
