#pragma once

#include "engine/component.h"

namespace quintara::ui {

// A light is a graphic, and its intensity the graphic's alpha. What it changes by is counted per frame.
class ALight : public engine::Component, public engine::IPerFrame {
protected:
    void SetIntensity(float value);
    float intensity = 0;
};

// Goes out slowly.
class light : public ALight {
public:
    static void Describe(engine::Description<light>& d);
    void OnFrame() override { SetIntensity(intensity - intensity / 30); }

protected:
    void OnStarted() override { SetIntensity(max_intensity); }

private:
    float max_intensity = 1;
};

// Grows, flashes and goes out.
class light_delayed : public ALight {
public:
    static void Describe(engine::Description<light_delayed>& d);
    void OnFrame() override;

protected:
    void OnStarted() override { StartRoutine(Light_start()); }

private:
    engine::Routine Light_start();

    float delay = 0;  // until the flash, in seconds
    float max_intensity = 1;
    float reduction = 30;  // the higher, the slower
    bool state = false;    // it has flashed
};

}
