/*
 * Supplies tests of backend answers with a player's world that knows the ids used in those
 * answers. The constructor binds further services and the chat model, then fills the definition
 * database of the base. UserRecord gives the matching answer for the player, whose numbers are
 * resolved through that database, so ids in the two places have to agree.
 */
#pragma once

#include "backend/shared/reward_records.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_reward_service.h"
#include "player/player_world.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"
#include "player/shared/match_categories.h"
#include "social/chat/chat_model.h"

namespace quintara::backend {

// The player's world with the area 1, its stage 2 with the map slots 11 and 12, the quest 21 and the chest 22.
class AnswerWorld : public player::PlayerWorld {
public:
    AnswerWorld() {
        BindService(std::make_shared<match::SpellRewardService>());
        BindService(std::make_shared<player::EmoteService>());
        core::GlobalContext::Models().Bind<social::IChatModel>(std::make_shared<social::ChatModel>());
        // Definitions from MakeDefinition belong to the assets, so keeping bare pointers to them
        // here is enough.
        categories.matchCategoryDefinitions = {&MakeDefinition<player::MatchCategoryDefinition>(1)};
        // These two databases are members of this class, and the one from the base merely points
        // to them.
        database.matchCategoryDatabase = &categories;
        database.clanIconDatabase = &clanIcons;
        auto& stage = MakeDefinition<player::StageDefinition>(2);
        stage.mapSlots = {&MakeDefinition<player::MapSlotDefinition>(11),
                          &MakeDefinition<player::MapSlotDefinition>(12)};
        auto& area = MakeDefinition<player::AreaDefinition>(1);
        area.stages = {&stage};
        database.firstArea = &area;
        auto& quest = MakeDefinition<player::RewardDefinition>(21);
        // Marks 21 as a quest; the chest 22 keeps the default condition.
        quest.conditionType = player::EConditionType::QUEST;
        database.rewardDefinitions = {&quest, &MakeDefinition<player::RewardDefinition>(22)};
    }

    // Owns the hero 7, and has the quest on the slot "a".
    static BackendUser UserRecord(int softCurrency = 0) {
        // The amount is a parameter so that tests can tell by the player's currency which of
        // several records was applied. The slot "a" refers to the map slot 11 and the quest 21,
        // while the slot 12 of the same stage has no entry.
        return {
            .id = "id",
            .tag = "ME",
            .softCurrency = softCurrency,
            .areaDefinitionId = 1,
            .stageDefinitionId = 2,
            .heroList = {{.id = "h7", .heroDefinitionId = 7, .level = 1, .spellTree = {.spellTreeDefinitionId = 9}}},
            .mapSlotList = {{"a", 11, {21, 1}}}};
    }

private:
    player::MatchCategoryDatabase categories;
    player::ClanIconDatabase clanIcons;
};

}
