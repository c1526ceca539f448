#pragma once

#include "meta/menu/main_dialog_tab_panel.h"

namespace quintara::meta {

// What the main dialog asks of a tab that shows events.
class WorldMapTabPanel : public MainDialogTabPanel {
public:
    EMainDialogTabs TabType() const override { return EMainDialogTabs::WorldMap; }

    virtual bool HasFocusedEvent() const = 0;
    virtual void ClearFocus() = 0;
};

}
