#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/ref.h"
#include "engine/signal.h"

namespace quintara::meta {

// Something that is going on in the menu. Its owner keeps one object, and adds it to the MenuStateService for as long
// as the situation lasts.
class IMenuState : public virtual engine::Living {
public:
    virtual std::string Name() const = 0;  // for the log
};

// While such a state is present, one feature controls the menu, and menu actions wait.
class IAuthorityState : public IMenuState {};

struct MainMenuState : IMenuState {
    std::string Name() const override { return "Menu"; }
};
struct MainDialogState : IMenuState {  // the main dialog is in front
    std::string Name() const override { return "MainDialog"; }
};
struct MenuActionExecutionState : IAuthorityState {
    std::string Name() const override { return "MenuActionExecution"; }
};
struct MapTransitionState : IAuthorityState {
    std::string Name() const override { return "MapTransition"; }
};
struct TutorialState : IAuthorityState {
    std::string Name() const override { return "Tutorial"; }
};
struct GameEventWidgetState : IAuthorityState {
    std::string Name() const override { return "GameEventWidget"; }
};

template<class T> using MenuStatePredicate = std::function<bool(const T&)>;

// A condition on the current states. Each type also matches its subclasses:
//
//     MenuStateQuery().With<MainMenuState>().Without<IAuthorityState>()
class MenuStateQuery {
public:
    template<class T> MenuStateQuery& With(MenuStatePredicate<T> predicate = nullptr) {
        requiredStates.push_back(Matching<T>(std::move(predicate)));
        return *this;
    }
    template<class T> MenuStateQuery& Without() {
        forbiddenStates.push_back(Matching<T>(nullptr));
        return *this;
    }
    bool IsFulfilled(const std::vector<IMenuState*>& states) const;

private:
    using Entry = std::function<bool(const IMenuState*)>;

    template<class T> static Entry Matching(MenuStatePredicate<T> predicate) {
        return [predicate = std::move(predicate)](const IMenuState* state) {
            const T* const typed = dynamic_cast<const T*>(state);
            return typed && (!predicate || predicate(*typed));
        };
    }

    std::vector<Entry> requiredStates, forbiddenStates;
};

class MenuStatesChangedSignal : public engine::Signal<> {};  // its listeners may add and remove states

// Holds the current states. The service outlives the menu's scene, so each owner must remove its own state.
class MenuStateService : public core::IService {
public:
    void AddState(IMenuState& state);  // ignored if this object was already added
    void RemoveState(IMenuState& state);

    std::vector<IMenuState*> GetStates() const;  // in the order of adding
    bool Query(const MenuStateQuery& query) const { return query.IsFulfilled(GetStates()); }

    template<class T> T* GetState(const MenuStatePredicate<T>& predicate = nullptr) const {  // the first, or null
        for (IMenuState* const state : GetStates()) {
            T* const typed = dynamic_cast<T*>(state);
            if (typed && (!predicate || predicate(*typed))) return typed;
        }
        return nullptr;
    }
    template<class T> bool HasState(const MenuStatePredicate<T>& predicate = nullptr) const {
        return GetState<T>(predicate) != nullptr;
    }

private:
    std::vector<engine::Ref<IMenuState>> currentStates;
};

}
