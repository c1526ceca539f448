#pragma once

#include <SDL2/SDL_render.h>

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/draw/changed_tiles.h"
#include "engine/draw/picture.h"
#include "engine/draw/vertex.h"
#include "engine/math.h"

namespace quintara::engine {

// Draws frames made of triangles, on a graphics card or into memory:
//
//     painter.Begin(1080, 1920, background);
//     painter.PushClip(list);
//     painter.Draw(picture, vertices, indices);
//     painter.PopClip();
//     painter.End();
class Painter {
public:
    Painter() = default;                   // draws into memory, without any display
    explicit Painter(SDL_Window* window);  // the window has to stay as long as the painter
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void Begin(int width, int height, Color background);
    // Three indices make a triangle. Without a picture the vertices' colours are drawn as they are. A picture must not
    // change before the end of the frame.
    void Draw(const Picture* picture, std::span<const Vertex> vertices, std::span<const int> indices,
              EBlendMode mode = EBlendMode::Normal);
    // Four vertices make a quadrangle, in their order around it.
    void DrawQuads(const Picture* picture, std::span<const Vertex> vertices, EBlendMode mode = EBlendMode::Normal);
    // Until `PopClip`, nothing is drawn outside of this area and the earlier ones.
    void PushClip(const Rect& area);
    void PopClip();
    void End();  // shows the frame, if in a window

    // The frame, when it was drawn into memory.
    const Bitmap& Pixels() const { return canvas; }

    // Call these when the graphics card has lost its textures, or the window its content.
    void ForgetTextures() { textures.clear(); }
    void ForgetFrame() { tiles.Forget(); }

private:
    struct Texture {
        LifeToken picture;
        std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)> texture;
        std::size_t knownChanges;
    };

    struct Batch {  // consecutive triangles with the same picture and clip area
        const Picture* picture;
        SDL_Rect clip;
        std::size_t firstVertex, firstIndex;
    };

    template<class F> void ForEachBatch(const F& draw) const;
    void LoadPictures() const;
    bool HasTexture(const Picture& picture) const;
    SDL_Texture* TextureOf(const Picture& picture);
    void DrawOnCard();
    std::vector<SDL_Rect> FindChanges();
    void DrawIntoMemory(std::span<const SDL_Rect> areas);
    void ShowInWindow(std::span<const SDL_Rect> areas);

    SDL_Window* window = nullptr;
    std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> renderer{nullptr, SDL_DestroyRenderer};
    std::unordered_map<const Picture*, Texture> textures;  // must be destroyed before the renderer

    // Used when there is no renderer. Only the tiles that differ from the last frame are drawn.
    Bitmap canvas;
    Pixel background;
    ChangedTiles tiles;
    std::vector<LifeToken> knownPictures;

    int height = 0;
    std::vector<SDL_Rect> clips{SDL_Rect{}};
    std::vector<int> quadIndices;

    // The triangles of the current frame. They are drawn in `End`, when it is known which pictures they need.
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;  // relative to the first vertex of their batch
    std::vector<Batch> batches;
};

}
