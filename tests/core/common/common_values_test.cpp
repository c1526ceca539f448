/*
 * Tests small building blocks: a flag held away from its default by its owners, an id generator, a
 * clamp, an instance kept for each world and a group of disposables. The common thread is who
 * holds or owns something and when it is released.
 */
#include "core/common/common_values.h"

#include <gtest/gtest.h>

#include <functional>
#include <optional>
#include <tuple>

#include "core/common/anchored_bool.h"
#include "core/common/composite_disposable.h"

namespace quintara::core {
namespace {

TEST(AnchoredBool, LeavesItsDefaultWhileAnybodyHoldsIt) {
    for (const bool defaultValue : {false, true}) {
        AnchoredBool flag(defaultValue);
        const engine::Living a, b;
        EXPECT_TRUE(flag.AddAnchor(a));
        EXPECT_FALSE(flag.AddAnchor(a));
        EXPECT_TRUE(flag.SetValue(b, !defaultValue));
        // The anchor of a is gone, but b still holds the flag, so it keeps the value opposite to
        // its default.
        EXPECT_TRUE(flag.RemoveAnchor(a));
        EXPECT_EQ(flag, !defaultValue);
        // Setting the default value releases the anchor of b, so there is nothing left for the
        // next line to remove.
        EXPECT_TRUE(flag.SetValue(b, defaultValue));
        EXPECT_FALSE(flag.RemoveAnchor(b));
        EXPECT_EQ(flag, defaultValue);
    }
}

TEST(AnchoredBool, ANewOwnerAtAnOldAddressHoldsNothing) {
    AnchoredBool flag(false);
    std::optional<engine::Living> owner(std::in_place);
    flag.AddAnchor(*owner);
    // Builds a new owner in the same storage. It must not be taken for the old one, whose anchor
    // still holds the flag.
    owner.emplace();
    EXPECT_FALSE(flag.RemoveAnchor(*owner));
    EXPECT_TRUE(flag);
}

TEST(NumericIdGenerator, BeginsAboveItsStartAndCutsSmallIds) {
    NumericIdGenerator ids(1);
    EXPECT_EQ(ids.GenerateId(), 2);
    EXPECT_EQ(ids.GenerateId<int>(), 3);
    // The next id is 0x100000000, and its lower 32 bits are 0.
    EXPECT_EQ(NumericIdGenerator(0xFFFFFFFF).GenerateId<int>(), 0);
}

TEST(MathExtensions, ClampTestsTheMinimumFirst) {
    EXPECT_EQ(MathExtensions::Clamp(5, 1, 3), 3);
    EXPECT_EQ(MathExtensions::Clamp(0, 1, 3), 1);
    EXPECT_EQ(MathExtensions::Clamp(2, 1, 3), 2);
    // With the limits reversed the order of the tests decides: 7 is below the minimum 10 and gives
    // 10, while 12 passes that test and is cut to 5.
    EXPECT_EQ(MathExtensions::Clamp(7, 10, 5), 10);
    EXPECT_EQ(MathExtensions::Clamp(12, 10, 5), 5);
}

TEST(SingleInstance, IsSharedByAWorldUntilItIsDisposed) {
    engine::World world, other;
    const engine::World::Use use(world);
    const auto first = SingleInstance<int>::Get();
    EXPECT_EQ(first, SingleInstance<int>::Get());
    {
        const engine::World::Use useOther(other);
        EXPECT_NE(first, SingleInstance<int>::Get());
    }
    SingleInstance<int>::Dispose();
    // The first instance is still held here, so the new one cannot happen to get the same address.
    EXPECT_NE(first, SingleInstance<int>::Get());
}

TEST(CompositeDisposable, DisposesEachOnceAndCanBeFilledAgain) {
    struct Counting : engine::IDisposable {
        int disposed = 0;
        std::function<void()> onDispose = [] {};
        void Dispose() override {
            ++disposed;
            onDispose();
        }
    };
    const auto a = std::make_shared<Counting>(), b = std::make_shared<Counting>(), c = std::make_shared<Counting>();
    const auto composite = Attach(a, b);
    // Attaching to a composite extends and returns it instead of wrapping it in a new one. That a
    // is attached a second time must not dispose it twice.
    EXPECT_EQ(Attach(composite, a), composite);
    Attach(composite, c);
    // Changes the group while it is being disposed: c is taken out before its turn and must stay
    // untouched.
    a->onDispose = [&] { composite->Detach(c); };
    composite->Dispose();
    // The first call emptied the group, so this one must not dispose anything again.
    composite->Dispose();
    EXPECT_EQ(std::tuple(a->disposed, b->disposed, c->disposed), std::tuple(1, 1, 0));
    composite->Attach(a);
    composite->Dispose();
    EXPECT_EQ(a->disposed, 2);
}

}
}
