/*
 * Shows the two heroes in the arena and keeps their animation in step with the match.
 * ArenaProjector places the scenery and hands out the projector for a player; each
 * ArenaCharacterProjector then owns one hero and filters the match signals by its owner. Signals
 * about input, lock-ins, casts and active spells change a few state fields, from which
 * UpdateAnimation derives what the animator gets. Hits, heals, victory and defeat act on the hero
 * directly. Setup has to supply the owner and the hero first; without a hero, the animator calls
 * are skipped.
 */
#include "match/view/arena/arena_projector.h"

#include <algorithm>

#include "app/services/timer_service.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/players/player_signals.h"
#include "match/players/quintara_player.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/view/arena/status_effects.h"
#include "match/view/hear.h"
#include "match/view/hud/player_view.h"
#include "player/hero.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

void ArenaCharacterProjector::Describe(engine::Description<ArenaCharacterProjector>& d) {
    using P = ArenaCharacterProjector;
    d.Base<Component>()
        .Fields<&P::heroDefeatHideDelay, &P::defeatEffectSpawnDelay, &P::effectContainer, &P::entrySpawnAnchor,
                &P::activeSpellAnchor, &P::heroAnchor>();
}

// Takes ownership of newHero, which is destroyed by the next Setup or DisposeCharacter. It must
// not be the hero already held, because that one is destroyed before the new one is stored.
void ArenaCharacterProjector::Setup(QuintaraPlayer* player, engine::SceneObject* newHero,
                                    const engine::SceneObject* defeatEffectTemplate) {
    engine::Destroy(defeatEffect.Get());
    defeatEffect = defeatEffectTemplate ? &Instantiate(*defeatEffectTemplate, &heroAnchor->Object()) : nullptr;
    // The effect is created now but stays hidden until ShowDefeatEffect runs after a defeat.
    if (defeatEffect) defeatEffect->SetActive(false);
    DisposeCharacter();
    hero = newHero;
    heroInstance = hero ? hero->Get<MatchCharacter>() : nullptr;
    if (heroInstance) {
        heroInstance->SetSortingLayer("Character", 0);
        heroAnchor->SetHero(heroInstance.Get());
    }
    owner = player;
    // The views are told last, when hero and owner are both in place.
    for (auto* view : Object().GetAllBelow<IPlayerView>(false)) view->SetPlayer(player);
}

void ArenaCharacterProjector::DisposeCharacter() {
    engine::Destroy(hero.Get());
    // The references are cleared at once, so that the null checks elsewhere treat the hero as
    // gone.
    hero = nullptr;
    heroInstance = nullptr;
    if (heroAnchor) heroAnchor->ClearView();
}

// Falls back to effectContainer if there is no hero or the hero lacks this anchor, so callers get
// a place for their effect either way. effectContainer itself must be set.
engine::SceneObject& ArenaCharacterProjector::GetAnchor(EHeroAttachmentAnchors kind) const {
    engine::SceneObject* const anchor = heroInstance ? heroInstance->GetAnchor(kind) : nullptr;
    return anchor ? *anchor : *effectContainer;
}

void ArenaCharacterProjector::OnStarted() {
    using P = ArenaCharacterProjector;
    // Shared by success and failure, as either one ends a lock-in. The limit at 0 matters after an
    // interruption has reset the counter: a late signal would otherwise leave -1, and the next
    // lock-in would only reach 0 and show no casting.
    const auto hasLockedIn = [](P* hero, const SpellChain& chain) {
        if (chain.owner != hero->owner) return;
        hero->runningSpellChainLockIns = std::max(hero->runningSpellChainLockIns - 1, 0);
        hero->UpdateAnimation();
    };
    Hear<SpellChainUpdatedSignal>(this, [](P* hero, const SpellChain& chain, EActionTypes action, int) {
        if (action != EActionTypes::LockIn || chain.owner != hero->owner) return;
        if (!GetService<MatchInputService>()->IsSpellChainValid(chain, true)) return;
        // A counter and not a flag, because lock-ins can overlap: after two starts and one end it
        // is 1, and the hero goes on casting.
        ++hero->runningSpellChainLockIns;
        hero->UpdateAnimation();
    });
    Hear<SpellChainLockedInSignal>(this, hasLockedIn);
    Hear<SpellChainLockInFailedSignal>(this, [=](P* hero, const SpellChain& chain, int) { hasLockedIn(hero, chain); });
    Hear<SpellChainInterruptedSignal>(this, [](P* hero, const QuintaraPlayer* player) {
        if (player != hero->owner) return;
        hero->runningSpellChainLockIns = 0;  // there will be no signals for these chains
        hero->UpdateAnimation();
    });
    Hear<SpellCastStartedSignal>(this, [](P* hero, const SpellCastVO& cast) {
        if (cast.caster == hero->owner) hero->SetCastingRunning(true);
    });
    Hear<SpellCastFinishedSignal>(this, [](P* hero, const SpellCastVO& cast) {
        if (cast.caster == hero->owner) hero->SetCastingRunning(false);
    });
    Hear<PlayerCastQueueUpdatedSignal>(this, [](P* hero, const QuintaraPlayer* player) {
        if (player == hero->owner) hero->hasQueuedSpells = GetModel<MatchCastModel>()->HasSpellsInQeue(player);
    });
    Hear<PlayerGridInputStartedSignal>(this, [](P* hero) { hero->SetInputRunning(true); });
    Hear<PlayerGridInputFinishedSignal>(this, [](P* hero) { hero->SetInputRunning(false); });

    // Builds the handlers for both states; cancelling and timing out end the active spell in the
    // same way.
    const auto setActiveSpell = [](bool isRunning) {
        return [=](P* hero, const ActiveSpell& spell) {
            if (spell.SpellData().caster == hero->owner) hero->SetActiveSpellRunning(isRunning);
        };
    };
    Hear<ActiveSpellEffectSetSignal>(this, setActiveSpell(true));
    Hear<ActiveSpellEffectCanceledSignal>(this, setActiveSpell(false));
    Hear<ActiveSpellEffectTimedOutSignal>(this, setActiveSpell(false));

    Hear<SpellHitReceivedSignal>(this, [](P* hero, bool, const SpellCastVO& cast) {
        // A cast can have several targets; it is enough that the owner is one of them.
        const bool isHit = std::ranges::any_of(cast.targets, [&](const auto& t) { return t.player == hero->owner; });
        if (isHit && hero->heroInstance) hero->heroInstance->Animator().TriggerGetHit();
    });
    Hear<PlayerReceivedHealSignal>(this, [](P* hero, const PlayerHealVO& heal) {
        if (heal.player != hero->owner || !hero->heroInstance) return;
        auto* const status = hero->heroInstance->Object().GetBelow<CharacterStatusEffectVisualizer>();
        if (status) status->ShowBuff();
    });
    Hear<PlayerKilledSignal>(this, [](P* hero, const QuintaraPlayer* player) {
        if (player == hero->owner) hero->OnKilled();
    });
    Hear<MatchFinishedSignal>(this, [](P* hero, const MatchResultVO& result) {
        // The null check isn't redundant: before Setup the owner may be null too, and a match
        // without a winner would then count as won.
        if (!result.winner || result.winner != hero->owner) return;
        hero->isWinnerHero = true;
        if (hero->heroInstance) hero->heroInstance->Animator().TriggerVictory();
    });
    // The signal names no player, so the flag stored at the end of the match tells which projector
    // has to hide its hero.
    Hear<player::HideWinnerHeroSignal>(this, [](P* hero) {
        if (hero->isWinnerHero) hero->heroAnchor->SetVisible(false);
    });
}

void ArenaCharacterProjector::SetCastingRunning(bool isRunning) {
    // Has to be set before UpdateAnimation, which passes it to the animator. If input or another
    // lock-in keeps the hero casting, the flag survives until the update in which casting ends.
    if (!isRunning) showCastFinishAnimation = true;
    if (!isRunning && heroInstance) heroInstance->Animator().TriggerRelease();
    isCastingRunning = isRunning;
    UpdateAnimation();
}

void ArenaCharacterProjector::SetInputRunning(bool isRunning) {
    // The grid input signals carry no player and reach both projectors, so the one for the
    // opponent has to ignore them here.
    if (!owner || !owner->IsLocalPlayer()) return;
    isInputRunning = isRunning;
    UpdateAnimation();
}

void ArenaCharacterProjector::SetActiveSpellRunning(bool isRunning) {
    // An active spell takes over from the cast, so a pending finish animation is dropped.
    if (isRunning) showCastFinishAnimation = false;
    isActiveSpellRunning = isRunning;
    UpdateAnimation();
}

void ArenaCharacterProjector::UpdateAnimation() {
    // An active spell outranks all reasons for casting: with one lock-in running and an active
    // spell, isCasting is false. Without the active spell, any one of the four reasons is enough.
    const bool isCasting = !isActiveSpellRunning &&
                           (isCastingRunning || isInputRunning || hasQueuedSpells || runningSpellChainLockIns > 0);
    if (heroInstance) {
        heroInstance->Animator().SetCasting(isCasting, showCastFinishAnimation);
        heroInstance->Animator().SetActiveSpellRunning(isActiveSpellRunning);
    }
    // Cleared only after the animator has received it, so the finish is requested once and not
    // again by later updates.
    if (!isCasting) showCastFinishAnimation = false;
}

// The defeat animation starts now, while the effect and the hiding of the hero follow after
// separate delays that run independently of each other.
void ArenaCharacterProjector::OnKilled() {
    const auto timers = GetService<app::TimerService>();
    timers->AddTimer(Bind<&ArenaCharacterProjector::ShowDefeatEffect>(this), defeatEffectSpawnDelay);
    timers->AddTimer(Bind<&ArenaCharacterProjector::HideHero>(this), heroDefeatHideDelay);
    if (heroInstance) heroInstance->Animator().TriggerDefeat();
}

// The effect is looked up when the timer fires, since Setup may have replaced or removed it in the
// meantime.
void ArenaCharacterProjector::ShowDefeatEffect() {
    if (defeatEffect) defeatEffect->SetActive(true);
}

void ArenaCharacterProjector::HideHero() {
    // Hides the hero without destroying it; that is left to DisposeCharacter.
    if (hero) hero->SetActive(false);
}

void ArenaProjector::Describe(engine::Description<ArenaProjector>& d) {
    using D = ArenaProjector;
    d.Base<Component>().Fields<&D::localHeroProjector, &D::opponentHeroProjector, &D::arenaAnchor>();
}

void ArenaProjector::SetArena(const engine::SceneObject& arenaTemplate) {
    // Whatever is below the anchor goes first, so a second call replaces the arena instead of
    // stacking another on top.
    toolbox::DestroyChildren(*arenaAnchor);
    engine::Instantiate(arenaTemplate, arenaAnchor.Get(), true).GetTransform().SetLocalScale({1, 1, 1});
}

// The player must not be null, and the projector for that side must have been set in the scene.
ArenaCharacterProjector& ArenaProjector::GetCharacterProjector(const QuintaraPlayer* player) const {
    return *(player->IsLocalPlayer() ? localHeroProjector : opponentHeroProjector);
}

}
