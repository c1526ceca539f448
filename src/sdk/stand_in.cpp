#include "sdk/stand_in.h"

#include <openssl/rand.h>

#include <vector>

#include "engine/main_thread.h"
#include "engine/text.h"
#include "engine/world.h"

namespace quintara::sdk {

void StandIn::Later(std::function<void()> answer) const {
    engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), std::move(answer)));
}

std::string Translate(const std::string& key) {
    const auto& translate = engine::The<Translator>().translate;
    return translate ? translate(key) : key;
}

std::string RandomHex(int bytes) {
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), bytes) != 1) throw engine::Error("The device has no random numbers");
    std::string text;
    for (const int byte : random) text += engine::Format("{0:x2}", byte);
    return text;
}

}
