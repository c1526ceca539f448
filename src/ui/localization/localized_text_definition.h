#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/bytes.h"
#include "engine/description.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

// A localized text that can be authored, stored and sent:
//
//     package.description = LocalizedTextDefinition::Complex("label_rewardAmount").AddNumberParameter(20);
struct LocalizedTextDefinition {
    enum class Type { Empty, Text, Fixed, Number };

    // A key, a string or the digits of a number.
    struct Parameter {
        static void Describe(engine::Description<Parameter>& d);
        static void Transfer(engine::ByteWriter& bytes, const Parameter& parameter);
        static void Transfer(engine::ByteReader& bytes, Parameter& parameter);

        Type type = Type::Empty;
        std::string value;
        friend bool operator==(const Parameter&, const Parameter&) = default;
    };

    static void Describe(engine::Description<LocalizedTextDefinition>& d);
    static void Transfer(engine::ByteWriter& bytes, const LocalizedTextDefinition& definition);
    static void Transfer(engine::ByteReader& bytes, LocalizedTextDefinition& definition);

    static LocalizedTextDefinition Text(const std::string& key);  // an empty key gives an empty definition
    static LocalizedTextDefinition Number(int number);
    static LocalizedTextDefinition Complex(std::string key);
    LocalizedTextDefinition& AddNumberParameter(int number);
    LocalizedTextDefinition& AddTextParameter(std::string key);
    LocalizedTextDefinition& AddFixedParameter(std::string text);

    bool HasValue() const { return type != Type::Empty; }
    SharedText Create() const;
    void GetRequiredKeys(const std::function<void(const std::string&)>& validator) const;

    Type type = Type::Empty;
    std::string value;
    std::vector<Parameter> parameters;
    friend bool operator==(const LocalizedTextDefinition&, const LocalizedTextDefinition&) = default;
};

}

namespace quintara::engine {

// In data, this is a text key, a number, or the whole record.
template<> struct Codec<ui::LocalizedTextDefinition> : detail::PlainCodec<ui::LocalizedTextDefinition> {
    static void Read(ui::LocalizedTextDefinition& to, const JsonValue& json);
    static void Write(const ui::LocalizedTextDefinition& value, JsonWriter& json);
};

// In data, this is a text key. A string that does not look like a key, because it has spaces or no "_", is used as the
// text itself.
template<> struct Codec<ui::SharedText> : detail::PlainCodec<ui::SharedText> {
    static void Read(ui::SharedText& to, const JsonValue& json);
    static void Write(const ui::SharedText& value, JsonWriter& json) { json.Text(value.Localize()); }
};

}
