/*
 * Moves and fades the page with one finger, and on release either turns the page or lets it slide
 * back. Dragging and the closing animation both go through Place, which records the distance that
 * the release is judged by.
 */
#include "meta/widgets/page_swipe.h"

#include <cmath>

#include "engine/ui/screen.h"

namespace quintara::meta {

void PageSwipe::Describe(engine::Description<PageSwipe>& d) {
    d.Base<Component>().Fields<&PageSwipe::pageSelector, &PageSwipe::page>();
}

bool PageSwipe::AcceptsDrag(engine::Vector2 way) const {
    return pageSelector->IsActive() && std::abs(way.x) > std::abs(way.y);
}

float PageSwipe::CursorOf(const engine::Pointer& pointer) const {
    return engine::ScreenToLocal(GetTransform(), pointer.position).x;
}

void PageSwipe::OnBeginDrag(const engine::Pointer& pointer) {
    if (finger >= 0) return;
    finger = pointer.id;
    // A slide still under way would go on calling Place and pull the page away from the finger.
    motion.Kill();
    dragStart = CursorOf(pointer);
}

void PageSwipe::OnDrag(const engine::Pointer& pointer) {
    if (pointer.id == finger) Place(CursorOf(pointer) - dragStart);
}

void PageSwipe::OnEndDrag(const engine::Pointer& pointer) {
    constexpr float turningShare = 0.1f, duration = 0.25f;
    if (pointer.id != finger) return;
    finger = -1;
    const float width = GetTransform().Size().x;
    const bool isTurned = std::abs(moved) > turningShare * width;
    if (isTurned) moved < 0 ? pageSelector->NextPage() : pageSelector->PreviousPage();
    // A swipe left by 200 on a width of 1000 exceeds the limit of 100 and calls NextPage. The page
    // then starts at +500, half transparent, and slides to 0.
    const float start = isTurned ? std::copysign(width / 2, -moved) : moved;
    motion.Start(start, 0, duration, engine::Bind<&PageSwipe::Place>(this), {.ease = engine::Ease::OutCubic});
}

void PageSwipe::Place(float distance) {
    moved = distance;
    page->GetTransform().SetAnchoredPosition({distance, 0});
    page->SetAlpha(1 - std::min(std::abs(distance) / GetTransform().Size().x, 1.0f));
}

}
