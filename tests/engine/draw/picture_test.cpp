/*
 * Checks how pictures are loaded, measured, shared and drawn, with PNG and SVG files that the
 * tests write into the fixture's folder. An SVG passes through three stages here: its size is
 * known on loading, its pixels are made when asked for, and they can be released and made again
 * from the file. Several tests therefore change or remove the file between two stages.
 */
#include "engine/draw/picture.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/draw/painter.h"
#include "engine/recorded_log.h"
#include "scratch_folder.h"

namespace quintara::engine {
namespace {

class PictureTest : public testing::Test {
protected:
    // The unnamed stream is closed at the end of its statement, so the content is in the file
    // before the path is returned. Writing to the same name again replaces the content.
    std::string Write(const std::string& name, std::string_view content) const {
        const std::string path = folder.path / name;
        std::ofstream(path) << content;
        return path;
    }
    std::string WriteSvg(const std::string& name, int width, int height) const {
        return Write(name, R"(<svg xmlns="http://www.w3.org/2000/svg" width=")" + std::to_string(width) +
                               R"(" height=")" + std::to_string(height) + R"("/>)");
    }

    const ScratchFolder folder;
};

TEST_F(PictureTest, SavesAndLoadsTransparentColours) {
    Bitmap saved(3, 2);
    saved.At(0, 0) = {100, 50, 0, 100};
    saved.At(2, 1) = {255, 128, 0, 255};
    const std::string path = folder.path / "saved.png";
    saved.SavePng(path);
    const Bitmap loaded = Bitmap::Load(path);
    ASSERT_EQ(loaded.Width(), 3);
    // Index 0 to 5 runs from the first row into the second, so 5 is the pixel at (2, 1). This
    // relies on rows lying one after another without gaps.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(loaded.Row(0)[i], saved.Row(0)[i]) << i;
}

TEST_F(PictureTest, SaysWhichFileIsBroken) {
    for (const std::string& path : {Write("broken.png", "no picture"), std::string("missing.svg")}) {
        try {
            Bitmap::Load(path, 2);
            ADD_FAILURE() << path;
        } catch (const PictureError& error) {
            EXPECT_NE(std::string(error.what()).find(path), std::string::npos) << error.what();
        }
    }
}

TEST_F(PictureTest, SharesAPictureAsLongAsItIsUsed) {
    const std::string path = Write("square.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="6">)"
                                                 R"(<rect width="10" height="6" fill="#ff0000"/></svg>)");
    PictureCache cache;
    auto picture = cache.Load(path, 2);
    EXPECT_EQ(cache.Load(path, 2), picture);
    // The path and scale are already in use, so the cache returns the shared picture and not the 1
    // x 1 bitmap. Without a scale, the next line gets a different picture.
    EXPECT_EQ(cache.Keep(path, 2, Bitmap(1, 1)), picture);
    EXPECT_NE(cache.Load(path), picture);
    EXPECT_EQ(picture->Width(), 20);
    EXPECT_EQ(picture->PixelsPerUnit(), 2);
    EXPECT_EQ(picture->Pixels().At(19, 11), (Pixel{255, 0, 0, 255}));
    // The test held the last reference. If the cache owned its pictures too, Find would still
    // return this one.
    picture.reset();
    EXPECT_EQ(cache.Find(path, 2), nullptr);
}

TEST_F(PictureTest, KnowsTheSizeOfAnSvgBeforeLoading) {
    for (const auto& [width, height] : {std::pair{1, 1}, {7, 300}, {97, 41}, {360, 203}}) {
        const std::string path = WriteSvg("sized.svg", width, height);
        // These scales provoke rounding: 7 * 0.5 is 3.5, and 1 * 0.01 is far below one pixel. The
        // predicted size must match the loaded one in these cases too.
        for (const float scale : {0.01f, 1 / 3.0f, 0.5f, 2 / 3.0f, 1.0f, 1.0833f, 2.0f}) {
            const Bitmap loaded = Bitmap::Load(path, scale);
            EXPECT_EQ(Bitmap::SizeBeforeLoading(path, scale), (PixelSize{loaded.Width(), loaded.Height()}))
                << width << "x" << height << " at " << scale;
        }
    }
}

TEST_F(PictureTest, RasterizesAnSvgWheneverItsPixelsAreNeeded) {
    const std::string path = WriteSvg("changing.svg", 20, 12);
    PictureCache cache;
    const auto used = cache.Load(path), unused = cache.Load(path, 2);
    EXPECT_FALSE(used->HasPixels());
    EXPECT_EQ(used->Pixels().Width(), 20);
    EXPECT_EQ(used->Half()->Pixels().Width(), 10);
    used->ReleasePixels();
    EXPECT_FALSE(used->HasPixels());
    EXPECT_EQ(used->Pixels().Width(), 20);
    WriteSvg("changing.svg", 4, 4);
    // The width stays 20 * 2 = 40 as read on loading, but the file would now give 4 * 2 = 8, so
    // asking for the pixels throws.
    EXPECT_EQ(unused->Width(), 40);
    EXPECT_THROW(unused->Pixels(), PictureError);

    Picture written(path, 1, {4, 4});
    // The path names a real 4 x 4 file, so rasterizing it again would succeed and lose the written
    // pixel. Releasing must therefore keep pixels that were written.
    written.Write(0, 0, Bitmap(1, 1, {1, 2, 3, 4}));
    written.ReleasePixels();
    EXPECT_EQ(written.Pixels().Row(0)[0].r, 1) << "no file has these pixels";
}

// An update replaces the files of a running game.
TEST_F(PictureTest, APainterLeavesOutAnSvgThatHasVanishedOrChangedItsSize) {
    const auto writeRed = [&](const char* side) {
        return Write("red.svg", Format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{0}">)"
                                       R"(<rect width="{0}" height="{0}" fill="#ff0000"/></svg>)",
                                       side));
    };
    const struct {
        const char* newSide;  // null: the file vanishes
        float drawnSide;      // a picture that is drawn small is rasterized at a smaller size
    } cases[] = {{nullptr, 64}, {nullptr, 8}, {"40", 64}};
    for (const auto& c : cases) {
        const std::string path = writeRed("64");
        const auto picture = PictureCache().Load(path);
        // Both branches are cast to void because a string and a bool have no common type. The file
        // changes before the first drawing, which is when the pixels are needed.
        c.newSide ? void(writeRed(c.newSide)) : void(std::filesystem::remove(path));
        const RecordedLog log;
        Painter painter;
        // The second frame meets the same failure again and must not add another line to the log.
        for (int frame = 0; frame < 2; ++frame) {
            painter.Begin(64, 64, {0, 0, 1, 1});
            const float side = c.drawnSide;
            painter.DrawQuads(picture.get(),
                              std::array{Vertex{{0, 0}, {}, {0, 0}}, Vertex{{0, side}, {}, {0, 1}},
                                         Vertex{{side, side}, {}, {1, 1}}, Vertex{{side, 0}, {}, {1, 0}}});
            painter.End();
            // The point (4, 4) lies inside even the quad with side 8, so blue shows that nothing
            // was drawn over the background.
            EXPECT_EQ(painter.Pixels().At(4, 4), (Pixel{0, 0, 255, 255}));
        }
        EXPECT_EQ(log.Lines().size(), 1u) << "each picture is logged once";
    }
}

}
}
