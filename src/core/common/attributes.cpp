/*
 * Computes attribute values on request and files attributes under their type's id, so a type's
 * name plays no part in finding one.
 */
#include "core/common/attributes.h"

#include <algorithm>
#include <cmath>

namespace quintara::core {

float AttributeValue::Value() const {
    // A flat 10 at 0.25 gives 2.5 and so 2; a flat 14 gives 3.5 and so 4.
    return std::nearbyint(std::max(0.0f, flatValue.Value() * percentualValue.Value()));  // halves go to the even number
}

void AttributeInventory::AddAttribute(AttributeType type, float initialValue) {
    AddAttribute({std::move(type), std::make_shared<AttributeValue>(initialValue)});
}

void AttributeInventory::AddAttribute(AttributeVO attribute) {
    const int id = attribute.type.id;
    attributes.insert_or_assign(id, std::move(attribute));
}

const AttributeVO* AttributeInventory::GetAttribute(const AttributeType& type) const {
    const auto found = attributes.find(type.id);
    // Map entries stay in place, so the pointer survives later additions, but adding the same id
    // overwrites what it points to.
    return found == attributes.end() ? nullptr : &found->second;
}

std::shared_ptr<AttributeValue> AttributeInventory::GetAttributeValue(const AttributeType& type) const {
    const auto* found = GetAttribute(type);
    return found ? found->attribute : nullptr;
}

}
