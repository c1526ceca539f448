#pragma once

#include "engine/animation/animator.h"
#include "engine/scenes.h"
#include "ui/widgets/awidget.h"

namespace quintara::startup {

class LogoWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<LogoWidget>& d);
    void OnShown() { ShownEvent(); }  // can also be called by an event of the animation

    engine::CallbackList<> ShownEvent;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::Animator> animator;
};

// Controls the first scene of the game. It shows the logo until the loading screen is loaded, but for at least
// `minimalDuration`.
class SplashscreenController : public engine::Component {
public:
    static void Describe(engine::Description<SplashscreenController>& d);

protected:
    void OnCreated() override;

private:
    void OnLogoShown();
    void OnLoadingCompleted();
    engine::Routine AllowActivation();

    engine::Ref<LogoWidget> logoWidget;
    float minimalDuration = 2;  // in seconds
    std::shared_ptr<engine::SceneOperation> loadingOperation;
};

// Activates one of several objects at random.
class RandomGameObjectActivator : public engine::Component {
public:
    static void Describe(engine::Description<RandomGameObjectActivator>& d);

protected:
    void OnStarted() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> random;
};

}
