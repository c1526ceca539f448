#pragma once

#include <vector>

#include "app/services/timer_service.h"
#include "engine/callback_list.h"
#include "engine/math.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

struct MinMax {
    static void Describe(engine::Description<MinMax>& d);
    float min = 0, max = 0;
};

// A decoration in a moving panel. It is flung up when the panel moves down, falls back, bounces and comes to rest.
// It must be authored at height 0, which is the floor. Velocities are in units per update.
class InertWidget : public ui::AWidget {
public:
    static constexpr float FloatRound = 0.01f;  // smaller forces and velocities count as 0

    static void Describe(engine::Description<InertWidget>& d);

    void UpdatePosition(float deltaTime, MinMax distance, float externalForce, float gravityMagnitude);
    void ResetPosition();
    void SetRotation(float degrees);

protected:
    void InitializeWidget() override;

private:
    struct Bouncer {
        static void Describe(engine::Description<Bouncer>& d);
        float Bounce(float velocity);  // returns the velocity after the bounce

        int maxBounces = 3;
        float bounciness = 0.65f;
        MinMax rotationRange{-2, 2};  // in degrees
        int currentBounces = 0;
        float currentRotation = 0;
    };

    void Move(float height, float velocity);

    float drag = 0.5f;
    float snapDistance = 1;
    Bouncer bouncer;

    float internalVelocity = 0;
    engine::Vector2 origin;
    MinMax snapLimits;
};

// Stands on a moving panel and passes its vertical movement on to the InertWidgets below it.
class InertWidgetManager : public ui::AWidget {
public:
    static constexpr int UpdatesPerSecond = 20;
    static constexpr float UpdateFrequency = 1.0f / UpdatesPerSecond;

    static void Describe(engine::Description<InertWidgetManager>& d);

    void SetActive(bool value);  // an inactive manager keeps its widgets at rest
    void ResetPositions();
    void ValidateWidgets(bool forceReset);

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    // One timer for all managers. It runs while there is at least one.
    class UpdateRegister : public engine::Living {
    public:
        void AddListener(engine::Callback<float> listener);
        void RemoveListener(const engine::Callback<float>& listener);

    private:
        void Update();

        engine::CallbackList<float> updateList;
        app::TimerHandle handle;
        double lastUpdateTime = 0;
    };

    void Update(float deltaTime);

    float minForce = 0.2f;
    float inputMultiplier = 20;
    MinMax maxDistance{0, 100};
    float gravity = 10;
    std::vector<engine::Ref<InertWidget>> widgets;

    float lastHeight = 0;  // in world coordinates
    bool isActive = true;
};

}
