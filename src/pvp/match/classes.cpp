/*
 * Makes the classes of a PvP match known to the engine in one call: first the game module, the
 * status panel, the service and the context component, then the participant creators.
 */
#include "pvp/match/classes.h"

#include "pvp/match/network_modules.h"
#include "pvp/match/network_status_indicator_panel.h"
#include "pvp/match/participant_creators.h"
#include "pvp/match/pvp_contexts.h"
#include "pvp/match/ui_match_service.h"

namespace quintara::pvp {

void RegisterMatchClasses() {
    engine::Classes::Register<PhotonMatchGameModule, NetworkStatusIndicatorPanelScript, UIMatchService,
                              PvPMatchContextComponent>();
    engine::Classes::Register<AreaBossParticipantCreator, CheatMatchParticipantCreator, EventMatchParticipantCreator,
                              FriendMatchParticipantCreator, TutorialMatchParticipantCreator>();
}

}
