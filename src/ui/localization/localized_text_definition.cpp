/*
 * Turns text definitions into SharedText objects for the screens, and moves them in and out of
 * bytes and JSON. A definition holds a type, a value string and a flat list of parameters; numbers
 * travel as digits and are parsed when Create builds the text. Both Transfer directions must agree
 * on the order of the fields and on what an empty definition leaves out.
 */
#include "ui/localization/localized_text_definition.h"

#include <climits>

#include "app/services/game_options_service.h"

namespace quintara::ui {

using Definition = LocalizedTextDefinition;
using Type = Definition::Type;

void Definition::Parameter::Describe(engine::Description<Parameter>& d) {
    d.Field<&Parameter::type>("Type").Field<&Parameter::value>("Value");
}

void Definition::Describe(engine::Description<Definition>& d) {
    using D = Definition;
    d.Fields<&D::type, &D::value, &D::parameters>();
}

void Definition::Parameter::Transfer(engine::ByteWriter& bytes, const Parameter& parameter) {
    bytes(parameter.type);
    if (parameter.type != Type::Empty) bytes(parameter.value);
}
// An empty parameter takes up its type alone, as in the writer; reading a value here would consume
// the bytes of the next item.
void Definition::Parameter::Transfer(engine::ByteReader& bytes, Parameter& parameter) {
    parameter = {bytes.Read<Type>()};
    if (parameter.type != Type::Empty) bytes(parameter.value);
}

void Definition::Transfer(engine::ByteWriter& bytes, const Definition& definition) {
    bytes(definition.type);
    if (definition.HasValue()) bytes(definition.value, definition.parameters);
}
void Definition::Transfer(engine::ByteReader& bytes, Definition& definition) {
    // Replaces the whole definition, so that parameters it held before do not mix with those
    // appended below.
    definition = {bytes.Read<Type>()};
    if (!definition.HasValue()) return;
    bytes(definition.value);
    for (int left = bytes.Read<int>(); left > 0; --left) definition.parameters.push_back(bytes.Read<Parameter>());
}

Definition Definition::Text(const std::string& key) { return key.empty() ? Definition() : Complex(key); }
Definition Definition::Number(int number) { return {Type::Number, std::to_string(number)}; }
Definition Definition::Complex(std::string key) { return {Type::Text, std::move(key)}; }

Definition& Definition::AddNumberParameter(int number) {
    parameters.push_back({Type::Number, std::to_string(number)});
    return *this;
}
Definition& Definition::AddTextParameter(std::string key) {
    parameters.push_back({Type::Text, std::move(key)});
    return *this;
}
Definition& Definition::AddFixedParameter(std::string text) {
    parameters.push_back({Type::Fixed, std::move(text)});
    return *this;
}

// Parameters go through this same function with an empty list, so they cannot have parameters of
// their own. The value "20" with Type::Number becomes LocalizedNumber(20); a value that cannot be
// parsed gives 0.
static SharedText Create(Type type, const std::string& value, const std::vector<Definition::Parameter>& parameters) {
    if (type == Type::Fixed) return FixedLocalizedText(value);
    if (type == Type::Number) return LocalizedNumber(app::ParseOptionText<int>(value).value_or(0));
    if (type != Type::Text) return EmptyText();
    std::vector<TextParameter> texts;
    for (const auto& parameter : parameters) texts.emplace_back(Create(parameter.type, parameter.value, {}));
    return LocalizedText(value, std::move(texts));
}

SharedText Definition::Create() const { return ui::Create(type, value, parameters); }

// Passes the text's own key first, then those of its text parameters. Fixed strings and numbers
// are not keys, so they are left out.
void Definition::GetRequiredKeys(const std::function<void(const std::string&)>& validator) const {
    if (type != Type::Text) return;
    validator(value);
    for (const Parameter& parameter : parameters) {
        if (parameter.type == Type::Text) validator(parameter.value);
    }
}

}

void quintara::engine::Codec<quintara::ui::SharedText>::Read(ui::SharedText& to, const JsonValue& json) {
    std::string text(json.Text());
    // "label_ok" is a key; "Hello" has no underscore and "see label_ok" has a space, so both are
    // shown as written.
    const bool isKey = text.find('_') != text.npos && text.find(' ') == text.npos;
    to = isKey ? ui::SharedText(ui::LocalizedText(std::move(text))) : ui::FixedLocalizedText(std::move(text));
}

void quintara::engine::Codec<quintara::ui::LocalizedTextDefinition>::Read(ui::LocalizedTextDefinition& to,
                                                                          const JsonValue& json) {
    if (json.IsObject()) return ClassOf<ui::LocalizedTextDefinition>().Read(&to, json);
    // A string is taken as a key without the test that SharedText uses, so "Hello" becomes a key
    // here.
    to = json.IsText() ? ui::LocalizedTextDefinition::Text(std::string(json.Text()))
                       : ui::LocalizedTextDefinition::Number(static_cast<int>(json.Integer(INT_MIN, INT_MAX)));
}

void quintara::engine::Codec<quintara::ui::LocalizedTextDefinition>::Write(const ui::LocalizedTextDefinition& value,
                                                                           JsonWriter& json) {
    // The full record is written even if the definition was read from a plain key or number; Read
    // takes it through its object branch.
    json.BeginObject();
    ClassOf<ui::LocalizedTextDefinition>().WriteMembers(&value, json);
    json.EndObject();
}
