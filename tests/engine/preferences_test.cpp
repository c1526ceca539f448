/*
 * Checks that preferences survive closing, damage, a full disk and a sudden death of the process.
 * A typical test writes through one Preferences object and reads through a second one on the same
 * file, so that the values must really have been stored. Blocks in braces end the first object,
 * which writes pending changes, before the second opens the file. The last test does the writing
 * in a child process and kills it at random moments.
 */
#include "engine/preferences.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <bit>
#include <fstream>
#include <random>

#include "engine/error.h"
#include "engine/test_world.h"
#include "engine/time.h"
#include "scratch_folder.h"

namespace quintara::engine {
namespace {

namespace fs = std::filesystem;
using namespace std::string_literals;

// Limits the size of files, which has the same effect as a full disk.
class FileSizeLimit {
public:
    // Only the soft limit is lowered. The hard limit stays, as an ordinary process could not raise
    // it again afterwards.
    explicit FileSizeLimit(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit limit{bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    // The limit goes first and the signal handling second. The other way round, a write in between
    // could end the process.
    ~FileSizeLimit() {
        setrlimit(RLIMIT_FSIZE, &before);
        signal(SIGXFSZ, signalBefore);
    }

private:
    rlimit before{};
    // By default this signal ends a process that exceeds the limit. Ignored, it lets the write
    // fail with an error instead. As a member initializer it runs before the constructor's body
    // sets the limit.
    const sighandler_t signalBefore = signal(SIGXFSZ, SIG_IGN);
};

class PreferencesTest : public testing::Test {
protected:
    const ScratchFolder folder;
    // The folder must be declared first, since its path is used here. The subfolder "user" doesn't
    // exist yet, so opening has to create it.
    const fs::path file = folder.path / "user" / "preferences.db";
};

TEST_F(PreferencesTest, KeepsEveryKindOfValue) {
    // The s suffix keeps the part after the zero byte, which a plain C string would lose.
    const std::string text = "caf\xC3\xA9 \0 'quoted'; --"s;
    // This is a NaN with extra bits set. NaN is unequal to itself, so the test compares the bits,
    // which must return unchanged.
    const auto oddNumber = std::bit_cast<float>(0x7FA00001u);
    {
        Preferences preferences;
        preferences.Open(file);
        preferences.SetInt("int", -2147483647 - 1);
        preferences.SetFloat("float", oddNumber);
        preferences.SetFloat("zero", -0.0f);
        preferences.SetString("text", text);
        preferences.SetString("empty", "");
        preferences.SetInt("gone", 1);
        preferences.Save();
        // Deleted after the explicit save, so this change reaches the file only when the object is
        // destroyed.
        preferences.Delete("gone");
        EXPECT_FALSE(preferences.Has("gone"));
    }
    Preferences preferences;
    preferences.Open(file);
    EXPECT_EQ(preferences.GetInt("int", 0), -2147483647 - 1);
    EXPECT_EQ(std::bit_cast<unsigned>(preferences.GetFloat("float", 0)), 0x7FA00001u);
    // -0.0 compares equal to 0.0, so only the sign bit tells whether it was kept.
    EXPECT_TRUE(std::signbit(preferences.GetFloat("zero", 1)));
    EXPECT_EQ(preferences.GetString("text", ""), text);
    EXPECT_EQ(preferences.GetString("empty", "default"), "");
    EXPECT_FALSE(preferences.Has("gone"));
    EXPECT_EQ(preferences.GetInt("text", 7), 7);  // stored with another type

    struct stat status;
    ASSERT_EQ(stat(file.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    ASSERT_EQ(stat(file.parent_path().c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0700u);
}

TEST_F(PreferencesTest, SavesByItselfWithinASecond) {
    TestWorld world;
    Preferences preferences;
    preferences.Open(file);
    // A second object sees only what has reached the file, not what the first still holds in
    // memory.
    const auto isSaved = [&] {
        Preferences others;
        others.Open(file);
        return others.Has("key");
    };
    preferences.Update();
    preferences.SetInt("key", 1);
    The<Clock>().Advance(0.9);
    preferences.Update();
    EXPECT_FALSE(isSaved());
    // Now 0.9 + 0.2 = 1.1 seconds have passed since the change, so the next update has to save.
    The<Clock>().Advance(0.2);
    preferences.Update();
    EXPECT_TRUE(isSaved());
}

TEST_F(PreferencesTest, SetsADamagedFileAside) {
    fs::create_directories(file.parent_path());
    const auto write = [&](const std::string& content) { std::ofstream(file, std::ios::binary) << content; };
    const auto read = [](const fs::path& path) {
        std::ifstream stream(path, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    };
    {
        Preferences preferences;
        preferences.Open(file);
        for (int i = 0; i < 500; ++i) preferences.SetString("key" + std::to_string(i), std::string(100, 'x'));
    }
    const std::string whole = read(file);
    std::string overwritten = whole;
    // Replaces 5000 bytes in the middle by as many others, so the beginning and the length still
    // look right.
    overwritten.replace(whole.size() / 2, 5000, 5000, '\x7F');

    for (const auto& damaged : {std::string("not a database, but long enough to be taken for one"),
                                whole.substr(0, whole.size() / 2), overwritten}) {
        write(damaged);
        // The first opening sets the damaged file aside and starts empty. The second must find the
        // value stored by the first, which proves that the new file works.
        for (const bool isNew : {true, false}) {
            Preferences preferences;
            preferences.Open(file);
            EXPECT_FALSE(preferences.Has("key1"));
            EXPECT_EQ(preferences.Has("new"), !isNew);
            preferences.SetInt("new", 1);
        }
        EXPECT_EQ(read(file.string() + ".damaged"), damaged);
    }
}

TEST_F(PreferencesTest, RefusesAPathThatHoldsSomethingElse) {
    EXPECT_NO_THROW(Preferences::CheckFile(file)) << "not there yet";
    Preferences().Open(file);
    EXPECT_NO_THROW(Preferences::CheckFile(file));
    EXPECT_THROW(Preferences::CheckFile(file.parent_path()), Error);
    for (const char* const content : {"x", "My shopping list"}) {
        std::ofstream(file) << content;
        EXPECT_THROW(Preferences::CheckFile(file), Error) << content;
    }
    fs::remove(file);
    Preferences().Open(file);
    // The file keeps its beginning but loses the rest, so it still looks like a database and fails
    // only when it is read.
    fs::resize_file(file, 4096);
    EXPECT_THAT(
        [&] { Preferences::CheckFile(file); },
        testing::ThrowsMessage<Error>(testing::HasSubstr("cannot be opened: database disk image is malformed")));
}

TEST_F(PreferencesTest, AFullDiskHidesNothingAndIsWrittenToAgainOnceThereIsRoom) {
    {
        Preferences preferences;
        preferences.Open(file);
        preferences.SetInt("old", 1);
    }
    {
        Preferences preferences;
        // Declared after the preferences and therefore destroyed before them: the limit is lifted
        // first, and the preferences can still write the new value when they close.
        const FileSizeLimit almostFull(20'000);
        preferences.Open(file);
        EXPECT_EQ(preferences.GetInt("old", 0), 1);
        preferences.SetInt("new", 2);
    }
    Preferences preferences;
    preferences.Open(file);
    EXPECT_EQ(preferences.GetInt("new", 0), 2);
}

TEST_F(PreferencesTest, WorksWithoutAFile) {
    fs::create_directories(file);  // a folder where the file should be
    Preferences preferences;
    preferences.Open(file);
    preferences.SetInt("key", 1);
    preferences.Save();
    EXPECT_EQ(preferences.GetInt("key", 0), 1);
    EXPECT_TRUE(fs::is_directory(file));
    EXPECT_THAT([&] { preferences.OpenAlone(file); }, testing::ThrowsMessage<Error>(testing::HasSubstr(file)));
    // /dev/null is not a folder, so there can't be a file below it that would be ignored. That
    // case is accepted, unlike the folder above.
    EXPECT_NO_THROW(preferences.OpenAlone("/dev/null/preferences.db")) << "no file can be there";
}

// The same generation gives the same record, so the parent can compute what the child wrote.
// Lengths vary widely: generation 1 has 7919 letters, generation 38 has 300922 % 300000 = 922.
std::string RecordOf(int generation) {
    return std::string(static_cast<std::size_t>(generation * 7919 % 300000), 'r') + std::to_string(generation);
}

// Saves new versions of the records without end, and reports each one.
[[noreturn]] void SaveUntilKilled(const fs::path& file, int saved) {
    Preferences preferences;
    preferences.Open(file);
    // Continues after the last generation in the file, so the numbers keep growing across the
    // rounds.
    for (int generation = preferences.GetInt("first", 0) + 1;; ++generation) {
        preferences.SetInt("first", generation);
        preferences.SetString("record", RecordOf(generation));
        preferences.Delete("odd" + std::to_string(generation - 1));
        preferences.SetInt("odd" + std::to_string(generation), 1);
        preferences.SetInt("last", generation);
        preferences.Save();
        // The number is sent only after Save has returned, so whatever the parent reads must be in
        // the file. _exit leaves without running the exit handlers inherited from the test
        // program.
        if (write(saved, &generation, sizeof generation) != sizeof generation) _exit(1);
    }
}

TEST_F(PreferencesTest, LosesNothingSavedWhenKilled) {
    std::mt19937 random(std::random_device{}());
    int lastSaved = 0;
    for (int round = 0; round < 60; ++round) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) SaveUntilKilled(file, pipes[1]);
        // The parent must close its copy of the writing end. Otherwise the reading loop below
        // would wait forever, even after the child's death.
        close(pipes[1]);
        if (round % 2 == 1) {  // the others die sooner
            // Waits for the first completed save, so that odd rounds hit a child that is busy
            // saving. In the others the child may die while still opening the file.
            ASSERT_GT(read(pipes[0], &lastSaved, sizeof lastSaved), 0);
        }
        usleep(random() % 20000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // Reads what is left in the pipe, so that lastSaved ends as the last number reported. If
        // nothing came, it keeps its value from earlier rounds.
        while (read(pipes[0], &lastSaved, sizeof lastSaved) > 0) {}
        close(pipes[0]);

        Preferences preferences;
        preferences.Open(file);
        const int generation = preferences.GetInt("first", 0);
        // The file may be ahead of the report if the child was killed between saving and
        // reporting, but never behind it.
        ASSERT_GE(generation, lastSaved);
        if (generation == 0) continue;
        // "first" and "last" are set at either end of one round of changes. If they agree with
        // each other and with the record and the odd keys, the save was stored as a whole.
        EXPECT_EQ(preferences.GetInt("last", 0), generation);
        EXPECT_EQ(preferences.GetString("record", ""), RecordOf(generation));
        EXPECT_TRUE(preferences.Has("odd" + std::to_string(generation)));
        EXPECT_FALSE(preferences.Has("odd" + std::to_string(generation - 1)));
    }
    EXPECT_FALSE(fs::exists(file.string() + ".damaged"));
}

}
}
