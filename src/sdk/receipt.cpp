/*
 * Lists a receipt's serialized fields and computes its signature from the two ids.
 */
#include "sdk/receipt.h"

#include "engine/secrets.h"

namespace quintara::sdk {

void Receipt::Describe(engine::Description<Receipt>& d) {
    d.Field<&Receipt::productId>("productId")
        .Field<&Receipt::transactionId>("transactionId")
        .Field<&Receipt::signature>("signature");
}

std::string Receipt::Signature(std::string_view key) const {
    // The line break marks where one id ends, so "ab" with "c" and "a" with "bc" are signed as
    // different texts.
    return engine::HmacSha256Hex(key, transactionId + '\n' + productId);
}

}
