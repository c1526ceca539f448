/*
 * Registers the fields of an event's appearance with the engine's description, after its Asset
 * base. Conditions register their own fields, since the appearance only names the list that holds
 * them.
 */
#include "player/shared/event_appearance.h"

#include "player/area_definitions.h"

namespace quintara::player {

void EventAppearanceDefinition::Condition::Describe(engine::Description<Condition>& d) {
    d.Fields<&Condition::type, &Condition::text>();
}

void EventAppearanceDefinition::Describe(engine::Description<EventAppearanceDefinition>& d) {
    using D = EventAppearanceDefinition;
    d.Base<Asset>()
        .Fields<&D::seed, &D::useSegments, &D::area, &D::icon, &D::primaryColor, &D::secondaryColor,
                &D::maxShownLifeTimeInSeconds, &D::title, &D::subtitle, &D::mode, &D::conditionTitle, &D::conditions,
                &D::headerFactory, &D::iconFactory, &D::mapIconFactory, &D::badgeFactory, &D::backgroundFactory>();
}

}
