"""The leaderboards: rows, medals, and the drums on which the popular stand under a lamp."""
from sketch import *

ATLAS = "base/texture/ui/popup/leader/atlas_leader"
MINE, MINE_LO = "#5E4527", "#3F301F"


def save(picture, name):
    picture.save(ATLAS, name)


def rows():
    row = Picture(64, 88, (8, 4, 8, 12), 24)
    shadow(row, rect(0, 0, 64, 88, 18), 3, 3, 0.3)
    save(row.add(rect(0, 0, 64, 88, 18, row.vertical("face", MINE, MINE_LO)), frame(0, 0, 64, 88, 18, ACCENT, 2.5)), "row_mine")
    for name, color in ("ring", "#9FA9A6"), ("ring_mine", ACCENT):
        photo = Picture(70, 70, 4)
        save(photo.add(ring(35, 35, 36, NIGHT, 4), ring(35, 35, 33.5, color, 3)), name)


def marks():
    for place, color, low, edge in (1, "#FFC94F", "#E59A1C", "#8A5406"), (2, "#D5E0E8", "#A9BAC6", "#5B6B78"), (3, "#E09A62", "#BC7240", "#6B3A18"):
        medal = Picture(50, 62, 2)
        shadow(medal, circle(25, 25, 25), 3, 2, 0.35)
        medal.add(path("M12,38L4,58L14,55L20,62L27,44Z", BACK_LO), path("M38,38L46,58L36,55L30,62L23,44Z", BACK),
                  circle(25, 25, 25, medal.vertical("face", color, low)), ring(25, 25, 24, edge, 2), ring(25, 25, 18.5, edge, 1.5, stroke_opacity=0.7))
        save(medal, f"medal_{place}")
    for name, color, sign in ("up", OK, "M8,16.5L14,10.5L20,16.5"), ("down", "#A33A36", "M8,11.5L14,17.5L20,11.5"), ("same", "#31495C", "M9,14H19"):
        disc = Picture(28, 28, 1)
        save(disc.add(circle(14, 14, 14, color), stroke(sign, SOFT if name == "same" else TEXT, 3)), name)


def drums():
    """As high as needed: only the front between top and foot is stretched."""
    width, height, flat = 290, 120, 24.5
    for name, top, low, edge in ("drum", HIGH, "#1A2C3B", LINE), ("drum_mine", "#7A5A33", MINE_LO, ACCENT_LO):
        drum = Picture(width, height, (16, flat + 4, 16, flat + 16), (20, 2 * flat + 8, 20, 2 * flat + 16))
        front = f"M1,0V{height}A{width / 2 - 1},{flat} 0 0 0 {width - 1},{height}V0Z"
        drum.add(ellipse(width / 2, height + 8, width / 2 + 4, flat, NIGHT0, fill_opacity=0.5, filter=drum.blur(5)),
                 path(front, drum.vertical("face", top, low), stroke=edge, stroke_width=2),
                 ellipse(width / 2, 0, width / 2 - 1.5, flat, mix(low, top, 0.5)),
                 ellipse(width / 2, 0, width / 2 - 20, flat * 0.8, drum.glow("warm", WARM, 0.75)))
        for part in 0.3, 0.5, 0.7:
            drum.add(ellipse(width / 2, 0, width / 2 * part, flat * part, "none", stroke=WARM, stroke_width=1.5, stroke_opacity=0.35))
        save(drum.add(ellipse(width / 2, 0, width / 2 - 1.5, flat, "none", stroke=BRASS, stroke_width=3)), name)
    for name, size, rim in ("stand_1", 164, LAMP), ("stand_2", 128, "#D9C3A0"):
        photo = Picture(size, size, 4)
        save(photo.add(ring(size / 2, size / 2, size / 2 + 1, NIGHT, 5), ring(size / 2, size / 2, size / 2 - 2, rim, 4)), name)


def lamp():
    shade = Picture(96, 104, 2)
    clip = shade.clip("shade", rect(0, 0, 96, 86))
    shade.add(ellipse(48, 90, 21, 13, "#FFF2CF"), group(suit("s", 48, 58, 96, shade.vertical("face", (0, "#3B5B74"), (0.8, "#16283A"))), clip_path=clip),
              stroke("M38,30C28,40 15,48 12,62", "#FFFFFF", 3, stroke_opacity=0.22),
              rect(7, 83, 82, 5, 2.5, ACCENT), circle(48, 6, 5, ACCENT))
    save(shade, "lamp")
    light = Picture(260, 230, (0, 33, 0, 0))
    light.add(path("M112,0H148L230,200H30Z", light.vertical("beam", (0, WARM, 0.75), (0.5, WARM, 0.32), (1, WARM, 0)), filter=light.blur(11)))
    save(light, "light")


if __name__ == "__main__":
    for family in rows, marks, drums, lamp:
        family()
