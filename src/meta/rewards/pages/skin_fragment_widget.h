#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Lets fragments fly into a skin one after the other, never twice in a row on the same path. The animator has the
// states "Idle" and "Spine_Gain", the trigger "AddFragment" and the float "RandomIndex", which selects the path.
class SkinFragmentWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SkinFragmentWidget>& d);

    void AddFragments(int count);
    void Stop();

    engine::Event<> FragmentAddedEvent;
    engine::Event<> AddingFinishedEvent;  // dispatched at once if there is nothing to add

protected:
    void InitializeWidget() override;

private:
    void AddNextFragment();
    void OnFragmentGained();
    void Event_FragmentAdded() { FragmentAddedEvent(); }

    engine::Ref<engine::Animator> animator;
    int addAnimationCount = 4;

    int lastUsedAnimationIndex = -1;
    int remainingFragments = 0;
    bool stopped = false;
};

}
