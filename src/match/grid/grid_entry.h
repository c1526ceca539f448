#pragma once

#include <cstdint>
#include <variant>

#include "match/grid/card_signal.h"
#include "match/grid/grid_coordinates.h"

namespace quintara::match {

class AGridEntryAttachment;
class GameGrid;
class ManaDefinition;
class QuintaraPlayer;

enum class ESpawnSources : std::uint8_t { Wave = 0, Effect = 1, ActiveSpell = 3, Cast = 4 };
enum class EDestructionSources : std::uint8_t { Cast, Clear, Effect, Timeout, ActiveSpell };
enum class EMoveSources { GridForce, Effect };

// What happens to an entry. Its views play one event after the other; one of equal or higher priority cuts the running
// one short.
struct GridEntrySpawnEventVO {
    static constexpr int EventPriority = 2500;
    ESpawnSources source;
    QuintaraPlayer* spawner;
    GridCoordinates coordinates;
};
struct GridEntryMoveEventVO {
    static constexpr int EventPriority = 10;
    EMoveSources source;
    int tick;
    GridCoordinates previousCoordinate, newCoordinate;
};
struct GridEntryDestroyEventVO {
    static constexpr int EventPriority = 1500;
    EDestructionSources source;
    QuintaraPlayer* sourcePlayer = nullptr;
    const ManaDefinition* manaType = nullptr;
};
using GridEntryEvent = std::variant<GridEntrySpawnEventVO, GridEntryMoveEventVO, GridEntryDestroyEventVO>;

// A card on a grid. What the card is, is its attachment. Both devices of a match give an entry the same id, and actions
// name it by that.
class GridEntry {
public:
    GridEntry(int id, GameGrid* grid, AGridEntryAttachment* attachment, ESpawnSources source, int creationTick)
        : id(id),
          grid(grid),
          attachment(attachment),
          source(source),
          creationTick(creationTick),
          movementTick(creationTick) {}

    int Id() const { return id; }
    GameGrid* Grid() const { return grid; }
    AGridEntryAttachment* Attachment() const { return attachment; }  // never null
    ESpawnSources Source() const { return source; }
    GridCoordinates Coordinates() const { return coordinates; }  // (0/0) before it is spawned
    bool IsOnGrid() const { return isOnGrid; }
    int CreationTick() const { return creationTick; }
    int MovementTick() const { return movementTick; }

    CardSignal<GridEntryEvent> EventSignal;

    // These tell the entry and whoever listens to it. The grid itself is changed by the caller.
    void Spawn(const GridEntrySpawnEventVO& event);
    void UpdateCoordinate(const GridEntryMoveEventVO& event);
    void Destroy(const GridEntryDestroyEventVO& event);  // its listeners hear this last event

private:
    const int id;
    GameGrid* const grid;
    AGridEntryAttachment* const attachment;
    const ESpawnSources source;
    GridCoordinates coordinates;
    bool isOnGrid = false;
    const int creationTick;
    int movementTick;
};

}
