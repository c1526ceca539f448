/*
 * Drives a result page by hand: ShowWidget first lets the subclass fill the page through SetData
 * and then starts its flow, taps go to the same flow, and HideWidget hides it again. The template
 * holds the page and the controls, while the subclasses add only the data and the way it's passed
 * on.
 */
#pragma once

#include "cheats/debug/dummy_reward_creator.h"
#include "engine/log.h"
#include "engine/ui/input/pointer.h"
#include "meta/rewards/results/chest_result_widget.h"
#include "meta/rewards/results/map_progress_result_widget.h"
#include "meta/rewards/results/opponent_reward_result_widget.h"

namespace quintara::cheats {

// For developers: shows a result page with authored data, and forwards taps to it.
template<class Page> class AResultPageDebugger : public engine::Component, public engine::IPointerPress {
public:
    static void Describe(engine::Description<AResultPageDebugger>& d) {
        using D = AResultPageDebugger;
        d.template Base<Component>()
            .template Fields<&D::widget>()
            .template Call<&D::ShowWidget>("ShowWidget")
            .template Call<&D::HideWidget>("HideWidget");
    }

    // The data goes in before Show, so that the page doesn't appear with the content of an earlier
    // call. Each call fills it again, which lets changed fields take effect.
    void ShowWidget() {
        SetData(*widget);
        Flow().Show([] { engine::Log::Message("WIDGET SHOWN!"); });
    }
    void HideWidget() {
        Flow().Hide([] { engine::Log::Message("WIDGET HIDDEN!"); });
    }
    void OnPointerDown(const engine::Pointer&) override { Flow().OnClicked(); }

protected:
    virtual void SetData(Page& page) = 0;

private:
    // Page has to convert to ResultFlowWidget, or this doesn't compile. Show, Hide and OnClicked
    // are called through that type, whatever the page.
    meta::ResultFlowWidget& Flow() const { return *widget; }

    engine::Ref<Page> widget;
};

// With the active hero.
class MapProgressResultDebugger : public AResultPageDebugger<meta::MapProgressResultWidget> {
public:
    static void Describe(engine::Description<MapProgressResultDebugger>& d);

protected:
    void SetData(meta::MapProgressResultWidget& page) override;

private:
    meta::MapProgressResultWidget::MapProgressData mapProgressData;
    meta::MapProgressResultWidget::HeroRankUpData heroRankUpData;
    bool includeRankUp = false;
};

class ChestResultDebugger : public AResultPageDebugger<meta::ChestResultWidget> {
public:
    static void Describe(engine::Description<ChestResultDebugger>& d);

protected:
    // Passes the authored data on unchanged; nothing is looked up in the player's state.
    void SetData(meta::ChestResultWidget& page) override { page.SetData(chestData); }

private:
    meta::ChestResultWidget::ChestData chestData;
};

class OpponentRewardResultDebugger : public AResultPageDebugger<meta::OpponentRewardResultWidget> {
public:
    static void Describe(engine::Description<OpponentRewardResultDebugger>& d);

protected:
    void SetData(meta::OpponentRewardResultWidget& page) override;

private:
    // Not owned, and null until one is assigned.
    const player::OpponentRewardDetailsDefinition* definition = nullptr;
    cheats::DummyRewardCreator::RewardConfig rewardConfig;
};

}
