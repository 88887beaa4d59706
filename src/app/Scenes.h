#pragma once

// Tells the scene manager which class is which scene. Once for each app.
void RegisterScenes();
