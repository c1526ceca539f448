/*
 * Splits access to stored settings into a reading and a writing interface, and implements both in
 * one service on the engine's preferences. Few kinds of value reach the store: bools travel as
 * ints, and bytes and enums as text. Enums are converted in templates of the interfaces
 * themselves, so an implementation never sees an enum type. Both interfaces inherit IService
 * virtually, so the service contains that base once.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "core/messaging/binding.h"
#include "engine/bytes.h"
#include "engine/enum_names.h"

namespace quintara::toolbox {

// Settings that the device stores for its user, by key. A missing key gives the default.
class ILocalStorageReader : public virtual core::IService {
public:
    // Lets a caller tell a missing key from a stored value that equals the default.
    virtual bool HasValue(std::string_view key) const = 0;
    virtual std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) const = 0;
    virtual float GetFloat(std::string_view key, float defaultValue) const = 0;
    virtual bool GetBool(std::string_view key, bool defaultValue) const = 0;
    virtual std::string GetString(std::string_view key, std::string_view defaultValue) const = 0;
    virtual engine::Bytes GetBytes(std::string_view key) const = 0;  // empty when missing
    template<class T> T GetEnum(std::string_view key, T defaultValue) const {
        // The default covers a missing key only. Stored text that is neither a member's name nor a
        // number makes ParseEnum throw.
        if (!HasValue(key)) return defaultValue;
        return static_cast<T>(ParseEnum(GetString(key, ""), engine::EnumMembers<T>()));
    }

private:
    using EnumMembers = std::span<const std::pair<int, std::string_view>>;
    // Works on plain ints, so one function serves every enum type, and GetEnum casts the result
    // back.
    static int ParseEnum(std::string_view text, EnumMembers members);
};

// Numbers, bools and texts are saved at once. Bytes, enums and deletions wait for the next such call, or up to a
// second.
class ILocalStorageWriter : public virtual core::IService {
public:
    virtual void SetInt(std::string_view key, std::int32_t value) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual void SetBool(std::string_view key, bool value) = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    virtual void SetBytes(std::string_view key, std::span<const std::uint8_t> bytes) = 0;
    virtual void Delete(std::string_view key) = 0;
    // Uses SetTextUnsaved because SetString would save at once.
    template<class T> void SetEnum(std::string_view key, T value) { SetTextUnsaved(key, engine::EnumName(value)); }

private:
    // Private, yet implementations must override it, since SetEnum calls it.
    virtual void SetTextUnsaved(std::string_view key, std::string_view text) = 0;
};

// Stores everything in engine::Preferences: bools as 1 or 0, bytes as Base64, enums as their member's name.
class PreferenceStoreService : public ILocalStorageReader, public ILocalStorageWriter {
public:
    bool HasValue(std::string_view key) const override;
    std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) const override;
    float GetFloat(std::string_view key, float defaultValue) const override;
    // The default is passed on as 1 or 0, and a stored int other than 0, such as 2, reads as true.
    bool GetBool(std::string_view key, bool defaultValue) const override { return GetInt(key, defaultValue) != 0; }
    std::string GetString(std::string_view key, std::string_view defaultValue) const override;
    engine::Bytes GetBytes(std::string_view key) const override { return engine::FromBase64(GetString(key, "")); }

    void SetInt(std::string_view key, std::int32_t value) override;
    void SetFloat(std::string_view key, float value) override;
    // The bool converts to 1 or 0, and SetInt also does the saving.
    void SetBool(std::string_view key, bool value) override { SetInt(key, value); }
    void SetString(std::string_view key, std::string_view value) override;
    void SetBytes(std::string_view key, std::span<const std::uint8_t> bytes) override {
        // The bytes can be read back at once with GetBytes, but this call does not save them.
        SetTextUnsaved(key, engine::ToBase64(bytes));
    }
    void Delete(std::string_view key) override;

private:
    void SetTextUnsaved(std::string_view key, std::string_view text) override;
};

}
