#pragma once

// They come with the game, and open in the device's browser.
namespace quintara::meta {

void ShowPrivacyPolicy();
void ShowTermsOfService();

}
