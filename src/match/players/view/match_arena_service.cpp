/*
 * Describes the data of an arena to the engine, remembers the definition of the arena that was
 * announced last, and answers where a player stands.
 */
#include "match/players/view/match_arena_service.h"

#include "core/messaging/global_context.h"
#include "ui/contracts/audio_definitions.h"

namespace quintara::match {

void ArenaDefinition::Describe(engine::Description<ArenaDefinition>& d) {
    using D = ArenaDefinition;
    // The strings name the fields for the engine, separately from the C++ members they are bound
    // to.
    d.Base<ADefinition>()
        .Field<&D::arenaName>("arenaName")
        .Field<&D::arenaIndex>("arenaIndex")
        .Field<&D::backgroundAudioProvider>("backgroundAudioProvider")
        .Field<&D::backgroundNoise>("backgroundNoise")
        .Field<&D::wonAudioProvider>("wonAudioProvider")
        .Field<&D::lostAudioProvider>("lostAudioProvider")
        .Field<&D::requiresPerspectiveCamera>("requiresPerspectiveCamera")
        .Field<&D::prefab>("prefab")
        .Field<&D::defeatEffect>("defeatEffect");
}

MatchArenaService::MatchArenaService(engine::Ref<match::ArenaProjector> projector) : projector(std::move(projector)) {
    // Only the address is kept, so the definition must outlive its use here; a later signal
    // replaces it.
    core::GlobalContext::GetSignal<ArenaCreatedSignal>().AddListener(
        engine::Bind(this, [this](const match::ArenaDefinition& arena) { definition = &arena; }));
}

engine::Vector3 MatchArenaService::GetPlayerPosition(const QuintaraPlayer* player) const {
    return GetCharacterProjector(player).GetTransform().Position();
}

}
