/*
 * Registers the bot definitions with the engine in a single call; a new definition class must join
 * this list.
 */
#include "match/bots/classes.h"

#include "match/bots/bot_definitions.h"
#include "match/bots/bot_reaction.h"

namespace quintara::match {

void RegisterBotClasses() {
    engine::Classes::Register<BotDatabase, BotDeckOptionsDefinition, BotDefinition, BotHandicapDefinition,
                              BotReactionDefinition, BotSpellDefinition, BotTokenDefinition, BotTrickDefinition>();
}

}
