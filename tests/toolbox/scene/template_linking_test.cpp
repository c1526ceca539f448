/*
 * Exercises links that stand in for a template, and linkers that put a component of the linked
 * instance into a field found by its name. The templates are written as JSON and loaded through
 * the engine, then copied with TemplateInstantiator, which resolves the links in the copy. The
 * tests look at the copy's children, places and fields, and at the log for bindings that cannot be
 * met. The fixture registers the component types first, since the JSON refers to them by name.
 */
#include "toolbox/scene/template_linking.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::Component;
using engine::Ref;
using engine::SceneObject;
using testing::ElementsAre;

class Title : public Component {
public:
    static void Describe(engine::Description<Title>& d) { d.Base<Component>(); }
};

class BaseHeader : public Component {
public:
    static void Describe(engine::Description<BaseHeader>& d) {
        d.Base<Component>().Field<&BaseHeader::title>("title").Field<&BaseHeader::order>("order");
    }
    Ref<Title> title;
    int order = 0;
};

// Adds no fields of its own, so a binding to "title" has to look through the description of the
// base type.
class Header : public BaseHeader {
public:
    static void Describe(engine::Description<Header>& d) { d.Base<BaseHeader>(); }
};

class Listener : public Component, public ITemplateLinkListener {
public:
    static void Describe(engine::Description<Listener>& d) { d.Base<Component>(); }
    void OnTemplateInstantiated(SceneObject& instance) override { told.push_back(instance.name); }
    // Static because the component that records is part of a copy and goes away with the
    // placeholder; the fixture clears it for each test.
    static inline std::vector<std::string> told;
};

class TemplateLinking : public testing::Test {
protected:
    TemplateLinking() {
        engine::Classes::Register<Title, Header, Listener, TemplateLink, TemplateLinker>();
        // The list outlives a fixture, so names left by an earlier test would count in this one.
        Listener::told.clear();
        assets.Write("title.json",
                     R"({"name": "title", "transform": {"size": [5, 5]}, "components": [{"type": "Title"}]})");
    }

    // The path must be new for each text within a test, as with "panel-true" and "panel-false", so
    // that the load cannot meet an asset read before.
    const SceneObject& Load(const std::string& path, std::string_view text) {
        assets.Write(path + ".json", text);
        return engine::The<engine::Assets>().LoadTemplate(path);
    }
    static std::vector<std::string> ChildNames(const SceneObject& object) {
        std::vector<std::string> names;
        for (const auto& child : object.Children()) names.push_back(child->name);
        return names;
    }

    TestWorld world;
    TestAssets assets;
};

TEST_F(TemplateLinking, APlaceholderGivesItsPlaceAndALinkerFillsTheField) {
    // An inactive placeholder has to be replaced just like an active one.
    for (const std::string active : {"true", "false"}) {
        const auto& panel = Load("panel-" + active, R"({"name": "Panel", "transform": {"size": [100, 100]},
            "components": [{"type": "Header"}, {"type": "TemplateLinker", "bindings": [
                {"Target": "@Panel:Header", "Link": "@Slot", "FieldName": "title"}]}],
            "children": [{"name": "First"},
                {"name": "Slot", "active": )" + active + R"(,
                 "transform": {"anchorMin": [0, 1], "anchorMax": [1, 1], "position": [3, -20], "size": [-10, 40]},
                 "components": [{"type": "TemplateLink", "template": "title", "replaceWithLink": true,
                                 "instanceName": "Shop"}, {"type": "Listener"}]},
                {"name": "Last"}]})");
        const SceneObject& copy = TemplateInstantiator::Instantiate(panel);
        // The instance takes over the middle position among its siblings and the name given by the
        // link, not "title" from its template.
        EXPECT_THAT(ChildNames(copy), ElementsAre("First", "Shop", "Last"));
        const auto& place = copy.Find("Shop")->GetTransform();
        // The anchors span the panel's width of 100 and the size of -10 is added to it, giving 90.
        // Vertically the anchors coincide, so the 40 stands as it is. The template's own size of 5
        // by 5 gives way.
        EXPECT_EQ(place.Size(), (engine::Vector2{90, 40}));
        EXPECT_EQ(place.AnchoredPosition(), (engine::Vector2{3, -20}));
        EXPECT_EQ(copy.Get<Header>()->title, copy.Find("Shop")->Get<Title>());
        // The replacement happens in the copy; the loaded panel keeps its children for further
        // copies.
        EXPECT_EQ(ChildNames(panel).size(), 3u);
        // The field must still hold after the frame in which what was replaced is gone, so it has
        // to refer to the instance and not to the placeholder.
        world.Frames(1);
        EXPECT_TRUE(copy.Get<Header>()->title);
    }
    // One entry comes from each pass. The listener sits on the placeholder, yet it sees the
    // instance under its final name.
    EXPECT_THAT(Listener::told, ElementsAre("Shop", "Shop"));
}

TEST_F(TemplateLinking, AStretchedPlaceholderFillsWhatGetsItsSizeLater) {
    const auto& cell = Load("cell", R"({"name": "Cell", "transform": {"anchorMin": [0, 0], "anchorMax": [1, 1]},
        "children": [{"name": "Slot", "transform": {"anchorMin": [0, 0], "anchorMax": [1, 1]},
            "components": [{"type": "TemplateLink", "template": "title", "replaceWithLink": true}]}]})");
    // The cell has no parent yet and so nothing to stretch over. The instance must take over the
    // placeholder's anchors and not a size worked out now, or it would miss the 300 by 200 that
    // arrive with the row.
    SceneObject& copy = TemplateInstantiator::Instantiate(cell);
    SceneObject& row = engine::NewObject("Row");
    row.GetTransform().SetSizeDelta({300, 200});
    copy.SetParent(&row, false);
    EXPECT_EQ(copy.Find("title")->GetTransform().Size(), (engine::Vector2{300, 200}));
}

TEST_F(TemplateLinking, APlaceholderMakesOneInstanceUntilThatIsGone) {
    const auto& slot =
        Load("slot", R"({"name": "Slot", "components": [{"type": "TemplateLink", "template": "title"}]})");
    auto& link = *TemplateInstantiator::Instantiate(slot).Get<TemplateLink>();
    EXPECT_THAT(ChildNames(link.Object()), ElementsAre("title"));
    // The link is copied while its instance exists. The copy must end up with one child of its
    // own: neither a second one beside the copied child, nor a reference to the instance of the
    // original.
    const auto& copy = TemplateInstantiator::Instantiate(link);
    EXPECT_THAT(ChildNames(copy.Object()), ElementsAre("title"));
    EXPECT_NE(copy.GetInstance(), link.GetInstance());

    // Disposing empties the placeholder at once, without a frame.
    link.Dispose();
    EXPECT_TRUE(link.Object().Children().empty());
    const TemplateInstance<Title> field{.templateLink = &link};
    // The conversion goes through the link and must agree with what is then found below the
    // placeholder; Instance() gives the same component again.
    Title* const title = field;
    EXPECT_EQ(title, link.Object().GetBelow<Title>());
    EXPECT_EQ(field.Instance(), title);
}

TEST_F(TemplateLinking, BadBindingsAreReportedAndPassedOver) {
    auto& object = engine::NewObject("Panel");
    // Kept inactive so that the linker does not start on its own; the bindings are set by hand and
    // carried out by the explicit call below.
    object.SetActive(false);
    auto& header = object.Add<Header>();
    auto& empty = engine::NewObject("Empty", &object).Add<TemplateLink>();
    auto& slot = engine::NewObject("Slot", &object).Add<TemplateLink>();
    slot.SetTemplate(&engine::The<engine::Assets>().LoadTemplate("title"));
    auto& linker = object.Add<TemplateLinker>();
    // The first five entries fail, each for a different reason and in the order of the messages
    // expected below. The last is sound and must be carried out in spite of those before it.
    linker.bindings = {{nullptr, &slot, "title"},  {&header, &slot, "subtitle"}, {&header, nullptr, "title"},
                       {&header, &empty, "title"}, {&header, &slot, "order"},    {&header, &slot, "title"}};
    const RecordedLog log;
    linker.BindTemplates();
    EXPECT_THAT(
        log.Lines(),
        ElementsAre("The target of a linker entry is null!", "Panel - Header: Templated field 'subtitle' not found!",
                    "Panel - Header: Templated field 'title' has no template link!",
                    "Panel - Header: TemplateLink 'Empty' of field 'title' has no template!",
                    "Panel - Header: TemplateLink 'Slot' of field 'order' has no component of type 'int'!"));
    EXPECT_TRUE(header.title);

    linker.bindings.push_back({&header, &slot, ""});
    // Copying the object also tidies the original's list, from seven entries to five. Entries that
    // lack a target, a link or a template stay in it; a field name that leads nowhere is what gets
    // an entry dropped.
    engine::Instantiate(object);
    EXPECT_EQ(linker.bindings.size(), 5u) << "two are dropped: without a field name, and without such a field";
}

}
}
