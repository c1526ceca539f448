#pragma once

#include "engine/scene_object.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A row with a dot for each page, where the dot of the current page is marked. The dots are its children.
class PageDots : public ui::AWidget {
public:
    static void Describe(engine::Description<PageDots>& d);
    void Show(int currentPage, int pageCount);  // shows no dots for a single page

private:
    engine::Ref<engine::SceneObject> dotTemplate;  // its child "Current" marks the current page
};

}
