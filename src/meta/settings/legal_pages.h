#pragma once

// The pages are part of the game, and open in the device's browser.
namespace quintara::meta {

void ShowPrivacyPolicy();
void ShowTermsOfService();

}
