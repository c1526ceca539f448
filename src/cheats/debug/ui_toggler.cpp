/*
 * Hides tagged objects through the opacity of a canvas group. A component registers itself when it
 * starts, and UIToggler files it under each of its tags and applies the visibility stored there.
 * ToggleUi stores the new state first and then passes it on to the components that are already
 * registered.
 */
#include "cheats/debug/ui_toggler.h"

#include <algorithm>
#include <utility>

#include "cheats/debug/developer_views.h"
#include "engine/scene_object.h"

namespace quintara::cheats {

using engine::The;

void UIToggleComponent::Describe(engine::Description<UIToggleComponent>& d) {
    d.Base<Component>().Fields<&UIToggleComponent::uiTags, &UIToggleComponent::hadCanvasGroup>();
}

void UIToggleComponent::OnCreated() {
    if (!IsDeveloper()) engine::Destroy(this);
}

void UIToggleComponent::OnStarted() { The<UIToggler>().Register(*this); }

bool UIToggleComponent::HasUITag(UITag tag) const { return std::ranges::find(uiTags, tag) != uiTags.end(); }

void UIToggleComponent::SetVisible(bool isVisible) {
    // A group that was added only for hiding is removed again; the reference is emptied first, so
    // the next hiding fetches or adds a new one.
    if (isVisible && !hadCanvasGroup) return engine::Destroy(std::exchange(group, {}).Get());
    if (!group) group = &Object().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(isVisible ? 1 : 0);
}

// If the component has several tags, the last one determines its visibility.
void UIToggler::Register(UIToggleComponent& component) {
    for (const auto& [value, name] : engine::EnumMembers<UITag>()) {
        const auto tag = static_cast<UITag>(value);
        if (!component.HasUITag(tag)) continue;
        Group& group = groups[tag];
        // Drops destroyed components and an earlier entry of this one, so registering twice still
        // leaves a single entry.
        std::erase_if(group.components, [&](const auto& each) { return !each || each.Get() == &component; });
        group.components.push_back(&component);
        component.SetVisible(group.isVisible);
    }
}

void UIToggler::ToggleUi(UITag tag, bool isVisible) {
    // Creates the group if nothing has registered under the tag yet, so components that start
    // later take over this state.
    groups[tag].isVisible = isVisible;
    for (const auto& [each, group] : groups) {
        if (each != tag && tag != UITag::Everything) continue;
        for (const auto& component : group.components) {
            if (component) component->SetVisible(isVisible);
        }
    }
}

}
