#pragma once

#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/description.h"

namespace quintara::core::AssemblyHelper {

// The registered classes that are a T, by name; those among them that pass the check.
template<class T, class Check> std::vector<const engine::Class*> GetTypesOfBaseType(Check checkPredicate) {
    std::vector<const engine::Class*> types = engine::Classes::All();
    std::erase_if(types, [&](const engine::Class* type) {
        return !type->IsA(engine::TypeKey::Of<T>()) || !checkPredicate(*type);
    });
    return types;
}
template<class T> std::vector<const engine::Class*> GetTypesOfBaseType() {
    return GetTypesOfBaseType<T>([](const engine::Class&) { return true; });
}

// Attributes are remarks about classes and about members of enums. Code finds them by the remark's own type:
//
//     AttributesOfTypes<Icon>()[engine::TypeKey::Of<Hero>()] = {"hero"};
//     AttributesOfMembers<Icon, EFeatures>()[EFeatures::CLAN] = {"banner"};
template<class Attribute> auto& AttributesOfTypes() {
    static std::unordered_map<engine::TypeKey, Attribute> attributes;
    return attributes;
}
template<class Attribute, class Enum> auto& AttributesOfMembers() {
    static std::map<Enum, Attribute> attributes;
    return attributes;
}

// Null when there is none. With `inherit` the attribute of a base class counts, too.
template<class Attribute> const Attribute* TryGetAttribute(const engine::Class& type, bool inherit) {
    const auto& attributes = AttributesOfTypes<Attribute>();
    if (const auto own = attributes.find(type.key); own != attributes.end()) return &own->second;
    for (std::size_t i = 0; inherit && i < type.bases.size(); ++i) {
        if (const auto* found = TryGetAttribute<Attribute>(type.bases[i].type, true)) return found;
    }
    return nullptr;
}
template<class Attribute, class Enum> const Attribute* GetAttribute(Enum member) {
    const auto& attributes = AttributesOfMembers<Attribute, Enum>();
    const auto found = attributes.find(member);
    return found == attributes.end() ? nullptr : &found->second;
}

template<class Attribute> auto GetTypesWithAttribute(bool inherit) {
    std::vector<std::pair<const engine::Class*, const Attribute*>> found;
    for (const engine::Class* type : engine::Classes::All()) {
        if (const auto* attribute = TryGetAttribute<Attribute>(*type, inherit)) found.emplace_back(type, attribute);
    }
    return found;
}

}
