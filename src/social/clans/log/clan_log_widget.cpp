/*
 * Keeps the list's cells in step with a ClanLog, tracks how far the player has read, and picks a
 * template for each entry. The log's events change the cells, after which the widget either
 * follows the newest entry or recounts the unread ones for its badge. Reaching the bottom while
 * visible marks everything as read in memory; the date is stored later, by SaveLastReadDate.
 * SetLog has to come before the widget is made visible, because marking as read goes through the
 * log.
 */
#include "social/clans/log/clan_log_widget.h"

#include <algorithm>
#include <set>

#include "app/services/game_options_service.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/user_storage_service.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/lists/dynamic_list_signals.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using engine::Bind;
using engine::DateTime;

namespace {

// The key is the same in the device's options and in the account's storage. Renaming it would lose
// the dates already stored.
constexpr char lastReadOption[] = "lastClanMessageRead";

DateTime Now() { return engine::The<engine::Clock>().UtcNow(); }

// Earlier versions stored the date per device instead of per account.
DateTime StoredReadDate() {
    const DateTime ofDevice = GetService<app::GameOptionsService>()->GetOption(lastReadOption, DateTime());
    // The device's date is only the fallback for an account that has none yet.
    return GetService<player::UserStorageService>()->GetValue(lastReadOption, ofDevice);
}
void StoreReadDate(DateTime date) { GetService<player::UserStorageService>()->SetValue(lastReadOption, date); }

bool IsOwnEntry(const ClanLogMessage& entry) { return entry.sender.tag == player::LocalUser().playerTag; }

// An entry with joined texts is as new as its last text.
DateTime GetLastChange(const ClanLogMessage& entry) {
    const auto* const text = entry.Get<TextClanLogMessage>();
    return text && !text->parts.empty() ? text->parts.back()->sender.timestamp : entry.sender.timestamp;
}

// True only for the player's own finished request. The request is used without a null check, which
// holds because SpellPointRequestObserver creates such entries only for members who have one.
bool IsCollectable(const ClanLogMessage& entry) {
    const auto* const sharing = entry.Get<SpellSharingClanLogMessage>();
    return sharing && IsOwnEntry(entry) && sharing->request->HasFinished();
}

}

void ClanLogWidget::Describe(engine::Description<ClanLogWidget>& d) {
    d.Base<DynamicListWidget>().Fields<&ClanLogWidget::nextRequestButton, &ClanLogWidget::notificationBadge>();
}

void ClanLogWidget::InitializeWidget() {
    Scroller().ScrollRect().OnValueChanged.Add(Bind<&ClanLogWidget::OnScrolled>(this));
    nextRequestButton->AddListener(Bind<&ClanLogWidget::OnScrollToNextRequest>(this));
    nextRequestButton->SetVisible(false);
    notificationBadge->SetAnimated(true);
    notificationBadge->SetNoText();
    lastReadDate = StoredReadDate();
}

// MarkAsRead changes the date only in memory, so without this call the progress since the last
// save would be lost.
void ClanLogWidget::DestroyWidget() { SaveLastReadDate(); }

// Must run after InitializeWidget, since CountUnread compares the entries with the stored date
// that is loaded there.
void ClanLogWidget::SetLog(ClanLog& newLog) {
    log = &newLog;
    log->MessageAddedEvent.Add(Bind<&ClanLogWidget::OnMessageAdded>(this));
    log->MessageRemovedEvent.Add(Bind<&ClanLogWidget::OnMessageRemoved>(this));
    log->MessageUpdatedEvent.Add(Bind<&ClanLogWidget::OnMessageUpdated>(this));
    log->ClearedEvent.Add(Bind<&ClanLogWidget::OnLogCleared>(this));
    SetEntries(log->Messages());
    SetNotificationCount(CountUnread());
}

void ClanLogWidget::SetVisible(bool value) {
    // Uses the old value of isVisible, so what was in view until now counts as read even if the
    // widget is being hidden.
    if (isVisible && IsAtNewest()) MarkAsRead();  // also when a removal has brought the newest entry into view
    isVisible = value;
    if (!isVisible) return Scroller().StopScrolling();
    // The jump is used up here, so later showings keep the player's place until JumpToNewest is
    // called again.
    if (std::exchange(jumpToNewest, false)) ScrollToNewest(0);
    if (IsAtNewest()) MarkAsRead();
    core::GlobalContext::GetSignal<ui::DynamicListEntriesChangedSignal>().Dispatch(&Scroller());
    UpdateNextRequestButton();
}

void ClanLogWidget::SetCollectableRequests(int count) {
    collectableRequests = count;
    UpdateNextRequestButton();
}

void ClanLogWidget::SkipHistory() {
    // No entry needs to have this date. If none has it and none is marked as read, CountUnread
    // goes by dates and counts only what is newer than this moment.
    lastReadDate = Now();
    SaveLastReadDate();
    SetNotificationCount(0);
}

// The date is for the time after a restart, so it is that of an entry which will then have the same place. A battle
// request will be gone, and a request for spell points has no place until the chat has delivered the log.
void ClanLogWidget::MarkAsRead() {
    for (const auto& entry : log->Messages()) {
        entry->isRead = true;
        const bool isLasting = entry->Type() != EClanLogTypes::BattleRequest && entry->messageIndex >= 0;
        // The entries run from oldest to newest, so the last lasting one decides the date that
        // remains.
        if (isLasting) lastReadDate = GetLastChange(*entry);
    }
    SetNotificationCount(0);
}

void ClanLogWidget::SaveLastReadDate() const { StoreReadDate(lastReadDate); }

void ClanLogWidget::ScrollToNewest(float duration) {
    Scroller().ScrollToBottom({.duration = duration, .ease = engine::Ease::Linear});
    MarkAsRead();
}

// The senders' clocks differ, so whatever stands below the entry that was read last is unread. If that entry is gone,
// what is newer than it is unread, or everything if its date lies in the future. Entries from the future come from a
// sender with a wrong clock and are not counted.
int ClanLogWidget::CountUnread() const {
    const auto& entries = log->Messages();
    // The minute allows for small differences between clocks. At 12:00:00 an entry dated 12:00:40
    // still counts, one dated 12:03:00 does not.
    const DateTime latest = Now() + engine::TimeSpan::FromMinutes(1);
    // Searches from the newest entry upwards, so the match is the lowest entry known to be read.
    // Entries not seen since the start can be recognised only by the stored date.
    const auto lastRead = std::find_if(entries.rbegin(), entries.rend(), [&](const auto& entry) {
        return entry->isRead || GetLastChange(*entry) == lastReadDate;
    });
    const bool doDatesDecide = lastRead == entries.rend() && lastReadDate <= latest;
    // With a match, position decides and the default date lets every older date pass. If the log
    // holds 10:00, 10:05 and 10:03 in this order and 10:05 was read last, 10:03 counts as unread
    // although it is older. Without a match and with a stored date of 10:04, only 10:05 counts.
    const DateTime since = doDatesDecide ? lastReadDate : DateTime();
    return static_cast<int>(std::count_if(entries.rbegin(), lastRead, [&](const auto& entry) {
        const DateTime changed = GetLastChange(*entry);
        return changed > since && changed <= latest && !IsOwnEntry(*entry);
    }));
}

void ClanLogWidget::SetNotificationCount(int count) {
    // Listeners are told only about real changes, so callers may set the count as often as they
    // like.
    if (count == newMessageCounter) return;
    newMessageCounter = count;
    notificationBadge->SetVisible(count > 0);
    OnNotificationCountChanged();
}

// Remembers the focused cell by its data, because its index may differ after the change. It then
// moves the content by as much as the cell's upper edge has moved. If that edge goes from y = -200
// to y = -320, the content is shifted by +120.
void ClanLogWidget::ChangeInPlace(const std::function<void()>& change) {
    const toolbox::CellModel& cells = Layout().Model();
    const int read = Layout().GetFocusedCellIndex();
    const toolbox::CellData data = cells.GetCellData(read);
    const float top = cells.GetCellRect(read).Max().y;
    change();
    const int now = cells.GetCellIndex(data);
    // A negative index means that the focused cell itself was removed, so there is nothing left to
    // hold in place.
    if (now < 0 || cells.GetCellRect(now).Max().y == top) return;
    Scroller().ScrollRect().ShiftContent({0, top - cells.GetCellRect(now).Max().y});
    // The shift can bring other cells into view, so visibility has to be worked out again.
    Layout().UpdateVisibility();
}

void ClanLogWidget::OnMessageAdded(const SharedClanLogMessage& message, int index) {
    // Has to be asked before the insertion. Afterwards the last cell may be the new one, still out
    // of view, and the list would not follow it.
    const bool wasAtNewest = IsAtNewest();
    ChangeInPlace([&] { InsertCell(index, message); });
    UpdateNextRequestButton();
    OnContentUpdated(wasAtNewest);
}

void ClanLogWidget::OnMessageRemoved(const SharedClanLogMessage& message) {
    // The unread count is not recalculated here. It catches up with the next addition, the next
    // text update or when the player reaches the newest entry.
    ChangeInPlace([&] { RemoveCell(message); });
}

void ClanLogWidget::OnMessageUpdated(int index, const SharedClanLogMessage& message) {
    const bool wasAtNewest = IsAtNewest();
    UpdateCell(index);
    // Other kinds need only their cell refreshed, without a new layout or count.
    if (message->Type() != EClanLogTypes::Text) return;
    ChangeInPlace([&] { Layout().UpdateLayout(); });  // the cell has become higher
    OnContentUpdated(wasAtNewest);
}

void ClanLogWidget::OnContentUpdated(bool wasAtNewest) {
    // Following the newest entry also marks it as read. A hidden widget doesn't follow, even at
    // the bottom, so the entry shows up in the badge.
    if (wasAtNewest && isVisible) return ScrollToNewest(0.25f);
    SetNotificationCount(CountUnread());
}

void ClanLogWidget::OnLogCleared() {
    Clear();
    SetNotificationCount(0);
}

void ClanLogWidget::OnScrolled(engine::Vector2) {
    UpdateNextRequestButton();
    if (isVisible && IsAtNewest()) MarkAsRead();
}

void ClanLogWidget::OnScrollToNextRequest() {
    Focus(&IsCollectable, {.duration = 0.25f, .ease = engine::Ease::Linear});
}

void ClanLogWidget::UpdateNextRequestButton() {
    // Looks for the same entry that a click on the button focuses, so both must use IsCollectable.
    const auto request = std::ranges::find_if(Entries(), [](const auto& entry) { return IsCollectable(*entry); });
    const auto place = static_cast<int>(request - Entries().begin());
    nextRequestButton->SetVisible(collectableRequests > 0 && !Layout().Model().IsCellVisible(place));
}

void ClanLogCellFactory::Describe(engine::Description<ClanLogCellFactory>& d) {
    using D = ClanLogCellFactory;
    d.Base<ConditionalCellFactory>()
        .Fields<&D::joinEvent, &D::leaveEvent, &D::promoteEvent, &D::demoteEvent, &D::kickEvent, &D::areaUnlockEvent,
                &D::skillRankEvent>()
        .Fields<&D::leftText, &D::rightText, &D::leftEmote, &D::rightEmote>()
        .Fields<&D::spellDeck, &D::replay, &D::spellSharing, &D::battleRequest>();
}

// Creates the pools. Slots with the same template share one.
void ClanLogCellFactory::OnCreated() {
    using D = ClanLogCellFactory;
    const struct {
        Slot slot;
        int preloaded;  // how many cells are created in advance
    } slots[] = {
        {&D::joinEvent, 3}, {&D::leaveEvent, 3},      {&D::promoteEvent, 3},   {&D::demoteEvent, 3},
        {&D::kickEvent, 2}, {&D::areaUnlockEvent, 1}, {&D::skillRankEvent, 1}, {&D::leftText, 5},
        {&D::rightText, 5}, {&D::leftEmote, 3},       {&D::rightEmote, 3},     {&D::spellDeck, 2},
        {&D::replay, 2},    {&D::spellSharing, 5},    {&D::battleRequest, 2},
    };
    // Holds the templates that already have a pool. If two slots share a template, the first in
    // the table sets the number of preloaded cells: with joinEvent and kickEvent the same, 3 are
    // created and the 2 is ignored.
    std::set<const Renderer*> pooled;
    for (const auto& [slot, preloaded] : slots) {
        const Renderer* const original = (this->*slot).Get();
        if (!pooled.insert(original).second) continue;
        // Compares templates rather than slots, so a shared pool accepts the entries of all its
        // slots. An entry without a slot matches no pool here.
        const auto isMeant = [this, original](ClanLogMessage* entry) {
            const Slot meant = GetSlot(*entry);
            return meant && (this->*meant).Get() == original;
        };
        RegisterTemplate(isMeant, this->*slot, 20, preloaded);
    }
}

ClanLogCellFactory::Slot ClanLogCellFactory::GetSlot(const ClanLogMessage& entry) {
    using D = ClanLogCellFactory;
    switch (entry.Type()) {
        case EClanLogTypes::Text:
            return IsOwnEntry(entry) ? &D::rightText : &D::leftText;
        case EClanLogTypes::Emote:
            return IsOwnEntry(entry) ? &D::rightEmote : &D::leftEmote;
        case EClanLogTypes::SpellSharingRequest:
            return &D::spellSharing;
        case EClanLogTypes::BattleRequest:
            return &D::battleRequest;
        case EClanLogTypes::Replay:
            return &D::replay;
        case EClanLogTypes::SpellDeck:
            return &D::spellDeck;
        case EClanLogTypes::Event: {
            // Must keep the order of EClanLogEvents, whose value is the index: AreaUnlocked is 5
            // and so picks areaUnlockEvent.
            const Slot events[] = {&D::joinEvent, &D::leaveEvent,      &D::promoteEvent,  &D::demoteEvent,
                                   &D::kickEvent, &D::areaUnlockEvent, &D::skillRankEvent};
            const auto event = static_cast<std::size_t>(entry.Get<EventClanLogMessage>()->eventType);
            // The event type comes from another member's game and may be unknown here. A negative
            // value becomes a huge index in the cast and is also caught.
            return event < std::size(events) ? events[event] : nullptr;
        }
        default:
            return nullptr;
    }
}

}
