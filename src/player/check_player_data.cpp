#include "player/check_player_data.h"

#include <algorithm>
#include <set>

#include "engine/text.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::player {

using engine::Format;

namespace {

template<class T> bool Contains(const std::vector<const T*>& list, const T* item) {
    return std::ranges::find(list, item) != list.end();
}

class Check {
public:
    Check(const GameDatabase& database, std::vector<std::string>& faults) : database(database), faults(faults) {}

    void Run() {
        Expect(database.userSetup && Contains(database.characterDatabase.characters, database.userSetup->startHero),
               database, "userSetup needs one of the characters as its startHero");
        for (const RewardDefinition* reward : database.rewardDefinitions) CheckReward(*reward);
        CheckAreas();
        for (const CharacterDefinition* hero : database.characterDatabase.characters) CheckLooks(*hero);
        CheckEmotes();
        for (const PlayerStatDefinition* stat : database.achievementDatabase.playerStats) CheckStatistic(*stat);
    }

private:
    void Expect(bool isMet, const engine::Asset& asset, std::string_view what) {
        const std::string& path = asset.Path().empty() ? database.Path() : asset.Path();
        if (!isMet) faults.push_back(Format("{0}: {1}", path, what));
    }
    // Stored and sent data name it by its id.
    void ExpectOwnId(std::set<int>& ids, const app::ADefinition& definition, std::string_view what) {
        const bool isNew = ids.insert(definition.Id()).second;
        Expect(isNew && definition.Id() >= 0, definition,
               Format("{0} needs an id of its own, not {1}", what, definition.Id()));
    }

    void CheckReward(const RewardDefinition& reward) {
        ExpectOwnId(rewardIds, reward, "a reward");
        Expect(reward.description || !reward.descriptions.empty(), reward, "needs a description");
        if (reward.conditionType == EConditionType::QUEST) {
            Expect(reward.questDetails && reward.durationInSeconds > 0, reward,
                   "a quest needs questDetails and a duration");
        }
        if (reward.conditionType == EConditionType::OPPONENT_REWARD) {
            Expect(reward.opponentRewardDetails, reward, "needs opponentRewardDetails");
        }
        if (reward.conditionType == EConditionType::FRIENDBONUS_REWARD) {
            Expect(reward.friendBonusDetails, reward, "needs friendBonusDetails");
        }
        if (reward.spellpointRewardDetails) {
            Expect(database.spellDatabase.spellCategories.size() >= 4, reward, "spell points need 4 spell categories");
        }
    }

    void CheckAreas() {
        std::set<const AreaDefinition*> seen;
        const AreaDefinition* last = nullptr;
        int mapPoints = 0;
        for (const AreaDefinition* area = database.firstArea; area; last = area, area = area->nextArea) {
            if (!seen.insert(area).second) return Expect(false, *area, "the chain of areas has no end");
            Expect(area->areaIndex == (last ? last->areaIndex + 1 : 0), *area,
                   "areaIndex is 0, 1, 2 ... along the chain");
            ExpectOwnId(areaIds, *area, "an area");
            Expect(!area->stages.empty(), *area, "needs a stage");
            Expect(!area->playableCharacters.empty(), *area, "needs playableCharacters");
            CheckFriendBonusTiers(*area);
            for (const StageDefinition* stage : area->stages) {
                ExpectOwnId(stageIds, *stage, "a stage");
                Expect(stage->mapPoints == mapPoints, *area,
                       Format("stage {0} begins at {1} mapPoints", stage->Id(), mapPoints));
                mapPoints = stage->mapPoints + stage->points;
                for (const MapSlotDefinition* slot : stage->mapSlots) ExpectOwnId(mapSlotIds, *slot, "a map slot");
                for (const RewardDefinition* reward : stage->stageRewards) ExpectKnown(*reward);
            }
            for (const RewardDefinition* reward : area->rewards) ExpectKnown(*reward);
        }
        Expect(last && last->isEndgame, last ? *last : static_cast<const engine::Asset&>(database),
               "the last area is the endgame");
    }
    void CheckFriendBonusTiers(const AreaDefinition& area) {
        std::set<int> scores;
        for (const RewardDefinition* tier : area.GetRewards(EConditionType::FRIENDBONUS_REWARD)) {
            Expect(!tier->friendBonusDetails || scores.insert(tier->friendBonusDetails->minScore).second, area,
                   "each friend bonus needs a minScore of its own");
        }
    }
    void ExpectKnown(const RewardDefinition& reward) {
        Expect(database.GetRewardDefinition(reward.Id()) == &reward, reward,
               Format("reward {0} is not in the database", reward.Id()));
    }

    void CheckLooks(const CharacterDefinition& hero) {
        for (const SkinDefinition* skin : {hero.defaultSkin, hero.bossSkin}) {
            if (skin) ExpectOwnId(skinIds, *skin, "a skin");
        }
        for (const SkinDefinition* skin : hero.skins) ExpectOwnId(skinIds, *skin, "a skin");
        for (const EmoteDefinition* emote : hero.emotes) {  // opponents get only its id
            Expect(Contains(database.emoteDatabase.emotes, emote), hero, "has an emote that is not in the database");
        }
        Expect(hero.defaultEmoteDeck.size() <= 5, hero, "a defaultEmoteDeck has 5 emotes at most");
        for (const EmoteDefinition* emote : hero.defaultEmoteDeck) {
            Expect(std::ranges::count(hero.emotes, emote) == 1, hero,
                   "has emotes in its defaultEmoteDeck that are not its own");
        }
    }

    void CheckEmotes() {
        const auto& emotes = database.emoteDatabase.emotes;
        std::set<int> ids;
        for (const EmoteDefinition* emote : emotes) ExpectOwnId(ids, *emote, "an emote");
        Expect(std::ranges::any_of(emotes, &EmoteDefinition::usedByBots), database, "bots need an emote");
    }

    void CheckStatistic(const PlayerStatDefinition& stat) {
        Expect(database.achievementDatabase.GetDefinition(stat.type) == &stat, stat, "is counted twice");
        Expect(std::ranges::is_sorted(stat.playerMileStones, {}, &PlayerStatMilestoneDefinition::requiredCounter), stat,
               "requiredCounter rises from milestone to milestone");
    }

    const GameDatabase& database;
    std::vector<std::string>& faults;
    std::set<int> rewardIds, areaIds, stageIds, mapSlotIds, skinIds;
};

}

std::vector<std::string> CheckPlayerData() {
    std::vector<std::string> faults;
    auto& assets = engine::The<engine::Assets>();
    for (const std::string& file : assets.List()) {
        if (assets.ReadFile(file).find("\"GameDatabase\"") == std::string::npos) continue;
        const engine::Asset& asset = assets.LoadAny(file.substr(0, file.rfind('.')));
        if (const auto* database = dynamic_cast<const GameDatabase*>(&asset)) Check(*database, faults).Run();
    }
    return faults;
}

}
