#pragma once

#include "engine/time.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class PublicProfile;
}

namespace quintara::meta {

// Shows how long the event pass is still valid, only on the local player's own profile.
class PlayerProfileEventPassWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<PlayerProfileEventPassWidget>& d);

    void Set(const player::PublicProfile& profile);
    void Clear();

private:
    void UpdateUI();
    void OnTimeUpdated(engine::TimeSpan remaining);
    void OnEventPassChanged(bool) { UpdateUI(); }

    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<ui::LocalizedTextComponent> timerTxt;
};

}
