#pragma once

#include "engine/ref.h"

namespace quintara::meta {

class AreaBossWidget;
class AreaWorldWidget;

// Handles the buttons of the map tab.
class MapTabInteractionController : public engine::Living {
public:
    MapTabInteractionController(AreaWorldWidget& areaWorldWidget, AreaBossWidget& areaBossWidget);

    void OnPlayClicked();
    void OnProfileClicked();
    void OnSocialClicked();
    void OnQuintaraTvClicked();
    void OnAchievementsClicked();
    void OnRankingClicked();
    void OnHeroClicked();
    void OnQuestCollectButtonClicked();  // scrolls to the next quest with each click
    void OnBecomeVisible() { questSelectionCounter = 0; }

private:
    engine::Ref<AreaWorldWidget> areaWorldWidget;
    engine::Ref<AreaBossWidget> areaBossWidget;
    std::size_t questSelectionCounter = 0;
};

}
