/*
 * Applies the sorting from the data once, when the component is created; later changes of the
 * fields have no effect, and an object without a mesh renderer is left alone.
 */
#include "ui/widgets/change_sorting_layer.h"

#include "engine/scene_object.h"
#include "engine/ui/world_graphics.h"

namespace quintara::ui {

void ChangeSortingLayer::Describe(engine::Description<ChangeSortingLayer>& d) {
    d.Base<Component>()
        .Field<&ChangeSortingLayer::sortingLayerName>("SortingLayerName")
        .Field<&ChangeSortingLayer::sortingOrder>("SortingOrder");
}

void ChangeSortingLayer::OnCreated() {
    auto* const mesh = Object().Get<engine::MeshRenderer>();
    if (mesh) mesh->SetSorting({engine::SortingLayerFromName(sortingLayerName), sortingOrder});
}

}
