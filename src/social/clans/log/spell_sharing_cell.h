#pragma once

#include <memory>

#include "social/clans/log/clan_log_cells.h"

namespace quintara::match {
class SpellVO;
class SpellCardVisualizer;
}
namespace quintara::meta {
class LabelButton;
}
namespace quintara::player {
struct SpellPointRequest;
}
namespace quintara::toolbox {
class ProgressBar;
}
namespace quintara::ui {
class PopupWidgetVisualizer;
}

namespace quintara::social {

// A member's request for spell points. Its owner sees the remaining time and finally collects the points; other members
// can give some.
class SpellSharingClanLogCellRenderer : public ClanLogCell {
public:
    static void Describe(engine::Description<SpellSharingClanLogCellRenderer>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataUpdated() override;
    void OnDataReleased(ClanLogMessage&) override;

private:
    const match::SpellVO& Spell() const;
    int GetShareAmount() const;  // how many points the player can give now
    void UpdateTimer(engine::TimeSpan timeLeft);
    void OnTimerFinished() { UpdateData(); }

    void OnSpellClicked();
    void OnInfoClicked();
    void OnShareClicked();
    void OnCollectClicked();

    engine::Ref<ui::LocalizedTextComponent> senderTxt, descTxt, progressTxt, availablePointsTxt, updatePointsTxt;
    engine::Ref<ui::LocalizedTextComponent> tooltipTxt, timerTxt;
    engine::Ref<ui::PopupWidgetVisualizer> tooltipWidget;
    engine::Ref<ui::BaseButton> infoButton, clickArea, spellClickArea;
    engine::Ref<match::SpellCardVisualizer> spellCard;
    engine::Ref<toolbox::ProgressBar> progressBar;
    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<meta::LabelButton> shareButton, collectButton;
    engine::Ref<engine::SceneObject> timerVisuals, collectVisuals;   // for the request's owner
    engine::Ref<engine::SceneObject> shareVisuals, finishedVisuals;  // for other members
    engine::Ref<engine::Transform> rewardPivot;                      // where the earned gold starts to fly

    std::shared_ptr<player::SpellPointRequest> request;  // null while the cell is unused
    bool isOwn = false;
};

}
