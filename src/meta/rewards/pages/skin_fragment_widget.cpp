/*
 * Plays one animation per fragment in a chain: each time the animator leaves "Spine_Gain", the
 * next fragment is triggered, until none remain or `Stop` breaks the chain.
 */
#include "meta/rewards/pages/skin_fragment_widget.h"

#include "engine/random.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void SkinFragmentWidget::Describe(engine::Description<SkinFragmentWidget>& d) {
    using D = SkinFragmentWidget;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::addAnimationCount>()
        .OptionalFields<&D::FragmentAddedEvent, &D::AddingFinishedEvent>()
        .Call<&D::Event_FragmentAdded>("Event_FragmentAdded");
}

void SkinFragmentWidget::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Spine_Gain",
                              engine::Bind<&SkinFragmentWidget::OnFragmentGained>(this));
}

void SkinFragmentWidget::AddFragments(int count) {
    constexpr float unhurriedCount = 6;  // above this number, the fragments fly faster
    // Twelve fragments play at double speed; three would give 0.5, which is raised to 1.
    animator->SetSpeed(std::max(1.0f, static_cast<float>(count) / unhurriedCount));
    remainingFragments = count;
    stopped = false;
    AddNextFragment();
}

void SkinFragmentWidget::AddNextFragment() {
    if (remainingFragments < 1) return AddingFinishedEvent();
    --remainingFragments;
    int index = 0;
    // With a single path the loop below could never find a different index, so 0 is kept. The
    // initial -1 equals no index, which leaves the first choice free.
    if (addAnimationCount > 1) {
        do index = engine::The<engine::Random>().Int(0, addAnimationCount);
        while (index == lastUsedAnimationIndex);
    }
    lastUsedAnimationIndex = index;
    animator->SetFloat("RandomIndex", static_cast<float>(index));
    animator->SetTrigger("AddFragment");
}

void SkinFragmentWidget::OnFragmentGained() {
    if (!stopped) AddNextFragment();
}

void SkinFragmentWidget::Stop() {
    // Set before `Play`, since leaving "Spine_Gain" calls `OnFragmentGained`, which would
    // otherwise trigger another fragment.
    stopped = true;
    animator->Play("Idle");
}

}
