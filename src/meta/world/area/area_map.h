#pragma once

#include <optional>
#include <string>
#include <vector>

#include "meta/world/area/area_map_slice.h"
#include "meta/world/area/map_markers.h"
#include "player/area_definitions.h"
#include "social/rankings/leaderboard_service.h"

namespace quintara::meta {

class AreaWorld;

// The map of one area: slices on top of each other, and the markers on them. Its position is the middle of its bottom
// edge.
class AreaMap : public engine::Component {
public:
    template<class T> using Parts = std::vector<engine::Ref<T>>;

    static void Describe(engine::Description<AreaMap>& d);

    void Initialize(AreaWorld& owner);  // the map is hidden at first
    AreaWorld& World() const;
    const player::AreaDefinition& Area() const;
    bool CullSlices() const { return cullSlices; }  // false: a visible map shows all its slices
    // The upper end of the scroll range while the player is in this area; may be null.
    const engine::Transform* ScrollMaximum() const { return scrollMaximum.Get(); }

    const Parts<AreaMapSlice>& Slices() const { return slices; }       // from the bottom up
    const Parts<MapStageComponent>& Stages() const { return stages; }  // from the bottom up
    const Parts<MapSlotComponent>& Slots() const { return slots; }
    const Parts<MapRankedHeroComponent>& RankedHeroes() const { return rankedHeroes; }
    MapBossComponent* Boss() const { return boss.Get(); }  // or null

    // The definition that a marker refers to by id; null if the area has no such stage or slot.
    const player::StageDefinition* GetDefinition(const MapStageComponent& stage) const;
    const player::MapSlotDefinition* GetDefinition(const MapSlotComponent& slot) const;

    engine::Rect GetRect() const;                            // in world coordinates
    AreaMapSlice* GetSlice(engine::Vector2 position) const;  // or null

    void SetVisible(bool value, bool updateSlices);
    bool IsVisible() const { return isVisible; }
    bool IsReady() const;  // everything visible is loaded
    void SetVeiled(bool isVeiled);

    engine::CallbackList<bool> OnVisibilityChanged;

private:
    using Leaderboard = social::LeaderboardResponse<player::PlayerScore>;

    void RequestTopRankedPlayers();
    void OnSeasonEnded(const std::string&) { RequestTopRankedPlayers(); }
    void OnPlayerLeaderboardUpdated(const Leaderboard& response);
    void UpdateTopRankedPlayers(const std::vector<std::shared_ptr<player::PlayerScore>>& scores);

    const player::AreaDefinition* area = nullptr;
    bool cullSlices = true;
    engine::Ref<engine::Transform> scrollMaximum;
    app::AssetReference decoPrefab;
    engine::Ref<engine::SceneObject> decoContainer;
    engine::Ref<engine::SceneObject> veil;  // covers the map while the area is locked; may be null
    engine::Vector2 size;

    engine::Ref<AreaWorld> world;
    Parts<AreaMapSlice> slices;
    Parts<MapStageComponent> stages;
    Parts<MapSlotComponent> slots;
    Parts<MapRankedHeroComponent> rankedHeroes;
    engine::Ref<MapBossComponent> boss;
    std::optional<app::InstanceFlowHandle> decoInstance;
    bool isVisible = false;
};

// All components of class T below an object, inactive ones included, sorted by height from the lowest.
template<class T> std::vector<T*> FindFromBottomUp(const engine::SceneObject& object) {
    std::vector<T*> found = object.GetAllBelow<T>();
    std::ranges::stable_sort(found, {}, [](const T* each) { return each->GetTransform().LocalPosition().y; });
    return found;
}

}
