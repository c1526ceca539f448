#pragma once

#include <string>
#include <utility>

#include "engine/component.h"
#include "engine/ui/label.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

// Shows a text on the label beside it, and shows it anew when the language changes. Nearly every label has one.
class LocalizedTextComponent : public engine::Component {
public:
    static void Describe(engine::Description<LocalizedTextComponent>& d);

    void SetText(SharedText text);
    template<class... P> void SetKey(std::string textKey, P&&... parameters) {
        SetText(LocalizedText(std::move(textKey), std::forward<P>(parameters)...));
    }
    void UpdateText();  // when its text has changed; without a text it leaves the label alone

    engine::Label& TextComponent() const;  // made when there is none
    const std::string& Key() const { return key; }

protected:
    void OnCreated() override;
    void OnStarted() override { UpdateText(); }
    void OnDestroyed() override;

private:
    SharedText AuthoredText() const;

    std::string key;
    bool useTextContent = false;  // without a key: the label's own text stays
    std::string presetId;         // the looks that its author chose
    SharedText localizedText;
};

// For labels that may have no such component yet.
void SetLocalizedText(engine::Label& label, SharedText text);

}
