#pragma once

#include <optional>

#include "player/shared/clan_icon.h"
#include "player/shared/clan_icon_database.h"
#include "social/clans/ring_list_selection_widget.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::meta {
class LabelButton;
}

namespace quintara::social {

class ClanBannerDialog;
class ClanIconWidget;
class ClanIconWidgetAnimator;

struct ClanBannerDialogContext : ui::DialogContext<ClanBannerDialog> {
    player::ClanIconStorage iconStorage;                 // the parts to choose from
    std::optional<player::ClanIcon> icon;                // the banner to start with; if not set, a random one
    engine::Callback<const player::ClanIcon&> callback;  // called with the banner when the player saves it
};

// The player puts a clan's banner together.
class ClanBannerDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ClanBannerDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;

private:
    void RandomizeIcon();
    void UpdateUI();
    void Change(int player::ClanIcon::*part, int id, void (ClanIconWidgetAnimator::*trigger)());

    engine::Ref<meta::LabelButton> saveButton;
    engine::Ref<ui::BaseButton> randomizeButton;
    engine::Ref<ClanIconWidget> iconWidget;
    engine::Ref<ClanIconWidgetAnimator> iconAnimator;
    engine::Ref<GradientRingListSelectionWidget> emblemColorSelector;
    engine::Ref<IconLayerRingListSelectionWidget> iconSelector, gemSelector, emblemSelector;

    player::ClanIconStorage iconStorage;
    player::ClanIcon clanIcon;
    engine::Callback<const player::ClanIcon&> callback;
};

}
