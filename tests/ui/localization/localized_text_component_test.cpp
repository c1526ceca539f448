/*
 * Shows that labels get their text when they are created, keep it a frame later, and follow a
 * change of language even after one of them was destroyed. The test writes two tables and a
 * template, starts the service, and reads the labels back as one string with a bar after each.
 */
#include "ui/localization/localized_text_component.h"

#include <gtest/gtest.h>

#include "engine/scene_object.h"
#include "ui/localization/localized_world.h"

namespace quintara::ui {
namespace {

TEST(LocalizedTextComponent, ShowsWhatCodeOrItsAuthorGaveItInEachLanguage) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "label_a = tree\nlabel_b = {0} trees");
    world.assets.Write("texts/de.txt", "label_a = Baum\nlabel_b = {0} Bäume");
    world.assets.Write("labels.json", R"({"children": [
        {"components": [{"type": "Label", "text": "?"}, {"type": "LocalizedTextComponent", "key": "label_a"}]},
        {"components": [{"type": "Label", "text": "?"}, {"type": "LocalizedTextComponent", "key": "label_a"}]},
        {"components": [{"type": "Label", "text": "!"}, {"type": "LocalizedTextComponent", "useTextContent": true}]},
        {"components": [{"type": "Label", "text": "?"}, {"type": "LocalizedTextComponent"}]},
        {"components": [{"type": "Label", "text": "?"}]}
    ]})");
    engine::Classes::Register<LocalizedTextComponent>();
    auto& german = world.AddLanguage("de");
    auto& service = world.Start();

    auto& parent = engine::NewObject("screen");
    // Under an inactive parent the new labels wait, so a key set from code can meet the authored
    // one; activating the parent then creates them.
    parent.SetActive(false);
    auto& labels = Instantiate(engine::The<engine::Assets>().LoadTemplate("labels"), &parent);
    labels.Children()[1]->Get<LocalizedTextComponent>()->SetKey("label_b", 3);  // before it is created
    parent.SetActive(true);
    SetLocalizedText(*labels.Children()[4]->Get<engine::Label>(), LocalizedText("label_a"));
    const auto shown = [&] {
        std::string texts;
        for (const auto& child : labels.Children()) texts += child->Get<engine::Label>()->Text() + "|";
        return texts;
    };
    // The third label shows its own content, and the fourth, which has neither key nor content to
    // use, is emptied.
    EXPECT_EQ(shown(), "tree|3 trees|!||tree|");
    world.Frames(1);
    EXPECT_EQ(shown(), "tree|3 trees|!||tree|");
    engine::Destroy(labels.Children()[0].get());
    world.Frames(1);
    service.ChangeLanguage(&german);
    // The parameter 3 survives the change, and the label without an authored component follows
    // too.
    EXPECT_EQ(shown(), "3 Bäume|!||Baum|");
}

}
}
