/*
 * Shows a GameCheater's categories as buttons. InitializeView creates the cheater, which must
 * happen before OnOpen asks it for the root. From then on ShowCategory rebuilds the container for
 * one category, and currentCategory remembers which, so that "Up" can find the parent.
 */
#include "cheats/cheat_dialog.h"

#include "meta/widgets/buttons.h"
#include "player/game_state.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::cheats {

using engine::Bind;

void CheatDialog::Describe(engine::Description<CheatDialog>& d) {
    using D = CheatDialog;
    d.Base<ADialog>()
        .Fields<&D::closeButton, &D::categoryButton, &D::container, &D::headerTxt>()
        .Field<&D::cheatTemplate>("CheatButton")
        .Field<&D::categoryTemplate>("CategoryButton");
}

void CheatDialog::InitializeView() {
    closeButton->SetLabel(ui::FixedLocalizedText("Done"));
    closeButton->AddListener(Bind<&CheatDialog::RequestClose>(this));
    categoryButton->SetLabel(ui::FixedLocalizedText("Up"));
    categoryButton->AddListener(Bind<&CheatDialog::ShowCategoryParent>(this));
    // The cheater is built for the account level that the player has at this moment.
    cheater.emplace(player::LocalUser().account.accountLevel);
}

void CheatDialog::AddButton(const meta::LabelButton& original, const std::string& objectName, const std::string& label,
                            engine::Callback<> onClick) {
    auto& button = ui::WidgetInstantiator::Instantiate(original, &*container);
    button.Object().name = objectName;
    button.SetLabel(ui::FixedLocalizedText(label));
    button.AddListener(std::move(onClick));
}

void CheatDialog::ShowCategory(GameCheater::Category& category) {
    // Opening the dialog again while the root is shown keeps the existing buttons.
    if (&category == currentCategory) return;
    currentCategory = &category;
    toolbox::DestroyChildren(*container);
    headerTxt->SetText(ui::FixedLocalizedText(category.name));
    for (const Cheat& cheat : category.cheats) {
        AddButton(*cheatTemplate, "Btn_Cheat_" + cheat.name, cheat.name, cheat.execute);
    }
    for (const auto& child : category.subCategories) {
        // Captures the category itself, as the loop variable child is gone by the time of a click.
        // The reference holds as long as the cheater keeps that category.
        AddButton(*categoryTemplate, "Btn_Cat_" + child->name, child->name,
                  Bind(this, [this, &shown = *child] { ShowCategory(shown); }));
    }
    // A category without a parent is the top, so "Up" is disabled there.
    categoryButton->SetInteractable(category.parent);
}

void CheatDialog::ShowCategoryParent() {
    if (currentCategory && currentCategory->parent) ShowCategory(*currentCategory->parent);
}

}
