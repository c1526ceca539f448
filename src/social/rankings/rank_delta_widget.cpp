/*
 * Shows a change of rank as an icon that is shifted and can slide. `SetRankDelta` stores the delta
 * that `Animate` later takes its direction from, so `Animate` moves nothing while the delta is 0.
 */
#include "social/rankings/rank_delta_widget.h"

#include "engine/scene_object.h"

namespace quintara::social {

void RankDeltaWidget::Describe(engine::Description<RankDeltaWidget>& d) {
    using D = RankDeltaWidget;
    d.Base<Component>().OptionalFields<&D::rankChangeIcon>().Fields<&D::rankIcons, &D::offset, &D::hideUnchanged>();
}

void RankDeltaWidget::SetRankDelta(int newDelta, bool animate) {
    delta = newDelta;
    if (!rankChangeIcon) return;
    tweener.Kill();
    rankChangeIcon->Object().SetActive(delta != 0 || !hideUnchanged);
    // Deltas -1, 0 and 1 become the indices 0, 1 and 2; `at` throws if there is no such sprite.
    rankChangeIcon->SetSprite(rankIcons.at(static_cast<std::size_t>(delta + 1)));
    rankChangeIcon->GetTransform().SetLocalPosition(engine::Vector3(offset * static_cast<float>(-delta)));
    if (animate) Animate(1, 1);
}

void RankDeltaWidget::Animate(float duration, int loops) {
    tweener.Complete();
    if (delta == 0 || !rankChangeIcon) return;
    const engine::Vector2 start = offset * static_cast<float>(delta);
    // With an offset of 25, delta -1 slides from -25 to 12.5 and delta 1 from 25 to -12.5.
    const engine::Vector2 end{start.x, start.y * -0.5f};
    const auto move = [transform = &rankChangeIcon->GetTransform()](engine::Vector2 position) {
        transform->SetLocalPosition(engine::Vector3(position));
    };
    tweener.Start(start, end, duration, engine::Callback<engine::Vector2>(rankChangeIcon->GetLife(), move),
                  {.loops = loops});
}

}
