#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/math.h"

namespace quintara::engine {

class Camera;

// Converts between the world and the screen. Screen positions are in pixels from the lower left corner.
class View {
public:
    // Shows the center in the middle of the screen.
    View(Vector3 center, const Quaternion& rotation, float pixelsPerUnit, Vector2 screenSize);

    Vector2 ToScreen(Vector3 world) const { return static_cast<Vector2>(toScreen.Point(world)); }
    Vector3 ToWorld(Vector2 screen) const { return toWorld.Point(screen); }
    Vector2 ToViewport(Vector3 world) const;  // 0 to 1 from the lower left corner of the screen
    const Matrix& Transformation() const { return toScreen; }
    float PixelsPerUnit() const { return pixelsPerUnit; }

private:
    Matrix toScreen, toWorld;
    float pixelsPerUnit;
    Vector2 screenSize;
};

// The game's screen. Without a camera it shows the world around the origin: 1080 x 1920 units, and if it has other
// proportions more of it above and below or at the sides.
class Screen {
public:
    static constexpr Vector2 reference{1080, 1920};

    Vector2 Size() const { return size; }  // in pixels
    float DotsPerInch() const { return dotsPerInch; }
    const Rect& SafeArea() const { return safeArea; }  // without notches and round corners, in pixels
    void SetSize(Vector2 newSize) { Set(newSize, dotsPerInch, {0, 0, newSize.x, newSize.y}); }
    void Set(Vector2 newSize, float newDotsPerInch, const Rect& newSafeArea);

    float PixelsPerUnit() const;  // of a canvas
    View StillView() const;       // without a camera

    Camera* MainCamera() const { return cameras.empty() ? nullptr : cameras.front(); }  // the first that was enabled
    View WorldView() const;  // that of the main camera, if there is one

private:
    friend class Camera;

    Vector2 size = reference;
    float dotsPerInch = 400;
    Rect safeArea{0, 0, reference.x, reference.y};
    std::vector<Camera*> cameras;
};

// A camera at the position of its object.
class Camera : public Component {
public:
    static void Describe(Description<Camera>& d);

    // How much of the world a screen of 1080 x 1920 would show from top to bottom.
    float Height() const { return height; }
    void SetHeight(float value) { height = value; }
    View GetView() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float height = Screen::reference.y;
};

// The view through which the object is seen: that of its canvas, or else that of the world.
View ViewOf(const SceneObject& object);

Vector2 ScreenToLocal(const Transform& transform, Vector2 screenPoint);
bool ContainsScreenPoint(const Transform& transform, Vector2 screenPoint);

}
