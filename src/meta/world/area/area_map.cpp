/*
 * Manages the slices, stages, slots and ranked heroes below a map object. Initialize must run
 * first: it sets the world, fills the lists that the other methods go through and leaves the map
 * hidden. SetVisible then creates or releases the decoration and can pass the state on to the
 * slices, and IsReady tells when a shown map has loaded. In an endgame area the map also requests
 * the global leaderboard, and the answer comes back by signal and is spread over the ranked
 * heroes.
 */
#include "meta/world/area/area_map.h"

#include "app/context/find_by_id.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/seasons/season_event_service.h"
#include "meta/world/area/area_world.h"
#include "player/progress/map_progress_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

template<class T> static AreaMap::Parts<T> AsParts(const std::vector<T*>& found) {
    return {found.begin(), found.end()};
}

void AreaMap::Describe(engine::Description<AreaMap>& d) {
    using D = AreaMap;
    d.Base<Component>()
        .Fields<&D::area, &D::cullSlices, &D::scrollMaximum, &D::decoPrefab, &D::decoContainer, &D::veil, &D::size>();
}

void AreaMap::Initialize(AreaWorld& owner) {
    world = &owner;
    if (decoPrefab.IsSet()) decoInstance.emplace(Object().name, decoPrefab);
    slices = AsParts(FindFromBottomUp<AreaMapSlice>(Object()));
    for (const auto& slice : slices) slice->Initialize(*this);
    boss = Object().GetBelow<MapBossComponent>(false);
    stages = AsParts(FindFromBottomUp<MapStageComponent>(Object()));
    // The increment comes before the assignment, so numbers start at 1 and follow the search order
    // from the bottom up.
    for (int number = 0; const auto& stage : stages) stage->stageNumber = ++number;
    slots = AsParts(Object().GetAllBelow<MapSlotComponent>());
    rankedHeroes = AsParts(Object().GetAllBelow<MapRankedHeroComponent>());
    if (Area().isEndgame) {
        GetSignal<SeasonEventRewardGeneratedSignal>().AddListener(engine::Bind<&AreaMap::OnSeasonEnded>(this));
        GetSignal<social::LeaderboardResponseSignal<player::PlayerScore>>().AddListener(
            engine::Bind<&AreaMap::OnPlayerLeaderboardUpdated>(this));
        // The listeners are in place before the request, so even an immediate answer reaches the
        // map.
        RequestTopRankedPlayers();
    }
    // SetVisible ignores an unchanged value, so the flag starts as true to make the next call
    // really hide the slices.
    isVisible = true;
    SetVisible(false, true);
}

AreaWorld& AreaMap::World() const { return *world; }

const player::AreaDefinition& AreaMap::Area() const {
    // Throwing here lets callers use the reference without a check.
    if (!area) throw engine::DataError("The map '" + Object().name + "' has no area");
    return *area;
}

const player::StageDefinition* AreaMap::GetDefinition(const MapStageComponent& stage) const {
    return app::FindById(Area().stages, stage.stageId);
}

const player::MapSlotDefinition* AreaMap::GetDefinition(const MapSlotComponent& slot) const {
    for (const player::StageDefinition* stage : Area().stages) {
        // If two stages had a slot with the same id, the earlier stage would win.
        if (const auto* const found = app::FindById(stage->mapSlots, slot.slotId)) return found;
    }
    return nullptr;
}

engine::Rect AreaMap::GetRect() const {
    const engine::Vector2 scaled = size * static_cast<engine::Vector2>(GetTransform().LossyScale());
    const engine::Vector3 bottom = GetTransform().Position();
    // The map's position is the middle of its bottom edge. At x 10 and y 0 with a scaled size of 4
    // by 8, the rectangle starts at x 8 and ends at x 12.
    return {bottom.x - scaled.x / 2, bottom.y, scaled.x, scaled.y};
}

AreaMapSlice* AreaMap::GetSlice(engine::Vector2 position) const {
    // Rounding can open a gap between two slices, so a second pass also finds markers on a shared edge.
    for (const float shift : {0.0f, 0.5f}) {
        for (const auto& slice : slices) {
            // If one slice ends at 9.8 and the next begins at 10, a marker at 9.9 misses both at
            // first and is found at 10.4 in the second pass.
            if (slice->IsInsideSlice({position.x, position.y + shift})) return slice.Get();
        }
    }
    return nullptr;
}

void AreaMap::SetVisible(bool value, bool updateSlices) {
    if (value == isVisible) return;
    isVisible = value;
    if (decoInstance && value) decoInstance->Instantiate({.parent = decoContainer});
    if (decoInstance && !value) decoInstance->Release();
    // Without `updateSlices` the slices keep their state, and the caller has to set it.
    if (updateSlices) {
        for (const auto& slice : slices) slice->SetVisible(value);
    }
    OnVisibilityChanged(value);
}

bool AreaMap::IsReady() const {
    // A hidden map has nothing to wait for, so it counts as ready.
    if (!isVisible) return true;
    if (decoInstance && !decoInstance->IsLoaded()) return false;
    // Also true without slices, so then only the decoration can delay a shown map.
    return std::ranges::all_of(slices, [](const auto& slice) { return slice->IsReady(); });
}

void AreaMap::SetVeiled(bool isVeiled) {
    if (veil) veil->SetActive(isVeiled);
}

void AreaMap::RequestTopRankedPlayers() {
    const auto* const current = GetService<player::MapProgressService>()->GetCurrentArea();
    // Tests the player's current area, not the area of this map, so an endgame map sends no
    // request while the player is elsewhere.
    if (!current || !current->isEndgame) return;
    // Asks for as many entries as there are ranked heroes, so five heroes request the top five.
    GetService<social::LeaderboardService>()->RequestLeaderboardUpdate(player::ELeaderboardType::Global,
                                                                       static_cast<int>(rankedHeroes.size()), "");
}

void AreaMap::OnPlayerLeaderboardUpdated(const Leaderboard& response) {
    if (!response.Successful()) return core::Logger<AreaMap>().LogError("{0}", *response.error);
    // The signal can carry other board types, which must not overwrite the global ranking.
    if (response.boardType == player::ELeaderboardType::Global) UpdateTopRankedPlayers(response.data);
}

void AreaMap::UpdateTopRankedPlayers(const std::vector<std::shared_ptr<player::PlayerScore>>& scores) {
    std::string ranking;
    for (const auto& hero : rankedHeroes) {
        // Ranks count from 1 and the scores from 0. With three scores, rank 3 takes scores[2],
        // while rank 4 gets null, which also clears an older score.
        const bool isTaken = hero->rank >= 1 && hero->rank <= std::ssize(scores);
        hero->score = isTaken ? scores[hero->rank - 1] : nullptr;
        if (!hero->widgetAccessor.GetAccess(*this)) {  // GetAccess also shows the new score on the widget
            core::Logger<AreaMap>().LogError(
                "WidgetAccessor is NULL! Please make sure the MapTabPanel has the correct anchors!");
            break;
        }
        // Access was only needed to refresh the widget, so it is given back at once, even for a
        // hero without a score.
        hero->widgetAccessor.ReleaseAccess(*this);
        if (!isTaken) continue;
        ranking += engine::Format("\nRank {0} - {1} ({2:n0} VP)", hero->rank, hero->score->name.Value(),
                                  hero->score->score.Value());
    }
    core::Logger<AreaMap>().LogDebug("Top ranked heroes (map) updated with Top {0} on Global Leaderboard:{1}",
                                     static_cast<int>(rankedHeroes.size()), ranking);
}

}
