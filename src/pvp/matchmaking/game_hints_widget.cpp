#include "pvp/matchmaking/game_hints_widget.h"

#include <utility>

#include "core/messaging/global_context.h"
#include "engine/random.h"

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

namespace {

struct SearchHint {
    int index = -1;
};

}

void GameHintsWidget::InitializeWidget() {
    nextHintButton->AddListener(engine::Bind<&GameHintsWidget::ShowRandomHint>(this));
    if (!continuesSearch) return ShowRandomHint();
    const int index = std::exchange(engine::The<SearchHint>().index, -1);
    index < 0 ? Object().SetActive(false) : ShowHint(index);
}

void GameHintsWidget::ShowRandomHint() {
    constexpr int maxDraws = 31;
    if (entries.empty()) return;
    const auto features = core::GlobalContext::GetService<app::FeatureService>();
    int index = 0;
    for (int draw = 0; draw < maxDraws; ++draw) {
        index = engine::The<engine::Random>().Int(0, static_cast<int>(entries.size()));
        if (index != activeHintIndex && !features->HasStatus(entries[index].feature, app::EFeatureStatus::LOCKED))
            break;
    }
    ShowHint(index);
}

void GameHintsWidget::ShowHint(int index) {
    activeHintIndex = index;
    if (!continuesSearch) engine::The<SearchHint>().index = index;
    hintTxt->SetKey(entries[index].locaKey);
    hintCounterTxt->SetKey("label_hintCounter_matchmakingDialog", index + 1);
}

}
