"""The start screens. They are part of the app, for they show before any content is there."""
from menu import beam, lamp, room
from sketch import *
from widgets import bar

FOLDER = "builtin/Start"
ATLAS = f"{FOLDER}/atlas_start"


def screens():
    lights = ((460, 489, 62), (620, 407, 41), (1240, 407, 41), (1400, 489, 62))
    picture = room((930, 490), lights)
    beam(picture, 930, 490, 940, 40, 390, 0.56, 24, 210)
    picture.save(FOLDER, "loading_room")

    # the cord reaches beyond the upper edge of a tablet
    sign = Picture(164, 184, (4, 320, 4, 4))
    sign.add(lamp(sign, 82, 95, 163, cord=320)).save(ATLAS, "lamp")
    light = Picture(300, 300)
    light.add(circle(150, 150, 150, light.glow("lamp", WARM, 0.6, 0.42))).save(ATLAS, "light")
    Picture(8, 8).add(rect(0, 0, 8, 8, None, "#FFFFFF")).save(ATLAS, "white")


def progress():
    well, fill = bar()
    well.save(ATLAS, "progress_well")
    fill.save(ATLAS, "progress_fill")
    # what is still to come, with the light at the end of what is done
    mask = Picture(70, 22, (44, 18, 4, 18), (44, 10, 12, 10))
    mask.add(path("M0,0H59A11,11 0 0 1 59,22H0Z", "#101D29"),
             ellipse(0, 11, 42, 26, mask.glow("warm", ACCENT, 0.85)),
             rect(0, 0, 5, 22, 1, "#FFF3D0")).save(ATLAS, "progress_mask")


if __name__ == "__main__":
    screens()
    progress()
