#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "player/shared/clan_region.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/dialogs/input_observer.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

struct RegionCellData {
    const player::ClanRegion* region;
    bool selected;
};

class RegionCellRenderer : public toolbox::DynamicCellRenderer<RegionCellData> {
public:
    static void Describe(engine::Description<RegionCellRenderer>& d);

    engine::Callback<RegionCellData> clickCallback;

protected:
    void InitializeWidget() override;
    void OnDataUpdated() override;

private:
    void OnClicked();

    engine::Ref<engine::SceneObject> selectedOverlay, selectedIndicator;
    engine::Ref<ui::LocalizedTextComponent> regionName;
    engine::Ref<engine::Button> button;
};

// A popup list of clan regions. A tap on a region calls OnOptionChanged and closes the list; the owner then marks the
// region with SelectRegion.
class RegionPopupListWidget : public ui::DynamicListWidget<std::shared_ptr<RegionCellData>, RegionCellRenderer>,
                              public ui::IPopup {
public:
    static void Describe(engine::Description<RegionPopupListWidget>& d);

    void SetRegions(const std::vector<const player::ClanRegion*>& regions, const player::ClanRegion* selectedRegion);
    void SelectRegion(const player::ClanRegion* region);
    int SelectedIndex() const;  // the index of the marked region, or -1

    void Show(bool instant);
    void Hide(bool instant) override;
    bool IsVisible() const override { return animator->GetBool("Visible"); }

    engine::CallbackList<const player::ClanRegion*> OnOptionChanged;

protected:
    void OnRendererCreated(RegionCellRenderer& renderer) override;
    void OnRendererReleased(RegionCellRenderer& renderer) override { renderer.clickCallback = nullptr; }

private:
    void OnSelectOption(RegionCellData cell);
    void OnInput(const ui::InputEvent& event);

    engine::Ref<engine::Animator> animator;  // with the bool "Visible"; starts in "Hidden" and fades to "Shown"
    std::vector<std::shared_ptr<RegionCellData>> cells;
    int showInputVersion = 0;
};

}
