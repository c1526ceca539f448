/*
 * Adds a view below an object for developer accounts only, and leaves the scene unchanged for
 * other players.
 */
#include "cheats/debug/developer_views.h"

#include "core/messaging/global_context.h"
#include "engine/assets.h"
#include "engine/scene_object.h"
#include "player/game_state.h"

namespace quintara::cheats {

bool IsDeveloper() {
    // The binding is checked first, so the account is not read before a game state exists.
    return core::GlobalContext::Models().HasBinding<player::IGameState>() &&
           player::LocalUser().account.accountLevel == player::EAccountLevels::DEVELOPER;
}

void DeveloperViews::Describe(engine::Description<DeveloperViews>& d) {
    d.Base<Component>().Fields<&DeveloperViews::viewTemplate>();
}

void DeveloperViews::OnStarted() {
    if (IsDeveloper()) engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(viewTemplate), &Object());
}

}
