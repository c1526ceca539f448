#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/assets.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

class SpellCategoryDefinition;

// Effects choose the cards on which they act by putting small functions together:
//
//     using namespace EntrySelectors;
//     const auto selector = MaximalAmount(Randomized(Filtered(Spells(), EntryFilters::ManaType(fire))), 3);
//     selector(grid, source, entries);
//
// Selectors have no state besides their parameters, and append to a list that the caller passes empty. Random ones draw
// from the match generator of the grid's owner.
using GridCoordinateSelector =
    std::function<void(const GameGrid& grid, GridCoordinates source, std::vector<GridCoordinates>& selection)>;
using GridEntrySelector =
    std::function<void(const GameGrid& grid, GridCoordinates source, std::vector<GridEntry*>& result)>;
using GridEntryFilter = std::function<bool(const GridEntry& entry)>;

namespace CoordinateSelectors {

// The first `amount` cells in one direction, nearest first.
GridCoordinateSelector Left(int amount = 1);
GridCoordinateSelector Above(int amount = 1);
GridCoordinateSelector Right(int amount = 1);
GridCoordinateSelector Underneath(int amount = 1);

GridCoordinateSelector Adjacent();          // left, above, right, underneath
GridCoordinateSelector DiagonalAdjacent();  // clockwise from above left
GridCoordinateSelector Surrounding();       // Adjacent, then DiagonalAdjacent
GridCoordinateSelector All();               // column by column, from bottom to top
GridCoordinateSelector Column();            // that of the source
GridCoordinateSelector Row();
GridCoordinateSelector Composite(std::vector<GridCoordinateSelector> selectors);  // may contain a cell twice

}

namespace EntrySelectors {

GridEntrySelector At(GridCoordinateSelector cells);
GridEntrySelector Spells();
GridEntrySelector Manas();
GridEntrySelector Tokens(std::vector<const TokenDefinition*> definitions = {});  // empty: all tokens
GridEntrySelector Row(int y);
GridEntrySelector RandomColumn();
GridEntrySelector Random();  // shuffled by the match's seed: the same cards always come in the same order, and no
                             // random number is used up

// These change what another selector has selected.
GridEntrySelector Filtered(GridEntrySelector inner, GridEntryFilter filter);
GridEntrySelector MaximalAmount(GridEntrySelector inner, int maxAmount);
GridEntrySelector Level(GridEntrySelector inner, std::optional<int> minLevel, std::optional<int> maxLevel);
GridEntrySelector CategoryLevel(GridEntrySelector inner);     // other cards, then spells by category, highest first
GridEntrySelector CreateOrder(GridEntrySelector inner);       // newest first
GridEntrySelector TopToBottomOrder(GridEntrySelector inner);  // highest row first
GridEntrySelector Randomized(GridEntrySelector inner);        // draws one random number less than there are cards
// Adds all cards that are connected to these by cards of the same mana type.
GridEntrySelector ConnectedEntries(GridEntrySelector inner);

}

// An empty list accepts everything.
namespace EntryFilters {

GridEntryFilter AttachmentType(EAttachmentTypes type);
GridEntryFilter ManaType(const ManaDefinition* allowed);  // null accepts everything
GridEntryFilter ManaType(std::vector<const ManaDefinition*> allowed);
GridEntryFilter MetaInformation(std::vector<EEffectMetaInformation> required);
GridEntryFilter SpellMeta(std::vector<EEffectMetaInformation> required);  // only spells
// Only spells of these categories.
GridEntryFilter SpellCategory(std::vector<const SpellCategoryDefinition*> categories);
GridEntryFilter Token(const TokenDefinition* allowed = nullptr);  // only tokens
template<class T> GridEntryFilter Modifier() {
    return [](const GridEntry& entry) { return entry.Attachment()->ModifierMap.HasModifier<T>(); };
}

}

// An authored selector: chooses cards by their position relative to the source.
class GridEntrySelectorDefinition : public engine::Asset {
public:
    enum class ECells { Left, Above, Right, Underneath, Adjacent, DiagonalAdjacent, Surrounding, All, Column, Row };

    static void Describe(engine::Description<GridEntrySelectorDefinition>& d);
    GridEntrySelector CreateSelector() const;

    std::vector<ECells> cells{ECells::Adjacent};
    int amount = 1;                                // the reach of Left, Above, Right and Underneath
    std::vector<const ManaDefinition*> manaTypes;  // empty: any
    bool onlyDisabled = false;                     // only cards that cannot be chained
};

}
