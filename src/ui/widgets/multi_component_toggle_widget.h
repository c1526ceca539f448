#pragma once

#include <vector>

#include "engine/particles/particle_system.h"
#include "engine/ui/world_graphics.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// Shows and hides sprites and particles together.
class MultiComponentToggleWidget : public AWidget {
public:
    static void Describe(engine::Description<MultiComponentToggleWidget>& d);

    void FetchComponents();  // collects all active ones below it
    void ToggleComponents(bool state);

protected:
    void InitializeWidget() override;

private:
    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
    std::vector<engine::Ref<engine::ParticleSystem>> particleSystems;
    bool fillArraysOnInit = false;
};

}
