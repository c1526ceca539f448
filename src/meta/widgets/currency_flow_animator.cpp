/*
 * Lets particles fly between a position and a currency widget when an amount changes, and ties the
 * counting of the shown number to them. Animate opens a flow, which holds a pooled animator, the
 * version given by the widget and a binding that sorts the particles relative to the foreground
 * dialog. The callbacks of the particles find their flow by that version, and EndFlow applies the
 * amount and returns the animator to the pool.
 */
#include "meta/widgets/currency_flow_animator.h"

#include <algorithm>
#include <cmath>

#include "meta/widgets/currency_widget.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

// Gives null if the dialog service is not bound or has no controller. BeginFlow then uses the
// sorting of the prefab.
static ui::ADialog* FindForegroundDialog() {
    const auto& services = core::GlobalContext::Services();
    if (!services.HasBinding<ui::DialogControllerService>()) return nullptr;
    const ui::DialogController* const controller = services.Get<ui::DialogControllerService>()->Controller();
    return controller ? controller->GetForegroundDialog() : nullptr;
}

CurrencyFlowAnimator::DialogBinding::DialogBinding(ParticleAttractorAnimator& animator, int sortingOffset)
    : animator(&animator),
      sortingOffset(sortingOffset) {}

void CurrencyFlowAnimator::DialogBinding::BindToDialog(ui::ADialog& newDialog) {
    // Leaves no listener behind on a previous dialog.
    UnbindFromDialog();
    dialog = &newDialog;
    // Applied by hand, since the event only reports later changes.
    OnSortingChanged(dialog->GetSorting());
    dialog->Events().OnSortingChanged.Add(engine::Bind<&DialogBinding::OnSortingChanged>(this));
}

void CurrencyFlowAnimator::DialogBinding::UnbindFromDialog() {
    if (dialog) dialog->Events().OnSortingChanged.Remove(engine::Bind<&DialogBinding::OnSortingChanged>(this));
    dialog = nullptr;
}

void CurrencyFlowAnimator::DialogBinding::OnSortingChanged(engine::Sorting sorting) {
    // Keeps the dialog's layer and shifts the order: order 100 with an offset of 5 gives 105.
    if (animator) animator->SetSorting({sorting.layer, sorting.order + sortingOffset});
}

void CurrencyFlowAnimator::Describe(engine::Description<CurrencyFlowAnimator>& d) {
    using D = CurrencyFlowAnimator;
    d.Base<Component>()
        .Fields<&D::particleCountCurve, &D::sortingOffset, &D::currencyWidget, &D::particleAnimatorPrefab,
                &D::currencyAnchor, &D::arriveAudioProvider, &D::spawnAudioProvider>();
}

void CurrencyFlowAnimator::OnCreated() {
    animatorPool.emplace(particleAnimatorPrefab, 5);
    animatorPool->parent = &currencyAnchor->Object();
    animatorPool->reparent = false;  // the animators never leave the anchor
    // Comes last, so that the first two animators are already made with the parent set above.
    animatorPool->FillPool(2);
}

void CurrencyFlowAnimator::OnDisabled() {
    if (!IsLeaving()) Stop();
}

int CurrencyFlowAnimator::GetParticleCount(int deltaAmount) const {
    // Rounds to the nearest whole number, by default with halves going to the even one: 2.5 gives
    // 2, and 3.5 gives 4.
    return static_cast<int>(std::lrint(particleCountCurve.Evaluate(static_cast<float>(deltaAmount))));
}

void CurrencyFlowAnimator::Animate(const CurrencyAnimationEntry& data, engine::Vector2 position, float lerpDuration) {
    if (!IsActiveAndEnabled()) return currencyWidget->SetAmount(data.newAmount);

    const Flow& flow = BeginFlow(data.newAmount, lerpDuration);
    // The callbacks copy the version instead of using `flow`, as that refers to an element of
    // `flows` which EndFlow erases.
    const int version = flow.version;
    const bool isGain = data.deltaAmount >= 0;
    const auto count = [=, this] { currencyWidget->AnimateAnnouncedAmount(version, data.newAmount, lerpDuration); };
    const auto arrive = [=, this] {
        count();
        // The number is still updated on an inactive component; only the bump and the sound are
        // left out.
        if (!IsActiveAndEnabled()) return;
        if (isGain) currencyWidget->Bump();
        if (arriveAudioProvider) ui::PlayAny(arriveAudioProvider);
    };
    // Spending counts as soon as the particles set off, a gain only when they arrive. A change of
    // 0 is treated as a gain.
    if (!isGain) count();
    // A gain starts at `position` and has the anchor as its moving target, while spending starts
    // at the anchor and goes to `position`.
    flow.animator->AnimateParticles({.spawnPosition = isGain ? position : currencyAnchor->Position(),
                                     .targetPosition = position,
                                     .particleCount = GetParticleCount(data.deltaAmount),
                                     .reachedTargetCallback = engine::Bind(this, arrive),
                                     .finishedCallback = engine::Bind(this, [=, this] { EndFlow(version); }),
                                     .movingTarget = isGain ? currencyAnchor : nullptr});
    if (spawnAudioProvider) ui::PlayAny(spawnAudioProvider);
}

CurrencyFlowAnimator::Flow& CurrencyFlowAnimator::BeginFlow(int newAmount, float lerpDuration) {
    const engine::Ref<ParticleAttractorAnimator> animator = animatorPool->Get();
    if (const player::CurrencyDefinition* const currency = currencyWidget->Currency()) {
        animator->Renderer().SetSprite(currency->smallIcon);
        animator->Renderer().SetMaterial(currency->particleMaterial);
    }
    auto binding = std::make_unique<DialogBinding>(*animator, sortingOffset);
    // A pooled animator may still have the sorting of its last use, so it is set in both branches.
    if (ui::ADialog* const dialog = FindForegroundDialog())
        binding->BindToDialog(*dialog);
    else
        animator->SetSorting(particleAnimatorPrefab->Renderer().GetSorting());
    // The amount and duration are kept so that EndFlow can apply them even if no particle has
    // arrived.
    flows.push_back({currencyWidget->AnnounceAmount(), newAmount, lerpDuration, animator, std::move(binding)});
    return flows.back();
}

void CurrencyFlowAnimator::EndFlow(int version) {
    const auto found = std::ranges::find(flows, version, &Flow::version);
    // Happens when Stop has already ended the flow before its finished callback comes.
    if (found == flows.end()) return;
    const Flow flow = std::move(*found);
    // Removed before the calls below, so that a nested EndFlow for the same version finds nothing
    // and the animator is pooled once.
    flows.erase(found);
    currencyWidget->AnimateAnnouncedAmount(version, flow.newAmount, flow.lerpDuration);
    if (!flow.animator) return;
    flow.animator->Stop();
    animatorPool->Pool(flow.animator);
}

void CurrencyFlowAnimator::Stop() {
    while (!flows.empty()) EndFlow(flows.front().version);
}

}
