/*
 * Checks views that are generated from the fields of a component class, and the visual style that
 * such views and other templates take their looks from. The tests write a style and small
 * templates into test assets, load or generate from them, and look at the instances. The component
 * classes exist just to offer fields of different kinds: some that can be filled, and two that
 * can't.
 */
#include "engine/ui/plain_view.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/input/button.h"
#include "engine/ui/label.h"

namespace quintara::engine {
namespace {

class PlainCell : public Component {
public:
    static void Describe(Description<PlainCell>& d) { d.Base<Component>().Field<&PlainCell::nameTxt>("nameTxt"); }
    Ref<Label> nameTxt;
};

// Abstract, so no object of it can be made and a field of this type has to stay empty.
class Bar : public Component {
public:
    virtual void Show() = 0;
};

class PlainList : public Component {
public:
    static void Describe(Description<PlainList>& d) {
        d.Base<Component>()
            .Field<&PlainList::buyButton>("buyButton")
            .Field<&PlainList::icon>("icon")
            .Field<&PlainList::iconContainer>("iconContainer")
            .Field<&PlainList::best>("best")
            .Field<&PlainList::cellTemplate>("cellTemplate")
            .Field<&PlainList::bar>("bar")
            .Field<&PlainList::inner>("inner");
    }
    Ref<Button> buyButton;
    Ref<Label> icon;
    Ref<SceneObject> iconContainer;
    Ref<PlainCell> best, cellTemplate;
    Ref<Bar> bar;
    // A view for this field would need one for its own inner field, and so on without end. It
    // therefore stays empty.
    Ref<PlainList> inner;
};

TEST(PlainView, HasAPartForEachFieldThatCanHaveOne) {
    TestWorld world;
    TestAssets files;
    Classes::Register<PlainCell, PlainList>();
    // The style maps classes to templates. PlainCell has its own entry, while PlainList takes the
    // one of its base, Component, as the path through "Parts" shows below.
    files.Write("style/style.json", R"({"type": "VisualStyle", "colors": {"Gold": "#FF0000"},
        "looks": {"Title": {"Label": {"size": 80, "color": "$Gold"}}, "Plain": {"Label": {"size": 20}}},
        "plainViews": {"Label": "style/text", "Component": "style/view", "PlainCell": "style/cell"}})");
    files.Write("style/text.json",
                R"({"name": "Text", "components": [{"type": "Label"}, {"type": "Styled", "look": "Title"}]})");
    files.Write(
        "style/view.json",
        R"({"name": "View", "components": [{"type": "Button"}], "children": [{"name": "Parts", "tag": "Content"}]})");
    // The child "Name" fills the cell's nameTxt, so the cell's template supplies this part itself.
    files.Write("style/cell.json", R"({"name": "Cell", "components": [{"type": "Label"}],
        "children": [{"name": "Name", "tag": "Part", "components": [{"type": "Label"}]}]})");
    // Has to exist before the view is generated, since the missing parts are reported at that
    // moment.
    RecordedLog log;

    const SceneObject& view = GetPlainView(ClassOf<PlainList>());
    EXPECT_TRUE(view.IsTemplate());
    const auto& list = *Instantiate(view).Get<PlainList>();
    // Stops the test here if a part is missing, because the lines below dereference them.
    ASSERT_TRUE(list.buyButton && list.best && list.best->nameTxt);
    // The root has a Button from its own template. The field must get a separate one instead of
    // being bound to that.
    EXPECT_NE(&list.buyButton->Object(), &list.Object()) << "that button is no part";
    EXPECT_EQ(list.best->nameTxt->Object().Path(), "PlainList/Parts/best/Name");
    EXPECT_EQ(list.icon->Text(), "Icon");
    // icon and iconContainer belong together by their names, so the label is put inside the
    // container.
    EXPECT_EQ(list.icon->Object().Parent(), list.iconContainer.Get());
    EXPECT_EQ(list.iconContainer->Parent()->name, "Parts");
    EXPECT_EQ(list.icon->GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_TRUE(list.cellTemplate->Object().IsTemplate());
    EXPECT_FALSE(list.bar || list.inner);
    EXPECT_THAT(log.Lines(), testing::ElementsAre("The plain view of 'PlainList' lacks bar inner"));
    // A second request returns the same template and doesn't build another.
    EXPECT_EQ(&GetPlainView(ClassOf<PlainList>()), &view);
}

TEST(VisualStyle, ATemplateMayTakeAnotherLookOrChangeFields) {
    TestWorld world;
    TestAssets files;
    files.Write("style/style.json", R"({"type": "VisualStyle",
        "looks": {"Title": {"Label": {"size": 80, "bold": true}}, "Plain": {"Label": {"size": 20}}}})");
    files.Write("title.json",
                R"({"name": "Title", "components": [{"type": "Label"}, {"type": "Styled", "look": "Title"}]})");
    // Only the size changes to 20. Plain says nothing about bold, so what Title set remains.
    files.Write("other.json", R"({"template": "title", "components": [{"type": "Styled", "look": "Plain"}]})");
    files.Write("large.json", R"({"template": "title", "components": [{"type": "Label", "size": 99}]})");
    // Fields written beside a look win over it, even though the Label is listed before the Styled
    // component.
    files.Write("own.json", R"({"components": [{"type": "Label", "size": 33}, {"type": "Styled", "look": "Title"}]})");
    files.Write("wrong.json", R"({"name": "Wrong", "components": [{"type": "Styled", "look": "Tilte"}]})");
    const struct {
        const char* path;
        float size;
    } cases[] = {{"title", 80}, {"other", 20}, {"large", 99}, {"own", 33}};
    for (const auto& [path, size] : cases) {
        const auto style = Instantiate(The<Assets>().LoadTemplate(path)).Get<Label>()->Style();
        EXPECT_EQ(style.size, size) << path;
        EXPECT_TRUE(style.isBold) << path;
    }
    // An unknown look fails when the template is loaded, before anything is instantiated.
    EXPECT_THROW(The<Assets>().LoadTemplate("wrong"), DataError);
}

}
}
