#include "engine/display/Container.h"
#include "engine/display/DrawingContext.h"
#include "engine/display/GlPainter.h"
#include "engine/display/Image.h"
#include "engine/display/QuadBatch.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

// What a frame costs the main thread up to the draw call, beside SDL's own renderer: 10,000 quads of
// one texture, and 2,000 quads that change it every 20.
//
// Without a graphics chip Mesa draws on this very thread, and that takes longer than all else. GALLIUM_NOOP=true in the
// environment keeps it from drawing; but from version 25 on Mesa crashes then, when the first window closes.
namespace {

constexpr int Width = 640, Height = 960;
constexpr int Side = 16; // of a quad

void frames(benchmark::internal::Benchmark* benchmark)
{
    benchmark->ArgNames({"quads", "ofOneTexture"})->Args({10000, 10000})->Args({2000, 20});
    benchmark->Unit(benchmark::kMicrosecond);
}

Point placeOf(int quad)
{
    return {static_cast<double>(quad * 7 % Width), static_cast<double>(quad * 11 % Height)};
}

// Shows all images of a frame, in the way that `add` puts them into the shown object.
template <class Shown>
void drawFrames(benchmark::State& state, void (*add)(Shown& shown, const Ref<Image>& image))
{
    DrawingContext context("bench", Width, Height, true);
    GlPainter painter;
    const auto picture = [] { return Texture::fromBitmap({Side, Side, std::vector<std::uint8_t>(4 * Side * Side)}); };
    const Ref<Texture> textures[] = {picture(), picture()};
    const auto shown = make<Shown>();
    for (int quad = 0; quad < state.range(0); ++quad) {
        const auto image = make<Image>(textures[quad / state.range(1) % 2]);
        image->moveTo(placeOf(quad).x, placeOf(quad).y);
        add(*shown, image);
    }
    for (auto _ : state) {
        painter.drawAgain();
        painter.begin(Width, Height, Black);
        shown->draw(painter, shown->matrix(), shown->alpha());
        painter.end();
        glFlush(); // as showing the frame does; else the driver gathers frames without end
    }
}

void drawQuadBatch(benchmark::State& state)
{
    drawFrames<QuadBatch>(state, [](QuadBatch& batch, const Ref<Image>& image) { batch.add(*image); });
}
BENCHMARK(drawQuadBatch)->Apply(frames);

void drawImages(benchmark::State& state)
{
    drawFrames<Container>(state, [](Container& container, const Ref<Image>& image) { container.addChild(image); });
}
BENCHMARK(drawImages)->Apply(frames);

void drawWithSdl(benchmark::State& state)
{
    const auto quads = static_cast<int>(state.range(0)), ofOneTexture = static_cast<int>(state.range(1));
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("bench", 0, 0, Width, Height, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer)
        state.SkipWithError(SDL_GetError());
    SDL_Texture* textures[2];
    for (SDL_Texture*& texture : textures) {
        texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, Side, Side);
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    }

    std::vector<SDL_Vertex> corners;
    std::vector<int> indexes;
    for (int quad = 0; quad < quads; ++quad) {
        const auto x = static_cast<float>(placeOf(quad).x), y = static_cast<float>(placeOf(quad).y);
        for (const auto& [u, v] : {SDL_FPoint{0, 0}, SDL_FPoint{1, 0}, SDL_FPoint{0, 1}, SDL_FPoint{1, 1}})
            corners.push_back({{x + u * Side, y + v * Side}, {255, 255, 255, 255}, {u, v}});
    }
    for (int corner = 0; corner < ofOneTexture * 4; corner += 4)
        for (const int next : {0, 1, 2, 1, 3, 2})
            indexes.push_back(corner + next);

    for (auto _ : state) {
        SDL_RenderClear(renderer);
        for (int quad = 0; quad < quads; quad += ofOneTexture)
            SDL_RenderGeometry(renderer, textures[quad / ofOneTexture % 2], &corners[quad * 4], ofOneTexture * 4,
                indexes.data(), static_cast<int>(indexes.size()));
        SDL_RenderFlush(renderer);
        glFlush();
    }
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
BENCHMARK(drawWithSdl)->Apply(frames);

} // namespace
