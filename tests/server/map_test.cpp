/*
 * Plays through the map with real matches and checks what wins, quests and rewards do to an
 * account. Win and CollectAll drive the progress: a win moves the player on and fills map slots,
 * and collecting empties them again. The first tests follow this loop from a new account to the
 * last stage. The later ones write odd states into the stored account, such as ids that no longer
 * exist, and check how the next login repairs them.
 */
#include "backend/shared/rules.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using backend::BackendMapSlot;
using backend::BackendUser;

struct ServerMap : PlayerFixture {
    std::vector<BackendMapSlot> FilledSlots() {
        auto slots = client.User().mapSlotList;
        // Slots without a reward are listed as well, with a null reward.
        std::erase_if(slots, [](const BackendMapSlot& slot) { return slot.mapSlotReward.IsNull(); });
        return slots;
    }

    // Starts the quest directly in the account, without a request. The slot must be filled, as its
    // reward is dereferenced. The progress is keyed by the slot's definition id, while requests
    // use slot.id.
    void SendOnQuest(const BackendMapSlot& slot, std::vector<int> heroes, int seconds) {
        Edit([&](Call& call, Account& account) {
            SlotReward& quest = *account.progress.slots.at(slot.mapSlotDefinitionId);
            quest.assignedHeroes = heroes;
            quest.endsAt = call.now + seconds;
        });
    }

    void CollectAll() {
        for (const BackendMapSlot& slot : FilledSlots()) {
            // A negative timeLeft means that the quest has not been started. With 0 seconds it is
            // over at once and can be collected.
            if (slot.mapSlotReward.timeLeft < 0) SendOnQuest(slot, {StartHero().Id()}, 0);
            client.Send(routes.collectMapReward, {slot.id}).Check();
        }
    }

    int UpgradeAll() {  // gives the number of upgrades
        int upgrades = 0;
        const auto hero = client.User().heroList.at(0);
        for (const auto& spell : hero.spellTree.spellSlots) {
            // Tries each spell once and counts those not refused, so one call raises a spell by
            // one level at most.
            upgrades += !client.Send(routes.upgradeSpell, {hero.id, spell.spellSlotDefinitionId}).IsRefused();
        }
        return upgrades;
    }

    BackendUser Win() {
        const BackendUser user = client.User();
        // When the stage's points are complete, the next match has to be the boss fight.
        const bool isBoss = backend::rules::IsReadyForBoss(*database->GetAreaDefinition(user.areaDefinitionId),
                                                           user.stageDefinitionId, user.stagePoints);
        ++wins;
        return *Play(victory, isBoss ? match::EMatchTypes::BossMatch : match::EMatchTypes::BotMatch).rewards.user;
    }

    int wins = 0;
};

TEST_F(ServerMap, ANewAccountMeetsTheLessonsInOrderAndLeavesTheFirstAreaInAboutTenWins) {
    const auto& stages = database->firstArea->stages;
    const auto onlyReward = [&] {
        const auto slots = FilledSlots();
        EXPECT_EQ(slots.size(), 1u);
        return database->GetRewardDefinition(slots.at(0).mapSlotReward.rewardDefinitionId);
    };
    const BackendUser fresh = client.User();
    EXPECT_EQ(fresh.scoreObject.name, "You");
    EXPECT_EQ(fresh.tutorialProgress, -1);
    ASSERT_EQ(fresh.heroList.size(), 1u);
    for (const auto& spell : fresh.heroList[0].spellTree.spellSlots) EXPECT_EQ(spell.spellPoints, 0);

    for (const int stage : {1, 2}) {
        ASSERT_EQ(Win().stageDefinitionId, stages.at(stage)->Id());
        const player::RewardDefinition& quest = *onlyReward();
        ASSERT_TRUE(quest.questDetails);
        EXPECT_EQ(FilledSlots()[0].mapSlotReward.timeLeft, -1);
        // Even with its whole duration left, the quest can be skipped for free.
        EXPECT_EQ(backend::rules::SkipPrice(quest, quest.durationInSeconds), 0);
        CollectAll();
        // The reward of each of these quests is enough for exactly one upgrade.
        EXPECT_EQ(UpgradeAll(), 1);
    }

    EXPECT_EQ(Counter(client.User(), "SpellsUnlocked"), 0);
    ASSERT_EQ(Win().stageDefinitionId, stages.at(3)->Id());
    EXPECT_FALSE(onlyReward()->questDetails);
    CollectAll();
    EXPECT_EQ(Counter(client.User(), "SpellsUnlocked"), 1);

    int levelUpWin = 0, partyWin = 0, secondHeroWin = 0;
    // The limit of 20 ends the loop if the player never leaves the area.
    while (client.User().areaDefinitionId == database->firstArea->Id() && wins < 20) {
        // Keeps the number of the first win at which the condition holds; 0 means not yet. If it
        // holds at wins 5 and 6, the value stays 5.
        const auto note = [&](int& win, bool isMet) { win = win == 0 && isMet ? wins : win; };
        // Has to come before CollectAll, which empties the slots.
        for (const auto& slot : FilledSlots()) note(partyWin, slot.mapSlotReward.heroSlotList.size() == 2);
        CollectAll();
        UpgradeAll();
        note(levelUpWin, client.User().heroList[0].level >= 2);
        note(secondHeroWin, Counter(client.User(), "HeroUnlocked") == 2);
        Win();
    }
    EXPECT_GT(levelUpWin, 0);
    EXPECT_GT(partyWin, 0);
    EXPECT_GT(secondHeroWin, std::max(levelUpWin, partyWin));
    EXPECT_NEAR(wins, 10, 2);
}

TEST_F(ServerMap, WinsLeadThroughTheWholeWorldWhoseLastStageHasNoEnd) {
    const player::AreaDefinition* last = nullptr;
    std::size_t slots = 0;
    int stages = 0, bosses = 0;
    // The step sets last before it moves on, so last is the final area when the loop ends.
    for (const auto* area = database->firstArea; area; last = area, area = area->nextArea) {
        for (const auto* stage : area->stages) slots += stage->mapSlots.size(), ++stages;
        bosses += area->areaBoss != nullptr;
    }
    BackendUser user = client.User();
    EXPECT_TRUE(user.unlockedFeatures.empty());
    // Goes on until the points exceed those of the last stage, which shows that they keep growing
    // there.
    while (user.stageDefinitionId != last->stages.back()->Id() || user.stagePoints <= last->stages.back()->points) {
        ASSERT_LT(wins, 2000);
        // Also runs before the first win. A day passes every 20 wins, so that time-bound things
        // come round again.
        if (wins % 20 == 0) {
            Pass(86400);
            CollectAll();
            Cheat("getKeys");
        }
        const int before = user.scoreObject.score;
        user = Win();
        ASSERT_GE(user.scoreObject.score, before);
    }
    EXPECT_EQ(user.mapSlotList.size(), slots);
    EXPECT_EQ(Counter(user, "StageUnlocked"), stages);
    EXPECT_EQ(Counter(user, "BossfightsWon"), bosses);
    EXPECT_EQ(Counter(user, "HeroUnlocked"), std::ssize(last->playableCharacters));
    EXPECT_EQ(user.unlockedFeatures.size(), 4u);
}

TEST_F(ServerMap, AQuestPaysOnceWhenItIsOverWithItsPartysBonus) {
    Cheat("unlockHeroes");
    Cheat("maxHeroLevel", OtherHero().Id());
    Win();
    const BackendMapSlot slot = FilledSlots().at(0);
    // The quest has not started yet. A zero in front of the id gives the same number, but must not
    // pass as the same slot.
    ExpectRefused(routes.collectMapReward, {{slot.id}, {""}, {"0" + slot.id}});
    // The -1 is a place in the party left empty.
    SendOnQuest(slot, {StartHero().Id(), -1, OtherHero().Id()}, 60);
    Pass(30);
    EXPECT_EQ(FilledSlots().at(0).mapSlotReward.timeLeft, 30);
    ExpectRefused(routes.collectMapReward, {{slot.id}});

    // Brings the time to exactly 60 seconds, at which the quest already counts as over.
    Pass(30);
    const auto paid = *client.Send(routes.collectMapReward, {slot.id});
    const float gold = database->GetRewardDefinition(paid.definitionId)->rewardList.at(0).maxValue;
    // Only the second hero counts as support; the first one leads and adds nothing to the bonus.
    const int supportLevels[] = {OtherHero().levelDefinition->MaximalCharacterLevel()};
    EXPECT_NEAR(paid.softCurrency, gold * (1 + backend::rules::QuestBonus(supportLevels, false)), 0.5);
    EXPECT_EQ(paid.user->mapSlotList.at(0).id, slot.id);
    ExpectRefused(routes.collectMapReward, {{slot.id}});
}

TEST_F(ServerMap, APlayerWhoseStageIsGoneGoesOnWhereHisScoreBelongsAndIsNotPaidForTheWay) {
    const player::AreaDefinition &first = *database->firstArea, &summit = database->Endgame();
    const int gone = -5, middle = summit.stages.at(3)->mapPoints, end = summit.stages.back()->mapPoints;
    // The score decides, and the points are what it has beyond the stage's mapPoints: middle + 9
    // gives the fourth stage and 9 points. The last stage has no upper limit, so end + 5000 keeps
    // all 5000. In a known area the player stays there, capped at its last stage's full points; if
    // the area is gone too, the score also picks the area.
    const struct {
        int areaId, stageId, score;
        const player::StageDefinition* stage;
        int points;
    } cases[] = {
        {summit.Id(), gone, middle + 9, summit.stages.at(3), 9},
        {summit.Id(), summit.stages.at(1)->Id(), middle + 9, summit.stages.at(3), 9},  // the id of another stage now
        {gone, gone, middle + 9, summit.stages.at(3), 9},
        {summit.Id(), gone, end + 5000, summit.stages.back(), 5000},
        {summit.Id(), gone, 0, summit.stages.front(), 0},
        {first.Id(), gone, middle, first.stages.back(), first.stages.back()->points},  // the boss comes first
        {gone, gone, 0, first.stages.front(), 0},
        {gone, gone, first.nextArea->stages.at(0)->mapPoints, first.nextArea->stages.front(), 0},
    };
    const auto emptySlots = [&] {
        Edit([](Call&, Account& account) {
            // Clears the rewards but keeps the slots themselves.
            for (auto& [id, placed] : account.progress.slots) placed.reset();
        });
    };
    Cheat("unlockEndgame");
    emptySlots();
    const BackendUser before = client.User();
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // The account is taken by value here, so the changes reach the store only through the
        // statement, which sets the score column as well.
        Edit([&](Call& call, Account account) {
            account.progress.areaId = c.areaId;
            account.progress.stageId = c.stageId;
            account.progress.stagePoints = 3;
            call.store.Run("UPDATE accounts SET document = ?, score = ?", {engine::ToJson(account), c.score});
        });
        const BackendUser user = client.Login();
        EXPECT_EQ(user.stageDefinitionId, c.stage->Id());
        EXPECT_EQ(user.stagePoints, c.points);
        EXPECT_EQ(user.softCurrency, before.softCurrency);
        EXPECT_EQ(user.hardCurrency, before.hardCurrency);
        for (const auto* slot : c.stage->mapSlots) {
            EXPECT_TRUE(std::ranges::count(user.mapSlotList, slot->Id(), &BackendMapSlot::mapSlotDefinitionId));
        }
        // Only the first row meets these slots for the first time. The later rows must find them
        // still empty after the login.
        const bool isFirstVisit = &c == cases;
        EXPECT_EQ(FilledSlots().empty(), !isFirstVisit) << "a slot has its first reward only once";
        emptySlots();
    }
}

TEST_F(ServerMap, ARewardThatIsGoneFreesItsSlotAndOneWhoseSlotIsGoneMovesToAnother) {
    Cheat("nextArea");
    Win();
    ASSERT_FALSE(FilledSlots().empty());
    Edit([](Call& call, Account account) {
        const auto filled =
            std::ranges::find_if(account.progress.slots, [](const auto& slot) { return !!slot.second; });
        // Has to be a copy, as the loop below overwrites the id in this slot too.
        const SlotReward reward = *filled->second;
        for (auto& [id, placed] : account.progress.slots) {
            if (placed) placed->rewardId = -5;
        }
        // A valid reward in a slot that the map does not have.
        account.progress.slots[-5] = reward;
        call.store.Run("UPDATE accounts SET document = ?", {engine::ToJson(account)});
    });
    client.Login();
    const auto slots = FilledSlots();
    // The rewards with the unknown id are gone, and the one from the unknown slot has found a real
    // one.
    ASSERT_EQ(slots.size(), 1u);
    EXPECT_GT(slots[0].mapSlotDefinitionId, 0);
}

}
}
