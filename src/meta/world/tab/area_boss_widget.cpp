/*
 * Runs the dialog in which the player picks the boss fight or a normal match. InitializeWidget
 * connects the buttons, SetBoss fills in the hero and headline, and the two request methods start
 * the matching search. Only the boss fight has a condition.
 */
#include "meta/world/tab/area_boss_widget.h"

#include "match/modes/game_mode.h"
#include "meta/world/widgets/map_hero.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "pvp/matchmaking/open_search.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

// Close is also described by name, so the engine can call it without C++ code.
void AreaBossWidget::Describe(engine::Description<AreaBossWidget>& d) {
    using D = AreaBossWidget;
    d.Base<AWidget>()
        .Fields<&D::bossFightButton, &D::normalFightButton, &D::closeButton, &D::heroAnchor, &D::headlineLocaText>()
        .Call<&D::Close>("Close");
}

void AreaBossWidget::InitializeWidget() {
    bossFightButton->AddListener(engine::Bind<&AreaBossWidget::RequestBossBattle>(this));
    normalFightButton->SetLabel(ui::LocalizedText("label_normal_fight"));
    normalFightButton->AddListener(engine::Bind<&AreaBossWidget::RequestNormalBattle>(this));
    closeButton->OnClick.Add(engine::Bind<&AreaBossWidget::Close>(this));
}

void AreaBossWidget::SetBoss(const match::BotDefinition* boss) {
    // Without a boss only the hero is removed; the headline keeps its last text.
    if (!boss) return heroAnchor->Clear();
    headlineLocaText->SetKey(boss->botCharacter->details.characterName);
    heroAnchor->SetSkinUI("AreaBossWidget", GetBossSkin(*boss), boss->botCharacter->defaultSkin);
}

void AreaBossWidget::Open() { ui::Show(*this, false); }
void AreaBossWidget::Close() { ui::Hide(*this, false); }

void AreaBossWidget::RequestBossBattle() {
    core::Logger<AreaBossWidget>().LogDebug("Button Clicked: Request Boss Fight!");
    // Readiness is tested at the click as well, because the user may have changed while the dialog
    // was open.
    if (!player::LocalUser().IsReadyForAreaBossFight()) {
        return core::Logger<AreaBossWidget>().LogDebug("Button Clicked: Player not ready for a boss fight yet!");
    }
    pvp::SearchBossMatch();
}

void AreaBossWidget::RequestNormalBattle() { pvp::SearchRankedMatch(); }

}
