#pragma once

#include "engine/scene_object.h"
#include "ui/safearea/screen_safe_area.h"

namespace quintara::ui {

// Resizes its element to the safe area. The parent must fill the screen.
class CanvasSafeArea : public engine::Component {
public:
    static void Describe(engine::Description<CanvasSafeArea>& d);

    void ResizeToSafeArea();
    void ResizeToParent() { GetTransform().FillParent(); }
    bool GetIsEdgeIgnored(EScreenEdge edge) const;

protected:
    void OnCreated() override { ResizeToSafeArea(); }

private:
    engine::Edges notchlessPadding;
    engine::Edges minimumOffset;
    engine::Vector2 referenceScreenSize{1125, 2436};  // the screen size to which both margins refer
    EScreenEdge ignoredEdges{};                       // edges at which the element extends to the edge of the screen
    EScreenEdge requiredOverrides{};                  // those of them where the device must allow it
};

// Fills the space between the safe area and one edge of the screen. If there is none, its children are hidden.
class UnsafeArea : public engine::Component {
public:
    static void Describe(engine::Description<UnsafeArea>& d);

    void Resize();
    bool IsEdgeIgnored() const;

protected:
    void OnCreated() override { Resize(); }

private:
    void SetAnchors();

    EScreenEdge screenEdge{};
};

// Reduces the width of its element if a notch would cover it.
class NotchSensitiveScale : public engine::Component {
public:
    static void Describe(engine::Description<NotchSensitiveScale>& d);
    void UpdateScale();

protected:
    void OnCreated() override { originalWidth = GetTransform().Size().x; }

private:
    bool useCenterOverlap = false;  // checks only the vertical middle of the element instead of its whole height
    float originalWidth = 0;
};

// Hides its object on devices with a notch at one of the edges.
class NotchSensitiveToggle : public engine::Component {
public:
    static void Describe(engine::Description<NotchSensitiveToggle>& d);
    void UpdateState();

protected:
    void OnCreated() override { originalState = Object().IsActive(); }

private:
    bool CheckEdge(EScreenEdge screenEdge) const;

    EScreenEdge edges{};
    EScreenEdge requiredIgnores{};  // if set, only these edges count
    bool originalState = true;
};

// Shows the artwork of the player's area behind the notch. Must be on the object of an UnsafeArea.
class NotchCoverController : public engine::Component {
public:
    static void Describe(engine::Description<NotchCoverController>& d);
    void UpdateAreaGraphic();

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::SceneObject> container;
    bool allowIgnore = false;  // hides the cover where the edge is ignored
};

// Marks a picture of a notch that helps authors to design a screen. It is removed in the running game.
class NotchVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<NotchVisualizer>& d) { d.Base<Component>(); }

protected:
    void OnCreated() override { engine::Destroy(&Object()); }
};

}
