#pragma once

#include <memory>
#include <vector>

namespace quintara::core {

// A condition that is evaluated anew at each call.
class ICondition {
public:
    virtual ~ICondition() = default;
    virtual bool IsFullfilled() const = 0;
};

class BoolCondition : public ICondition {
public:
    explicit BoolCondition(bool isFullfilled) : isFullfilled(isFullfilled) {}

    bool IsFullfilled() const override { return isFullfilled; }
    void SetFullfilled(bool value) { isFullfilled = value; }

private:
    bool isFullfilled;
};

class NotCondition : public ICondition {
public:
    explicit NotCondition(std::shared_ptr<const ICondition> source) : source(std::move(source)) {}

    bool IsFullfilled() const override { return !source->IsFullfilled(); }

private:
    std::shared_ptr<const ICondition> source;
};

// Asks its conditions in order, and none once the answer is known. The list may be changed at any time.
// A condition that somebody else owns, as an authored one, goes in as shared_ptr<const ICondition>({}, condition).
class CompositeCondition : public ICondition {
public:
    explicit CompositeCondition(std::vector<std::shared_ptr<const ICondition>> conditions = {})
        : conditions(std::move(conditions)) {}

    std::vector<std::shared_ptr<const ICondition>> conditions;
};

// True if all conditions are true, also if there is none.
class AndCondition : public CompositeCondition {
public:
    using CompositeCondition::CompositeCondition;
    bool IsFullfilled() const override;
};

class OrCondition : public CompositeCondition {
public:
    using CompositeCondition::CompositeCondition;
    bool IsFullfilled() const override;
};

// True if exactly one condition is true.
class ExclusiveOrCondition : public CompositeCondition {
public:
    using CompositeCondition::CompositeCondition;
    bool IsFullfilled() const override;
};

}
