/*
 * Sets up an app, a view and a root interface of 1136 by 640 units for tests of the view, and
 * loads pieces of markup beneath that root. The constructor sets the screen's size and registers
 * components and font readers before it loads the root. PixelTest adds a window of the same size:
 * Draw runs a frame and keeps its picture, and At reads single pixels from that copy.
 */
#pragma once
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/AppWindow.h"
#include "engine/view/Canvas.h"
#include "engine/view/Font.h"
#include "engine/view/Label.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Texture.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"

// An interface whose units are the screen's pixels, drawn into memory; its middle is at 0, 0.
class DrawTest : public testing::Test {
protected:
    App app;
    View view;
    SceneObject* root = nullptr;

    DrawTest()
    {
        ScreenInfo::SetSize(1136, 640);
        RegisterView(app.ComponentTypes);
        Font::AddReaders(app.Assets);
        root = &Load(R"(<object name="ui" layer="common"><UIRoot/><Panel width="1136" height="640"/>
                        <object name="camera"><Camera layers="common"/></object></object>)",
            nullptr);
    }

    SceneObject& Load(std::string_view file, SceneObject* parent)
    {
        return ObjectTemplate::Read(file, "test.xml")->Instantiate(parent);
    }
    SceneObject& Load(std::string_view file) { return Load(file, root); }

    // Reads the font from the machine's own files, so the default one has to be installed at this
    // path.
    static Asset<Font> LoadFont(const std::string& path = "/usr/share/fonts/truetype/lato/Lato-Bold.ttf")
    {
        std::ifstream file(path, std::ios::binary);
        return Font::Read(std::string(std::istreambuf_iterator<char>(file), {}));
    }
    // The attributes are pasted into the tag as they are, so they must be valid markup.
    Label& MakeLabel(const std::string& attributes, const std::string& text)
    {
        auto* label = Load("<object><Label " + attributes + "/></object>").GetComponent<Label>();
        label->SetFont(LoadFont());
        label->SetText(text);
        return *label;
    }
};

// Pixels of the frame as it would be on the screen.
class PixelTest : public DrawTest {
protected:
    AppWindow window { view, "test", 1136, 640 };
    std::vector<uint8_t> picture;

    // Has to run before At, and again after each change that a test wants to see.
    void Draw()
    {
        app.StepFrame();
        picture = window.Capture();
    }
    // "rrggbb", from interface units counted from the screen's middle.
    std::string At(int x, int y) const
    {
        // Rows run from the top down, three bytes to a pixel: 0, 0 is row 319, column 568. Valid
        // are -568 to 567 across and -320 to 319 up; nothing checks this.
        const size_t place = (size_t(319 - y) * 1136 + size_t(568 + x)) * 3;
        // Six digits and the closing zero.
        char text[7];
        snprintf(text, sizeof text, "%02x%02x%02x", picture[place], picture[place + 1], picture[place + 2]);
        return text;
    }
};
