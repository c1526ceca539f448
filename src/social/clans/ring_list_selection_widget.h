/*
 * Keeps a list of definitions and the index of the selected one, and draws the neighbours through
 * the virtual Preview. SetEntries, SelectId and both arrows all end in SelectEntry, the one place
 * that sets a valid selection, informs listeners and redraws the previews. GetListIndex wraps
 * positions, so that arrows and previews can pass either end. The three subclasses only choose the
 * definition type and how an entry is drawn.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "engine/callback_list.h"
#include "engine/ui/image.h"
#include "player/shared/clan_icon_database.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

// Two arrows step through a list of definitions, which continues at its other end. Small previews show the neighbours
// of the selected one.
template<class T> class RingListSelectionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<RingListSelectionWidget>& d) {
        using D = RingListSelectionWidget;
        d.template Base<AWidget>()
            .template Fields<&D::nextButton, &D::prevButton, &D::negativePreviews, &D::positivePreviews>();
    }

    // The list holds plain pointers and does not own the definitions, so they must live as long as
    // they are listed here.
    void SetEntries(std::vector<const T*> entries) {  // selects the first one
        ringList = std::move(entries);
        // Without this reset, SelectEntry would ignore index 0 if it was already selected, and the
        // new list would get neither a callback nor fresh previews. An empty list leaves -1 in
        // place.
        selectedIndex = -1;
        SelectEntry(0, true);
    }
    void SelectId(int id) {  // without calling `OnSelectionChanged`; ignores an unknown id
        // The projection calls Id on each listed pointer. As a template's member is only
        // instantiated when used, T needs Id only if SelectId is called.
        const auto found = std::ranges::find(ringList, id, &T::Id);
        if (found != ringList.end()) SelectEntry(static_cast<int>(found - ringList.begin()), false);
    }

    engine::CallbackList<const T&> OnSelectionChanged;

protected:
    void InitializeWidget() override {
        nextButton->AddListener(engine::Bind(this, [this] { SelectEntry(GetListIndex(selectedIndex - 1), true); }));
        prevButton->AddListener(engine::Bind(this, [this] { SelectEntry(GetListIndex(selectedIndex + 1), true); }));
    }
    virtual void Preview(engine::Image& image, const T& entry) const = 0;

private:
    int GetListIndex(int index) const {
        const int count = static_cast<int>(ringList.size());
        // The remainder of a negative number is negative in C++, hence the added count. With 5
        // entries, -1 becomes (-1 + 5) % 5 = 4, and 5 becomes 0. An empty list gives -1, which
        // SelectEntry rejects.
        return count == 0 ? -1 : (index % count + count) % count;
    }

    void SelectEntry(int index, bool informListeners) {
        // Also ends a click on an arrow when there is just one entry, as the index wraps back to
        // the selected one.
        if (index < 0 || index == selectedIndex || index >= std::ssize(ringList)) return;
        selectedIndex = index;
        if (informListeners) OnSelectionChanged(*ringList[index]);
        for (int i = 0; i < std::ssize(negativePreviews); ++i) {
            // With fewer entries than previews the index wraps more than once, so an entry can
            // appear several times, even the selected one.
            Preview(*negativePreviews[i], *ringList[GetListIndex(selectedIndex - 1 - i)]);
        }
        for (int i = 0; i < std::ssize(positivePreviews); ++i) {
            Preview(*positivePreviews[i], *ringList[GetListIndex(selectedIndex + 1 + i)]);
        }
    }

    engine::Ref<ui::BaseButton> nextButton, prevButton;
    std::vector<engine::Ref<engine::Image>> negativePreviews, positivePreviews;  // the nearest first
    std::vector<const T*> ringList;
    int selectedIndex = 0;
};

class GradientRingListSelectionWidget : public RingListSelectionWidget<player::ColorGradientDefinition> {
public:
    static void Describe(engine::Description<GradientRingListSelectionWidget>& d) {
        d.Base<RingListSelectionWidget<player::ColorGradientDefinition>>();
    }

protected:
    void Preview(engine::Image& image, const player::ColorGradientDefinition& gradient) const override {
        // A preview has a single colour, so it takes the one 30% of the way from start to end: a
        // channel that runs from 0 to 1 gives 0.3.
        image.SetColor(engine::Lerp(gradient.startColor, gradient.endColor, 0.3f));
    }
};

class ColorRingListSelectionWidget : public RingListSelectionWidget<engine::Color> {
public:
    static void Describe(engine::Description<ColorRingListSelectionWidget>& d) {
        d.Base<RingListSelectionWidget<engine::Color>>();
    }

protected:
    void Preview(engine::Image& image, const engine::Color& color) const override { image.SetColor(color); }
};

class IconLayerRingListSelectionWidget : public RingListSelectionWidget<player::IconLayerDefinition> {
public:
    static void Describe(engine::Description<IconLayerRingListSelectionWidget>& d) {
        d.Base<RingListSelectionWidget<player::IconLayerDefinition>>();
    }

protected:
    void Preview(engine::Image& image, const player::IconLayerDefinition& layer) const override {
        // Layers without a preview picture fall back to the full sprite.
        image.SetSprite(layer.preview.picture ? layer.preview : layer.sprite);
    }
};

}
