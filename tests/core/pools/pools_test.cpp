/*
 * Tests the object pools, which hand instances out and take them back, and the lists that lend out
 * their memory again. Shots append to one shared log when they are pooled or disposed, so the
 * tests can compare the order of calls as well as counts. The fixture empties that log and makes a
 * world current for each test; the last test does without it to use a list where no world is set
 * up.
 */
#include <gmock/gmock.h>

#include "core/pools/list_pool.h"
#include "engine/ref.h"

namespace quintara::core {
namespace {

using engine::Ref;
using engine::World;
using testing::ElementsAre;

std::vector<std::string> happened;

struct Shot : virtual engine::Living, IPoolable, engine::IDisposable {
    explicit Shot(int id = 0) : id(id) {}
    void BeforePool() override { happened.push_back("pooled " + std::to_string(id)); }
    void Dispose() override { happened.push_back("disposed " + std::to_string(id)); }
    bool IsLeaving() const { return isLeaving; }
    int id;
    bool isLeaving = false;
};

// Another object owns the shots, as with scene objects.
struct ShotPool : AObjectPool<Ref<Shot>> {
    using AObjectPool::AObjectPool;
    // The entry of a destroyed shot stays in the vector, so ids are never used twice. An id thus
    // tells whether an instance is new: after three shots, the next one made is 4.
    Ref<Shot> CreateInstance() override {
        if (isBroken) return nullptr;
        shots.push_back(std::make_unique<Shot>(static_cast<int>(shots.size()) + 1));
        return shots.back().get();
    }
    std::vector<std::unique_ptr<Shot>> shots;
    bool isBroken = false;
};

struct Pools : testing::Test {
    void SetUp() override { happened.clear(); }
    World world;
    // Declared after the world, so that it ends before the world does.
    World::Use use{world};
};

TEST_F(Pools, HandOutWhatWaitedLongestAndDisposeWhatTheyCannotKeep) {
    ShotPool pool(2);
    std::vector<Ref<Shot>> taken{pool.Get(), pool.Get(), pool.Get()};
    // There is room for two. Shot 3 is still told that it is pooled, and only then disposed.
    pool.Pool(taken);
    EXPECT_THAT(happened, ElementsAre("pooled 1", "pooled 2", "pooled 3", "disposed 3"));
    EXPECT_EQ(pool.Get()->id, 1);
    EXPECT_EQ(pool.Get()->id, 2);
    EXPECT_EQ(pool.Get()->id, 4);
}

TEST_F(Pools, ChangeTheirCapacity) {
    ShotPool pool(2);
    pool.FillPool();
    pool.FillPool();
    happened.clear();
    pool.SetCapacity(1);
    EXPECT_THAT(happened, ElementsAre("disposed 1"));
    // Asking for 3 raises the capacity as well. Shot 2 is still idle, so only 3 and 4 are made,
    // which gives four shots in total.
    pool.FillPool(3);
    EXPECT_EQ(pool.Capacity(), 3);
    EXPECT_EQ(pool.shots.size(), 4u);
    happened.clear();
    pool.Dispose();
    EXPECT_THAT(happened, ElementsAre("disposed 2", "disposed 3", "disposed 4"));
    EXPECT_EQ(pool.Get()->id, 5);
}

TEST_F(Pools, RefuseWhatIsMissingOrAlreadyIdle) {
    ShotPool pool(5);
    const auto shot = pool.Get();
    pool.Pool(shot);
    pool.Pool(shot);
    pool.Pool(nullptr);
    EXPECT_EQ(pool.PooledCount(), 1);
    EXPECT_THAT(happened, ElementsAre("pooled 1"));
}

TEST_F(Pools, PassOverIdleInstancesThatWereDestroyed) {
    ShotPool pool(3);
    pool.FillPool();
    pool.shots[0].reset();
    pool.shots[2]->isLeaving = true;
    // Shot 1 is gone and shot 3 is leaving, so only 2 counts. The second request makes shot 4
    // instead of handing out 3.
    EXPECT_EQ(pool.PooledCount(), 1);
    EXPECT_EQ(pool.Get()->id, 2);
    EXPECT_EQ(pool.Get()->id, 4);
}

TEST_F(Pools, ReportAnInstanceThatCannotBeMade) {
    ShotPool pool(1);
    pool.isBroken = true;
    EXPECT_THROW(pool.Get(), engine::Error);
    pool.FillPool();
    EXPECT_EQ(pool.PooledCount(), 0);
}

TEST_F(Pools, CallTheFunctionsOfADelegatedPoolAfterTheInstancesOwnExceptAtTheEnd) {
    EXPECT_THROW(DelegatedPool<std::unique_ptr<Shot>>(nullptr, 1), engine::MissingArgumentError);

    // With a capacity of 0 the returned shot is disposed at once, so one round trip runs all three
    // delegates.
    DelegatedPool<std::unique_ptr<Shot>> pool([] { return std::make_unique<Shot>(7); }, 0);
    pool.OnBeforeGetDelegate = [](Shot&) { happened.push_back("get"); };
    pool.OnBeforePoolDelegate = [](Shot&) { happened.push_back("pool"); };
    pool.OnDisposeDelegate = [](Shot&) { happened.push_back("dispose"); };
    pool.Pool(pool.Get());
    EXPECT_THAT(happened, ElementsAre("get", "pooled 7", "pool", "dispose", "disposed 7"));
}

TEST_F(Pools, LendListsAgainAndAgain) {
    const int* memory = nullptr;
    {
        PooledList<int> list(100);
        list.push_back(1);
        memory = list.data();
    }
    try {
        PooledList<int> copy({1, 2, 3});
        EXPECT_THAT(copy, ElementsAre(1, 2, 3));
        EXPECT_EQ(copy.data(), memory);
        // Unwinding ends the list, which shows that its memory comes back after an exception too.
        throw engine::Error("broken");
    } catch (const engine::Error&) {}
    PooledList<int> list;
    EXPECT_EQ(list.data(), memory);
    EXPECT_TRUE(list.empty());
}

TEST(PooledList, WorksOutsideOfAWorld) {
    PooledList<int> list;
    list.push_back(1);
    EXPECT_THAT(list, ElementsAre(1));
}

}
}
