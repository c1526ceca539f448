/*
 * Turns requests of the match into visual effects and sounds, and gives back one kind of handle
 * for both. `Show` and `Fire` make effects, place them and store them through `Keep` under a new
 * positive id, while `Play` negates the id of the sound. `Stop` tells the two apart by the sign.
 * Each public call runs inside `Guarded`, so a failure is logged and yields `Handle::None`.
 */
#include "match/view/effects/screen_match_stage.h"

#include <algorithm>

#include "core/messaging/game_context.h"
#include "engine/log.h"
#include "match/engine/match_clock_services.h"
#include "match/players/quintara_player.h"
#include "match/spells/spell_cast.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/effects/projectile_effects.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using Handle = IMatchStage::Handle;

namespace {

// Handles of sounds are negative, those of visual effects are positive.
Handle ToHandle(ui::AudioPlayerHandle sound) { return static_cast<Handle>(-sound.id); }

// Catches what derives from `std::exception`, which includes the `std::bad_cast` of a failed cast
// in `Fire`.
template<class F> Handle Guarded(const F& show) {
    try {
        return show();
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception, "MatchStage");
        return Handle::None;
    }
}

engine::SceneObject& AnchorOf(const QuintaraPlayer* player, EHeroAttachmentAnchors anchor) {
    return GetService<MatchArenaService>()->GetCharacterProjector(player).GetAnchor(anchor);
}

}

ui::AudioPlayerHandle PlaySpellSound(const SpellAudioDefinition& audio) {
    if (!audio.audioProvider) return {};
    return GetService<ui::AudioPlayerService>()->PlaySound(audio.audioProvider->GetAudioClip(), audio.repeat);
}

Handle MatchStage::Show(const PrefabVisualizer& visualizer, const SpellCastVO& cast) {
    if (!visualizer.prefab.IsSet()) return Handle::None;
    return Guarded([&] {
        std::vector<ShownEffect> effects;
        const auto show = [&](const QuintaraPlayer* player, engine::SceneObject* anchor) {
            const bool isOther = !player->IsLocalPlayer() && visualizer.nonLocalPrefab.IsSet();
            VisualEffect& effect = VisualEffect::Make(isOther ? visualizer.nonLocalPrefab : visualizer.prefab);
            PlaceAt(effect, anchor, visualizer.parentToCharacter);
            // The handle is taken before the start, because it remembers the current use count. A
            // one-shot without delays can end inside `StartEffect`, and a handle taken afterwards
            // would count as the next use.
            effects.emplace_back(effect);
            effect.StartEffect(visualizer.oneShot);
        };
        const auto showAt = [&](const QuintaraPlayer* player) {
            show(player, &AnchorOf(player, visualizer.heroAnchor));
        };

        using Types = ESpellVisualsTargetTypes;
        const Types type = visualizer.visualsTargetTypes;
        if (type == Types::Arena) show(cast.caster, nullptr);
        // `All` combines the two cases: with two targets it makes three effects, one at the caster
        // and one at each target.
        if (type == Types::Caster || type == Types::All) showAt(cast.caster);
        if (type == Types::Targets || type == Types::All) {
            for (const auto& target : cast.targets) showAt(target.player);
        }
        return Keep(std::move(effects));
    });
}

Handle MatchStage::Fire(const ProjectileVisualizer& visualizer, const QuintaraPlayer* from, const QuintaraPlayer* to,
                        int flyTicks) {
    if (!visualizer.projectilePrefab.IsSet()) return Handle::None;
    return Guarded([&] {
        engine::Vector3 start = AnchorOf(from, visualizer.spawnAnchor).GetTransform().Position();
        engine::Vector3 end = AnchorOf(to, visualizer.targetAnchor).GetTransform().Position();
        // Just the positions are swapped. `spawnAnchor` still belongs to `from` and `targetAnchor`
        // to `to`.
        if (visualizer.invertFlight) std::swap(start, end);
        auto& projectile = dynamic_cast<ProjectileVisualEffect&>(VisualEffect::Make(visualizer.projectilePrefab));
        // Stored before the flight starts, so that the handle belongs to this use.
        const Handle handle = Keep({ShownEffect(projectile)});
        projectile.FireSelf(start, end, GetService<MatchTickService>()->GetTimeTilFutureTick(flyTicks));
        return handle;
    });
}

Handle MatchStage::Play(const SpellAudioDefinition& audio) {
    return Guarded([&] { return ToHandle(PlaySpellSound(audio)); });
}

void MatchStage::Stop(Handle handle) {
    Guarded([&] {
        const int id = static_cast<int>(handle);
        // Handle -7 stops the sound with id 7. The search below then finds nothing, because the
        // ids of effects start at 1.
        if (id < 0) GetService<ui::AudioPlayerService>()->StopSound({-id});
        const auto found = std::ranges::find(shown, id, &Pictures::id);
        if (found == shown.end()) return Handle::None;
        // The entry is taken out before its effects stop, because stopping calls listeners, and
        // one that shows a new effect would change `shown` and invalidate `found`.
        const auto effects = std::move(found->effects);
        shown.erase(found);
        for (const ShownEffect& effect : effects) effect.Stop();
        return Handle::None;
    });
}

Handle MatchStage::Keep(std::vector<ShownEffect> effects) {
    // Ended entries are swept out here and not when they end, so `shown` can hold some until the
    // next effect is kept. An entry without effects, as from a cast without targets, also goes
    // then.
    std::erase_if(shown,
                  [](const Pictures& each) { return std::ranges::none_of(each.effects, &ShownEffect::IsShown); });
    shown.push_back({++lastId, std::move(effects)});
    return static_cast<Handle>(lastId);
}

void MatchStageConfig::Bind(core::ContextBinder& binder) {
    binder.BindService<IMatchStage>(std::make_shared<MatchStage>());
}

}
