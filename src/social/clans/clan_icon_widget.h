#pragma once

#include "engine/ui/image.h"
#include "player/shared/clan_icon.h"
#include "toolbox/animation/animator_helpers.h"
#include "ui/effects/effects.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {
class BaseButton;
}

namespace quintara::social {

// Shows a clan's banner. Its template is widgets/clan_icon.
class ClanIconWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanIconWidget>& d);

    void SetIcon(const player::ClanIcon& icon);
    void ClearIcon() { layers->SetActive(false); }
    void SetPatternVisible(bool isVisible) { pattern->Object().SetActive(isVisible); }  // only large banners show it

private:
    engine::Ref<engine::SceneObject> layers;
    engine::Ref<engine::Image> emblem, rim, pattern, gem, icon;
    engine::Ref<ui::RectangularUIGradient> gradient;
};

// Plays the animation of each part of the banner that has changed.
class ClanIconWidgetAnimator : public engine::Component {
public:
    static void Describe(engine::Description<ClanIconWidgetAnimator>& d) {
        d.Base<Component>().Fields<&ClanIconWidgetAnimator::animator>();
    }
    void TriggerAll() { animator->SetTrigger("All"); }
    void TriggerEmblem() { animator->SetTrigger("Emblem"); }
    void TriggerGem() { animator->SetTrigger("Gem"); }
    void TriggerIcon() { animator->SetTrigger("Icon"); }
    void TriggerGradient() { animator->SetTrigger("Gradient"); }

private:
    engine::Ref<engine::Animator> animator;
};

// Gives one of its banners a new random look every few seconds, as examples. A tapped banner changes at once.
class RandomClanBannerIconAnimator : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<RandomClanBannerIconAnimator>& d);
    void OnFrame() override;

protected:
    void OnStarted() override;

private:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        engine::Ref<ClanIconWidget> widget;
        engine::Ref<ClanIconWidgetAnimator> animator;
        engine::Ref<ui::BaseButton> clickArea;
    };

    void UpdateBanner(int index);
    void UpdateTimer();

    std::vector<Entry> entries;
    float minDelay = 3, maxDelay = 10;  // in seconds
    double nextUpdate = 0;
};

}
