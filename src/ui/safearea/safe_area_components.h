#pragma once

#include "engine/scene_object.h"
#include "ui/safearea/screen_safe_area.h"

namespace quintara::ui {

// Fits its element, whose parent fills the screen, into the safe area.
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
    engine::Vector2 referenceScreenSize{1125, 2436};  // in which both are given
    EScreenEdge ignoredEdges{};                       // where the element reaches to the end of the screen
    EScreenEdge requiredOverrides{};                  // of these, only where the device allows it
};

// Fills what the safe area leaves free at one edge. Without anything there its children are hidden.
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

// Makes its element narrower where a notch would cover it.
class NotchSensitiveScale : public engine::Component {
public:
    static void Describe(engine::Description<NotchSensitiveScale>& d);
    void UpdateScale();

protected:
    void OnCreated() override { originalWidth = GetTransform().Size().x; }

private:
    bool useCenterOverlap = false;  // only its middle counts, not its whole height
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
    EScreenEdge requiredIgnores{};  // if there are any, only these count
    bool originalState = true;
};

// Shows the art of the player's area in the notch, on the object of an UnsafeArea.
class NotchCoverController : public engine::Component {
public:
    static void Describe(engine::Description<NotchCoverController>& d);
    void UpdateAreaGraphic();

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::SceneObject> container;
    bool allowIgnore = false;  // no cover where the edge is ignored
};

// Marks its object as a picture of a notch that helps to author a screen. The game goes without it.
class NotchVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<NotchVisualizer>& d) { d.Base<Component>(); }

protected:
    void OnCreated() override { engine::Destroy(&Object()); }
};

}
