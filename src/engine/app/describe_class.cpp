#include "engine/app/describe_class.h"

#include <algorithm>
#include <iomanip>
#include <regex>
#include <sstream>
#include <vector>

#include "engine/description.h"
#include "engine/text.h"

namespace quintara::engine {

namespace {

using ClassList = std::vector<const Class*>;

// Shortens "std::vector<quintara::ui::Theme>" to "vector<Theme>".
std::string ReadableType(const FieldType& type) {
    static const std::regex nameSpaces(R"((\w+::)+)"), text(R"(basic_string<char>|string)");
    return std::regex_replace(std::regex_replace(std::string(type.key.Name()), nameSpaces, ""), text, "text");
}

// Adds the class, its bases, the records in its fields, and so on recursively.
void Collect(const Class& type, ClassList& to) {
    if (std::ranges::find(to, &type) != to.end()) return;
    to.push_back(&type);
    for (const auto& base : type.bases) Collect(base.type, to);
    for (const auto& field : type.fields) {
        if (const Class* const record = field.type->recordClass()) Collect(*record, to);
    }
}

const Class* FindAnyClass(const std::string& name) {
    if (const Class* const found = Classes::Find(name)) return found;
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
        out << "  " << std::left << std::setw(28) << field.name << ' ' << ReadableType(*field.type);
        if (const auto names = field.type->enumNames(); !names.empty()) out << ": " << Join(names);
        out << '\n';
    }
    if (!operations.empty()) out << "  can be called: " << Join(operations) << '\n';
}

}

std::string DescribeClass(const std::string& name) {
    const Class* const type = FindAnyClass(name);
    if (!type) throw Error(Format("There is no class '{0}' that data can name", name));
    ClassList all;
    Collect(*type, all);
    std::ostringstream out;
    for (const Class* const each : all) Print(*each, out);
    return out.str();
}

}
