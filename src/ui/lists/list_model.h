#pragma once

#include <algorithm>
#include <vector>

#include "core/collections/list_tools.h"
#include "engine/callback_list.h"

namespace quintara::ui {

enum class EListModelEvents { ElementAdded, ElementRemoved, ElementModified };

struct ListModelEvent {
    EListModelEvents type;
    int elementIndex;
};

// A list that notifies its listeners of changes. T is the type of an element. An index out of range gives T's default
// value.
template<class T> class IListModel : public virtual engine::Living {
public:
    virtual int ElementCount() const = 0;
    virtual T GetElement(int index) const = 0;
    virtual const std::vector<T>& GetElements() const = 0;

    engine::CallbackList<ListModelEvent> ModelModifiedEvent;
};

template<class T> class DefaultListModel : public IListModel<T> {
public:
    int ElementCount() const override { return static_cast<int>(elements.size()); }
    bool IsValidIndex(int index) const { return index >= 0 && index < ElementCount(); }
    T GetElement(int index) const override { return IsValidIndex(index) ? elements[At(index)] : T(); }
    const std::vector<T>& GetElements() const override { return elements; }

    void Add(T element) {
        elements.push_back(std::move(element));
        Tell(EListModelEvents::ElementAdded, ElementCount() - 1);
    }
    void AddAll(const std::vector<T>& added) {
        for (const T& element : added) Add(element);
    }
    bool RemoveAt(int index) {
        if (!IsValidIndex(index)) return false;
        elements.erase(elements.begin() + index);
        Tell(EListModelEvents::ElementRemoved, index);
        return true;
    }
    bool Remove(const T& element) { return RemoveAt(core::GetIndex(elements, element)); }
    void Clear() {
        while (RemoveAt(0)) {}
    }
    // At each event, the listeners already see all new elements.
    void SetElements(std::vector<T> newElements) {
        Clear();
        elements = std::move(newElements);
        for (int i = 0; i < ElementCount(); ++i) Tell(EListModelEvents::ElementAdded, i);
    }

    // Call this after the data of an element has changed.
    void UpdateElementAt(int index) {
        if (IsValidIndex(index)) Tell(EListModelEvents::ElementModified, index);
    }
    void UpdateElement(const T& element) { UpdateElementAt(core::GetIndex(elements, element)); }
    void UpdateAllElements() {
        for (int i = 0; i < ElementCount(); ++i) UpdateElementAt(i);
    }

    // Does not notify the listeners.
    template<class Less> void Sort(Less isLess) { std::ranges::stable_sort(elements, isLess); }

private:
    static std::size_t At(int index) { return static_cast<std::size_t>(index); }
    void Tell(EListModelEvents type, int index) { this->ModelModifiedEvent({type, index}); }

    std::vector<T> elements;
};

}
