/*
 * Binds a card to one token at a time. SetToken fills the images and attaches the event views,
 * OnFrame moves the timer while a token is set, and EndToken detaches the views and forgets the
 * token. EndToken has to run before the next SetToken, because it is what clears the old views.
 */
#include "match/view/grid/token_card_visualizer.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_types.h"
#include "match/players/quintara_player.h"
#include "match/spells/token_match_definition.h"
#include "match/spells/token_model.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

void TokenCardVisualizer::Describe(engine::Description<TokenCardVisualizer>& d) {
    using D = TokenCardVisualizer;
    d.Base<Component>()
        .Fields<&D::icon, &D::timer, &D::visualsContainer, &D::rim, &D::helpfulColor, &D::harmfulColor>();
}

void TokenCardVisualizer::SetToken(TokenEntryAttachment& newToken) {
    token = &newToken;
    const TokenDefinition& definition = *token->Definition();
    icon->SetSprite(definition.icon);
    rim->SetColor(definition.HasMeta(EEffectMetaInformation::Debuff) ? harmfulColor : helpfulColor);
    timer->Object().SetActive(definition.lifeTime != ETokenLifeTimes::None);
    timer->SetFillAmount(0);
    const TokenMatchDefinition& match = *definition.matchDefinition;
    // The two sides of the match can have different effects for the same token. A null config
    // gives the card no event views.
    const auto* config = token->Owner()->IsLocalPlayer() ? match.localPlayerEventConfig : match.opponentEventConfig;
    if (config) eventViews = MakeTokenEventViews(*config, *visualsContainer);
    for (const auto& view : eventViews) view->AttachTo(*token);
}

void TokenCardVisualizer::EndToken(EDestructionSources source) {
    for (const auto& view : eventViews) {
        // Passed on by hand before Detach, after which the view no longer gets events. A sound
        // that plays out can thus start here and outlast the token.
        if (source == EDestructionSources::Timeout) view->HandleTokenEvent(ETokenEvents::TimeOut);
        view->Detach();
    }
    eventViews.clear();
    token = nullptr;
}

void TokenCardVisualizer::OnFrame() {
    if (!token || !token->UpdateLifeTime()) return timer->SetFillAmount(0);
    // During a pause the timer keeps its last fill instead of being reset.
    if (!IsMatchPaused() && GetModel<TokenModel>()->UpdateTokens()) timer->SetFillAmount(UsedLifetime());
}

// Interpolates between ticks.
float TokenCardVisualizer::UsedLifetime() const {
    const float total = static_cast<float>(token->TotalLifeTimeTicks());
    if (total <= 0) return 0;
    const double sinceTick = engine::The<engine::Clock>().GameTime() - GetModel<MatchStateModel>()->lastTickTimeStamp;
    // The cap makes the timer wait at the end of a tick until the next one comes.
    const float ofTick = std::min(static_cast<float>(sinceTick) / MatchTypes::TICK_TIME, 1.0f);
    // With 10 ticks in total, 7 remaining and half a tick gone, this is (0.5 + 10 - 7) / 10 =
    // 0.35.
    return (ofTick + total - static_cast<float>(token->RemainingLifeTimeTicks)) / total;
}

}
