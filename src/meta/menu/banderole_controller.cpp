/*
 * Switches between two banners in answer to signals. A context with an area shows the banner with
 * name and number, one with just a title shows the simple banner, and one with neither changes the
 * dimming alone. The last context is remembered so that a repeat does nothing; hiding forgets it,
 * so the same context can show its banner again.
 */
#include "meta/menu/banderole_controller.h"

#include "core/messaging/global_context.h"
#include "player/area_definitions.h"
#include "ui/safearea/screen_safe_area.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

static bool IsBannerUnderNotch() {
    const auto& screen = engine::The<ui::ScreenSafeArea>();
    return screen.HasSafeArea() && ui::Has(screen.IgnoredEdges(), ui::EScreenEdge::Top);
}

void TabBanderole::Describe(engine::Description<TabBanderole>& d) {
    d.Base<Component>().Fields<&TabBanderole::animator>();
}

void TabBanderole::Show(bool dimmed) {
    // Without an argument, Show also clears a dimming that an earlier context left behind.
    Dim(dimmed);
    animator->SetBool("Visible", true);
}

void SimpleTabBanderole::Describe(engine::Description<SimpleTabBanderole>& d) {
    d.Base<TabBanderole>().Fields<&SimpleTabBanderole::txt>();
}

void AreaTabBanderole::Describe(engine::Description<AreaTabBanderole>& d) {
    d.Base<TabBanderole>().Fields<&AreaTabBanderole::areaNameTxt, &AreaTabBanderole::areaNumberTxt>();
}

void AreaTabBanderole::SetText(const player::AreaDefinition& area) {
    // The index counts from 0 and the text from 1: index 4 is shown as 5.
    SetText(ui::LocalizedText(area.areaName), area.areaIndex + 1);
}

void AreaTabBanderole::SetText(ui::SharedText areaName, int areaNumber) {
    areaNameTxt->SetText(std::move(areaName));
    areaNumberTxt->SetKey("map_area_number", areaNumber);
}

void BanderoleController::Describe(engine::Description<BanderoleController>& d) {
    d.Base<Component>().Fields<&BanderoleController::areaBanderole, &BanderoleController::simpleBanderole>();
}

void BanderoleController::OnCreated() {
    GetSignal<ui::ShowBanderoleSignal>().AddListener(engine::Bind<&BanderoleController::ShowBanderole>(this));
    GetSignal<ui::HideBanderoleSignal>().AddListener(engine::Bind<&BanderoleController::HideBanderoles>(this));
}

void BanderoleController::ShowBanderole(const ui::BanderoleContext& context) {
    if (!IsReady() || context == activeContext) return;
    // Returns before the context is stored, so the same context is checked against the screen
    // again when it next arrives.
    if (context.HideInSafeArea() && IsBannerUnderNotch()) return HideBanderoles();
    if (context.area) {
        simpleBanderole->Hide();
        areaBanderole->SetText(*context.area);
        areaBanderole->Show();
    } else if (context.title) {
        areaBanderole->Hide();
        simpleBanderole->SetText(context.title);
        simpleBanderole->Show();
    } else {
        // Both are dimmed, because this branch does not know which one is visible.
        areaBanderole->Dim(context.isDimmed);
        simpleBanderole->Dim(context.isDimmed);
    }
    activeContext = context;
}

void BanderoleController::HideBanderoles() {
    if (!IsReady()) return;
    activeContext.reset();
    areaBanderole->Hide();
    simpleBanderole->Hide();
}

}
