#include "engine/data/Inflate.h"

#include <algorithm>
#include <zlib.h>

std::optional<std::string> inflate(std::string_view packed, std::size_t mostBytes)
{
    constexpr std::size_t expectedGrowth = 4;

    z_stream stream{};
    if (inflateInit(&stream) != Z_OK)
        return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());

    std::string bytes(std::min(mostBytes, packed.size() * expectedGrowth + 64), '\0');
    int status = Z_OK;
    while (status == Z_OK) {
        if (stream.total_out == bytes.size()) {
            if (bytes.size() >= mostBytes)
                break;
            bytes.resize(std::min(mostBytes, bytes.size() * 2));
        }
        stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
        stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
        status = ::inflate(&stream, Z_NO_FLUSH);
    }
    bytes.resize(stream.total_out);
    inflateEnd(&stream);
    return status == Z_STREAM_END ? std::optional(std::move(bytes)) : std::nullopt;
}

std::string deflate(std::string_view bytes)
{
    uLongf length = compressBound(bytes.size());
    std::string packed(length, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(bytes.data()),
        bytes.size(), Z_BEST_COMPRESSION);
    packed.resize(length);
    return packed;
}
