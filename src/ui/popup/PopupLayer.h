#pragma once

// A pop-up stands above all those of lower layers.
enum class PopupLayer { Normal = 1, Important = 2, Notice = 3, Top = 9 };
