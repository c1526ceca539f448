#pragma once

#include <string>
#include <string_view>

#include "engine/description.h"

namespace quintara::sdk {

// The stand-in store's proof that something was bought. The server checks it with the key that it shares with its
// games.
struct Receipt {
    static void Describe(engine::Description<Receipt>& d);

    std::string Signature(std::string_view key) const;  // what `signature` must be

    std::string productId, transactionId;
    std::string signature;
};

}
