/*
 * Turns a user with 2000 items into JSON and back, to measure the throughput of the field
 * descriptions that both directions share.
 */
#include <benchmark/benchmark.h>

#include "engine/description.h"

namespace {

using namespace quintara::engine;

struct Item {
    static void Describe(Description<Item>& d) {
        d.Field<&Item::id>("id")
            .Field<&Item::name>("name")
            .Field<&Item::level>("level")
            .Field<&Item::share>("share")
            .Field<&Item::cards>("cards");
    }
    std::int64_t id = 0;
    std::string name;
    int level = 0;
    float share = 0;
    std::vector<int> cards;
};

struct User {
    static void Describe(Description<User>& d) { d.Field<&User::name>("name").Field<&User::items>("items"); }
    std::string name;
    std::vector<Item> items;
};

User LargeUser() {
    User user{"Maren", std::vector<Item>(2000)};
    // The values vary with the index: item 30 gets id 1'000'000'030, level 6, share 30 / 7 and a
    // last card of 30.
    for (int i = 0; auto& item : user.items)
        item = {1'000'000'000LL + i++, "Spell of the night", i % 12, i / 7.0f, {1, 2, 3, i}};
    return user;
}

void WriteRecord(benchmark::State& state) {
    const User user = LargeUser();
    std::size_t size = 0;
    for (auto _ : state) size += ToJson(user).size();
    // The size already adds up over all passes, so it isn't multiplied by the iterations, unlike
    // the single text in ReadRecord.
    state.SetBytesProcessed(static_cast<std::int64_t>(size));
}
BENCHMARK(WriteRecord)->Unit(benchmark::kMicrosecond);

void ReadRecord(benchmark::State& state) {
    const std::string text = ToJson(LargeUser());
    for (auto _ : state) {
        // A new user for each pass starts empty; its construction and destruction are part of the
        // measured time.
        User user;
        FromJson(user, text);
        benchmark::DoNotOptimize(user.items.size());
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
    state.SetLabel(std::to_string(text.size() / 1000) + " KB");
}
BENCHMARK(ReadRecord)->Unit(benchmark::kMicrosecond);

}
