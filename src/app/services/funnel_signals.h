#pragma once

#include "app/services/timer_service.h"
#include "core/messaging/global_context.h"
#include "engine/signal.h"

namespace quintara::app {

// The steps of a player's first start, in this order. With them, the analytics show where new players give up.
class LoadingScreenStartAwakeSignal : public engine::Signal<> {};
class DisplayedUserAgreementSignal : public engine::Signal<> {};
class AcceptedUserAgreementSignal : public engine::Signal<> {};
class FirstVersionCheckRequestedSignal : public engine::Signal<> {};
class VersionCheckCompletedSignal : public engine::Signal<> {};
class GameServicesLoginRequestedSignal : public engine::Signal<> {};
class GameServicesLoginFinishedSignal : public engine::Signal<> {};
class RegisterRequestedSignal : public engine::Signal<> {};
class RegisterCompletedSignal : public engine::Signal<> {};

// Delays the first steps by half a second, because the analytics have not started before.
template<class Signal> void DispatchFunnelStepSoon() {
    TimerService::Instance()->AddTimer([] { core::GlobalContext::GetSignal<Signal>().Dispatch(); }, 0.5f);
}

}
