/*
 * Turns paths and JSON data into pictures and sprites. A description is read into a SpriteFile,
 * its picture is taken from the cache or loaded, and With then converts the description from units
 * to pixels and applies the mask. LoadSpriteLater takes the same steps but can leave the reading
 * to the picture reader, and the codecs add the place in the data to errors.
 */
#include "engine/ui/sprites.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/assets.h"
#include "engine/draw/painter.h"
#include "engine/log.h"
#include "engine/main_thread.h"
#include "engine/text.h"
#include "engine/ui/mesh.h"
#include "engine/ui/picture_reader.h"
#include "engine/ui/screen.h"

namespace quintara::engine {

namespace {

// Draws both sprites at the pixel size of the first, so the shape is stretched to fit, and
// multiplies the first by the alpha of the second.
Bitmap CutTo(const Sprite& sprite, const Sprite& shape) {
    const Rect whole{0, 0, std::round(sprite.area.width), std::round(sprite.area.height)};
    const auto draw = [&](const Sprite& drawn) {
        Mesh mesh;
        mesh.AddQuad(whole, {}, drawn.Uv());
        Painter painter;
        painter.Begin(static_cast<int>(whole.width), static_cast<int>(whole.height), {0, 0, 0, 0});
        painter.Draw(drawn.picture.get(), mesh.vertices, mesh.indices);
        painter.End();
        return painter.Pixels();
    };
    Bitmap pixels = draw(sprite);
    const Bitmap alphas = draw(shape);
    const auto count = static_cast<std::ptrdiff_t>(pixels.Width()) * pixels.Height();
    // The pixels are treated as one block, which relies on rows that follow each other without
    // gaps. Colours are scaled along with alpha: 200 under a mask alpha of 128 becomes 100.
    std::transform(pixels.Row(0), pixels.Row(0) + count, alphas.Row(0), pixels.Row(0), [](Pixel p, Pixel by) {
        const auto part = [&](int channel) { return static_cast<std::uint8_t>(channel * by.a / 255); };
        return Pixel{part(p.r), part(p.g), part(p.b), part(p.a)};
    });
    return pixels;
}

// A sprite as data describes it, before its picture is there.
struct SpriteFile {
    static void Describe(Description<SpriteFile>& d) {
        using D = SpriteFile;
        d.Fields<&D::picture, &D::enlarged, &D::area, &D::borders, &D::outset, &D::pivot, &D::mask>();
    }

    float PixelsPerUnit() const { return The<Screen>().PixelsPerUnit() * enlarged; }
    Sprite Load() const { return With(The<PictureCache>().Load(The<Assets>().FilePath(picture), PixelsPerUnit())); }
    Sprite With(std::shared_ptr<const Picture> loaded) const {
        Sprite sprite(std::move(loaded));
        if (!sprite.picture) return sprite;
        // The scale comes from the loaded picture, so the numbers match the pixels that are there.
        // At 2 pixels per unit, an area of [10, 0, 50, 20] becomes [20, 0, 100, 40].
        const float scale = sprite.picture->PixelsPerUnit();
        if (area != Rect()) sprite.area = {area.x * scale, area.y * scale, area.width * scale, area.height * scale};
        const auto inPixels = [&](const Borders& units) {
            return Borders{units.left * scale, units.bottom * scale, units.right * scale, units.top * scale};
        };
        sprite.borders = inPixels(borders);
        sprite.outset = inPixels(outset);
        sprite.pivot = pivot;
        // This comes last because it cuts by the area in pixels, and then replaces both picture
        // and area.
        if (!mask.empty()) CutOut(sprite);
        return sprite;
    }

    std::string picture;
    float enlarged = 1;
    Rect area;
    Borders borders, outset;
    Vector2 pivot{0.5f, 0.5f};
    std::string mask;

private:
    // The cut sprite is cached and shared.
    void CutOut(Sprite& sprite) const {
        const float scale = sprite.picture->PixelsPerUnit();
        // The name holds what determines the cut pixels, apart from the scale, which is passed
        // separately. Sprites that differ just in borders, outset or pivot share one cut picture.
        const std::string name =  // the cache keeps the scale only for names with this extension
            Format("{0} {1},{2},{3},{4} in {5}", picture, area.x, area.y, area.width, area.height, mask) + ".svg";
        auto cut = The<PictureCache>().Find(name, scale);
        if (!cut) cut = The<PictureCache>().Keep(name, scale, CutTo(sprite, Sprite(LoadPicture(mask))));
        sprite.picture = cut;
        // The cut picture contains nothing but the area, so the offset within the old picture no
        // longer applies.
        sprite.area = Sprite(cut).area;
    }
};

bool IsPicture(std::string_view path) {
    return path.ends_with(".svg") || path.ends_with(".png") || path.ends_with(".jpg");
}

SpriteFile ReadSpriteFile(const std::string& path) {
    SpriteFile file;
    if (IsPicture(path)) {
        file.picture = path;
    } else {
        FromJson(file, The<Assets>().ReadFile(path + ".json"), path + ".json");
    }
    return file;
}

}

std::shared_ptr<const Picture> LoadPicture(const std::string& path) {
    return The<PictureCache>().Load(The<Assets>().FilePath(path), The<Screen>().PixelsPerUnit());
}

Sprite LoadSprite(const std::string& path) { return ReadSpriteFile(path).Load(); }

void LoadSpriteLater(const std::string& path, Callback<const Sprite&> answer) {
    // Calls the answer even if loading throws a runtime error, in which case the sprite is empty.
    const auto finish = [=](const std::function<Sprite()>& load) {
        Sprite loaded;
        try {
            loaded = load();
        } catch (const std::runtime_error& error) {
            Log::Exception(error, path);
        }
        answer(loaded);
    };
    // Posting keeps the answer from arriving before this function has returned. The inner lambda
    // copies `finish` and `load`, as the locals are gone when it runs.
    const auto finishSoon = [&](std::function<Sprite()> load) { The<MainThread>().Post([=] { finish(load); }); };
    try {
        const SpriteFile sprite = ReadSpriteFile(path);
        const std::string file = The<Assets>().FilePath(sprite.picture);
        const float scale = sprite.PixelsPerUnit();
        const auto& cache = The<PictureCache>();
        // A picture that is in the cache, or that the cache would defer, takes the ordinary way
        // through Load and does not need the reader.
        if (cache.Find(file, scale) || cache.WouldDefer(file)) return finishSoon([=] { return sprite.Load(); });
        The<PictureReader>().Read(file, scale, [=](Bitmap bitmap) {
            finish([&] {
                // A bitmap without width counts as a failed read and is not put into the cache.
                if (bitmap.Width() == 0) return Sprite();
                return sprite.With(The<PictureCache>().Keep(file, scale, std::move(bitmap)));
            });
        });
    } catch (const DataError& error) {
        Log::Exception(error, path);
        // Without a description there is nothing to read, but the caller still gets its answer.
        finishSoon([] { return Sprite(); });
    }
}

namespace {

// Adds the position in the data to the message of a loading error.
template<class F> auto LoadFor(const JsonValue& json, const F& load) {
    try {
        return load();
    } catch (const std::runtime_error& error) {
        // Fail must not return, because there is no value to give back after it.
        json.Fail(error.what());
    }
}

}

void Codec<std::shared_ptr<const Picture>>::Read(std::shared_ptr<const Picture>& to, const JsonValue& json) {
    to = nullptr;
    if (!json.IsNull()) to = LoadFor(json, [path = std::string(json.Text())] { return LoadPicture(path); });
}

void Codec<Sprite>::Read(Sprite& to, const JsonValue& json) {
    // Reset first, so that neither null nor a failed load leaves the previous sprite in place.
    to = {};
    if (json.IsNull()) return;
    if (json.IsText()) {
        to = LoadFor(json, [path = std::string(json.Text())] { return LoadSprite(path); });
        return;
    }
    SpriteFile file;
    Codec<SpriteFile>::Read(file, json);
    to = LoadFor(json, [&] { return file.Load(); });
}

}
