#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/error.h"

namespace boost::json {
class value;
}

namespace quintara::engine {

class ReferenceResolver;

// A value in a parsed JSON text. It knows its position for error messages. Lives as long as the document and, below the
// root, as long as the value that it was taken from.
class JsonValue {
public:
    bool IsNull() const;
    bool IsObject() const;
    bool IsArray() const;
    bool IsText() const;
    bool IsBool() const;

    // These throw a DataError when the value is of another kind, or does not fit.
    bool Bool() const;
    std::int64_t Integer(std::int64_t min, std::int64_t max) const;
    std::uint64_t Unsigned() const;
    double Number() const;
    std::string_view Text() const;
    std::size_t Size() const;                   // of an array or object
    JsonValue operator[](std::size_t i) const;  // an item of an array, or a member of an object in its order
    std::string_view Key() const { return key; }

    // A member of an object, when it has it.
    std::optional<JsonValue> Find(std::string_view member) const;

    std::string Place() const;
    [[noreturn]] void Fail(std::string_view what) const;

    // Finds the objects to which texts in this document refer; null for plain records.
    ReferenceResolver* Resolver() const;
    bool IsStrict() const;

private:
    friend class JsonDocument;
    JsonValue(const boost::json::value* value, const JsonValue* parent, std::string_view key, std::size_t index)
        : value(value),
          parent(parent),
          key(key),
          index(index) {}
    const class JsonDocument& Document() const;

    const boost::json::value* value;
    const JsonValue* parent;
    std::string_view key;
    std::size_t index;
    const class JsonDocument* document = nullptr;  // only set for the root
};

// A parsed text. `name` says in errors where it comes from: a file, a request.
class JsonDocument {
public:
    JsonDocument(std::string name, std::string_view text);
    ~JsonDocument();
    JsonDocument(const JsonDocument&) = delete;
    JsonDocument& operator=(const JsonDocument&) = delete;

    const JsonValue& Root() const { return root; }
    const std::string& Name() const { return name; }

    ReferenceResolver* resolver = nullptr;
    bool isStrict = false;  // unknown members are errors, because in authored files they are typing mistakes

private:
    std::string name;
    std::unique_ptr<boost::json::value> value;
    JsonValue root;
};

// Writes without white space.
class JsonWriter {
public:
    void BeginObject() { Open('{'); }
    void EndObject() { Close('}'); }
    void BeginArray() { Open('['); }
    void EndArray() { Close(']'); }
    void Key(std::string_view name);

    void Null() { Raw("null"); }
    void Bool(bool value) { Raw(value ? "true" : "false"); }
    void Integer(std::int64_t value);
    void Unsigned(std::uint64_t value);
    void Number(double value);
    void Number(float value);
    void Text(std::string_view value);

    std::string Take() { return std::move(text); }

private:
    void Open(char bracket);
    void Close(char bracket);
    void Raw(std::string_view value);
    void Quote(std::string_view value);

    std::string text;
    bool needsComma = false;
};

}
