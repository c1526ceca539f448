/*
 * Puts the name of the purchased package on the shop intro, if its template has a text for it.
 */
#include "meta/rewards/intros/shop_reward_intro.h"

namespace quintara::meta {

void ShopRewardIntro::Describe(engine::Description<ShopRewardIntro>& d) {
    d.Base<SimpleRewardIntro>().OptionalFields<&ShopRewardIntro::packageNameTxt>();
}

void ShopRewardIntro::Setup(ui::SharedText packageTitle) {
    if (packageNameTxt) packageNameTxt->SetText(std::move(packageTitle));
}

}
