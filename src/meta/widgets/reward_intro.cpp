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
    const engine::Callback<> callback = finishedCallback;  // it may play the intro again
    callback();
}

}
