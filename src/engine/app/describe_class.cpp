/*
 * Builds the text that tells what data can write for a class. The name is looked up among the
 * registered classes and then among the records that these contain. The bases and field records of
 * the class are collected and printed with it, and the types of their fields choose the rows of
 * the value table that follow. A name that is no class but matches a row prints that row alone.
 */
#include "engine/app/describe_class.h"

#include <algorithm>
#include <iomanip>
#include <regex>
#include <set>
#include <sstream>
#include <vector>

#include "engine/description.h"
#include "engine/text.h"

namespace quintara::engine {

namespace {

using ClassList = std::vector<const Class*>;

// Shortens "std::vector<quintara::ui::Theme>" to "vector<Theme>".
std::string ReadableType(const FieldType& type) {
    // The namespaces go first: "std::basic_string<char>" becomes "basic_string<char>" and then
    // "text".
    static const std::regex nameSpaces(R"((\w+::)+)"), text(R"(basic_string<char>|string)");
    return std::regex_replace(std::regex_replace(std::string(type.key.Name()), nameSpaces, ""), text, "text");
}

// How data writes the values of types that are no records. The first row whose pattern occurs in the type counts, so
// that "vector<Ref<Label>>" is a list of references.
struct ValueForm {
    const char *name, *pattern, *form;
};
// Wrappers stand before what they can wrap: "Range<Vector2>" also matches the Vector2 row, but the
// Range row comes first. The Curve pattern has no word boundary in front, so it also finds types
// whose names end in Curve.
constexpr ValueForm valueForms[] = {
    {"Ref<T>", R"(\bRef<)",
     R"("@Name" or "@Parent/Name:Class", an object of the same file; or the path of a template)"},
    {"Event<>", R"(\bEvent<)", R"([{"target": "@Menu", "call": "Close"}], with what "can be called" lists)"},
    {"Range<T>", R"(\bRange<)", R"(5, or {"from": 1, "to": 9} for a random value)"},
    {"Picture", R"(\bPicture\b)", R"("art/panel.svg")"},
    {"T*", R"(\*)", R"(the path of an asset without its ending, or the asset itself: {"type": ...})"},
    {"AssetReference", R"(\bAssetReference\b)", "the path of an asset, which is loaded later"},
    {"Sprite", R"(\bSprite\b)", R"("art/panel.svg", or what engine/ui/sprites.h shows)"},
    {"Borders", R"(\bBorders\b)", "[left, bottom, right, top]"},
    {"Color", R"(\bColor\b)", R"("#RRGGBB", "#RRGGBBAA", or "$Gold" from style/style.json)"},
    {"SharedText", R"(\bSharedText\b)", "a key of texts/, or a text with spaces that is used as it stands"},
    {"LocalizedTextDefinition", R"(\bLocalizedTextDefinition\b)", "a key of texts/, or a number"},
    {"Curve", R"(Curve\b)", "[[time, value], ...]"},
    {"TimeSpan", R"(\bTimeSpan\b)", "seconds"},
    {"Quaternion", R"(\bQuaternion\b)", "[x, y, z], angles in degrees"},
    {"Rect", R"(\bRect\b)", "[x, y, width, height]"},
    {"Vector2", R"(\bVector2\b)", "[x, y]"},
    {"Vector3", R"(\bVector3\b)", "[x, y, z]"},
    {"GridVector", R"(\bGridVector\b)", "[x, y]"},
    {"ParameterTests", R"(\bParameterTests\b)", R"("IsOpen and not IsLocked and Loops > 0")"},
    {"GraphParameter", R"(\bGraphParameter\b)", R"(its initial value, or "trigger")"},
    {"Looks", R"(\bLooks\b)", R"({"Heading": {"Label": {"size": 64}}})"},
};

const ValueForm* FindForm(const std::string& type) {
    const auto found = std::ranges::find_if(
        valueForms, [&](const ValueForm& form) { return std::regex_search(type, std::regex(form.pattern)); });
    return found == std::end(valueForms) ? nullptr : found;
}

// Adds the class, its bases, the records in its fields, and so on recursively.
void Collect(const Class& type, ClassList& to) {
    // The list is also the record of what was visited. A class enters it before its bases and
    // fields are followed, which ends the recursion for a record that contains itself.
    if (std::ranges::find(to, &type) != to.end()) return;
    to.push_back(&type);
    for (const auto& base : type.bases) Collect(base.type, to);
    for (const auto& field : type.fields) {
        if (const Class* const record = field.type->recordClass()) Collect(*record, to);
    }
}

const Class* FindAnyClass(const std::string& name) {
    if (const Class* const found = Classes::Find(name)) return found;
    // A record need not be registered itself, so it is searched among all that the registered
    // classes lead to. The list holds pointers, so the result stays valid without it.
    ClassList all;
    for (const Class* const type : Classes::All()) Collect(*type, all);
    const auto found = std::ranges::find(all, name, &Class::name);
    return found == all.end() ? nullptr : *found;
}

std::string Join(const std::vector<std::string>& texts) {
    std::string joined;
    for (const std::string& each : texts) joined.append(joined.empty() ? "" : ", ").append(each);
    return joined;
}

void Print(const Class& type, std::ostream& out) {
    std::vector<std::string> bases, operations;
    for (const auto& base : type.bases) bases.emplace_back(base.type.name);
    for (const auto& operation : type.operations) operations.emplace_back(operation.name);
    out << type.name << (bases.empty() ? "" : " : ") << Join(bases) << '\n';
    for (const auto& field : type.fields) {
        // The width holds for the next output only and is set again on each line. A name of more
        // than 28 characters pushes the type to the right and is not cut.
        out << "  " << std::left << std::setw(28) << field.name << ' ' << ReadableType(*field.type);
        if (const auto names = field.type->enumNames(); !names.empty()) out << ": " << Join(names);
        out << '\n';
    }
    if (!operations.empty()) out << "  can be called: " << Join(operations) << '\n';
}

}

std::string DescribeClass(const std::string& name) {
    std::ostringstream out;
    // Sorted by address, which for rows of one array is their order in the table, so the forms
    // come out in that order and once each.
    std::set<const ValueForm*> forms;
    if (const Class* const type = FindAnyClass(name)) {
        ClassList all;
        Collect(*type, all);
        for (const Class* const each : all) {
            Print(*each, out);
            for (const auto& field : each->fields) forms.insert(FindForm(ReadableType(*field.type)));
        }
    } else if (const ValueForm* const form = FindForm(name)) {
        forms.insert(form);
    } else {
        throw Error(Format("There is no class '{0}' that data can name", name));
    }
    // FindForm gives null for types without a row, such as int.
    forms.erase(nullptr);
    if (!forms.empty()) out << "In data:\n";
    for (const ValueForm* const form : forms) {
        out << "  " << std::left << std::setw(28) << form->name << ' ' << form->form << '\n';
    }
    return out.str();
}

}
