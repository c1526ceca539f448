#pragma once

#include "ui/lists/dynamic_list.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Shows a mark on a ListOriginButton when the number of entries has changed since the list's start was last in view.
class ListOriginButtonNotifier : public ui::AWidget {
public:
    static void Describe(engine::Description<ListOriginButtonNotifier>& d);

    void UpdateListCount(int count);
    void ClearNotification(int count);  // the start is in view, so the player has seen these entries

protected:
    void InitializeWidget() override { notificationContainer->SetActive(false); }

private:
    engine::Ref<engine::SceneObject> notificationContainer;
    int seenCount = 0;
};

// Shows a button while a list is scrolled away from its start. The button scrolls back there.
class ListOriginButton : public ui::AWidget {
public:
    static void Describe(engine::Description<ListOriginButton>& d);
    void SetScroller(ui::DynamicListScroller* newScroller);

protected:
    void InitializeWidget() override;

private:
    float AlongList(engine::Vector2 position) const;
    float OffsetFromOrigin() const;
    void UpdateDirection();
    void UpdateVisibility();

    void OnClick();
    void OnScrolled(engine::Vector2) { UpdateVisibility(); }
    void OnEntryCountChanged(int) { UpdateVisibility(); }
    void OnEntriesChanged(const ui::DynamicListScroller* changed);

    engine::Ref<ui::BaseButton> button;
    engine::Ref<ui::DynamicListScroller> scroller;
    engine::Vector2 originPosition;                // normalized
    engine::Ref<engine::Transform> iconTransform;  // an arrow that points right when it is not rotated
    engine::Ref<ListOriginButtonNotifier> notifier;
    float minimalRequiredOffset = 0.025f;
    float scrollTime = 0.5f;
    int minEntries = 1;
};

}
