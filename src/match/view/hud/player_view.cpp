/*
 * When a player component starts, it asks its subclass for the local player or the opponent and
 * hands that pointer once to the views below it. Views added later get no player from here.
 */
#include "match/view/hud/player_view.h"

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "match/players/player_model.h"

namespace quintara::match {

void APlayerComponent::OnStarted() {
    QuintaraPlayer* const player = GetPlayer();
    for (IPlayerView* view : Object().GetAllBelow<IPlayerView>()) view->SetPlayer(player);
}

QuintaraPlayer* LocalPlayerComponent::GetPlayer() const {
    return core::GlobalContext::GetService<PlayerService>()->GetLocalPlayer();
}

QuintaraPlayer* OpponentPlayerComponent::GetPlayer() const {
    return core::GlobalContext::GetService<PlayerService>()->GetOpponentOfLocalPlayer();
}

}
