#pragma once
#include <gtest/gtest.h>

#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/core/ObjectTemplate.h"

// A new App for each test, driven frame by frame.
class CoreTest : public testing::Test {
protected:
    App app;

    SceneObject& Load(std::string_view file, SceneObject* parent = nullptr)
    {
        return ObjectTemplate::Read(file, "test.xml")->Instantiate(parent);
    }
};
