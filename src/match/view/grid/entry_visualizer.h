#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "app/assets/transform_views.h"
#include "engine/ui/image.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/view/grid/grid_entry_animator.h"
#include "toolbox/layout/collection_renderer.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

class GridVisualizer;

// The view of one card after the other. It is there before its card is told of anything, shows what the match does with
// the card, and hands it on to all renderers below it.
class AGridEntryVisualizer : public toolbox::ARendererComponent<GridEntry*> {
public:
    static void Describe(engine::Description<AGridEntryVisualizer>& d);

    GridEntry* Entry() const { return entry; }
    GridVisualizer& Grid() const { return *grid; }
    void SetGrid(GridVisualizer* value);
    GridEntryAnimator& Animator() const { return *animator; }

    void SetData(GridEntry* const& newEntry) override;
    float GetDistanceToEntryPosition() const;  // how far it still is from its cell
    void Pool();                               // when it has nothing more to show

protected:
    virtual void SetAttachment(AGridEntryAttachment& attachment);
    virtual void OnCast(const SpellChain& chain, int executionTick) = 0;
    virtual void OnEntrySpawn() {}
    virtual void OnEntryDestroy(const GridEntryDestroyEventVO&) {}

    void StopShaking() { shaker->StopShaking(); }

private:
    void OnEntryEvent(const GridEntryEvent& event);
    void OnAddedToSpellChain(const SpellChain& chain);
    void OnRemovedFromSpellChain();

    GridEntry* entry = nullptr;
    engine::Ref<GridVisualizer> grid;
    engine::Ref<GridEntryAnimator> animator;
    engine::Ref<app::ConfigureableTransformShake> shaker;
    std::vector<toolbox::IRenderer<GridEntry*>*> renderers;  // found once
};

// On the grid of the local player: he sees what he can do with the card.
class LocalGridEntryVisualizer : public AGridEntryVisualizer {
public:
    static void Describe(engine::Description<LocalGridEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;
    void OnCast(const SpellChain& chain, int executionTick) override;

    // What marks the card while it can extend the chain. It stays for the next card that has the same.
    void SetCandidateVisuals(const app::AssetReference& original);

private:
    void OnInvalidInteraction();
    void OnLevelChanged(int before, int now);
    void UpdateLevel();

    engine::Ref<engine::Image> selectionBackground;
    std::vector<engine::Ref<engine::Image>> selectionBorder;
    engine::Ref<ui::LocalizedTextComponent> levelTxt;
    engine::Ref<engine::SceneObject> candidateContainer;
    app::AssetReference candidateTemplate;
    engine::Ref<engine::SceneObject> candidateVisuals;
};

// On the opponent's small grid.
class AMiniEntryVisualizer : public AGridEntryVisualizer {
public:
    static void Describe(engine::Description<AMiniEntryVisualizer>& d) { d.Base<AGridEntryVisualizer>(); }

protected:
    void OnCast(const SpellChain& chain, int executionTick) override;
};

// A copy of the template from the shared pools, below the parent. Null when the reference leads nowhere.
engine::SceneObject* GetPooledVisuals(const app::AssetReference& original, engine::SceneObject& parent);

}
