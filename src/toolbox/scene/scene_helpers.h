#pragma once

#include <algorithm>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/math.h"
#include "engine/scenes.h"

namespace quintara::toolbox {

// Makes its object's transform known by name, for as long as it exists:
//
//     core::NamedSingletonRegistry<engine::Ref<engine::Transform>>::Get("HeroStage")
class NamedTransform : public engine::Component {
public:
    static void Describe(engine::Description<NamedTransform>& d);
    const std::string& InstanceName() const { return instanceName; }

protected:
    void OnCreated() override;

private:
    std::string instanceName;
};

// Loads a scene when an authored event, of a button or an animation, calls "LoadScene".
class SceneLoader : public engine::Component {
public:
    static void Describe(engine::Description<SceneLoader>& d);
    void LoadScene();

private:
    std::string sceneName;
    engine::ESceneMode sceneMode = engine::ESceneMode::Single;
};

void DestroyChildren(engine::SceneObject& object);
void SetLayerRecursively(engine::SceneObject& root, const std::string& layer);
std::string ToHexString(engine::Color color);  // "#FF7F00", without alpha

template<class T> bool IsIndexInRange(const std::vector<T>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size());
}
template<class T> T GetSafe(const std::vector<T>& list, int index) {  // T's default outside of the list
    return IsIndexInRange(list, index) ? list[index] : T();
}
template<class T> bool AddIfNotIncluded(std::vector<T>& list, const std::type_identity_t<T>& element) {
    if (std::ranges::find(list, element) != list.end()) return false;
    list.push_back(element);
    return true;
}

}
