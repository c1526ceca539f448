#include "meta/widgets/reward_intro.h"

#include "engine/transform.h"

namespace quintara::meta {

void RewardIntro::Describe(engine::Description<RewardIntro>& d) { d.Base<AWidget>(); }

void RewardIntro::PlayIntro(engine::Callback<> callback) {
    finishedCallback = std::move(callback);
    Play();
}

void RewardIntro::OnFinished() {
    GetTransform().SetLocalScale({});
    const engine::Callback<> callback = finishedCallback;  // a copy, as the call may play the intro again
    callback();
}

}
