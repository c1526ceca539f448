#pragma once

#include <boost/core/demangle.hpp>
#include <concepts>
#include <functional>
#include <memory>
#include <ranges>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/bytes.h"
#include "engine/error.h"
#include "engine/text.h"
#include "engine/type_key.h"

namespace quintara::toolbox {

// The result of reading a T: a record by value, a polymorphic class as a pointer.
template<class T> using Deserialized = std::conditional_t<std::is_polymorphic_v<T>, std::unique_ptr<T>, T>;

// Writes and reads a T. Most records need no serializer, because engine/bytes.h can write them. It is for data that is
// not in the record itself: its dynamic class, or what is needed to read it.
template<class T> class ISerializer {
public:
    virtual ~ISerializer() = default;
    virtual void Serialize(engine::ByteWriter& writer, const T& value) const = 0;
    virtual Deserialized<T> Deserialize(engine::ByteReader& reader) const = 0;
};

template<class T> using SerializerPtr = std::shared_ptr<const ISerializer<T>>;

// For records that have a Transfer function (see engine/bytes.h).
template<class T> class RecordSerializer : public ISerializer<T> {
public:
    void Serialize(engine::ByteWriter& writer, const T& value) const override { writer(value); }
    Deserialized<T> Deserialize(engine::ByteReader& reader) const override {
        if constexpr (std::is_polymorphic_v<T>) {
            auto value = std::make_unique<T>();
            reader(*value);
            return value;
        } else {
            return reader.Read<T>();
        }
    }
};

// Calls two given functions.
template<class T> class DelegatedSerializer : public ISerializer<T> {
public:
    using SerializeDelegate = std::function<void(engine::ByteWriter&, const T&)>;
    using DeserializeDelegate = std::function<Deserialized<T>(engine::ByteReader&)>;

    DelegatedSerializer(SerializeDelegate serialize, DeserializeDelegate deserialize)
        : serialize(std::move(serialize)),
          deserialize(std::move(deserialize)) {}

    void Serialize(engine::ByteWriter& writer, const T& value) const override { serialize(writer, value); }
    Deserialized<T> Deserialize(engine::ByteReader& reader) const override { return deserialize(reader); }

private:
    SerializeDelegate serialize;
    DeserializeDelegate deserialize;
};

// Adapts the serializer of a subclass to its base class.
template<class TBase, std::derived_from<TBase> TSpecific> class GenericSerializer : public ISerializer<TBase> {
public:
    explicit GenericSerializer(SerializerPtr<TSpecific> serializer) : serializer(std::move(serializer)) {}

    void Serialize(engine::ByteWriter& writer, const TBase& value) const override {
        const auto* specific = dynamic_cast<const TSpecific*>(&value);
        if (!specific) throw engine::InvalidCastError("No " + std::string(engine::SimpleName<TSpecific>()));
        serializer->Serialize(writer, *specific);
    }
    std::unique_ptr<TBase> Deserialize(engine::ByteReader& reader) const override {
        return serializer->Deserialize(reader);
    }

private:
    SerializerPtr<TSpecific> serializer;
};

// Writes and reads a list whose items need a serializer: the count, then each item. It can write any range of items or
// pointers to them.
template<class T> class IEnumerableSerializer {
public:
    explicit IEnumerableSerializer(SerializerPtr<T> serializer) : serializer(std::move(serializer)) {}

    void Serialize(engine::ByteWriter& writer, const std::ranges::sized_range auto& values) const {
        writer.WriteCount(std::ranges::size(values));
        for (const auto& value : values) serializer->Serialize(writer, Item(value));
    }
    std::vector<Deserialized<T>> Deserialize(engine::ByteReader& reader) const {
        std::vector<Deserialized<T>> values;
        for (auto left = reader.ReadCount(); left > 0; --left) values.push_back(serializer->Deserialize(reader));
        return values;
    }

private:
    static const T& Item(const T& value) { return value; }
    static const T& Item(const auto& pointer) {
        if (!pointer) throw engine::NullReferenceError(engine::SimpleName<T>());
        return *pointer;
    }

    SerializerPtr<T> serializer;
};

// A serializer for a family of classes. Each class has an id, which is written before the value.
//
//     class ActionSerializer : public ComplexTypeSerializer<IAction> {
//     public:
//         ActionSerializer() {
//             RegisterType<SelectEntryAction>(101);
//             RegisterType<LockInSelectionAction>(103);
//         }
//     };
template<class TType> class ComplexTypeSerializer : public ISerializer<TType> {
public:
    template<std::derived_from<TType> T> void RegisterType(int id, SerializerPtr<T> serializer) {
        if (idLookUp.contains(typeid(T))) Fail("[{0}] The type '{1}' is already registered", FullName(typeid(T)));
        if (GetSerializerType(id)) Fail("[{0}] The action id '{1}' is already used!", id);
        serializers.emplace(id, std::make_unique<GenericSerializer<TType, T>>(std::move(serializer)));
        idLookUp.emplace(typeid(T), id);
    }
    template<std::derived_from<TType> T> void RegisterType(int id) {
        RegisterType<T>(id, std::make_shared<RecordSerializer<T>>());
    }

    // The class of the serializer for this id; null for an unknown id.
    const std::type_info* GetSerializerType(int id) const {
        const auto found = serializers.find(id);
        return found == serializers.end() ? nullptr : &typeid(*found->second);
    }

    void Serialize(engine::ByteWriter& writer, const TType& value) const override {
        const auto id = idLookUp.find(typeid(value));
        if (id == idLookUp.end()) {
            Fail("[{0}] No registered action id found for action '{1}'!", FullName(typeid(value)));
        }
        writer(id->second);
        serializers.at(id->second)->Serialize(writer, value);
    }
    std::unique_ptr<TType> Deserialize(engine::ByteReader& reader) const override {
        const int id = reader.Read<int>();
        const auto serializer = serializers.find(id);
        if (serializer == serializers.end()) Fail<engine::DataError>("[{0}] Deserializing of value '{1}' failed!", id);
        return serializer->second->Deserialize(reader);
    }

private:
    template<class Kind = engine::Error>
    [[noreturn]] void Fail(std::string_view message, const engine::FormatArgument& subject) const {
        throw Kind(engine::Format(message, engine::SimpleName(typeid(*this)), subject));
    }
    static std::string FullName(const std::type_info& type) { return boost::core::demangle(type.name()); }

    std::unordered_map<int, std::unique_ptr<ISerializer<TType>>> serializers;
    std::unordered_map<std::type_index, int> idLookUp;
};

}
