#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace quintara::engine {

// The class name without namespaces; a template keeps its arguments.
template<class T> constexpr std::string_view SimpleName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    const auto colon = name.substr(0, name.find('<')).rfind("::");
    return colon == name.npos ? name : name.substr(colon + 2);
}

// The same for the class that an object has at run time.
std::string SimpleName(const std::type_info& type);

// A class as a key or an argument. Needs no more than the class's forward declaration.
class TypeKey {
public:
    template<class T> static constexpr TypeKey Of() { return TypeKey(&description<T>); }

    std::string_view Name() const { return *name; }
    friend bool operator==(TypeKey, TypeKey) = default;
    friend std::hash<TypeKey>;

private:
    template<class T> static constexpr std::string_view description = SimpleName<T>();

    constexpr explicit TypeKey(const std::string_view* name) : name(name) {}

    const std::string_view* name;  // its address is the identity
};

}

template<> struct std::hash<quintara::engine::TypeKey> {
    std::size_t operator()(quintara::engine::TypeKey key) const noexcept { return std::hash<const void*>{}(key.name); }
};
