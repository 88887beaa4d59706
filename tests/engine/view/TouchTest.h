/*
 * Runs an app with a UI root, a 1136 by 640 panel and a camera, so that tests can load objects
 * from XML text beneath that root and touch them at points counted from the screen's middle. The
 * view's components are registered before the first load, whose XML names them.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Input.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/ScriptedFinger.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"

// An interface whose units are the screen's pixels, driven by a scripted finger.
class TouchTest : public testing::Test {
protected:
    App app;
    View view;
    Input input;
    ScriptedFinger finger;
    SceneObject* root = nullptr;

    TouchTest()
    {
        ScreenInfo::SetSize(1136, 640);
        RegisterView(app.ComponentTypes);
        root = &Load(R"(<object name="ui" layer="common"><UIRoot/><Panel width="1136" height="640"/>
                        <object name="camera"><Camera layers="common"/></object></object>)",
            nullptr);
    }

    SceneObject& Load(std::string_view file, SceneObject* parent)
    {
        // Two frames pass before the object is handed back, so a test does not meet it in the
        // state it had straight after Instantiate.
        SceneObject& object = ObjectTemplate::Read(file, "test.xml")->Instantiate(parent);
        app.StepFrame();
        app.StepFrame();
        return object;
    }
    SceneObject& Load(std::string_view file) { return Load(file, root); }

    // A pixel, from interface units counted from the screen's middle.
    static Vector2 At(float x, float y) { return { 568 + x, 320 + y }; }

    // Gives an empty string where no object would take the touch.
    std::string NameAt(float x, float y)
    {
        const SceneObject* object = ScriptedFinger::WouldTouch(At(x, y));
        return object ? object->Name() : "";
    }
};
