/*
 * Works a text field through key, text and touch events, as a user would, and checks its text, its
 * callbacks and where its label lies. The fixture gives the field its label before the first
 * frame; the helpers then add events and run one frame to have them handled. The last test opens
 * the keyboard, which brings a text field of its own and reports back through a shared answer.
 */
#include "engine/ui/input/input_field.h"

#include "engine/application.h"
#include "engine/ui/finger.h"
#include "engine/ui/input/keyboard.h"
#include "game_classes.h"

namespace quintara::engine {
namespace {

class InputFieldTest : public TouchTest {
protected:
    InputFieldTest() {
        RegisterGameClasses();
        SceneObject& text = AddEmpty("text", {0, 0, 300, 60}, &panel);
        auto& label = text.Add<Label>();
        TextStyle style = label.Style();
        style.horizontal = EHorizontalAlignment::Left;
        label.SetStyle(style);
        field.SetLabel(label);
        world.Frames(1);
    }

    void Type(const std::string& text) {
        The<Input>().Add(TextEvent{text});
        world.Frames(1);
    }
    // Takes key names separated by spaces and adds them all before a single frame, so the field
    // has to handle several in order. The keys only go down, and an empty string just runs a
    // frame.
    void Press(const std::string& keys, bool hasShift = false) {
        std::istringstream names(keys);
        for (std::string name; names >> name;) {
            The<Input>().Add(KeyEvent{name, true, false, name == "Escape", hasShift, false});
        }
        world.Frames(1);
    }

    SceneObject& panel = AddPanel("panel", {100, 100, 300, 60});
    InputField& field = panel.Add<InputField>();
};

TEST_F(InputFieldTest, TakesTextWhileItIsSelected) {
    std::string heard;
    field.OnValueChanged.Add([&](const std::string& text) { heard += text + " "; });
    field.OnSubmit.Add([&](const std::string& text) { heard += "submit:" + text + " "; });
    field.OnEndEdit.Add([&](const std::string& text) { heard += "end:" + text + " "; });
    Type("x");
    EXPECT_FALSE(The<Input>().TextArea());
    finger.Tap(panel);
    EXPECT_EQ(The<Input>().TextArea(), (Rect{100, 100, 300, 60}));
    Type("ab");
    Press("Return");
    Type("c");
    // Return submits and also ends the editing, so the "c" after it reaches nobody.
    EXPECT_EQ(heard, "ab submit:ab end:ab ");
    field.Select();
    Type("d");
    finger.Down({900, 900});
    // A touch elsewhere ends the editing without submitting. The text from before was kept, so "d"
    // was added to "ab".
    EXPECT_EQ(heard, "ab submit:ab end:ab abd end:abd ");
    EXPECT_FALSE(field.IsSelected());
}

TEST_F(InputFieldTest, EditsWholeCharacters) {
    struct {
        const char *keys, *shifted, *typed, *text;
    } cases[] = {
        {"Backspace", "", "", "Zoë"},        {"Left Left Backspace", "", "", "Zëß"},
        {"Home Delete", "", "", "oëß"},      {"Home Right", "Right Right", "i", "Ziß"},
        {"End", "Home", "", "Zoëß"},         {"End", "Home", "ö", "ö"},
        {"Home", "Right Right", "\n", "ëß"},
    };
    // Plain keys place the caret, keys with Shift mark text from there, and typing replaces the
    // mark. After Home and Right, two shifted steps mark "oë", and "i" turns "Zoëß" into "Ziß". A
    // typed line break is dropped by a single line, but the marked text still goes.
    for (const auto& c : cases) {
        field.SetText("Zoëß");
        field.Select();
        Press(c.keys);
        Press(c.shifted, true);
        if (*c.typed) Type(c.typed);
        EXPECT_EQ(field.Text(), c.text) << c.keys;
    }
}

TEST_F(InputFieldTest, KeepsToItsKindAndLimit) {
    struct {
        ETextKind kind;
        bool isMultiline;
        const char *typed, *text;
    } cases[] = {
        {ETextKind::Any, false, "äöü\nß€x", "äöüß€"},
        {ETextKind::Any, false, "🙂🙂🙂", "🙂🙂"},  // each counts as two characters
        {ETextKind::Any, true, "a\nb", "a\nb"},
        {ETextKind::Integer, false, "-1-2.x3", "-123"},
        {ETextKind::Decimal, false, "1.2.3", "1.23"},
    };
    // Characters that the kind refuses do not count towards the limit: without its line break,
    // "äöü\nß€x" has six left, and the "x" is cut. Three emojis would count 6, so only two fit.
    field.SetCharacterLimit(5);
    for (const auto& c : cases) {
        field.SetKind(c.kind);
        field.SetMultiline(c.isMultiline);
        field.SetText("");
        field.Select();
        Type(c.typed);
        EXPECT_EQ(field.Text(), c.text);
    }
    field.SetKind(ETextKind::Secret);
    field.SetText("geheim");
    EXPECT_EQ(field.Text(), "gehei");
    // The field keeps the real text, and only the label shows a dot for each character.
    EXPECT_EQ(panel.GetBelow<Label>()->Text(), "•••••");
}

TEST_F(InputFieldTest, TouchesPlaceTheCaretAndMarkText) {
    field.SetText("iiii\nWWWW");
    field.SetMultiline(true);
    // Just inside the left edge and in the upper half of the panel, so the caret goes before the
    // first character.
    finger.Down({101, 150});
    finger.Up();
    Type("1");
    EXPECT_EQ(field.Text(), "1iiii\nWWWW");
    finger.Drag({101, 102}, {390, 102}, 2);  // the lower line
    Type("2");
    EXPECT_EQ(field.Text(), "1iiii\n2");
    Press("Up");
    Type("3");
    // Up keeps the horizontal place and not the count of characters: the caret stood after one
    // character and lands after two narrower ones.
    EXPECT_EQ(field.Text().find('3'), 2u);
}

TEST_F(InputFieldTest, ALongTextMovesSoThatTheCaretIsSeen) {
    const Transform& label = panel.GetBelow<Label>()->GetTransform();
    field.Select();
    Type(std::string(100, 'W'));
    EXPECT_LT(label.AnchoredPosition().x, -300);
    Press("Home");
    EXPECT_EQ(label.AnchoredPosition().x, 0);
    Press("End");
    field.Deselect();
    // Without a caret to follow, the text shows its beginning again.
    EXPECT_EQ(label.AnchoredPosition().x, 0);

    field.SetMultiline(true);
    field.SetText("1\n2\n3\n4\n5");  // centred
    finger.Tap(panel);
    EXPECT_EQ(label.AnchoredPosition().y, 0) << "the touched line stays under the finger";
    Press("End");
    // Five lines stick out above and below the panel, so the last one needs the label moved up and
    // the first one needs it moved down.
    EXPECT_GT(label.AnchoredPosition().y, 80);
    Press("Home");
    EXPECT_LT(label.AnchoredPosition().y, -80);
    field.SetText("1");
    EXPECT_EQ(label.AnchoredPosition().y, 0);
}

TEST_F(InputFieldTest, TheKeyboardAsksForATextAndAnswersLater) {
    struct {
        std::function<void()> act;
        EKeyboardStatus status;
    } cases[] = {
        {[&] { Press("Return"); }, EKeyboardStatus::Done},
        {[&] { finger.Tap(*The<Input>().TextField()->Object().Parent()->Find("Accept")); }, EKeyboardStatus::Done},
        {[&] { Press("Escape"); }, EKeyboardStatus::Canceled},
        {[&] {
             finger.Drag({5, 5}, {5, 5}, 1);
         },
         EKeyboardStatus::LostFocus},
    };
    int backs = 0;
    The<Application>().OnBackKey.Add([&] { ++backs; });
    for (const auto& c : cases) {
        // The limit of 2 leaves room for the "b" alone, so the answer is "ab" however the keyboard
        // is closed, even when canceled.
        const auto answer = OpenKeyboard({.text = "a", .characterLimit = 2});
        Type("bc");
        EXPECT_EQ(answer->status, EKeyboardStatus::Visible);
        c.act();
        EXPECT_EQ(answer->status, c.status);
        EXPECT_EQ(answer->text, "ab");
        EXPECT_EQ(The<Input>().TextField(), nullptr);
    }
    // Escape was used up by closing the keyboard and must not count as the back key as well.
    EXPECT_EQ(backs, 0);
}

}
}
