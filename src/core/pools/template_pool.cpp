/*
 * Hands out copies of templates and takes them back for reuse. Get finds or makes the pool of a
 * template and notes the id of the copy it hands out; Pool follows that id back to the same pool.
 * Both work on one shared record, which Current replaces as a whole once its holder is gone or
 * leaving, so that pools and known ids end together.
 */
#include "core/pools/template_pool.h"

#include <map>
#include <unordered_map>

namespace quintara::core {

using engine::SceneObject;

void SceneObjectPool::BeforePool(SceneObject& instance) {
    // The parts are told first, before the copy is switched off and moved to the container.
    for (IPoolable* part : instance.GetAllBelow<IPoolable>()) part->BeforePool();
    instance.SetActive(false);
    if (reparent) instance.SetParent(container.Get(), false);
}

namespace TemplatePool {

namespace {

constexpr int defaultPoolCapacity = 10;

IBrendixLogger& Logger() { return LogManager::GetLogger("TemplatePool"); }

// Objects are known by their ids, which are never used again.
struct Pools {
    engine::Ref<SceneObject> holder;  // the idle copies lie below it
    std::map<int, SceneObjectPool> byTemplate;
    // The pointers stay valid when templates are added, since a std::map does not move its
    // entries.
    std::unordered_map<int, SceneObjectPool*> byInstance;  // those that came back, too

    SceneObjectPool* Find(const SceneObject& original) {
        const auto found = byTemplate.find(original.Id());
        return found == byTemplate.end() ? nullptr : &found->second;
    }
    SceneObjectPool& Of(const SceneObject& original) {
        if (SceneObjectPool* const known = Find(original)) return *known;
        SceneObject& container = engine::NewObject("[Pool] " + original.name, holder.Get());
        return byTemplate.try_emplace(original.Id(), defaultPoolCapacity, original, &container).first->second;
    }
};

Pools& Current() {
    auto& pools = engine::The<Pools>();
    // The maps have to go with the holder, as the idle copies lay below it. A copy handed out
    // before that is unknown afterwards, and Pool destroys it.
    if (!pools.holder || pools.holder->IsLeaving()) pools = {&engine::NewObject("[TemplatePool]")};
    return pools;
}

}

bool HasPool(const SceneObject* original) { return original && Current().Find(*original); }

int GetPooledInstanceCount(const SceneObject& original) {
    const SceneObjectPool* const pool = Current().Find(original);
    return pool ? pool->PooledCount() : 0;
}

void InitializePool(const SceneObject& original, int capacity, int creationCount) {
    SceneObjectPool& pool = Current().Of(original);
    // Only raises the room: with the default of 10, a wish for 5 changes nothing and one for 20
    // sets 20.
    if (pool.Capacity() < capacity) pool.SetCapacity(capacity);
    pool.FillPool(creationCount);
}

void SetPoolCapacity(const SceneObject& original, int capacity) { Current().Of(original).SetCapacity(capacity); }

void ClearPool(const SceneObject& original) {
    if (SceneObjectPool* const pool = Current().Find(original)) pool->Clear();
}

SceneObject* Get(const SceneObject* original) {
    if (!original) {
        Logger().LogError("Template is null!");
        return nullptr;
    }
    Pools& pools = Current();
    SceneObjectPool& pool = pools.Of(*original);
    SceneObject* const instance = pool.Get().Get();
    pools.byInstance[instance->Id()] = &pool;
    return instance;
}

void Pool(SceneObject* instance) {
    if (!instance) return Logger().LogWarning("Instance is null!");
    if (instance->IsLeaving()) return;  // a scene that ends takes along what its views give back
    const auto& byInstance = Current().byInstance;
    if (const auto known = byInstance.find(instance->Id()); known != byInstance.end()) {
        return known->second->Pool(instance);
    }
    Logger().LogWarning(
        "Tried to pool '{0}' with instanceId='{1}' but the instance is not registered! Instance will be destroyed.",
        instance->name, instance->Id());
    engine::Destroy(instance);
}

// Asks for the record directly, because Current could make a new holder just to have it destroyed.
void Clear() { engine::Destroy(engine::The<Pools>().holder.Get()); }

}

}
