#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <vector>

// x points right, y up, z away from the viewer. Angles are in degrees; a positive turn about z is counter-clockwise.

struct Vector2 {
    float X = 0, Y = 0;

    Vector2 operator+(Vector2 o) const { return { X + o.X, Y + o.Y }; }
    Vector2 operator-(Vector2 o) const { return { X - o.X, Y - o.Y }; }
    Vector2 operator*(float f) const { return { X * f, Y * f }; }
    bool operator==(const Vector2&) const = default;
    float Length() const { return std::hypot(X, Y); }
};

struct Vector3 {
    float X = 0, Y = 0, Z = 0;

    Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0)
        : X(x)
        , Y(y)
        , Z(z)
    {
    }
    Vector3(Vector2 v)
        : X(v.X)
        , Y(v.Y)
    {
    }
    static constexpr Vector3 One() { return { 1, 1, 1 }; }

    Vector3 operator+(Vector3 o) const { return { X + o.X, Y + o.Y, Z + o.Z }; }
    Vector3 operator-(Vector3 o) const { return { X - o.X, Y - o.Y, Z - o.Z }; }
    Vector3 operator-() const { return { -X, -Y, -Z }; }
    Vector3 operator*(float f) const { return { X * f, Y * f, Z * f }; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    bool operator==(const Vector3&) const = default;

    Vector2 XY() const { return { X, Y }; }
    float Length() const { return std::sqrt(Dot(*this, *this)); }
    Vector3 Normalized() const;
    static float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
    static Vector3 Cross(Vector3 a, Vector3 b);
    static Vector3 Scale(Vector3 a, Vector3 b) { return { a.X * b.X, a.Y * b.Y, a.Z * b.Z }; }
};

// Exact at both ends.
template <class T> T Lerp(T from, T to, float share) { return share == 1 ? to : from + (to - from) * share; }

struct Vector4 {
    float X = 0, Y = 0, Z = 0, W = 0;
    bool operator==(const Vector4&) const = default;
};

// A turn. a * b applies b first.
struct Quaternion {
    float X = 0, Y = 0, Z = 0, W = 1;

    // Turns about z, then x, then y.
    static Quaternion Euler(Vector3 degrees);
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    static Quaternion LookRotation(Vector3 forward, Vector3 up = { 0, 1, 0 });
    static Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward);
    // The short way between two turns.
    static Quaternion Slerp(Quaternion from, Quaternion to, float share);
    // x lies within ±90, y and z within 0 to 360.
    Vector3 ToEuler() const;

    Quaternion operator*(Quaternion b) const;
    Vector3 operator*(Vector3 v) const;
    Quaternion Inverse() const { return { -X, -Y, -Z, W }; }
    Vector3 Forward() const { return *this * Vector3 { 0, 0, 1 }; }
    Vector3 Up() const { return *this * Vector3 { 0, 1, 0 }; }
    bool operator==(const Quaternion&) const = default;
};

// A placement as three axes and an origin.
struct Matrix {
    Vector3 Right { 1, 0, 0 }, Up { 0, 1, 0 }, Forward { 0, 0, 1 }, Origin;

    static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale);
    Vector3 Point(Vector3 p) const { return Origin + Direction(p); }
    Vector3 Direction(Vector3 d) const { return Right * d.X + Up * d.Y + Forward * d.Z; }
    Matrix operator*(const Matrix& inner) const
    {
        return { Direction(inner.Right), Direction(inner.Up), Direction(inner.Forward), Point(inner.Origin) };
    }
    // An axis without length stays without length.
    Matrix Inverse() const;
};

struct Colour {
    float R = 1, G = 1, B = 1, A = 1;

    Colour operator+(Colour o) const { return { R + o.R, G + o.G, B + o.B, A + o.A }; }
    Colour operator-(Colour o) const { return { R - o.R, G - o.G, B - o.B, A - o.A }; }
    Colour operator*(float f) const { return { R * f, G * f, B * f, A * f }; }
    Colour operator*(Colour o) const { return { R * o.R, G * o.G, B * o.B, A * o.A }; }
    Colour WithAlpha(float alpha) const { return { R, G, B, alpha }; }
    bool operator==(const Colour&) const = default;
    // 0xRRGGBB, fully opaque.
    static constexpr Colour Hex(uint32_t rgb)
    {
        return { float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1 };
    }
};

// An upright box in space. Empty until something was added.
struct Box {
    Vector3 Min { INFINITY, INFINITY, INFINITY }, Max { -INFINITY, -INFINITY, -INFINITY };

    bool IsEmpty() const { return Min.X > Max.X; }
    Vector3 Centre() const { return IsEmpty() ? Vector3() : (Min + Max) * 0.5f; }
    Vector3 Size() const { return IsEmpty() ? Vector3() : Max - Min; }
    void Add(Vector3 p);
};

// Its left and bottom edge lie inside, right and top outside.
struct Rectangle {
    float X = 0, Y = 0, Width = 0, Height = 0;
    bool Contains(Vector2 p) const { return p.X >= X && p.Y >= Y && p.X < X + Width && p.Y < Y + Height; }
    bool operator==(const Rectangle&) const = default;
};

struct CurveKey {
    float Time, Value, In = 0, Out = 0; // In and Out: tangents
};

// A smooth line through keys; before the first and after the last it keeps their values.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys)
        : _keys(std::move(keys))
    {
    }
    static Curve Linear() { return Curve({ { 0, 0, 1, 1 }, { 1, 1, 1, 1 } }); }
    static Curve EaseIn() { return Curve({ { 0, 0, 0, 0 }, { 1, 1, 2, 2 } }); }
    static Curve EaseOut() { return Curve({ { 0, 0, 2, 2 }, { 1, 1, 0, 0 } }); }
    static Curve EaseInOut() { return Curve({ { 0, 0, 0, 0 }, { 1, 1, 0, 0 } }); }

    float At(float time) const;
    const std::vector<CurveKey>& Keys() const { return _keys; }

private:
    std::vector<CurveKey> _keys;
};
