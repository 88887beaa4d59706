#include "engine/basics/Log.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Sprite.h"
#include "tests/GameTest.h"

// Fields, operations, links, pictures, sounds: a fault in any of them is logged with file and line as the file is read.
TEST_F(GameTest, EveryObjectFileFindsWhatItNames)
{
    std::vector<std::string> faults;
    EngineLog::SetConsole(false);
    const int listener = EngineLog::AddListener([&](const std::string& text, const auto&, LogKind kind) {
        if (kind != LogKind::Message)
            faults.push_back(text);
    });
    // Without hooks, which would want a server.
    SceneObject& hidden = SceneObject::Create("hidden");
    hidden.SetActive(false);
    int count = 0;
    for (const AssetKind kind : { AssetKind::Template, AssetKind::Scene }) {
        for (const auto& file : app.Assets.LoadAll("", kind)) {
            ++count;
            if (kind == AssetKind::Template)
                AssetCast<ObjectTemplate>(file)->Instantiate(&hidden);
        }
    }
    for (const Sprite* sprite : hidden.GetComponentsBelow<Sprite>(true)) {
        if (!sprite->SpriteName().empty() && !(sprite->GetAtlas() && sprite->GetAtlas()->Find(sprite->SpriteName())))
            faults.push_back(sprite->Object().Path() + " has no sprite " + sprite->SpriteName());
    }
    EngineLog::RemoveListener(listener);
    EngineLog::SetConsole(true);
    EXPECT_THAT(faults, testing::IsEmpty());
    EXPECT_GT(count, 50);
}
