#pragma once

#include <optional>

#include "cheats/game_cheater.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {
class LabelButton;
}

namespace quintara::cheats {

// A developer tool that lists the cheats of the account, one category at a time.
class CheatDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<CheatDialog>& d);

    void ShowCategory(GameCheater::Category& category);
    void ShowCategoryParent();

protected:
    void InitializeView() override;
    void OnOpen() override { ShowCategory(cheater->Root()); }

private:
    void AddButton(const meta::LabelButton& original, const std::string& objectName, const std::string& label,
                   engine::Callback<> onClick);

    engine::Ref<meta::LabelButton> closeButton, categoryButton;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<ui::LocalizedTextComponent> headerTxt;
    engine::Ref<meta::LabelButton> cheatTemplate, categoryTemplate;

    std::optional<GameCheater> cheater;
    GameCheater::Category* currentCategory = nullptr;  // null before the dialog is first opened
};

}
