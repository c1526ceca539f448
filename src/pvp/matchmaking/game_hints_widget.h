#pragma once

#include <string>
#include <vector>

#include "app/features/feature_service.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::pvp {

// Shows a random hint about a feature that the player has unlocked, and another one after each tap. While the match
// loads, a second widget with `continuesSearch` shows the same hint as the search, so that there is time to read it.
class GameHintsWidget : public ui::AWidget {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        app::EFeatures feature = app::EFeatures::DEFAULT;
        std::string locaKey;
    };

    static void Describe(engine::Description<GameHintsWidget>& d);

protected:
    void InitializeWidget() override;

private:
    void ShowRandomHint();
    void ShowHint(int index);

    std::vector<Entry> entries;
    engine::Ref<ui::LocalizedTextComponent> hintTxt, hintCounterTxt;
    engine::Ref<ui::BaseButton> nextHintButton;
    bool continuesSearch = false;
    int activeHintIndex = -1;
};

}
