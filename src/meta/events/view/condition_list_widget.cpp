/*
 * Fills a container with one text line for each condition of an event, made from one of two
 * prefabs.
 */
#include "meta/events/view/condition_list_widget.h"

#include "toolbox/scene/hierarchy.h"

namespace quintara::meta {

void ConditionListWidget::Describe(engine::Description<ConditionListWidget>& d) {
    using D = ConditionListWidget;
    d.Base<AWidget>().Fields<&D::defaultPrefab, &D::extraPrefab, &D::listContainer>();
}

void ConditionListWidget::SetConditions(const std::vector<player::EventAppearanceDefinition::Condition>& conditions) {
    // The old lines go first, so a call replaces the list instead of adding to it; an empty vector
    // just removes them.
    toolbox::DestroyChildren(*listContainer);
    for (const auto& condition : conditions) {
        const auto& original = condition.type == player::EEventConditionType::Extra ? extraPrefab : defaultPrefab;
        engine::Instantiate(*original, listContainer.Get()).SetText(condition.text.Create());
    }
}

}
