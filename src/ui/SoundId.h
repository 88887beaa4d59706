#pragma once

// The sounds that the code plays. A member has the name of its file in content/base/sound.
enum class SoundId {
    card_dealing1,
    card_flip1,
    check,
    chip_betting,
    d_btn_slide,
    exciting_lv1,
    exciting_lv2,
    fold,
    level_up,
    my_turn,
    reel_music,
    reel_stop,
    sit,
    slot_win,
    stacking_chips,
    stand_up,
    win_clapping,
    Count
};
