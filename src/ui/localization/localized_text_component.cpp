#include "ui/localization/localized_text_component.h"

#include <unordered_set>

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

namespace {

// They listen together: a signal searches its list whenever it takes or loses a listener, and a menu has thousands of
// labels.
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

// What code has set on a new copy counts. The first frame may begin only after the copy was drawn, so it speaks at
// once.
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
