/*
 * Turns pointer presses and drags into a clamped number and shows it through the anchors of handle
 * and fill. Both inputs pass through Follow to SetValue, and just a changed value goes on to
 * Refresh and the listeners. SetRange refreshes once more by itself.
 */
#include "engine/ui/input/slider.h"

#include "engine/ui/screen.h"

namespace quintara::engine {

void Slider::Describe(Description<Slider>& d) {
    d.Base<Selectable>()
        .Fields<&Slider::handle, &Slider::fill, &Slider::minimum, &Slider::maximum, &Slider::value>()
        .Field<&Slider::OnValueChanged>("onValueChanged");
}

void Slider::SetRange(float low, float high) {
    minimum = low;
    maximum = std::max(low, high);
    SetValue(value);
    // The share can change while the value stays: 5 is at 0.5 in 0..10 but at 0.25 in 0..20.
    Refresh();
}

void Slider::SetValue(float newValue) {
    newValue = std::clamp(newValue, minimum, maximum);
    if (newValue == value) return;
    value = newValue;
    Refresh();
    OnValueChanged(value);
}

void Slider::Refresh() {
    const float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (handle) handle->SetAnchors({share, handle->AnchorMin().y}, {share, handle->AnchorMax().y});
    if (fill) fill->SetAnchors({0, fill->AnchorMin().y}, {share, fill->AnchorMax().y});
}

void Slider::Follow(const Pointer& pointer) {
    if (!IsInteractable()) return;
    const SceneObject* const track = handle ? handle->Object().Parent() : nullptr;
    const Transform& area = track ? track->GetTransform() : GetTransform();
    const Rect rect = area.LocalRect();
    if (rect.width <= 0) return;
    // A point 50 into a track of width 200 gives a quarter of the range; points beyond the ends
    // are clamped by SetValue.
    SetValue(minimum + (maximum - minimum) * (ScreenToLocal(area, pointer.position).x - rect.x) / rect.width);
}

void Slider::OnPointerDown(const Pointer& pointer) {
    Selectable::OnPointerDown(pointer);
    Follow(pointer);
}

bool Slider::AcceptsDrag(Vector2 way) const { return std::abs(way.x) > std::abs(way.y); }

void Slider::OnDrag(const Pointer& pointer) { Follow(pointer); }

}
