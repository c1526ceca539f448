/*
 * Lets a lesson wait for events of the match. Most steps hand a signal and a condition to Await,
 * whose listener sets a flag that AwaitWhilePossible polls once per frame. That poll also gives up
 * after the match has been at rest for a while, so a lesson does not hang on an event that cannot
 * come. The waits for the match start and for a token poll the models directly and have no such
 * limit.
 */
#include "tutorial/match_wait_steps.h"

#include <algorithm>
#include <functional>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "match/bots/bot_model.h"
#include "match/effects/damage.h"
#include "match/effects/projectile_model.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/engine/match_state_model.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_waves.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Routine;
using match::QuintaraPlayer;

// Covers a spell on its whole way: queued, being cast, and still in effect. Checking just one of
// these would report rest between two stages.
static bool IsCastComing(const QuintaraPlayer* player) {
    const auto casts = GetModel<match::MatchCastModel>();
    return casts->IsCastingSpell(player) || casts->HasSpellsInQeue(player) ||
           GetModel<match::ActiveSpellEffectModel>()->HasActiveSpellEffect(player);
}

// True if nothing is running, and no wave, bot or player input can start anything. Scheduled actions don't count: each
// tap makes one, even if there is nothing to cast, and those of the opponent take effect within a second. Only a pause
// delays them, so a paused match is not at rest.
static bool IsMatchAtRest() {
    if (match::IsMatchPaused()) return false;
    if (std::ranges::any_of(GetModel<match::PlayerModel>()->GetPlayers(), IsCastComing)) return false;
    if (!GetModel<match::ProjectileModel>()->GetProjectiles().empty()) return false;
    // Waves that spawn by themselves and bots that aren't paused can change the match at any
    // moment, so either one rules out rest.
    if (GetModel<match::GridWaveModel>()->autoSpawnWaves || !GetModel<match::MatchBotModel>()->botsPaused) return false;
    const auto grids = GetService<match::GridService>();
    // With input blocked the player can't start anything, whatever is on the grid. With input
    // allowed, a single possible match on the local grid is enough to keep the wait alive.
    return !GetModel<match::MatchPlayerInputModel>()->inputAllowed ||
           !grids->HasMatchCount(grids->GetLocalPlayerGrid(), 1);
}

// The condition is taken by value, so the coroutine keeps its own copy along with everything that
// copy captures.
Routine AwaitWhilePossible(std::function<bool()> hasCome) {
    constexpr double mostRest = 2;  // in seconds
    const engine::Clock& clock = engine::The<engine::Clock>();
    double restsSince = clock.GameTime();
    while (!hasCome()) {
        // Activity moves the start of the rest forward. If something last ran at 10.0 s, the wait
        // ends in the first frame after 12.0 s; a projectile still flying at 11.5 s moves that to
        // after 13.5 s. The condition is tested before this, so an event that comes just in time
        // still counts.
        if (!IsMatchAtRest()) restsSince = clock.GameTime();
        if (clock.GameTime() - restsSince > mostRest) {
            core::Logger<"MatchTutorial">().LogInfo("What the tutorial waits for cannot happen any more");
            co_return;
        }
        co_await engine::NextFrame();
    }
}

namespace {

// Being a Living, it can anchor the listener, which ties the listener to the life of the watch.
struct Watch : engine::Living {
    bool hasCome = false;
};

}

// Listens to the signal from now on, until the routine ends.
template<class... A> static Routine Await(engine::Signal<A...>& signal,
                                          std::type_identity_t<std::function<bool(engine::Passed<A>...)>> isAwaited) {
    // Await is no coroutine itself, so the listener is added as soon as a step's Execute is
    // called, not when the returned routine first runs.
    const auto watch = std::make_shared<Watch>();
    // The listener holds only a plain pointer. A shared one would let the signal keep the watch
    // alive after the routine has ended.
    signal.AddListener(engine::Bind(watch.get(), [watch = watch.get(), isAwaited](engine::Passed<A>... news) {
        // The flag is never reset, so an event between two polls is not missed, and later events
        // that don't fit can't undo it.
        if (isAwaited(news...)) watch->hasCome = true;
    }));
    // This condition owns the watch, which therefore lives exactly as long as the routine needs
    // it.
    return AwaitWhilePossible([watch] { return watch->hasCome; });
}

Routine WaitForMatchStartTutorialStep::Execute(TutorialController&) {
    while (!GetModel<match::MatchStateModel>()->isMatchRunning) co_await engine::NextFrame();
}

Routine WaitForNextWaveTutorialStep::Execute(TutorialController&) {
    return Await(GetSignal<match::CardWaveSpawnedSignal>(),
                 [](QuintaraPlayer* player) { return player->IsLocalPlayer(); });
}

Routine WaitForSpellChainLockInTutorialStep::Execute(TutorialController&) {
    return Await(GetSignal<match::LocalPlayerActionRegisteredSignal>(), [](const match::MatchAction& action) {
        // A lock-in alone is not enough, since a tap makes one even with nothing to cast. The
        // action carries only ids, so the chain is fetched from the input state of its player and
        // then checked.
        if (action.action.type != match::EActionTypes::LockIn) return false;
        QuintaraPlayer* const player = GetModel<match::PlayerModel>()->GetPlayer(action.matchPlayerId);
        match::PlayerInputState& input = GetModel<match::MatchPlayerInputModel>()->GetPlayerInputState(player);
        return GetService<match::MatchInputService>()->IsSpellChainValid(
            input.GetPreviewSpellChain(action.actionChainId), true);
    });
}

Routine WaitForPlayerDamagedTutorialStep::Execute(TutorialController&) {
    return Await(GetSignal<match::PlayerReceivedDamageSignal>(),
                 [isLocal = isLocalPlayer](const auto& result) { return result.target->IsLocalPlayer() == isLocal; });
}

Routine WaitForBlockTutorialStep::Execute(TutorialController&) {
    // The target of the damage decides, so isLocalPlayer refers to the one whose shield blocks and
    // not to the attacker.
    return Await(GetSignal<match::SpellBlockedSignal>(), [isLocal = isLocalPlayer](const auto& block) {
        return block.damageVo.target->IsLocalPlayer() == isLocal;
    });
}

Routine WaitForSpellCastTutorialStep::Execute(TutorialController&) {
    return Await(GetSignal<match::SpellCastStartedSignal>(),
                 [isLocal = isLocalPlayer](const auto& cast) { return cast.caster->IsLocalPlayer() == isLocal; });
}

// Polls the state instead of a signal, so a cast already under way fulfils the step at the first
// check.
Routine WaitForCastingTutorialStep::Execute(TutorialController&) {
    return AwaitWhilePossible([] {
        return GetModel<match::MatchCastModel>()->IsCastingSpell(GetService<match::PlayerService>()->GetLocalPlayer());
    });
}

Routine WaitForSpellChainStartTutorialStep::Execute(TutorialController&) {
    return Await(GetSignal<match::SpellChainUpdatedSignal>(),
                 [isLocal = isLocalPlayer](const match::SpellChain& chain, match::EActionTypes action, int) {
                     // The length alone would not do: a chain shortened to one card also has
                     // length 1, but then the action is not a selection.
                     return action == match::EActionTypes::Select && chain.ChainLength() == 1 &&
                            chain.owner->IsLocalPlayer() == isLocal;
                 });
}

// Counts the tokens on the grid in each frame, so one that is already there ends the step at once.
Routine WaitForTokenTutorialStep::Execute(TutorialController&) {
    const auto players = GetService<match::PlayerService>();
    const auto* const player = isLocalPlayer ? players->GetLocalPlayer() : players->GetOpponentOfLocalPlayer();
    const match::GameGrid& grid = *GetModel<match::GridModel>()->GetGrid(player);
    while (GetService<match::GridService>()->GetTokenCount(grid, tokenType) == 0) co_await engine::NextFrame();
}

}
