#pragma once

#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::match {

class QuintaraPlayer;

// Chooses the arena of a match, which only affects its look and sound. The path is that of an `ArenaDefinition`.
class AArenaProviderDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<AArenaProviderDefinition>& d) { d.Base<Asset>(); }
    virtual app::AssetReference GetArenaAssetPath() const = 0;
};

class FixedArenaProvider : public AArenaProviderDefinition {
public:
    static void Describe(engine::Description<FixedArenaProvider>& d);
    FixedArenaProvider() = default;
    explicit FixedArenaProvider(app::AssetReference reference) : reference(std::move(reference)) {}
    app::AssetReference GetArenaAssetPath() const override { return reference; }

private:
    app::AssetReference reference;
};

// The following providers choose randomly, but with the same result on all devices of a match and in its replays.
class BaseRandomizedArenaProvider : public AArenaProviderDefinition {
public:
    static void Describe(engine::Description<BaseRandomizedArenaProvider>& d) { d.Base<AArenaProviderDefinition>(); }
    app::AssetReference GetArenaAssetPath() const override;

protected:
    // Called with the player who has the highest seed.
    virtual std::vector<app::AssetReference> GetArenas(const QuintaraPlayer& player) const = 0;
};

class DefinedAreaArenaProvider : public BaseRandomizedArenaProvider {
public:
    static void Describe(engine::Description<DefinedAreaArenaProvider>& d);
    DefinedAreaArenaProvider() = default;
    explicit DefinedAreaArenaProvider(const player::AreaDefinition* area) : area(area) {}

protected:
    std::vector<app::AssetReference> GetArenas(const QuintaraPlayer& player) const override;

private:
    const player::AreaDefinition* area = nullptr;
};

}
