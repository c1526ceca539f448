#pragma once

#include <string>

#include "engine/life.h"
#include "engine/promise.h"
#include "platform/sdk_settings.h"

namespace quintara::platform {

class IRequestUpdateProvider : public virtual engine::Living {
public:
    // Returns how many of the player's requests have an unseen answer. With `refresh`, the requests are fetched first.
    virtual engine::Promise<int> ProvideUpdateCount(bool refresh) = 0;
};

class ISupportToolImpl {
public:
    virtual ~ISupportToolImpl() = default;
    virtual void Initialize(const std::string& userId) = 0;
    virtual void ShowRequestList() = 0;
    virtual void ShowHelpCenter() = 0;
    virtual IRequestUpdateProvider& GetUpdateProvider() = 0;
    virtual void SetLanguage(const std::string& languageCode) = 0;
};

class ZendeskUpdateProvider : public IRequestUpdateProvider {
public:
    engine::Promise<int> ProvideUpdateCount(bool refresh) override;
};

// Sends the player's current data to the help desk whenever it opens a screen.
class ZendeskImpl : public ISupportToolImpl {
public:
    explicit ZendeskImpl(ZendeskConfig config) : config(std::move(config)) {}

    void Initialize(const std::string& userId) override;
    void ShowRequestList() override;
    void ShowHelpCenter() override;
    IRequestUpdateProvider& GetUpdateProvider() override { return updateProvider; }
    void SetLanguage(const std::string& languageCode) override;

private:
    ZendeskConfig config;
    ZendeskUpdateProvider updateProvider;
};

// These two are for builds without a help desk.
class EditorRequestUpdateProvider : public IRequestUpdateProvider {
public:
    static int& UpdateCount();  // the number that all instances report; the help desk's stand-in adds it, too
    engine::Promise<int> ProvideUpdateCount(bool refresh) override;
};

class EditorSupportToolImpl : public ISupportToolImpl {
public:
    void Initialize(const std::string&) override {}
    void ShowRequestList() override { ShowHelpCenter(); }
    void ShowHelpCenter() override;
    IRequestUpdateProvider& GetUpdateProvider() override { return updateProvider; }
    void SetLanguage(const std::string& languageCode) override;

private:
    EditorRequestUpdateProvider updateProvider;
};

}
