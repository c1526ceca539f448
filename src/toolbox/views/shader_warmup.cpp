/*
 * Loads SVG pictures before they are needed, one collection after the other, so that the work is
 * spread over frames. Both PrewarmCollectionRoutine and ShaderWarmupProfiler walk the list of an
 * asset and call WarmUp; the first reports progress to listeners, the second measures each call
 * and shows a ranking. A collection loads only on its first WarmUp, whoever calls it, so the
 * profiler measures next to nothing for one that was warmed up earlier.
 */
#include "toolbox/views/shader_warmup.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/ui/sprites.h"

namespace quintara::toolbox {

void ShaderVariantCollection::Describe(engine::Description<ShaderVariantCollection>& d) {
    d.Base<Asset>().Fields<&ShaderVariantCollection::name, &ShaderVariantCollection::folder>();
}

void ShaderVariantCollection::WarmUp() {
    // The flag is set before anything is loaded, and a collection without a folder counts as
    // warmed up, too.
    if (std::exchange(isWarmedUp, true) || folder.empty()) return;
    for (const std::string& file : engine::The<engine::Assets>().List(".svg")) {
        // The slash keeps a folder "icons" from also matching "icons2/a.svg". Pictures in
        // subfolders do match.
        if (file.starts_with(folder + "/")) pictures.push_back(engine::LoadPicture(file));
    }
}

void ShaderVariantCollectionsAsset::Describe(engine::Description<ShaderVariantCollectionsAsset>& d) {
    d.Base<Asset>().Fields<&ShaderVariantCollectionsAsset::collections>();
}

engine::Routine ShaderVariantCollectionsAsset::PrewarmCollectionRoutine(engine::Callback<> finishedListener,
                                                                        engine::Callback<float> updateListener) const {
    const auto& clock = engine::The<engine::Clock>();
    const engine::DateTime startTime = clock.UtcNow();
    const int count = static_cast<int>(collections.size());
    int warmed = 0;
    core::Logger<ShaderVariantCollectionsAsset>().LogDebug("Starting Prewarm Routine for {0} Shaders!", count);
    for (int index = 0; index < count; ++index) {
        ShaderVariantCollection* const collection = collections[index];
        if (!collection) {
            core::Logger<ShaderVariantCollectionsAsset>().LogWarning("{0}/{1} Missing Shader", index, count);
        } else if (collection->IsWarmedUp()) {
            core::Logger<ShaderVariantCollectionsAsset>().LogDebug("{0}/{1} Already Prewarmed Shader: {2}", index,
                                                                   count, collection->Name());
        } else {
            core::Logger<ShaderVariantCollectionsAsset>().LogDebug("{0}/{1} Prewarming Shader: {2}", index, count,
                                                                   collection->Name());
            ++warmed;
            collection->WarmUp();
        }
        // Missing and already loaded collections also count as finished and take a frame. With 4
        // entries the listener gets 0.25, 0.5, 0.75 and 1.
        updateListener(static_cast<float>(index + 1) / static_cast<float>(count));
        co_await engine::NextFrame();
    }
    // This is the time on the clock, including the waits between frames, not just the time spent
    // loading.
    const engine::TimeSpan passed = clock.UtcNow() - startTime;
    core::Logger<ShaderVariantCollectionsAsset>().LogDebug(
        "Shader prewarming complete! Prewarmed {0} shader collections in {1}ms ({2:0.00}s)", warmed,
        static_cast<double>(passed.Ticks()) / 10'000, passed.TotalSeconds());
    // Repeats the last value of the loop, but for an empty list it is the only report.
    updateListener(1);
    finishedListener();
}

void ShaderWarmupProfiler::Describe(engine::Description<ShaderWarmupProfiler>& d) {
    using D = ShaderWarmupProfiler;
    d.Base<Component>().Fields<&D::data, &D::outputText>().Call<&D::StartProfiling>("StartProfiling");
}

// Prepares one empty profile per collection, so that both lists share their indices until Finish
// sorts them. A call during a run starts over from the first collection.
void ShaderWarmupProfiler::StartProfiling() {
    if (!data) return;
    profiles.assign(data->Collections().size(), {});
    outputText->SetText("Profiling...");
    currentIndex = 0;
    profiling = true;
    SetEnabled(true);
}

// Keeps OnFrame from running until profiling is requested. If StartProfiling came before this, the
// component must stay enabled.
void ShaderWarmupProfiler::OnStarted() {
    if (!profiling) SetEnabled(false);
}

void ShaderWarmupProfiler::OnFrame() {
    const auto& collections = data->Collections();
    // Skips missing collections without spending a frame on them; their profiles stay empty.
    for (; currentIndex < collections.size() && !collections[currentIndex]; ++currentIndex) {
        engine::Log::Message("Collection at index {0} is null, skipping collection", currentIndex);
    }
    // Reached in the frame after the last warm-up, or at once if the list is empty.
    if (currentIndex == collections.size()) return Finish();

    const auto& clock = engine::The<engine::Clock>();
    const double start = clock.SecondsSinceStart();
    collections[currentIndex]->WarmUp();
    const double milliseconds = (clock.SecondsSinceStart() - start) * 1000;
    // Rounds down to whole milliseconds: 3.9 becomes 3, and anything below 1 becomes 0. The total
    // in Finish adds up these rounded values.
    profiles[currentIndex] = {collections[currentIndex]->Name(), static_cast<float>(std::floor(milliseconds))};
    ++currentIndex;
}

void ShaderWarmupProfiler::Finish() {
    SetEnabled(false);
    profiling = false;
    // Slowest first; collections with equal times keep their order from the asset.
    std::ranges::stable_sort(profiles, std::ranges::greater(), &Profile::milliseconds);
    float total = 0;
    std::string ranking;
    for (std::size_t i = 0; i < profiles.size(); ++i) {
        const auto& [name, milliseconds] = profiles[i];
        total += milliseconds;
        ranking += engine::Format("{0}. ", i + 1);
        // Profiles that OnFrame skipped still have the empty name from StartProfiling.
        ranking += name.empty() ? "Missing" : engine::Format("{0} - {1}ms", name, milliseconds);
        ranking += "\n";
    }
    outputText->SetText(engine::Format("Shader Warmups - {0}ms\n", total) + ranking);
}

}
