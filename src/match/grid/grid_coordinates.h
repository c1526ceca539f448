#pragma once

#include <cstdlib>
#include <string>

#include "engine/codec.h"

namespace quintara::match {

// A cell of a grid. x counts columns from the left, y counts rows from the bottom.
struct GridCoordinates {
    int x = 0, y = 0;

    static const GridCoordinates Undefined;  // no cell

    // Not negative; `GameGrid::IsValidCoordinate` checks the upper bounds, too.
    constexpr bool IsValid() const { return x >= 0 && y >= 0; }
    int DistanceTo(GridCoordinates other) const { return std::abs(other.x - x) + std::abs(other.y - y); }
    bool IsAdjacent(GridCoordinates other) const { return DistanceTo(other) == 1; }
    std::string ToString() const;  // "(2/3)"

    friend constexpr bool operator==(GridCoordinates, GridCoordinates) = default;
    static void Transfer(auto& bytes, auto& cell) { bytes(cell.x, cell.y); }
};

constexpr GridCoordinates GridCoordinates::Undefined{-1, -1};

// A size, a force or a direction on a grid.
struct GridVector {
    int x = 0, y = 0;

    friend constexpr bool operator==(GridVector, GridVector) = default;
    static void Transfer(auto& bytes, auto& vector) { bytes(vector.x, vector.y); }
};

constexpr GridCoordinates operator+(GridCoordinates cell, GridVector step) {
    return {cell.x + step.x, cell.y + step.y};
}

}

namespace quintara::engine {

template<> struct Codec<match::GridVector> : detail::PlainCodec<match::GridVector> {  // as [x, y]
    static void Read(match::GridVector& to, const JsonValue& json) {
        std::array<int, 2> numbers;
        Codec<std::array<int, 2>>::Read(numbers, json);
        to = {numbers[0], numbers[1]};
    }
    static void Write(match::GridVector value, JsonWriter& json) {
        Codec<std::array<int, 2>>::Write({value.x, value.y}, json);
    }
};

}
