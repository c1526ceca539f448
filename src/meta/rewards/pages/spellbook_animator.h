#pragma once

#include "app/assets/async_wrapper.h"
#include "engine/animation/animator.h"
#include "engine/callback_list.h"

namespace quintara::meta {

// A book that appears, is opened, and vanishes. The animator has the bool "IsOpen" and the states "Hidden", "Spawn",
// "Open", "Hide", "Closed Idle" and "Open Idle".
class SpellbookAnimator : public engine::Component {
public:
    static void Describe(engine::Description<SpellbookAnimator>& d);

    void Spawn(bool openImmediately);
    void Open() { animator->SetBool("IsOpen", true); }
    void Hide() { animator->SetBool("IsOpen", false); }
    void StopAnimations();

    engine::CallbackList<> OnSpawned;  // the book has appeared and is closed
    engine::CallbackList<> OnOpened, OnShake, OnHidden;

protected:
    void OnCreated() override;

private:
    void OnHideLeft();
    void Event_Shake() { OnShake(); }

    engine::Ref<engine::Animator> animator;
};

// A book that is loaded asynchronously. Calls are queued until it is loaded.
class AsyncSpellbookAnimator {
public:
    AsyncSpellbookAnimator(const app::AssetReference& book, engine::SceneObject& parent)
        : wrapper("AsyncSpellbookAnimator", book) {
        wrapper.Instantiate({.parent = &parent});
    }

    void Spawn(bool openImmediately) {
        wrapper.Execute([=](SpellbookAnimator& book) { book.Spawn(openImmediately); });
    }
    void Open() { wrapper.Execute(&SpellbookAnimator::Open); }
    void Hide() { wrapper.Execute(&SpellbookAnimator::Hide); }

    void SetFailCallback(engine::Callback<> callback) { wrapper.SetFailCallback(std::move(callback)); }
    void RegisterSpawnListener(engine::Callback<> listener) { Add(&SpellbookAnimator::OnSpawned, std::move(listener)); }
    void RegisterOpenListener(engine::Callback<> listener) { Add(&SpellbookAnimator::OnOpened, std::move(listener)); }
    void RegisterShakeListener(engine::Callback<> listener) { Add(&SpellbookAnimator::OnShake, std::move(listener)); }
    void RegisterHiddenListener(engine::Callback<> listener) { Add(&SpellbookAnimator::OnHidden, std::move(listener)); }

private:
    void Add(engine::CallbackList<> SpellbookAnimator::*event, engine::Callback<> listener) {
        wrapper.Execute([=](SpellbookAnimator& book) { (book.*event).Add(listener); });
    }

    app::AsyncWrapper<SpellbookAnimator> wrapper;
};

}
