/*
 * Turns the ids of banner parts into definitions and region codes into regions. Collect merges the
 * default parts with those that a clan has earned, and the resulting storage can then check an
 * icon or draw a random one. The single-part getters search both storages whatever a clan has
 * earned, so a banner can be shown without knowing its owner's parts.
 */
#include "player/shared/clan_icon_database.h"

#include <algorithm>

#include "app/context/find_by_id.h"
#include "backend/shared/clan_records.h"
#include "engine/random.h"
#include "engine/ui/sprites.h"
#include "engine/world.h"

namespace quintara::player {

void ColorGradientDefinition::Describe(engine::Description<ColorGradientDefinition>& d) {
    d.Base<ADefinition>().Fields<&ColorGradientDefinition::startColor, &ColorGradientDefinition::endColor>();
}

void IconLayerDefinition::Describe(engine::Description<IconLayerDefinition>& d) {
    using D = IconLayerDefinition;
    d.Base<ADefinition>().Fields<&D::sprite, &D::rim, &D::pattern, &D::preview>();
}

void ClanIconStorage::Describe(engine::Description<ClanIconStorage>& d) {
    using D = ClanIconStorage;
    d.Fields<&D::gradients, &D::emblems, &D::icons, &D::gems>();
}

void ClanIconDatabase::Describe(engine::Description<ClanIconDatabase>& d) {
    using D = ClanIconDatabase;
    d.Base<Asset>().Fields<&D::defaultIconStorage>().OptionalFields<&D::earnedIconStorage>();
}

// All four ids must be in this storage's own lists. Call it on the result of Collect to accept a
// clan's earned parts too.
bool ClanIconStorage::IsValidIcon(const ClanIcon& icon) const {
    return app::FindById(gradients, icon.gradientId) && app::FindById(emblems, icon.emblemId) &&
           app::FindById(icons, icon.iconId) && app::FindById(gems, icon.gemId);
}

ClanIcon ClanIconStorage::GetRandomIcon() const {
    const auto draw = [](const auto& parts) {
        // size() is one past the last index, so this relies on Int leaving out its upper bound. An
        // index outside the list makes at() throw.
        return parts.at(engine::The<engine::Random>().Int(0, static_cast<int>(parts.size())))->Id();
    };
    return {.emblemId = draw(emblems), .gemId = draw(gems), .iconId = draw(icons), .gradientId = draw(gradients)};
}

template<class T> static void AddParts(std::vector<const T*>& parts, const std::vector<const T*>& earnable,
                                       const std::vector<int>& earned) {
    for (const int id : earned) {
        const T* const part = app::FindById(earnable, id);
        // Skips ids without a definition and parts that are already listed. The check sees the
        // growing list, so earned ids {7, 7} add part 7 once.
        if (part && !app::FindById(parts, id)) parts.push_back(part);
    }
}

ClanIconStorage ClanIconDatabase::Collect(const backend::BackendClanIconStorage& earned) const {
    // Works on a copy, so one clan's earned parts don't end up in the shared defaults. Only the
    // pointers are copied, not the definitions.
    ClanIconStorage parts = defaultIconStorage;
    AddParts(parts.gradients, earnedIconStorage.gradients, earned.gradients);
    AddParts(parts.emblems, earnedIconStorage.emblems, earned.emblems);
    AddParts(parts.icons, earnedIconStorage.icons, earned.icons);
    AddParts(parts.gems, earnedIconStorage.gems, earned.gems);
    return parts;
}

// The member pointer picks the same list in both storages, with the defaults searched first. An
// unknown id falls back to the first default part, so each default list needs an entry, or at(0)
// throws.
template<class T>
static const T& FindPart(const ClanIconDatabase& database, std::vector<const T*> ClanIconStorage::*kind, int id) {
    const T* part = app::FindById(database.defaultIconStorage.*kind, id);
    if (!part) part = app::FindById(database.earnedIconStorage.*kind, id);
    return part ? *part : *(database.defaultIconStorage.*kind).at(0);
}

const ColorGradientDefinition& ClanIconDatabase::GetGradient(int id) const {
    return FindPart(*this, &ClanIconStorage::gradients, id);
}
const IconLayerDefinition& ClanIconDatabase::GetEmblem(int id) const {
    return FindPart(*this, &ClanIconStorage::emblems, id);
}
const IconLayerDefinition& ClanIconDatabase::GetGem(int id) const {
    return FindPart(*this, &ClanIconStorage::gems, id);
}
const IconLayerDefinition& ClanIconDatabase::GetIcon(int id) const {
    return FindPart(*this, &ClanIconStorage::icons, id);
}

void ClanRegionDatabase::Describe(engine::Description<ClanRegionDatabase>& d) {
    using D = ClanRegionDatabase;
    d.Base<Asset>().Fields<&D::undefinedRegion, &D::internationalRegion, &D::regions>();
}

const ClanRegion& ClanRegionDatabase::GetRegionByCode(std::string_view regionCode) const {
    // The list is temporary, but its pointers lead to members of this database, so the returned
    // reference stays valid. If codes repeat, the first in the order of GetRegions wins.
    const auto all = GetRegions(true);
    const auto found = std::ranges::find(all, regionCode, &ClanRegion::regionCode);
    return found == all.end() ? undefinedRegion : **found;
}

// Returns addresses instead of copies because regions are compared by address. Changing `regions`
// later can leave these pointers dangling.
std::vector<const ClanRegion*> ClanRegionDatabase::GetRegions(bool includeUndefined) const {
    std::vector<const ClanRegion*> all;
    if (includeUndefined) all.push_back(&undefinedRegion);
    all.push_back(&internationalRegion);
    for (const ClanRegion& region : regions) all.push_back(&region);
    return all;
}

}
