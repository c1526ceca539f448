/*
 * Declares the cells of the feed list as a small hierarchy. The base handles the click and the
 * appearance, PlayerFeedCell adds text and measures itself, and GridPlayerFeedCell reserves room
 * for pictures that its subclasses count and create. MatchBatchPlayerFeedCell builds directly on
 * the base, because it shows player widgets and a score instead of a sentence.
 */
#pragma once

#include "app/services/timer_service.h"
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/layout/layout_groups.h"
#include "social/feed/player_feed_widget.h"
#include "social/feed/scaling_text_field.h"
#include "toolbox/layout/list_layouts.h"

namespace quintara::match {
class SpellDefinition;
}
namespace quintara::meta {
class PlayerInformationWidget;
class SpellDeckPreviewSlot;
}
namespace quintara::player {
class EmoteDefinition;
struct FriendOnlineStatus;
}

namespace quintara::social {

class APlayerFeedCell : public toolbox::DynamicCellRenderer<FeedMessageData>, public engine::IPointerClick {
public:
    static void Describe(engine::Description<APlayerFeedCell>& d);
    void OnPointerClick(const engine::Pointer&) override;  // shows more of what the message tells

protected:
    // An override has to call this version too, or IsVisible and Show are not set.
    void OnDataUpdated() override;

    // Needs the parameters IsVisible and Show. MatchBatchPlayerFeedCell also uses IsRunning,
    // IsFighting and Finish.
    engine::Ref<engine::Animator> animator;
};

// A message as a sentence, with a picture for its kind. The cell is as high as its text.
class PlayerFeedCell : public APlayerFeedCell, public toolbox::ICellSizeProvider {
public:
    static void Describe(engine::Description<PlayerFeedCell>& d);
    engine::Vector2 GetCellSize(const toolbox::CellData& data, int fixedAxis, float fixedSize) override;

protected:
    void OnDataApplied(FeedMessageData& data) override;
    // Height added after the minimum has been applied to the text. It has to depend on the message
    // alone, since the cell may not be showing that message.
    virtual float GetAdditionalSize(const PlayerFeedMessage&) const { return 0; }

private:
    // One picture for several kinds of message. If two entries list the same kind, the earlier one
    // is used.
    struct Icon {
        static void Describe(engine::Description<Icon>& d);

        std::vector<EPlayerFeedEvents> events;
        engine::Sprite sprite;
    };

    engine::Ref<ScalingTextField> textField;
    // Taken off the fixed size before the text is measured: 300 leaves 280.
    int textFieldPadding = 20;
    float minimalHeight = 0;
    engine::Ref<engine::Image> icon;
    std::vector<Icon> icons;
    // Active if the local player sent the message.
    engine::Ref<engine::SceneObject> localPlayerVisuals;
};

// A message with pictures below its sentence.
class GridPlayerFeedCell : public PlayerFeedCell {
public:
    static void Describe(engine::Description<GridPlayerFeedCell>& d);

protected:
    void OnDataApplied(FeedMessageData& data) override;
    void OnDataReleased(FeedMessageData&) override;
    float GetAdditionalSize(const PlayerFeedMessage& message) const override;

    // Must equal the number of objects that FillGrid adds, because the height is computed from it.
    // Zero hides the grid.
    virtual int GetItemCount(const PlayerFeedMessage& message) const = 0;
    // Has to create its objects below `parent`, whose children are destroyed when the cell gets
    // other data or is released.
    virtual void FillGrid(const PlayerFeedMessage& message, engine::SceneObject& parent) = 0;

private:
    engine::Ref<engine::GridLayoutGroup> grid;  // with a fixed number of columns
    // Added once to the height of the rows, and left out if there are no items.
    float padding = 0;
};

class SpellUnlockPlayerFeedCell : public GridPlayerFeedCell {
public:
    static void Describe(engine::Description<SpellUnlockPlayerFeedCell>& d);

protected:
    int GetItemCount(const PlayerFeedMessage& message) const override;
    void FillGrid(const PlayerFeedMessage& message, engine::SceneObject& parent) override;

private:
    engine::Ref<meta::SpellDeckPreviewSlot> spellTemplate;
};

class EmoteUnlockPlayerFeedCell : public GridPlayerFeedCell {
public:
    static void Describe(engine::Description<EmoteUnlockPlayerFeedCell>& d);

protected:
    int GetItemCount(const PlayerFeedMessage& message) const override;
    void FillGrid(const PlayerFeedMessage& message, engine::SceneObject& parent) override;

private:
    engine::Ref<engine::SceneObject> emoteTemplate;  // with an EmoteAnchor
};

// Several matches in a row between the same two players, and whether they are fighting right now.
class MatchBatchPlayerFeedCell : public APlayerFeedCell {
public:
    static void Describe(engine::Description<MatchBatchPlayerFeedCell>& d);

protected:
    void OnDataApplied(FeedMessageData& data) override;
    void OnDataUpdated() override;
    void OnDataReleased(FeedMessageData&) override;
    void OnEnabled() override {  // an inactive animator forgets its parameters
        if (Data()) OnDataUpdated();
    }

private:
    const MatchBatchPlayerFeedEvent& Batch() const;
    void StopObserving();
    void CheckRange();
    void CheckFighting();
    void OnStatusChanged(const player::FriendOnlineStatus& status);

    // A widget shows the player at its own index in the run's first match.
    std::vector<engine::Ref<meta::PlayerInformationWidget>> players;
    engine::Ref<ui::LocalizedTextComponent> stateTxt;
    // Empty while the cell isn't watching a run.
    app::TimerHandle runningTimer;
};

}
