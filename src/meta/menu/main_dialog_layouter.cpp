/*
 * Places the dialog's containers by the screen's safe area. RebuildLayout reads the height of the
 * top container, so that must be final before the call.
 */
#include "meta/menu/main_dialog_layouter.h"

#include "engine/scene_object.h"
#include "engine/world.h"
#include "ui/safearea/screen_safe_area.h"

namespace quintara::meta {

void MainDialogLayouter::Describe(engine::Description<MainDialogLayouter>& d) {
    using D = MainDialogLayouter;
    d.Base<Component>()
        .Fields<&D::safeAreaContainer, &D::referenceScreenSize, &D::safeAreaMinimum, &D::topContainer,
                &D::contentContainer, &D::unsafeBottomContainer>();
}

void MainDialogLayouter::RebuildLayout() {
    const auto& screen = engine::The<ui::ScreenSafeArea>();
    const engine::Vector2 size = screen.ScreenSize();
    const engine::Rect& safe = screen.SafeArea();

    unsafeBottomContainer->Object().SetActive(safe.y > 0);
    screen.SetAnchorsToSafeArea(*unsafeBottomContainer, {0, 0, size.x, safe.y});

    const float top = topContainer->Size().y;
    screen.SetAnchorsToSafeArea(*contentContainer);
    contentContainer->SetPivot({0.5f, 0.5f});
    // With the pivot in the centre, a top of 200 makes the content 200 shorter and moves it down
    // by 100: its upper edge drops by 200 and its lower edge stays.
    contentContainer->SetSizeDelta({0, -top});
    contentContainer->SetAnchoredPosition({0, -top / 2});

    screen.SetAnchorsToSafeArea(*safeAreaContainer, screen.GetSafeAreaMinimum(safeAreaMinimum, referenceScreenSize));
}

}
