#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "match/engine/loading.h"

namespace quintara::match {

enum class ELoadingResults { Finished, Failed, Aborted };

// Runs loading steps, one after the other.
class Loader : public engine::Component {
public:
    static void Describe(engine::Description<Loader>& d) { d.Base<Component>(); }

    engine::Callback<float> OnLoadingProgressUpdated;  // 0 to 1
    engine::Callback<ELoadingResults> OnLoadingFinished;

    // These two do nothing but log an error while it is loading.
    void SetLoadingSteps(std::vector<LoadingStep> steps);
    void AddLoadingStep(LoadingStep step);

    void Load();
    void Abort();

    bool IsLoading() const { return isLoading; }
    float LoadingProgress() const { return loadingProgress; }

private:
    bool IsIdle(std::string_view request) const;
    engine::Routine RunSteps();
    void ReportProgress(float progress);
    void FinishLoading(ELoadingResults result);

    std::vector<LoadingStep> loadingSteps;
    bool isLoading = false;
    float loadingProgress = 0;
};

}
