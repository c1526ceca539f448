#pragma once

#include <string>

#include "engine/callback_list.h"
#include "engine/component.h"

namespace quintara::platform {

// The window of the players' community, which is shown in front of the game.
class IKTplayController : public virtual engine::Living {
public:
    engine::CallbackList<bool> OnLoginStatusChanged;  // true: the player is logged in there
    engine::CallbackList<bool> OnAvailabilityChanged;
    engine::CallbackList<> OnViewAppeared, OnViewDisappeared;
    engine::CallbackList<> OnStartSound, OnStopSound;
    engine::CallbackList<bool> OnActivityStatusChanged;  // true: there is something new

    virtual bool IsEnabled() const = 0;
    virtual bool IsShowing() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void Login(const std::string& userId) = 0;
    virtual void SetPlayerName(const std::string& playerName) = 0;  // does nothing before the login
    virtual bool SetLanguage(const std::string& code) = 0;          // false if the language is not supported
    // Whether the community shows notifications about news itself.
    virtual void SetNotificationEnabled(bool isEnabled) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

class KTplayController : public IKTplayController {
public:
    KTplayController();

    bool IsEnabled() const override;
    bool IsShowing() const override;
    bool IsLoggedIn() const override;
    void Login(const std::string& userId) override;
    void SetPlayerName(const std::string& playerName) override;
    bool SetLanguage(const std::string& code) override;
    void SetNotificationEnabled(bool isEnabled) override;
    void Show() override;
    void Hide() override;
};

// Shows a popup instead of the community. A developer can raise its events by hand. The game does not use it.
class EditorKTplayController : public engine::Component, public IKTplayController {
public:
    static void Describe(engine::Description<EditorKTplayController>& d);

    bool IsEnabled() const override { return isAvailable; }
    bool IsShowing() const override { return isDialogOpen; }
    bool IsLoggedIn() const override { return true; }
    void Login(const std::string& userId) override;
    void SetPlayerName(const std::string& playerName) override;
    bool SetLanguage(const std::string&) override;
    void SetNotificationEnabled(bool isEnabled) override;
    void Show() override;
    void Hide() override;

    void EnableKTPlay() { SetAvailable(true); }
    void DisableKTPlay() { SetAvailable(false); }
    void ShowNewActivity();
    void RemoveActivity();
    void StartSound();
    void StopSound();

private:
    void SetAvailable(bool value);
    void OnDialogClosed();

    bool languageUpdateValid = true;
    bool isAvailable = true, isSoundRunning = false, isDialogOpen = false;
};

}
