"""The profile with its pages, and the notices that belong to a player."""
from icons import icon
from menu import tile_face
from sketch import *

FOLDER = "base/texture/ui/popup/profile"
ATLAS = f"{FOLDER}/atlas_profile"
AWARDS = f"{FOLDER}/atlas_achievement"  # beside the medals
HANDS = f"{FOLDER}/atlas_hands"
NOTICES = f"{FOLDER}/atlas_notices"
PLATE = "#0E1822"


def save(picture, name, atlas=ATLAS):
    picture.save(atlas, name)


def lit(picture, width, height, radius, middle, radii, warm=0.34, reach=110, faint=0.1):
    """Rings and warm light behind what stands there, within a box with round corners."""
    clip = picture.clip("shape", rect(0, 0, width, height, radius))
    return group(circle(*middle, reach, picture.glow("warm", WARM, warm)),
                 rings(*middle, radii, "#BFD8EA", stroke_opacity=faint), clip_path=clip)


def frame_parts():
    """Left of the pages: the player under his lamp. Hangs below the tabs' line, in the popup's lower left corner."""
    width, height = 413, 571
    side = Picture(width, height)
    shape = f"M0,0H{width}V{height}H24A24,24 0 0 1 0,{height - 24}Z"
    clip = side.clip("shape", path(shape))
    side.add(path(shape, "#0B141D", fill_opacity=0.34),
             group(circle(206, 138, 250, side.glow("warm", WARM, 0.26)),
                   rings(206, 138, range(136, 320, 28), "#6F90A8", stroke_opacity=0.2), clip_path=clip),
             path(f"M{width - 1},0V{height}", "none", stroke=LINE, stroke_width=2)).save(FOLDER, "profile_side")

    photo = Picture(224, 224, (4, 2, 4, 14))
    shadow(photo, ring(112, 112, 108, "#000000", 8), 6, 4, 0.5)
    save(photo.add(ring(112, 112, 109, ACCENT, 6)), "photo_ring")
    pen = Picture(58, 58, 2)
    save(pen.add(circle(29, 29, 29, NIGHT), circle(29, 29, 26, RAISED), ring(29, 29, 25, LINE_HI, 2), icon("edit", 29, 29, 32, TEXT)), "photo_edit")
    friend = Picture(58, 58, 2)
    save(friend.add(circle(29, 29, 29, NIGHT), circle(29, 29, 26, OK), ring(29, 29, 25, "#8FD0B0", 2), icon("user", 29, 29, 36, TEXT)), "friend_sign")


def plates():
    save(Picture(48, 48, 0, 20).add(rect(0, 0, 48, 48, 17, PLATE)), "plate")
    box = Picture(56, 96, 0, 24)
    save(box.add(rect(0, 0, 56, 96, 18, box.vertical("face", "#26404F", "#1B2F3F")), frame(0, 0, 56, 96, 18, LINE)), "box")

    width, height = 233, 528
    story = Picture(width, height)
    story.add(rect(0, 0, width, height, 18, story.vertical("face", (0, "#26404F"), (0.35, "#1C3040"), (1, "#182836"))),
              lit(story, width, height, 18, (116, 352), (72, 104, 136), 0.3, 120, 0.14), frame(0, 0, width, height, 18, LINE))
    save(story, "story")

    # only its rim may be seen: the item lies below
    hole = "M-18,-18H124V124H-18ZM24,4A20,20 0 0 0 4,24V82A20,20 0 0 0 24,102H82A20,20 0 0 0 102,82V24A20,20 0 0 0 82,4Z"
    chosen = Picture(106, 106, 18)
    clip = chosen.clip("rim", path(hole, clip_rule="evenodd"))
    chosen.add(group(rect(-2, -2, 110, 110, 26, ACCENT, fill_opacity=0.5, filter=chosen.blur(7)), clip_path=clip), frame(0, 0, 106, 106, 23, ACCENT, 4))
    save(chosen, "chosen")


def awards():
    width, height = 569, 126
    head = Picture(width, height)
    shape = f"M1,{height}V19A18,18 0 0 1 19,1H{width - 19}A18,18 0 0 1 {width - 1},19V{height}"
    clip = head.clip("shape", path(shape + "Z"))
    head.add(path(shape + "Z", head.vertical("face", HIGH, "#26404F")),
             group(circle(72, 62, 120, head.glow("warm", WARM, 0.34)), rings(72, 62, (57, 84, 111, 138, 165), "#BFD8EA", stroke_opacity=0.16), clip_path=clip),
             path(shape, "none", stroke=LINE, stroke_width=2))
    save(head, "award_head", AWARDS)

    glow = Picture(300, 98)
    clip = glow.clip("row", rect(0, 0, 300, 98))
    save(glow.add(ellipse(238, 49, 230, 90, glow.glow("warm", ACCENT, 0.36), clip_path=clip)), "award_glow", AWARDS)

    # a light runs along the row's edge; what stays lights all of it
    for step in range(13):
        flare = Picture(142, 3, (0, 5, 0, 5))
        place = step / 12 if step < 12 else 0.5
        flare.define(tag("linearGradient", *(tag("stop", offset=number(float(min(max(at, 0), 1))), stop_color=color, stop_opacity=number(float(alpha)))
                                             for at, color, alpha in ((place - 0.45, ACCENT, 0.35 if step == 12 else 0), (place - 0.12, ACCENT, 0.9), (place, "#FFF6DC", 1),
                                                                      (place + 0.12, ACCENT, 0.9), (place + 0.45, ACCENT, 0.35 if step == 12 else 0))), id="line"))
        flare.add(ellipse(place * 142, 1.5, 26, 6, flare.glow("warm", ACCENT, 0.7)), rect(0, 0, 142, 3, None, "url(#line)"))
        save(flare, f"flare_{step:02}", AWARDS)

    stamp = Picture(72, 72, 2)
    save(stamp.add(circle(36, 36, 26, OK), ring(36, 36, 34, "#3DB57F", 3, stroke_dasharray="5.2 3.4"), icon("check", 36, 36, 36, TEXT)), "stamp", AWARDS)

    plate = Picture(328, 96, (8, 4, 8, 16))
    shadow(plate, rect(0, 0, 328, 96, 20), 6, 5, 0.5)
    plate.add(rect(0, 0, 328, 96, 20, plate.vertical("face", "#35566E", "#1B2F3F")), lit(plate, 328, 96, 20, (52, 44), (46, 66, 86, 106), 0.4, 90, 0.2),
              frame(0, 0, 328, 96, 20, ACCENT, 2.5))
    save(plate, "notice", AWARDS)
    Picture(328, 96).add(rect(2, 2, 324, 92, 18, "#FFFFFF")).save(FOLDER, "notice_light")


def grid(rows, color):
    """The 169 starting hands; `rows` names the columns of those that are chosen."""
    cells = []
    for row in range(13):
        for column in range(13):
            chosen, pair = column in rows.get(row, ()), row == column
            face = LAMP if chosen and pair else ACCENT if chosen else "#FFFFFF"
            cells.append(rect(9.5 + 16.5 * column, 9 + 16.5 * row, 14.5, 14.5, 3.5, face, fill_opacity=None if chosen else 0.3 if pair else 0.13))
    return group(rect(0, 0, 232, 232, 14, color), *cells)


def hands():
    for name, colors in ("tile_ring", ("#218077", "#0E4A4B")), ("tile_sitngo", ("#8A4B6B", "#472339")):
        tile = Picture(276, 512, (8, 4, 8, 14))
        shadow(tile, rect(0, 0, 276, 512, 24), 4, 4, 0.4)
        tile_face(tile, colors, (138, 74), 29)
        save(tile, name, HANDS)
    # the strongest hands, as a careful player would choose them
    ring_game = {0: range(13), 1: range(6), 2: range(6), 3: range(6), 4: (0, 4, 5), 5: (5, 6), 6: (6,), 7: (7,), 8: (8,)}
    sitngo = {0: range(4), 1: range(3), 2: (0, 2), 3: (3,), 4: (4,)}
    for name, chosen, color in ("grid_ring", ring_game, "#0B3A3C"), ("grid_sitngo", sitngo, "#331A2A"):
        picture = Picture(232, 232)
        save(picture.add(grid(chosen, color)), name, HANDS)


def notices():
    box = Picture(238, 100)
    box.add(rect(0, 0, 238, 100, 18, box.vertical("face", "#26404F", "#1B2F3F")), lit(box, 238, 100, 18, (119, 50), (44, 72, 100), 0.34, 100, 0.16),
            frame(0, 0, 238, 100, 18, LINE))
    save(box, "level_box", NOTICES)
    medal = Picture(136, 136, (10, 6, 10, 18))
    shadow(medal, circle(68, 70, 68), 6, 5, 0.5)
    medal.add(circle(68, 72, 68, "#7E4E06"), circle(68, 68, 68, medal.vertical("rim", LAMP, ACCENT, ACCENT_LO)),
              circle(68, 68, 57, medal.radial("face", HIGH, RAISED, "#142230")), rings(68, 68, (42, 51), LAMP, stroke_opacity=0.3))
    save(medal, "level_medal", NOTICES)
    # rounds off a picture that lies below; the colours are the pop-up's there
    corners = Picture(64, 64, 0, 20)
    save(corners.add(path("M0,0H64V64H0ZM18,1A17,17 0 0 0 1,18V46A17,17 0 0 0 18,63H46A17,17 0 0 0 63,46V18A17,17 0 0 0 46,1Z", "#1B2D3D", fill_rule="evenodd"),
                     frame(0, 0, 64, 64, 18, LINE)), "corners", NOTICES)
    for name, face, edge, dot in ("reason", SURFACE, LINE, None), ("reason_on", "#4A4028", ACCENT, ACCENT):
        reason = Picture(96, 72, 0, (60, 24, 24, 24))
        reason.add(rect(0, 0, 96, 72, 18, face), frame(0, 0, 96, 72, 18, edge, 3 if dot else 2), circle(38, 36, 14, WELL), ring(38, 36, 13, dot or LINE_HI, 2.5))
        if dot:
            reason.add(circle(38, 36, 7.5, dot))
        save(reason, name, NOTICES)


if __name__ == "__main__":
    for family in frame_parts, plates, awards, hands, notices:
        family()
