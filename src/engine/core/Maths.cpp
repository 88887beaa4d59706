/*
 * Works out turns, placements, boxes and curves on plain values, without shared state. Turns are
 * unit quaternions: Euler and LookRotation build them through AngleAxis and FromAxes, ToEuler
 * reads the angles back, and Matrix::Place merges one with position and scale. Normalized and
 * Matrix::Inverse answer input without length or volume with zero instead of dividing by it.
 */
#include "engine/core/Maths.h"

#include <numbers>

static constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

Vector3 Vector3::Normalized() const
{
    const float length = Length();
    return length > 1e-9f ? *this * (1 / length) : Vector3();
}

Vector3 Vector3::Cross(Vector3 a, Vector3 b)
{
    return { a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X };
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis)
{
    // kDegrees is degrees per radian, and a quaternion holds half the angle: 90 about z gives half
    // = pi/4 and so { 0, 0, 0.707, 0.707 }.
    const float half = degrees / kDegrees / 2;
    const Vector3 v = axis.Normalized() * std::sin(half);
    return { v.X, v.Y, v.Z, std::cos(half) };
}

Quaternion Quaternion::Euler(Vector3 degrees)
{
    return AngleAxis(degrees.Y, { 0, 1, 0 }) * AngleAxis(degrees.X, { 1, 0, 0 }) * AngleAxis(degrees.Z, { 0, 0, 1 });
}

Quaternion Quaternion::FromAxes(Vector3 r, Vector3 u, Vector3 f)
{
    // The axes must have length one and stand at right angles. Each branch divides by four times a
    // component that is large in its case, which keeps s away from zero: a half turn about x has
    // trace -1, takes the r.X branch with s = 4 and gives X = 1, W = 0.
    const float trace = r.X + u.Y + f.Z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return { (u.Z - f.Y) / s, (f.X - r.Z) / s, (r.Y - u.X) / s, s / 4 };
    }
    if (r.X > u.Y && r.X > f.Z) {
        const float s = std::sqrt(1 + r.X - u.Y - f.Z) * 2;
        return { s / 4, (u.X + r.Y) / s, (f.X + r.Z) / s, (u.Z - f.Y) / s };
    }
    if (u.Y > f.Z) {
        const float s = std::sqrt(1 + u.Y - r.X - f.Z) * 2;
        return { (u.X + r.Y) / s, s / 4, (f.Y + u.Z) / s, (f.X - r.Z) / s };
    }
    const float s = std::sqrt(1 + f.Z - r.X - u.Y) * 2;
    return { (f.X + r.Z) / s, (f.Y + u.Z) / s, s / 4, (r.Y - u.X) / s };
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up)
{
    const Vector3 f = forward.Normalized();
    Vector3 r = Vector3::Cross(up, f).Normalized();
    // The cross product is zero when up and f are parallel, so another up is needed. For f
    // straight up or down, { 0, 0, -f.Y } makes r point along +x both times.
    if (r == Vector3())
        r = Vector3::Cross(std::abs(f.Y) < 0.9f ? Vector3 { 0, 1, 0 } : Vector3 { 0, 0, -f.Y }, f).Normalized();
    return FromAxes(r, Vector3::Cross(f, r), f);
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float share)
{
    float dot = a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
    // Of a half turn's two ways, rounding must not pick one now and the other then.
    if (dot < -1e-5f) {
        b = { -b.X, -b.Y, -b.Z, -b.W };
        dot = -dot;
    }
    dot = std::max(dot, 0.0f);
    float fromPart = 1 - share, toPart = share;
    // Nearly equal turns have a sine close to zero; the plain shares serve for them, and the
    // division by length below makes the result a unit again.
    if (dot < 0.9995f) {
        const float angle = std::acos(dot), sine = std::sin(angle);
        fromPart = std::sin(fromPart * angle) / sine;
        toPart = std::sin(toPart * angle) / sine;
    }
    const Quaternion q { a.X * fromPart + b.X * toPart, a.Y * fromPart + b.Y * toPart, a.Z * fromPart + b.Z * toPart,
        a.W * fromPart + b.W * toPart };
    const float length = std::sqrt(q.X * q.X + q.Y * q.Y + q.Z * q.Z + q.W * q.W);
    return { q.X / length, q.Y / length, q.Z / length, q.W / length };
}

Vector3 Quaternion::ToEuler() const
{
    const Vector3 f = Forward(), r = *this * Vector3 { 1, 0, 0 }, u = Up();
    const auto positive = [](float degrees) { return degrees < -1e-4f ? degrees + 360 : std::max(degrees, 0.0f); };
    const float x = std::atan2(-f.Y, std::hypot(f.X, f.Z)) * kDegrees;
    // Looking straight up or down, turns about y and z share one line, so the whole turn goes to y
    // and z is 0.
    if (std::abs(f.Y) > 0.99999f)
        return { x, positive(std::atan2(-r.Z, r.X) * kDegrees), 0 };
    return { x, positive(std::atan2(f.X, f.Z) * kDegrees), positive(std::atan2(r.Y, u.Y) * kDegrees) };
}

Quaternion Quaternion::operator*(Quaternion b) const
{
    return { W * b.X + X * b.W + Y * b.Z - Z * b.Y, W * b.Y + Y * b.W + Z * b.X - X * b.Z,
        W * b.Z + Z * b.W + X * b.Y - Y * b.X, W * b.W - X * b.X - Y * b.Y - Z * b.Z };
}

Vector3 Quaternion::operator*(Vector3 v) const
{
    const Vector3 q { X, Y, Z };
    const Vector3 t = Vector3::Cross(q, v) * 2;
    return v + t * W + Vector3::Cross(q, t);
}

Matrix Matrix::Place(Vector3 position, Quaternion rotation, Vector3 scale)
{
    if (rotation == Quaternion())
        return { { scale.X, 0, 0 }, { 0, scale.Y, 0 }, { 0, 0, scale.Z }, position };
    const float x = rotation.X * 2, y = rotation.Y * 2, z = rotation.Z * 2;
    const float xx = rotation.X * x, yy = rotation.Y * y, zz = rotation.Z * z, xy = rotation.X * y;
    const float xz = rotation.X * z, yz = rotation.Y * z, wx = rotation.W * x, wy = rotation.W * y, wz = rotation.W * z;
    return { Vector3 { 1 - yy - zz, xy + wz, xz - wy } * scale.X, Vector3 { xy - wz, 1 - xx - zz, yz + wx } * scale.Y,
        Vector3 { xz + wy, yz - wx, 1 - xx - yy } * scale.Z, position };
}

Matrix Matrix::Inverse() const
{
    const Vector3 a = Vector3::Cross(Up, Forward), b = Vector3::Cross(Forward, Right), c = Vector3::Cross(Right, Up);
    const float determinant = Vector3::Dot(Right, a);
    // One axis without length makes the determinant 0; with f at 0 the whole inverse becomes zero
    // instead of infinite.
    const float f = determinant == 0 ? 0 : 1 / determinant;
    Matrix inverse { Vector3 { a.X, b.X, c.X } * f, Vector3 { a.Y, b.Y, c.Y } * f, Vector3 { a.Z, b.Z, c.Z } * f, {} };
    inverse.Origin = -inverse.Direction(Origin);
    return inverse;
}

void Box::Add(Vector3 p)
{
    Min = { std::min(Min.X, p.X), std::min(Min.Y, p.Y), std::min(Min.Z, p.Z) };
    Max = { std::max(Max.X, p.X), std::max(Max.Y, p.Y), std::max(Max.Z, p.Z) };
}

float Curve::At(float time) const
{
    if (_keys.empty())
        return time;
    if (time <= _keys.front().Time)
        return _keys.front().Value;
    if (time >= _keys.back().Time)
        return _keys.back().Value;
    // The returns above leave a time strictly between the first and last key, so the loop stops
    // inside the list and span is above 0.
    size_t i = 1;
    while (_keys[i].Time < time)
        ++i;
    const CurveKey &a = _keys[i - 1], &b = _keys[i];
    const float span = b.Time - a.Time;
    // Tangents are slopes per unit of time, hence the factor span. EaseIn at 0.5 gives 0.5 * 1 -
    // 0.125 * 2 = 0.25.
    const float t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out + (3 * t2 - 2 * t3) * b.Value
        + (t3 - t2) * span * b.In;
}
