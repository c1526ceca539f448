#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/bytes.h"
#include "engine/description.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

// A localized text as it is authored, stored and sent:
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

    static LocalizedTextDefinition Text(const std::string& key);  // no text when the key is empty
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

// In data a key of the tables, a number, or the whole record.
template<> struct Codec<ui::LocalizedTextDefinition> : detail::PlainCodec<ui::LocalizedTextDefinition> {
    static void Read(ui::LocalizedTextDefinition& to, const JsonValue& json);
    static void Write(const ui::LocalizedTextDefinition& value, JsonWriter& json);
};

// In data a key of the tables. What does not look like one, as it has blanks or no "_", stands for itself.
template<> struct Codec<ui::SharedText> : detail::PlainCodec<ui::SharedText> {
    static void Read(ui::SharedText& to, const JsonValue& json);
    static void Write(const ui::SharedText& value, JsonWriter& json) { json.Text(value.Localize()); }
};

}
