/*
 * Stores values of several types under one key and reads them back as others, which shows the
 * stored form: booleans as integers, bytes as Base64 text, enums as text. Each step builds on the
 * value that the one before it left under "key".
 */
#include "toolbox/storage/preference_store.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "engine/text.h"

namespace quintara::toolbox {
namespace {

enum class ESound { None, Music, Effects, Voices = 4 };

TEST(PreferenceStore, MapsEachTypeOntoTheThreeStoredOnes) {
    TestWorld world;
    PreferenceStoreService store;

    EXPECT_TRUE(store.GetBool("key", true));
    store.SetBool("key", true);
    EXPECT_EQ(store.GetInt("key", 0), 1);
    // Whatever is not 0 reads as true, not just the 1 that SetBool writes.
    store.SetInt("key", 7);
    EXPECT_TRUE(store.GetBool("key", false));
    store.Delete("key");
    EXPECT_FALSE(store.HasValue("key"));

    EXPECT_EQ(store.GetBytes("key"), engine::Bytes());
    // Empty bytes still make an entry, though GetBytes gives the same for an absent key; HasValue
    // tells them apart.
    store.SetBytes("key", {});
    EXPECT_TRUE(store.HasValue("key"));
    store.SetBytes("key", engine::Bytes{0, 255});
    EXPECT_EQ(store.GetString("key", ""), "AP8=");
    EXPECT_EQ(store.GetBytes("key"), (engine::Bytes{0, 255}));
}

TEST(PreferenceStore, ReadsEnumsByNameNumberAndList) {
    TestWorld world;
    PreferenceStoreService store;

    EXPECT_EQ(store.GetEnum("key", ESound::Effects), ESound::Effects);
    // 9 has no name among the enumerators and must survive the round trip nonetheless.
    for (const auto value : {ESound::Voices, ESound(9)}) {
        store.SetEnum("key", value);
        EXPECT_EQ(store.GetEnum("key", ESound::None), value);
    }
    // Spaces around a name are ignored, and names in a list are combined: 1 | 4 is 5.
    for (const auto& [text, value] : {std::pair(" Music ", 1), {"-3", -3}, {"Music, Voices", 5}}) {
        store.SetString("key", text);
        EXPECT_EQ(store.GetEnum("key", ESound::None), ESound(value)) << text;
    }
    // Text that is present but unreadable throws instead of giving the default. Case matters, and
    // a list may not end in a comma.
    for (const auto* text : {"", "music", "Music,", "1x"}) {
        store.SetString("key", text);
        EXPECT_THROW(store.GetEnum("key", ESound::None), engine::FormatError) << text;
    }
}

}
}
