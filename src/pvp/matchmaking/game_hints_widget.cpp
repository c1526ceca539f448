/*
 * Shows one hint at a time by its index, with a counter that starts at 1. A search widget draws a
 * hint at once and another at each tap, while one that continues the search takes over the index
 * of the active search widget, or hides if there is none. ShowHint records the index so that the
 * next draw can avoid it.
 */
#include "pvp/matchmaking/game_hints_widget.h"

#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "engine/scenes.h"

namespace quintara::pvp {

void GameHintsWidget::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::feature>("Feature").Field<&Entry::locaKey>("LocaKey");
}

void GameHintsWidget::Describe(engine::Description<GameHintsWidget>& d) {
    using D = GameHintsWidget;
    d.Base<AWidget>()
        .Fields<&D::entries, &D::hintTxt, &D::hintCounterTxt, &D::nextHintButton>()
        .OptionalFields<&D::continuesSearch>();
}

void GameHintsWidget::InitializeWidget() {
    nextHintButton->AddListener(engine::Bind<&GameHintsWidget::ShowRandomHint>(this));
    if (!continuesSearch) return ShowRandomHint();
    // Finds the widget of the search, because its scene is older.
    const auto* const search = engine::The<engine::SceneSystem>().FindActive<GameHintsWidget>();
    if (!search || search == this) return Object().SetActive(false);
    // The index is applied to this widget's own entries, so both widgets must list the same hints
    // in the same order.
    ShowHint(search->activeHintIndex);
}

void GameHintsWidget::ShowRandomHint() {
    constexpr int maxDraws = 31;
    if (entries.empty()) return;
    const auto features = core::GlobalContext::GetService<app::FeatureService>();
    int index = 0;
    // The limit ends the loop where no draw can pass: with a single entry, a tap draws index 0 all
    // 31 times and shows it again.
    for (int draw = 0; draw < maxDraws; ++draw) {
        index = engine::The<engine::Random>().Int(0, static_cast<int>(entries.size()));
        if (index != activeHintIndex && !features->HasStatus(entries[index].feature, app::EFeatureStatus::LOCKED))
            break;
    }
    ShowHint(index);
}

void GameHintsWidget::ShowHint(int index) {
    activeHintIndex = index;
    hintTxt->SetKey(entries[index].locaKey);
    hintCounterTxt->SetKey("label_hintCounter_matchmakingDialog", index + 1);
}

}
