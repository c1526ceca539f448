#pragma once

#include "engine/component.h"
#include "match/engine/match_result.h"

namespace quintara::ui {
class DialogController;
}

namespace quintara::pvp {

// Lies in the match scene. It shows the result when the match has finished, or an error when it has failed, and then
// leads the player out: to the menu, into the next tutorial match, or the mode's own way.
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
