#pragma once

#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The base of the animations that are played before a reward is shown.
class RewardIntro : public ui::AWidget {
public:
    static void Describe(engine::Description<RewardIntro>& d);

    void PlayIntro(engine::Callback<> callback);
    virtual void Hide() {}
    virtual void Step() {}  // called for a tap or the back key

protected:
    virtual void Play() = 0;
    void OnFinished();  // subclasses call it at the end of the animation; hides the intro

private:
    engine::Callback<> finishedCallback;
};

}
