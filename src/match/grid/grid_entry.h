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

// Events of an entry. Its views play them one after the other. An event of equal or higher priority interrupts the one
// that is being played.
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

// A card's place on a grid; its attachment says what the card is. All devices of a match assign the same id, by which
// actions refer to the entry.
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
    GridCoordinates Coordinates() const { return coordinates; }  // (0/0) before `Spawn`
    bool IsOnGrid() const { return isOnGrid; }
    int CreationTick() const { return creationTick; }
    int MovementTick() const { return movementTick; }

    CardSignal<GridEntryEvent> EventSignal;

    // These update the entry and notify its listeners. The caller updates the grid.
    void Spawn(const GridEntrySpawnEventVO& event);
    void UpdateCoordinate(const GridEntryMoveEventVO& event);
    void Destroy(const GridEntryDestroyEventVO& event);  // removes all listeners after this event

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
