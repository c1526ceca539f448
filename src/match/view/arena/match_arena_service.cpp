/*
 * Remembers the definition of the arena that was created last, by listening to a signal, and finds
 * the position of a player through the projector of his hero.
 */
#include "match/view/arena/match_arena_service.h"

#include "core/messaging/global_context.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

void ArenaDefinition::Describe(engine::Description<ArenaDefinition>& d) {
    using D = ArenaDefinition;
    d.Base<ADefinition>()
        .Fields<&D::arenaName, &D::arenaIndex, &D::backgroundAudioProvider, &D::backgroundNoise, &D::wonAudioProvider,
                &D::lostAudioProvider, &D::requiresPerspectiveCamera, &D::prefab, &D::defeatEffect>();
}

MatchArenaService::MatchArenaService(engine::Ref<match::ArenaProjector> projector) : projector(std::move(projector)) {
    // Only the address is stored, so the definition has to stay loaded while it is used.
    core::GlobalContext::GetSignal<ArenaCreatedSignal>().AddListener(
        engine::Bind(this, [this](const match::ArenaDefinition& arena) { definition = &arena; }));
}

engine::Vector3 MatchArenaService::GetPlayerPosition(const QuintaraPlayer* player) const {
    // Needs a projector, so it must not be called in a match without a screen.
    return GetCharacterProjector(player).GetTransform().Position();
}

}
