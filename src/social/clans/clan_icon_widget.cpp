/*
 * Fills a clan's banner from the ids of its parts and keeps a group of example banners changing.
 * SetIcon looks each id up in the icon database and passes the sprites and colors to the widget's
 * images. The animator reaches it through UpdateBanner: for every entry at the start, then for a
 * tapped entry, or for a random one once the clock has reached nextUpdate.
 */
#include "social/clans/clan_icon_widget.h"

#include "engine/random.h"
#include "engine/time.h"
#include "engine/world.h"
#include "player/game_database.h"
#include "player/shared/clan_icon_database.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

void ClanIconWidget::Describe(engine::Description<ClanIconWidget>& d) {
    using D = ClanIconWidget;
    d.Base<AWidget>().Fields<&D::layers, &D::emblem, &D::rim, &D::pattern, &D::gem, &D::icon, &D::gradient>();
}

void ClanIconWidget::SetIcon(const player::ClanIcon& clanIcon) {
    const player::ClanIconDatabase& parts = *player::Database().clanIconDatabase;
    // One emblem id brings three sprites that belong together: cloth, rim and pattern.
    const player::IconLayerDefinition& cloth = parts.GetEmblem(clanIcon.emblemId);
    emblem->SetSprite(cloth.sprite);
    rim->SetSprite(cloth.rim);
    pattern->SetSprite(cloth.pattern);
    gem->SetSprite(parts.GetGem(clanIcon.gemId).sprite);
    icon->SetSprite(parts.GetIcon(clanIcon.iconId).sprite);
    const player::ColorGradientDefinition& colors = parts.GetGradient(clanIcon.gradientId);
    gradient->SetColors(colors.startColor, colors.endColor);
    // Brings the banner back after ClearIcon, once its parts are set.
    layers->SetActive(true);
}

void RandomClanBannerIconAnimator::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::widget, &Entry::animator, &Entry::clickArea>();
}

void RandomClanBannerIconAnimator::Describe(engine::Description<RandomClanBannerIconAnimator>& d) {
    using D = RandomClanBannerIconAnimator;
    d.Base<Component>().Fields<&D::entries, &D::minDelay, &D::maxDelay>();
}

// nextUpdate is still 0 here, so unless a tap comes first, the next OnFrame changes one more
// banner and starts the delay.
void RandomClanBannerIconAnimator::OnStarted() {
    for (int i = 0; i < std::ssize(entries); ++i) {
        entries[i].widget->SetPatternVisible(true);
        UpdateBanner(i);
        // A tap also restarts the delay, so that no random change follows right behind it.
        entries[i].clickArea->AddListener(engine::Bind(this, [this, i] {
            UpdateBanner(i);
            UpdateTimer();
        }));
    }
}

void RandomClanBannerIconAnimator::OnFrame() {
    if (entries.empty() || engine::The<engine::Clock>().GameTime() < nextUpdate) return;
    UpdateBanner(engine::The<engine::Random>().Int(0, static_cast<int>(entries.size())));
    UpdateTimer();
}

void RandomClanBannerIconAnimator::UpdateBanner(int index) {
    entries[index].widget->SetIcon(player::Database().clanIconDatabase->defaultIconStorage.GetRandomIcon());
    entries[index].animator->TriggerAll();
}

void RandomClanBannerIconAnimator::UpdateTimer() {
    // Counts from now, not from the last due time: at 100 seconds, the default delays give a time
    // between 103 and 110.
    nextUpdate = engine::The<engine::Clock>().GameTime() + engine::The<engine::Random>().Float(minDelay, maxDelay);
}

}
