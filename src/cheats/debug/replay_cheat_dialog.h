#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {
struct ReplayCellData;
class ReplayListWidget;
}

namespace quintara::cheats {

// A developer tool that lists the replays on this device. Another one can be added by pasting its text.
class ReplayCheatDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ReplayCheatDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override { RebuildList(); }
    void OnClose() override;

private:
    void RebuildList();
    void OnOpenDetails(const meta::ReplayCellData& cell);
    void OnDeleteReplays();
    void ParseReplay();

    engine::Ref<meta::ReplayListWidget> replayList;
    engine::Ref<ui::BaseButton> deleteReplaysButton, parseReplayButton;
    engine::Ref<engine::InputField> replayInput;
};

}
