#pragma once

#include <string>
#include <utility>

#include "engine/component.h"
#include "engine/ui/label.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

// Shows a localized text on the label on its object, and updates it when the language changes. Nearly every label has
// one.
class LocalizedTextComponent : public engine::Component {
public:
    static void Describe(engine::Description<LocalizedTextComponent>& d);

    void SetText(SharedText text);
    template<class... P> void SetKey(std::string textKey, P&&... parameters) {
        SetText(LocalizedText(std::move(textKey), std::forward<P>(parameters)...));
    }
    void UpdateText();  // call this after the text has changed; without a text, the label is not changed

    engine::Label& TextComponent() const;  // added if there is none
    const std::string& Key() const { return key; }

protected:
    void OnCreated() override;
    void OnStarted() override { UpdateText(); }
    void OnDestroyed() override;

private:
    SharedText AuthoredText() const;

    std::string key;
    bool useTextContent = false;  // if there is no key, the label keeps its own text
    std::string presetId;         // the font preset that the author has chosen
    SharedText localizedText;
};

// For labels that may not have a LocalizedTextComponent yet.
void SetLocalizedText(engine::Label& label, SharedText text);

}
