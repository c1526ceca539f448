/*
 * Tests attribute values that are computed from a base with flat and percentual modifiers, and an
 * inventory that keeps one attribute for each type.
 */
#include "core/common/attributes.h"

#include <gtest/gtest.h>

#include "core/modifiers/number_modifiers.h"

namespace quintara::core {
namespace {

TEST(AttributeValue, IsAWholeNumberAndNeverNegative) {
    // From a base of 10, halves go to the even neighbour: 12.5 becomes 12 and 17.5 becomes 18. A
    // flat -15 would give -5, which is raised to 0.
    const struct { float flat, factor, value; } cases[] = {{0, 1, 10}, {0, 1.25f, 12}, {0, 1.75f, 18}, {-15, 1, 0}};
    for (const auto& c : cases) {
        AttributeValue attribute(10);
        attribute.FlatValue().Modifier().Add(NumberModifiers::Add(c.flat));
        attribute.PercentualValue().Modifier().Add(NumberModifiers::Multiply(c.factor));
        EXPECT_EQ(attribute.Value(), c.value);
    }
}

TEST(AttributeInventory, HoldsOneAttributeOfEachType) {
    AttributeInventory inventory;
    inventory.AddAttribute({1, "Strength"}, 5);
    // Only the id decides the type, so this replaces the 5 despite the other name.
    inventory.AddAttribute({1, "Power"}, 7);
    EXPECT_EQ(inventory.GetAttributeValue({1, ""})->Value(), 7);
    EXPECT_EQ(inventory.GetAttribute({2, ""}), nullptr);
    EXPECT_EQ(inventory.GetAttributeValue({2, ""}), nullptr);
}

}
}
