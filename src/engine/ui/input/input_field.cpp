/*
 * Lets the player edit a UTF-8 text on a label and draws its selection and caret. Insert and OnKey
 * change the text and go on to Refresh, while moves of the caret go through MoveTo to ShowMarks.
 * The selection is the byte range between caret and anchor, and both must stay within the text. A
 * composition is kept apart from the text and only appears on the label. SelectAt registers the
 * field with Input and creates the marks; OnDeselected removes them and puts the label back.
 */
#include "engine/ui/input/input_field.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/time.h"
#include "engine/ui/input/clipboard.h"
#include "engine/ui/input/input.h"
#include "engine/ui/screen.h"
#include "engine/unicode.h"

namespace quintara::engine {

namespace {

constexpr std::string_view dot = "\u2022";  // stands for a secret character

// In UTF-8 the bytes after the first one of a character have the form 10xxxxxx.
bool IsInsideCharacter(char byte) { return (static_cast<unsigned char>(byte) & 0xc0) == 0x80; }

int CountCharacters(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(text, [](char byte) { return !IsInsideCharacter(byte); }));
}

// Limits count as the backend does: an emoji takes two characters.
int Length(std::string_view text) { return static_cast<int>(Utf16Length(text)); }

}

void TextMarks::Describe(Description<TextMarks>& d) { d.Base<Graphic>(); }

// A selected field calls this in each frame, so the mesh is only marked for rebuilding when
// something differs, as when the caret blinks.
void TextMarks::Show(std::vector<Rect> selection, const Rect& newCaret) {
    if (selection == selected && newCaret == caret) return;
    selected = std::move(selection);
    caret = newCaret;
    SetDirty();
}

void TextMarks::Fill(Mesh& mesh) {
    for (const Rect& area : selected) mesh.AddQuad(area, GetColor().WithAlpha(0.3f));
    mesh.AddQuad(caret, GetColor());
}

void InputField::Describe(Description<InputField>& d) {
    using D = InputField;
    d.Base<Selectable>()
        .Fields<&D::label, &D::placeholder, &D::text, &D::characterLimit, &D::kind>()
        .Field<&D::isMultiline>("multiline")
        .Field<&D::OnValueChanged>("onValueChanged")
        .Field<&D::OnSubmit>("onSubmit")
        .Field<&D::OnEndEdit>("onEndEdit");
}

void InputField::OnCreated() { Refresh(); }

void InputField::OnDisabled() {
    Deselect();
    Selectable::OnDisabled();
}

void InputField::SetText(std::string value) {
    if (value == text) return;
    text = std::move(value);
    caret = anchor = static_cast<int>(text.size());
    composition.clear();
    SetCharacterLimit(characterLimit);
    Changed();
}

void InputField::SetCharacterLimit(int value) {
    characterLimit = value;
    if (characterLimit > 0) text.resize(Utf16Start(text, characterLimit).size());
    // Shown inserts the composition at the caret, and std::string::insert throws beyond the end,
    // so both positions are cut back before Refresh.
    caret = std::min(caret, static_cast<int>(text.size()));
    anchor = std::min(anchor, static_cast<int>(text.size()));
    Refresh();
}

bool InputField::IsSelected() const { return The<Input>().TextField() == this; }

void InputField::Select() { SelectAt(static_cast<int>(text.size())); }

void InputField::SelectAt(int place) {
    if (IsSelected() || !IsInteractable()) return;
    wasCanceled = false;
    caret = anchor = place;
    caretShownSince = The<Clock>().SecondsSinceStart();
    if (label) {
        // ShowMarks measures the shift of the label from this place, and OnDeselected restores it.
        labelPlace = label->GetTransform().AnchoredPosition();
        marks = &label->Object().Add<TextMarks>();
        marks->SetColor(label->GetColor());
    }
    The<Input>().SetTextField(this);
    ShowMarks();
}

void InputField::SelectAll() {
    Select();
    anchor = 0;
    ShowMarks();
}

void InputField::Deselect() {
    if (IsSelected()) The<Input>().SetTextField(nullptr);
}

void InputField::OnDeselected() {
    composition.clear();
    // With marks empty, the ShowMarks inside Refresh returns at once and cannot shift the label
    // again.
    Destroy(std::exchange(marks, nullptr).Get());
    if (label) label->GetTransform().SetAnchoredPosition(labelPlace);
    Refresh();
    OnEndEdit(text);
}

void InputField::OnKey(const KeyEvent& key) {
    const int end = static_cast<int>(text.size());
    const auto [first, last] = std::minmax({caret, anchor});
    const Rect line = CaretAt(caret);
    if (key.isBack) {
        // Set before Deselect, so that it already holds when OnEndEdit is raised.
        wasCanceled = true;
        return Deselect();
    }
    if (key.name == "Left") return MoveTo(Step(caret, -1), key.hasShift);
    if (key.name == "Right") return MoveTo(Step(caret, 1), key.hasShift);
    if (key.name == "Home") return MoveTo(0, key.hasShift);
    if (key.name == "End") return MoveTo(end, key.hasShift);
    if (key.name == "Up") return MoveTo(PlaceAt(line.Center() + Vector2{0, line.height}), key.hasShift);
    if (key.name == "Down") return MoveTo(PlaceAt(line.Center() - Vector2{0, line.height}), key.hasShift);
    if (key.name == "Backspace" || key.name == "Delete") {
        // Without a selection the key first selects the neighbouring character. Backspace at the
        // start steps from 0 to 0, so TakeSelection finds nothing and no change is reported.
        if (first == last) anchor = Step(caret, key.name == "Delete" ? 1 : -1);
        if (TakeSelection()) Changed();
    } else if (key.name == "Return" || key.name == "Keypad Enter") {
        if (isMultiline) return Insert("\n");
        OnSubmit(text);
        Deselect();
    } else if (key.hasControl && key.name == "A") {
        anchor = 0;
        MoveTo(end, true);
    } else if (key.hasControl && key.name == "V") {
        Insert(The<Clipboard>().Text());
    } else if (key.hasControl && (key.name == "C" || key.name == "X") && first != last && kind != ETextKind::Secret) {
        The<Clipboard>().SetText(text.substr(first, last - first));
        if (key.name == "X" && TakeSelection()) Changed();
    }
}

// The selection goes first, so its room counts for the new text. Characters that are not allowed
// are skipped, but the first one that does not fit ends the loop: with a limit of 5 and the text
// "abcd", an emoji takes room from 1 to -1 and is not added. Removing a selection alone also
// counts as a change.
void InputField::Insert(std::string_view entered) {
    composition.clear();
    bool isNew = TakeSelection();
    int room = characterLimit > 0 ? characterLimit - Length(text) : std::numeric_limits<int>::max();
    while (!entered.empty()) {
        std::size_t size = 1;
        while (size < entered.size() && IsInsideCharacter(entered[size])) ++size;
        const std::string_view character = entered.substr(0, size);
        entered.remove_prefix(size);
        if (!IsAllowed(character)) continue;
        room -= Length(character);
        if (room < 0) break;
        text.insert(caret, character);
        caret += static_cast<int>(size);
        isNew = true;
    }
    anchor = caret;
    if (isNew) Changed();
}

bool InputField::IsAllowed(std::string_view character) const {
    const char first = character.front();
    if (first == '\n') return isMultiline;
    // Where char is signed, the first byte of a multi-byte character is negative, and without the
    // cast it would be refused as a control character. Carriage returns are refused here too, so a
    // pasted Windows line end keeps only its line feed.
    if (static_cast<unsigned char>(first) < 32) return false;
    if (kind != ETextKind::Integer && kind != ETextKind::Decimal) return true;
    if (first == '-') return caret == 0 && !text.starts_with('-');
    if (first == '.') return kind == ETextKind::Decimal && text.find('.') == text.npos;
    return first >= '0' && first <= '9';
}

void InputField::SetComposition(std::string value) {
    composition = std::move(value);
    Refresh();
}

void InputField::MoveTo(int place, bool isSelecting) {
    caret = place;
    if (!isSelecting) anchor = caret;
    // Restarts the blinking, so the caret is visible right after a move.
    caretShownSince = The<Clock>().SecondsSinceStart();
    ShowMarks();
}

bool InputField::TakeSelection() {
    const auto [first, last] = std::minmax({caret, anchor});
    if (first == last) return false;
    text.erase(first, last - first);
    caret = anchor = first;
    return true;
}

void InputField::Changed() {
    caretShownSince = The<Clock>().SecondsSinceStart();
    Refresh();
    OnValueChanged(text);
}

void InputField::Refresh() {
    const std::string shown = Shown();
    if (placeholder) placeholder->SetEnabled(shown.empty());
    if (!label) return;
    TextStyle style = label->Style();
    style.hasTags = false;
    style.doesWrap = isMultiline;
    if (!(style == label->Style())) label->SetStyle(style);
    label->SetText(shown);
    ShowMarks();
}

std::string InputField::Shown() const {
    std::string shown;
    if (kind == ETextKind::Secret) {
        for (int i = CountCharacters(text + composition); i > 0; --i) shown += dot;
        return shown;
    }
    shown = text;
    return shown.insert(caret, composition);
}

int InputField::ShownPlace(int place) const {
    // The composition is shown just before the caret, so the caret and everything behind it move
    // by its size.
    if (place >= caret) place += static_cast<int>(composition.size());
    if (kind != ETextKind::Secret) return place;
    // Each dot takes three bytes. Without a composition, place 3 in "aéb" has two characters
    // before it and becomes byte 6 on the label.
    return CountCharacters((text + composition).substr(0, place)) * static_cast<int>(dot.size());
}

// Passes over the inner bytes of a character and stops at the ends: from 1 in "aé", a step forward
// skips 2 and returns 3. The range is tested before the byte is read.
int InputField::Step(int place, int direction) const {
    const int end = static_cast<int>(text.size());
    do {
        place += direction;
    } while (place > 0 && place < end && IsInsideCharacter(text[place]));
    return std::clamp(place, 0, end);
}

// Lines end where the label wraps them, and at line breaks, which have no glyphs.
Rect InputField::CaretAt(int place) const {
    if (!label) return {};
    const TextLayout& layout = label->Layout();
    const std::string& shown = label->Text();
    const int end = std::min(ShownPlace(place), static_cast<int>(shown.size()));
    int line = 0;
    float x = layout.Lines().front().x;
    auto glyph = layout.Glyphs().begin();
    // The caret stands at the right edge of the last glyph before it, or at the start of a line
    // after a line break. Where a line wraps without a break, it stays at the end of the upper
    // line until a glyph of the next one is passed.
    for (int at = 0; at < end; ++at) {
        if (shown[at] == '\n') {
            x = layout.Lines()[++line].x;
        } else if (glyph != layout.Glyphs().end() && glyph->offset == at) {
            line = glyph->line;
            x = glyph->x + glyph->width;
            ++glyph;
        }
    }
    const TextLayout::Line& found = layout.Lines()[line];
    return {x, found.baseline - found.descent, 3, found.ascent + found.descent};
}

int InputField::PlaceAt(Vector2 point) const {
    int best = 0;
    std::pair smallest{std::numeric_limits<float>::infinity(), 0.0f};  // the nearest line counts first
    // Tries the places from 0 to the end, so an empty text gives 0. Of equally near places the
    // first wins.
    for (int place = 0;; place = Step(place, 1)) {
        const Vector2 way = CaretAt(place).Center() - point;
        const std::pair distance{std::abs(way.y), std::abs(way.x)};
        if (distance < smallest) {
            smallest = distance;
            best = place;
        }
        if (place == static_cast<int>(text.size())) return best;
    }
}

int InputField::PlaceAt(const Pointer& pointer) const {
    return label ? PlaceAt(ScreenToLocal(label->GetTransform(), pointer.position)) : 0;
}

void InputField::ShowMarks() {
    if (!marks || !label) return;
    std::vector<Rect> selection;
    const auto [first, last] = std::minmax({caret, anchor});
    for (int place = first; place < last; place = Step(place, 1)) {
        const Rect from = CaretAt(place), to = CaretAt(Step(place, 1));
        // A step that does not lead to the right, as from the end of a line back to the start of
        // the next, gives no area.
        if (to.x > from.x) selection.push_back({from.x, from.y, to.x - from.x, from.height});
    }
    const Rect caretArea = CaretAt(caret);
    const double time = The<Clock>().SecondsSinceStart() - caretShownSince;
    // Visible in the first half of each second since the last move or change.
    marks->Show(std::move(selection), std::fmod(time, 1) < 0.5 ? caretArea : Rect());

    // A text that does not fit follows its caret: a single line sideways, several lines up and down.
    Transform& place = label->GetTransform();
    const Rect area = place.LocalRect();
    const auto& lines = label->Layout().Lines();
    const float top = lines.front().baseline + lines.front().ascent;
    const float bottom = lines.back().baseline - lines.back().descent;
    // The current shift is kept as long as the caret stays in view. If the label spans 0 to 200
    // and the caret 250 to 253, shift.x goes from 0 to -53. With the caret back at 240 it remains
    // -53, which lies within the limits of -240 and -43.
    Vector2 shift = place.AnchoredPosition() - labelPlace;
    shift.x = std::max(shift.x, area.x - caretArea.x);
    shift.x = std::min(shift.x, area.x + area.width - caretArea.x - caretArea.width);
    shift.y = std::min(shift.y, area.y + area.height - caretArea.y - caretArea.height);
    shift.y = std::max(shift.y, area.y - caretArea.y);
    if (isMultiline || lines.front().width <= area.width) shift.x = 0;
    if (!isMultiline || top - bottom <= area.height) shift.y = 0;
    place.SetAnchoredPosition(labelPlace + shift);
}

void InputField::OnFrame() {
    if (marks) ShowMarks();
}

void InputField::OnPointerDown(const Pointer& pointer) {
    Selectable::OnPointerDown(pointer);
    // Also sets the anchor from which OnDrag selects. A field that is not selected yet waits for
    // the click, so a press that becomes a drag does not select it.
    if (IsSelected()) MoveTo(PlaceAt(pointer), false);
}

void InputField::OnPointerClick(const Pointer& pointer) { SelectAt(PlaceAt(pointer)); }

bool InputField::AcceptsDrag(Vector2 way) const { return IsSelected() && std::abs(way.x) > std::abs(way.y); }

void InputField::OnDrag(const Pointer& pointer) {
    if (IsSelected()) MoveTo(PlaceAt(pointer), true);
}

}
