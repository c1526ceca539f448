/*
 * Checks three observers that look for references left behind: instances registered by name,
 * signal listeners whose target was destroyed, and components still referred to after destruction.
 * Destroyed objects are found by polling, so the tests change something, call the update or
 * validate step and compare what the callbacks collected.
 */
#include "core/messaging/observers.h"

#include <gmock/gmock.h>

#include "core/messaging/registry.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::core {
namespace {

using engine::Ref;
using engine::TimeSpan;
using testing::ElementsAre;

struct Shop : engine::Living {
    void OnBuy() {}
    engine::Signal<> buy;
};

TEST(InstanceObserver, ForgetsWhatIsGone) {
    InstanceObserver<Shop> observer;
    std::vector<std::string> gone;
    observer.OnInstanceUnregistered.Add([&](const std::string& name) { gone.push_back(name); });
    auto first = std::make_unique<Shop>();
    Shop second;
    for (const char* name : {"a", "b"}) observer.Register(name, first.get());
    observer.Register("c", &second);
    observer.Unregister(second);
    // The second call finds nothing and reports nothing.
    observer.Unregister(second);
    first.reset();
    // The destroyed instance had two names; both are reported, the later one first.
    observer.UpdateReferences();
    EXPECT_THAT(gone, ElementsAre("c", "b", "a"));
    EXPECT_THROW(observer.Register("none", nullptr), engine::MissingArgumentError);
}

TEST(SignalObserver, FindsListenersThatWereNeverRemoved) {
    Shop shop;
    SignalObserver observer;
    observer.Register("Buy", {&shop.buy, shop.GetLife()});
    auto listener = std::make_unique<Shop>();
    shop.buy.AddListener(engine::Bind<&Shop::OnBuy>(listener.get()));
    std::vector<std::string> found;
    const auto validate = [&] {
        ValidateListeners(observer, [&](const auto& signal, const auto& info) {
            found.push_back(InvalidSignalListenerException(signal.Name, *signal.Reference, info).what());
        });
    };
    validate();
    EXPECT_THAT(found, ElementsAre());
    // Destroyed without being removed from the signal, which is what turns a valid entry into a
    // reported one.
    listener.reset();
    validate();
    EXPECT_THAT(found, ElementsAre("Buy (Signal<>) -> NULL -> Shop::OnBuy"));
}

TEST(ComponentLifeObserver, ReportsWhatIsStillReferredTo) {
    TestWorld world;
    std::string told;
    ComponentLifeObserver observer(
        TimeSpan::FromSeconds(10),
        [&](const auto& entry) { told += entry.Name + " " + entry.Type + std::to_string(entry.WarningCounter) + " "; },
        [&](const auto& entry) { told += "collected" + std::to_string(entry.WarningCounter) + " "; });
    auto& object = engine::NewObject("below", &engine::NewObject("panel"));
    // Keeps the child's transform referred to; the panel's has no such reference and drops out
    // without a callback.
    Ref<engine::Component> kept = &object.GetTransform();
    observer.Validate();
    EXPECT_EQ(observer.ObservedObjectCount(), 2);
    engine::Destroy(object.Parent());
    // Steps of six seconds against a limit of ten: two steps are needed per warning, so five give
    // two.
    for (int i = 0; i < 5; ++i) {
        world.Frames(1, 6);
        observer.Validate();
    }
    EXPECT_EQ(told, "panel/below Transform1 panel/below Transform2 ");
    EXPECT_EQ(observer.ObservedObjectCount(), 1);
    // Letting go leads to the collected callback, which still knows the two warnings.
    kept = nullptr;
    observer.Validate();
    EXPECT_EQ(told, "panel/below Transform1 panel/below Transform2 collected2 ");
}

}
}
