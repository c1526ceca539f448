/*
 * Checks values that recompute when read, and the modifiers and formulas that change them. A
 * modifier maps one value to the next, composites chain modifiers, and a ModifiableValue applies
 * its chain to a base value and reports a change. Several tests count reads or encode the order in
 * digits, so an extra read or a swapped step shows in a plain number.
 */
#include <gtest/gtest.h>

#include <climits>
#include <limits>

#include "core/modifiers/composite_modifiers.h"
#include "core/modifiers/number_modifiers.h"

namespace quintara::core {
namespace {

using namespace NumberModifiers;

template<class T> struct ObservedValue : ModifiableValue<T> {
    using ModifiableValue<T>::ModifiableValue;
    // The hook is const, so the list it fills has to be mutable.
    mutable std::vector<T> changes;
    void OnValueChanged(const T& value) const override { changes.push_back(value); }
};

TEST(ModifiableValue, NoticesChangesWhenItIsRead) {
    ObservedValue<int> value(5);
    const auto addTwo = Add(2);
    EXPECT_EQ(value, 5);
    value.Modifier().Add(addTwo);
    EXPECT_EQ(value, 7);
    EXPECT_EQ(value, 7);
    EXPECT_TRUE(value.Modifier().Remove(addTwo));
    EXPECT_FALSE(value.Modifier().Remove(addTwo));
    EXPECT_EQ(value, 5);
    value.Modifier().Add(Multiply(2));
    value.Modifier().Add(addTwo);
    value.Modifier().Add(addTwo);
    // The same modifier may be added twice: 5 * 2 + 2 + 2 = 14.
    EXPECT_EQ(value, 14);
    value.ResetModifiers();
    // The first read gives the base value and the repeated 7 is no change. The last 5 appears
    // without a read, so ResetModifiers reports by itself.
    EXPECT_EQ(value.changes, (std::vector{7, 5, 14, 5}));
}

TEST(ModifiableValue, TakesNanForEqualToNan) {
    ObservedValue<float> value(1);
    // NaN differs from itself under ==, so a plain comparison would report a change at both reads.
    value.Modifier().Add(Multiply(std::numeric_limits<float>::quiet_NaN()));
    value.Value();
    value.Value();
    EXPECT_EQ(value.changes.size(), 1u);
}

TEST(Values, ReadTheirSourceAnew) {
    const auto source = std::make_shared<SimpleValue<int>>(5);
    const auto clamped = IValueExtensions::Clamp(source, 1, 3);
    const auto larger = IValueExtensions::Max(source, 3);
    const auto smaller = IValueExtensions::Min(source, 3);
    EXPECT_EQ(std::tuple(clamped->Value(), larger->Value(), smaller->Value()), std::tuple(3, 5, 3));
    source->SetValue(0);
    EXPECT_EQ(std::tuple(clamped->Value(), larger->Value(), smaller->Value()), std::tuple(1, 3, 0));
    EXPECT_EQ(ToString(*clamped), "1");
    int reads = 0;
    const DelegateBasedValue<int> counting([&] { return ++reads; });
    EXPECT_EQ(counting.Value() + counting.Value(), 3);
}

TEST(DelegatedModifier, NeedsADelegate) {
    try {
        DelegatedModifier<int> modifier(nullptr);
        FAIL();
    } catch (const engine::MissingArgumentError& error) {
        EXPECT_STREQ(error.what(), "The modifier delegate can not be null! (modifierDelegate)");
    }
    EXPECT_THROW(Formula(std::function<double(double)>()), engine::MissingArgumentError);
}

// Appends a digit to the value, so that the result shows the order of the modifiers.
std::shared_ptr<IModifier<int>> Digit(int digit) {
    return std::make_shared<DelegatedModifier<int>>([=](int value) { return value * 10 + digit; });
}

TEST(PrioritizedCompositeModifier, KeepsEqualPrioritiesInTheOrderOfAdding) {
    PrioritizedCompositeModifier<int> composite;
    const auto third = Digit(3);
    composite.Add(Digit(1), 1);
    composite.Add(Digit(2), 5);
    composite.Add(third, 5);
    composite.Add(Digit(4), 3);
    composite.Add(third, -1);
    // Higher priority goes first and equals keep their order: 2 and 3 (both 5), 4 (3), 1 (1), 3
    // (-1).
    EXPECT_EQ(composite.Modify(0), 23413);
    // One entry goes, the one that runs first; third is still there at -1, hence the last digit.
    composite.Remove(third);
    EXPECT_EQ(composite.Modify(0), 2413);
    // A new object that does the same is not the one that was added, so nothing is removed.
    composite.Remove(Digit(1));
    EXPECT_EQ(composite.Modify(0), 2413);
}

TEST(KeyedCompositeModifier, HoldsOneModifierForEachKey) {
    KeyedCompositeModifier<std::string, int> composite;
    composite.Set("a", Digit(1));
    // Replaces the digit 1 under this key; removing the unknown key c below is no error.
    composite.Set("a", Digit(2));
    composite.Set("b", Digit(3));
    composite.Remove("c");
    EXPECT_EQ(composite.Modify(0), 23);
    composite.Remove("a");
    EXPECT_EQ(composite.Modify(0), 3);
}

TEST(TimedModifier, EndsForGood) {
    engine::World world;
    const engine::World::Use use(world);
    auto& clock = engine::The<engine::Clock>();
    const auto start = clock.UtcNow();
    const auto modifier = ModifierExtensions::LifeTime(Add(1), engine::TimeSpan::FromSeconds(10));
    const auto over = ModifierExtensions::LifeTime(Add(1), engine::TimeSpan::FromSeconds(-1));
    clock.Advance(10);
    // Exactly ten seconds still count; a tenth more ends it.
    EXPECT_EQ(modifier->Modify(0), 1);
    clock.Advance(0.1);
    EXPECT_EQ(modifier->Modify(0), 0);
    // The clock now stands before both ends, yet neither modifier comes back to life.
    clock.SetUtcNow(start - engine::TimeSpan::FromSeconds(5));
    EXPECT_EQ(modifier->Modify(0), 0);
    EXPECT_EQ(over->Modify(0), 0);
}

TEST(ModifierExtensions, CombineAppendsToAComposite) {
    const auto composite = std::make_shared<SimpleCompositeModifier<int>>(std::vector{Digit(1)});
    // A composite is extended in place and returned, whereas Combine on a single modifier leaves
    // it alone and returns another object.
    EXPECT_EQ(Add(composite, 5), composite);
    EXPECT_EQ(composite->Modify(0), 6);
    const auto single = Digit(1);
    const auto combined = ModifierExtensions::Combine(single, {Digit(2), Digit(3)});
    EXPECT_EQ(combined->Modify(0), 123);
    EXPECT_EQ(single->Modify(0), 1);
    // Applied in list order: (10 + 2) * 3 = 36; the other way round would give 32.
    EXPECT_EQ(ModifierExtensions::Modify(10, {Add(2), Multiply(3)}), 36);
}

TEST(ModifierExtensions, IfTestsItsConditionEachTime) {
    const auto condition = std::make_shared<SimpleValue<bool>>(false);
    const std::pair<std::shared_ptr<IModifier<int>>, int> cases[] = {
        {ModifierExtensions::If(Digit(1), condition), 21},
        {ModifierExtensions::If(Digit(1), [&] { return condition->Value(); }), 21},
        {ModifierExtensions::If(Digit(1), [&](int value) { return value == 2 && condition->Value(); }), 21},
    };
    for (const auto& [modifier, modified] : cases) {
        condition->SetValue(false);
        EXPECT_EQ(modifier->Modify(2), 2);
        condition->SetValue(true);
        EXPECT_EQ(modifier->Modify(2), modified);
    }
}

TEST(NumberModifiers, WrapAroundAndDivideZeroByAnything) {
    // Overflow wraps as two's complement: 65537 * 65537 = 4295098369, less 2^32 leaves 131073.
    // INT_MIN / -1 wraps to INT_MIN instead of trapping. Zero divided by zero gives 0, while 1
    // divided by zero throws.
    const struct {
        std::shared_ptr<IModifier<int>> modifier;
        int value, modified;
    } cases[] = {
        {Divide(4), 10, 2},
        {Divide(4), -10, -2},
        {Divide(0), 0, 0},
        {Add(1), INT_MAX, INT_MIN},
        {Subtract(1), INT_MIN, INT_MAX},
        {Multiply(65537), 65537, 131073},
        {Divide(-1), INT_MIN, INT_MIN},
    };
    for (const auto& c : cases) EXPECT_EQ(c.modifier->Modify(c.value), c.modified);
    EXPECT_THROW(Divide(0)->Modify(1), engine::Error);

    // A zero dividend gives plain zero, so the sign of -0.0 is lost; NaN is passed on.
    EXPECT_FALSE(std::signbit(Divide(2.0f)->Modify(-0.0f)));
    EXPECT_EQ(Divide(0.0f)->Modify(1), std::numeric_limits<float>::infinity());
    EXPECT_TRUE(std::isnan(Divide(2.0)->Modify(std::numeric_limits<double>::quiet_NaN())));
    EXPECT_EQ(Add(std::int64_t{1})->Modify(INT_MAX), 2147483648);
}

TEST(ValueExtensions, ReadTheOtherValueOnlyWhenItMatters) {
    int reads = 0;
    const auto two = std::make_shared<DelegateBasedValue<int>>([&] { return ++reads, 2; });
    const auto yes = std::make_shared<DelegateBasedValue<bool>>([&] { return ++reads > 0; });
    const auto number = std::make_shared<SimpleValue<int>>(0);
    const auto flag = std::make_shared<SimpleValue<bool>>(false);
    // A zero dividend and a false left side settle the result, so the counter stays 0. Each, by
    // contrast, reads both others although flag is false.
    EXPECT_EQ(IntValueExtensions::Divide(number, two)->Value(), 0);
    EXPECT_FALSE(BoolValueExtensions::And(flag, yes)->Value());
    EXPECT_EQ(reads, 0);
    EXPECT_FALSE(BoolValueExtensions::Each(flag, {yes, yes})->Value());
    EXPECT_EQ(reads, 2);
    EXPECT_TRUE(BoolValueExtensions::Or(flag, yes)->Value());
    number->SetValue(7);
    EXPECT_EQ(IntValueExtensions::Divide(number, two)->Value(), 3);
    EXPECT_EQ(IntValueExtensions::SubstractConstant(number, 2)->Value(), 5);
}

TEST(Formulas, ModifyNumbersOfEachType) {
    FormularbasedModifier half(std::make_shared<LinearFormular>(0.5, 0));
    // 2.5 becomes 2 and -2.5 becomes -2; rounding down would give -3.
    EXPECT_EQ(half.Modify(5), 2);
    EXPECT_EQ(half.Modify(-5), -2);
    EXPECT_EQ(half.Modify(5.0f), 2.5f);
    // Highest power first: 1 * 4 + 2 * 2 + 3 = 11.
    EXPECT_EQ(QuadraticFormula(1, 2, 3).Solve(2), 11);
    EXPECT_EQ(Formula([](double x) { return x + 1; })->Modify(1.5), 2.5);
}

}
}
