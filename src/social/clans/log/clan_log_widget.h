#pragma once

#include "engine/time.h"
#include "social/clans/log/clan_log.h"
#include "toolbox/layout/cell_factory.h"
#include "ui/lists/dynamic_list.h"

namespace quintara::ui {
class BaseButton;
class NotificationBadge;
}

namespace quintara::social {

// Shows a clan's log, with the newest entry at the bottom, and counts what others have written since the player has
// last seen the bottom (template clans/log).
class ClanLogWidget : public ui::DynamicListWidget<SharedClanLogMessage> {
public:
    static void Describe(engine::Description<ClanLogWidget>& d);

    void SetLog(ClanLog& newLog);                 // what it contains already counts as read
    void SetVisible(bool value);                  // to the player
    void JumpToNewest() { jumpToNewest = true; }  // when it is next shown
    void SetCollectableRequests(int count);       // shows the way to the player's own request, unless it is in view

    int NewMessageCounter() const { return newMessageCounter; }
    engine::CallbackList<> OnNotificationCountChanged;
    void MarkAsRead() { SetNotificationCount(0); }
    void SaveLastReadDate() const;  // for the next start: all is read up to now

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    bool IsAtNewest() { return Layout().Model().IsLastCellVisible(); }
    void ScrollToNewest(float duration);
    int GetUnreadSince(engine::DateTime since) const;
    void SetNotificationCount(int count);

    void OnMessageAdded(const SharedClanLogMessage& message, int index);
    void OnMessageUpdated(int index, const SharedClanLogMessage& message);
    void OnContentUpdated(const ClanLogMessage& message, bool wasAtNewest);
    void OnLogCleared();
    void OnScrolled(engine::Vector2);
    void OnScrollToNextRequest();
    void UpdateNextRequestButton();

    engine::Ref<ui::BaseButton> nextRequestButton;
    engine::Ref<ui::NotificationBadge> notificationBadge;

    engine::Ref<ClanLog> log;
    int newMessageCounter = 0;
    int collectableRequests = 0;
    engine::DateTime lastReadDate;
    bool isVisible = false;
    bool jumpToNewest = true;
};

// Chooses the cell's template by the kind of entry, and by whether the player wrote it.
class ClanLogCellFactory : public toolbox::ConditionalCellFactory<ClanLogMessage> {
public:
    static void Describe(engine::Description<ClanLogCellFactory>& d);

protected:
    void OnCreated() override;

private:
    using Slot = engine::Ref<Renderer> ClanLogCellFactory::*;
    static Slot GetSlot(const ClanLogMessage& entry);  // null for the default template

    engine::Ref<Renderer> joinEvent, leaveEvent, promoteEvent, demoteEvent, kickEvent, areaUnlockEvent, skillRankEvent;
    engine::Ref<Renderer> leftText, rightText, leftEmote, rightEmote;
    engine::Ref<Renderer> spellDeck, replay, spellSharing, battleRequest;
};

}
