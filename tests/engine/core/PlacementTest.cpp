/*
 * Checks the arithmetic behind placing objects. It covers the order of Euler turns, the way back
 * from a quaternion to angles, how a change of parent rewrites the local values, and the values
 * between a curve's keys. Vectors are compared by distance with a small tolerance, since the turns
 * are computed in floating point.
 */
#include "CoreTest.h"

namespace {
void ExpectNear(Vector3 a, Vector3 b)
{
    EXPECT_LT((a - b).Length(), 1e-3f) << a.X << " " << a.Y << " " << a.Z << ", not " << b.X << " " << b.Y << " "
                                       << b.Z;
}
} // namespace

TEST(MathsTest, TurnsAboutZThenXThenY)
{
    ExpectNear(Quaternion::Euler({ 0, 0, 90 }) * Vector3(1, 0, 0), { 0, 1, 0 });
    ExpectNear(Quaternion::Euler({ 90, 90, 0 }) * Vector3(0, 1, 0), { 1, 0, 0 });
    // The turn about z takes x to y, then the turn about x takes y to z; the other order would end
    // at y.
    ExpectNear(Quaternion::Euler({ 90, 0, 90 }) * Vector3(1, 0, 0), { 0, 0, 1 });
}

TEST(MathsTest, EulerAnglesReadBack)
{
    // x stays within ±90: half a turn about the up axis is no turn about x.
    const Vector3 cases[] = { { 0, 180, 0 }, { 0, 0, 0 }, { 30, 200, 310 }, { -60, 10, 20 }, { 90, 45, 0 } };
    for (const Vector3 degrees : cases)
        ExpectNear(Quaternion::Euler(degrees).ToEuler(), degrees);
    const Quaternion flipped = Quaternion::LookRotation({ 0, 0, -1 }, { 0, 1, 0 });
    ExpectNear(flipped.ToEuler(), { 0, 180, 0 });
    ExpectNear(flipped.Forward(), { 0, 0, -1 });
}

TEST_F(CoreTest, ANewParentKeepsThePlaceInTheWorld)
{
    SceneObject& parent = SceneObject::Create();
    parent.SetLocalPosition({ 5, 0, 0 });
    parent.SetLocalEuler({ 0, 0, 90 });
    parent.SetLocalScale({ 2, 2, 2 });
    SceneObject& child = SceneObject::Create();
    child.SetLocalPosition({ 5, 4, 0 });
    child.SetParent(&parent);
    ExpectNear(child.Position(), { 5, 4, 0 });
    // The child stands 4 above the parent in the world; undoing the quarter turn and the scale of
    // 2 gives (2, 0, 0).
    ExpectNear(child.LocalPosition(), { 2, 0, 0 });
    ExpectNear(child.LocalScale(), { 0.5f, 0.5f, 0.5f });
    ExpectNear(child.LocalEuler(), { 0, 0, 270 });
    parent.SetLocalPosition({ 0, 0, 0 });
    ExpectNear(child.Position(), { 0, 4, 0 });
    ExpectNear(parent.ToLocal(parent.ToWorld({ 1, 2, 3 })), { 1, 2, 3 });
}

TEST(MathsTest, ACurveGoesThroughItsKeys)
{
    const Curve curve({ { 0, 0 }, { 0.5f, 2 }, { 1, 1 } });
    // Straight lines run between the keys, and the end values hold outside them: 0.75 lies halfway
    // from 2 to 1 and gives 1.5.
    for (const auto& [time, value] : { std::pair(-1.0f, 0.0f), { 0.25f, 1 }, { 0.5f, 2 }, { 0.75f, 1.5f }, { 2, 1 } })
        EXPECT_NEAR(curve.At(time), value, 1e-6f);
    EXPECT_FLOAT_EQ(Curve::Linear().At(0.3f), 0.3f);
}
