#pragma once

#include <vector>

#include "engine/tween.h"
#include "engine/ui/input/button.h"
#include "engine/ui/shapes.h"
#include "meta/menu/menu_action_service.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/emotes/emote_collection_widget.h"
#include "meta/progression/emotes/emote_deck_widget.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::player {
class User;
}

namespace quintara::meta {

class AsyncImage;

// Sends a changed emote slot to the backend. If that fails, the player is told so, and the change is undone.
class EmoteDeckUpdater : public engine::Living {
public:
    void SelectEmote(int heroDefinitionId, int emoteId, int slot);

private:
    void OnFailed(const std::exception& failure);
    void FetchDeck();

    MenuActionHandle notice;  // several failures share one notice until it is shown
};

// A light that flies from an emote to its new slot. The deck only shows the emote when the light arrives.
class EmoteSelectionAnimator : public engine::Component {
public:
    static void Describe(engine::Description<EmoteSelectionAnimator>& d);

    void Animate(engine::Vector3 start, engine::Vector3 end);
    void StopAnimation();  // the deck shows the emote at once

protected:
    void OnCreated() override { Hide(); }

private:
    void OnArrived();
    void Hide();

    engine::Ref<engine::Trail> trail;
    engine::Ref<EmoteDeckWidget> deckWidget;
    float trailDuration = 0.5f;  // in seconds
    engine::Ease trailEase = engine::Ease::Linear;

    engine::Tween tweener;
};

// All emotes of a hero, and the five that he takes into a match. With two taps the player puts an emote into a slot, or
// swaps two slots.
class EmoteDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<EmoteDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void SetHero(player::Hero& shownHero);
    void UpdateSkinsButton();
    void UpdateData();
    void OnUserUpdated(const player::User&);

    void OnCollectionEmoteSelected(EmoteCollectionCellData& cell);
    void OnLockedEmoteSelected(const EmoteCollectionCellData& cell);
    void OnDeckEmoteSelected(int slot);
    void SwitchEmotes(const player::EmoteDefinition& emote, int slot, engine::Vector3 start);
    void OnSkins();
    void OnCheatUnlock();

    engine::Ref<EmoteCollectionWidget> collectionWidget;
    engine::Ref<EmoteDeckWidget> deckWidget;
    engine::Ref<EmoteSelectionAnimator> selectionAnimator;
    engine::Ref<engine::Button> skinsButton, cheatUnlockButton;
    engine::Ref<engine::SceneObject> skinsNotificationContainer;
    engine::Ref<ui::NotificationBadge> skinBadge;
    engine::Ref<AsyncImage> heroImage, heroEmblem;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, hintTxt;

    player::Hero* hero = nullptr;                // null while the dialog is closed
    const player::Emote* lockedEmote = nullptr;  // tapped last; developers can unlock it
    std::vector<EmoteCollectionCellData> cells;
    EmoteDeckUpdater deckUpdater;
};

}
