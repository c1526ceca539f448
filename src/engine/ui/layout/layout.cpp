/*
 * Finds the objects whose layout is out of date and lays out their topmost affected ancestors
 * again. Marks come from MarkForRebuild and from parts whose stamp differs from the stored one.
 * Settle turns them into roots with TakeChanged and passes these to Rebuild, round after round,
 * because a rebuild can cause new marks. Rebuild fits sizes from the children upwards, then
 * arranges from the parents downwards, first for x and then for y.
 */
#include "engine/ui/layout/layout.h"

#include <algorithm>
#include <utility>

#include "engine/log.h"
#include "engine/ui/layout/layout_groups.h"
#include "engine/world.h"

namespace quintara::engine {

LayoutSize MeasureLayout(const SceneObject& object, int axis) {
    constexpr float LayoutSize::*values[] = {&LayoutSize::minimum, &LayoutSize::preferred, &LayoutSize::flexible};
    LayoutSize best;
    int priorities[3] = {};
    for (const auto& component : object.Components()) {
        const auto* const element = component->IsEnabled() ? dynamic_cast<ILayoutElement*>(component.get()) : nullptr;
        if (!element) continue;
        const LayoutSize size = element->GetLayoutSize(axis);
        const int priority = element->LayoutPriority();
        for (int i = 0; i < 3; ++i) {
            const float value = size.*values[i];
            float& current = best.*values[i];
            // The three values are decided separately, so an element can set one and leave the
            // others open. A preferred 50 of priority 1 beats an 80 of priority 0; at equal
            // priority the 80 wins. A value still unset accepts an answer of any priority.
            if (value < 0 || (current >= 0 && priority < priorities[i])) continue;
            current = priority == priorities[i] ? std::max(current, value) : value;
            priorities[i] = priority;
        }
    }
    best.preferred = std::max(best.preferred, best.minimum);
    return best;
}

void MarkForRebuild(const SceneObject& object) {
    auto& marked = The<LayoutSystem>().marked;
    // Catches only repeats in a row; TakeChanged removes the other duplicates when it collects
    // roots.
    if (marked.empty() || marked.back() != &object) marked.push_back(&object);
}

void RebuildNow(SceneObject& object) {
    MarkForRebuild(object);
    The<LayoutSystem>().Settle(&object);
}

void LayoutPart::Describe(Description<LayoutPart>& d) { d.Base<Component>(); }

void LayoutPart::OnEnabled() {
    stamp = 0;
    The<LayoutSystem>().parts.push_back(this);
}

void LayoutPart::OnDisabled() {
    std::erase(The<LayoutSystem>().parts, this);
    // Once out of the list, the part has no stamp compared any more, so its removal has to be
    // marked here.
    MarkForRebuild(Object());
}

// A layout may change sizes on which distant layouts depend, so these are updated in further rounds. Layouts that never
// agree continue in the next frame.
void LayoutSystem::Settle(SceneObject* top) {
    for (int round = 0; round < 8; ++round) {
        const auto roots = TakeChanged(top);
        if (roots.empty()) return;
        for (SceneObject* root : roots) Rebuild(*root);
    }
}

// The topmost objects whose layout depends on what has changed.
std::vector<SceneObject*> LayoutSystem::TakeChanged(SceneObject* top) {
    for (LayoutPart* part : parts) {
        const std::size_t stamp = part->Stamp();
        if (stamp == part->stamp) continue;
        part->stamp = stamp;
        MarkForRebuild(part->Object());
    }
    const auto isGroup = [](const auto& component) {
        return component->IsEnabled() && dynamic_cast<LayoutGroup*>(component.get());
    };
    std::vector<SceneObject*> roots;
    // The list is emptied before the loop, which may push marks outside top back into it for a
    // later call.
    for (const auto& mark : std::exchange(marked, {})) {
        if (!mark || mark->IsLeaving() || !mark->IsActiveInHierarchy()) continue;
        if (top && !mark->IsBelow(*top)) {
            marked.push_back(mark);
            continue;
        }
        auto* root = const_cast<SceneObject*>(mark.Get());
        // Climbs as long as the direct parent has an enabled group, but not beyond top. A text in
        // a row in a column thus leads to the column's object.
        while (root != top && root->Parent() && std::ranges::any_of(root->Parent()->Components(), isGroup)) {
            root = root->Parent();
        }
        if (std::ranges::find(roots, root) == roots.end()) roots.push_back(root);
    }
    return roots;
}

void LayoutSystem::Rebuild(SceneObject& root) {
    std::vector<LayoutPart*> found;
    std::vector<std::pair<ILayoutController*, const SceneObject*>> controllers;
    const auto gather = [&](const auto& self, const SceneObject& object) -> void {
        bool hasLayout = false;
        for (const auto& component : object.Components()) {
            if (!component->IsActiveAndEnabled()) continue;
            auto* const part = dynamic_cast<LayoutPart*>(component.get());
            auto* const controller = dynamic_cast<ILayoutController*>(component.get());
            if (part) found.push_back(part);
            if (controller) controllers.emplace_back(controller, &object);
            hasLayout |= part || controller;
        }
        // An object without active layout components ends the descent; layouts below it depend on
        // their own marks.
        if (!hasLayout) return;
        for (const auto& child : object.Children()) self(self, *child);
    };
    gather(gather, root);

    // An exception in one component is logged, and the others still get their turn.
    const auto guard = [](const SceneObject& object, const auto& call) {
        try {
            call();
        } catch (const std::exception& exception) {
            Log::Exception(exception, "layout of " + object.name);
        }
    };
    for (const int axis : {0, 1}) {
        // Parents were gathered before their children, so the reverse order lets a parent measure
        // contents that are already fitted.
        for (auto part = found.rbegin(); part != found.rend(); ++part) {
            guard((*part)->Object(), [&] { (*part)->Fit(axis); });
        }
        for (const auto& [controller, object] : controllers) {
            guard(*object, [&, called = controller] { called->OnLayout(axis); });
        }
    }
    // Stamps are taken after all sizes are set, otherwise the changes made here would count as new
    // ones in the next round.
    for (LayoutPart* part : found) part->stamp = part->Stamp();
}

}
