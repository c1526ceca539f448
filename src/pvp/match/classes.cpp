#include "pvp/match/classes.h"

#include "pvp/connection/connection_state.h"
#include "pvp/connection/menu_network_observer.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match/network_modules.h"
#include "pvp/match/network_status_indicator_panel.h"
#include "pvp/match/participant_creators.h"
#include "pvp/match/pvp_contexts.h"
#include "pvp/match/ui_match_service.h"

namespace quintara::pvp {

void RegisterConnectionClasses() {
    engine::Classes::Register<PhotonPluginConfig, PhotonSerializerConfig, PhotonCallbacksConfig, MenuNetworkObserver>();
    engine::Classes::Register<PhotonMatchGameModule, NetworkStatusIndicatorPanelScript, UIMatchService,
                              PvPMatchContextComponent>();
    engine::Classes::Register<AreaBossParticipantCreator, CheatMatchParticipantCreator, EventMatchParticipantCreator,
                              FriendMatchParticipantCreator, TutorialMatchParticipantCreator>();
}

}
