#pragma once

#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The base of the animations that are played before a reward is shown.
class RewardIntro : public ui::AWidget {
public:
    static void Describe(engine::Description<RewardIntro>& d);

    void PlayIntro(engine::Callback<> callback);
    virtual void Hide() {}
    virtual void Step() {}  // a tap, or the back key

protected:
    virtual void Play() = 0;
    void OnFinished();  // a subclass calls it when its animation has ended; the intro collapses

private:
    engine::Callback<> finishedCallback;
};

}
