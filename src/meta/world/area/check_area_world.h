#pragma once

#include <string>
#include <vector>

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::meta {

class AreaWorld;

// What the map demands of its data: every area, stage, slot and boss has exactly one place, on a slice with a picture.
std::vector<std::string> CheckAreaWorld();
std::vector<std::string> CheckMapsOfAreas(const AreaWorld& world, const player::AreaDefinition* firstArea);

}
