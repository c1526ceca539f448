/*
 * Fills the entries with the deck of the active hero and turns a click into an emote request. The
 * click runs from the entry's button through onSelect to OnEmoteSelected, which dispatches the
 * signal that EmoteManager listens to. MatchEmoteService holds whether emotes are muted; the
 * widget changes it, and the separate button only displays it.
 */
#include "match/view/hud/emote_panel.h"

#include <algorithm>

#include "match/players/player_model.h"
#include "match/view/classes.h"
#include "match/view/hear.h"
#include "match/view/hud/emote_manager.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/dialogs/toast.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void VisbilityAnimator::Describe(engine::Description<VisbilityAnimator>& d) {
    d.Base<Component>().Fields<&VisbilityAnimator::immediatelyVisible, &VisbilityAnimator::animator>();
}

// isVisible starts as false, so a first call with false returns here and leaves the animator in
// its initial state.
void VisbilityAnimator::SetVisible(bool value) {
    if (value == isVisible) return;
    isVisible = value;
    animator->SetBool("IsVisible", value);
    animator->Advance(0);  // applies the change in this frame
}

// Plays the state by name instead of setting the parameter. isVisible follows, so a SetVisible
// with the same value afterwards does nothing.
void VisbilityAnimator::Jump(bool value, std::string_view state) {
    isVisible = value;
    animator->Play(state);
}

void VisbilityAnimator::SetMuted(bool value) {
    isMuted = value;
    animator->SetBool("IsMuted", value);
}

void EmoteEntryRenderer::Describe(engine::Description<EmoteEntryRenderer>& d) {
    d.Base<ARendererComponent<const player::EmoteDefinition*>>()
        .Fields<&EmoteEntryRenderer::button, &EmoteEntryRenderer::anchor>();
}

void EmoteEntryRenderer::OnCreated() { button->OnClick.Add(Bind<&EmoteEntryRenderer::OnClick>(this)); }

void EmoteEntryRenderer::SetData(const player::EmoteDefinition* const& definition) {
    // An empty deck slot arrives as null and switches the whole entry off.
    Object().SetActive(definition != nullptr);
    if (!definition) return;
    emoteId = definition->Id();
    anchor->SetEmote("EntryRenderer", definition->prefab, true);
}

void EmoteEntryRenderer::OnClick() { onSelect(GetModel<PlayerModel>()->GetLocalPlayer(), emoteId); }

void MatchEmoteSelectionWidget::Describe(engine::Description<MatchEmoteSelectionWidget>& d) {
    using W = MatchEmoteSelectionWidget;
    d.Base<AWidget>().Fields<&W::animator, &W::toggleButton, &W::muteButton, &W::mutedMaterial, &W::entries>();
}

void MatchEmoteSelectionWidget::InitializeWidget() {
    toggleButton->OnClick.Add(Bind<&MatchEmoteSelectionWidget::OnTogglePanel>(this));
    muteButton->OnClick.Add(Bind<&MatchEmoteSelectionWidget::OnToggleMute>(this));
    const player::Hero* const hero = GetModel<player::IGameState>()->User()->heroStorage.ActiveHero();
    if (hero) SetEmotes(hero->emoteStorage.Deck().Emotes());
    SetVisible(false, true);
    animator->SetMuted(false);
}

void MatchEmoteSelectionWidget::SetEmotes(const std::vector<const player::EmoteDefinition*>& emotes) {
    // The shorter list decides: with 4 entries and 6 emotes the first 4 emotes are shown. Entries
    // beyond the emotes are left as they are.
    for (std::size_t i = 0; i < std::min(entries.size(), emotes.size()); ++i) {
        entries[i]->SetData(emotes[i]);
        // Each call adds the handler once more, so SetEmotes is meant to run once, from
        // InitializeWidget. A second handler would request the emote twice for one click.
        entries[i]->onSelect.Add(Bind<&MatchEmoteSelectionWidget::OnEmoteSelected>(this));
    }
}

void MatchEmoteSelectionWidget::SetVisible(bool isVisible, bool immediately) {
    isPanelVisible = isVisible;
    // Hiding takes the animated way in either case; `immediately` matters only for showing.
    if (!isVisible) return animator->SetVisible(false);
    immediately ? animator->ShowImmediately() : animator->SetVisible(true);
    for (const auto& entry : entries) entry->ShowPreviewFrame();
}

void MatchEmoteSelectionWidget::OnToggleMute() {
    const auto emotes = GetService<MatchEmoteService>();
    // The lines below read showEmotes again after this change, so the animator and the materials
    // follow the new state and not the old one.
    emotes->SetEmotesVisible(!emotes->showEmotes);
    animator->SetMuted(!emotes->showEmotes);
    for (const auto& entry : entries) entry->SetMaterial(emotes->showEmotes ? nullptr : mutedMaterial);
    SetVisible(false, false);
}

// The player is ignored, since EmoteManager looks up the local player itself. While emotes are
// muted a toast explains why nothing is sent, and the panel closes in both cases.
void MatchEmoteSelectionWidget::OnEmoteSelected(QuintaraPlayer*, int emoteId) {
    if (GetService<MatchEmoteService>()->showEmotes) {
        GetSignal<RequestMatchEmoteSignal>().Dispatch(emoteId);
    } else {
        const auto text = std::make_shared<ui::LocalizedText>("label_cannotShowMutedEmote_toast");
        GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(text));
    }
    SetVisible(false, false);
}

void MatchEmoteSelectionButton::Describe(engine::Description<MatchEmoteSelectionButton>& d) {
    d.Base<AWidget>().Fields<&MatchEmoteSelectionButton::animator>();
}

void MatchEmoteSelectionButton::InitializeWidget() {
    Hear<MatchEmoteVisibilityChangedSignal>(this, &MatchEmoteSelectionButton::UpdateEmoteVisibility);
    // The signal reports only later changes, so the current state is read once here.
    UpdateEmoteVisibility(GetService<MatchEmoteService>()->showEmotes);
}

void RegisterEmoteClasses() {
    engine::Classes::Register<EmoteManager, VisbilityAnimator, EmoteEntryRenderer, MatchEmoteSelectionWidget,
                              MatchEmoteSelectionButton>();
}

}
