#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/callback.h"
#include "engine/codec.h"
#include "engine/error.h"
#include "engine/life.h"
#include "engine/type_key.h"

namespace quintara::engine {

class Asset;
class Class;
class SceneObject;

// An argument for an operation that data calls by its name.
using CallArgument = std::variant<std::monostate, bool, std::int64_t, double, std::string, const Asset*>;

// The functions for the type of a field. There is one table per type.
struct FieldType {
    TypeKey key;
    void (*read)(void* to, const JsonValue& json);
    void (*write)(const void* value, JsonWriter& json);
    void (*copy)(void* to, const void* from, const Twins& twins);
    // Sets a reference to the object or to its first matching component; false if it has none. Null if the type is not
    // a reference.
    bool (*refer)(void* to, SceneObject& object);
    bool (*isNullReference)(const void* value);
    // For `DescribeClass`. They look through lists, maps and pointers to the type inside.
    const Class* (*recordClass)();  // returns null if the type is not a record
    std::vector<std::string> (*enumNames)();
};

namespace detail {

// The type inside a list, a map or a pointer, or else the type itself.
template<class M> struct Held { using Type = M; };
template<class M>
requires requires { typename M::value_type; }
struct Held<M> : Held<typename M::value_type> {};
template<class K, class V> struct Held<std::map<K, V>> : Held<V> {};
template<class T> struct Held<std::unique_ptr<T>> : Held<T> {};

}

// Describes a class for data, as filled by its Describe function. An object is passed as a pointer to exactly this
// class.
class Class {
public:
    struct Field {
        std::string_view name;
        const FieldType* type;
        void* (*at)(void* object);
        bool isOptional = false;
    };
    struct Base {
        const Class& type;
        void* (*up)(void* object);
    };
    struct Operation {
        std::string_view name;
        void (*call)(void* object, const CallArgument& argument);
    };

    explicit Class(TypeKey key) : name(key.Name()), key(key) {}

    std::string_view name;
    TypeKey key;
    std::vector<Base> bases;
    std::vector<Field> fields;  // without those of the bases
    std::vector<Operation> operations;
    std::unique_ptr<Living> (*make)() = nullptr;  // null if the class is abstract or a plain record

    // Missing members keep their values. Unknown members are ignored, unless the document is strict.
    void Read(void* object, const JsonValue& json) const;
    void WriteMembers(const void* object, JsonWriter& json) const;  // base class first
    void Copy(void* to, const void* from, const Twins& twins) const;

    // These search the bases, too, and adjust `object` to the class in which they found the member.
    const Field* FindField(std::string_view fieldName, void*& object) const;
    const Operation* FindOperation(std::string_view operationName, void*& object) const;

    bool IsA(TypeKey base) const;

    std::string FieldNames() const;  // such as "onClick, colors", with those of the bases first

    // Names of references that are null but not optional, including those of the bases.
    std::vector<std::string_view> MissingReferences(const void* object) const;

private:
    void ReadMembers(void* object, const JsonValue& json) const;
};

template<class T> const Class& ClassOf();

// Describes the fields and operations of a class, in its static function Describe:
//
//     void SceneLoader::Describe(Description<SceneLoader>& d) {
//         using D = SceneLoader;
//         d.Base<Component>().Fields<&D::sceneName, &D::delay>().Call<&D::LoadScene>("LoadScene");
//     }
//
// Fields are written in this order. Records that are sent or stored spell out their names, .Field<&D::id>("id"), so
// that renaming a member cannot change the format.
template<class T> class Description {
public:
    explicit Description(Class& target) : target(target) {}

    template<class B> Description& Base() {
        static_assert(std::is_base_of_v<B, T>);
        target.bases.push_back({ClassOf<B>(), [](void* o) -> void* { return static_cast<B*>(static_cast<T*>(o)); }});
        return *this;
    }

    template<auto member> Description& Field(std::string_view name) {
        using M = std::remove_cvref_t<decltype(std::declval<T&>().*member)>;
        target.fields.push_back({name, &typeOf<M>, [](void* o) -> void* {
                                     return const_cast<std::remove_const_t<M>*>(&(static_cast<T*>(o)->*member));
                                 }});
        return *this;
    }

    // Adds fields whose names in data are those in the code.
    template<auto... members> Description& Fields() { return (Field<members>(detail::MethodName<members>()), ...); }

    // References that may be null in a template. The asset check reports all others that are null in a dialog or its
    // widgets.
    template<auto... members> Description& OptionalFields() {
        ((Fields<members>(), target.fields.back().isOptional = true), ...);
        return *this;
    }

    template<auto method> Description& Call(std::string_view name) {
        target.operations.push_back(
            {name, [](void* o, const CallArgument& argument) { Invoke(*static_cast<T*>(o), method, argument); }});
        return *this;
    }

private:
    template<class M> static constexpr auto Referrer() -> bool (*)(void*, SceneObject&) {
        if constexpr (requires(M & to, SceneObject & object) { Codec<M>::Refer(to, object); })
            return [](void* to, SceneObject& object) { return Codec<M>::Refer(*static_cast<M*>(to), object); };
        else
            return nullptr;
    }

    template<class M> static bool IsNullReference(const void* value) {
        if constexpr (requires(M & to, SceneObject & object) {
                          Codec<M>::Refer(to, object);
                          !to;
                      })
            return !*static_cast<const M*>(value);
        else
            return false;
    }

    template<class H> static const Class* RecordClass() {
        if constexpr (detail::Described<H>)
            return &ClassOf<H>();
        else
            return nullptr;
    }

    template<class H> static std::vector<std::string> NamesOfMembers() {
        if constexpr (std::is_enum_v<H>)
            return EnumNames<H>();
        else
            return {};
    }

    template<class M> static constexpr FieldType typeOf{
        TypeKey::Of<M>(),
        [](void* to, const JsonValue& json) { Codec<M>::Read(*static_cast<M*>(to), json); },
        [](const void* value, JsonWriter& json) { Codec<M>::Write(*static_cast<const M*>(value), json); },
        [](void* to, const void* from, const Twins& twins) {
            Codec<M>::Copy(*static_cast<M*>(to), *static_cast<const M*>(from), twins);
        },
        Referrer<M>(),
        &IsNullReference<M>,
        &RecordClass<typename detail::Held<M>::Type>,
        &NamesOfMembers<typename detail::Held<M>::Type>};

    template<class R, class C> static void Invoke(T& object, R (C::*method)(), const CallArgument&) {
        (object.*method)();
    }
    template<class R, class C, class A> static void Invoke(T& object, R (C::*method)(A), const CallArgument& argument) {
        (object.*method)(Convert<std::remove_cvref_t<A>>(argument));
    }
    template<class A> static A Convert(const CallArgument& argument) {
        if constexpr (std::is_pointer_v<A>) {
            const auto* asset = std::get_if<const Asset*>(&argument);
            return asset ? dynamic_cast<A>(*asset) : nullptr;
        } else if constexpr (std::is_same_v<A, std::string>) {
            const auto* text = std::get_if<std::string>(&argument);
            return text ? *text : A();
        } else {
            if (const auto* number = std::get_if<std::int64_t>(&argument)) return static_cast<A>(*number);
            if (const auto* flag = std::get_if<bool>(&argument)) return static_cast<A>(*flag);
            const auto* real = std::get_if<double>(&argument);
            return real ? static_cast<A>(*real) : A();
        }
    }

    Class& target;
};

template<class T> const Class& ClassOf() {
    static const Class& type = []() -> const Class& {
        auto* made = new Class(TypeKey::Of<T>());  // never freed: data refers to it
        Description<T> description(*made);
        T::Describe(description);
        if constexpr (std::is_base_of_v<Living, T> && std::is_default_constructible_v<T>) {
            made->make = []() -> std::unique_ptr<Living> { return std::make_unique<T>(); };
        }
        return *made;
    }();
    return type;
}

// Describes a class that has no fields of its own:
//
//     class WaterTokenEffectDefinition : public WithoutFields<WaterTokenEffectDefinition, ATokenEffectDefinition> {
template<class Derived, class B> class WithoutFields : public B {
public:
    static void Describe(Description<Derived>& d) { d.template Base<B>(); }
};

// The classes that data can name. Each folder has a function that registers its own.
namespace Classes {

void Register(const Class& type, std::type_index index);
template<class... T> void Register() { (Register(ClassOf<T>(), typeid(T)), ...); }

const Class* Find(std::string_view name);
const Class& Of(const Living& object);  // by its dynamic type; throws if that class is not registered
std::vector<const Class*> All();        // sorted by name

// Calls an operation of the object by name. Returns false if there is none.
bool Call(Living& object, std::string_view operation, const CallArgument& argument = {});

}

// Reads and writes plain records as JSON.
template<class T> std::string ToJson(const T& record) {
    JsonWriter json;
    Codec<T>::Write(record, json);
    return json.Take();
}
template<class T> void FromJson(T& record, std::string_view text, std::string name = std::string(SimpleName<T>())) {
    const JsonDocument document(std::move(name), text);
    Codec<T>::Read(record, document.Root());
}

template<detail::Described T> struct Codec<T> {
    static void Read(T& to, const JsonValue& json) { ClassOf<T>().Read(&to, json); }
    static void Write(const T& value, JsonWriter& json) {
        json.BeginObject();
        ClassOf<T>().WriteMembers(&value, json);
        json.EndObject();
    }
    static void Copy(T& to, const T& from, const Twins& twins) { ClassOf<T>().Copy(&to, &from, twins); }
};

namespace detail {

std::unique_ptr<Living> ReadAnyClass(const JsonValue& json, const Class& base);
void WriteAnyClass(const Living* object, JsonWriter& json);
std::unique_ptr<Living> CopyAnyClass(const Living& from, const Twins& twins);

}

// A record of T or of any class derived from it: {"type": "DamageEffect", ...}.
template<detail::Described T> struct Codec<std::unique_ptr<T>> {
    static void Read(std::unique_ptr<T>& to, const JsonValue& json) {
        to = json.IsNull() ? nullptr : Cast(detail::ReadAnyClass(json, ClassOf<T>()));
    }
    static void Write(const std::unique_ptr<T>& value, JsonWriter& json) { detail::WriteAnyClass(value.get(), json); }
    static void Copy(std::unique_ptr<T>& to, const std::unique_ptr<T>& from, const Twins& twins) {
        to = from ? Cast(detail::CopyAnyClass(*from, twins)) : nullptr;
    }

private:
    static std::unique_ptr<T> Cast(std::unique_ptr<Living> made) {
        return std::unique_ptr<T>(dynamic_cast<T*>(made.release()));
    }
};

}
