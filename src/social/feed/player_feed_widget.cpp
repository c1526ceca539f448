/*
 * Keeps a list of cells in step with a feed and fades in the messages that are new since the last
 * reading. SetFeed copies the current messages into entries and then follows the feed's signals
 * until ClearFeed. The fade-in is a routine that runs over many frames, so messages can come and
 * go while it waits. It therefore shares its position, currentTransitionIndex, with the handlers
 * for added and removed messages.
 */
#include "social/feed/player_feed_widget.h"

namespace quintara::social {

using engine::Bind;
using EState = FeedMessageData::EState;

void PlayerFeedWidget::Describe(engine::Description<PlayerFeedWidget>& d) {
    using D = PlayerFeedWidget;
    d.Base<DynamicListWidget>()
        .Fields<&D::noMessagesVisuals, &D::fadeInInterval, &D::newMsgScrollDuration, &D::debugFadeInCount>()
        .Call<&D::Debug_FadeIn>("Debug_FadeIn")
        .Call<&D::StopTransition>("Debug_ShowAll")
        .Call<&D::FadeItIn>("FadeItIn");
}

void PlayerFeedWidget::InitializeWidget() {
    // The feed is checked at each change of the count, so the hint for an empty feed stays hidden
    // while no feed is set.
    Scroller().EntryCountChanged.Add(
        Bind(this, [this](int count) { noMessagesVisuals->SetActive(feed && count == 0); }));
}

void PlayerFeedWidget::SetFeed(Feed& newFeed) {
    // Detaches from the previous feed first; otherwise its signals would keep changing the list of
    // the new one.
    ClearFeed();
    feed = &newFeed;
    Listen(true);
    std::vector<std::shared_ptr<FeedMessageData>> entries;
    for (const SharedFeedMessage& message : feed->Messages()) {
        entries.push_back(std::make_shared<FeedMessageData>(FeedMessageData{message}));
    }
    SetEntries(std::move(entries));
}

void PlayerFeedWidget::ClearFeed() {
    if (!feed) return;
    Listen(false);
    // Listen still needs the feed, so it is reset only afterwards. It must be null before the list
    // is cleared, or the hint for an empty feed could appear.
    feed = nullptr;
    OnCleared();
}

// One list of signals serves both directions, so what is added is also removed. The listeners are
// built anew for removal, which relies on equal bindings being recognized as the same listener.
void PlayerFeedWidget::Listen(bool isListening) {
    const auto listen = [&](auto& signal, const auto& listener) {
        isListening ? signal.AddListener(listener) : signal.RemoveListener(listener);
    };
    listen(feed->MessageAddedSignal, Bind<&PlayerFeedWidget::OnMessageAdded>(this));
    listen(feed->MessageRemovedSignal, Bind<&PlayerFeedWidget::OnMessageRemoved>(this));
    listen(feed->MessageUpdatedSignal, Bind<&PlayerFeedWidget::OnMessageUpdated>(this));
    listen(feed->ClearedSignal, Bind<&PlayerFeedWidget::OnCleared>(this));
}

// During a fade-in, a new message below the current one stays hidden until the fade-in reaches it.
void PlayerFeedWidget::OnMessageAdded(const SharedFeedMessage& message, int index) {
    const bool isAhead = IsInTransition() && index > currentTransitionIndex;
    InsertCell(index,
               std::make_shared<FeedMessageData>(FeedMessageData{message, isAhead ? EState::Hidden : EState::Show}));
    Scroller().ScrollToBottom({.duration = newMsgScrollDuration, .ease = engine::Ease::Linear});
}

void PlayerFeedWidget::OnMessageRemoved(const SharedFeedMessage& message) {
    // Compares the shared pointers, not the messages, so only the very same message object is
    // found.
    const auto found = std::ranges::find(Entries(), message, &FeedMessageData::message);
    if (found == Entries().end()) return;
    // Keeps the fade-in from skipping an entry. If it has reached 4 and entry 2 goes, the old
    // entry 5 moves to 4; the index drops to 3 and the loop's next step lands on 4.
    if (found - Entries().begin() <= currentTransitionIndex) --currentTransitionIndex;
    RemoveCell(*found);
}

void PlayerFeedWidget::OnCleared() {
    StopTransition();
    Clear();
}

void PlayerFeedWidget::FadeInNewMessages(engine::DateTime lastReadTime) {
    StopRoutine(fadeIn);
    fadeIn = StartRoutine(FadeIn(lastReadTime));
}

engine::Routine PlayerFeedWidget::FadeIn(engine::DateTime lastReadTime) {
    for (const auto& entry : Entries()) {
        entry->state = entry->message->timestamp > lastReadTime ? EState::Hidden : EState::Visible;
    }
    UpdateList();
    Scroller().ScrollToBottom({});
    // Set before the wait, because messages that arrive meanwhile are compared with it.
    currentTransitionIndex = 0;
    // The layout needs a frame or more to create the cells at the end of the list.
    const auto isAtEnd = [this] { return Layout().Model().IsLastCellVisible(); };
    co_await engine::Until(isAtEnd);
    for (currentTransitionIndex = 0; currentTransitionIndex < std::ssize(Entries()); ++currentTransitionIndex) {
        FeedMessageData& entry = *Entries()[currentTransitionIndex];
        if (entry.state != EState::Hidden) continue;
        const bool isSeen = Layout().Model().IsCellVisible(currentTransitionIndex);
        entry.state = isSeen ? EState::Show : EState::Visible;
        if (!isSeen) continue;  // cells above the visible part appear without a delay
        UpdateCell(currentTransitionIndex);
        co_await engine::Seconds(fadeInInterval);
    }
}

void PlayerFeedWidget::StopTransition() {
    if (!IsInTransition()) return;
    StopRoutine(fadeIn);
    // Entries that the routine has not reached are still hidden, so stopping it alone would leave
    // them invisible.
    for (const auto& entry : Entries()) entry->state = EState::Visible;
    UpdateList();
}

void PlayerFeedWidget::Debug_FadeIn() {
    if (Entries().empty()) return;
    // With 10 entries and a count of 3 this is index 7; with 2 entries it is 0 instead of -1. The
    // second subtracted below is needed because only messages later than the given time fade in.
    const auto oldest = std::max<std::ptrdiff_t>(std::ssize(Entries()) - debugFadeInCount, 0);
    FadeInNewMessages(Entries()[oldest]->message->timestamp - engine::TimeSpan::FromSeconds(1));
}

void PlayerFeedCellFactory::Cell::Describe(engine::Description<Cell>& d) {
    d.Fields<&Cell::event>().Field<&Cell::original>("template");
}

void PlayerFeedCellFactory::Describe(engine::Description<PlayerFeedCellFactory>& d) {
    d.Base<ConditionalCellFactory>().Fields<&PlayerFeedCellFactory::cells>();
}

void PlayerFeedCellFactory::OnCreated() {
    for (const Cell& cell : cells) {
        // Copies the kind, so the stored condition does not depend on the cell it came from.
        const auto isMeant = [event = cell.event](FeedMessageData* data) { return data->message->Type() == event; };
        RegisterTemplate(isMeant, cell.original, 10, 0);
    }
}

}
