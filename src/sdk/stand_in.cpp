#include "sdk/stand_in.h"

#include "engine/main_thread.h"
#include "engine/world.h"

namespace quintara::sdk {

void StandIn::Later(std::function<void()> answer) const {
    engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), std::move(answer)));
}

std::string Translate(const std::string& key) {
    const auto& translate = engine::The<Translator>().translate;
    return translate ? translate(key) : key;
}

}
