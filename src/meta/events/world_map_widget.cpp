/*
 * Places a marker for each event it can fit into the slots of the map's areas, and remembers the
 * places in the user's storage. InitializeWidget creates the slots, which all other methods share;
 * a slot is free while its marker is null. SetEvents and UpdateEvent go through ShowEvent, which
 * refreshes a marker or lets ChooseSlot find a place for a new one, and HideEvent frees a slot
 * again. StoreSlots then writes the result, from which ChooseSlot and ShowEvent restore an event's
 * place and its joined flag later.
 */
#include "meta/events/world_map_widget.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/game_event.h"
#include "player/area_definitions.h"
#include "player/user_storage_service.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

// The list is read and written under this key; under another one the places and joined flags saved
// so far would not be found.
static constexpr const char* slotsKey = "EventMapSlots";

static core::IBrendixLogger& MapLog() { return core::Logger<WorldMapWidget>(); }

void WorldMapWidget::EventArea::Describe(engine::Description<EventArea>& d) {
    d.Fields<&EventArea::areaDefinition, &EventArea::eventSlots>();
}

void WorldMapWidget::StoredSlot::Describe(engine::Description<StoredSlot>& d) {
    using D = StoredSlot;
    d.Field<&D::areaIndex>("AreaIndex")
        .Field<&D::slotIndex>("SlotIndex")
        .Field<&D::uid>("Uid")
        .Field<&D::joined>("Joined");
}

void WorldMapWidget::Describe(engine::Description<WorldMapWidget>& d) {
    d.Base<AWidget>().Fields<&WorldMapWidget::eventAreas, &WorldMapWidget::eventPrefab>();
}

void WorldMapWidget::InitializeWidget() {
    for (const EventArea& area : eventAreas) {
        // Slots are numbered from 0 within each area: areas with 2 and 3 places give the numbers
        // 0, 1 and 0, 1, 2. Area index and number together identify a slot in the storage, so
        // another order of an area's places would move its stored events.
        int index = 0;
        for (const auto& place : area.eventSlots) slots.push_back({area.areaDefinition->areaIndex, index++, place, {}});
    }
}

// Occupied slots count as well, since this asks about the layout of the map and not for a free
// place. An area that is listed without places has none.
bool WorldMapWidget::HasSlotsIn(const player::AreaDefinition* area) const {
    return std::ranges::any_of(
        eventAreas, [&](const EventArea& one) { return one.areaDefinition == area && !one.eventSlots.empty(); });
}

EventMapWidget* WorldMapWidget::GetMarker(const Event& event) const {
    const auto slot =
        std::ranges::find_if(slots, [&](const Slot& one) { return one.marker && *one.marker->Data() == event; });
    return slot == slots.end() ? nullptr : slot->marker.Get();
}

EventMapWidget* WorldMapWidget::SelectMarker(ESlotSelection selection) const {
    std::vector<EventMapWidget*> markers;
    for (const Slot& slot : slots) {
        if (slot.marker) markers.push_back(slot.marker.Get());
    }
    const auto priority = [](const auto* marker) { return marker->Data()->GetPriority(); };
    const auto secondsLeft = [](const auto* marker) { return marker->Data()->state.Timer().SecondsLeft(); };
    // Here a negative priority excludes a marker, so the result can be null even though the map
    // has markers.
    if (selection == ESlotSelection::Priority)
        std::erase_if(markers, [&](const auto* marker) { return priority(marker) < 0; });
    if (markers.empty()) return nullptr;
    // Of equal markers the one in the earlier slot wins: priorities -1, 3 and 3 give the second
    // marker. The same holds for equal times below.
    if (selection == ESlotSelection::Priority) return *std::ranges::max_element(markers, {}, priority);
    if (selection == ESlotSelection::Ending) return *std::ranges::min_element(markers, {}, secondsLeft);
    return markers.front();
}

void WorldMapWidget::SetEvents(const std::vector<SharedEvent>& events) {
    MapLog().LogInfo("Updating ALL events ...");
    int added = 0, removed = 0;
    // Hiding comes first, so that the slots it frees are available to new events. It empties slots
    // but does not erase them, which keeps this loop valid.
    for (const Slot& slot : slots) {
        const SharedEvent shown = slot.marker ? slot.marker->Data() : nullptr;
        const auto isShown = [&](const SharedEvent& event) { return *event == *shown; };
        if (shown && std::ranges::none_of(events, isShown)) removed += HideEvent(*shown);
    }
    const auto stored = GetService<player::UserStorageService>()->GetValueList<StoredSlot>(slotsKey);
    const auto isStored = [&](const SharedEvent& event) {
        return std::ranges::count(stored, event->uid, &StoredSlot::uid) > 0;
    };
    auto ordered = events;
    // Say an area has slots 0 and 1, both free, A is stored in slot 0 and the list is B, A with B
    // new. In that order B would take slot 0 and A would lose its place; after the partition A
    // gets slot 0 and B slot 1.
    std::ranges::stable_partition(ordered, isStored);  // so that new events take only the slots that these leave
    // Only a new marker counts as added; ShowEvent returns false when it just refreshes one.
    for (const SharedEvent& event : ordered) added += ShowEvent(event, stored);
    if (added + removed > 0) StoreSlots();
    MapLog().LogInfo("Updated all events: {0} updated, {1} added, {2} removed)", std::ssize(events) - added, added,
                     removed);
}

void WorldMapWidget::UpdateEvent(const SharedEvent& event) {
    MapLog().LogInfo("Updating event: {0}", event->eventId);
    if (event->state.Status() == EEventStatus::Dead) {
        MapLog().LogInfo("Event updated but already dead! Removing ...");
        return RemoveEvent(*event);
    }
    ShowEvent(event, GetService<player::UserStorageService>()->GetValueList<StoredSlot>(slotsKey));
    // Stores even if no marker was added, because the joined flag of the event may have changed.
    StoreSlots();
}

void WorldMapWidget::RemoveEvent(const Event& event) {
    // Writing the list anew drops the event's entry. Without a marker there is nothing to drop.
    if (HideEvent(event)) StoreSlots();
}

bool WorldMapWidget::ShowEvent(const SharedEvent& event, const std::vector<StoredSlot>& stored) {
    const auto before = std::ranges::find(stored, event->uid, &StoredSlot::uid);
    // Done before Setup, so that the marker is set up with the restored flag. A stored flag can
    // only turn joining on, it does not revoke it.
    if (before != stored.end() && before->joined) GameEventOf(*event)->userJoined = true;
    // The comma runs Setup and then returns false, as no marker was added.
    if (EventMapWidget* const marker = GetMarker(*event)) return marker->Setup(event), false;

    Slot* const slot = ChooseSlot(*event, stored);
    // Without a slot the event gets no marker, and StoreSlots leaves it out. The next SetEvents or
    // UpdateEvent with this event tries again.
    if (!slot) {
        const player::AreaDefinition* const area = GameEventOf(*event)->definition.appearance->area;
        MapLog().LogError(area ? "Could not add event! No valid slot found: UID={0}, Area={1}"
                               : "Could not add event! Area not found: UID={0}, Area={1}",
                          event->uid, area ? std::to_string(area->areaIndex) : "");
        return false;
    }
    slot->marker = &ui::WidgetInstantiator::Instantiate(*eventPrefab, slot->place.Get());
    slot->marker->SetClickCallback(clickCallback);
    slot->marker->Setup(event);
    MapLog().LogInfo("Added event: UID={0}, Area={1}", event->uid, slot->areaIndex);
    return true;
}

// Prefers the event's stored slot; otherwise takes a free one in its area.
WorldMapWidget::Slot* WorldMapWidget::ChooseSlot(const Event& event, const std::vector<StoredSlot>& stored) {
    // Gives the first free slot that fits, or null. The pointer leads into the slots themselves,
    // so that ShowEvent can put the marker there.
    const auto choose = [this](const auto& fits) -> Slot* {
        const auto slot = std::ranges::find_if(slots, [&](const Slot& one) { return !one.marker && fits(one); });
        return slot == slots.end() ? nullptr : &*slot;
    };
    const auto before = std::ranges::find(stored, event.uid, &StoredSlot::uid);
    // The stored slot wins even if the event's definition now names another area. If it is
    // occupied, or the map no longer has it, the search goes on in the event's own area.
    if (before != stored.end()) {
        Slot* const slot = choose(
            [&](const Slot& one) { return one.areaIndex == before->areaIndex && one.slotIndex == before->slotIndex; });
        if (slot) {
            MapLog().LogDebug("Found serialized slot: UID={0}, Area={1}, Slot={2}", event.uid, slot->areaIndex,
                              slot->slotIndex);
            return slot;
        }
        MapLog().LogWarning("Found serialized slot but it's already in use: UID={0}, Area={1}, Slot={2}", event.uid,
                            before->areaIndex, before->slotIndex);
    }
    const player::AreaDefinition* const area = GameEventOf(event)->definition.appearance->area;
    // An event without an area fits nowhere, so only a stored slot can place it.
    return choose([&](const Slot& one) { return area && one.areaIndex == area->areaIndex; });
}

// Leaves the storing to the callers, so SetEvents can hide several events and write once. Returns
// false if the event has no marker.
bool WorldMapWidget::HideEvent(const Event& event) {
    EventMapWidget* const marker = GetMarker(event);
    if (!marker) return false;
    MapLog().LogInfo("Removing event: {0}", event.eventId);
    engine::Destroy(&marker->Object());
    std::ranges::find(slots, marker, [](const Slot& slot) { return slot.marker.Get(); })->marker = nullptr;
    return true;
}

// Replaces the whole stored list by what the map shows now. An event without a marker loses its
// stored place and flag, so the map has to be filled with all events before a single one is
// updated.
void WorldMapWidget::StoreSlots() const {
    std::vector<StoredSlot> stored;
    for (const Slot& slot : slots) {
        if (!slot.marker) continue;
        const Event& event = *slot.marker->Data();
        stored.push_back({slot.areaIndex, slot.slotIndex, event.uid, GameEventOf(event)->HasUserJoined()});
    }
    GetService<player::UserStorageService>()->SetValueList(slotsKey, stored);
}

}
