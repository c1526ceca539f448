#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "match/grid/grid_coordinates.h"
#include "match/players/player_map.h"

namespace quintara::match {

// The direction in which each player's cards fall: (0, -1) is down, (0, 0) means that they stay.
class GridForceModel : public core::IModel {
public:
    GridVector GetGridForce(int matchPlayerId) const;
    void SetGridForce(int matchPlayerId, GridVector force) { forces[matchPlayerId] = force; }

private:
    PlayerMap<GridVector> forces;
};

class GridForceService : public core::IService {
public:
    explicit GridForceService(std::shared_ptr<GridForceModel> model) : model(std::move(model)) {}

    void SetForce(int matchPlayerId, GridVector force) const;
    void SetForceForAllPlayers(GridVector force) const;
    void InvertForceOfAllPlayers() const;
    // `angle` is counter-clockwise, in degrees. Each component of the result is -1, 0 or 1.
    void RotateForce(int matchPlayerId, float angle) const;
    void RotateForceOfAllPlayers(float angle) const;

private:
    const std::shared_ptr<GridForceModel> model;
};

}
