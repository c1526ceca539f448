/*
 * Resolves asset references to files and runs the states that the handles share. A request passes
 * BeginLoading, which moves an idle handle to Loading; the derived handle then loads in a posted
 * call and reports to EndLoading. That either keeps the result, gives it back because of a release
 * in the meantime, or reports the failure. The free functions do the loading itself and turn data
 * errors into null or an empty sprite.
 */
#include "app/assets/flow_handle.h"

#include <filesystem>

#include "app/assets/sprite_atlas_service.h"
#include "engine/log.h"
#include "engine/main_thread.h"

namespace quintara::app {

using engine::The;

AssetReference::AssetReference(std::string runtimeKey) {
    // Equality compares this pointer and not the text, so two references built from the same
    // string differ. Two empty references are equal, since both hold null.
    if (!runtimeKey.empty()) key = std::make_shared<const std::string>(std::move(runtimeKey));
}

const std::string& AssetReference::RuntimeKey() const {
    static const std::string none;
    return key ? *key : none;
}

std::string AssetReference::MainAsset() const { return RuntimeKey().substr(0, RuntimeKey().find('[')); }

std::string AssetReference::SubAsset() const {
    const std::string& text = RuntimeKey();
    const auto begin = text.find('[');
    // A second opening bracket makes the key ambiguous, so "a[b][c]" has no sub-asset.
    if (begin == text.npos || text.find('[', begin + 1) != text.npos) return "";
    // In "art/runes[fire]" the bracket is at 9 and the last character other than "]" at 13, so 4
    // characters from 10 on give "fire". For "art/runes[]" the length is 0.
    return text.substr(begin + 1, text.find_last_not_of(']') - begin);
}

bool AssetReference::IsValidKey() const {
    const auto isFile = [](const std::string& path) {
        return std::filesystem::is_regular_file(The<engine::Assets>().FilePath(path));
    };
    try {
        // Only the file is checked. A key with a wrong sprite name in brackets still counts as
        // valid if its atlas exists.
        return isFile(MainAsset()) || isFile(MainAsset() + ".json");
    } catch (const engine::DataError&) {  // the path leads out of the assets folder
        return false;
    }
}

namespace {

struct Logger {
    std::unique_ptr<ILogger> logger;
};

// Returns null after a failure, and logs the reason.
template<class F> auto LogFailure(const AssetReference& reference, const F& load) -> decltype(load()) {
    try {
        return load();
    } catch (const engine::DataError& error) {
        engine::Log::Exception(error, reference.RuntimeKey());
        return {};
    }
}

}

void BrendixAddressables::SetLogger(std::unique_ptr<ILogger> logger) { The<Logger>().logger = std::move(logger); }

const engine::Asset* LoadAsset(const AssetReference& reference) {
    return LogFailure(reference, [&] { return &The<engine::Assets>().LoadAny(reference.MainAsset()); });
}

engine::SceneObject* MakeInstance(const AssetReference& reference, const InstantiationParameters& parameters) {
    // The parent reads as null both when none was given and when it has been destroyed. Its life
    // token tells these apart, so an instance meant for a lost parent is not created at the top
    // level instead.
    const bool hasParent = static_cast<bool>(parameters.parent.GetLife());
    const bool isParentGone = hasParent && (!parameters.parent || parameters.parent->IsLeaving());
    if (isParentGone) return nullptr;
    return LogFailure(reference, [&] {
        engine::SceneObject& made = engine::Instantiate(The<engine::Assets>().LoadTemplate(reference.MainAsset()),
                                                        parameters.parent.Get(), parameters.instantiateInWorldSpace);
        if (parameters.position) made.GetTransform().SetPosition(*parameters.position);
        if (parameters.rotation) made.GetTransform().SetRotation(*parameters.rotation);
        return &made;
    });
}

void CallLater(engine::Callback<> call) { The<engine::MainThread>().Post(std::move(call)); }

void LoadSpriteLater(const AssetReference& reference, engine::Callback<const engine::Sprite&> answer) {
    if (reference.SubAsset().empty()) return engine::LoadSpriteLater(reference.MainAsset(), std::move(answer));
    CallLater([=] {
        const auto* const atlas = dynamic_cast<const SpriteAtlas*>(LoadAsset(reference));
        // A missing atlas and an asset of another class both lead to the empty sprite, so the
        // caller always gets an answer.
        answer(atlas ? atlas->GetSprite(reference.SubAsset()) : engine::Sprite());
    });
}

FlowHandle::FlowHandle(std::string name, AssetReference key) : name(std::move(name)), key(std::move(key)) {
    // The parameters have been moved from, so the check and the message must read the members.
    if (!this->key.IsSet()) throw engine::Error(this->name + ": The reference has no valid runtime key!");
}

void FlowHandle::Log(std::string_view text) const {
    if (const auto& logger = The<Logger>().logger) logger->Log(name + ": " + std::string(text));
}

void FlowHandle::RequireUse() const {
    if (isDisposed) throw engine::DisposedObjectError("FlowHandle-" + name);
}

bool FlowHandle::BeginLoading() {
    RequireUse();
    // Takes back a release that is still waiting: after load, release and load again, the one
    // pending result is kept.
    isReleased = false;
    // Only an idle handle starts. A failed one is turned down like a loaded one, so it does not
    // try again.
    if (state != EState::Idle) {
        Log(state == EState::Loading ? "Load requested while loading" : "Load requested while LOADED");
        return false;
    }
    Log("Start loading");
    state = EState::Loading;
    return true;
}

bool FlowHandle::EndLoading(bool succeeded) {
    Log("Instance loaded.");
    // A release made during loading wins even over a failure: the fail callback is not called, and
    // the handle returns to Idle.
    if (isReleased) {
        Log("Instance already released. Destroying...");
        state = EState::Idle;
        GiveBack();
        return false;
    }
    state = succeeded ? EState::Loaded : EState::Failed;
    if (succeeded) return true;
    Log("Failed to load asset: " + key.RuntimeKey());
    const auto callback = failCallback;  // a copy, because the call may destroy this handle
    callback();
    return false;
}

void FlowHandle::Release() {
    RequireUse();
    if (state == EState::Idle) return Log("unload requested while not loaded. ignore...");
    if (state == EState::Loaded) {
        Log("Unloading...");
        // The state changes before the result is given back, so the handle no longer counts as
        // loaded while that runs.
        state = EState::Idle;
        return GiveBack();
    }
    Log("Unload requested while loading. Schedule unload");
    isReleased = true;
}

void FlowHandle::Dispose() {
    // Must come before the flag is set, because Release throws on a disposed handle; a second
    // Dispose therefore throws. If loading is still under way, EndLoading gives the late result
    // back, as it does not check the flag.
    Release();
    isDisposed = true;
}

}

namespace quintara::engine {

void Codec<app::AssetReference>::Read(app::AssetReference& to, const JsonValue& json) {
    to = json.IsNull() ? app::AssetReference() : app::AssetReference(std::string(json.Text()));
    // Null and an empty text both give an unset reference, which is accepted without a file.
    if (to.IsSet() && !to.IsValidKey()) json.Fail("there is no asset '" + to.RuntimeKey() + "'");
}

}
