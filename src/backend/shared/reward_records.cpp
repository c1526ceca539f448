/*
 * Lists the members of the reward, payment and offer records with the text names that describe
 * them. BackendRewardResult is the centre: match rewards and payment results take it in as a
 * nested record, so a field added to it becomes part of their described form as well. The texts
 * are independent of the C++ identifiers, and changing one changes what the other side of an
 * exchange has to read.
 */
#include "backend/shared/reward_records.h"

namespace quintara::backend {

using engine::Description;

void BackendSpellSlotReward::Describe(Description<BackendSpellSlotReward>& d) {
    using D = BackendSpellSlotReward;
    d.Field<&D::heroDefinitionId>("heroDefinitionId")
        .Field<&D::spellSlotDefinitionId>("spellSlotDefinitionId")
        .Field<&D::spellPoints>("spellPoints")
        .Field<&D::convertible>("convertible");
}

void BackendSkinFragmentReward::Describe(Description<BackendSkinFragmentReward>& d) {
    using D = BackendSkinFragmentReward;
    // heroId is a number here, though BackendBuySkinFragmentRequest has a text under the same
    // member name.
    d.Field<&D::heroId>("heroId").Field<&D::skinId>("skinId").Field<&D::amount>("amount");
}

void BackendRewardResult::Describe(Description<BackendRewardResult>& d) {
    using D = BackendRewardResult;
    // user is an optional member, so a reward without a user state is valid, while the amounts are
    // plain members that start at 0.
    d.Field<&D::definitionId>("definitionId")
        .Field<&D::user>("user")
        .Field<&D::wasExtendedMatchReward>("wasExtendedMatchReward")
        .Field<&D::hardCurrency>("hardCurrency")
        .Field<&D::softCurrency>("softCurrency")
        .Field<&D::credits>("credits")
        .Field<&D::unlockTokens>("unlockTokens")
        .Field<&D::stagePoints>("stagePoints")
        .Field<&D::eventPassDuration>("eventPassDuration")
        .Field<&D::heroDefinitionIdToRunesList>("heroDefinitionIdToRunesList")
        .Field<&D::spellSlotRewardsList>("spellSlotRewardsList")
        .Field<&D::mapSlotIdToMapRewardDefinitionIdList>("mapSlotIdToMapRewardDefinitionIdList")
        .Field<&D::heroDefinitionIdToKeyAmount>("heroDefinitionIdToKeyAmount")
        .Field<&D::skinFragments>("skinFragments")
        .Field<&D::emotes>("emotes");
}

void BackendMatchReward::Describe(Description<BackendMatchReward>& d) {
    using D = BackendMatchReward;
    // rewards and opponentReward are whole BackendRewardResult records, so names such as
    // softCurrency occur twice and the outer name tells them apart.
    d.Field<&D::rewards>("rewards")
        .Field<&D::consumedTeamBonus>("consumedTeamBonus")
        .Field<&D::newHighestRankReached>("newHighestRankReached")
        .Field<&D::opponentReward>("opponentReward")
        .Field<&D::opponentRewardDefinitionId>("opponentRewardDefinitionId")
        .Field<&D::consumedKey>("consumedKey");
}

void BackendKeyAmountPair::Describe(Description<BackendKeyAmountPair>& d) {
    d.Field<&BackendKeyAmountPair::key>("key").Field<&BackendKeyAmountPair::amount>("amount");
}

void BackendIAPData::Describe(Description<BackendIAPData>& d) {
    using D = BackendIAPData;
    d.Field<&D::store>("store")
        .Field<&D::currencyCode>("currencyCode")
        .Field<&D::currencyAmount>("currencyAmount")
        .Field<&D::payload>("payload")
        .Field<&D::promotionId>("promotionId");
}

void BackendIAPResult::Describe(Description<BackendIAPResult>& d) {
    using D = BackendIAPResult;
    // isTestPayment is described here for one result and again in BackendIAPResponse for the whole
    // answer; they are separate members, and nothing here keeps them equal.
    d.Field<&D::productId>("productId")
        .Field<&D::transactionId>("transactionId")
        .Field<&D::trackingPrice>("trackingPrice")
        .Field<&D::reward>("reward")
        .Field<&D::isTestPayment>("isTestPayment")
        .Field<&D::error>("error");
}

void BackendIAPResponse::Describe(Description<BackendIAPResponse>& d) {
    d.Field<&BackendIAPResponse::isTestPayment>("isTestPayment").Field<&BackendIAPResponse::resultList>("resultList");
}

void BackendIAPReward::Describe(Description<BackendIAPReward>& d) {
    d.Field<&BackendIAPReward::definitionId>("definitionId").Field<&BackendIAPReward::reward>("reward");
}

void BackendReplaceOfferData::Describe(Description<BackendReplaceOfferData>& d) {
    // shopitemid is in lower case, unlike the camel case of names such as productId; a change of
    // case makes it another name.
    d.Field<&BackendReplaceOfferData::shopitemid>("shopitemid").Field<&BackendReplaceOfferData::replaces>("replaces");
}

}
