#include "backend/shared/account_records.h"

namespace quintara::backend {

using engine::Description;

void BackendLoginRequestData::Describe(Description<BackendLoginRequestData>& d) {
    using D = BackendLoginRequestData;
    d.Field<&D::userId>("userId")
        .Field<&D::lanugage>("lanugage")
        .Field<&D::store>("store")
        .Field<&D::sessionId>("sessionId")
        .Field<&D::remoteConfig>("remoteConfig")
        .Field<&D::lastMatch>("lastMatch");
}

void BackendDynamicLocalisation::Describe(Description<BackendDynamicLocalisation>& d) {
    using D = BackendDynamicLocalisation;
    d.Field<&D::key>("key").Field<&D::version>("version").Field<&D::language>("language").Field<&D::text>("text");
}

void BackendUserModificationResult::Describe(Description<BackendUserModificationResult>& d) {
    d.Field<&BackendUserModificationResult::rewards>("rewards").Field<&BackendUserModificationResult::iapRewards>(
        "iapRewards");
}

void BackendUserMessage::Describe(Description<BackendUserMessage>& d) {
    using D = BackendUserMessage;
    d.Field<&D::messageId>("messageId")
        .Field<&D::messageType>("messageType")
        .Field<&D::receiveDate>("receiveDate")
        .Field<&D::read>("read")
        .Field<&D::customParams>("customParams");
}

void BackendMessages::Describe(Description<BackendMessages>& d) {
    d.Field<&BackendMessages::userMessages>("userMessages");
}

void BackendLoginResponse::Describe(Description<BackendLoginResponse>& d) {
    using D = BackendLoginResponse;
    d.Field<&D::user>("user")
        .Field<&D::clan>("clan")
        .Field<&D::eventList>("eventList")
        .Field<&D::clanList>("clanList")
        .Field<&D::userModificationResult>("userModificationResult")
        .Field<&D::dynamicLocalisations>("dynamicLocalisations")
        .Field<&D::clientConfigs>("clientConfigs")
        .Field<&D::messages>("messages")
        .Field<&D::recentMatches>("recentMatches")
        .Field<&D::popularMatches>("popularMatches")
        .Field<&D::friendMatches>("friendMatches");
}

void BackendCloudData::Describe(Description<BackendCloudData>& d) {
    using D = BackendCloudData;
    d.Field<&D::id>("id")
        .Field<&D::name>("name")
        .Field<&D::createdAt>("createdAt")
        .Field<&D::areaDefinitionId>("areaDefinitionId")
        .Field<&D::hardCurrency>("hardCurrency");
}

void BackendAccount::Describe(Description<BackendAccount>& d) {
    using D = BackendAccount;
    d.Field<&D::facebookEmail>("facebookEmail")
        .Field<&D::gameCenterId>("gameCenterId")
        .Field<&D::googleId>("googleId")
        .Field<&D::accountLevel>("accountLevel")
        .Field<&D::accountStatus>("accountStatus");
}

void BackendUserDeviceInfo::Describe(Description<BackendUserDeviceInfo>& d) {
    using D = BackendUserDeviceInfo;
    d.Field<&D::adjustId>("adjustId")
        .Field<&D::idfa>("idfa")
        .Field<&D::idfv>("idfv")
        .Field<&D::android_id>("android_id")
        .Field<&D::gps_adid>("gps_adid");
}

void BackendCheatData::Describe(Description<BackendCheatData>& d) {
    d.Field<&BackendCheatData::cheat>("cheat").Field<&BackendCheatData::parameters>("parameters");
}

void BackendErrorResponse::Describe(Description<BackendErrorResponse>& d) {
    d.Field<&BackendErrorResponse::errorCode>("errorCode");
}

}
