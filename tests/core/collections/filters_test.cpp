/*
 * Tests filters on their own, combined with each other, used as predicates of the standard library
 * and as guards of a collection. A filter answers whether it accepts an item, and combined filters
 * ask their parts in order and stop as soon as the answer is settled. A filtered collection writes
 * through to a vector it does not own.
 */
#include "core/collections/filters.h"

#include <gmock/gmock.h>

#include <ranges>

namespace quintara::core {
namespace {

using testing::ElementsAre;
using Filter = std::shared_ptr<const IFilter<int>>;

// Accepts just this one item, by turning round a filter that refuses only it.
Filter Only(int item) { return std::make_shared<InvertedFilter<int>>(std::make_shared<ExcludeFilter<int>>(item)); }

TEST(Filters, Combine) {
    const auto gate = std::make_shared<ToggleFilter<int>>(false);
    // Throws when it is asked, so the cases that contain it prove that the filters before it
    // already decided the answer.
    const auto never = std::make_shared<DelegatedFilter<int>>([](int) -> bool { throw engine::Error("asked"); });
    // Without any parts, a composite accepts everything and an or-filter accepts nothing. Only(1)
    // with Only(2) shows the difference: the composite refuses both numbers, the or-filter takes
    // both.
    const struct {
        Filter filter;
        bool acceptsOne, acceptsTwo;
    } cases[] = {
        {std::make_shared<CompositeFilter<int>>(), true, true},
        {std::make_shared<OrFilter<int>>(), false, false},
        {std::make_shared<CompositeFilter<int>>(std::vector{Only(1), Only(1)}), true, false},
        {std::make_shared<CompositeFilter<int>>(std::vector{Only(1), Only(2)}), false, false},
        {std::make_shared<OrFilter<int>>(std::vector{Only(1), Only(2)}), true, true},
        {std::make_shared<CompositeFilter<int>>(std::vector<Filter>{gate, never}), false, false},
        {std::make_shared<OrFilter<int>>(std::vector<Filter>{std::make_shared<NullFilter<int>>(), never}), true, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        EXPECT_EQ(c.filter->Accepts(1), c.acceptsOne);
        EXPECT_EQ(c.filter->Accepts(2), c.acceptsTwo);
    }
    gate->isOpen = true;
    EXPECT_TRUE(gate->Accepts(1));
    EXPECT_THROW(InvertedFilter<int>(nullptr), engine::MissingArgumentError);
}

struct Player {
    bool isAlive = true;
};
struct Bot : Player {};

TEST(Filters, ServeDerivedClassesAndTheStandardLibrary) {
    const DelegatedFilter<Player*> isAlive([](Player* player) { return player->isAlive; });
    // A filter for the base class can serve the derived one, since a Bot pointer converts to a
    // Player pointer. It is held by reference and so has to outlive this filter.
    const DelegatedFilter<Bot*> isBotAlive(std::cref(isAlive));
    Bot alive, dead;
    dead.isAlive = false;
    std::vector<Bot*> bots{&dead, &alive};
    EXPECT_TRUE(std::ranges::equal(bots | std::views::filter(std::cref(isBotAlive)), std::vector{&alive}));
}

TEST(FilteredCollection, GuardsOnlyWhatIsAdded) {
    // The 1 is already there and stays, although the filter refuses it.
    std::vector<int> source{1};
    FilteredCollection<int> collection(source, std::make_shared<ExcludeFilter<int>>(1));
    // The inserter adds through the collection, so its 1 is dropped and only 2 and 3 reach the
    // source.
    std::ranges::copy(std::vector{1, 2, 3}, std::back_inserter(collection));
    EXPECT_THAT(source, ElementsAre(1, 2, 3));
    // Without a filter everything is accepted, including the 1 that was refused before.
    collection.SetFilter(nullptr);
    collection.Add(1);
    EXPECT_THAT(source, ElementsAre(1, 2, 3, 1));
}

}
}
