#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "match/modes/game_mode.h"
#include "ui/dialogs/adialog.h"

namespace quintara::player {
class MatchData;
}

namespace quintara::cheats {

// A developer tool that plays recent matches with unseen results, one after the other. It reopens when a replay returns
// to the menu, and picks the next one.
class AutoReplayDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<AutoReplayDialog>& d);

    std::any SerializeState() override { return true; }

protected:
    void DestroyView() override { KillTimer(); }
    void OnOpen() override { ShowNextReplay(); }
    void OnClose() override { KillTimer(); }

private:
    using Match = std::shared_ptr<player::MatchData>;

    void ShowNextReplay();
    void PlayReplay(const Match& match);
    void StartMatch(const Match& match);
    void KillTimer();

    match::MatchResultDefinition resultDefinition;
    app::TimerHandle timerHandle;  // for the next attempt
};

}
