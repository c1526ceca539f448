#pragma once

#include <string>
#include <vector>

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::meta {

class AreaWorld;

// Returns the errors in the map's data: every area, stage, slot and boss needs exactly one marker, on a slice with a
// picture. The area of each event needs places on the world map.
std::vector<std::string> CheckAreaWorld();
std::vector<std::string> CheckMapsOfAreas(const AreaWorld& world, const player::AreaDefinition* firstArea);

}
