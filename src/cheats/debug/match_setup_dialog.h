#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/ui/input/button.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/dialogs/adialog.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::cheats {

enum class EMatchmakingControllerType { Bot, PvP, Boss, Clan, Friend, Tutorial, Event };

struct ArenaEntry {
    static void Describe(engine::Description<ArenaEntry>& d);

    std::string arenaName;
    app::AssetReference reference;
};

struct MatchSetupCellData {
    ui::SharedText name;
    engine::Callback<> clickCallback;
    bool isSelected = false;
};

class MatchSetupCell : public toolbox::DynamicCellRenderer<MatchSetupCellData> {
public:
    static void Describe(engine::Description<MatchSetupCell>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(MatchSetupCellData& cell) override { titleTxt->SetText(cell.name); }
    void OnDataUpdated() override { selectedOverlay->SetActive(Data()->isSelected); }

private:
    engine::Ref<ui::LocalizedTextComponent> titleTxt;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> selectedOverlay;
};

// A list of names with one selected entry, initially the first.
class MatchSetupList : public ui::DynamicListWidget<std::shared_ptr<MatchSetupCellData>> {
public:
    static void Describe(engine::Description<MatchSetupList>& d);

    void SetNames(const std::vector<std::string>& names);
    int SelectedIndex() const { return selectedIndex; }
    void Select(int index);

private:
    int selectedIndex = 0;
};

// A developer tool that searches for a match with any mode, matchmaking and arena. Unless the toggle for a real match
// is on, the match has no rewards and no replay.
class MatchSetupDialog : public ui::ADialog {
public:
    struct Data {  // the selected index of each list
        int selectedGameMode, selectedController, selectedArena;
    };

    static void Describe(engine::Description<MatchSetupDialog>& d);

    void StartMatchmaking();
    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnOpen() override { realMatchToggle->SetState(false); }

private:
    void OpenMatchmaking();

    std::vector<ArenaEntry> arenas;  // at least one
    engine::Ref<MatchSetupList> gameModeList, matchmakingList, arenaList;
    engine::Ref<ui::ToggleWidget> realMatchToggle;
    bool isLoggingIn = false;
};

}
