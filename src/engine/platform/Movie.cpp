#include "engine/platform/Movie.h"

#include "engine/Clock.h"
#include "engine/display/Painter.h"

#include <algorithm>
#include <cstring>
#include <optional>
#include <theora/theoradec.h>

namespace {

constexpr double Step = 1.0 / 60; // between two events "enterFrame"

// Walks through the pages of an Ogg file in memory.
class Pages {
public:
    explicit Pages(const std::string& file) : _file(file) { ogg_sync_init(&_sync); }
    Pages(const Pages&) = delete;
    ~Pages() { ogg_sync_clear(&_sync); }

    bool next(ogg_page& page)
    {
        while (ogg_sync_pageout(&_sync, &page) != 1) {
            const std::size_t size = std::min<std::size_t>(_file.size() - _read, 65536);
            if (size == 0)
                return false;
            std::memcpy(ogg_sync_buffer(&_sync, static_cast<long>(size)), _file.data() + _read, size);
            ogg_sync_wrote(&_sync, static_cast<long>(size));
            _read += size;
        }
        return true;
    }

private:
    const std::string& _file;
    std::size_t _read = 0;
    ogg_sync_state _sync{};
};

std::uint8_t clamped(int value)
{
    return static_cast<std::uint8_t>(std::clamp(value, 0, 255));
}

} // namespace

// Reads one picture after the other.
class Movie::Decoder {
public:
    explicit Decoder(const std::string& file) : _file(file), _pages(file)
    {
        th_info_init(&_info);
        th_comment_init(&_comment);
        th_setup_info* setup = nullptr;
        if (readHeaders(setup))
            _context = th_decode_alloc(&_info, setup);
        th_setup_free(setup);
    }
    Decoder(const Decoder&) = delete;
    ~Decoder()
    {
        if (_context)
            th_decode_free(_context);
        if (_serial)
            ogg_stream_clear(&_stream);
        th_comment_clear(&_comment);
        th_info_clear(&_info);
    }

    double framesASecond() const
    {
        return _info.fps_denominator ? double(_info.fps_numerator) / _info.fps_denominator : 0;
    }

    // The last page of the pictures knows the number of its frame.
    int countFrames() const
    {
        if (!_context || framesASecond() <= 0)
            return 0;
        Pages pages(_file);
        ogg_page page;
        ogg_int64_t last = -1;
        while (pages.next(page))
            if (ogg_page_serialno(&page) == _serial && ogg_page_granulepos(&page) >= 0)
                last = ogg_page_granulepos(&page);
        return last < 0 ? 0 : static_cast<int>(th_granule_frame(_context, last)) + 1;
    }

    bool skipFrame() { return readPacket() && th_decode_packetin(_context, &_packet, nullptr) >= 0; }

    std::optional<Bitmap> picture()
    {
        th_ycbcr_buffer planes;
        if (th_decode_ycbcr_out(_context, planes) != 0)
            return std::nullopt;
        const int width = static_cast<int>(_info.pic_width), height = static_cast<int>(_info.pic_height);
        const int across = _info.pixel_fmt == TH_PF_444 ? 0 : 1, down = _info.pixel_fmt == TH_PF_420 ? 1 : 0;
        Bitmap bitmap{width, height, std::vector<std::uint8_t>(std::size_t(4) * width * height), true};
        std::uint8_t* pixel = bitmap.rgba.data();
        for (int row = 0; row < height; ++row) {
            const int y = row + static_cast<int>(_info.pic_y);
            const std::uint8_t* light = planes[0].data + std::ptrdiff_t(y) * planes[0].stride + _info.pic_x;
            const std::uint8_t* blue = planes[1].data + std::ptrdiff_t(y >> down) * planes[1].stride;
            const std::uint8_t* red = planes[2].data + std::ptrdiff_t(y >> down) * planes[2].stride;
            for (int column = 0; column < width; ++column, pixel += 4) {
                const int x = (column + static_cast<int>(_info.pic_x)) >> across;
                const int l = 298 * (light[column] - 16) + 128, b = blue[x] - 128, r = red[x] - 128;
                pixel[0] = clamped((l + 409 * r) >> 8);
                pixel[1] = clamped((l - 100 * b - 208 * r) >> 8);
                pixel[2] = clamped((l + 516 * b) >> 8);
                pixel[3] = 255;
            }
        }
        return bitmap;
    }

private:
    // The first page of each stream tells what it holds; the pictures have three packets of headers.
    bool readHeaders(th_setup_info*& setup)
    {
        ogg_page page;
        while (!_serial && _pages.next(page) && ogg_page_bos(&page)) {
            ogg_stream_init(&_stream, ogg_page_serialno(&page));
            ogg_stream_pagein(&_stream, &page);
            if (ogg_stream_packetout(&_stream, &_packet) == 1
                && th_decode_headerin(&_info, &_comment, &setup, &_packet) > 0)
                _serial = ogg_page_serialno(&page);
            else
                ogg_stream_clear(&_stream);
        }
        for (int i = 0; i < 2; ++i)
            if (!_serial || !readPacket() || th_decode_headerin(&_info, &_comment, &setup, &_packet) <= 0)
                return false;
        return true;
    }

    bool readPacket()
    {
        while (ogg_stream_packetout(&_stream, &_packet) != 1) {
            ogg_page page;
            do {
                if (!_pages.next(page))
                    return false;
            } while (ogg_page_serialno(&page) != _serial);
            ogg_stream_pagein(&_stream, &page);
        }
        return true;
    }

    const std::string& _file;
    Pages _pages;
    std::optional<int> _serial; // of the stream with the pictures
    ogg_stream_state _stream{};
    ogg_packet _packet{};
    th_info _info{};
    th_comment _comment{};
    th_dec_ctx* _context = nullptr;
};

Movie::Movie(std::shared_ptr<const std::string> file) : _file(std::move(file)) { }

Movie::~Movie() = default;

void Movie::build()
{
    DisplayObject::build();
    _decoder = std::make_unique<Decoder>(*_file);
    _frameCount = _decoder->countFrames();
    on(DisplayEvent::EnterFrame, [this] { advance(); });
}

void Movie::disposing()
{
    stop();
    DisplayObject::disposing();
}

void Movie::play(double volume)
{
    stop();
    if (_frameCount == 0)
        return;
    if (_currentFrame > 0)
        _decoder = std::make_unique<Decoder>(*_file);
    _currentFrame = 0;
    _time = 0;
    _plays = true;
    _sound = playMusic(_file, 1, volume);
}

void Movie::stop()
{
    _plays = false;
    if (_sound)
        std::exchange(_sound, nullptr)->stop();
}

// Shows the frame that is due; a slow device leaves out those before it.
void Movie::advance()
{
    if (!_plays)
        return;
    const int due = std::min(_frameCount, 1 + static_cast<int>(_time * _decoder->framesASecond()));
    _time += Step;
    if (due == _currentFrame && due < _frameCount)
        return;
    const bool isOver = _currentFrame == _frameCount;
    while (_currentFrame < due && _decoder->skipFrame())
        ++_currentFrame;
    if (!isOver && _currentFrame == due) {
        if (auto bitmap = _decoder->picture())
            _picture = Texture::fromBitmap(std::move(*bitmap));
        return;
    }
    // Also a file that ends too early is over.
    _currentFrame = _frameCount;
    stop();
    send(DisplayEvent::Complete);
}

Rectangle Movie::bounds() const
{
    return _picture ? Rectangle{0, 0, _picture->width(), _picture->height()} : Rectangle{};
}

void Movie::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    drawPicture(painter, _picture.get(), bounds(), matrix, alpha);
}
