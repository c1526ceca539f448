#pragma once

#include "match/view/grid/entry_visualizer.h"
#include "match/view/grid/token_card_visualizer.h"
#include "meta/rewards/spell_card_visualizer.h"
#include "toolbox/animation/animator_helpers.h"

namespace quintara::match {

// What the category of a spell adds to its card. It begins anew when the card has come to its cell.
class SpellCategoryVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<SpellCategoryVisualizer>& d);

    bool OnlyForFirstSpawn() const { return onlyForFirstSpawn; }  // of each spell on a grid
    void SetAttachment(AGridEntryAttachment& newAttachment);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnReachedPosition();

    engine::Ref<toolbox::AdvancedAnimator> animator;
    bool loopIdle = false;
    bool onlyForFirstSpawn = false;
    bool hasReachedSpawnPosition = false;
};

class SpellEntryVisualizer : public LocalGridEntryVisualizer {
public:
    static void Describe(engine::Description<SpellEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;
    void OnEntryDestroy(const GridEntryDestroyEventVO&) override;

private:
    void SetupCategory(SpellEntryAttachment& card);
    void OnEntryPositionReached() { eventSpawnVisuals->SetActive(true); }

    engine::Ref<meta::SpellCardVisualizer> visualizer;
    engine::Ref<engine::SceneObject> eventSpawnVisuals;  // when a spell of an event comes to its cell
    engine::Ref<SpellCategoryVisualizer> categoryVisualizer;
};

class ManaEntryVisualizer : public LocalGridEntryVisualizer {
public:
    static void Describe(engine::Description<ManaEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;

private:
    engine::Ref<engine::Image> background, manaIcon;
};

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
