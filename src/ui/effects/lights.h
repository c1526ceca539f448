#pragma once

#include "engine/component.h"

namespace quintara::ui {

// A light is a graphic whose alpha is the intensity. The changes are per frame, not per second.
class ALight : public engine::Component, public engine::IPerFrame {
protected:
    void SetIntensity(float value);
    float intensity = 0;
};

// Fades out slowly.
class light : public ALight {
public:
    static void Describe(engine::Description<light>& d);
    void OnFrame() override { SetIntensity(intensity - intensity / 30); }

protected:
    void OnStarted() override { SetIntensity(max_intensity); }

private:
    float max_intensity = 1;
};

// Fades in, flashes after a delay and fades out.
class light_delayed : public ALight {
public:
    static void Describe(engine::Description<light_delayed>& d);
    void OnFrame() override;

protected:
    void OnStarted() override { StartRoutine(Light_start()); }

private:
    engine::Routine Light_start();

    float delay = 0;  // seconds until the flash
    float max_intensity = 1;
    float reduction = 30;  // higher values fade more slowly
    bool state = false;    // the flash is over
};

}
