/*
 * Holds the state of the current scene load in a model that LoadSceneCommand writes and other code
 * can read through ISceneModel.
 */
#pragma once

#include <memory>

#include "app/scenes/game_scenes.h"
#include "core/messaging/command.h"

namespace quintara::startup {

class SceneModel : public app::ISceneModel {
public:
    bool IsLoadingScene() const override { return isLoadingScene; }
    // An immediate load stores no operation, so this returns 0 even while IsLoadingScene is true.
    float LoadingProgess() const override { return loadingOperation ? loadingOperation->Progress() : 0; }
    // The model keeps the ownership. The pointer can be null, and Finish drops the model's
    // reference, so callers should not store it.
    engine::SceneOperation* LoadingOperation() const override { return loadingOperation.get(); }

    bool isLoadingScene = false;
    std::shared_ptr<engine::SceneOperation> loadingOperation;  // only set for an asynchronous load
};

class LoadSceneCommand : public core::ICommand<app::LoadSceneVO> {
public:
    explicit LoadSceneCommand(std::shared_ptr<SceneModel> model) : model(std::move(model)) {}
    void Execute(const app::LoadSceneVO& vo) override;

private:
    void LoadBehindCurtain(const app::Scenes::SceneEntry& scene);
    void LoadDirectly(const app::LoadSceneVO& vo);
    void OnSceneLoaded(const std::string& name);
    void Finish();

    std::shared_ptr<SceneModel> model;
};

}
