#include "engine/Worker.h"
#include "engine/assets/AssetStore.h"
#include "engine/display/Container.h"
#include "engine/display/DrawingContext.h"
#include "engine/display/GlPainter.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/display/Quad.h"
#include "engine/display/QuadBatch.h"

#include <GLES2/gl2.h>
#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>
#include <numbers>

namespace {

constexpr int Size = 64;
constexpr Colour Red = 0xff0000, Green = 0x00ff00, Blue = 0x0000ff;

// Draws on a small offscreen window and reads single pixels back.
class Drawing : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        context = std::make_unique<DrawingContext>("test", Size, Size, true);
        painter = std::make_unique<GlPainter>();
    }
    static void TearDownTestSuite()
    {
        painter.reset();
        context.reset();
    }
    void SetUp() override { ASSERT_TRUE(DrawingContext::exists()) << context->error(); }

    bool isDrawn(DisplayObject& object)
    {
        painter->begin(Size, Size, Black);
        object.draw(*painter, object.matrix(), object.alpha());
        return painter->end();
    }
    void paint(DisplayObject& object)
    {
        painter->drawAgain();
        isDrawn(object);
        picture = context->picture();
    }
    Colour at(int x, int y) const
    {
        const std::uint8_t* pixel = &picture.rgba[4 * (y * Size + x)];
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    // Rows of letters, a pixel each.
    static Ref<Texture> texture(std::initializer_list<const char*> rows, double scale = 1)
    {
        Bitmap bitmap{
            static_cast<int>(std::string_view(*rows.begin()).size()), static_cast<int>(rows.size()), {}, false};
        for (const std::string_view row : rows)
            for (const char letter : row) {
                const auto channel = [&](char mine) { return std::uint8_t(letter == mine || letter == 'W' ? 255 : 0); };
                for (const std::uint8_t value :
                    {channel('R'), channel('G'), channel('B'), std::uint8_t(letter == '.' ? 0 : 255)})
                    bitmap.rgba.push_back(value);
            }
        return Texture::fromBitmap(std::move(bitmap), scale);
    }

    static inline std::unique_ptr<DrawingContext> context;
    static inline std::unique_ptr<GlPainter> painter;
    Bitmap picture;
};

TEST_F(Drawing, PutsTheFilledPartOfAPictureInItsRim)
{
    // A red and a green pixel within a picture of 8 x 8, whose rim the atlas left out.
    const auto atlas = texture({"BBBB", "BRGB", "BRGB", "BBBB"});
    const auto part = atlas->part({1, 1, 2, 2}, {-3, -3, 8, 8});
    auto image = make<Image>(part);
    image->setScale(5);
    EXPECT_EQ(image->width(), 40);
    paint(*image);
    EXPECT_EQ(at(2, 2), Black);
    EXPECT_EQ(at(17, 17), Red);
    EXPECT_EQ(at(22, 17), Green);

    image->setScaleX(-5);
    image->setX(40);
    paint(*image);
    EXPECT_EQ(at(17, 17), Green);
    EXPECT_EQ(at(22, 17), Red);
}

TEST_F(Drawing, CutsATextureByItsCorners)
{
    const auto image = make<Image>(texture({"RG"})->part({0, 0, 2, 1}));
    image->setTexturePoint(Image::TopRight, {0.25, 0});
    image->setTexturePoint(Image::BottomRight, {0.25, 1});
    image->setWidth(40);
    image->setHeight(40);
    paint(*image);
    EXPECT_EQ(at(2, 20), Red);
    EXPECT_EQ(at(38, 20), Red);

    image->resetCorners();
    image->setCorner(Image::TopLeft, {0, 1}); // only the lower triangle is left of the first half
    paint(*image);
    EXPECT_EQ(at(2, 4), Black);
    EXPECT_EQ(at(2, 39), Red);
    EXPECT_EQ(at(38, 20), Green);
}

TEST_F(Drawing, TintsTurnsFadesAndClips)
{
    auto tree = make<Container>();
    auto image = make<Image>(texture({"WW", "WW"}));
    image->setTint(Green);
    image->setPivot(1, 1);
    image->moveTo(32, 32);
    image->setScale(16);
    image->setRotation(std::numbers::pi / 4);
    image->setAlpha(0.5);
    tree->addChild(image);
    tree->setClip(Rectangle{0, 0, 32, 64});
    paint(*tree);
    EXPECT_EQ(at(31, 32), Colour(0x008000));
    EXPECT_EQ(at(12, 32), Colour(0x008000)); // the corner of the turned square
    EXPECT_EQ(at(17, 17), Black);
    EXPECT_EQ(at(33, 32), Black); // clipped
}

TEST_F(Drawing, KeepsTheOrderOfABatchAcrossTexturesAndLostContexts)
{
    const auto red = texture({"R"}), green = texture({"G"});
    auto batch = make<QuadBatch>();
    auto image = make<Image>(red);
    image->setScale(30);
    batch->add(*image);
    image->setTexture(green);
    image->moveTo(10, 10);
    batch->add(*image);
    image->setTexture(red);
    image->moveTo(20, 20);
    batch->add(*image);
    batch->setQuadColour(2, 0x800000);
    image->moveTo(0, 0); // later changes do not show

    for (const bool lost : {false, true}) {
        if (lost)
            context->loseAndRestore();
        paint(*batch);
        EXPECT_EQ(at(5, 5), Red);
        EXPECT_EQ(at(15, 15), Green);
        EXPECT_EQ(at(25, 25), Colour(0x800000));
    }
    EXPECT_EQ(batch->width(), 50);

    red->release();
    paint(*batch);
    EXPECT_EQ(at(5, 5), Black);
    EXPECT_EQ(at(25, 25), Green);
}

// Fills the whole stage with green by a program of its own.
class OwnShader : public Quad {
public:
    OwnShader() : Quad(Size, Size) { }

    void draw(Painter& painter, const Matrix& matrix, double) override
    {
        Vertex* vertex = painter.quads(nullptr, 1, {}, &_program);
        for (const Point corner : {Point{0, 0}, Point{Size, 0}, Point{0, Size}, Point{Size, Size}}) {
            const Point to = matrix.map(corner);
            *vertex++ = {static_cast<float>(to.x), static_cast<float>(to.y), 0, 0, 0};
        }
    }

private:
    ShaderProgram _program{"attribute vec2 position; uniform mat4 projection;"
                           "void main() { gl_Position = projection * vec4(position, 0.0, 1.0); }",
        "void main() { gl_FragColor = vec4(0.0, 1.0, 0.0, 1.0); }", "position texturePoint tint"};
};

TEST_F(Drawing, LetsAnObjectUseItsOwnShader)
{
    auto tree = make<Container>();
    auto list = make<Container>();
    list->setClip(Rectangle{0, 0, 20, 20});
    list->addChild(make<Quad>(Size, Size, Red));
    tree->addChild(list);
    auto chart = make<Container>();
    chart->setClip(Rectangle{10, 10, 40, 40});
    chart->addChild(make<OwnShader>());
    tree->addChild(chart);
    auto above = make<Quad>(10, 10, Blue);
    above->moveTo(40, 40);
    tree->addChild(above);
    for (const bool lost : {false, true}) {
        if (lost)
            context->loseAndRestore();
        paint(*tree);
        EXPECT_EQ(at(5, 5), Red);
        EXPECT_EQ(at(15, 15), Green);
        EXPECT_EQ(at(30, 30), Green);
        EXPECT_EQ(at(45, 45), Blue);
        EXPECT_EQ(at(55, 55), Black);
        EXPECT_FALSE(isDrawn(*tree));
    }
}

TEST_F(Drawing, DrawsMoreQuadsThanIndexesReach)
{
    auto batch = make<QuadBatch>();
    auto quad = make<Quad>(1, 1, Red);
    for (int i = 0; i < 20000; ++i)
        batch->add(*quad);
    quad->moveTo(60, 60);
    batch->add(*quad);
    paint(*batch);
    EXPECT_EQ(at(0, 0), Red);
    EXPECT_EQ(at(60, 60), Red);
}

TEST_F(Drawing, LeavesTheScreenAloneUntilSomethingDiffers)
{
    auto tree = make<Container>();
    auto list = make<Container>();
    list->setClip(Rectangle{0, 0, 20, 20});
    auto image = make<Image>(texture({"R"}));
    list->addChild(image);
    tree->addChild(list);
    tree->addChild(make<Quad>(2, 2, Blue));
    const auto differs = [&](std::function<void()> change) {
        change();
        const bool isNew = isDrawn(*tree);
        EXPECT_FALSE(isDrawn(*tree));
        return isNew;
    };
    isDrawn(*tree);
    EXPECT_FALSE(isDrawn(*tree));
    EXPECT_TRUE(differs([&] { image->moveTo(1, 0); }));
    EXPECT_TRUE(differs([&] { painter->drawAgain(); }));
    EXPECT_TRUE(differs([&] { context->loseAndRestore(); }));
    EXPECT_TRUE(differs([&] { // the new picture may get the number of the old one
        image->texture()->release();
        image->setTexture(texture({"G"}));
    }));
    // What lies beyond its clip doesn't count, and isn't drawn.
    auto beyond = make<Quad>(5, 5, Blue);
    beyond->moveTo(30, 30);
    EXPECT_FALSE(differs([&] { list->addChildAt(beyond, 0); }));
    EXPECT_EQ(painter->drawCalls(), 2);
    EXPECT_TRUE(differs([&] { list->setClip({}); }));
    EXPECT_EQ(painter->drawCalls(), 3);
    // A part of a pixel may wait, but not for ever.
    EXPECT_FALSE(differs([&] { image->moveTo(1.2, 0); }));
    int waiting = 0;
    while (!isDrawn(*tree) && waiting < 60)
        ++waiting;
    EXPECT_LT(waiting, 10);
}

// Decibels between the shipped sheet as chips keep it and the same as a PNG: nobody sees 40.
TEST_F(Drawing, ShowsPackedPicturesAsTheyWerePainted)
{
    ASSERT_TRUE(DrawingContext::takesAstc());
    const auto folder = std::filesystem::temp_directory_path() / "unpacked";
    std::filesystem::create_directories(folder);
    std::filesystem::copy_file(PACK "/assets/atf/com.png", folder / "com.png");
    std::vector<Bitmap> shown;
    for (const std::string& path : {std::string(PACK "/assets/atf/com.png"), (folder / "com.png").string()}) {
        const auto store = make<AssetStore>();
        const std::size_t before = TextureSheet::bytesInUse();
        store->enqueue(path);
        store->loadQueue();
        while (workerIsBusy())
            stepWorker();
        const auto sheet = store->texture("com");
        ASSERT_TRUE(sheet);
        const bool isPacked = TextureSheet::bytesInUse() - before < sheet->width() * sheet->height();
        EXPECT_EQ(isPacked, shown.empty());
        auto image = make<Image>(sheet);
        image->moveTo(-200, -200);
        paint(*image);
        shown.push_back(picture);
    }
    double sum = 0;
    for (std::size_t i = 0; i < shown[0].rgba.size(); ++i)
        sum += std::pow(shown[0].rgba[i] - shown[1].rgba[i], 2);
    EXPECT_GT(sum, 0);
    EXPECT_GT(10 * std::log10(255 * 255 / (sum / shown[0].rgba.size())), 40);
}

TEST(MovieClip, StopsOnItsLastFrameAndSaysSoOnce)
{
    const auto frame = [](int size) {
        return Texture::fromBitmap({size, size, std::vector<std::uint8_t>(4 * size * size)});
    };
    auto clip = make<MovieClip>(std::vector{frame(1), frame(2), frame(3)}, 10);
    int ended = 0;
    clip->on(DisplayEvent::Complete, [&](const Event& event) { ended += &event.sender == clip.get(); });
    clip->advance(0.35);
    EXPECT_EQ(clip->currentFrame(), 0);
    clip->setLoop(false);
    for (int step = 0; step < 10; ++step)
        clip->advance(0.1);
    EXPECT_EQ(clip->currentFrame(), 2);
    EXPECT_EQ(clip->width(), 3);
    EXPECT_EQ(ended, 1);

    auto empty = make<MovieClip>(std::vector<Ref<Texture>>(), 10);
    empty->setLoop(false);
    empty->on(DisplayEvent::Complete, [&] { ++ended; });
    empty->advance(1);
    EXPECT_EQ(ended, 2);
}

} // namespace
