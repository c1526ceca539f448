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

namespace quintara::meta {

class AsyncImage;

// Reports a new place of an emote to the backend. The game keeps it also when that fails, until the next login.
class EmoteDeckUpdater : public engine::Living {
public:
    void SelectEmote(int heroDefinitionId, int emoteId, int slot);

private:
    void OnFailed(const std::exception& failure);

    MenuActionHandle notice;  // one for all failures that the player has not heard of yet
};

// A light that flies from an emote to its new slot. The deck shows the emote when it arrives.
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

// All emotes of a hero, and the five that he takes into a match. Two taps bring an emote to a slot, or swap two slots.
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
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt;

    player::Hero* hero = nullptr;                // while it is open
    const player::Emote* lockedEmote = nullptr;  // the one that was tapped last, for the developers' button
    std::vector<EmoteCollectionCellData> cells;
    EmoteDeckUpdater deckUpdater;
};

}
