#pragma once

#include "engine/animation/animator.h"
#include "engine/scenes.h"
#include "ui/widgets/awidget.h"

namespace quintara::app {

class LogoWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<LogoWidget>& d);
    void OnShown() { ShownEvent(); }  // its animation may tell, too

    engine::CallbackList<> ShownEvent;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::Animator> animator;
};

// The first scene of the game: it shows the logo until the loading screen is there, but not too short.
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

// Shows one of several objects.
class RandomGameObjectActivator : public engine::Component {
public:
    static void Describe(engine::Description<RandomGameObjectActivator>& d);

protected:
    void OnStarted() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> random;
};

}
