#pragma once

#include "engine/ui/shapes.h"
#include "match/engine/match_action.h"
#include "match/grid/grid_coordinates.h"
#include "match/players/match_mana.h"
#include "match/view/hud/match_feedback.h"
#include "ui/effects/effects.h"

namespace quintara::match {

// Draws a line through the chain that the local player is building.
class CastTrailProjector : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<CastTrailProjector>& d);
    void OnLateFrame() override;

protected:
    void OnStarted() override;

private:
    void Show(const SpellChain& chain);  // hides an invalid chain
    void Hide();

    std::vector<engine::Ref<engine::LineGraphic>> lineRenderers;  // from the start of the chain on
    const SpellChain* shownChain = nullptr;                       // null while the line is hidden
};

// Tells the player that the touched card can't begin a chain.
class InvalidCastStartVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<InvalidCastStartVisualizer>& d);

protected:
    void OnStarted() override;

private:
    void Show(GridCoordinates cell);
    void Hide();

    engine::Ref<InvalidCastStartHintWidget> hintWidget;
    bool invalidCastOngoing = false;
};

// Particles that rise from a card and fly to a target on the screen.
class ManaDropProjector : public engine::Component {
public:
    static void Describe(engine::Description<ManaDropProjector>& d);
    engine::RoutineHandle Emit(engine::Ref<engine::Transform> target) { return StartRoutine(Fly(std::move(target))); }

private:
    engine::Routine Fly(engine::Ref<engine::Transform> target);

    engine::Ref<engine::ParticleSystem> emitter;
    engine::Ref<ui::ImplodingEmitter> imploder;
};

// Shows the mana that the local player earns as it flies to him. At the maximal level nothing is shown.
class ManaDropController : public engine::Component {
public:
    static void Describe(engine::Description<ManaDropController>& d);

protected:
    void OnStarted() override;

private:
    void OnManaDropped(const ManaDropData& drop);
    engine::Routine Show(engine::Ref<ManaDropProjector> projector);

    engine::Ref<ManaDropProjector> dropProjector;
    engine::Ref<engine::Transform> dropPivot;
};

}
