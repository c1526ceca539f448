/*
 * Declares the parts of the emote selection. The widget decides when the panel is open and refers
 * to a row of entries, each of which holds one emote and reports clicks through its callback list.
 * VisbilityAnimator translates visibility and muting into animator parameters, while the selection
 * button has an animator of its own. The widget and the button do not know each other; both go by
 * the state in MatchEmoteService.
 */
#pragma once

#include "engine/ui/input/button.h"
#include "match/view/arena/emote_anchor.h"
#include "player/emotes.h"
#include "toolbox/layout/collection_renderer.h"
#include "ui/widgets/awidget.h"

// The panel in which the local player chooses his emotes.
namespace quintara::match {

class QuintaraPlayer;

// Shows or hides its content, and shows whether it is muted.
class VisbilityAnimator : public engine::Component {
public:
    static void Describe(engine::Description<VisbilityAnimator>& d);

    bool IsVisible() const { return isVisible; }
    // Does nothing if the value is unchanged, whereas the two immediate variants below play their
    // state on every call.
    void SetVisible(bool value);
    void Show() { SetVisible(true); }
    void Hide() { SetVisible(false); }
    void ShowImmediately() { Jump(true, "Visible"); }
    void HideImmediately() { Jump(false, "Hidden"); }

    bool IsMuted() const { return isMuted; }
    void SetMuted(bool value);
    void Mute() { SetMuted(true); }
    void Unmute() { SetMuted(false); }

protected:
    // Applies the configured start value through the same path as later changes.
    void OnCreated() override { SetVisible(immediatelyVisible); }

private:
    void Jump(bool value, std::string_view state);

    bool immediatelyVisible = false;
    engine::Ref<engine::Animator> animator;
    bool isVisible = false, isMuted = false;
};

// One emote to choose. The entry is active only while it has a definition, and a click passes on
// the id that SetData stored last.
class EmoteEntryRenderer : public toolbox::ARendererComponent<const player::EmoteDefinition*> {
public:
    static void Describe(engine::Description<EmoteEntryRenderer>& d);

    void SetData(const player::EmoteDefinition* const& definition) override;
    void ShowPreviewFrame() { anchor->ShowStill(); }
    void SetMaterial(const engine::Material* material) { anchor->SetMaterial(material); }

    engine::CallbackList<QuintaraPlayer*, int> onSelect;  // the local player, the emote

protected:
    void OnCreated() override;

private:
    void OnClick();

    engine::Ref<engine::Button> button;
    engine::Ref<EmoteAnchor> anchor;
    // Stays -1 until SetData receives an emote.
    int emoteId = -1;
};

class MatchEmoteSelectionWidget : public ui::AWidget, public engine::IPointerPress {
public:
    static void Describe(engine::Description<MatchEmoteSelectionWidget>& d);
    // A press that reaches the widget itself closes the panel without choosing an emote.
    void OnPointerDown(const engine::Pointer&) override { SetVisible(false, false); }

protected:
    void InitializeWidget() override;

private:
    void SetVisible(bool isVisible, bool immediately);
    void SetEmotes(const std::vector<const player::EmoteDefinition*>& emotes);
    // Goes by the widget's own flag, which SetVisible writes before it starts the animation, so a
    // click in mid-animation reverses the last request.
    void OnTogglePanel() { SetVisible(!isPanelVisible, false); }
    void OnToggleMute();
    void OnEmoteSelected(QuintaraPlayer* player, int emoteId);

    engine::Ref<VisbilityAnimator> animator;
    engine::Ref<engine::Button> toggleButton, muteButton;
    const engine::Material* mutedMaterial = nullptr;  // for the entries while emotes are muted
    // Entry i shows deck slot i, so the order set here is the order of the deck.
    std::vector<engine::Ref<EmoteEntryRenderer>> entries;
    bool isPanelVisible = false;
};

// Shows whether emotes are muted.
class MatchEmoteSelectionButton : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchEmoteSelectionButton>& d);

protected:
    void InitializeWidget() override;

private:
    void UpdateEmoteVisibility(bool isVisible) { animator->SetBool("EmotesVisible", isVisible); }

    engine::Ref<engine::Animator> animator;
};

}
