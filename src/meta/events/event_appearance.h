#pragma once

#include "ui/localization/localized_text.h"

namespace quintara::engine {
class SceneObject;
}

namespace quintara::meta {

class IEventAppearance;

// Builds one picture of a game event below an anchor.
class IEventVisualFactory {
public:
    virtual ~IEventVisualFactory() = default;
    virtual void Build(const IEventAppearance& appearance, engine::SceneObject& anchor) const = 0;
};

// How a game event looks.
class IEventAppearance {
public:
    virtual ~IEventAppearance() = default;
    virtual ui::SharedText Title() const = 0;
    virtual ui::SharedText Subtitle() const = 0;
    virtual const IEventVisualFactory& IconFactory() const = 0;
};

}
