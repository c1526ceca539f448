#pragma once

#include "social/feed/feed.h"
#include "toolbox/layout/cell_factory.h"
#include "ui/lists/dynamic_list.h"

namespace quintara::social {

// A message in the list, and whether its cell still has to play its animation for appearing.
struct FeedMessageData {
    enum class EState { Hidden, Visible, Show };

    SharedFeedMessage message;
    EState state = EState::Visible;
};

// Shows a feed and follows its changes (template social/feed).
class PlayerFeedWidget : public ui::DynamicListWidget<std::shared_ptr<FeedMessageData>> {
public:
    static void Describe(engine::Description<PlayerFeedWidget>& d);

    void SetFeed(Feed& newFeed);
    void ClearFeed();

    void FadeInNewMessages(engine::DateTime lastReadTime);  // animates them one after the other
    void StopTransition();                                  // shows all messages at once
    bool IsInTransition() const { return fadeIn.IsRunning(); }

    // For developers: replay the fade-in of the newest messages, or of all.
    void Debug_FadeIn();
    void FadeItIn() { FadeInNewMessages({}); }

protected:
    void InitializeWidget() override;
    void OnDisabled() override { StopTransition(); }

private:
    engine::Routine FadeIn(engine::DateTime lastReadTime);
    void Listen(bool isListening);
    void OnMessageAdded(const SharedFeedMessage& message, int index);
    void OnMessageRemoved(const SharedFeedMessage& message);
    void OnMessageUpdated(const SharedFeedMessage&, int index) { UpdateCell(index); }
    void OnCleared();

    engine::Ref<engine::SceneObject> noMessagesVisuals;
    float fadeInInterval = 0.2f, newMsgScrollDuration = 0.2f;  // in seconds
    int debugFadeInCount = 3;

    engine::Ref<Feed> feed;
    engine::RoutineHandle fadeIn;
    int currentTransitionIndex = 0;  // index of the entry that the fade-in has reached
};

// Chooses the cell's template by the kind of event.
class PlayerFeedCellFactory : public toolbox::ConditionalCellFactory<FeedMessageData> {
public:
    static void Describe(engine::Description<PlayerFeedCellFactory>& d);

protected:
    void OnCreated() override;

private:
    struct Cell {
        static void Describe(engine::Description<Cell>& d);

        EPlayerFeedEvents event{};
        engine::Ref<Renderer> original;
    };

    std::vector<Cell> cells;
};

}
