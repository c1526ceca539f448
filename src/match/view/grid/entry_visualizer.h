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

// The view of a card; it is reused for other cards. It gets its card before the card's first event, and passes it to
// all renderers below it.
class AGridEntryVisualizer : public toolbox::ARendererComponent<GridEntry*> {
public:
    static void Describe(engine::Description<AGridEntryVisualizer>& d);

    GridEntry* Entry() const { return entry; }
    GridVisualizer& Grid() const { return *grid; }
    void SetGrid(GridVisualizer* value);
    GridEntryAnimator& Animator() const { return *animator; }

    void SetData(GridEntry* const& newEntry) override;
    float GetDistanceToEntryPosition() const;  // the distance from the card's current position to its cell
    void Pool();                               // call it when nothing is left to show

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
    std::vector<toolbox::IRenderer<GridEntry*>*> renderers;  // cached
};

// The view on the local player's grid, which also shows what he can do with the card.
class LocalGridEntryVisualizer : public AGridEntryVisualizer {
public:
    static void Describe(engine::Description<LocalGridEntryVisualizer>& d);

protected:
    void SetAttachment(AGridEntryAttachment& attachment) override;
    void OnCast(const SpellChain& chain, int executionTick) override;

    // The marker that shows that the card can extend the chain. It is reused for the next card if that has the same
    // one.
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

// The view on the opponent's small grid.
class AMiniEntryVisualizer : public AGridEntryVisualizer {
public:
    static void Describe(engine::Description<AMiniEntryVisualizer>& d) { d.Base<AGridEntryVisualizer>(); }

protected:
    void OnCast(const SpellChain& chain, int executionTick) override;
};

// Returns an instance from the shared pools, below `parent`. Null if the reference is empty.
engine::SceneObject* GetPooledVisuals(const app::AssetReference& original, engine::SceneObject& parent);

}
