#include "engine/particles/ParticleSystem.h"

#include "engine/display/Painter.h"

#include <cmath>
#include <random>

namespace {

using Range = ParticleDefinition::Range;
using Tint = ParticleDefinition::Tint;

float pick(const Range& range)
{
    static std::minstd_rand random;
    return range.value + range.variance * std::uniform_real_distribution<float>(-1, 1)(random);
}

Tint pick(const Tint& value, const Tint& variance)
{
    return {pick(Range{value.red, variance.red}), pick(Range{value.green, variance.green}),
        pick(Range{value.blue, variance.blue}), pick(Range{value.alpha, variance.alpha})};
}

void grow(Tint& colour, const Tint& growth, float seconds)
{
    colour.red += growth.red * seconds;
    colour.green += growth.green * seconds;
    colour.blue += growth.blue * seconds;
    colour.alpha += growth.alpha * seconds;
}

std::uint32_t packed(const Tint& colour, double alpha)
{
    const auto channel = [](float value) { return static_cast<Colour>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return premultiplied(channel(colour.red) << 16 | channel(colour.green) << 8 | channel(colour.blue),
        std::clamp(colour.alpha, 0.0f, 1.0f) * alpha);
}

} // namespace

ParticleSystem::ParticleSystem(const ParticleDefinition& definition, Ref<Texture> texture)
    : _definition(definition), _texture(std::move(texture))
{
    _particles.reserve(definition.most);
}

void ParticleSystem::start(double seconds)
{
    _emitsFor = seconds;
    _runs = true;
}

void ParticleSystem::stop()
{
    _emitsFor = 0;
}

void ParticleSystem::setColours(const Tint& start, const Tint& startVariance, const Tint& end, const Tint& endVariance)
{
    _definition.startColour = start;
    _definition.startColourVariance = startVariance;
    _definition.endColour = end;
    _definition.endColourVariance = endVariance;
}

void ParticleSystem::advance(double seconds)
{
    if (!_runs || disposed())
        return;
    const auto step = static_cast<float>(seconds);
    for (Particle& particle : _particles)
        move(particle, step);
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    if (_emitsFor > 0) {
        emit(static_cast<float>(std::min(seconds, _emitsFor)));
        _emitsFor -= seconds;
    } else if (_particles.empty()) {
        _runs = false;
        send(DisplayEvent::Complete);
    }
}

// Births are spread evenly over the time, so that a fast emitter leaves no clumps.
void ParticleSystem::emit(float seconds)
{
    const float perSecond = _definition.most / _definition.life.value;
    for (_due += perSecond * seconds; _due >= 1; --_due) {
        if (particleCount() >= _definition.most)
            continue;
        _particles.push_back(born());
        move(_particles.back(), std::min((_due - 1) / perSecond, seconds));
    }
}

ParticleSystem::Particle ParticleSystem::born() const
{
    const ParticleDefinition& like = _definition;
    Particle particle{};
    particle.life = std::max(pick(like.life), 0.01f);
    const auto growth = [&](float from, const Range& to) { return (pick(to) - from) / particle.life; };

    particle.startX = static_cast<float>(_emitterX) + like.placeX.value;
    particle.startY = static_cast<float>(_emitterY) + like.placeY.value;
    particle.x = particle.startX + pick({0, like.placeX.variance});
    particle.y = particle.startY + pick({0, like.placeY.variance});
    particle.angle = pick(like.angle);
    const float speed = pick(like.speed);
    particle.speedX = speed * std::cos(particle.angle);
    particle.speedY = speed * std::sin(particle.angle);
    particle.outward = pick(like.outward);
    particle.around = pick(like.around);
    particle.turn = pick(like.turn);
    particle.radius = pick(like.startRadius);
    particle.radiusGrowth = growth(particle.radius, like.endRadius);

    particle.size = std::max(pick(like.startSize), 0.0f);
    particle.sizeGrowth = growth(particle.size, like.endSize);
    particle.rotation = pick(like.startRotation);
    particle.rotationGrowth = growth(particle.rotation, like.endRotation);
    particle.colour = pick(like.startColour, like.startColourVariance);
    const Tint end = pick(like.endColour, like.endColourVariance);
    particle.colourGrowth
        = {(end.red - particle.colour.red) / particle.life, (end.green - particle.colour.green) / particle.life,
            (end.blue - particle.colour.blue) / particle.life, (end.alpha - particle.colour.alpha) / particle.life};
    return particle;
}

void ParticleSystem::move(Particle& particle, float seconds) const
{
    particle.age += seconds;
    particle.size += particle.sizeGrowth * seconds;
    particle.rotation += particle.rotationGrowth * seconds;
    grow(particle.colour, particle.colourGrowth, seconds);

    if (_definition.circles) {
        particle.angle += particle.turn * seconds;
        particle.radius += particle.radiusGrowth * seconds;
        const double middleX = _emitterX + _definition.placeX.value, middleY = _emitterY + _definition.placeY.value;
        particle.x = static_cast<float>(middleX) - std::cos(particle.angle) * particle.radius;
        particle.y = static_cast<float>(middleY) - std::sin(particle.angle) * particle.radius;
        return;
    }
    const float awayX = particle.x - particle.startX, awayY = particle.y - particle.startY;
    const float distance = std::max(std::hypot(awayX, awayY), 0.01f);
    const float outward = particle.outward / distance, around = particle.around / distance;
    particle.speedX += seconds * (_definition.gravityX + awayX * outward - awayY * around);
    particle.speedY += seconds * (_definition.gravityY + awayY * outward + awayX * around);
    particle.x += particle.speedX * seconds;
    particle.y += particle.speedY * seconds;
}

void ParticleSystem::draw(Painter& painter, const Matrix& matrix, double alpha)
{
    if (!_texture)
        return;
    Vertex* vertex = painter.quads(_texture.get(), _particles.size(), _definition.blend);
    if (!vertex)
        return;
    const Rectangle& sheet = _texture->onSheet();
    const auto left = static_cast<float>(sheet.x), right = static_cast<float>(sheet.right()),
               top = static_cast<float>(sheet.y), bottom = static_cast<float>(sheet.bottom());
    const double height = _texture->height() / _texture->width();
    for (const Particle& particle : _particles) {
        const std::uint32_t colour = packed(particle.colour, alpha);
        const double across = std::max(particle.size, 0.0f) / 2, down = across * height;
        const double cosine = std::cos(particle.rotation), sine = std::sin(particle.rotation);
        const auto corner = [&](double x, double y, float u, float v) {
            const Point place = matrix.map({particle.x + x * cosine - y * sine, particle.y + x * sine + y * cosine});
            *vertex++ = {static_cast<float>(place.x), static_cast<float>(place.y), u, v, colour};
        };
        corner(-across, -down, left, top);
        corner(across, -down, right, top);
        corner(-across, down, left, bottom);
        corner(across, down, right, bottom);
    }
}

std::vector<Shown> ParticleSystem::shown() const
{
    if (_particles.empty() || !_texture || _texture->name().empty())
        return {};
    const double size = _definition.startSize.value;
    return {{_texture->name(), false, {_emitterX - size / 2, _emitterY - size / 2, size, size}}};
}
