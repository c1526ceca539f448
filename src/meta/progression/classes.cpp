#include "meta/classes.h"

#include "core/messaging/scene_context.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/progression/spell_sharing_service.h"

namespace quintara::meta {

namespace {

// A part of the core context.
struct SpellSharingConfig : engine::WithoutFields<SpellSharingConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SpellSharingService>()); }
};

}

void RegisterProgressionClasses() { engine::Classes::Register<HeroRankWidget, SpellSharingConfig>(); }

}
