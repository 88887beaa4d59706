/*
 * Throws pieces whose whole flight is settled at the start and worked out from their age whenever
 * they are painted. Play draws the random numbers of each piece once, OnFrame moves the shared
 * time on and removes pieces whose life is over, and Paint derives place, turn, size and alpha
 * without changing anything. As no position is summed up from frame to frame, the flight does not
 * depend on the frame rate.
 */
#include "engine/view/Particles.h"

#include <numbers>

#include "engine/basics/Random.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Brush.h"

static constexpr float kRadians = std::numbers::pi_v<float> / 180;
static constexpr float kFadeIn = 0.08f, kFadeOut = 0.35f; // shares of a piece's life

void Particles::Describe(ComponentInfo& info)
{
    Widget::Describe(info);
    info.Field("atlas", &Particles::_atlas);
    info.Field("sprites", &Particles::_sprites);
    info.Field("colours", &Particles::_colours);
    info.Field("count", &Particles::_count);
    info.Field("over", &Particles::_over);
    info.Field("life", &Particles::_life);
    info.Field("size", &Particles::_size);
    info.Field("speed", &Particles::_speed);
    info.Field("spin", &Particles::_spin);
    info.Field("flutter", &Particles::_flutter);
    info.Field("direction", &Particles::_direction);
    info.Field("spread", &Particles::_spread);
    info.Field("drag", &Particles::_drag);
    info.Field("gravity", &Particles::_gravity);
    info.Field("growth", &Particles::_growth);
    info.Handler("Play", &Particles::Play);
    info.Handler("Stop", &Particles::Stop);
}

void Particles::Play()
{
    Stop();
    // Names that the atlas lacks are passed over. If none is found, the earlier play is still
    // stopped, and nothing new is thrown.
    std::vector<const Atlas::Entry*> pictures;
    if (const Atlas* atlas = Atlas::Of(_atlas)) {
        for (const std::string& name : _sprites) {
            if (const Atlas::Entry* entry = atlas->Find(name))
                pictures.push_back(entry);
        }
    }
    if (pictures.empty())
        return;

    // The same plays give the same pictures.
    Random random(uint64_t(++_plays));
    const auto between = [&random](Vector2 range) { return random.Range(range.X, range.Y); };
    const Rectangle area = LocalArea();
    for (int i = 0; i < _count; ++i) {
        // Half of the spread lies on either side: direction 90 with a spread of 60 gives angles
        // from 60 to 120 degrees.
        const float angle = (_direction + random.Range(-_spread, _spread) / 2) * kRadians;
        const float speed = between(_speed);
        // Pictures are dealt in turn rather than drawn, and births are spaced evenly: 30 pieces
        // over 3 seconds come 0.1 seconds apart, the last at 2.9.
        _pieces.push_back({
            .Picture = pictures[size_t(i) % pictures.size()],
            .Tint = _colours.empty() ? _colour : _colours[size_t(random.Range(0, int(_colours.size())))],
            .Start = { area.X + random.Range(0.0f, area.Width), area.Y + random.Range(0.0f, area.Height) },
            .Speed = { std::cos(angle) * speed, std::sin(angle) * speed },
            .Born = _over * float(i) / float(_count),
            .Life = between(_life),
            .Size = between(_size),
            .Turn = random.Range(0.0f, 360.0f),
            .Spin = between(_spin),
            .Flutter = between(_flutter),
        });
    }
    App::Changed();
}

void Particles::Stop()
{
    if (!_pieces.empty())
        App::Changed();
    _pieces.clear();
    _time = 0;
}

void Particles::OnFrame()
{
    // While game time stands still nothing moves, so no new picture is asked for.
    if (_pieces.empty() || Clock::GameDelta() == 0)
        return;
    _time += Clock::GameDelta();
    // After a long frame this may also take pieces that were born and ended within it and were
    // never painted.
    std::erase_if(_pieces, [this](const Piece& piece) { return _time >= piece.Born + piece.Life; });
    App::Changed();
}

void Particles::Paint(Brush& brush) const
{
    const Atlas* atlas = _pieces.empty() ? nullptr : Atlas::Of(_atlas);
    const Texture* texture = atlas ? atlas->Picture() : nullptr;
    if (!texture)
        return;
    for (const Piece& piece : _pieces) {
        // Pieces that are not born yet wait in the list, so IsPlaying is true for them already.
        if (_time >= piece.Born)
            PaintPiece(brush, *texture, piece, _time - piece.Born);
    }
}

void Particles::PaintPiece(Brush& brush, const Texture& texture, const Piece& piece, float age) const
{
    const float share = age / piece.Life;
    // The least of the three counts: a piece that lives 2 seconds is at full strength from 0.16 to
    // 1.3 seconds.
    const float alpha = std::min({ 1.0f, share / kFadeIn, (1 - share) / kFadeOut });
    // How far it has come while the air takes its speed; it falls the slower, too.
    const float way = _drag > 0 ? (1 - std::exp(-_drag * age)) / _drag : age;
    // With drag 1 and after 1 second, way is 0.63 instead of 1, and the fall 0.37 of the gravity
    // instead of 0.5. Drag 0 needs the plain formulas, as the others would divide by it.
    const float fall = _drag > 0 ? _gravity * (age - way) / _drag : _gravity * age * age / 2;
    const Vector2 middle { piece.Start.X + piece.Speed.X * way, piece.Start.Y + piece.Speed.Y * way - fall };

    const Atlas::Entry& picture = *piece.Picture;
    // A scale, not a length: a picture of 40 by 20 with Size 10 gets 0.25 and is drawn 10 by 5
    // before growth.
    const float size = piece.Size * Lerp(1.0f, _growth, share) / std::max(picture.Width, picture.Height);
    // Narrows the width only. Below zero, left and right change places, and the piece looks as if
    // seen from behind.
    const float flat = std::cos(2 * std::numbers::pi_v<float> * piece.Flutter * age);
    const float turn = (piece.Turn + piece.Spin * age) * kRadians;
    const Vector2 right = Vector2 { std::cos(turn), std::sin(turn) } * (picture.Width * size / 2 * flat);
    const Vector2 up = Vector2 { -std::sin(turn), std::cos(turn) } * (picture.Height * size / 2);

    const float toU = 1 / float(texture.Width()), toV = 1 / float(texture.Height());
    const float left = picture.X * toU, top = picture.Y * toV;
    const float end = left + picture.Width * toU, bottom = top + picture.Height * toV;
    const uint32_t tint = brush.Tint(piece.Tint.WithAlpha(piece.Tint.A * alpha));
    Vertex* quad = brush.Target.Quads(brush.State(&texture));
    const auto put = [&](Vertex& vertex, Vector2 corner, float u, float v) {
        const Vector2 pixel = brush.ToPixels(corner.X, corner.Y);
        vertex = { pixel.X, pixel.Y, u, v, tint, 0, 0 };
    };
    // Corners go bottom left, top left, top right, bottom right, as in Picture::Paint. The
    // texture's v grows downwards, so the lower corners take bottom.
    put(quad[0], middle - right - up, left, bottom);
    put(quad[1], middle - right + up, left, top);
    put(quad[2], middle + right + up, end, top);
    put(quad[3], middle + right - up, end, bottom);
}
