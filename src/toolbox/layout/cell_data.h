#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/error.h"
#include "engine/life.h"
#include "engine/type_key.h"

namespace quintara::toolbox {

// The data of a list cell: any object, or null. It can be read as the class with which it was created. If that derives
// from Living, it can also be read as its dynamic class, so that one list can show several kinds of data.
//
//     std::shared_ptr<Row>       owned as long as a cell shows it
//     const SpellDefinition*     not owned, must live longer than the cell
class CellData {
public:
    CellData() = default;
    CellData(std::nullptr_t) {}
    template<class T> CellData(std::shared_ptr<T> shared) : type(engine::TypeKey::Of<std::remove_const_t<T>>()) {
        if constexpr (std::derived_from<T, engine::Living>) living = shared.get();
        isConst = std::is_const_v<T>;
        object = std::move(shared);
    }
    template<class T> CellData(T* borrowed) : CellData(std::shared_ptr<T>(std::shared_ptr<T>(), borrowed)) {}

    explicit operator bool() const { return object != nullptr; }
    friend bool operator==(const CellData& a, const CellData& b) { return a.Identity() == b.Identity(); }

    // Null if the data is not a T.
    template<class T> T* As() const {
        using Mutable = std::remove_const_t<T>;
        if (isConst && !std::is_const_v<T>) return nullptr;
        if (type == engine::TypeKey::Of<Mutable>()) return static_cast<T*>(const_cast<void*>(object.get()));
        if constexpr (std::is_polymorphic_v<T>) return dynamic_cast<T*>(const_cast<engine::Living*>(living));
        return nullptr;
    }
    // Throws if the data is not a T. Null data gives null for every class.
    template<class T> T* Cast() const {
        T* const found = As<T>();
        if (object && !found) {
            throw engine::InvalidCastError("The data of a cell is a " + std::string(type.Name()) + " and no " +
                                           std::string(engine::SimpleName<T>()));
        }
        return found;
    }

private:
    const void* Identity() const { return living ? dynamic_cast<const void*>(living) : object.get(); }

    std::shared_ptr<const void> object;
    const engine::Living* living = nullptr;
    engine::TypeKey type = engine::TypeKey::Of<void>();
    bool isConst = false;
};

}
