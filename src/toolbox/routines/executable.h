#pragma once

#include "engine/assets.h"
#include "engine/component.h"

namespace quintara::toolbox {

// An authored action. Whoever runs it need not know what it does.
class IExecutable {
public:
    virtual ~IExecutable() = default;
    virtual void Execute() = 0;
};

// An action on a scene object. Authored events run it by calling "Execute".
class AExecutableComponent : public engine::Component, public IExecutable {
public:
    static void Describe(engine::Description<AExecutableComponent>& d) {
        d.Base<Component>().Call<&AExecutableComponent::Execute>("Execute");
    }
};

// An action in a file of its own, to which several objects can refer.
class AExecutableDataAsset : public engine::Asset, public IExecutable {
public:
    static void Describe(engine::Description<AExecutableDataAsset>& d) { d.Base<Asset>(); }
};

}
