#pragma once

#include "engine/scene_object.h"

namespace quintara::meta {

// Decorations of the shop that are shown only while a category has packages.
class ShopCategoryVisualsWidget : public engine::Component {
public:
    static void Describe(engine::Description<ShopCategoryVisualsWidget>& d);

protected:
    void OnStarted() override;

private:
    void Refresh();

    engine::Ref<engine::SceneObject> requiredShopCategory;  // the category; null: always shown
    engine::Ref<engine::SceneObject> container;
};

}
