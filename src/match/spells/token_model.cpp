/*
 * Keeps the shared list of tokens up to date through signals and, on every match tick, shortens
 * the lives of those that have a lifetime. BindTokens creates one model, gives it to the service
 * for queries and captures it in the signal handlers that change it. When a token's time is up, it
 * is logged, taken off the list and then announced for destruction, unless its owner's current
 * chain still holds it.
 */
#include "match/spells/token_model.h"

#include <algorithm>

#include "core/messaging/bind_signal.h"
#include "core/pools/list_pool.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_signals.h"
#include "match/records/match_logger.h"
#include "match/spells/spell_bindings.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_effect.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Compares addresses without reading the token, so it can also be asked about one that has already
// left the list.
bool TokenService::IsTokenAlive(const TokenEntryAttachment* token) const {
    return std::ranges::find(model->tokens, token) != model->tokens.end();
}

int TokenService::GetTokenCount(const QuintaraPlayer* gridOwner, const TokenDefinition* definition) const {
    return static_cast<int>(std::ranges::count_if(model->tokens, [&](const TokenEntryAttachment* token) {
        return token->Owner() == gridOwner && (!definition || token->Definition() == definition);
    }));
}

// Walks the attachments of the grid instead of the model's list, and asks HasLifeTime() without
// regard to the model's update switch.
int TokenService::GetTimedTokenCount(const GameGrid& grid) const {
    return static_cast<int>(std::ranges::count_if(GetSpecificAttachments<TokenEntryAttachment>(grid),
                                                  [](const auto* token) { return token->HasLifeTime(); }));
}

// While a token is part of its owner's current chain, it doesn't time out.
static bool IsLocked(const TokenEntryAttachment& token) {
    const auto& input = GetModel<MatchPlayerInputModel>()->GetPlayerInputState(token.Owner());
    return input.CurrentSpellChain().ContainsEntry(token.Entry());
}

// The token leaves the list before the signal goes out, so listeners already find it gone. A later
// UnregisterTokenSignal for it then has nothing to erase.
static void TimeOut(TokenModel& model, TokenEntryAttachment* token) {
    constexpr auto source = EDestructionSources::Timeout;
    GetService<MatchLogger>()->Log(DestroyTokenEvent(source, token->Entry()->Coordinates()), token->Owner());
    std::erase(model.tokens, token);
    GetSignal<DestroyGridEntrySignal>().Dispatch(token->Entry(), {source, token->Owner(), token->ManaType()});
}

static void UpdateTokens(TokenModel& model) {
    if (!model.UpdateTokens() || model.tokens.empty()) return;
    const int tick = GetModel<MatchStateModel>()->currentTick;
    // TimeOut erases from model.tokens, which would invalidate the iterators of a loop over that
    // list, so the loop runs over a copy.
    const core::PooledList<TokenEntryAttachment*> tokens(model.tokens);
    for (TokenEntryAttachment* token : tokens) {
        if (!token->UpdateLifeTime() || !token->Entry()) continue;
        // The tick of creation doesn't count. Created in tick 10 with 3 ticks left, a token still
        // has 3 after that tick, 2 after tick 11, and times out in tick 13.
        if (token->Entry()->CreationTick() < tick) --token->RemainingLifeTimeTicks;
        // A locked token goes on counting below zero, hence <= and not ==; it times out in the
        // first update that finds it unlocked.
        if (token->RemainingLifeTimeTicks <= 0 && !IsLocked(*token)) TimeOut(model, token);
    }
}

static void SetTokenUpdateEnabled(TokenModel& model, const engine::Living& anchor, bool isEnabled) {
    // Another anchor may still keep updates off, so the effective value is compared and listeners
    // hear of real changes only.
    const bool before = model.UpdateTokens();
    model.updateTokens.SetValue(anchor, isEnabled);
    if (model.UpdateTokens() != before) GetSignal<TokenUpdateChangedSignal>().Dispatch();
}

static void CleanupAllTokens(const TokenModel& model) {
    // The copy keeps this loop valid even if detaching an effect makes tokens leave the model.
    for (const TokenEntryAttachment* token : std::vector(model.tokens)) {
        if (token->TokenEffect()) token->TokenEffect()->Detach(true);
    }
}

void BindTokens(core::ContextBinder& binder) {
    const auto model = std::make_shared<TokenModel>();
    binder.BindModel(model);
    binder.BindService(std::make_shared<TokenService>(model));
    core::BindSignal<RegisterTokenSignal>(binder,
                                          [model](TokenEntryAttachment* token) { model->tokens.push_back(token); });
    core::BindSignal<UnregisterTokenSignal>(binder,
                                            [model](TokenEntryAttachment* token) { std::erase(model->tokens, token); });
    core::BindSignal<SetTokenUpdateEnabledSignal>(binder, [model](const engine::Living& anchor, bool isEnabled) {
        SetTokenUpdateEnabled(*model, anchor, isEnabled);
    });
    core::BindSignal<ResetTokenTimerSignal>(binder, [](TokenEntryAttachment* token) { token->ResetTimer(); });
    core::BindSignal<MatchTickSignal>(binder, [model] { UpdateTokens(*model); });
    core::BindSignal<MatchQuitSignal>(binder, [model] { CleanupAllTokens(*model); });
}

bool TokenDefinition::HasMeta(EEffectMetaInformation required) const {
    return std::ranges::find(metaInformation, required) != metaInformation.end();
}

}
