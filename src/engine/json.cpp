#include "engine/json.h"

#include <algorithm>
#include <boost/json/monotonic_resource.hpp>
#include <boost/json/parse_options.hpp>
#include <boost/json/stream_parser.hpp>
#include <boost/json/value.hpp>
#include <charconv>
#include <cmath>

#include "engine/text.h"

namespace quintara::engine {

namespace json = boost::json;

bool JsonValue::IsNull() const { return value->is_null(); }
bool JsonValue::IsObject() const { return value->is_object(); }
bool JsonValue::IsArray() const { return value->is_array(); }
bool JsonValue::IsBool() const { return value->is_bool(); }
bool JsonValue::IsText() const { return value->is_string(); }

bool JsonValue::Bool() const {
    if (const bool* flag = value->if_bool()) return *flag;
    Fail("expected true or false");
}

std::int64_t JsonValue::Integer(std::int64_t min, std::int64_t max) const {
    std::int64_t number = 0;
    if (const auto* integer = value->if_int64()) {
        number = *integer;
    } else if (const auto* real = value->if_double(); real && std::abs(*real) < 9e15 && std::trunc(*real) == *real) {
        number = static_cast<std::int64_t>(*real);
    } else {
        Fail("expected a whole number");
    }
    if (number < min || number > max) Fail(Format("{0} is not between {1} and {2}", number, min, max));
    return number;
}

std::uint64_t JsonValue::Unsigned() const {
    if (const auto* big = value->if_uint64()) return *big;
    return static_cast<std::uint64_t>(Integer(0, INT64_MAX));
}

double JsonValue::Number() const {
    if (const auto* real = value->if_double()) return *real;
    if (const auto* integer = value->if_int64()) return static_cast<double>(*integer);
    if (const auto* big = value->if_uint64()) return static_cast<double>(*big);
    Fail("expected a number");
}

std::string_view JsonValue::Text() const {
    if (const auto* text = value->if_string()) return {text->data(), text->size()};
    Fail("expected a text");
}

std::size_t JsonValue::Size() const {
    if (const auto* array = value->if_array()) return array->size();
    if (const auto* object = value->if_object()) return object->size();
    Fail("expected a list");
}

JsonValue JsonValue::operator[](std::size_t i) const {
    if (const auto* array = value->if_array()) return {&(*array)[i], this, {}, i};
    const auto& member = value->get_object().begin()[i];
    return {&member.value(), this, {member.key().data(), member.key().size()}, i};
}

std::optional<JsonValue> JsonValue::Find(std::string_view member) const {
    const auto* object = value->if_object();
    if (!object) Fail("expected an object");
    const auto* found = object->if_contains(member);
    if (!found) return std::nullopt;
    return JsonValue(found, this, member, 0);
}

const JsonDocument& JsonValue::Document() const {
    const JsonValue* top = this;
    while (top->parent) top = top->parent;
    return *top->document;
}

bool JsonValue::IsStrict() const { return Document().isStrict; }
ReferenceResolver* JsonValue::Resolver() const { return Document().resolver; }

std::string JsonValue::Place() const {
    if (!parent) return "";
    const std::string before = parent->Place();
    if (key.empty()) return before + "[" + std::to_string(index) + "]";
    return before.empty() ? std::string(key) : before + "." + std::string(key);
}

void JsonValue::Fail(std::string_view what) const {
    const std::string place = Place();
    throw DataError(Document().Name() + ": " + (place.empty() ? "" : place + ": ") + std::string(what));
}

JsonDocument::JsonDocument(std::string documentName, std::string_view text)
    : name(std::move(documentName)),
      root(nullptr, nullptr, {}, 0) {
    boost::system::error_code error;
    json::parse_options options;
    options.max_depth = 100;
    json::stream_parser parser(json::make_shared_resource<json::monotonic_resource>(text.size() + 64), options);
    const std::size_t good = parser.write_some(text.data(), text.size(), error);
    if (!error && good < text.size()) error = json::make_error_code(json::error::extra_data);
    if (!error) parser.finish(error);
    if (error) {
        const auto before = text.substr(0, good);
        const auto line = std::count(before.begin(), before.end(), '\n') + 1;
        const auto column = before.size() - (before.rfind('\n') + 1) + 1;
        throw DataError(Format("{0}: line {1}, column {2}: {3}", name, line, column, error.message()));
    }
    value = std::make_unique<json::value>(parser.release());
    root.value = value.get();
    root.document = this;
}

JsonDocument::~JsonDocument() = default;

void JsonWriter::Open(char bracket) {
    Raw({&bracket, 1});
    needsComma = false;
}

void JsonWriter::Close(char bracket) {
    text += bracket;
    needsComma = true;
}

void JsonWriter::Raw(std::string_view value) {
    if (needsComma) text += ',';
    text += value;
    needsComma = true;
}

void JsonWriter::Key(std::string_view name) {
    if (needsComma) text += ',';
    Quote(name);
    text += ':';
    needsComma = false;
}

void JsonWriter::Text(std::string_view value) {
    if (needsComma) text += ',';
    Quote(value);
    needsComma = true;
}

void JsonWriter::Quote(std::string_view value) {
    text += '"';
    std::size_t written = 0;
    for (std::size_t i = 0; i < value.size(); ++i) {
        const auto c = static_cast<unsigned char>(value[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        text += value.substr(written, i - written);
        written = i + 1;
        constexpr std::string_view names = "btn?fr";
        if (c == '"' || c == '\\') {
            text += {'\\', static_cast<char>(c)};
        } else if (c >= '\b' && c <= '\r' && c != '\v') {
            text += {'\\', names[c - '\b']};
        } else {
            text += Format("\\u{0:X4}", c);
        }
    }
    text += value.substr(written);
    text += '"';
}

namespace {

template<class T> std::string_view Digits(char (&buffer)[40], T value) {
    return {buffer, static_cast<std::size_t>(std::to_chars(buffer, buffer + sizeof buffer, value).ptr - buffer)};
}

}

void JsonWriter::Integer(std::int64_t value) {
    char buffer[40];
    Raw(Digits(buffer, value));
}

void JsonWriter::Unsigned(std::uint64_t value) {
    char buffer[40];
    Raw(Digits(buffer, value));
}

void JsonWriter::Number(double value) {
    char buffer[40];
    Raw(std::isfinite(value) ? Digits(buffer, value) : "0");  // JSON has no other numbers
}

void JsonWriter::Number(float value) {
    char buffer[40];
    Raw(std::isfinite(value) ? Digits(buffer, value) : "0");
}

}
