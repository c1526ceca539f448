/*
 * Fills a popup list with one cell for each region and closes it after a choice or a tap
 * elsewhere. The list's entries and `cells` share the same data objects, so SelectRegion changes
 * the flags in place and then calls UpdateList. A click runs from the cell's button through
 * clickCallback to OnSelectOption, which reports the region and hides the list. Show adds the
 * input listener and Hide removes it.
 */
#include "meta/widgets/region_popup_list_widget.h"

#include "engine/world.h"

namespace quintara::meta {

void RegionCellRenderer::Describe(engine::Description<RegionCellRenderer>& d) {
    using D = RegionCellRenderer;
    d.Base<DynamicCellRenderer<RegionCellData>>()
        .Fields<&D::selectedOverlay, &D::selectedIndicator, &D::regionName, &D::button>();
}

void RegionCellRenderer::InitializeWidget() { button->OnClick.Add(engine::Bind<&RegionCellRenderer::OnClicked>(this)); }

void RegionCellRenderer::OnDataUpdated() {
    selectedOverlay->SetActive(Data()->selected);
    selectedIndicator->SetActive(Data()->selected);
    regionName->SetText(Data()->region->LocalizedName());
}

void RegionCellRenderer::OnClicked() {
    const auto callback = clickCallback;  // a copy, as the call may release this cell
    if (Data()) callback(*Data());
}

void RegionPopupListWidget::Describe(engine::Description<RegionPopupListWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<RegionCellData>, RegionCellRenderer>>()
        .Fields<&RegionPopupListWidget::animator>();
}

void RegionPopupListWidget::OnRendererCreated(RegionCellRenderer& renderer) {
    renderer.clickCallback = engine::Bind<&RegionPopupListWidget::OnSelectOption>(this);
}

void RegionPopupListWidget::SetRegions(const std::vector<const player::ClanRegion*>& regions,
                                       const player::ClanRegion* selectedRegion) {
    Initialize();
    cells.clear();
    for (const player::ClanRegion* const region : regions) {
        // Compares addresses, so a copy of a region with the same content would not be marked.
        cells.push_back(std::make_shared<RegionCellData>(region, region == selectedRegion));
    }
    SetEntries(cells);
}

void RegionPopupListWidget::SelectRegion(const player::ClanRegion* region) {
    for (const auto& cell : cells) cell->selected = cell->region == region;
    UpdateList();
}

int RegionPopupListWidget::SelectedIndex() const {
    const auto found = std::ranges::find_if(cells, &RegionCellData::selected);
    // The distance from the start is the index: if the third cell is the first one marked, the
    // result is 2.
    return found == cells.end() ? -1 : static_cast<int>(found - cells.begin());
}

void RegionPopupListWidget::Show(bool instant) {
    animator->SetBool("Visible", true);
    // The bool above is set in both cases, as IsVisible reads it; `instant` only skips the fade.
    if (instant) animator->Play("Shown");
    auto& observer = engine::The<ui::InputObserver>();
    // Lets OnInput recognise the touch that opened the list, whose end would otherwise close it
    // again.
    showInputVersion = observer.GetInputVersion();
    observer.AddListener(engine::Bind<&RegionPopupListWidget::OnInput>(this));
}

void RegionPopupListWidget::Hide(bool instant) {
    animator->SetBool("Visible", false);
    if (instant) animator->Play("Hidden");
    engine::The<ui::InputObserver>().RemoveListener(engine::Bind<&RegionPopupListWidget::OnInput>(this));
}

void RegionPopupListWidget::OnSelectOption(RegionCellData cell) {
    // Listeners run before the list hides. The mark stays on the old region until SelectRegion is
    // called.
    OnOptionChanged(cell.region);
    Hide(false);
}

void RegionPopupListWidget::OnInput(const ui::InputEvent& event) {
    if (event.phase != ui::EInputPhases::Finished || event.inputVersion == showInputVersion) return;
    // A tap during a fade, or before the animator has left "Hidden", does not count.
    if (animator->IsInTransition() || animator->CurrentStateHash() == engine::StateHash("Hidden")) return;
    if (!event.IsOver(Object())) Hide(false);
}

}
