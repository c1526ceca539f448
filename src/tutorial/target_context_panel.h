#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "engine/ref.h"
#include "engine/scene_object.h"
#include "engine/ui/graphic.h"

namespace quintara::tutorial {

// A part of the screen, which is looked up when it is needed.
//
//     "PlayButton"            the identifier of a TutorialComponent, or else the name of an object
//     "ShopTab/Shelf/Slot 1"  "Slot 1" below a "Shelf" below the ShopTab, at any depth
//     [] { return ...; }      the object or component that the function finds, or null
//
// Only what is shown is found, and of several things with the same name the first in the order of the hierarchy.
class TutorialTarget {
public:
    TutorialTarget(std::string path);
    TutorialTarget(const char* path) : TutorialTarget(std::string(path)) {}
    template<std::invocable Function> TutorialTarget(Function find) {
        getter = [find = std::move(find)]() -> engine::SceneObject* {
            auto* const found = find();
            if constexpr (std::derived_from<std::remove_pointer_t<decltype(found)>, engine::Component>)
                return found ? &found->Object() : nullptr;
            else
                return found;
        };
    }

    engine::SceneObject* Find() const;  // null if it is not shown

    // A target that is neither framed nor tappable, but is not covered by the texts.
    TutorialTarget OnlyInView() const;
    bool IsOnlyInView() const { return isOnlyInView; }

private:
    std::function<engine::SceneObject*()> getter;
    bool isOnlyInView = false;
};

// The object's rectangle on the screen, in pixels. If it has no size, that of the graphics below it.
engine::Rect ScreenRect(const engine::SceneObject& object);
engine::Rect ToLocal(const engine::Transform& transform, const engine::Rect& onScreen);

// Darkens its rectangle except for some holes with round corners.
class TutorialHighlightArea : public engine::Graphic {
public:
    static void Describe(engine::Description<TutorialHighlightArea>& d);
    TutorialHighlightArea() { SetTouchTarget(false); }
    void Highlight(std::vector<engine::Rect> value);  // in local coordinates

protected:
    void Fill(engine::Mesh& mesh) override;

private:
    float cornerRadius = 40;
    std::vector<engine::Rect> holes;
};

// Darkens the screen around the targets, frames them and points a hand at the first. It follows them, and is hidden
// while the first one is not there.
//
// A guided step with targets shows "tutorial/target", in which only the targets can be tapped. With "tutorial/notice"
// as its context panel it only frames them, and any tap goes on. Without targets, that darkens the whole screen. With
// "tutorial/aside" only the texts show, beside the targets.
class TutorialUiContextPanelScript : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<TutorialUiContextPanelScript>& d);

    void Show(std::vector<TutorialTarget> value);
    bool TakesTaps() const { return takesTaps; }
    bool IsOnTarget(engine::Vector2 screenPoint) const;  // on the target itself, not on the frame around it
    bool IsPointing() const { return pointers->IsActive(); }
    const engine::Rect& Focus() const { return focus; }  // what the texts must not cover, in pixels
    void OnLateFrame() override { Follow(); }

private:
    void Follow();
    void PlaceHand();

    engine::Ref<engine::SceneObject> pointers;  // contains everything that the panel shows
    engine::Ref<TutorialHighlightArea> highlighter;
    engine::Ref<engine::Transform> frameTemplate;
    engine::Ref<engine::Transform> tutorialHand;  // its pivot is the fingertip
    bool takesTaps = true;
    float margin = 14;  // between a target and its frame

    std::vector<TutorialTarget> targets;
    std::vector<engine::Ref<engine::SceneObject>> found;
    std::vector<engine::Ref<engine::Transform>> frames;
    std::vector<engine::Rect> places;  // the tappable rectangles, in pixels
    engine::Rect focus;
};

}
