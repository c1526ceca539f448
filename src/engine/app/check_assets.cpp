/*
 * Finds faults in the data by using it: each file with a known ending goes to the loader of its
 * kind, and the message of what that throws becomes a fault, so one broken file does not keep the
 * others from being loaded. The rules add their own faults, and the sum is reduced to the original
 * ones.
 */
#include "engine/app/check_assets.h"

#include <algorithm>
#include <set>
#include <string_view>

#include "engine/animation/animator.h"
#include "engine/assets.h"
#include "engine/audio/audio_clip.h"
#include "engine/object_builder.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "engine/ui/sprites.h"

namespace quintara::engine {

namespace {

// Checks that every property and operation that the clips of an animator use exists.
void CheckAnimator(Animator& animator) {
    SceneObject& object = animator.Object();
    const auto answers = [&](const std::string& call) {
        return std::ranges::any_of(object.Components(), [&](const auto& component) {
            // Gives the start of the whole object, which can differ from the address of its
            // Component part when a class has several bases. An untyped pointer cannot be adjusted
            // later.
            void* self = dynamic_cast<void*>(component.get());
            return Classes::Of(*component).FindOperation(call, self) != nullptr;
        });
    };
    const auto check = [&](const AnimationClip& clip) {
        for (const auto& [path, curve] : clip.curves) {
            if (AnimatedProperty(object, path).Exists()) continue;
            throw DataError(Format("{0}: '{1}' has no '{2}'", animator.GetGraph()->Path(), object.name, path));
        }
        for (const ClipEvent& event : clip.events) {
            if (answers(event.call)) continue;
            throw DataError(
                Format("{0}: no component of '{1}' has a '{2}'", animator.GetGraph()->Path(), object.name, event.call));
        }
    };
    for (const AnimatorLayer& layer : animator.GetGraph()->layers) {
        for (const AnimatorState& state : layer.states) {
            if (state.clip) check(*state.clip);
        }
    }
}

void LoadJson(const std::string& file) {
    constexpr std::string_view scenes = "scenes/", ending = ".json";
    const std::string path = file.substr(0, file.size() - ending.size());
    const JsonDocument document(file, The<Assets>().ReadFile(file));
    // The content decides before the folder: a "type" makes it an asset, a "picture" a sprite.
    // What is left is a scene if it lies in scenes/, so "scenes/Menu.json" builds the scene
    // "Menu", and otherwise a template, whose animators are checked too.
    if (document.Root().Find("type")) {
        The<Assets>().LoadAny(path);
    } else if (document.Root().Find("picture")) {
        LoadSprite(path);
    } else if (path.starts_with(scenes)) {
        Scene scene(path.substr(scenes.size()), 0);
        ObjectBuilder::BuildScene(scene);
    } else {
        for (Animator* animator : The<Assets>().LoadTemplate(path).GetAllBelow<Animator>()) {
            if (animator->GetGraph()) CheckAnimator(*animator);
        }
    }
}

// The .svg row asks for the pixels too, so that a fault in making them also counts.
constexpr struct {
    std::string_view ending;
    void (*load)(const std::string& file);
} kinds[] = {{".json", LoadJson},
             {".svg", [](const std::string& file) { LoadPicture(file)->Pixels(); }},
             {".png", [](const std::string& file) { LoadPicture(file); }},
             {".jpg", [](const std::string& file) { LoadPicture(file); }},
             {".wav", [](const std::string& file) { ReadSound(file); }}};

}

std::vector<std::string> CheckAssets(std::initializer_list<AssetRule> rules) {
    std::vector<std::string> faults;
    const auto attempt = [&](const auto& step) {
        try {
            step();
        } catch (const std::exception& error) {
            faults.emplace_back(error.what());
        }
    };
    for (const auto& [ending, load] : kinds) {
        for (const std::string& file : The<Assets>().List(ending)) attempt([&, load = load] { load(file); });
    }
    for (const AssetRule rule : rules) {
        attempt([&] { std::ranges::copy(rule(), std::back_inserter(faults)); });
    }
    // A file that refers to a broken one fails with the same message at its end, and so does a rule that loads it. Only
    // the original fault is reported.
    const auto all = faults;
    std::set<std::string> seen;
    // Compares with the untouched copy, because erase_if moves the elements of `faults` while it
    // runs. Of "A.json: no bone X" and "no bone X" the second is kept, and of equal messages the
    // first.
    std::erase_if(faults, [&](const std::string& fault) {
        return !seen.insert(fault).second ||
               std::ranges::any_of(all, [&](const auto& other) { return fault != other && fault.ends_with(other); });
    });
    return faults;
}

}
