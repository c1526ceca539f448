#pragma once

#include <memory>
#include <string>
#include <vector>

#include "meta/profile/replay_list_cell.h"
#include "replays/replay_state_provider.h"
#include "ui/lists/dynamic_list.h"

namespace quintara::meta {

// A list of past matches (template widgets/replay_list).
class ReplayListWidget : public ui::DynamicListWidget<std::shared_ptr<ReplayCellData>, ReplayListCellRenderer> {
public:
    using Matches = std::vector<std::shared_ptr<player::MatchData>>;

    static void Describe(engine::Description<ReplayListWidget>& d);

    // The provider decides which results are shown, and must outlive the list. Without one, all are hidden.
    void SetReplayStateProvider(const replays::IReplayStateProvider& provider);
    void SetLocalPlayerOverlayEnabled(bool isEnabled) { showLocalPlayerOverlay = isEnabled; }
    void SetClickCallback(engine::Callback<ReplayCellData&> callback) { clickCallback = std::move(callback); }

    // The target player is shown on the left. With `showAll` all cells are created anew; otherwise only the changes
    // since the last call are animated.
    void SetMatches(const Matches& matches, const std::string& targetPlayer, bool showAll);
    void UpdateMatch(const std::string& matchId);  // asks the provider again
    std::string GetFocusedMatchId() const;         // empty when no cell is focused

protected:
    void OnRendererCreated(ReplayListCellRenderer& renderer) override;
    void OnRendererReleased(ReplayListCellRenderer& renderer) override { renderer.SetClickCallback(nullptr); }

private:
    using Cell = std::shared_ptr<ReplayCellData>;

    Cell MakeCell(std::shared_ptr<player::MatchData> match, const std::string& targetPlayer) const;
    Cell FindCell(const std::string& matchId) const;
    void ShowDifference(const Matches& matches, const std::string& targetPlayer);
    void OnOpenDetails(ReplayCellData& cell) { clickCallback(cell); }

    engine::Ref<engine::SceneObject> noReplaysVisuals;
    engine::Callback<ReplayCellData&> clickCallback;
    bool showLocalPlayerOverlay = true;
    const replays::IReplayStateProvider* stateProvider = &replays::SimpleReplayStateProvider::Hide();
};

}
