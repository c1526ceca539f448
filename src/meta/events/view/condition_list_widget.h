/*
 * Declares a widget that lists event conditions under a container and rebuilds that list whole at
 * each call, so callers pass the full set instead of adding lines.
 */
#pragma once

#include <vector>

#include "player/shared/event_appearance.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The rules of an event, one line for each.
class ConditionListWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ConditionListWidget>& d);
    void SetConditions(const std::vector<player::EventAppearanceDefinition::Condition>& conditions);
    void Clear() { SetConditions({}); }

private:
    // `extraPrefab` is for conditions of type Extra, `defaultPrefab` for the others.
    engine::Ref<ui::LocalizedTextComponent> defaultPrefab, extraPrefab;
    engine::Ref<engine::SceneObject> listContainer;
};

}
