/*
 * Supplies lists with cell renderers and hides from them where these come from. A list calls
 * CreateCell and ReleaseCell with untyped data; the base passes the work to CreateRenderer and
 * ReleaseRenderer and runs the callbacks around it. DynamicCellFactory<T> sits between and casts
 * the data once, so that subclasses see a T*. The two concrete kinds take renderers from a
 * ComponentPool below their own object, one with a single template, the other with one pool per
 * condition. A renderer must go back to the factory that made it.
 */
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/callback.h"
#include "toolbox/layout/cell_renderer.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::toolbox {

// Makes the renderers of a list's cells and takes them back. DynamicCellFactory<T> is the base for data of one class.
template<class T = void> class DynamicCellFactory;

template<> class DynamicCellFactory<void> : public engine::Component {
public:
    using Renderer = DynamicCellRenderer<>;

    static void Describe(engine::Description<DynamicCellFactory>& d);

    Renderer& CreateCell(const CellData& data);
    void ReleaseCell(Renderer& renderer);

    // Callbacks for every renderer that is handed out or taken back. There is only one of each; an empty one removes
    // it.
    //
    //     factory.SetCreationCallback<FriendCell>(Bind<&FriendList::OnRendererCreated>(this));
    template<class R = Renderer> void SetCreationCallback(std::type_identity_t<engine::Callback<R&>> callback) {
        creationCallback = Convert<R>(std::move(callback));
    }
    template<class R = Renderer> void SetReleaseCallback(std::type_identity_t<engine::Callback<R&>> callback) {
        releaseCallback = Convert<R>(std::move(callback));
    }

    // Lists also use the template to measure cells that have no renderer.
    virtual Renderer& GetCellTemplate(const CellData& data) = 0;

protected:
    // Must give a renderer that no other cell is using. It runs before the creation callback.
    virtual Renderer& CreateRenderer(const CellData& data) = 0;
    virtual void ReleaseRenderer(Renderer& renderer) = 0;

private:
    template<class R> static engine::Callback<Renderer&> Convert(engine::Callback<R&> callback) {
        if constexpr (std::is_same_v<R, Renderer>) {
            return callback;
        } else {
            // An empty callback must stay empty. Wrapped in the lambda below, it would look set
            // and then be called.
            if (!callback) return nullptr;
            return [callback = std::move(callback)](Renderer& renderer) {
                if (auto* typed = dynamic_cast<R*>(&renderer)) return callback(*typed);
                throw engine::InvalidCastError("A cell is no " + std::string(engine::SimpleName<R>()));
            };
        }
    }

    engine::Callback<Renderer&> creationCallback, releaseCallback;
};

// Null data passes the cast, so subclasses must expect a null T* in both GetCellTemplate and
// CreateCell. Data of another class throws InvalidCastError before they are reached.
template<class T> class DynamicCellFactory : public DynamicCellFactory<> {
public:
    static void Describe(engine::Description<DynamicCellFactory>& d) { d.template Base<DynamicCellFactory<>>(); }

    using DynamicCellFactory<>::CreateCell;
    Renderer& GetCellTemplate(const CellData& data) final { return GetCellTemplate(data.Cast<T>()); }

protected:
    virtual Renderer& GetCellTemplate(T* data) = 0;
    // Runs without the creation callback, which belongs to the CreateCell that takes CellData.
    // Inside subclasses a T* argument picks this overload.
    virtual Renderer& CreateCell(T* data) = 0;

    Renderer& CreateRenderer(const CellData& data) final { return CreateCell(data.Cast<T>()); }
};

// Uses one template for all cells.
class SimpleDynamicCellFactory : public DynamicCellFactory<> {
public:
    static void Describe(engine::Description<SimpleDynamicCellFactory>& d);

    Renderer& GetCellTemplate(const CellData&) override { return *original; }

protected:
    // Builds the pool early, so a missing template throws when the factory is created and not when
    // the first cell is shown.
    void OnCreated() override { Pool(); }
    Renderer& CreateRenderer(const CellData&) override { return *Pool().Get(); }
    void ReleaseRenderer(Renderer& renderer) override { Pool().Pool(&renderer); }

private:
    ComponentPool<Renderer>& Pool();

    engine::Ref<Renderer> original;
    int poolCapacity = 25;
    std::optional<ComponentPool<Renderer>> pool;
};

// Chooses the template for each data item: the first whose registered condition holds, or else the default one.
template<class T> class ConditionalCellFactory : public DynamicCellFactory<T> {
public:
    using Renderer = DynamicCellRenderer<>;
    using Condition = std::function<bool(T*)>;

    static void Describe(engine::Description<ConditionalCellFactory>& d) {
        d.template Base<DynamicCellFactory<T>>().template Field<&ConditionalCellFactory::defaultRenderer>(
            "defaultRenderer");
    }

    using DynamicCellFactory<T>::CreateCell;
    using DynamicCellFactory<T>::GetCellTemplate;

    void RegisterTemplate(Condition condition, engine::Ref<Renderer> original, int poolSize = 10,
                          int preloadSize = 10) {
        // The capacity is at least 20: the default poolSize of 10 gives 20, while 50 stays 50.
        // Templates are tried in the order of registration, so a narrow condition must be
        // registered before a wider one that also covers its data.
        Entry& entry = entries.emplace_back(std::move(condition), NewPool(std::move(original), std::max(20, poolSize)));
        entry.pool->FillPool(preloadSize);
    }

protected:
    Renderer& GetCellTemplate(T* data) override { return PoolFor(data).Template(); }

    Renderer& CreateCell(T* data) override {
        Pool& pool = PoolFor(data);
        const engine::Ref<Renderer> renderer = pool.Get();
        // A Ref turns null when its object is destroyed. Without this, entries of renderers that
        // never came back would pile up.
        std::erase_if(lent, [](const Lent& each) { return !each.renderer; });  // destroyed by others
        lent.push_back({renderer, &pool});
        return *renderer;
    }

    void ReleaseRenderer(Renderer& renderer) override {
        // The pool is looked up by renderer and not by condition, because the data may have
        // changed since and would now choose another template.
        const auto found = std::ranges::find(lent, &renderer, [](const Lent& each) { return each.renderer.Get(); });
        // A renderer that was not lent from here has no pool to return to, so its whole object is
        // destroyed.
        if (found == lent.end()) return engine::Destroy(&renderer.Object());
        // Taken before the erase, which makes `found` invalid.
        Pool& pool = *found->pool;
        lent.erase(found);
        pool.Pool(&renderer);
    }

private:
    using Pool = ComponentPool<Renderer>;
    struct Entry {
        Condition condition;
        // Held by pointer so that the pool keeps its address when `entries` grows; Lent stores
        // that address.
        std::unique_ptr<Pool> pool;
    };
    struct Lent {
        engine::Ref<Renderer> renderer;
        Pool* pool;
    };

    std::unique_ptr<Pool> NewPool(engine::Ref<Renderer> original, int capacity) {
        auto pool = std::make_unique<Pool>(std::move(original), capacity);
        pool->parent = &this->Object();
        return pool;
    }

    // Conditions run for each call, both when a cell is measured and when it is created, so they
    // should be cheap and give the same answer for unchanged data.
    Pool& PoolFor(T* data) {
        for (const Entry& entry : entries) {
            if (entry.condition(data)) return *entry.pool;
        }
        // Built only when some data matches no condition, so defaultRenderer may stay unset if the
        // conditions cover everything.
        if (!defaultPool) defaultPool = NewPool(engine::Ref<Renderer>(&*defaultRenderer), 10);
        return *defaultPool;
    }

    std::vector<Entry> entries;
    std::vector<Lent> lent;
    engine::Ref<Renderer> defaultRenderer;
    std::unique_ptr<Pool> defaultPool;
};

}
