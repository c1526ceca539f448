#pragma once

#include <map>
#include <vector>

#include "engine/enum_names.h"
#include "engine/ui/canvas.h"

namespace quintara::cheats {

enum class UITag {
    Everything = 1,
    Main_UI = 2,
    Fight_UI = 4,
    FPS_Display = 8,
    Map_Buttons = 16,
    Characters = 32,
    Notifications = 64,
    ChatButton = 128
};

}

namespace quintara::engine {

template<> struct EnumRange<cheats::UITag> {
    static constexpr int first = 1;
    static constexpr int last = 128;
};

}

namespace quintara::cheats {

// Lets developers hide this object for pictures and videos. Removes itself in the games of other players.
class UIToggleComponent : public engine::Component {
public:
    static void Describe(engine::Description<UIToggleComponent>& d);

    bool HasUITag(UITag tag) const;
    void SetVisible(bool isVisible);  // changes the opacity; the object stays active

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    std::vector<UITag> uiTags;
    bool hadCanvasGroup = false;  // the object already had a group, which must not be removed
    engine::Ref<engine::CanvasGroup> group;
};

// Shows and hides parts of the screen by their tags. Each world has one.
class UIToggler {
public:
    void Register(UIToggleComponent& component);  // applies the current visibility of its tags
    void ToggleUi(UITag tag, bool isVisible);

private:
    struct Group {
        bool isVisible = true;
        std::vector<engine::Ref<UIToggleComponent>> components;
    };
    std::map<UITag, Group> groups;
};

}
