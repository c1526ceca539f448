#pragma once

#include <vector>

#include "meta/rewards/intros/reward_intros.h"

namespace quintara::meta {

// An intro whose parts change their pictures while it plays, together with the runes around them.
class EmoteRewardIntro : public SimpleRewardIntro {
public:
    static void Describe(engine::Description<EmoteRewardIntro>& d);

protected:
    void InitializeWidget() override;

private:
    struct Part {
        static void Describe(engine::Description<Part>& d);

        engine::Ref<engine::SceneObject> container;  // shows one of its children at a time
        int lastAnimatedGraphic = -1;
    };

    void Event_ExchangeGraphic();

    std::vector<Part> parts;
    int minShownRunes = 1, maxShownRunes = 3;
    std::vector<engine::Ref<engine::SceneObject>> runes;
};

}
