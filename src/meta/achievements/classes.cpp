/*
 * Binds the achievement service with its initial blocks to the context, and registers the engine
 * classes of this folder.
 */
#include "meta/classes.h"

#include "core/messaging/scene_context.h"
#include "meta/achievements/achievement_button.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/achievements/global_achievement_service.h"

namespace quintara::meta {

namespace {

// A part of the core context. The blocked statistics are those whose rise a screen reveals with an animation.
struct AchievementConfig : engine::WithoutFields<AchievementConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        using enum player::EPlayerStatTypes;
        const auto service = std::make_shared<GlobalAchievementService>();
        for (const auto type : {MatchWon, QuestFinished, SpellLevelReached, HeroLevelReached, SpellsUnlocked,
                                HeroRankReached, HeroUnlocked, AreaUnlocked, EndgameProgress, SpellUpgraded}) {
            // The config is the anchor itself, so a screen that unblocks a type with its own
            // anchor doesn't lift this block. All blocks are set before the binding, so whoever
            // gets the service from the context finds them in place.
            service->BlockAchievementType(type, *this);
        }
        binder.BindService(service);
    }
};

}

void RegisterAchievementClasses() {
    engine::Classes::Register<AchievementConfig, AchievementsDialog, AchievementButton>();
}

}
