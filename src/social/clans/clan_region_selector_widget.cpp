/*
 * Keeps a label and a popup list in step with one selected region. A choice from the list arrives
 * through a callback, which selects the region first and then raises `OnRegionChanged`. Selections
 * made by code call `SelectRegion`, which does not raise that event itself.
 */
#include "social/clans/clan_region_selector_widget.h"

#include "meta/widgets/region_popup_list_widget.h"
#include "player/game_database.h"
#include "player/shared/clan_icon_database.h"

namespace quintara::social {

void ClanRegionSelectorWidget::Describe(engine::Description<ClanRegionSelectorWidget>& d) {
    d.Base<AWidget>().Fields<&ClanRegionSelectorWidget::regionText, &ClanRegionSelectorWidget::popupList>();
}

void ClanRegionSelectorWidget::InitializeWidget() {
    popupList->Initialize();
    UpdateRegions(false);
    popupList->OnOptionChanged.Add(engine::Bind(this, [this](const player::ClanRegion* region) {
        SelectRegion(*region);
        OnRegionChanged(*region);
    }));
}

void ClanRegionSelectorWidget::UpdateRegions(bool includeUndefined) {
    const auto regions = player::Database().clanRegionDatabase->GetRegions(includeUndefined);
    // There must be at least one region, since the first one is dereferenced as the selection.
    popupList->SetRegions(regions, regions.front());
    SelectRegion(*regions.front());
}

void ClanRegionSelectorWidget::SelectRegion(const player::ClanRegion& region) {
    // Only the address is kept, so the region must outlive the selection; a temporary copy would
    // leave the pointer dangling.
    selectedRegion = &region;
    popupList->SelectRegion(selectedRegion);
    regionText->SetText(region.LocalizedName());
}

void ClanRegionSelectorWidget::ShowList(bool instant) { popupList->Show(instant); }
void ClanRegionSelectorWidget::HideList(bool instant) { popupList->Hide(instant); }

}
