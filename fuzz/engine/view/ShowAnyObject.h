#pragma once
#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Canvas.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Types.h"
#include "engine/view/View.h"

// Reads an object file, makes what it describes and lets it live for some frames. True when it could be read.
inline bool ShowAnyObject(std::string_view text)
{
    EngineLog::SetConsole(false);
    App app;
    View view;
    Canvas canvas;
    ScreenInfo::SetSize(1280, 720);
    RegisterView(app.ComponentTypes);
    static const auto colours = Bundle::FromFolder("content/builtin"); // and what else files name
    app.Assets.AddBuiltIn(colours);
    try {
        const auto file = ObjectTemplate::Read(text, "any.xml");
        if (file->GetKind() == AssetKind::Scene)
            file->InstantiateScene();
        else
            file->Instantiate(&ObjectTemplate::Read(R"(<object name="ui" layer="common"><UIRoot/><Panel/>
                <object name="camera"><Camera/></object></object>)",
                "ui.xml")
                                   ->Instantiate());
    } catch (const std::exception&) {
        return false;
    }
    for (int frame = 0; frame < 3; ++frame) {
        app.StepFrame(0.1);
        view.Paint(canvas);
    }
    return true;
}
