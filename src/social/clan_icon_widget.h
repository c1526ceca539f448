#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "social/clan_icon.h"
#include "ui/widgets/awidget.h"

namespace quintara::social {

// Shows a clan's banner in the colour of its gradient. Its template is widgets/clan_icon.
class ClanIconWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanIconWidget>& d);

    void SetIcon(const ClanIcon& icon);
    void ClearIcon() { emblem->Object().SetActive(false); }

private:
    engine::Ref<engine::Image> emblem;
    std::vector<engine::Color> colors;
};

}
