/*
 * Declares the dialog for choosing an emote and the widgets it is made of: a list of emote cells
 * and a set of category tabs. A cell reports through single callbacks that the list sets, while
 * the list, the tabs and their container offer callback lists. The dialog connects the two halves,
 * so the list and the tabs know nothing of each other.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/ui/image.h"
#include "player/emotes.h"
#include "toolbox/layout/cell_renderer.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/dialogs/adialog.h"
#include "ui/lists/dynamic_list.h"
#include "ui/widgets/base_button.h"

namespace quintara::engine {
class Animator;
}
namespace quintara::match {
class EmoteAnchor;
}

namespace quintara::social {

// Named here because the context below takes the dialog as its template argument.
class ClanLogEmoteSelectionDialog;

// Carries the callback for the chosen emote. It is called before the dialog closes, and not at all
// if the player makes no choice.
struct ClanLogEmoteSelectionDialogContext : ui::DialogContext<ClanLogEmoteSelectionDialog> {
    engine::Callback<const player::EmoteDefinition&> selectionCallback;
};

class EmoteCellRenderer : public toolbox::DynamicCellRenderer<const player::EmoteDefinition> {
public:
    static void Describe(engine::Description<EmoteCellRenderer>& d);

    // Set in ClanEmoteListWidget::OnRendererCreated. The cell calls both delegates without
    // checking them.
    engine::Callback<const player::EmoteDefinition&> clickDelegate;
    // Called when an emote becomes visible or invisible.
    engine::Callback<player::EEmoteCategory, bool> visibilityDelegate;

protected:
    void InitializeWidget() override;
    void OnDataApplied(const player::EmoteDefinition& emote) override;
    void OnDataReleased(const player::EmoteDefinition&) override;

private:
    engine::Ref<match::EmoteAnchor> anchor;
    engine::Ref<ui::BaseButton> clickArea;
};

class ClanEmoteListWidget : public ui::DynamicListWidget<const player::EmoteDefinition*, EmoteCellRenderer> {
public:
    static void Describe(engine::Description<ClanEmoteListWidget>& d);

    engine::CallbackList<const player::EmoteDefinition&> OnEmoteSelected;
    engine::CallbackList<player::EEmoteCategory, bool> OnEmoteVisibilityChanged;

protected:
    void OnRendererCreated(EmoteCellRenderer& renderer) override;
};

// The tab of a category. It is highlighted while an emote of this category is visible.
class ClanEmoteListTab : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanEmoteListTab>& d);

    void Setup(player::EEmoteCategory newCategory, const engine::Sprite& header);
    void SetSelected(bool isSelected);
    player::EEmoteCategory Category() const { return category; }

    engine::CallbackList<player::EEmoteCategory> OnSelected;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::Animator> animator;  // with the bool "IsSelected"
    engine::Ref<ui::BaseButton> clickArea;
    engine::Ref<engine::Image> icon;
    // Holds the default value until Setup runs.
    player::EEmoteCategory category{};
};

class ClanEmoteListTabContainer : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanEmoteListTabContainer>& d);

    // Shows the tabs of these categories and hides the others; duplicates are allowed.
    void SetVisibleCategories(const std::vector<player::EEmoteCategory>& categories);
    void SetCategoryActive(player::EEmoteCategory category, bool isActive);

    engine::CallbackList<player::EEmoteCategory> OnTabSelected;

protected:
    void InitializeWidget() override;

private:
    // Pairs a category with the picture for its tab. A category without an entry gets no tab, and
    // SetCategoryActive then ignores it.
    struct CategoryEntry {
        static void Describe(engine::Description<CategoryEntry>& d);

        player::EEmoteCategory category{};
        engine::Sprite header;
    };

    engine::Ref<ClanEmoteListTab> tabTemplate;
    engine::Ref<toolbox::UILayouter> layouter;
    std::vector<CategoryEntry> availableCategories;
    // Filled once in InitializeWidget, in the order of availableCategories.
    std::vector<engine::Ref<ClanEmoteListTab>> tabs;
};

// Lets the player choose an emote from those of all his heroes.
class ClanLogEmoteSelectionDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ClanLogEmoteSelectionDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnClose() override { emoteList->Clear(); }

private:
    void OnCategorySelected(player::EEmoteCategory category);
    void OnEmoteSelected(const player::EmoteDefinition& emote);
    void OnEmoteVisibilityChanged(player::EEmoteCategory category, bool isVisible);

    engine::Ref<ClanEmoteListWidget> emoteList;
    engine::Ref<ClanEmoteListTabContainer> emoteTabContainer;
    ui::ScrollParams scrollParams;  // for scrolling to a tab's category

    // Counts the cells that hold an emote of the category. Nothing resets the map, so a count
    // returns to 0 only when the cells report their release.
    std::map<player::EEmoteCategory, int> visibleEmotesPerCategory;
    // Can be null, so OnEmoteSelected checks it.
    engine::Callback<const player::EmoteDefinition&> callback;
};

}
