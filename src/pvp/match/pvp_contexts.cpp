/*
 * Binds what `PhotonMatchGameModule` binds for the real-time match and also makes match setup call
 * `MatchRpcHandler::ListenIfBound`.
 */
#include "pvp/match/pvp_contexts.h"

#include "core/messaging/bind_signal.h"
#include "match/engine/match_signals.h"
#include "pvp/match/match_rpc_handler.h"
#include "pvp/match/network_modules.h"

namespace quintara::pvp {

void PvPMatchPhotonConfig::Bind(core::ContextBinder& binder) {
    PhotonMatchGameModule().Bind(binder);
    core::BindSignal<match::SetupMatchSignal>(binder, engine::Bind<&MatchRpcHandler::ListenIfBound>());
}

}
