#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::ui {

// Gives the mesh beside it a place in the order, by the name of its layer.
class ChangeSortingLayer : public engine::Component {
public:
    static void Describe(engine::Description<ChangeSortingLayer>& d);

protected:
    void OnCreated() override;

private:
    std::string sortingLayerName = "Default";
    int sortingOrder = 0;
};

}
