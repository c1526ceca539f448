/*
 * Ties the members of the clan records to the names that stand for them in the described format. A
 * member goes in as a template argument and its name as separate text, so the compiler checks the
 * first but not the second. The records nest through their member types: a clan holds members and
 * icons, and a member holds a score and perhaps a spell point request.
 */
#include "backend/shared/clan_records.h"

namespace quintara::backend {

using engine::Description;

void BackendClanIcon::Describe(Description<BackendClanIcon>& d) {
    using D = BackendClanIcon;
    // Renaming a C++ member leaves the format as it is; changing a quoted name changes the format.
    d.Field<&D::emblemId>("emblemId")
        .Field<&D::gemId>("gemId")
        .Field<&D::iconId>("iconId")
        .Field<&D::gradientId>("gradientId");
}

void BackendClanIconStorage::Describe(Description<BackendClanIconStorage>& d) {
    using D = BackendClanIconStorage;
    d.Field<&D::gradients>("gradients").Field<&D::emblems>("emblems").Field<&D::icons>("icons").Field<&D::gems>("gems");
}

void BackendSpellPointRequest::Describe(Description<BackendSpellPointRequest>& d) {
    using D = BackendSpellPointRequest;
    d.Field<&D::heroId>("heroId")
        .Field<&D::spellSlotId>("spellSlotId")
        .Field<&D::requestedSpellPoints>("requestedSpellPoints")
        .Field<&D::receivedSpellPoints>("receivedSpellPoints")
        .Field<&D::timeLeft>("timeLeft")
        .Field<&D::creationDate>("creationDate");
}

void BackendSpellSharingData::Describe(Description<BackendSpellSharingData>& d) {
    using D = BackendSpellSharingData;
    d.Field<&D::requestCooldown>("requestCooldown")
        .Field<&D::sharingResetCooldown>("sharingResetCooldown")
        .Field<&D::receivedIncome>("receivedIncome");
}

void BackendClanMember::Describe(Description<BackendClanMember>& d) {
    using D = BackendClanMember;
    // scoreObject brings its own tag, so a member carries two, and nothing here keeps them equal.
    d.Field<&D::tag>("tag")
        .Field<&D::scoreObject>("scoreObject")
        .Field<&D::level>("level")
        .Field<&D::spellPointRequest>("spellPointRequest");
}

void BackendClan::Describe(Description<BackendClan>& d) {
    using D = BackendClan;
    // memberCount is a field of its own and is not worked out from memberList, so filling one does
    // not fill the other.
    d.Field<&D::tag>("tag")
        .Field<&D::token>("token")
        .Field<&D::clanDisplayName>("clanDisplayName")
        .Field<&D::description>("description")
        .Field<&D::createdAtTimestamp>("createdAtTimestamp")
        .Field<&D::clanStatus>("clanStatus")
        .Field<&D::clanRegion>("clanRegion")
        .Field<&D::requiredScore>("requiredScore")
        .Field<&D::icon>("icon")
        .Field<&D::score>("score")
        .Field<&D::memberList>("memberList")
        .Field<&D::memberCount>("memberCount")
        .Field<&D::maxMemberCount>("maxMemberCount")
        .Field<&D::memberVersion>("memberVersion")
        .Field<&D::iconStorage>("iconStorage");
}

void BackendClanModifyData::Describe(Description<BackendClanModifyData>& d) {
    using D = BackendClanModifyData;
    // Status and region have shorter names here than in BackendClan, which uses clanStatus and
    // clanRegion.
    d.Field<&D::status>("status")
        .Field<&D::icon>("icon")
        .Field<&D::description>("description")
        .Field<&D::region>("region")
        .Field<&D::requiredScore>("requiredScore");
}

void BackendClanFilter::Describe(Description<BackendClanFilter>& d) {
    using D = BackendClanFilter;
    // The three bounds are text members, so a number such as 500 goes in as "500"; joinable is a
    // real bool.
    d.Field<&D::name>("name")
        .Field<&D::region>("region")
        .Field<&D::minScore>("minScore")
        .Field<&D::minMember>("minMember")
        .Field<&D::maxMember>("maxMember")
        .Field<&D::joinable>("joinable");
}

void BackendJoinClanData::Describe(Description<BackendJoinClanData>& d) {
    // The tag is called clanTag here but tag in BackendClan.
    d.Field<&BackendJoinClanData::clanTag>("clanTag").Field<&BackendJoinClanData::token>("token");
}

void BackendPlayerClanInfo::Describe(Description<BackendPlayerClanInfo>& d) {
    using D = BackendPlayerClanInfo;
    d.Field<&D::name>("name").Field<&D::memberLevel>("memberLevel").Field<&D::icon>("icon");
}

}
