#pragma once

#include <memory>
#include <vector>

#include "player/match_data.h"
#include "replays/play_replay.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {
class AsyncHeroAnchorUI;
class HeroRankWidget;
class ShareWidget;
class SpellDeckPreviewWidget;
struct SharedSpellDeck;
}
namespace quintara::social {
class ClanIconWidget;
}

namespace quintara::replays {

// Shows a player of the match, and opens his profile, his deck and its spells.
class ReplayDetailsPlayerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ReplayDetailsPlayerWidget>& d);

    void SetPlayer(const player::MatchPlayerData& player, match::EMatchTypes matchType);
    void SetWatchingEnabled(bool isEnabled) { playButton->SetVisible(isEnabled); }
    void SetPlayCallback(engine::Callback<std::string> callback) { playCallback = std::move(callback); }
    void Clear();

protected:
    void InitializeWidget() override;

private:
    void OnShowProfile();
    void OnShowDeck();
    void OnShowSpell(const std::shared_ptr<match::ISpellCard>& card);

    engine::Ref<ui::BaseButton> profileBtn, deckBtn, playButton;
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, subtitleTxt, heroNameTxt, levelTxt;
    engine::Ref<meta::HeroRankWidget> rankTxt;
    engine::Ref<social::ClanIconWidget> clanIconWidget;
    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<meta::SpellDeckPreviewWidget> deckWidget;
    engine::Ref<engine::SceneObject> localPlayerVisuals;

    engine::Callback<std::string> playCallback;  // called with the player's tag
    std::string playerTag;
    const player::CharacterDefinition* hero = nullptr;  // null if this game doesn't know it
    std::shared_ptr<const meta::SharedSpellDeck> deck;
};

// Shows the details of a match. The result is hidden until the player asks for it. The replay can be watched from
// either player's side.
class ReplayDetailsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ReplayDetailsDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnClose() override;

private:
    void PlayReplay(const std::string& playerTag);
    void OnShowResult();
    void OnShareReplay();

    engine::Ref<ui::LocalizedTextComponent> headerSublineTxt, gameModeTxt;
    engine::Ref<ReplayDetailsPlayerWidget> leftPlayer, rightPlayer;
    engine::Ref<ui::WidgetVisualizer> resultVisualizer;
    std::vector<engine::Ref<engine::SceneObject>> resultVisuals;  // indexed by `EMatchResults`, for the left player
    engine::Ref<ui::BaseButton> resultButton, shareButton;
    engine::Ref<meta::ShareWidget> shareWidget;
    engine::Ref<engine::SceneObject> invalidReplayOverlay;  // shown if the match was recorded by another version

    std::shared_ptr<ReplayDetailsDialogContext> shown;
};

}
