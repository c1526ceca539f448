/*
 * Builds selectors and filters as closures that own their parameters and do their work only when
 * called with a grid and a source. Coordinate selectors append cells, At turns cells into the
 * cards lying there, and decorators run an inner selector and then filter, sort or cut its result.
 * GridEntrySelectorDefinition assembles such a chain from authored fields. The nesting order
 * matters: MaximalAmount around Randomized picks random cards, while the reverse only shuffles the
 * first ones.
 */
#include "match/grid/entry_selectors.h"

#include <algorithm>

#include "app/services/random_generator.h"
#include "core/messaging/global_context.h"
#include "core/pools/list_pool.h"
#include "match/grid/grid_services.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using Cells = std::vector<GridCoordinates>;
using Entries = std::vector<GridEntry*>;

// Definitions are equal if their ids are.
template<class T> static bool Contains(const std::vector<const T*>& definitions, const T* wanted) {
    // A null `wanted`, such as the mana type of a card without one, is never contained.
    return wanted && std::ranges::any_of(definitions, [&](const T* each) { return *each == *wanted; });
}

namespace CoordinateSelectors {

// Cells outside the grid are left out, and the others keep the order of the steps.
static GridCoordinateSelector Steps(std::vector<GridVector> steps) {
    return [steps = std::move(steps)](const GameGrid& grid, GridCoordinates source, Cells& selection) {
        for (const GridVector step : steps) {
            if (grid.IsValidCoordinate(source + step)) selection.push_back(source + step);
        }
    };
}

static GridCoordinateSelector Line(GridVector direction, int amount) {
    // Direction {-1, 0} with amount 3 gives the steps -1, -2 and -3 in x. An amount of 0 or less
    // gives no steps, and the selector then selects nothing.
    std::vector<GridVector> steps;
    for (int i = 1; i <= amount; ++i) steps.push_back({direction.x * i, direction.y * i});
    return Steps(std::move(steps));
}

GridCoordinateSelector Left(int amount) { return Line({-1, 0}, amount); }
GridCoordinateSelector Above(int amount) { return Line({0, 1}, amount); }
GridCoordinateSelector Right(int amount) { return Line({1, 0}, amount); }
GridCoordinateSelector Underneath(int amount) { return Line({0, -1}, amount); }

GridCoordinateSelector Adjacent() { return Steps({{-1, 0}, {0, 1}, {1, 0}, {0, -1}}); }
GridCoordinateSelector DiagonalAdjacent() { return Steps({{-1, 1}, {1, 1}, {1, -1}, {-1, -1}}); }
GridCoordinateSelector Surrounding() { return Composite({Adjacent(), DiagonalAdjacent()}); }

GridCoordinateSelector All() {
    return [](const GameGrid& grid, GridCoordinates, Cells& selection) {
        for (int x = 0; x < grid.Width(); ++x) {
            for (int y = 0; y < grid.Height(); ++y) selection.push_back({x, y});
        }
    };
}
// The source's column is not checked. For a source outside the grid the cells are outside too, and
// At drops them because GetEntry returns null there.
GridCoordinateSelector Column() {
    return [](const GameGrid& grid, GridCoordinates source, Cells& selection) {
        for (int y = 0; y < grid.Height(); ++y) selection.push_back({source.x, y});
    };
}
GridCoordinateSelector Row() {
    return [](const GameGrid& grid, GridCoordinates source, Cells& selection) {
        for (int x = 0; x < grid.Width(); ++x) selection.push_back({x, source.y});
    };
}
GridCoordinateSelector Composite(std::vector<GridCoordinateSelector> selectors) {
    return [selectors = std::move(selectors)](const GameGrid& grid, GridCoordinates source, Cells& selection) {
        // All parts append to the same list, so the cells come in the order of the selectors.
        for (const auto& selector : selectors) selector(grid, source, selection);
    };
}

}

namespace EntrySelectors {

// Ignores the source and yields the cards in the grid's order of placing.
static GridEntrySelector AllThat(GridEntryFilter filter) {
    return [filter = std::move(filter)](const GameGrid& grid, GridCoordinates, Entries& result) {
        std::ranges::copy_if(grid.GetEntries(), std::back_inserter(result),
                             [&](const GridEntry* entry) { return filter(*entry); });
    };
}

// Applies `change` to the result of `inner`.
template<class Change> static GridEntrySelector Decorated(GridEntrySelector inner, Change change) {
    // `change` gets the whole list and not just what `inner` has added. Cards that were in the
    // list before would be filtered, sorted or cut as well, which is why the caller must pass it
    // empty.
    return [inner = std::move(inner), change = std::move(change)](const GameGrid& grid, GridCoordinates source,
                                                                  Entries& result) {
        inner(grid, source, result);
        change(grid, result);
    };
}

// Sorts by descending key. The sort is stable, so that all devices get the same order.
template<class Key> static GridEntrySelector Sorted(GridEntrySelector inner, Key key) {
    // Cards with equal keys keep the order that `inner` gave them, so sorts can be nested: the
    // outermost one decides, and the inner ones break its ties.
    return Decorated(std::move(inner), [key](const GameGrid&, Entries& result) {
        std::ranges::stable_sort(result, std::greater(), [key](const GridEntry* entry) { return key(*entry); });
    });
}

// Empty cells yield nothing, so the result may be shorter than the selection. A cell that was
// selected twice yields its card twice.
GridEntrySelector At(GridCoordinateSelector cells) {
    return [cells = std::move(cells)](const GameGrid& grid, GridCoordinates source, Entries& result) {
        core::PooledList<GridCoordinates> selection;
        cells(grid, source, selection);
        for (const GridCoordinates cell : selection) {
            if (GridEntry* entry = grid.GetEntry(cell)) result.push_back(entry);
        }
    };
}

GridEntrySelector Spells() { return AllThat(EntryFilters::AttachmentType(EAttachmentTypes::Spell)); }
GridEntrySelector Manas() { return AllThat(EntryFilters::AttachmentType(EAttachmentTypes::Mana)); }
GridEntrySelector Tokens(std::vector<const TokenDefinition*> definitions) {
    return AllThat([definitions = std::move(definitions)](const GridEntry& entry) {
        const auto* const token = entry.Attachment()->As<TokenEntryAttachment>();
        // The empty list needs its own test, because Contains finds nothing in it.
        return token && (definitions.empty() || Contains(definitions, token->Definition()));
    });
}
GridEntrySelector Row(int y) {
    return [y](const GameGrid& grid, GridCoordinates, Entries& result) {
        // The row selector reads only the y of its source, so the x of 0 has no effect. The real
        // source is ignored.
        At(CoordinateSelectors::Row())(grid, {0, y}, result);
    };
}
GridEntrySelector RandomColumn() {
    return [](const GameGrid& grid, GridCoordinates source, Entries& result) {
        // The column is drawn at each call and not when the selector is built. It may turn out to
        // have no cards.
        const int column = RandomOf(grid).Range(0, grid.Width());
        AllThat([column](const GridEntry& entry) { return entry.Coordinates().x == column; })(grid, source, result);
    };
}
GridEntrySelector Random() {
    return [](const GameGrid& grid, GridCoordinates, Entries& result) {
        // Each card is taken out of the randomizer as it is drawn, so the result holds every card
        // of the grid once.
        auto randomizer = RandomOf(grid).CreateRandomizer(grid.GetEntries());
        while (randomizer.ItemCount() > 0) result.push_back(randomizer.GetRandomAndRemove());
    };
}

GridEntrySelector Filtered(GridEntrySelector inner, GridEntryFilter filter) {
    return Decorated(std::move(inner), [filter = std::move(filter)](const GameGrid&, Entries& result) {
        // The remaining cards keep their order, so a filter can be put around a sorted selector.
        std::erase_if(result, [&](const GridEntry* entry) { return !filter(*entry); });
    });
}
GridEntrySelector MaximalAmount(GridEntrySelector inner, int maxAmount) {
    return Decorated(std::move(inner), [maxAmount](const GameGrid&, Entries& result) {
        // Only ever shortens the list: with a maximum of 3, five cards become the first three and
        // two cards stay two. A negative maximum is raised to 0, since it would otherwise turn
        // into a huge unsigned size.
        if (std::ssize(result) > maxAmount) result.resize(std::max(maxAmount, 0));
    });
}
GridEntrySelector Level(GridEntrySelector inner, std::optional<int> minLevel, std::optional<int> maxLevel) {
    return Filtered(std::move(inner), [minLevel, maxLevel](const GridEntry& entry) {
        const int level = entry.Attachment()->Level();
        // Both bounds are inclusive and a missing one is open: 2 and 4 accept the levels 2, 3 and
        // 4, while 2 alone accepts everything from 2 up.
        return (!minLevel || level >= *minLevel) && (!maxLevel || level <= *maxLevel);
    });
}
GridEntrySelector CategoryLevel(GridEntrySelector inner) {
    return Sorted(std::move(inner), [](const GridEntry& entry) {
        const auto* const card = entry.Attachment()->As<SpellEntryAttachment>();
        // The sort is descending, so the largest int puts all cards that are not spells in front.
        return card ? card->Spell()->category->level : std::numeric_limits<int>::max();
    });
}
GridEntrySelector CreateOrder(GridEntrySelector inner) {
    return Sorted(std::move(inner), [](const GridEntry& entry) { return entry.Id(); });
}
GridEntrySelector TopToBottomOrder(GridEntrySelector inner) {
    // Rows count upwards from 0 at the bottom, so descending y runs from top to bottom.
    return Sorted(std::move(inner), [](const GridEntry& entry) { return entry.Coordinates().y; });
}
GridEntrySelector Randomized(GridEntrySelector inner) {
    return Decorated(std::move(inner), [](const GameGrid& grid, Entries& result) {
        // Swaps a random card of the first `left` ones to the end of that range and then shrinks
        // it. Four cards take draws from 4, 3 and 2; one card or none takes no draw. As the number
        // of draws depends on the list, all devices must arrive here with the same cards in the
        // same order.
        for (int left = static_cast<int>(result.size()); left > 1; --left) {
            std::swap(result[RandomOf(grid).NextInt(left)], result[left - 1]);
        }
    });
}
// A flood fill that starts from the cards of `inner`. `pending` holds cards whose neighbours are
// still to be looked at, and `visited` those that are done.
GridEntrySelector ConnectedEntries(GridEntrySelector inner) {
    return [inner = std::move(inner), neighbours = At(CoordinateSelectors::Adjacent())](
               const GameGrid& grid, GridCoordinates source, Entries& result) {
        core::PooledList<GridEntry*> pending, visited, adjacent;
        inner(grid, source, pending);
        while (!pending.empty()) {
            // Taking the last card makes the search go deep first. If `inner` gives A and then B,
            // B and the cards newly reached from it come before A in the result.
            GridEntry* const entry = pending.back();
            pending.pop_back();
            visited.push_back(entry);
            adjacent.clear();
            neighbours(grid, entry->Coordinates(), adjacent);
            for (GridEntry* neighbour : adjacent) {
                // Without this check two neighbours of the same type would add each other forever.
                const bool isKnown = std::ranges::find(pending, neighbour) != pending.end() ||
                                     std::ranges::find(visited, neighbour) != visited.end();
                const ManaDefinition* const manaType = entry->Attachment()->ManaType();
                // A card without a mana type stays in the result if `inner` selected it, but it
                // connects to nothing, not even to another card without one.
                if (!isKnown && manaType && manaType == neighbour->Attachment()->ManaType()) {
                    pending.push_back(neighbour);
                }
            }
        }
        result.insert(result.end(), visited.begin(), visited.end());
    };
}

}

namespace EntryFilters {

GridEntryFilter AttachmentType(EAttachmentTypes type) {
    return [type](const GridEntry& entry) { return entry.Attachment()->Type() == type; };
}
GridEntryFilter ManaType(const ManaDefinition* allowed) {
    // Null becomes an empty list, which accepts everything. A list holding null would not do,
    // because Contains dereferences its elements.
    return ManaType(allowed ? std::vector{allowed} : std::vector<const ManaDefinition*>());
}
GridEntryFilter ManaType(std::vector<const ManaDefinition*> allowed) {
    return [allowed = std::move(allowed)](const GridEntry& entry) {
        // With a list given, cards without a mana type are refused.
        return allowed.empty() || Contains(allowed, entry.Attachment()->ManaType());
    };
}
GridEntryFilter MetaInformation(std::vector<EEffectMetaInformation> required) {
    return [required = std::move(required)](const GridEntry& entry) {
        // A card must have all of the tags, so an empty list lets every card pass.
        return std::ranges::all_of(required, [&](auto tag) { return entry.Attachment()->HasMetaInformation(tag); });
    };
}
GridEntryFilter SpellMeta(std::vector<EEffectMetaInformation> required) {
    return [required = std::move(required)](const GridEntry& entry) {
        const auto* const card = entry.Attachment()->As<SpellEntryAttachment>();
        return card && card->Spell()->HasMeta(required);
    };
}
GridEntryFilter SpellCategory(std::vector<const SpellCategoryDefinition*> categories) {
    return [categories = std::move(categories)](const GridEntry& entry) {
        const auto* const card = entry.Attachment()->As<SpellEntryAttachment>();
        return card && Contains(categories, card->Spell()->category);
    };
}
GridEntryFilter Token(const TokenDefinition* allowed) {
    return [allowed](const GridEntry& entry) {
        const auto* const token = entry.Attachment()->As<TokenEntryAttachment>();
        // Null lets every token pass, but still no other card.
        return token && (!allowed || token->Definition() == allowed);
    };
}

}

void GridEntrySelectorDefinition::Describe(engine::Description<GridEntrySelectorDefinition>& d) {
    using D = GridEntrySelectorDefinition;
    d.Base<Asset>().Fields<&D::cells, &D::amount, &D::manaTypes, &D::onlyDisabled>();
}

GridEntrySelector GridEntrySelectorDefinition::CreateSelector() const {
    using namespace CoordinateSelectors;
    // The enum value is the index into this array, so a new value in ECells needs its selector at
    // the same position here. Only the first four use `amount`.
    const GridCoordinateSelector kinds[] = {
        Left(amount),       Above(amount), Right(amount), Underneath(amount), Adjacent(),
        DiagonalAdjacent(), Surrounding(), All(),         Column(),           Row()};  // in the order of ECells
    std::vector<GridCoordinateSelector> selectors;
    for (const ECells each : cells) selectors.push_back(kinds[static_cast<int>(each)]);
    // The cards come in the order of `cells`, and a card reached in two ways appears twice: Left
    // together with Adjacent selects the left neighbour two times.
    GridEntrySelector selector = EntrySelectors::Filtered(EntrySelectors::At(Composite(std::move(selectors))),
                                                          EntryFilters::ManaType(manaTypes));
    if (!onlyDisabled) return selector;
    return EntrySelectors::Filtered(std::move(selector), EntryFilters::Modifier<DisableGridEntryModifier>());
}

}
