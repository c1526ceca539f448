#pragma once

#include <memory>
#include <string>

#include "meta/widgets/async_hero_anchor.h"

namespace quintara::meta {

// Gives the hero of an anchor its own copy of a material. An animator can change one parameter of this copy:
//
//     "curves": {"Hero:AnimateableUICharacter.materialParameterValue": [[0, 0], [0.5, 1]]}
//
// The parameters of a material are "Brightness", from black at 0 to its colour at 1, and "Alpha".
class AnimateableUICharacter : public engine::Component {
public:
    static void Describe(engine::Description<AnimateableUICharacter>& d);
    void OnFieldsSet() override;

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void UpdateMaterial();

    engine::Ref<AsyncHeroAnchor> heroAnchor;
    const engine::Material* material = nullptr;
    std::string materialParameterName;
    float materialParameterValue = 0;

    std::shared_ptr<engine::Material> materialInstance;
    bool animateMaterial = false;
};

}
