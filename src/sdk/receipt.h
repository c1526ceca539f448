#pragma once

#include <string>
#include <string_view>

#include "engine/description.h"

namespace quintara::sdk {

// Proves a purchase in the stand-in store. The server checks the signature with a key that it shares with the game.
struct Receipt {
    static void Describe(engine::Description<Receipt>& d);

    std::string Signature(std::string_view key) const;  // the value that `signature` must have

    std::string productId, transactionId;
    std::string signature;
};

}
