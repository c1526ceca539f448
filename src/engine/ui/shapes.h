#pragma once

#include <span>

#include "engine/ui/graphic.h"

namespace quintara::engine {

// A disc or a ring in its rectangle, drawn clockwise from the top as far as it is filled.
class CircleGraphic : public Graphic {
public:
    static void Describe(Description<CircleGraphic>& d);

    bool IsFilled() const { return isFilled; }  // a disc, or else a ring
    void SetFilled(bool value) { Set(isFilled, value); }
    int FillPercent() const { return fillPercent; }
    void SetFillPercent(int value) { Set(fillPercent, value); }
    int Segments() const { return segments; }  // in a full circle
    void SetSegments(int value) { Set(segments, value); }
    float Thickness() const { return thickness; }  // of the ring, in units
    void SetThickness(float value) { Set(thickness, value); }

    bool IsHit(Vector2 point) const override;

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override { return HasNewSize(); }

private:
    template<class T> void Set(T& field, T value) {
        if (field == value) return;
        field = value;
        SetDirty();
    }

    bool isFilled = true;
    int fillPercent = 100;
    int segments = 64;
    float thickness = 5;
};

struct StripPoint {
    Vector2 position;
    float width;
    Color color;
};

// Adds a band along the points. `softness` is the width over which its edges fade out.
void AddStrip(Mesh& mesh, std::span<const StripPoint> points, float softness);

// A line through points of the world.
class LineGraphic : public WorldGraphic {
public:
    static void Describe(Description<LineGraphic>& d);

    const std::vector<Vector3>& Points() const { return points; }
    void SetPoints(std::vector<Vector3> value);
    void SetColors(Color start, Color end);  // multiplied with the colour of the graphic

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override;  // the points are in the world, so the mesh changes when its object moves

private:
    std::vector<Vector3> points;
    float bend = 0;  // distance from a corner at which the line starts to curve; above 0 its ends are round, too
    float startWidth = 4, endWidth = 4;
    Color startColor, endColor;
    Matrix filledIn;
};

// Draws a fading trail behind its object while it moves.
class Trail : public WorldGraphic, public ILatePerFrame {
public:
    static void Describe(Description<Trail>& d);

    void Clear();  // call this when the object jumps
    void OnLateFrame() override;

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override { return points.size() > 1; }  // the trail fades in each frame

private:
    struct Point {
        Vector3 position;
        double time;
    };

    float duration = 0.5f;  // seconds until a point disappears
    float startWidth = 20, endWidth = 0;
    Color startColor, endColor{1, 1, 1, 0};
    std::vector<Point> points;
};

}
