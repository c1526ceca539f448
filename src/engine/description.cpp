/*
 * Reads, writes, copies and checks objects through untyped pointers, guided by the description of
 * their class, and keeps the table of registered classes. Reading, writing and copying handle the
 * bases before the class's own fields. A pointer goes through `up` before a base uses it, because
 * a base can lie at another address within the object. The functions for any class choose the
 * description by the "type" in data or by the dynamic type, so a class must be registered before
 * they meet it.
 */
#include "engine/description.h"

#include <boost/algorithm/string/join.hpp>
#include <map>
#include <unordered_map>

#include "engine/text.h"

namespace quintara::engine {

void Class::Read(void* object, const JsonValue& json) const {
    if (json.IsNull() && !json.IsStrict()) return;  // a null in a message leaves the record as it is
    if (json.IsStrict()) {
        // Checked here and not in ReadMembers, because each base gets the same JSON there and
        // would reject the fields of the derived class. An unknown member fails before any field
        // has changed.
        for (std::size_t i = 0; i < json.Size(); ++i) {
            const JsonValue member = json[i];
            void* unused = nullptr;
            // "type" is no field: ReadAnyClass uses it to choose the class. Only the name matters
            // in this search, so the object may be null.
            if (member.Key() == "type" || FindField(member.Key(), unused)) continue;
            member.Fail(Format("{0} has no such field, but these: {1}", name, FieldNames()));
        }
    }
    ReadMembers(object, json);
}

void Class::ReadMembers(void* object, const JsonValue& json) const {
    // The members of all bases lie flat in the same JSON object, so it is passed on unchanged.
    for (const auto& base : bases) base.type.ReadMembers(base.up(object), json);
    for (const auto& field : fields) {
        const auto member = json.Find(field.name);
        if (!member) continue;
        try {
            field.type->read(field.at(object), *member);
        } catch (const DataError& error) {
            // Only fields that hold an enum have names here. Their error is extended by the
            // possible values, and other errors pass through as they are.
            const auto names = field.type->enumNames();
            if (names.empty()) throw;
            throw DataError(Format("{0}; possible are {1}", error.what(), boost::join(names, ", ")));
        }
    }
}

void Class::WriteMembers(const void* object, JsonWriter& json) const {
    // The accessors take a mutable pointer, but the object is only read.
    void* const own = const_cast<void*>(object);
    for (const auto& base : bases) base.type.WriteMembers(base.up(own), json);
    for (const auto& field : fields) {
        json.Key(field.name);
        field.type->write(field.at(own), json);
    }
}

std::string Class::FieldNames() const {
    std::string names;
    const auto add = [&names](std::string_view each) { names.append(names.empty() ? "" : ", ").append(each); };
    for (const auto& base : bases) {
        // A base without fields is skipped, since it would leave an empty entry between two
        // commas.
        if (const std::string inherited = base.type.FieldNames(); !inherited.empty()) add(inherited);
    }
    for (const auto& field : fields) add(field.name);
    return names;
}

std::vector<std::string_view> Class::MissingReferences(const void* object) const {
    void* const own = const_cast<void*>(object);
    std::vector<std::string_view> names;
    for (const auto& base : bases) {
        for (const std::string_view each : base.type.MissingReferences(base.up(own))) names.push_back(each);
    }
    for (const auto& field : fields) {
        // Types that are not references report false here, so they are never listed.
        if (!field.isOptional && field.type->isNullReference(field.at(own))) names.push_back(field.name);
    }
    return names;
}

// Members that are not described keep the values that `to` already has. The twins are handed on to
// the copy function of each field.
void Class::Copy(void* to, const void* from, const Twins& twins) const {
    void* const source = const_cast<void*>(from);
    for (const auto& base : bases) base.type.Copy(base.up(to), base.up(source), twins);
    for (const auto& field : fields) field.type->copy(field.at(to), field.at(source), twins);
}

namespace {

// Searches the fields or the operations, as `members` selects. The class's own come first, so they
// hide those of the same name in a base; then the bases are searched in depth, in their order.
template<class T>
const T* FindMember(const Class& type, std::vector<T> Class::*members, std::string_view name, void*& object) {
    for (const auto& member : type.*members) {
        if (member.name == name) return &member;
    }
    for (const auto& base : type.bases) {
        // Kept apart from `object`, so that a base without the member leaves the caller's pointer
        // unchanged.
        void* up = object ? base.up(object) : nullptr;
        if (const auto* found = FindMember(base.type, members, name, up)) {
            object = up;
            return found;
        }
    }
    return nullptr;
}

}

const Class::Field* Class::FindField(std::string_view fieldName, void*& object) const {
    return FindMember(*this, &Class::fields, fieldName, object);
}

const Class::Operation* Class::FindOperation(std::string_view operationName, void*& object) const {
    return FindMember(*this, &Class::operations, operationName, object);
}

// A class counts as its own base.
bool Class::IsA(TypeKey base) const {
    if (key == base) return true;
    for (const auto& each : bases) {
        if (each.type.IsA(base)) return true;
    }
    return false;
}

namespace Classes {

namespace {

struct Table {
    std::map<std::string_view, const Class*> byName;
    std::unordered_map<std::type_index, const Class*> byType;
};

Table& The() {
    // Created at first use and never freed, so it can be used while other static objects are set
    // up or destroyed.
    static auto* table = new Table;
    return *table;
}

}

void Register(const Class& type, std::type_index index) {
    // An existing entry stays as it is. Registering the same class again is therefore harmless,
    // while another class of that name throws before the table by type changes.
    const auto [entry, isNew] = The().byName.emplace(type.name, &type);
    if (!isNew && entry->second != &type) throw Error(Format("Two classes are named '{0}' in data", type.name));
    The().byType[index] = &type;
}

const Class* Find(std::string_view name) {
    const auto found = The().byName.find(name);
    return found == The().byName.end() ? nullptr : found->second;
}

const Class& Of(const Living& object) {
    const auto found = The().byType.find(typeid(object));
    if (found == The().byType.end())
        throw Error(Format("The class '{0}' is not registered", SimpleName(typeid(object))));
    return *found->second;
}

std::vector<const Class*> All() {
    std::vector<const Class*> all;
    for (const auto& [name, type] : The().byName) all.push_back(type);
    return all;
}

bool Call(Living& object, std::string_view operation, const CallArgument& argument) {
    // Gives the address of the complete object, which is what the description of its dynamic type
    // expects. A Living pointer may point elsewhere inside it.
    void* self = dynamic_cast<void*>(&object);
    const auto* found = Of(object).FindOperation(operation, self);
    if (found) found->call(self, argument);
    return found != nullptr;
}

}

namespace detail {

std::unique_ptr<Living> ReadAnyClass(const JsonValue& json, const Class& base) {
    const auto typeName = json.Find("type");
    // Without a "type", the base itself is made if it can be. An abstract base needs the "type"
    // and fails below.
    if (!typeName && base.make) {
        auto made = base.make();
        base.Read(dynamic_cast<void*>(made.get()), json);
        return made;
    }
    if (!typeName) json.Fail(Format("needs the \"type\" of {0} that it is", base.name));
    const Class* type = Classes::Find(typeName->Text());
    // Refuses unknown, abstract and unrelated classes before anything is made. The last check also
    // ensures that the caller's cast to its own pointer type succeeds.
    if (!type || !type->make || !type->IsA(base.key)) {
        typeName->Fail(Format("'{0}' is no class of the kind {1}", typeName->Text(), base.name));
    }
    auto made = type->make();
    type->Read(dynamic_cast<void*>(made.get()), json);
    return made;
}

void WriteAnyClass(const Living* object, JsonWriter& json) {
    if (!object) return json.Null();
    const Class& type = Classes::Of(*object);
    json.BeginObject();
    // The type is not among the described fields, so it is written separately, under the name by
    // which ReadAnyClass finds the class.
    json.Key("type");
    json.Text(type.name);
    type.WriteMembers(dynamic_cast<const void*>(object), json);
    json.EndObject();
}

// Makes an object of the same dynamic type as the original, then fills its described fields. The
// class must be registered and have a `make` function.
std::unique_ptr<Living> CopyAnyClass(const Living& from, const Twins& twins) {
    const Class& type = Classes::Of(from);
    auto made = type.make();
    type.Copy(dynamic_cast<void*>(made.get()), dynamic_cast<const void*>(&from), twins);
    return made;
}

}

}
