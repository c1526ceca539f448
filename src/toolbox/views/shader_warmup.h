#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/callback.h"
#include "engine/draw/picture.h"
#include "engine/ui/label.h"

namespace quintara::toolbox {

// Pictures that would take time when they are first shown. There are no shaders here, but SVG files must be rasterized.
class ShaderVariantCollection : public engine::Asset {
public:
    static void Describe(engine::Description<ShaderVariantCollection>& d);

    const std::string& Name() const { return name; }
    bool IsWarmedUp() const { return isWarmedUp; }
    void WarmUp();  // loads the pictures and keeps them

private:
    std::string name;
    std::string folder;  // the folder of the pictures
    std::vector<std::shared_ptr<const engine::Picture>> pictures;
    bool isWarmedUp = false;
};

class ShaderVariantCollectionsAsset : public engine::Asset {
public:
    static void Describe(engine::Description<ShaderVariantCollectionsAsset>& d);

    const std::vector<ShaderVariantCollection*>& Collections() const { return collections; }

    // Warms up one collection per frame, and calls `updateListener` with the finished fraction.
    engine::Routine PrewarmCollectionRoutine(engine::Callback<> finishedListener,
                                             engine::Callback<float> updateListener = {}) const;

private:
    std::vector<ShaderVariantCollection*> collections;
};

// Warms up one collection per frame and then shows which ones took longest.
class ShaderWarmupProfiler : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ShaderWarmupProfiler>& d);

    void StartProfiling();
    void OnFrame() override;

protected:
    void OnStarted() override;

private:
    struct Profile {
        std::string name;
        float milliseconds = 0;
    };

    void Finish();

    const ShaderVariantCollectionsAsset* data = nullptr;
    engine::Ref<engine::Label> outputText;
    std::vector<Profile> profiles;  // of each collection
    std::size_t currentIndex = 0;
    bool profiling = false;
};

}
