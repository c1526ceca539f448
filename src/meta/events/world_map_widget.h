#pragma once

#include <string>
#include <vector>

#include "meta/events/event_map_widget.h"

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::meta {

enum class ESlotSelection { First, Priority, Ending };

// The world map with a marker for each game event. Each area has fixed slots for them. An event keeps its slot until it
// ends, even after a restart of the game.
class WorldMapWidget : public ui::AWidget {
public:
    struct EventArea {
        static void Describe(engine::Description<EventArea>& d);

        const player::AreaDefinition* areaDefinition = nullptr;
        std::vector<engine::Ref<engine::SceneObject>> eventSlots;
    };

    static void Describe(engine::Description<WorldMapWidget>& d);

    void SetClickCallback(engine::Callback<SharedEvent> callback) { clickCallback = std::move(callback); }
    void SetEvents(const std::vector<SharedEvent>& events);  // removes all other markers
    void UpdateEvent(const SharedEvent& event);              // adds a missing marker
    void RemoveEvent(const Event& event);

    bool HasSlotsIn(const player::AreaDefinition* area) const;
    EventMapWidget* GetMarker(const Event& event) const;           // or null
    EventMapWidget* SelectMarker(ESlotSelection selection) const;  // or null

private:
    struct Slot {
        int areaIndex, slotIndex;
        engine::Ref<engine::SceneObject> place;
        engine::Ref<EventMapWidget> marker;
    };
    struct StoredSlot {
        static void Describe(engine::Description<StoredSlot>& d);

        int areaIndex = 0, slotIndex = 0;
        std::string uid;
        bool joined = false;
    };

    void InitializeWidget() override;
    bool ShowEvent(const SharedEvent& event, const std::vector<StoredSlot>& stored);  // whether it has a new marker
    bool HideEvent(const Event& event);                                               // whether it had a marker
    Slot* ChooseSlot(const Event& event, const std::vector<StoredSlot>& stored);
    void StoreSlots() const;

    std::vector<EventArea> eventAreas;
    engine::Ref<EventMapWidget> eventPrefab;

    std::vector<Slot> slots;
    engine::Callback<SharedEvent> clickCallback;
};

}
