/*
 * Keeps a button in step with two conditions: the community feature is unlocked and the KTplay
 * service is ready. Nothing is cached, so signals, the first setup and clicks each ask the
 * services again. While either condition fails, the label and the toast give the same reason.
 */
#include "meta/world/widgets/ktplay_button.h"

#include "core/messaging/global_context.h"
#include "platform/ktplay_service.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using platform::KTplayService;

static bool IsCommunityUnlocked() {
    return GetService<app::FeatureService>()->HasStatus(app::EFeatures::COMMUNITY, app::EFeatureStatus::UNLOCKED);
}

// Meant for when the button is unavailable. A locked feature takes precedence: if the service
// isn't ready either, the player still reads how to unlock the community.
static ui::LocalizedText WhyCommunityIsClosed() {
    return ui::LocalizedText(IsCommunityUnlocked() ? "label_ktPlayNotAvailable" : "label_communityUnlockDesc");
}

void KtPlayButton::Describe(engine::Description<KtPlayButton>& d) {
    using D = KtPlayButton;
    d.Base<AWidget>().Fields<&D::animator, &D::button, &D::notAvailableText>();
}

void KtPlayButton::InitializeWidget() {
    const auto onServiceChanged = engine::Bind<&KtPlayButton::OnServiceChanged>(this);
    GetSignal<platform::KTplayAvailabilityChangedSignal>().AddListener(onServiceChanged);
    GetSignal<platform::KTplayLoginStatusChangedSignal>().AddListener(onServiceChanged);
    GetSignal<platform::KTplayActivityStatusChangedSignal>().AddListener(onServiceChanged);
    GetSignal<app::FeatureStatusChangedSignal>().AddListener(engine::Bind<&KtPlayButton::OnFeatureStatusChanged>(this));
    button->OnClick.Add(engine::Bind<&KtPlayButton::OnClicked>(this));
    // The signals report only later changes, so the initial state has to be read here.
    UpdateButton();
}

bool KtPlayButton::IsKtPlayAvailable() const {
    return IsCommunityUnlocked() && GetService<KTplayService>()->IsReadyToUse();
}

void KtPlayButton::UpdateButton() {
    const bool isAvailable = IsKtPlayAvailable();
    animator->SetBool("IsAvailable", isAvailable);
    // Tied to availability, so that a closed community never announces activity, whatever the
    // service reports.
    animator->SetBool("HasNewActivity", isAvailable && GetService<KTplayService>()->HasNewActivity());
    if (!isAvailable) notAvailableText->SetText(WhyCommunityIsClosed());
}

void KtPlayButton::OnClicked() {
    // Checked again at the click instead of relying on what the button last displayed.
    if (IsKtPlayAvailable())
        GetService<KTplayService>()->Show();
    else
        GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(WhyCommunityIsClosed()));
}

}
