#pragma once

#include "engine/ui/input/button.h"

namespace quintara::engine {

// Sets a number by a handle that moves from the left to the right end of its parent.
class Slider : public Selectable, public IPointerDrag {
public:
    static void Describe(Description<Slider>& d);

    float Value() const { return value; }
    void SetValue(float newValue);
    void SetRange(float low, float high);

    Event<float> OnValueChanged;

    void OnPointerDown(const Pointer& pointer) override;
    bool AcceptsDrag(Vector2 way) const override;
    void OnBeginDrag(const Pointer&) override {}
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer&) override {}

protected:
    void OnCreated() override { Refresh(); }

private:
    void Follow(const Pointer& pointer);
    void Refresh();

    Ref<Transform> handle;
    Ref<Transform> fill;  // reaches from the left end of its parent to the handle
    float minimum = 0, maximum = 1;
    float value = 0;
};

}
