#pragma once

#include "engine/component.h"

namespace quintara::match {

class QuintaraPlayer;

// A view of one player.
class IPlayerView {
public:
    virtual ~IPlayerView() = default;
    virtual void SetPlayer(QuintaraPlayer* player) = 0;
};

// When it starts, passes a player to all `IPlayerView`s below it.
class APlayerComponent : public engine::Component {
public:
    static void Describe(engine::Description<APlayerComponent>& d) { d.Base<Component>(); }

protected:
    virtual QuintaraPlayer* GetPlayer() const = 0;
    void OnStarted() override;
};

class LocalPlayerComponent : public engine::WithoutFields<LocalPlayerComponent, APlayerComponent> {
protected:
    QuintaraPlayer* GetPlayer() const override;
};

class OpponentPlayerComponent : public engine::WithoutFields<OpponentPlayerComponent, APlayerComponent> {
protected:
    QuintaraPlayer* GetPlayer() const override;
};

}
