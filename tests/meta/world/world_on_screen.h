/*
 * Sets up the game's world map without menu or login, so that widget tests can put a player at any
 * stage and look at the result. Constructing it registers the classes, installs the core context
 * and creates the world widget on a canvas. Reach then writes matching slots into the profile and
 * into a world state, and Show hands that state to the widget and runs the frames that it needs.
 */
#pragma once

#include "core/messaging/game_context.h"
#include "core/messaging/scene_context.h"
#include "engine/test_world.h"
#include "engine/ui/picture_reader.h"
#include "engine/ui/screen.h"
#include "game_classes.h"
#include "meta/world/area/area_world_widget.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

// The game's own world, alone on the screen, for a player who has not logged in.
class WorldOnScreen {
public:
    explicit WorldOnScreen(engine::Vector2 screenSize = {270, 480}) {  // small pictures are quickly drawn
        // The order counts: classes are registered before a template can name them, and the
        // context and the hero are in place before the world widget is initialized.
        RegisterGameClasses();
        engine::The<engine::Screen>().SetSize(screenSize);
        auto& assets = engine::The<engine::Assets>();
        auto context = assets.Load<core::GameContextDefinition>("contexts/core").CreateContext();
        core::GlobalContext::InstallContext(context);
        const auto hero = std::make_shared<player::Hero>("", player::Database().userSetup->startHero);
        player::LocalUser().heroStorage.AddHero(hero);

        engine::SceneObject& canvas = engine::NewObject("Canvas");
        canvas.Add<engine::Canvas>();
        widget = engine::Instantiate(assets.LoadTemplate("world/area_world_widget"), &canvas).Get<AreaWorldWidget>();
        widget->Initialize();
    }

    void Frames(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; ++i) {
            world.Frames(1, seconds);
            // Pictures load in the background. Waiting after each frame keeps results independent
            // of the speed of the machine.
            engine::The<engine::PictureReader>().WaitForAll();
        }
    }

    // The areas that tests refer to by their index here. Others may lie between them.
    AreaMap& Map(int areaIndex) const {
        // The index has to be 0 to 4; areas are found by the name of their object.
        static constexpr const char* names[] = {"Harbour", "Orchard", "Quarry", "Glacier", "Summit"};
        return *widget->World().Object().Find(names[areaIndex])->Get<AreaMap>();
    }
    const player::StageDefinition& Stage(int areaIndex, int stageIndex) const {
        return *Map(areaIndex).Area().stages.at(stageIndex);
    }

    // Gives the player the slots that he has at this stage, each with the reward that it begins with, and shows them.
    player::AreaWorldState Reach(int areaIndex, int stageIndex, int stagePoints = 0) {
        return Reach(Map(areaIndex).Area(), stageIndex, stagePoints);
    }
    player::AreaWorldState Reach(const player::AreaDefinition& area, int stageIndex, int stagePoints) {
        player::AreaWorldState state{area.Id(), area.stages.at(stageIndex)->Id(), stagePoints};
        auto& slots = player::LocalUser().mapSlots;
        // Starts from nothing, so slots of an earlier call are gone from the profile.
        slots.clear();
        // Includes the stage itself: index 1 gives the slots of stages 0 and 1 of this area, and
        // none of other areas.
        for (int i = 0; i <= stageIndex; ++i) {
            for (const player::MapSlotDefinition* definition : area.stages[i]->mapSlots) {
                const auto slot = slots.emplace_back(new player::MapSlot{"slot", definition, state.areaId});
                state.mapSlots.push_back({definition->Id()});
                // A slot without a reward is still listed in both places, but stays empty.
                if (!definition->unlockReward) continue;
                slot->activeMapReward.reset(new player::MapReward{
                    .owner = slot.get(), .rewardDefinition = definition->unlockReward, .timeLeft = -1});
                state.mapSlots.back().reward = {definition->unlockReward->Id()};
            }
        }
        Show(state);
        return state;
    }
    void Show(const player::AreaWorldState& state) {
        widget->SetState(state);
        // After SetState, so that the view moves within the new state. The frames that follow let
        // the widgets appear.
        widget->Scroller().ScrollToStage(state.stageId, {});
        Frames(4);
    }

    engine::ScrollView& ScrollView() const { return *widget->Object().Get<engine::ScrollView>(); }

    // Declared first, so the engine is up before the constructor's body runs, and outlasts the
    // reference to the widget.
    TestWorld world;
    engine::Ref<AreaWorldWidget> widget;
};

}
