#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::ui {

// Sets the sorting layer and order of the mesh on its object.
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
