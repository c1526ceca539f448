#pragma once

#include <string>

#include "replays/replay_storage_service.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {
struct ReplayCellData;
class ReplayListWidget;
}

namespace quintara::replays {

class ReplayDialog;

struct ReplayDialogContext : ui::DialogContext<ReplayDialog> {
    ui::SharedText contentTitle;  // may be null
    ReplayStorageService::Matches matches;
    std::string focusedMatchId;       // the match to scroll to, or empty
    std::string targetPlayer;         // the player whose matches are listed; he is shown on the left
    bool forceResultDisplay = false;  // shows all results
};

// A list of matches that can be watched. Without a context, it lists the player's own matches.
class ReplayDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ReplayDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void OnCellClicked(const meta::ReplayCellData& cell);
    void OnReplayResultShown(const std::string& matchId);

    engine::Ref<ui::LocalizedTextComponent> headerTxt;
    engine::Ref<meta::ReplayListWidget> replayList;
};

}
