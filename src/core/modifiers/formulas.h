/*
 * Wraps functions from double to double as objects, and lets them serve as modifiers of numbers. A
 * FormularbasedModifier turns the value into a double, has its formula solve it and turns the
 * result back. As it is a formula too, it can be the formula of another such modifier.
 */
#pragma once

#include <cmath>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

#include "core/modifiers/modifier.h"

namespace quintara::core {

class IFormula {
public:
    virtual ~IFormula() = default;
    virtual double Solve(double x) const = 0;
};

// Ignores x, so as a modifier it replaces the value with y.
struct ConstantFormula : IFormula {
    explicit ConstantFormula(double y) : y(y) {}
    double Solve(double) const override { return y; }
    double y;
};

struct LinearFormular : IFormula {
    LinearFormular(double a, double b) : a(a), b(b) {}
    double Solve(double x) const override { return a * x + b; }
    double a, b;
};

struct QuadraticFormula : IFormula {
    QuadraticFormula(double a, double b, double c) : a(a), b(b), c(c) {}
    // With a = 1, b = -2 and c = 3, an x of 4 gives 16 - 8 + 3 = 11.
    double Solve(double x) const override { return a * x * x + b * x + c; }
    double a, b, c;
};

struct SinusFormula : IFormula {
    double Solve(double x) const override { return std::sin(x); }
};

struct CosinusFormula : IFormula {
    double Solve(double x) const override { return std::cos(x); }
};

class FunctionFormula : public IFormula {
public:
    explicit FunctionFormula(std::function<double(double)> formula) : formula(std::move(formula)) {
        // Tests the member through `this`, because the parameter of the same name has just been
        // moved from.
        if (!this->formula) throw engine::MissingArgumentError("formula", "The formula delegate can not be null!");
    }
    double Solve(double x) const override { return formula(x); }

private:
    std::function<double(double)> formula;
};

// Modifies numbers of each type with a formula. For whole numbers the result is truncated, and must be in range.
class FormularbasedModifier : public IModifier<double>,
                              public IModifier<float>,
                              public IModifier<int>,
                              public IModifier<std::int64_t>,
                              public IFormula {
public:
    // The formula must not be null, as Solve dereferences it.
    explicit FormularbasedModifier(std::shared_ptr<IFormula> formula) : formula(std::move(formula)) {}

    double Modify(double value) override { return Solve(value); }
    float Modify(float value) override { return static_cast<float>(Solve(value)); }
    // The cast drops the fraction towards zero: with LinearFormular(0.5, 0), 5 becomes 2 and -5
    // becomes -2.
    int Modify(int value) override { return static_cast<int>(Solve(value)); }
    std::int64_t Modify(std::int64_t value) override {
        // A double holds whole numbers exactly only up to 2^53 in size; larger ones may be rounded
        // before the formula sees them.
        return static_cast<std::int64_t>(Solve(static_cast<double>(value)));
    }
    double Solve(double x) const override { return formula->Solve(x); }

private:
    std::shared_ptr<IFormula> formula;
};

}
