/*
 * Compares the authored world with the game's definitions and gathers the faults as texts; an
 * empty list means that none was found. The areas are followed along their links from the first
 * one, side by side with the world's maps, which must come in the same order and join without
 * gaps. A helper then checks the inside of a map: its slices, stages, slots, boss and ranked
 * heroes. Finally the events are compared with the world map tab.
 */
#include "meta/world/area/check_area_world.h"

#include "meta/events/game_event_definition.h"
#include "meta/events/world_map_widget.h"
#include "meta/world/area/area_world.h"
#include "player/game_database.h"

namespace quintara::meta {

namespace {

// Checks a map as authored, before Initialize.
class MapCheck {
public:
    MapCheck(const AreaMap& map, std::vector<std::string>& faults)
        : map(map),
          slices(FindFromBottomUp<AreaMapSlice>(map.Object())),
          faults(faults) {}

    void Run() {
        CheckSlices();
        CheckStages();
        CheckSlots();
        const auto* const boss = map.Object().GetBelow<MapBossComponent>(false);
        // A boss marker on a map whose area has no boss is not reported here; only its place is
        // checked.
        if (map.Area().areaBoss && !boss) Fault("the boss has no place on the map");
        if (boss) CheckPlace(*boss);
        for (const auto* hero : map.Object().GetAllBelow<MapRankedHeroComponent>()) CheckPlace(*hero);
        if (!map.ScrollMaximum()) Fault("the map needs its 'scrollMaximum'");
    }

private:
    template<class... A> void Fault(std::string_view text, const A&... arguments) {
        faults.push_back(map.Area().Path() + ".json: " + engine::Format(text, arguments...));
    }

    void CheckSlices() {
        float top = map.GetRect().y;
        for (const AreaMapSlice* slice : slices) {
            if (!slice->HasPicture()) Fault("the slice '{0}' of its map has no picture", slice->Object().name);
            if (!engine::IsNear(slice->GetRect().y, top)) {
                Fault("the slice '{0}' of its map does not begin where the one below ends", slice->Object().name);
            }
            // Continues from the slice's real end, not the expected one. For slices from 0 to 10
            // and from 12 to 20, the second is reported, and one that begins at 20 is not, so one
            // gap gives one fault.
            top = slice->GetRect().Max().y;
        }
        if (!engine::IsNear(top, map.GetRect().Max().y)) Fault("the slices do not end at the top of the map");
    }

    void CheckStages() {
        std::vector<const player::StageDefinition*> placed;
        // The markers come from bottom to top, so `placed` holds the stages in the order of their
        // height.
        for (const auto* marker : FindFromBottomUp<MapStageComponent>(map.Object())) {
            CheckPlace(*marker);
            if (const auto* const stage = map.GetDefinition(*marker))
                placed.push_back(stage);
            else
                Fault("its map has a place for the stage {0}, which it does not have", marker->stageId);
        }
        const auto& stages = map.Area().stages;
        for (const auto* stage : stages) CheckCount("stage", stage->Id(), std::ranges::count(placed, stage));
        // The order is judged only if the same stages are there the same number of times, since
        // CheckCount already reports missing and repeated ones. For the stages 1, 2, 3, places in
        // the order 1, 3, 2 give this fault; places for 1 and 2 alone do not.
        if (placed != stages && std::ranges::is_permutation(placed, stages)) {
            Fault("its stages do not lie above each other in their order");
        }
    }

    void CheckSlots() {
        const auto markers = map.Object().GetAllBelow<MapSlotComponent>();
        for (const auto* marker : markers) {
            CheckPlace(*marker);
            if (map.GetDefinition(*marker)) continue;
            Fault("its map has a place for the slot {0}, which it does not have", marker->slotId);
        }
        // Slots belong to the stages of the area, so the search for missing places goes through
        // these. Unlike that of stages, their order is not checked.
        for (const auto* stage : map.Area().stages) {
            for (const auto* slot : stage->mapSlots) {
                CheckCount("slot", slot->Id(), std::ranges::count(markers, slot->Id(), &MapSlotComponent::slotId));
            }
        }
    }

    void CheckCount(std::string_view kind, int id, std::ptrdiff_t places) {
        if (places == 0) Fault("the {0} {1} has no place on the map", kind, id);
        if (places > 1) Fault("the {0} {1} has several places on the map", kind, id);
    }

    template<class Marker> void CheckPlace(const Marker& marker) {
        // One slice that contains the position is enough.
        const auto holdsIt = [&](const AreaMapSlice* slice) { return slice->IsInsideSlice(marker.Position()); };
        if (std::ranges::none_of(slices, holdsIt)) Fault("'{0}' lies on no slice of the map", marker.Object().name);
    }

    const AreaMap& map;
    std::vector<AreaMapSlice*> slices;
    std::vector<std::string>& faults;
};

}

std::vector<std::string> CheckMapsOfAreas(const AreaWorld& world, const player::AreaDefinition* firstArea) {
    std::vector<std::string> faults;
    float top = 0;
    std::size_t index = 0;
    for (const auto* area = firstArea; area; area = area->nextArea, ++index) {
        const AreaMap* const map = index < world.Maps().size() ? world.Maps()[index].Get() : nullptr;
        if (!map || &map->Area() != area) {
            faults.push_back(engine::Format("world/world.json: number {0} of the AreaWorld's maps must be that of {1}",
                                            static_cast<int>(index) + 1, area->Path()));
            // Without the right map at this number, `top` has no valid value for the next area, so
            // the walk ends with this one fault.
            break;
        }
        if (!engine::IsNear(map->GetRect().y, top)) {
            faults.push_back(area->Path() + ".json: its map does not begin where the one below ends");
        }
        top = map->GetRect().Max().y;
        MapCheck(*map, faults).Run();
    }
    return faults;
}

std::vector<std::string> CheckAreaWorld() {
    auto& assets = engine::The<engine::Assets>();
    const auto* const world = assets.LoadTemplate("world/world").Get<AreaWorld>();
    if (!world) return {"world/world.json: has no AreaWorld"};
    const auto& database = assets.Load<player::GameDatabase>("database");
    auto faults = CheckMapsOfAreas(*world, database.firstArea);
    const auto* const worldMap = assets.LoadTemplate("menu/world_map_tab").GetBelow<WorldMapWidget>();
    for (const GameEventDefinition* event : database.gameEventDatabase->definitions) {
        // An event without an appearance passes, but if the tab has no WorldMapWidget, every event
        // is reported.
        if (worldMap && (!event->appearance || worldMap->HasSlotsIn(event->appearance->area))) continue;
        faults.push_back(event->Path() + ".json: needs an area with eventSlots in menu/world_map_tab.json");
    }
    return faults;
}

}
