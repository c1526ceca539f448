#pragma once

#include <vector>

#include "app/context/definition.h"
#include "ui/localization/localized_text_definition.h"

namespace quintara::meta {

struct EventAppearanceDefinition : engine::Asset {
    static void Describe(engine::Description<EventAppearanceDefinition>& d);

    ui::SharedText GetEventTitle() const { return title.Create(); }

    ui::LocalizedTextDefinition title;
};

struct GameEventDefinition : app::ADefinition {
    static void Describe(engine::Description<GameEventDefinition>& d);

    const EventAppearanceDefinition* appearance = nullptr;
};

struct GameEventDatabase : engine::Asset {
    static void Describe(engine::Description<GameEventDatabase>& d);

    const GameEventDefinition* GetDefinition(int id) const;  // or null

    std::vector<const GameEventDefinition*> definitions;
};

}
