/*
 * Holds the state of scene loading, which LoadSceneCommand writes directly and others read through
 * ISceneModel. All commands need the same SceneModel, since its flag is what stops a second load.
 */
#pragma once

#include <memory>

#include "app/scenes/scenes.h"
#include "core/messaging/command.h"

namespace quintara::app {

class SceneModel : public ISceneModel {
public:
    bool IsLoadingScene() const override { return isLoadingScene; }
    float LoadingProgess() const override { return loadingOperation ? loadingOperation->Progress() : 0; }
    // Not owned by the caller: Finish drops the model's reference, so fetch the pointer anew for
    // each use.
    engine::SceneOperation* LoadingOperation() const override { return loadingOperation.get(); }

    bool isLoadingScene = false;
    std::shared_ptr<engine::SceneOperation> loadingOperation;  // only set for an asynchronous load
};

class LoadSceneCommand : public core::ICommand<LoadSceneVO> {
public:
    explicit LoadSceneCommand(std::shared_ptr<SceneModel> model) : model(std::move(model)) {}
    void Execute(const LoadSceneVO& vo) override;

private:
    void LoadBehindCurtain(const Scenes::SceneEntry& scene);
    void LoadDirectly(const LoadSceneVO& vo);
    void OnSceneLoaded(const std::string& name);
    void Finish();

    std::shared_ptr<SceneModel> model;
};

}
