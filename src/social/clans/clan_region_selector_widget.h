#pragma once

#include "engine/callback_list.h"
#include "player/shared/clan_region.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {
class RegionPopupListWidget;
}

namespace quintara::social {

// Shows the selected region, and a list to choose another one from.
class ClanRegionSelectorWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanRegionSelectorWidget>& d);

    void UpdateRegions(bool includeUndefined);  // selects the first region
    void SelectRegion(const player::ClanRegion& region);
    const player::ClanRegion& SelectedRegion() const { return *selectedRegion; }
    void ShowList(bool instant);
    void HideList(bool instant);

    engine::CallbackList<const player::ClanRegion&> OnRegionChanged;  // only when the player changes it

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::LocalizedTextComponent> regionText;
    engine::Ref<meta::RegionPopupListWidget> popupList;
    const player::ClanRegion* selectedRegion = nullptr;
};

}
