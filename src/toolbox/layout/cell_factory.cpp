/*
 * Wraps the making and taking back of renderers in the two callbacks, and builds the simple
 * factory's pool on first use.
 */
#include "toolbox/layout/cell_factory.h"

namespace quintara::toolbox {

void DynamicCellFactory<>::Describe(engine::Description<DynamicCellFactory>& d) { d.Base<engine::Component>(); }

DynamicCellRenderer<>& DynamicCellFactory<>::CreateCell(const CellData& data) {
    Renderer& renderer = CreateRenderer(data);
    // DynamicLayout sets the data only after CreateCell has returned, so the callback must not
    // expect any.
    creationCallback(renderer);
    return renderer;
}

void DynamicCellFactory<>::ReleaseCell(Renderer& renderer) {
    if (renderer.IsLeaving()) return;  // the renderer is destroyed with its screen
    // Runs before the renderer goes back, while it is still active.
    releaseCallback(renderer);
    ReleaseRenderer(renderer);
}

void SimpleDynamicCellFactory::Describe(engine::Description<SimpleDynamicCellFactory>& d) {
    d.Base<DynamicCellFactory<>>()
        .Field<&SimpleDynamicCellFactory::original>("template")
        .Fields<&SimpleDynamicCellFactory::poolCapacity>();
}

ComponentPool<DynamicCellRenderer<>>& SimpleDynamicCellFactory::Pool() {
    if (!pool) {
        // Later changes of poolCapacity do not reach the pool.
        pool.emplace(original, poolCapacity);
        pool->parent = &Object();
    }
    return *pool;
}

}
