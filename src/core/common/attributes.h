#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/modifiers/value.h"

namespace quintara::core {

// Types with the same id are equal.
struct AttributeType {
    int id;
    std::string name;
};

// `flatValue * percentualValue`, rounded and at least 0. Both can have modifiers.
class AttributeValue : public IValue<float> {
public:
    explicit AttributeValue(float initialValue = 0) : flatValue(initialValue), percentualValue(1) {}

    ModifiableValue<float>& FlatValue() { return flatValue; }
    ModifiableValue<float>& PercentualValue() { return percentualValue; }
    float Value() const override;

private:
    ModifiableValue<float> flatValue, percentualValue;
};

struct AttributeVO {
    AttributeType type;
    std::shared_ptr<AttributeValue> attribute;
};

// The attributes that something has, one of each type.
class AttributeInventory {
public:
    // These replace an attribute of the same type.
    void AddAttribute(AttributeType type, float initialValue);
    void AddAttribute(AttributeVO attribute);

    // Null when there is none.
    const AttributeVO* GetAttribute(const AttributeType& type) const;
    std::shared_ptr<AttributeValue> GetAttributeValue(const AttributeType& type) const;
    bool HasAttribute(const AttributeType& type) const { return GetAttribute(type) != nullptr; }

    // All of them, by id.
    const std::map<int, AttributeVO>& Attributes() const { return attributes; }

private:
    std::map<int, AttributeVO> attributes;
};

}
