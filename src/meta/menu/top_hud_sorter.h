#pragma once

#include <optional>

#include "engine/component.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::meta {

// Keeps the canvas beside it just above the dialog that shows the top HUD. A popup that only dims the HUD lies over it.
class TopHudSorter : public engine::WithoutFields<TopHudSorter, engine::Component> {
protected:
    void OnCreated() override;

private:
    void OnBarUpdated(const std::optional<ui::CurrencyBarContext>& context, bool);
};

}
