#pragma once

#include <memory>
#include <string>

#include "engine/animation/animator.h"
#include "player/shared/player_score.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class SkinDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchor2D;

// One of the world's best players, on the map of the last area. AreaWorldInputController handles the taps on it.
class MapRankedHeroWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapRankedHeroWidget>& d);

    void SetHeroScore(std::shared_ptr<const player::PlayerScore> newScore, int newRank);
    void Show();  // hides the widget if there is no score
    void Hide(bool instant);
    void Clear();  // called before the widget returns to its pool

    static std::string GetShortenedName(const std::string& name);

protected:
    void InitializeWidget() override { Hide(true); }

private:
    const player::SkinDefinition* FindHeroSkin() const;

    engine::Ref<AsyncHeroAnchor2D> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> rankingText, scoreText, nameText;
    engine::Ref<engine::Animator> animator;

    std::shared_ptr<const player::PlayerScore> score;
    int rank = 0;
};

}
