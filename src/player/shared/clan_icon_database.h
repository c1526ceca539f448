#pragma once

#include <vector>

#include "app/context/definition.h"
#include "engine/draw/picture.h"
#include "player/shared/clan_icon.h"
#include "player/shared/clan_region.h"

namespace quintara::backend {
struct BackendClanIconStorage;
}

namespace quintara::player {

// The two colours of a banner's cloth.
struct ColorGradientDefinition : app::ADefinition {
    static void Describe(engine::Description<ColorGradientDefinition>& d);

    engine::Color startColor, endColor{0, 0, 0};  // at the top, and at the bottom
};

// One picture of a banner: its cloth, the gem on it, or the icon on the gem. Only a cloth has a rim, a pattern
// and a preview for lists.
struct IconLayerDefinition : app::ADefinition {
    static void Describe(engine::Description<IconLayerDefinition>& d);

    engine::Sprite sprite, rim, pattern, preview;
};

// The parts that a clan may choose from.
struct ClanIconStorage {
    static void Describe(engine::Description<ClanIconStorage>& d);

    bool IsValidIcon(const ClanIcon& icon) const;
    ClanIcon GetRandomIcon() const;

    std::vector<const ColorGradientDefinition*> gradients;
    std::vector<const IconLayerDefinition*> emblems, icons, gems;
};

struct ClanIconDatabase : engine::Asset {
    static void Describe(engine::Description<ClanIconDatabase>& d);

    // The earned parts and those that all clans have.
    ClanIconStorage Collect(const backend::BackendClanIconStorage& earned) const;

    // Each returns the part with this id, or the first part if there is none.
    const ColorGradientDefinition& GetGradient(int id) const;
    const IconLayerDefinition& GetEmblem(int id) const;
    const IconLayerDefinition& GetGem(int id) const;
    const IconLayerDefinition& GetIcon(int id) const;

    ClanIconStorage defaultIconStorage;  // for all clans
    ClanIconStorage earnedIconStorage;   // only for clans to which the backend gives them
};

struct ClanRegionDatabase : engine::Asset {
    static void Describe(engine::Description<ClanRegionDatabase>& d);

    const ClanRegion& GetRegionByCode(std::string_view regionCode) const;  // `undefinedRegion` for an unknown code
    std::vector<const ClanRegion*> GetRegions(bool includeUndefined) const;

    ClanRegion undefinedRegion;      // in a search: any region
    ClanRegion internationalRegion;  // the default of a new clan
    std::vector<ClanRegion> regions;
};

}
