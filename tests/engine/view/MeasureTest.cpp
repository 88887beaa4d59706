/*
 * Checks the sums behind the layout: conversion between interface units, world and screen,
 * rectangles with their pivots and margins, bounds of a group of objects, and a panel's clip
 * region. Most results are read straight after a setter, with no frame between, so sizes and
 * positions have to be right at once.
 */
#include "DrawTest.h"
#include "engine/view/Camera.h"
#include "engine/view/Panel.h"
#include "engine/view/UIRoot.h"
#include "engine/view/Widget.h"

using MeasureTest = DrawTest;

static void ExpectPoint(Vector3 point, float x, float y)
{
    EXPECT_NEAR(point.X, x, 0.01f);
    EXPECT_NEAR(point.Y, y, 0.01f);
}

TEST_F(MeasureTest, ViewIsTwoUnitsHighAndFilledByTheRoot)
{
    Camera& camera = *Camera::ForLayer(8);
    // The view is 2 units high, so half its width is 1136 / 640 = 1.775. Corners go from bottom
    // left by way of the top to bottom right.
    const auto corners = camera.Corners(0);
    ExpectPoint(corners[0], -1.775f, -1);
    ExpectPoint(corners[1], -1.775f, 1);
    ExpectPoint(corners[2], 1.775f, 1);
    ExpectPoint(corners[3], 1.775f, -1);
    ExpectPoint(root->ToLocal(corners[2]), 568, 320);
    // Screen pixels count from the lower left: 568 + 100 and 320 - 20.
    ExpectPoint(camera.ToScreen(root->ToWorld({ 100, -20 })), 668, 300);
    ExpectPoint(root->ToLocal(camera.ToWorld({ 668, 300, 5 })), 100, -20);
    EXPECT_EQ(Camera::ForLayer(12), nullptr);

    // 852 units on 768 pixels make the 1024 pixels across 1136 units, so the corner is at 568,
    // 426.
    ScreenInfo::SetSize(1024, 768);
    root->GetComponent<UIRoot>()->SetHeight(852);
    ExpectPoint(root->ToLocal(camera.ToWorld({ 1024, 768 })), 568, 426);
}

TEST_F(MeasureTest, PivotsKeepTheRectangleOrTheObject)
{
    SceneObject& object = Load(R"(<object><Widget width="40" height="20"/></object>)");
    object.SetLocalPosition({ 10, 10 });
    Rect& rect = *Rect::Of(object);
    // The rectangle stays and the object moves to its corner, from 10, 10 by half of 40 by 20.
    rect.SetPivot(Pivot::BottomLeft);
    ExpectPoint(object.LocalPosition(), -10, 0);
    ExpectPoint(rect.LocalCorners()[2], 40, 20);
    // Here the object stays and the rectangle moves, now hanging from its top middle.
    rect.SetRawPivot(Pivot::Top);
    ExpectPoint(object.LocalPosition(), -10, 0);
    ExpectPoint(rect.LocalCorners()[0], -20, -20);

    // What comes back from another space may miss a whole number by a hair.
    rect.SetRect(5, 6, 99.99995f, 30.7f);
    EXPECT_EQ(rect.Width(), 100);
    EXPECT_EQ(rect.Height(), 30);
    // The height is cut to 30 and the pivot is at the top, so the top stays at 36.7 and the lower
    // edge rises to 6.7.
    ExpectPoint(object.LocalPosition() + rect.LocalCorners()[0], 5, 6.7f);
}

TEST_F(MeasureTest, AWidgetWithMarginsFollowsWhatItLiesOn)
{
    SceneObject& row = Load(R"(<object active="false"><Widget width="200" height="20" pivot="Left"/>
        <object name="face"><object name="text"><Widget margins="50 10" height="10"/></object></object></object>)");
    // The margins take 50 and 10 from the row's width, 200 - 60 = 140, although the parent between
    // them has no widget and the row is inactive.
    const Rect& text = *Rect::Of(*row.FindPart("face/text"));
    EXPECT_EQ(text.Width(), 140);
    Rect::Of(row)->SetWidth(300);
    EXPECT_EQ(text.Width(), 240);
    ExpectPoint(text.LocalCorners()[0], 50, -5);
    ExpectPoint(text.LocalCorners()[2], 290, 5);
}

// What is tweened through any number of widths keeps its shape.
TEST_F(MeasureTest, HeightFollowsWidthWithoutDrifting)
{
    Rect& rect = *Rect::Of(Load(R"(<object><Widget width="101" height="47" heightFollowsWidth="true"/></object>)"));
    // Working from the last rounded height would spoil the ratio at 3 and lose it at 0, so it has
    // to be kept apart. Setting a height makes a new ratio: 94 to 101, and so 188 to 202.
    for (const int width : { 3, 77, 0, 5, 101 })
        rect.SetWidth(width);
    EXPECT_EQ(rect.Height(), 47);
    rect.SetHeight(94);
    rect.SetWidth(202);
    EXPECT_EQ(rect.Height(), 188);
}

TEST_F(MeasureTest, BoundsCountInactiveObjectsOnlyWhenAsked)
{
    SceneObject& object = Load(R"(<object>
        <object name="a" at="100 0"><Widget width="40" height="20"/></object>
        <object name="b" at="-100 0" active="false"><Widget width="40" height="20"/></object>
        <object name="c" at="0 500"/></object>)");
    // Only a counts, 40 wide. With the inactive b the bounds run from -120 to 120.
    EXPECT_FLOAT_EQ(WidgetBounds(object, root).Size().X, 40);
    EXPECT_FLOAT_EQ(WidgetBounds(object, root, true).Size().X, 240);
    EXPECT_TRUE(WidgetBounds(*object.FindPart("c"), root, true).IsEmpty());
    EXPECT_EQ(WidgetBounds(*object.FindPart("c"), root, true).Size(), Vector3());
}

TEST_F(MeasureTest, EachClipMoveIsToldToTheOneHandler)
{
    Panel& panel = *root->GetComponent<Panel>();
    int first = 0, second = 0;
    // A new handler replaces the old one, and the same offset set again tells nobody; so each
    // counter ends at 1.
    panel.SetOnClipMoved([&](Panel&) { ++first; });
    panel.SetClipOffset({ 0, 5 });
    panel.SetOnClipMoved([&](Panel&) { ++second; });
    panel.SetClipOffset({ 0, 5 });
    panel.SetClipOffset({ 0, 7 });
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 1);
    // The offset replaces the one before, 7 and not 12, and is added to the region's middle.
    EXPECT_EQ(panel.FinalClipRegion(), (Vector4 { 0, 7, 1136, 640 }));
}
