#pragma once

#include <string>

#include "engine/ui/sprites.h"
#include "ui/tabs/tab_view.h"

namespace quintara::meta {

// A tab whose button shows an authored title and icon.
class LocalizedTabPanel : public ui::TabPanel {
public:
    static void Describe(engine::Description<LocalizedTabPanel>& d);

    const std::string& TitleKey() const { return titleKey; }

protected:
    void SetupTabBarButton(ui::TabBarButton& button) override;

private:
    std::string titleKey;
    engine::Sprite icon;
};

}
