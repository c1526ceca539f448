#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "engine/ui/sprites.h"
#include "ui/localization/localized_text_definition.h"

namespace quintara::engine {
class SceneObject;
}

namespace quintara::player {

class AreaDefinition;

struct EventAppearanceDefinition;

// Builds one picture of a game event below an anchor.
class AEventVisualFactoryDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<AEventVisualFactoryDefinition>& d) { d.Base<Asset>(); }
    virtual void Build(const EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const = 0;
};

// A component of such a picture that shows the colours or the icon of its event.
class IEventVisual {
public:
    virtual ~IEventVisual() = default;
    virtual void Configure(const EventAppearanceDefinition& appearance) = 0;
};

enum class EEventConditionType { Default, Extra };

// How a game event looks, and the texts that describe it.
struct EventAppearanceDefinition : engine::Asset {
    struct Condition {
        static void Describe(engine::Description<Condition>& d);

        EEventConditionType type = EEventConditionType::Default;
        ui::LocalizedTextDefinition text;
    };

    static void Describe(engine::Description<EventAppearanceDefinition>& d);
    ui::SharedText GetEventTitle() const { return title.Create(); }

    int seed = 0;                          // for CharacterGeneratorWidget
    bool useSegments = false;              // divides the score bars into segments
    const AreaDefinition* area = nullptr;  // where the event appears on the world map and takes place
    engine::Sprite icon;
    engine::Color primaryColor{1, 1, 1, 1}, secondaryColor{0, 0, 0, 1};
    int maxShownLifeTimeInSeconds = 0;  // with this time left the world map shows the event as ending
    ui::LocalizedTextDefinition title, subtitle, mode, conditionTitle;
    std::vector<Condition> conditions;
    const AEventVisualFactoryDefinition* headerFactory = nullptr;
    const AEventVisualFactoryDefinition* iconFactory = nullptr;
    const AEventVisualFactoryDefinition* mapIconFactory = nullptr;
    const AEventVisualFactoryDefinition* badgeFactory = nullptr;
    const AEventVisualFactoryDefinition* backgroundFactory = nullptr;
};

}
