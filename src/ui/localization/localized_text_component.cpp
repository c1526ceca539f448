#include "ui/localization/localized_text_component.h"

#include <unordered_set>

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

namespace {

// Updates all shown texts when the language changes. They share one listener, because a signal searches its whole list
// when a listener is added or removed, and a menu has thousands of labels.
class ShownTexts : public virtual engine::Living {
public:
    ShownTexts() {
        core::GlobalContext::GetSignal<LanguageChangedSignal>().AddListener(engine::Bind<&ShownTexts::Update>(this));
    }

    std::unordered_set<LocalizedTextComponent*> components;

private:
    void Update() {
        for (LocalizedTextComponent* const component : std::vector(components.begin(), components.end())) {
            component->UpdateText();
        }
    }
};

}

void LocalizedTextComponent::Describe(engine::Description<LocalizedTextComponent>& d) {
    using D = LocalizedTextComponent;
    d.Base<Component>().Fields<&D::key, &D::useTextContent, &D::presetId>().Call<&D::UpdateText>("UpdateText");
}

engine::Label& LocalizedTextComponent::TextComponent() const { return Object().GetOrAdd<engine::Label>(); }

void LocalizedTextComponent::SetText(SharedText text) {
    localizedText = std::move(text);
    UpdateText();
}

void LocalizedTextComponent::UpdateText() {
    if (localizedText) TextComponent().SetText(localizedText.Localize());
}

SharedText LocalizedTextComponent::AuthoredText() const {
    if (!key.empty()) return LocalizedText(key);
    if (useTextContent) return {};  // no text of its own: the label keeps what it shows
    return EmptyText();
}

// Keeps a text that code has already set on a new copy. The text is shown at once, because the copy may be drawn before
// its OnStarted.
void LocalizedTextComponent::OnCreated() {
    if (!localizedText) localizedText = AuthoredText();
    UpdateText();
    engine::The<ShownTexts>().components.insert(this);
}

void LocalizedTextComponent::OnDestroyed() { engine::The<ShownTexts>().components.erase(this); }

void SetLocalizedText(engine::Label& label, SharedText text) {
    label.Object().GetOrAdd<LocalizedTextComponent>().SetText(std::move(text));
}

}
