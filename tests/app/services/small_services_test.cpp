/*
 * Exercises small services one by one: observables, menu authority, cameras, keyboard input,
 * device id, definitions, versions, times and asset loading. Most tests append what they hear to a
 * string or a list, so one comparison checks both the calls and their order. Services that work by
 * frames are driven by dispatching UnityUpdateSignal by hand. The fixture supplies the world whose
 * engine systems the tests reach through engine::The.
 */
#include <gmock/gmock.h>

#include <set>

#include "app/assets/asset_loading_service.h"
#include "app/context/application_signals.h"
#include "app/context/definition.h"
#include "app/core_services.h"
#include "app/services/date_time_utility.h"
#include "app/services/menu_authority_service.h"
#include "app/services/observable.h"
#include "app/services/system_services.h"
#include "engine/application.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;
using testing::Pair;

class SmallServicesTest : public testing::Test {
protected:
    StoringWorld world;
};

TEST_F(SmallServicesTest, AnObservableTellsOfEachAssignment) {
    std::vector<std::pair<int, int>> heard;
    Observable<int> score("score");
    score.Subscribe([&](int before, int after) { heard.emplace_back(before, after); });
    score.SetValue(5);
    score.SetValue(5);
    // The second assignment changes nothing and is still reported, as the pair 5 and 5. A listener
    // that cares about real changes has to compare the two values itself.
    EXPECT_THAT(heard, ElementsAre(Pair(0, 5), Pair(5, 5)));
    EXPECT_TRUE(score == 5);
    score.Dispose();
    EXPECT_THROW(score.Subscribe([](int, int) {}), engine::DisposedObjectError);
}

TEST_F(SmallServicesTest, AnObservableListTellsOfEachElement) {
    std::string heard;
    ObservableList<std::string> runes("runes");
    runes.SubscribeOnAdd([&](const std::string& rune) { heard += "+" + rune; });
    runes.SubscribeOnRemove([&](const std::string& rune) { heard += "-" + rune; });
    for (const char* rune : {"a", "b", "c"}) runes.Add(rune);
    // Remove returns false for an element that is not there, but the remove listener hears of it
    // all the same, which is the "-x" below.
    EXPECT_FALSE(runes.Remove("x"));
    EXPECT_TRUE(runes.Remove("b"));
    // Clear reports the remaining elements from last to first: a and c are left, and "-c-a" is
    // heard.
    runes.Clear();
    EXPECT_EQ(heard, "+a+b+c-x-b-c-a");
}

TEST_F(SmallServicesTest, TheMenuBelongsToOneAtATime) {
    MenuAuthorityService authority;
    // Created at full size, so the anchors never move; the service tells holders apart by these
    // objects.
    std::vector<engine::Living> anchors(3);
    // Held by pointer so that it can be destroyed while its registration is still waiting.
    auto gone = std::make_unique<engine::Living>();
    std::string heard;
    core::GlobalContext::GetSignal<MenuAuthorityChangedSignal>().AddListener([&] { heard += "."; });

    EXPECT_TRUE(authority.Authorize("A", anchors[0]));
    EXPECT_FALSE(authority.Authorize("B", anchors[1]));
    // This anchor already holds the authority, so its callback runs straight away and no further
    // change is signalled.
    authority.RegisterForAuthority("A", anchors[0], [&] { heard += "A"; });
    authority.RegisterForAuthority("gone", *gone, [&] { heard += "gone"; });
    authority.RegisterForAuthority("B", anchors[1], [&] {
        heard += "B";
        // Gives the authority back from inside the callback that announces it. The service must be
        // ready for that, with its queue in order, before it calls out.
        authority.ReleaseAuthority(anchors[1]);  // at once
    });
    authority.RegisterForAuthority("C", anchors[2], [&] { heard += "C"; });
    gone.reset();
    // The second anchor is still waiting and holds nothing, so releasing it changes nothing. It
    // does not lose its place in the queue either, as B is called later.
    authority.ReleaseAuthority(anchors[1]);
    EXPECT_EQ(heard, ".A");
    authority.ReleaseAuthority(anchors[0]);
    // One release runs through the whole queue: a signal and B, which lets go at once, then a
    // signal and C. The signal comes before the callback, and the destroyed anchor is passed over
    // without either.
    EXPECT_EQ(heard, ".A.B.C");
    EXPECT_TRUE(authority.IsAuthority(anchors[2]));
    authority.ReleaseAuthority(anchors[2]);
    // With nobody left waiting, the last release still signals the change.
    EXPECT_EQ(heard, ".A.B.C.");
    EXPECT_TRUE(authority.CanBeAuthorized());
}

TEST_F(SmallServicesTest, AnOlderCameraLeavesTheNewerOneAlone) {
    auto& first = engine::NewObject("First").Add<engine::Camera>();
    auto& second = engine::NewObject("Second").Add<engine::Camera>();
    CameraService cameras;
    const auto firstHandle = cameras.SetMainCamera(&first);
    const auto secondHandle = cameras.SetMainCamera(&second);
    // The older handle no longer stands for the main camera, so giving it back must not clear the
    // newer one. This lets two scenes overlap while one replaces the other.
    cameras.UnregisterCamera(firstHandle);
    EXPECT_EQ(cameras.GetMainCamera(), &second);
    cameras.UnregisterCamera(secondHandle);
    EXPECT_EQ(cameras.GetMainCamera(), nullptr);
    EXPECT_THROW(cameras.SetMainCamera(nullptr), engine::MissingArgumentError);
}

TEST_F(SmallServicesTest, ATextIsAskedForOnceAtATime) {
    InputService input;
    std::string answers;
    // Stands for one frame; the service delivers its answers in here and not at the moment of the
    // touch.
    const auto pass = [] { core::GlobalContext::GetSignal<UnityUpdateSignal>().Dispatch(0.1f); };
    const auto touchOutside = [] {
        // Needs an open panel, as the result of the search is dereferenced unchecked.
        engine::The<engine::SceneSystem>().FindActive<engine::KeyboardPanel>()->OnPointerClick({});
    };
    input.GetKeyboardInput(
        [&](bool success, const std::string& text) {
            // On failure the text is appended after "no". The later check for a bare "no"
            // therefore also shows that a cancelled entry hands back an empty text and not the
            // "Maren" it began with.
            answers += success ? "yes" : "no" + text;
            // Asks again from inside the answer, which works only if the service has finished the
            // first entry before it calls back.
            input.GetKeyboardInput([&](bool, const std::string&) { answers += " again"; });
        },
        {.text = "Maren"});
    // Refused because the first entry is still open.
    EXPECT_THROW(input.GetKeyboardInput(nullptr), engine::Error);
    pass();
    EXPECT_EQ(answers, "");
    touchOutside();
    pass();
    pass();
    // The second pass would show it if the old touch also answered the new entry, but that one
    // stays open until it is touched itself.
    EXPECT_EQ(answers, "no");
    touchOutside();
    pass();
    EXPECT_EQ(answers, "no again");
}

TEST_F(SmallServicesTest, TheDeviceKeepsItsId) {
    SystemService device;
    EXPECT_EQ(device.GetDeviceId().size(), 32u);
    // A fresh service returns the same id, so the id is kept outside the object.
    EXPECT_EQ(SystemService().GetDeviceId(), device.GetDeviceId());
    device.OverrideDeviceId("");
    device.OverrideDeviceId("other");
    EXPECT_EQ(device.GetDeviceId(), "other");
}

class NumberedDefinition : public ADefinition {
public:
    // Adds no fields of its own; describing the base is what lets the id be read from JSON.
    static void Describe(engine::Description<NumberedDefinition>& d) { d.Base<ADefinition>(); }
};

TEST_F(SmallServicesTest, DefinitionsAreKnownByTheirNumber) {
    // The "type" in the files is looked up by name, so the class must be registered before the
    // first load.
    engine::Classes::Register<NumberedDefinition>();
    TestAssets files;
    std::set<const ADefinition*, ById> sorted;
    for (const std::string id : {"12", "3", "12"}) {
        // The set's size serves as the file number: 0 and 1 for the ids 12 and 3, then 2 for the
        // second 12. That one is a separate object, and the set drops it because ById compares the
        // ids.
        const std::string path = "definition" + std::to_string(sorted.size());
        files.Write(path + ".json", R"({"type": "NumberedDefinition", "id": )" + id + "}");
        sorted.insert(&engine::The<engine::Assets>().Load<NumberedDefinition>(path));
    }
    // Created without a file, it keeps the id -1 and so sorts to the front.
    sorted.insert(&engine::The<engine::Assets>().Create<NumberedDefinition>());
    std::vector<int> ids;
    for (const auto* definition : sorted) ids.push_back(definition->Id());
    // The order is by number; as texts, 12 would come before 3.
    EXPECT_THAT(ids, ElementsAre(-1, 3, 12));
}

TEST_F(SmallServicesTest, VersionsBecomeNumbers) {
    // The dots are dropped and the digits read as one number, so 1.10.0 gives 1100. A text that is
    // no plain version, or is empty, gives 1.
    const std::pair<const char*, int> cases[] = {{"1.2.3", 123}, {"1.10.0", 1100}, {"1.2a", 1}, {"", 1}};
    for (const auto& [version, number] : cases) EXPECT_EQ(GameVersion::ConvertToNumeric(version), number);
    engine::The<engine::Application>().SetVersion("2.0.1");
    EXPECT_EQ(GameVersion::PhotonVersion(), "2.0.1_live");
}

TEST_F(SmallServicesTest, TimesOfTheBackendGoThereAndBack) {
    using namespace DateTimeUtility;
    const auto date = MillisToDateTime(1'000'000'000'123);
    EXPECT_EQ(date.GetParts().year, 2001);
    // The odd 123 milliseconds have to survive the way there and back.
    EXPECT_EQ(DateTimeToMillis(date), 1'000'000'000'123);
    // A moment before BaseDate gives 0 and no negative number.
    EXPECT_EQ(DateTimeToMillis(BaseDate - engine::TimeSpan(9000)), 0);
    // Both extremes end at the limits of DateTime instead of overflowing.
    EXPECT_EQ(MillisToDateTime(INT64_MAX).GetParts().year, 9999) << "what a broken answer may hold";
    EXPECT_EQ(MillisToDateTime(INT64_MIN), engine::DateTime());
}

TEST_F(SmallServicesTest, AssetsLoadByPathAndKind) {
    engine::Classes::Register<NumberedDefinition>();
    TestAssets files;
    files.Write("a.json", R"({"type": "NumberedDefinition"})");
    // A scene object with a camera, so the same path can be asked for as the object or as its
    // component.
    files.Write("b.json", R"({"name": "B", "components": [{"type": "Camera"}]})");
    files.Write("broken.json", "{");
    const AssetLoadingService assets;
    EXPECT_TRUE(assets.LoadAsset<NumberedDefinition>("a"));
    EXPECT_TRUE(assets.LoadAsset<engine::Camera>("b"));
    EXPECT_TRUE(assets.LoadAsset<engine::SceneObject>("b"));
    // The file exists and loads, but holds another kind, which counts as not found.
    EXPECT_FALSE(assets.LoadAsset<GameDataDefinition>("a"));
    EXPECT_FALSE(assets.LoadAsset<engine::KeyboardPanel>("b"));
    // Bad paths and unreadable files give an empty result and no exception, so callers have to
    // check what they get.
    for (const auto* path : {"", "missing", "broken", "../a"}) EXPECT_FALSE(assets.LoadAsset<NumberedDefinition>(path));
}

}
}
