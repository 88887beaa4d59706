"""The table from above, and everything that stands or lies on it."""
from math import cos, pi, radians, sin

import cards
from icons import STROKED, icon
from menu import SHADE
from people import dealer
from sketch import *

PLACE = "base/texture/game/table"
FOLDER = f"{PLACE}/atlas_table"


def save(picture, name):
    picture.save(FOLDER, name)


def felt():
    """The whole table; the middle of the drawing is the middle of the table."""
    picture = Picture(948, 436, (30, 16, 30, 44))
    rail = picture.vertical("rail", (0, RAIL_HI), (0.1, "#8A5536"), (0.5, RAIL), (0.85, "#4A2A1B"), (1, RAIL_LO))
    shine = picture.vertical("shine", (0, "#E2AC80", 0.85), (0.16, "#E2AC80", 0.1), (0.8, "#000000", 0.1), (1, "#000000", 0.5))
    brass = picture.vertical("brass", (0, "#FFD28A"), (0.3, BRASS), (1, "#8A5A20"))
    cloth = picture.radial("cloth", (0, FELT_HI), (0.36, FELT), (0.78, FELT_LO), (1, FELT_EDGE),
                           gradientTransform="translate(0.5 0.5) scale(1 1) translate(-0.5 -0.5)", r=0.56)
    inside = picture.clip("inside", rect(38, 38, 872, 360, 180))
    shadow(picture, rect(0, 0, 948, 436, 218), 16, 12, 0.6)
    picture.add(rect(0, 0, 948, 436, 218, rail), rect(1.5, 1.5, 945, 433, 216.5, "none", stroke=shine, stroke_width=3),
                rect(17, 17, 914, 402, 201, "none", stroke="#2A150C", stroke_width=2, stroke_opacity=0.35),
                rect(17, 18.5, 914, 402, 201, "none", stroke="#E2AC80", stroke_width=1, stroke_opacity=0.22),
                rect(34, 34, 880, 368, 184, brass), rect(38, 38, 872, 360, 180, cloth),
                tag("g", rect(32, 36, 884, 372, 186, "none", stroke="#02201F", stroke_width=14, stroke_opacity=0.55, filter=picture.blur(7)),
                    clip_path=inside),
                rect(74, 74, 800, 288, 144, "none", stroke=FELT_LINE, stroke_width=2, stroke_opacity=0.3),
                rect(81, 81, 786, 274, 137, "none", stroke=FELT_LINE, stroke_width=1.2, stroke_opacity=0.18))
    for place in range(5):
        x = 322 - 36 + 76 * place
        picture.add(rect(x, 160, 72, 100, 9, "#05302F", fill_opacity=0.16), frame(x, 160, 72, 100, 9, FELT_LINE, 1.5, stroke_opacity=0.2))
    sign = group(path(SHADE), path("M-20,37A20,17 0 0 0 20,37Z"), path("M-1.8,-76H1.8V-42H-1.8Z"),
                 at=(474, 346), scale=0.62, fill=FELT_LINE, fill_opacity=0.22)
    picture.add(sign).save(PLACE, "table_felt")

    hint = Picture(48, 30, 0, 15)
    save(hint.add(rect(0, 0, 48, 30, 15, "#1F0F08", fill_opacity=0.92), frame(0, 0, 48, 30, 15, "#A87A38", 1.2)), "hint_plate")


def chair():
    """An open arc round the photo; it is turned with the seat."""
    picture = Picture(128, 128, 2)
    half = radians(96)
    arc = lambda r: f"M{64 - sin(half) * r:.1f},{64 - cos(half) * r:.1f}A{r},{r} 0 1 1 {64 + sin(half) * r:.1f},{64 - cos(half) * r:.1f}"
    picture.add(stroke(arc(53), "#5A2A1C", 21), stroke(arc(53), "#8A4A35", 17), stroke(arc(53), "#C08062", 2, stroke_opacity=0.8))
    save(picture, "chair")


def seat():
    """Round the photo: all of these share its middle."""
    def around(size=100, padding=0):
        return Picture(size, size, padding)

    ring_ = around()
    save(ring_.add(ring(50, 50, 41, NIGHT0, 3), ring(50, 50, 38.5, "#A3A299", 3)), "seat_ring")
    save(around().add(ring(50, 50, 44, NIGHT0, 9, stroke_opacity=0.92)), "gauge_back")
    save(around().add(ring(50, 50, 44, "#FFE8C8", 6.5)), "gauge")
    free = around()
    save(free.add(circle(50, 50, 40, "#0C1F24", fill_opacity=0.85),
                  ring(50, 50, 40, ACCENT, 2.6, stroke_dasharray="9.7 6"), stroke("M50,26V42M42,34H58", ACCENT, 2.8)), "seat_free")
    save(around().add(circle(50, 50, 40, "#0A1118", fill_opacity=0.66)), "seat_veil")
    for name, color in ("allin", "#FF5A2E"), ("win", WIN), ("turn", ACCENT):
        light = around(100, 24)
        glow = light.radial("light", (0, color, 0.9), (0.55, color, 0.85), (0.72, color, 0.36), (0.88, color, 0.08), (1, color, 0))
        save(light.add(circle(50, 50, 74, glow)), f"seat_{name}")
    outline = around()
    save(outline.add(ring(50, 50, 42, WIN, 5)), "seat_ring_win")
    outline = around()
    save(outline.add(ring(50, 50, 42, "#FF7A4A", 4)), "seat_ring_allin")

    for name, sign in ("coaster", None), ("coaster_gift", "gift"):
        coaster = Picture(38, 38, (4, 2, 4, 7))
        shadow(coaster, circle(19, 19, 19), 2, 2)
        coaster.add(circle(19, 19, 18.2, "#10282C", stroke="#3D6A68", stroke_width=1.4))
        save(coaster.add(icon(sign, 19, 19, 22, "#9CC9BE")) if sign else coaster, name)

    marks = {"heart": ("#D8412F", suit("h", 13, 13.6, 13, TEXT)),
             "cards": ("#2F6BC4", rect(6.5, 7, 7.5, 11, 1.5, TEXT, transform="rotate(-8 10 12)")
                       + rect(13, 8, 6, 10, 1.5, "none", stroke=TEXT, stroke_width=1.3, transform="rotate(14 16 13)")),
             "chips": ("#228A5A", "".join(rect(7, y, 12, 2.8, 1.4, TEXT) for y in (7.2, 11.6, 16))),
             "crown": (ACCENT_LO, icon("crown", 13, 12.6, 15, TEXT)),
             "friend": (OK, icon("user", 13, 12.8, 18, TEXT))}
    for name, (color, drawing) in marks.items():
        badge = Picture(26, 26, 1)
        badge.add(circle(13, 13, 13, NIGHT), circle(13, 13, 11.6, color, stroke="#FFFFFF", stroke_opacity=0.55, stroke_width=1.2), drawing)
        save(badge, f"badge_{name}")


def chips():
    for kind in CHIPS:
        single = Picture(48, 48, (4, 3, 4, 7))
        shadow(single, circle(24, 24, 24), 3, 2)
        save(single.add(chip(24, 24, 24, kind, kind.upper())), f"chip_{kind}")
        save(low_pile([kind] * 3), f"pile_{kind}")
    for name, kinds in (("small", ["100", "1k", "1k"]), ("middle", ["100", "1k", "10k", "10k"]), ("big", ["1k", "10k", "10k", "1m", "1m"])):
        save(low_pile(kinds, 38, 40), f"pot_{name}")

    button = Picture(34, 34, (4, 2, 4, 7))
    shadow(button, circle(17, 18, 17), 2, 2)
    button.add(circle(17, 18.5, 16.5, "#CDB99A"), circle(17, 17, 17, TEXT), ring(17, 17, 13.4, BACK, 1.8), letters("D", 17, 23.7, 19, BACK))
    save(button, "dealer_button")

    deck = Picture(50, 40, (4, 2, 4, 6))
    top = group(cards.back(deck), scale=0.47)
    lying = tag("g", top, transform="translate(48.5 0.5) rotate(90)")
    lower = rect(0, 0, 47, 34, 4.5, TEXT) + frame(1.6, 1.6, 43.8, 30.8, 3.5, BACK_LO, 1.5)
    shadow(deck, rect(0, 4, 48, 35, 5), 2, 2)
    save(deck.add(tag("g", lower, transform="translate(0 5)"), tag("g", lower, transform="translate(1 2.5)"), lying), "deck")


def low_pile(kinds, width=34, height=30):
    picture = Picture(width, height, (5, 2, 11, 9))
    picture.add(ellipse(width / 2 + 2, height - 4, width * 0.56, width * 0.2, "#000000", fill_opacity=0.45, filter=picture.blur(2)),
                pile(width / 2, height, width, kinds))
    return picture


def winner():
    banner = Picture(344, 80, (4, 6, 4, 14))
    plate = 26, 0, 292, 80, 17
    shadow(banner, rect(*plate), 5, 4, 0.5)
    face = banner.vertical("face", "#FFCB5C", ACCENT, "#EC9D1E")
    banner.add(path("M40,22H0L16,51L0,80H40ZM304,22H344L328,51L344,80H304Z", "#A8650A"), path("M26,62L44,80H26ZM318,62L300,80H318Z", "#6B3D04"),
               rect(*plate, face), frame(*plate, "#FFF0C0", 2.5), frame(32, 6, 280, 68, 12, "#9A5E0A", 1.6, stroke_opacity=0.75))
    save(banner, "banner_win")

    rays = Picture(720, 720)
    light = rays.radial("light", (0, LAMP, 0.6), (0.35, LAMP, 0.36), (0.7, LAMP, 0.12), (1, LAMP, 0), gradientUnits="userSpaceOnUse", cx=360, cy=360, r=360)
    beams = []
    for step in range(20):
        a, b = (2 * pi * (step + side) / 20 for side in (-0.24, 0.24))
        beams.append(f"M360,360L{360 + 380 * cos(a):.0f},{360 + 380 * sin(a):.0f}L{360 + 380 * cos(b):.0f},{360 + 380 * sin(b):.0f}Z")
    rays.add(path("".join(beams), light)).save(PLACE, "win_rays")

    for letter in SUITS:
        save(Picture(24, 24, 2).add(suit(letter, 12, 12, 24, "#FFFFFF")), f"suit_{letter}")
    save(Picture(6, 10, 2).add(rect(0, 0, 6, 10, 1.5, "#FFFFFF")), "confetti")


def raise_circle():
    """Light on the table. Rings stay white: the code turns those red that the chosen size reaches."""
    shade = Picture(452, 452)
    face = shade.radial("face", (0, NIGHT0, 0.7), (0.7, NIGHT0, 0.6), (1, NIGHT0, 0.4))
    shade.add(circle(226, 226, 224, face)).save(PLACE, "raise_shade")
    for name, size, width in ("raise_ring_min", 156, 5), ("raise_ring", 304, 5), ("raise_ring_max", 452, 6):
        line = Picture(size, size)
        light = line.vertical("light", (0, "#FFFFFF"), (0.5, "#F2F2F2"), (1, "#D6D6D6"))
        line.add(ring(size / 2, size / 2, (size - width) / 2 - 3, "#000000", width, stroke_opacity=0.26, filter=line.blur(1.6)),
                 ring(size / 2, size / 2, (size - width) / 2, light, width, stroke_opacity=0.92)).save(PLACE, name)
    chosen = Picture(400, 400)
    face = chosen.radial("face", (0, "#6E3C0A", 0.96), (0.42, "#84500F", 0.95), (0.8, "#C58322", 0.92), (1, "#EBA32E", 0.92))
    chosen.add(circle(200, 200, 198, face), ring(200, 200, 197, LAMP, 3),
               stroke("M186,29L200,16L214,29", TEXT, 5)).save(PLACE, "raise_chosen")

    middle = Picture(146, 146, 2)
    face = middle.radial("face", (0, "#1B2C3A"), (0.6, "#14212D"), (1, NIGHT0))
    middle.add(circle(73, 73, 72, face, stroke=BRASS, stroke_width=2))
    save(middle, "raise_middle")
    lamp = Picture(24, 26, 22)
    lamp.define(tag("clipPath", rect(-48, -48, 96, 76), id="shade"))
    lamp.add(circle(12, 19, 26, lamp.glow("light", WARM, 0.8)), ellipse(12, 21.4, 5.6, 4.4, "#FFF2CF"), suit("s", 12, 12, 24, ACCENT, clip_path="url(#shade)"))
    save(lamp, "raise_lamp")


def signals():
    for name in "wifi", "mobile", "none":
        save(Picture(26, 26).add(stroke(STROKED[name], "#FFFFFF", 4.2, transform="scale(0.542)")), f"img_{name}")


def arm(side, hand, card=None):
    """A sleeve that reaches over the rail; `side` is -1 or 1, `hand` where it ends."""
    x, y = hand
    sleeve = f"M{side * 82},146Q{side * 86},{max(y, 150) + 4} {x + side * 20},{y + 2}"
    return "\n".join(filter(None, [
        path(sleeve, "none", stroke="#CFC2A8", stroke_width=25, stroke_linecap="round"),
        path(sleeve, "none", stroke="#F1E8D6", stroke_width=22, stroke_linecap="round"),
        card,
        ellipse(x + side * 2, y, 11, 9, "#C68B5F"), stroke(f"M{x - side * 4},{y + 2}L{x - side * 10},{y + 5}", "#C68B5F", 7)]))


def clapping(apart):
    """Both palms before the chest, with the sound's little lines where they meet."""
    forearm = f"M82,146Q76,166 {apart + 13},150"
    half = "".join([path(forearm, "none", stroke="#CFC2A8", stroke_width=25, stroke_linecap="round"),
                    path(forearm, "none", stroke="#F1E8D6", stroke_width=22, stroke_linecap="round"),
                    stroke(f"M{apart + 8},146L{apart + 2},128", "#A86C48", 15), stroke(f"M{apart + 7},145L{apart + 1},127", "#C68B5F", 12.5)])
    if apart < 10:
        half += stroke("M18,106L23,99M27,114L35,110", LAMP, 3)
    return half + tag("g", half, transform="scale(-1 1)")


def figures():
    """The dealer's frames are drawn over the table: the chest ends at the rail, hands reach across it."""
    def figure(name, arms=""):
        picture = Picture(150, 150, 0)
        save(picture.add(group(dealer(arms), at=(75, 0), scale=0.62)), name)

    def dealt(x, y, turn):
        return rect(-11, -15, 22, 30, 3, BACK, stroke=TEXT, stroke_width=2.4, transform=f"translate({x} {y}) rotate({turn})")

    figure("table_dealer")
    deck = "".join(rect(-1 + step, 160 - 2 * step, 30, 22, 3, BACK, stroke=TEXT, stroke_width=2) for step in range(3))
    moves = [((-10, 168), dealt(-2, 166, 80)), ((-24, 175), dealt(-22, 176, 60)), ((-40, 184), dealt(-44, 190, 35)),
             ((-48, 188), dealt(-60, 212, 20)), ((-38, 182), None), ((-22, 173), None)]
    for frame_, (hand, card) in enumerate(moves):
        figure(f"dealer_deal_{frame_:02}", arm(1, (30, 172)) + deck + arm(-1, hand, card))
    for frame_, apart in enumerate((34, 20, 7, 20)):
        figure(f"dealer_clap_{frame_:02}", clapping(apart))


if __name__ == "__main__":
    for family in felt, chair, seat, chips, winner, raise_circle, signals, figures:
        family()
