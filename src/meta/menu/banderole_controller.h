#pragma once

#include <optional>

#include "engine/animation/animator.h"
#include "ui/dialogs/top_hud.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A banner at the top of the menu. Its animator has the bools "Visible" and "Dimmed".
class TabBanderole : public engine::Component {
public:
    static void Describe(engine::Description<TabBanderole>& d);

    void Show(bool dimmed = false);
    void Dim(bool dimmed) { animator->SetBool("Dimmed", dimmed); }
    void Hide() { animator->SetBool("Visible", false); }

private:
    engine::Ref<engine::Animator> animator;
};

class SimpleTabBanderole : public TabBanderole {
public:
    static void Describe(engine::Description<SimpleTabBanderole>& d);
    void SetText(ui::SharedText text) { txt->SetText(std::move(text)); }

private:
    engine::Ref<ui::LocalizedTextComponent> txt;
};

class AreaTabBanderole : public TabBanderole {
public:
    static void Describe(engine::Description<AreaTabBanderole>& d);
    void SetText(const player::AreaDefinition& area);
    void SetText(ui::SharedText areaName, int areaNumber);

private:
    engine::Ref<ui::LocalizedTextComponent> areaNameTxt, areaNumberTxt;
};

// Shows the banner that the screen in front asks for: the one with a title, the one with an area's name, or none.
class BanderoleController : public engine::Component {
public:
    static void Describe(engine::Description<BanderoleController>& d);

    bool IsReady() const { return areaBanderole && simpleBanderole; }
    void ShowBanderole(const ui::BanderoleContext& context);
    void HideBanderoles();

protected:
    void OnCreated() override;

private:
    engine::Ref<AreaTabBanderole> areaBanderole;
    engine::Ref<SimpleTabBanderole> simpleBanderole;
    std::optional<ui::BanderoleContext> activeContext;
};

}
