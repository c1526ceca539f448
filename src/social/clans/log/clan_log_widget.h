#pragma once

#include <functional>

#include "engine/time.h"
#include "social/clans/log/clan_log.h"
#include "toolbox/layout/cell_factory.h"
#include "ui/lists/dynamic_list.h"

namespace quintara::ui {
class BaseButton;
class NotificationBadge;
}

namespace quintara::social {

// Shows a clan's log, with the newest entry at the bottom, and counts the entries of others that were added since the
// player last saw the bottom (template clans/log).
class ClanLogWidget : public ui::DynamicListWidget<SharedClanLogMessage> {
public:
    static void Describe(engine::Description<ClanLogWidget>& d);

    void SetLog(ClanLog& newLog);
    void SetVisible(bool value);                  // whether the player can see the widget
    void JumpToNewest() { jumpToNewest = true; }  // takes effect when it is next shown
    // Above 0, a button leads to the player's own request if that is out of view.
    void SetCollectableRequests(int count);

    int NewMessageCounter() const { return newMessageCounter; }
    engine::CallbackList<> OnNotificationCountChanged;
    void SkipHistory();             // what was written up to now counts as read
    void SaveLastReadDate() const;  // stores up to which entry the log is read

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    bool IsAtNewest() { return Layout().Model().IsLastCellVisible(); }
    void ScrollToNewest(float duration);
    void MarkAsRead();
    int CountUnread() const;
    void SetNotificationCount(int count);

    void ChangeInPlace(const std::function<void()>& change);  // what the player reads doesn't move
    void OnMessageAdded(const SharedClanLogMessage& message, int index);
    void OnMessageRemoved(const SharedClanLogMessage& message);
    void OnMessageUpdated(int index, const SharedClanLogMessage& message);
    void OnContentUpdated(bool wasAtNewest);
    void OnLogCleared();
    void OnScrolled(engine::Vector2);
    void OnScrollToNextRequest();
    void UpdateNextRequestButton();

    engine::Ref<ui::BaseButton> nextRequestButton;
    engine::Ref<ui::NotificationBadge> notificationBadge;

    engine::Ref<ClanLog> log;
    int newMessageCounter = 0;
    int collectableRequests = 0;
    engine::DateTime lastReadDate;  // of the newest entry that was read, or of joining the clan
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
