#pragma once

#include "app/services/timer_service.h"
#include "core/messaging/global_context.h"
#include "engine/signal.h"

namespace quintara::app {

// The steps of a player's first start, in their order. They tell the analytics where newcomers are lost.
class LoadingScreenStartAwakeSignal : public engine::Signal<> {};
class DisplayedUserAgreementSignal : public engine::Signal<> {};
class AcceptedUserAgreementSignal : public engine::Signal<> {};
class FirstVersionCheckRequestedSignal : public engine::Signal<> {};
class VersionCheckCompletedSignal : public engine::Signal<> {};
class GameServicesLoginRequestedSignal : public engine::Signal<> {};
class GameServicesLoginFinishedSignal : public engine::Signal<> {};
class RegisterRequestedSignal : public engine::Signal<> {};
class RegisterCompletedSignal : public engine::Signal<> {};

// The first steps are told half a second late, when the analytics have started.
template<class Signal> void DispatchFunnelStepSoon() {
    TimerService::Instance()->AddTimer([] { core::GlobalContext::GetSignal<Signal>().Dispatch(); }, 0.5f);
}

}
