#pragma once
#include <string>
#include <vector>

#include "engine/view/Atlas.h"
#include "engine/view/Widget.h"

// Throws small pictures: suits, confetti, sparks. They start anywhere inside the widget's rectangle. Nothing is shown
// until it is played; each play looks a little different.
class Particles : public Widget {
public:
    static void Describe(ComponentInfo& info);

    // From the start.
    void Play();
    // And nothing is left of it.
    void Stop();
    bool IsPlaying() const { return !_pieces.empty(); }

    void Paint(Brush& brush) const override;

private:
    struct Piece {
        const Atlas::Entry* Picture;
        Colour Tint;
        Vector2 Start, Speed;
        float Born, Life; // seconds since the play
        float Size; // of the longer side
        float Turn, Spin; // degrees, and so many a second
        float Flutter; // turns about its own long side a second
    };
    void OnFrame() override;
    void PaintPiece(Brush& brush, const Texture& texture, const Piece& piece, float age) const;

    Asset<ObjectTemplate> _atlas;
    std::vector<std::string> _sprites;
    std::vector<Colour> _colours; // without any: the widget's
    int _count = 30;
    float _over = 0; // seconds in which they are thrown; 0: all at once
    // Least and most; every piece draws its own.
    Vector2 _life { 1, 2 }, _size { 10, 20 }, _speed { 100, 200 }, _spin { -180, 180 }, _flutter;
    float _direction = 90, _spread = 360; // degrees; 90 is up
    float _drag = 0; // how quickly the air takes their speed: half of it in 0.7 / drag seconds
    float _gravity = 0; // units by which a second squared pulls them down
    float _growth = 1; // what becomes of their size until the end

    std::vector<Piece> _pieces;
    float _time = 0;
    int _plays = 0;
};
