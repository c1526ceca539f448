/*
 * Fills and runs the dialog in which the player picks an emote. When the context changes, the
 * dialog gathers the unlocked emotes of the heroes, shows the tabs of their categories and gives
 * the sorted emotes to the list. A click travels from cell to list to dialog, which calls the
 * context's callback and closes. Cells also report when they take and release an emote, and the
 * dialog counts these reports per category to light the tabs. A click on a tab goes the other way
 * and moves the list to that category.
 */
#include "social/clans/log/clan_emote_selection_dialog.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/animation/animator.h"
#include "match/view/arena/emote_anchor.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::social {

using engine::Bind;
using player::EEmoteCategory;
using player::EmoteDefinition;

void EmoteCellRenderer::Describe(engine::Description<EmoteCellRenderer>& d) {
    d.Base<DynamicCellRenderer<const EmoteDefinition>>()
        .Fields<&EmoteCellRenderer::anchor, &EmoteCellRenderer::clickArea>();
}

void EmoteCellRenderer::InitializeWidget() {
    clickArea->AddListener(Bind(this, [this] {
        // Without data there is no emote to pass on, so the click is dropped.
        if (Data()) clickDelegate(*Data());
    }));
}

void EmoteCellRenderer::OnDataApplied(const EmoteDefinition& emote) {
    anchor->SetEmote("CellRenderer", emote.prefab, true);
    // Must be matched by the report in OnDataReleased with the same category, or the dialog's
    // count for the tab drifts.
    visibilityDelegate(emote.category, true);
}

void EmoteCellRenderer::OnDataReleased(const EmoteDefinition& emote) {
    anchor->Clear();
    visibilityDelegate(emote.category, false);
}

void ClanEmoteListWidget::Describe(engine::Description<ClanEmoteListWidget>& d) {
    d.Base<DynamicListWidget<const EmoteDefinition*, EmoteCellRenderer>>();
}

// Passes the reports of a cell on to the list's own listeners. The delegates must be in place
// before the cell gets its first emote.
void ClanEmoteListWidget::OnRendererCreated(EmoteCellRenderer& renderer) {
    renderer.clickDelegate = Bind(this, [this](const EmoteDefinition& emote) { OnEmoteSelected(emote); });
    renderer.visibilityDelegate =
        Bind(this, [this](EEmoteCategory category, bool isVisible) { OnEmoteVisibilityChanged(category, isVisible); });
}

void ClanEmoteListTab::Describe(engine::Description<ClanEmoteListTab>& d) {
    d.Base<AWidget>().Fields<&ClanEmoteListTab::animator, &ClanEmoteListTab::clickArea, &ClanEmoteListTab::icon>();
}

void ClanEmoteListTab::InitializeWidget() {
    // The category is read at the click, so Setup may run after this.
    clickArea->AddListener(Bind(this, [this] { OnSelected(category); }));
}

void ClanEmoteListTab::Setup(EEmoteCategory newCategory, const engine::Sprite& header) {
    category = newCategory;
    icon->SetSprite(header);
}

void ClanEmoteListTab::SetSelected(bool isSelected) { animator->SetBool("IsSelected", isSelected); }

void ClanEmoteListTabContainer::CategoryEntry::Describe(engine::Description<CategoryEntry>& d) {
    d.Fields<&CategoryEntry::category, &CategoryEntry::header>();
}

void ClanEmoteListTabContainer::Describe(engine::Description<ClanEmoteListTabContainer>& d) {
    using D = ClanEmoteListTabContainer;
    d.Base<AWidget>().Fields<&D::tabTemplate, &D::layouter, &D::availableCategories>();
}

void ClanEmoteListTabContainer::InitializeWidget() {
    for (const CategoryEntry& entry : availableCategories) {
        // Tabs are made once, one for each configured entry; SetVisibleCategories only switches
        // them on and off.
        ClanEmoteListTab& tab = ui::WidgetInstantiator::Instantiate(*tabTemplate, &Object());
        tab.Setup(entry.category, entry.header);
        tab.OnSelected.Add(Bind(this, [this](EEmoteCategory category) { OnTabSelected(category); }));
        tabs.push_back(&tab);
    }
}

void ClanEmoteListTabContainer::SetVisibleCategories(const std::vector<EEmoteCategory>& categories) {
    // Repeated categories do no harm, since only their presence counts. The layout is renewed once
    // all tabs have their final state.
    for (const auto& tab : tabs) tab->Object().SetActive(std::ranges::count(categories, tab->Category()) > 0);
    layouter->Relayout();
}

void ClanEmoteListTabContainer::SetCategoryActive(EEmoteCategory category, bool isActive) {
    const auto tab = std::ranges::find(tabs, category, &ClanEmoteListTab::Category);
    if (tab != tabs.end()) (*tab)->SetSelected(isActive);
}

void ClanLogEmoteSelectionDialog::Describe(engine::Description<ClanLogEmoteSelectionDialog>& d) {
    using D = ClanLogEmoteSelectionDialog;
    d.Base<ADialog>().Fields<&D::emoteList, &D::emoteTabContainer, &D::scrollParams>();
}

void ClanLogEmoteSelectionDialog::InitializeView() {
    emoteTabContainer->OnTabSelected.Add(Bind<&ClanLogEmoteSelectionDialog::OnCategorySelected>(this));
    emoteList->OnEmoteSelected.Add(Bind<&ClanLogEmoteSelectionDialog::OnEmoteSelected>(this));
    emoteList->OnEmoteVisibilityChanged.Add(Bind<&ClanLogEmoteSelectionDialog::OnEmoteVisibilityChanged>(this));
}

void ClanLogEmoteSelectionDialog::OnContextChanged() {
    const auto* const context = GetContext<ClanLogEmoteSelectionDialogContext>();
    // Without a context the callback is null, and a choice only closes the dialog.
    callback = context ? context->selectionCallback : nullptr;

    std::vector<const EmoteDefinition*> emotes;
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        for (const player::Emote& emote : hero->emoteStorage.GetEmotes()) {
            // Several heroes can have the same emote.
            const bool isKnown = std::ranges::count(emotes, emote.definition) > 0;
            // An emote that is locked for one hero is still added if another hero has it unlocked.
            if (emote.isUnlocked && !isKnown) emotes.push_back(emote.definition);
        }
    }
    std::vector<EEmoteCategory> categories;
    for (const EmoteDefinition* const emote : emotes) categories.push_back(emote->category);
    emoteTabContainer->SetVisibleCategories(categories);
    if (emotes.empty()) {
        core::Logger<ClanLogEmoteSelectionDialog>().LogException(
            "ClanEmotesException", "User has no unlocked emotes! Showing start emotes as fallback.");
        emotes = player::Database().userSetup->startEmotes;
    }
    // Emotes with the same sort code keep the order in which they were gathered.
    std::ranges::stable_sort(emotes, {}, &EmoteDefinition::GetSortCode);
    emoteList->SetEntries(std::move(emotes));
}

void ClanLogEmoteSelectionDialog::OnCategorySelected(EEmoteCategory category) {
    emoteList->Focus([=](const EmoteDefinition& emote) { return emote.category == category; }, scrollParams);
}

void ClanLogEmoteSelectionDialog::OnEmoteSelected(const EmoteDefinition& emote) {
    if (callback) callback(emote);
    RequestClose();
}

void ClanLogEmoteSelectionDialog::OnEmoteVisibilityChanged(EEmoteCategory category, bool isVisible) {
    // A new category starts at 0. Two visible emotes raise it to 2; when one leaves, 1 remains and
    // the tab stays lit, and at 0 it goes dark. Tabs of several categories can be lit together.
    int& count = visibleEmotesPerCategory[category];
    count += isVisible ? 1 : -1;
    emoteTabContainer->SetCategoryActive(category, count > 0);
}

}
