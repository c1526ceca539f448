#pragma once

#include <memory>
#include <string>

#include "engine/animation/animator.h"
#include "engine/ui/input/pointer.h"
#include "player/match_data.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::social {
class ClanIconWidget;
}

namespace quintara::meta {

class HeroRankWidget;
class PlayerInformationWidget;

struct ReplayCellData {
    enum class EState { Hidden, Visible, Show, Shifted };  // the last two play an animation once

    std::shared_ptr<player::MatchData> match;
    std::string targetPlayer;  // the tag of the player shown on the left
    EState state = EState::Visible;
    bool showResult = false;
    bool allowLocalPlayerOverlay = false;
};

// A player of the match (template widgets/replay_cell_player).
class ReplayListCellPlayerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ReplayListCellPlayerWidget>& d);

    void SetPlayer(const player::MatchPlayerData& player, match::EMatchTypes matchType);
    void Clear();

private:
    engine::Ref<PlayerInformationWidget> information;
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, heroNameTxt, subtitleTxt;
    engine::Ref<HeroRankWidget> rankTxt;
    engine::Ref<social::ClanIconWidget> clanIconWidget;
};

// One match of a list: its two players, its age, and its result for the player on the left.
class ReplayListCellRenderer : public toolbox::DynamicCellRenderer<ReplayCellData>, public engine::IPointerClick {
public:
    static void Describe(engine::Description<ReplayListCellRenderer>& d);

    void SetClickCallback(engine::Callback<ReplayCellData&> callback) { clickCallback = std::move(callback); }
    void OnPointerClick(const engine::Pointer&) override;

protected:
    void OnDataApplied(ReplayCellData& cell) override;
    void OnDataUpdated() override;
    void OnDataReleased(ReplayCellData&) override;

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> gameModeTxt, detailsTxt;
    engine::Ref<ReplayListCellPlayerWidget> left, right;
    engine::Ref<engine::SceneObject> noResultVisuals, victoryVisuals, drawVisuals, defeatVisuals;
    engine::Ref<engine::SceneObject> localPlayerVisuals;  // shown if the local player took part
    engine::Callback<ReplayCellData&> clickCallback;
    match::EMatchResults result = match::EMatchResults::Draw;
};

}
