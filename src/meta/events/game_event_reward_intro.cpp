/*
 * Fills the intro of a reward with the look of its event: the factory passes its appearance to the
 * intro, which sets title, subtitle and icon from it.
 */
#include "meta/events/game_event_reward_intro.h"

namespace quintara::meta {

void GameEventRewardIntro::Describe(engine::Description<GameEventRewardIntro>& d) {
    using D = GameEventRewardIntro;
    d.Base<SimpleRewardIntro>().Fields<&D::titleTxt, &D::subtitleTxt, &D::iconWidget>();
}

void GameEventRewardIntro::SetAppearance(const player::EventAppearanceDefinition& appearance) {
    titleTxt->SetText(appearance.title.Create());
    subtitleTxt->SetText(appearance.subtitle.Create());
    iconWidget->SetVisual(appearance, appearance.iconFactory);
}

void GameEventRewardIntroFactory::SetupIntro(RewardIntro& intro) const {
    // An intro of another type throws std::bad_cast.
    dynamic_cast<GameEventRewardIntro&>(intro).SetAppearance(*appearance);
}

}
