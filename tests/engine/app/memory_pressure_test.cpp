/*
 * Writes pressure figures into a scratch file and asks whether memory is short: a missing file
 * means no, and the limit lies between 9.31 and 42.10.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/memory_pressure.h"
#include "scratch_folder.h"

namespace quintara::engine {
namespace {

TEST(Memory, IsShortWhenProgramsWaitForIt) {
    const ScratchFolder folder;
    const std::string file = folder.path / "memory";
    EXPECT_FALSE(IsMemoryShort(file.c_str())) << "not every system tells";
    for (const auto& [share, isShort] : {std::pair("0.00", false), {"9.31", false}, {"42.10", true}}) {
        // The temporary stream closes at the semicolon, so the text is in the file before it is
        // read.
        std::ofstream(file) << "some avg10=" << share << " avg60=0.00 avg300=0.00 total=7\nfull avg10=0.00\n";
        EXPECT_EQ(IsMemoryShort(file.c_str()), isShort) << share;
    }
}

}
}
