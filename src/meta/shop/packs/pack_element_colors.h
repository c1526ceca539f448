#pragma once

#include <vector>

#include "ui/effects/effects.h"

namespace quintara::meta {

// Colours for the cards of packages. A card selects them by index.
struct ShopPackElementColors : engine::Asset {
    static void Describe(engine::Description<ShopPackElementColors>& d) {
        using D = ShopPackElementColors;
        d.Base<Asset>().OptionalFields<&D::gradients, &D::textColors, &D::fill, &D::bottomBar>();
    }

    // Each returns null for an unknown index; the card then keeps its own colour.
    const toolbox::RectangularGradient* TryGetGradient(int index) const { return Find(gradients, index); }
    const ui::TMP_MaterialColor* TryGetTextMaterial(int index) const { return Find(textColors, index); }

    std::vector<toolbox::RectangularGradient> gradients;
    std::vector<ui::TMP_MaterialColor> textColors;
    engine::Color fill, bottomBar;

private:
    template<class T> static const T* Find(const std::vector<T>& entries, int index) {
        return index >= 0 && index < std::ssize(entries) ? &entries[index] : nullptr;
    }
};

}
