#include "sdk/community.h"

#include "sdk/sheet.h"

namespace quintara::sdk {

void Community::Start() {
    Later([this] { onAvailabilityChanged(isAvailable); });
}

void Community::Login(const std::string&, engine::Callback<const std::optional<ServiceError>&> onDone) {
    Later([this, onDone] {
        isLoggedIn = !failure;
        onDone(failure);
        onLoginStatusChanged(isLoggedIn);
    });
}

void Community::SetName(const std::string&, engine::Callback<const std::optional<ServiceError>&> onDone) {
    Later([this, onDone] { onDone(failure); });
}

void Community::Show() {
    if (isShowing || !isAvailable) return;
    const engine::Callback<> close = engine::Bind(this, [this] { Close(); });
    Sheet::Show({.title = Translate("label_community_sheet"),
                 .text = Translate("label_communityText_sheet"),
                 .buttons = {{Translate("button_ok_popUp"), [close](const std::string&) { close(); }}},
                 .onDismissed = close});
    isShowing = true;
    Later([this] { onAppeared(); });
}

void Community::Dismiss() {
    if (isShowing) Sheet::Current()->Dismiss();
}

void Community::Close() {
    isShowing = false;
    Later([this] { onDisappeared(); });
}

}
