/*
 * Runs the clan search from the filter inputs to the list of results. `OnSearch` reads the filter,
 * asks the clan service and, when the answer arrives, shows it and stores it in the service.
 * Opening the dialog therefore shows the stored result without a new request. The filter widget
 * settles the dependencies between its inputs in their listeners, and `GetFilter` only reads the
 * outcome.
 */
#include "social/clans/clan_search_dialog.h"

#include <algorithm>
#include <tuple>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "core/messaging/global_context.h"
#include "meta/widgets/buttons.h"
#include "meta/widgets/number_toggle_widget.h"
#include "player/game_database.h"
#include "player/shared/player_name_helper.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_region_selector_widget.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using engine::Bind;

void ClanCellRenderer::Describe(engine::Description<ClanCellRenderer>& d) {
    using D = ClanCellRenderer;
    d.Base<DynamicCellRenderer<player::Clan>>()
        .Fields<&D::iconWidget, &D::nameTxt, &D::memberCountTxt, &D::scoreTxt, &D::button>();
}

void ClanCellRenderer::InitializeWidget() {
    // The clan is looked up at the click and not when the listener is attached, so a cell that has
    // been given another clan reports the new one, and a cell without data reports nothing.
    button->OnClick.Add(Bind(this, [this] {
        if (Data()) clickCallback(*Data());
    }));
}

void ClanCellRenderer::OnDataUpdated() {
    const player::Clan& clan = *Data();
    iconWidget->SetIcon(clan.icon);
    nameTxt->SetText(ui::PlayerText(clan.name));
    memberCountTxt->SetKey("label_memberCount_clanCell", clan.memberStorage.memberCount,
                           clan.memberStorage.maxMemberCount);
    scoreTxt->SetText(ui::LocalizedNumber(clan.score));
}

void ClanListWidget::Describe(engine::Description<ClanListWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<player::Clan>, ClanCellRenderer>>()
        .Fields<&ClanListWidget::emptyVisuals>();
}

void ClanListWidget::SetClans(std::vector<std::shared_ptr<player::Clan>> clans) {
    // Negating the numbers sorts them downwards while the name stays ascending: score 900 comes
    // before 700, at equal scores 25 members come before 20, and after that the names decide.
    // Clans that tie in all three keep the order they came in. The pointers must not be null.
    std::ranges::stable_sort(clans, {}, [](const auto& clan) {
        return std::tuple(-clan->score, -clan->memberStorage.memberCount, std::string_view(clan->name));
    });
    // Must come before the move below, after which `clans` can't be relied on to hold its entries.
    emptyVisuals->SetActive(clans.empty());
    SetEntries(std::move(clans));
}

void ClanFilterWidget::Describe(engine::Description<ClanFilterWidget>& d) {
    using D = ClanFilterWidget;
    d.Base<AWidget>()
        .Fields<&D::nameInputField, &D::nameInputClearButton, &D::regionSelectButton, &D::expandButton,
                &D::regionSelector, &D::minMemberToggle, &D::maxMemberToggle, &D::scoreToggle, &D::joinableToggle,
                &D::animator>();
}

void ClanFilterWidget::InitializeWidget() {
    regionSelectButton->AddListener(Bind(this, [this] { regionSelector->ShowList(false); }));
    regionSelector->UpdateRegions(true);
    for (const auto& toggle : {minMemberToggle, maxMemberToggle}) {
        toggle->SetRange(1, player::ClanConstants::DefaultMaxMemberCount, 1);
    }
    // Crossing limits push each other: with 10 to 20 selected, a new minimum of 25 raises the
    // maximum to 25. The listener of the maximum then finds 25 < 25 to be false, so the two do not
    // call each other endlessly.
    minMemberToggle->OnNumberChanged.Add(Bind(this, [this](int minimum) {
        if (minimum > maxMemberToggle->SelectedNumber()) maxMemberToggle->SelectNumber(minimum);
    }));
    maxMemberToggle->OnNumberChanged.Add(Bind(this, [this](int maximum) {
        if (maximum < minMemberToggle->SelectedNumber()) minMemberToggle->SelectNumber(maximum);
    }));
    const auto scores = std::make_shared<meta::ListMultiOptionDataProvider<int>>(
        [](const int& score) -> ui::SharedText { return ui::LocalizedNumber(score); });
    scores->Options = player::ClanScoreSteps();
    scoreToggle->SetDataProvider(scores);
    nameInputField->SetCharacterLimit(player::PlayerNameHelper::MaxPlayerNameLength);
    nameInputField->OnValueChanged.Add(Bind<&ClanFilterWidget::OnNameChanged>(this));
    nameInputClearButton->AddListener(Bind(this, [this] { nameInputField->SetText(""); }));
    expandButton->OnToggle.Add(Bind<&ClanFilterWidget::OnExpanded>(this));
    expandButton->SetState(false, false);
    animator->SetBool("Visible", false);
    animator->Play("Hidden");
    // Comes last because it selects from the ranges, regions and score steps that are set up
    // above.
    ResetFilter();
}

// A player who searches by name may want to see clans that he can't join, too.
void ClanFilterWidget::OnNameChanged(const std::string& name) {
    nameInputClearButton->SetVisible(!name.empty());
    // Once the advanced inputs have been opened, the toggle counts as the player's own choice and
    // typing leaves it alone. Clearing the name does not switch it back on; `ResetFilter` does.
    if (!name.empty() && !hasUsedAdvanvedFilter) joinableToggle->SetState(false);
}

void ClanFilterWidget::OnExpanded(bool isExpanded) {
    animator->SetBool("Visible", isExpanded);
    if (isExpanded)
        hasUsedAdvanvedFilter = true;
    else
        regionSelector->HideList(true);
}

void ClanFilterWidget::Collapse() {
    if (expandButton->IsExpanded()) expandButton->SetState(false, true);
}

void ClanFilterWidget::ResetFilter() {
    hasUsedAdvanvedFilter = false;
    nameInputField->SetText("");
    nameInputClearButton->SetVisible(false);
    // Taken from the database and not built here, because regions are compared by identity.
    regionSelector->SelectRegion(player::Database().clanRegionDatabase->undefinedRegion);
    joinableToggle->SetState(true);
    minMemberToggle->SelectNumber(1);
    maxMemberToggle->SelectNumber(player::ClanConstants::DefaultMaxMemberCount);
    scoreToggle->SelectOption(0);
}

player::ClanFilter ClanFilterWidget::GetFilter() const {
    // The options of the toggle come from the same steps, so its index fits this list; an index
    // outside it would make `at` throw.
    const int score = player::ClanScoreSteps().at(scoreToggle->SelectedIndex());
    // The toggle offers scores as they are shown, so the chosen one is turned back into a sum:
    // with a default of 30 members, a step of 50 becomes 50 * 30 = 1500.
    return {.name = nameInputField->Text(),
            .regionCode = regionSelector->SelectedRegion().regionCode,
            .minScore = ClanService::UnconvertScore(score, player::ClanConstants::DefaultMaxMemberCount),
            .minMemberCount = minMemberToggle->SelectedNumber(),
            .maxMemberCount = maxMemberToggle->SelectedNumber(),
            .isJoinable = joinableToggle->IsActivated()};
}

void ClanSearchDialog::Describe(engine::Description<ClanSearchDialog>& d) {
    using D = ClanSearchDialog;
    d.Base<ADialog>().Fields<&D::filterWidget, &D::searchButton, &D::clanListWidget, &D::emptyTxt>();
}

void ClanSearchDialog::InitializeView() {
    searchButton->SetLabel(ui::LocalizedText("button_search_clanSearchDialog"));
    searchButton->AddListener(Bind<&ClanSearchDialog::OnSearch>(this));
    filterWidget->OnNameEntered().Add(Bind(this, [this](const std::string&) { OnSearch(); }));
    clanListWidget->OnClanClicked.Add(
        [](const player::Clan& clan) { core::GlobalContext::GetSignal<ShowClanDetailsSignal>().Dispatch({clan.tag}); });
}

void ClanSearchDialog::OnOpen() { clanListWidget->SetClans(GetService<ClanService>()->GetCachedSearchResult()); }

// A clan that does not exist any more is dropped from the result when the player taps it.
void ClanSearchDialog::OnBecomeForeground() {
    // The list sorts its own copy, so it is compared with the stored result by size only: 20
    // entries against 19 clans means that one was dropped.
    const auto& clans = GetService<ClanService>()->GetCachedSearchResult();
    if (clanListWidget->Entries().size() != clans.size()) clanListWidget->SetClans(clans);
}

void ClanSearchDialog::OnSearch() {
    GetService<ClanService>()
        ->searchHandler.SearchClans(filterWidget->GetFilter(), true)
        .Done(Bind(this,
                   [this](const std::vector<std::shared_ptr<player::Clan>>& found) {
                       emptyTxt->SetKey("label_empty_clanSearchDialog");
                       clanListWidget->SetClans(found);
                       // Without this, `OnBecomeForeground` would compare the list with the older
                       // result and, if the sizes differ, put that one back.
                       GetService<ClanService>()->SetCachedSearchResult(found);
                       filterWidget->Collapse();
                   }),
              app::ShowErrorUnless<backend::NoInternetException>(app::ErrorCodes::Default));
}

}
