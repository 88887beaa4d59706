/*
 * Numbers the scenes from 0 up, with -1 for none.
 */
#pragma once

enum class SceneType { None = -1, Init, Patch, LoadBaseResources, MainMenu, HoldemGame, Lobby, Reload, MiniGame };
