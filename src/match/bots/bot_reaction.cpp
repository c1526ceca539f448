#include "match/bots/bot_reaction.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/bots/bot_logic_service.h"
#include "match/grid/grid_services.h"
#include "player/match_profiles.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

template<class T> static bool IsWithin(T value, const std::array<T, 2>& range) {
    return value >= range[0] && value <= range[1];
}

// Whether the grid has a matching card for each pattern. A spell card counts only if it can be chained with a
// neighbour.
static bool IsGridValid(const GameGrid& grid, const BotTokenDefinition* tokens, const BotSpellDefinition* spells) {
    const auto isToken = [&](const GridEntry* entry) {
        const auto* token = entry->Attachment()->As<TokenEntryAttachment>();
        return token && tokens->Matches(*token->Definition());
    };
    const auto isSpell = [&](GridEntry* entry) {
        const auto* card = entry->Attachment()->As<SpellEntryAttachment>();
        return card && spells->Matches(*card->Spell()) && GetService<GridService>()->HasSpellMatch(grid, entry);
    };
    return (!tokens || std::ranges::any_of(grid.GetEntries(), isToken)) &&
           (!spells || std::ranges::any_of(grid.GetEntries(), isSpell));
}

bool BotReactionDefinition::IsValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const {
    const auto* profile = dynamic_cast<const player::BotPlayerProfile*>(&bot.PlayerProfile());
    if (profile && minElo >= 1 && profile->elo < minElo) return false;
    if (!isReactionEnabled || !IsWithin(bot.Level(), level)) return false;
    const float health = static_cast<float>(bot.Hitpoints()) / static_cast<float>(std::max(bot.MaxHitpoints(), 1));
    if (!IsWithin(health, hitpoints)) return false;
    const auto grids = GetModel<GridModel>();
    const GameGrid& botGrid = *grids->GetGrid(&bot);
    return IsWithin(botGrid.GetEntryCount(), scrollCount) && IsOpponentCastValid(bot, opponent) &&
           IsGridValid(botGrid, botGridTokens, botGridSpells) &&
           IsGridValid(*grids->GetGrid(&opponent), opponentGridTokens, opponentGridSpells);
}

bool BotReactionDefinition::IsOpponentCastValid(const QuintaraPlayer& bot, const QuintaraPlayer& opponent) const {
    if (!opponentCast) return true;
    const auto logic = GetService<BotLogicService>();
    if (opponentCast->isPotentiallyDeadly) return logic->GetCastValue(&opponent, opponentCast) >= bot.Hitpoints();
    return logic->GetCastPower(&opponent, opponentCast, 0, -1, BotLogicService::Measure::CastPower) > 0;
}

void BotReactionDefinition::Describe(engine::Description<BotReactionDefinition>& d) {
    using D = BotReactionDefinition;
    d.Base<ADefinition>()
        .Field<&D::info>("Info")
        .Field<&D::isReactionEnabled>("IsReactionEnabled")
        .Fields<&D::exclusiveSpellControl>()
        .Field<&D::priority>("Priority")
        .Field<&D::claimsPriority>("ClaimsPriority")
        .Field<&D::followUpCount>("FollowUpCount")
        .Field<&D::scrollCount>("ScrollCount")
        .Field<&D::hitpoints>("Hitpoints")
        .Field<&D::level>("Level")
        .Field<&D::minElo>("MinElo")
        .Field<&D::canOverlapActiveCast>("CanOverlapActiveCast")
        .Field<&D::opponentCast>("OpponentCast")
        .Field<&D::botGridSpells>("BotGridSpells")
        .Field<&D::opponentGridSpells>("OpponentGridSpells")
        .Field<&D::botGridTokens>("BotGridTokens")
        .Field<&D::opponentGridTokens>("OpponentGridTokens")
        .Field<&D::spells>("Spells")
        .Field<&D::illegalMatchBotSpellDefinition>("IllegalMatchBotSpellDefinition")
        .Field<&D::castStrategy>("CastStrategy")
        .Fields<&D::castStrategyNegativeTolerance, &D::castStrategyPositiveTolerance, &D::maxActiveSpellTicks,
                &D::doConsiderReactionTime, &D::behaviorCastSpeed, &D::behaviorExecutionSpeed, &D::requireDeadly>()
        .Field<&D::followupReactions>("FollowupReactions");
}

}
