/*
 * Runs the dialog check on small sets of written JSON files and compares what it reports. Each
 * case supplies only the provider's entries; the templates they point to are the same for all
 * cases. A case expects either no fault or exactly one that contains the given text.
 */
#include "ui/dialogs/check_dialogs.h"

#include "engine/test_assets.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::ui {
namespace {

// A form with one required and one optional reference. No template fills spare, so the first case
// also shows that an empty optional field is no fault.
struct TestForm : ADialog {
    static void Describe(engine::Description<TestForm>& d) {
        d.Base<ADialog>().Fields<&TestForm::needed>().OptionalFields<&TestForm::spare>();
    }
    engine::Ref<engine::SceneObject> needed, spare;
};

TEST(CheckDialogs, FindsWhatKeepsADialogFromWorking) {
    const struct {
        const char *entries, *fault;
    } cases[] = {
        {R"({"Identifier": "TestForm", "Path": "whole"})", ""},
        {R"({"Identifier": "TestFrom", "Path": "whole"})", "TestFrom: is no registered dialog"},
        {R"({"Identifier": "PopupDialog", "Path": "whole"})", "whole.json: has no PopupDialog on its root"},
        {R"({"Identifier": "TestForm", "Path": "gone"})", "TestForm: gone.json"},
        {R"({"Identifier": "TestForm", "Path": "whole"}, {"Identifier": "TestForm", "Path": "bare"})", "two entries"},
        {R"({"Identifier": "TestForm", "Path": "bare"})", "the TestForm on 'Form' needs its 'needed'"},
        {R"({"Identifier": "TestForm", "Path": "toggling"})", "the ToggleWidget on 'Part' needs its 'animator'"},
    };
    for (const auto& [entries, fault] : cases) {
        TestWorld world;
        RegisterClasses();
        engine::Classes::Register<TestForm>();
        TestAssets files;
        files.Write("bare.json", R"({"name": "Form", "components": [{"type": "TestForm"}]})");
        files.Write("whole.json", R"({"name": "Form", "components": [{"type": "TestForm", "needed": "@Form"}]})");
        // Builds on "whole", where needed is already set, so the only fault left is that of the
        // toggle in the added child.
        files.Write(
            "toggling.json",
            R"({"template": "whole", "children": [{"name": "Part", "components": [{"type": "ToggleWidget"}]}]})");
        files.Write("dialogs/all.json",
                    R"({"type": "DialogProviderDefinition", "entries": [)" + std::string(entries) + "]}");
        const auto faults = CheckDialogs();
        // An empty text stands for no fault. The exact count matters: the doubled identifier also
        // points to "bare", which lacks needed, yet only the two entries may be reported. Being an
        // ASSERT, it also protects the access to faults[0].
        ASSERT_EQ(faults.size(), *fault ? 1u : 0u) << entries;
        if (*fault) {
            EXPECT_THAT(faults[0], testing::HasSubstr(fault));
        }
    }
}

}
}
