#include "social/clan_icon_widget.h"

namespace quintara::social {

void ClanIconWidget::Describe(engine::Description<ClanIconWidget>& d) {
    d.Base<AWidget>().Fields<&ClanIconWidget::emblem, &ClanIconWidget::colors>();
}

void ClanIconWidget::SetIcon(const ClanIcon& icon) {
    emblem->Object().SetActive(true);
    // The remainder keeps the index inside the list: with 5 colours, gradient 7 takes colour 2. An
    // empty list must skip this.
    if (!colors.empty()) emblem->SetColor(colors[static_cast<unsigned>(icon.gradientId) % colors.size()]);
}

}
