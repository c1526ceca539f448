/*
 * Declares the concrete card views, one for each kind of content on each kind of grid. Views
 * derived from LocalGridEntryVisualizer add selection, level and candidate marker to the card,
 * while those derived from AMiniEntryVisualizer keep to the basic signals. The bases drive them:
 * SetAttachment runs when a view receives a card, OnEntrySpawn and OnEntryDestroy follow with the
 * card's events. As views are reused, whatever a card changes has to be set again or undone for
 * the next one.
 */
#pragma once

#include "match/view/grid/entry_visualizer.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "match/view/grid/token_card_visualizer.h"
#include "toolbox/animation/animator_helpers.h"

namespace quintara::match {

// The decoration of a spell card by the spell's category. Its animation restarts when the card reaches its cell.
class SpellCategoryVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<SpellCategoryVisualizer>& d);

    // Only when a spell appears on this grid for the first time.
    bool OnlyForFirstSpawn() const { return onlyForFirstSpawn; }
    // Starts over for a new card: forgets the earlier arrival, forces the idle state and waits for
    // the new arrival.
    void SetAttachment(AGridEntryAttachment& newAttachment);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnReachedPosition();

    engine::Ref<toolbox::AdvancedAnimator> animator;
    // Handed to the animator as a default parameter on creation.
    bool loopIdle = false;
    // Read from the template before an instance is made.
    bool onlyForFirstSpawn = false;
    // Set by the first arrival, cleared by SetAttachment.
    bool hasReachedSpawnPosition = false;
};

// A spell card on the local grid. It holds its category decoration from SetAttachment until
// OnEntryDestroy.
class SpellEntryVisualizer : public LocalGridEntryVisualizer {
public:
    static void Describe(engine::Description<SpellEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;
    void OnEntryDestroy(const GridEntryDestroyEventVO&) override;

private:
    // Leaves the card undecorated if the category names no prefab, or if the decoration is for
    // first spawns and the spell has appeared before.
    void SetupCategory(SpellEntryAttachment& card);
    void OnEntryPositionReached() { eventSpawnVisuals->SetActive(true); }

    engine::Ref<SpellCardVisualizer> visualizer;
    engine::Ref<engine::SceneObject> eventSpawnVisuals;  // for spells of events, when the card reaches its cell
    // Borrowed from the shared pools; null while the card has no decoration.
    engine::Ref<SpellCategoryVisualizer> categoryVisualizer;
};

// A mana card on the local grid. Background, icon and candidate marker come from the match
// definition of its mana type, which must exist.
class ManaEntryVisualizer : public LocalGridEntryVisualizer {
public:
    static void Describe(engine::Description<ManaEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;

private:
    engine::Ref<engine::Image> background, manaIcon;
};

// A token card on the local grid. The marker is set with the attachment, but the token itself only
// at the spawn event.
class TokenEntryVisualizer : public LocalGridEntryVisualizer {
public:
    static void Describe(engine::Description<TokenEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;
    void OnEntrySpawn() override;
    void OnEntryDestroy(const GridEntryDestroyEventVO& destroy) override { visualizer->EndToken(destroy.source); }

private:
    engine::Ref<TokenCardVisualizer> visualizer;
};

class MiniSpellEntryVisualizer : public AMiniEntryVisualizer {
public:
    static void Describe(engine::Description<MiniSpellEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Image> frame;  // in the colour of its mana
};

class MiniManaEntryVisualizer : public AMiniEntryVisualizer {
public:
    static void Describe(engine::Description<MiniManaEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;

private:
    engine::Ref<engine::Image> manaBackground;
};

// Needs no SetAttachment of its own, since all it shows is set at the spawn event.
class MiniTokenEntryVisualizer : public AMiniEntryVisualizer {
public:
    static void Describe(engine::Description<MiniTokenEntryVisualizer>& d);

protected:
    void OnEntrySpawn() override;
    void OnEntryDestroy(const GridEntryDestroyEventVO& destroy) override { visualizer->EndToken(destroy.source); }

private:
    engine::Ref<TokenCardVisualizer> visualizer;
};

}
