#pragma once

#include <string>
#include <string_view>

#include "engine/ui/input/button.h"
#include "engine/ui/label.h"

namespace quintara::engine {

struct KeyEvent;

enum class ETextKind { Any, Integer, Decimal, Secret };

// Marks the selection and the caret on a text.
class TextMarks : public Graphic {
public:
    static void Describe(Description<TextMarks>& d);
    TextMarks() { SetTouchTarget(false); }

    void Show(std::vector<Rect> selection, const Rect& caret);  // an empty caret is not shown

protected:
    void Fill(Mesh& mesh) override;

private:
    std::vector<Rect> selected;
    Rect caret;
};

// A text that the player can change. While it is selected it gets the keys, and a phone shows its keyboard.
//
// The label shows the text. When a line becomes longer than the label, the label moves, so it should lie below a mask.
class InputField : public Selectable, public IPointerClick, public IPointerDrag, public IPerFrame {
public:
    static void Describe(Description<InputField>& d);

    const std::string& Text() const { return text; }
    void SetText(std::string value);
    void SetCharacterLimit(int value);
    void SetKind(ETextKind value) { kind = value; }
    void SetMultiline(bool value) { isMultiline = value; }
    void SetLabel(Label& value) { label = &value; }

    bool IsSelected() const;
    void Select();
    void SelectAll();  // also marks the text, so that typing replaces it
    void Deselect();
    bool WasCanceled() const { return wasCanceled; }  // the back key has ended the input

    Event<std::string> OnValueChanged;
    // The return key was pressed; raised before `OnEndEdit`, and never for multiline fields.
    Event<std::string> OnSubmit;
    Event<std::string> OnEndEdit;  // the field was deselected

    // Called by Input.
    void OnKey(const KeyEvent& key);
    void Insert(std::string_view entered);
    void SetComposition(std::string value);  // text that an input method is still composing
    void OnDeselected();

    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& pointer) override;
    bool AcceptsDrag(Vector2 way) const override;
    void OnBeginDrag(const Pointer&) override {}
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer&) override {}
    void OnFrame() override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    // Positions in the text are byte offsets. Those on the label are in its own space.
    std::string Shown() const;
    int ShownPlace(int place) const;
    int Step(int place, int direction) const;  // to the next character
    Rect CaretAt(int place) const;
    int PlaceAt(Vector2 point) const;
    int PlaceAt(const Pointer& pointer) const;

    bool IsAllowed(std::string_view character) const;
    void SelectAt(int place);
    void MoveTo(int place, bool isSelecting);
    bool TakeSelection();  // removes the selected text; false if there is none
    void Changed();
    void Refresh();
    void ShowMarks();

    Ref<Label> label;
    Ref<Graphic> placeholder;  // seen while there is no text
    std::string text;
    int characterLimit = 0;
    ETextKind kind = ETextKind::Any;
    bool isMultiline = false;

    int caret = 0, anchor = 0;  // the selection lies between them
    std::string composition;
    bool wasCanceled = false;
    Ref<TextMarks> marks;
    Vector2 labelPlace;
    double caretShownSince = 0;
};

}
