"""The slot machine, counters drawn with digits, and the profile's awards."""
from math import cos, pi, sin

import items
from icons import icon
from menu import lamp
from sketch import *

PLACE = "base/texture/game/slot"
SLOT = f"{PLACE}/atlas_slot"
DIGITS = "base/texture/ui/atlas_digits"
AWARDS = "base/texture/ui/popup/profile/atlas_achievement"

LEVELS = ("#218077", "#8A4B6B", "#B06C12")  # one colour for each bet level


def bulbs():
    """Where the slot machine's 40 bulbs sit, clockwise from the upper left; 0,0 is the middle of its case."""
    half_width, half_height, corner = 286, 207, 44
    straight, side, bend = 2 * (half_width - corner), 2 * (half_height - corner), corner * pi / 2
    around = 2 * (straight + side) + 4 * bend
    for number_ in range(40):
        way = ((number_ - 4.5) / 40 * around + straight / 2) % around  # from the left end of the upper side
        turn = 0
        for length in (straight, side, straight, side):
            if way < length + bend:
                break
            way -= length + bend
            turn += 1
        high = half_height if turn % 2 == 0 else half_width
        angle = max(0, way - length) / corner
        x, y = min(way, length) - length / 2 + sin(angle) * corner, corner * (1 - cos(angle)) - high
        for _ in range(turn):
            x, y = -y, x
        yield x, y


def slot_lights():
    lines = [f'  <object name="light ({place})" at="{x:.0f}p {-y:.0f}p" from="base/object/game/table/slot_light"/>' for place, (x, y) in enumerate(bulbs())]
    target = CONTENT / "base/object/game/table/slot_lights.xml"
    target.write_text("\n".join(["<!-- Over the bulbs of the case: tools/draw/games.py places both. -->", '<object name="effect">',
                                 '  <Panel width="640p" height="480p" depth="-5"/>', "  <slotEffect/>",
                                 '  <TweenAlpha from="1" to="0.25" duration="0.18" style="pingPong" enabled="false"/>', *lines, "</object>", ""]))


def slot_case():
    case = Picture(604, 446, (16, 4, 16, 40))
    rail = case.vertical("rail", (0, RAIL_HI), (0.1, "#8A5536"), (0.5, RAIL), (0.85, "#4A2A1B"), (1, RAIL_LO))
    shine = case.vertical("shine", (0, "#E2AC80", 0.85), (0.16, "#E2AC80", 0.1), (0.8, "#000000", 0.1), (1, "#000000", 0.5))
    shadow(case, rect(0, 0, 604, 446, 62), 16, 12, 0.6)
    case.add(rect(0, 0, 604, 446, 62, rail), rect(1.5, 1.5, 601, 443, 60.5, "none", stroke=shine, stroke_width=3))
    case.add(*(circle(302 + x, 223 + y, 7, "#6B4A1C", stroke="#8A5A20", stroke_width=1.5) for x, y in bulbs())).save(PLACE, "slot_case")

    lamps = Picture(560, 130, (70, 240, 70, 60))
    warm = lamps.glow("warm", WARM, 0.4, 0.55)
    for x in 36, 524:
        lamps.add(circle(x, 82, 104, warm), lamp(lamps, x, 60, 64, cord=300))
    lamps.save(PLACE, "slot_lamps")


def pay_table():
    """The symbols of the nine rows; their factors are labels."""
    table = Picture(292, 582)
    suits = dict(zip("cdhs", (mix(SUITS["c"][0], "#FFFFFF", 0.12), "#3F7FE0", "#E0404E", "#8FA9BD")))
    one = {letter: (lambda x, y, size=36, letter=letter: suit(letter, x, y, size, suits[letter], stroke=SURFACE, stroke_width=6)) for letter in suits}
    thing = lambda drawing, size=36: lambda x, y: group(*drawing(None), at=(x - size / 2, y - size / 2), scale=size / 64)
    dot = lambda x, y: circle(x, y, 5, LINE_HI)
    seven = lambda x, y: letters("7", x, y + 15, 42, "#E8402F")
    pendant = lambda x, y: circle(x, y + 4, 24, table.glow("warm", ACCENT, 0.35)) + lamp(table, x, y, 34, bulb="#FFD976")
    small_chip = lambda x, y: chip(x, y, 15.5, "1k", sign="s")
    row = lambda *shapes: [shape(42 + 50 * place, 0) for place, shape in enumerate(shapes)]
    fan = lambda shape, x, step=13, *size: [shape(x + step * place, 0, *size) for place in range(3)]
    rows = (row(*[thing(items.crown, 38)] * 3), row(*[pendant] * 3), row(*[seven] * 3),
            [*fan(small_chip, 40), *fan(thing(items.horseshoe, 34), 116)], row(*[thing(items.clover)] * 3),
            [*fan(one["d"], 33, 10, 32), *fan(one["h"], 80, 11, 32), *fan(one["s"], 132, 12, 32)],
            row(*[one["c"]] * 3), row(one["c"], one["c"], dot), row(one["c"], dot, dot))
    for place, shapes in enumerate(rows):
        y = 43 + 62 * place
        table.add(group(*shapes, at=(0, y)))
        if place:
            table.add(rect(20, y - 32, 252, 1.5, None, LINE, fill_opacity=0.6))
    table.save(PLACE, "slot_pay_table")


def slot_machine():
    def symbol(name, *shapes, picture=None):
        sharp = picture or Picture(96, 96, 2)
        sharp.add(*shapes).save(SLOT, name)
        fast = Picture(96, 96, (2, 34, 2, 34))  # as the eye sees it fly past
        fast.define(tag("filter", tag("feGaussianBlur", stdDeviation="1 15"), id="fast", x="-10%", y="-50%", width="120%", height="200%"))
        for words in sharp._defs:
            fast.define(words)
        fast.add(tag("g", *shapes, filter="url(#fast)")).save(SLOT, f"{name}_fast")

    # named by the number that the reel strip gives
    symbol("0", chip(48, 48, 40, "1k", sign="s"))
    for number_, letter in enumerate("cdhs", 1):
        body = SUITS[letter][0]
        symbol(str(number_), suit(letter, 48, 52, 84, mix(body, "#000000", 0.35)), suit(letter, 48, 48, 84, mix(body, "#FFFFFF", 0.12) if letter != "s" else "#34495C"))
    for number_, drawing in enumerate((items.clover, items.horseshoe), 5):
        symbol(str(number_), group(*drawing(None), at=(6, 6), scale=1.32))
    symbol("7", letters("7", 48, 87, 104, "#7E1E15"), letters("7", 48, 83, 104, "#E8402F"))
    picture = Picture(96, 96, 2)
    symbol("8", circle(48, 50, 48, picture.glow("warm", ACCENT, 0.8)), lamp(picture, 48, 48, 74, bulb="#FFD976"), picture=picture)
    symbol("9", group(*items.crown(None), at=(6, 6), scale=1.32))

    for name, sign, face, lip in (("btn_spin", "refresh", ACCENT, ACCENT_LO), ("btn_autospin", "pause", OK, OK_LO)):
        for state, (color, low, top, ink) in enumerate(((face, lip, 0, INK), (mix(face, "#000000", 0.14), lip, 5, INK), ("#1C2B38", "#1C2B38", 4, "#7F93A2")), 1):
            button = Picture(292, 176, ROOM)
            if state < 3:
                shadow(button, rect(0, top, 292, 176 - top, 40))
            button.add(rect(0, top, 292, 176 - top, 40, low), rect(0, top, 292, 169 - top, 40, color))
            if state == 1:
                button.add(stroke("M30,1.5H262", "#FFFFFF", 2.5, stroke_opacity=0.5))
            button.add(icon(sign, 146, top / 2 + 84, 104, TEXT if face == OK and state < 3 else ink)).save(SLOT, f"{name}_{state:02}")

    for level, color in enumerate(LEVELS, 1):
        bright = mix(color, "#FFFFFF", 0.25)
        for state, (face, edge) in enumerate(((RAISED, LINE), (mix(RAISED, "#000000", 0.2), LINE), (color, bright)), 1):
            button = Picture(92, 72)
            chips = [chip(46 + 20 * (place - (level - 1) / 2), 25, 13, ("1k", "10k", "1m")[level - 1]) for place in range(level)]
            button.add(rect(0, 0, 92, 72, 18, face), frame(0, 0, 92, 72, 18, edge), *chips).save(SLOT, f"btn_minbet_{level:02}_{state}")

        board = Picture(96, 120, 0, 40)
        board.add(rect(0, 0, 96, 120, 34, board.vertical("face", mix(color, "#FFFFFF", 0.06), mix(color, "#000000", 0.5))),
                  frame(0, 0, 96, 120, 34, BRASS, 4), frame(4, 4, 88, 112, 30, "#000000", 3, stroke_opacity=0.25)).save(SLOT, f"reel_board_{level:02}")
        row = Picture(48, 36, 0, 12)
        row.add(rect(0, 0, 48, 36, 10, bright, fill_opacity=0.45), frame(0, 0, 48, 36, 10, LAMP, 2.5)).save(SLOT, f"slot_paytable_{level:02}")
        line = Picture(488, 124, 26)
        line.add(rect(0, 0, 488, 124, 14, "none", stroke=ACCENT, stroke_width=10, stroke_opacity=0.55, filter=line.blur(5)), frame(-1, -1, 490, 126, 14, LAMP, 4),
                 path("M-20,46L-2,62L-20,78ZM508,46L490,62L508,78Z", bright, stroke=LAMP, stroke_width=2, stroke_linejoin="round")).save(SLOT, f"slot_pay_line_{level:02}")

        sign = Picture(316, 84, ROOM)
        shadow(sign, rect(0, 0, 316, 84, 42))
        dots = [circle(46 + 28 * place, y, 4.5, LAMP) for place in range(9) for y in (9.5, 74.5)]
        sign.add(rect(0, 0, 316, 84, 42, mix(color, "#000000", 0.35)), frame(0, 0, 316, 84, 42, BRASS, 3.5), *dots,
                 *(suit(letter, 85 + 48.7 * place, 42, 38, TEXT if place % 2 else LAMP) for place, letter in enumerate("shdc"))).save(SLOT, f"sign_{level:02}")
        glow = Picture(160, 160)
        glow.add(circle(80, 80, 80, glow.glow("light", bright))).save(SLOT, f"efc_minbet_{level:02}")

    Picture(64, 64, 0, 20).add(rect(0, 0, 64, 64, 14, TEXT), frame(0, 0, 64, 64, 14, BRASS, 3)).save(SLOT, "reel_well")
    blind = Picture(150, 112)
    blind.add(rect(0, 0, 150, 112, None, blind.vertical("veil", (0, TEXT, 0.3), (0.7, TEXT, 0.3), (1, TEXT, 0))), rect(0, 0, 150, 112, None, blind.vertical("shade", (0, "#3A2410", 0.55), (0.45, "#3A2410", 0.18), (1, "#3A2410", 0)))).save(SLOT, "reel_blind")
    plate = Picture(64, 64, 0, 22)
    plate.add(rect(0, 0, 64, 64, 20, NIGHT0, fill_opacity=0.85), frame(0, 0, 64, 64, 20, BRASS, 2.5)).save(SLOT, "win_plate")
    bulb = Picture(16, 16, 10)
    bulb.add(circle(8, 8, 18, bulb.glow("warm", ACCENT, 0.9)), circle(8, 8, 7, LAMP, stroke="#8A5A20", stroke_width=1.5)).save(SLOT, "slot_light")


def digits():
    for digit in range(10):
        for name, color in ((str(digit), TEXT), (f"t_{digit}", LAMP), (f"game_t{digit}", TEXT)):
            Picture(24, 34, 1).add(letters(digit, 12, 31, 40, color)).save(DIGITS, name)
    Picture(24, 34, 1).add(rect(5, 16, 14, 5, 1, TEXT)).save(DIGITS, "minus")
    Picture(24, 34, 1).add(path("M5,16H19V21H5ZM9.5,11.5H14.5V25.5H9.5Z", TEXT)).save(DIGITS, "plus")
    Picture(12, 34, 1).add(circle(6, 13, 3, TEXT), circle(6, 26, 3, TEXT)).save(DIGITS, "colon")


def awards():
    for name, size, radius in ("ico_box_big", 88, 22), ("ico_box_small", 70, 18):
        box = Picture(size, size)
        box.add(rect(0, 0, size, size, radius, box.vertical("face", HIGH, "#1B2E3E")), frame(0, 0, size, size, radius, LINE_HI)).save(AWARDS, name)

    # the steps of one award hang together: only the last one is round below
    face, edge = "#1C3040", LINE
    for name, outline in (("right_box_bottom1", "M1,1H63V95H1Z"),
                          ("right_box_bottom2", "M1,1H63V77A18,18 0 0 1 45,95H19A18,18 0 0 1 1,77Z")):
        Picture(64, 96, 0, 24).add(path(outline, face, stroke=edge, stroke_width=2)).save(AWARDS, name)

    for name, sign, color in (("first_win", "trophy", ACCENT_LO), ("hands", "cards", "#2F6BC4"), ("chips", "bank", "#1A734C"), ("allin", "hand", "#C2301A"),
                              ("friends", "friends", "#218077"), ("gifts", "gift", "#8A4B6B"), ("level", "star", "#7A3A9A"), ("royal", "crown", "#A8650A"),
                              ("sitngo", "ticket", "#8A3D50"), ("slot", "slot", "#3566A8"), ("chat", "chat", "#4E6F8A"), ("daily", "clock", "#6C9150")):
        medal = Picture(80, 80, 2)
        medal.add(path("M22,46L12,78L25,73L33,80L40,56ZM58,46L68,78L55,73L47,80L40,56Z", mix(color, "#000000", 0.3)),
                  circle(40, 34, 33, BRASS), circle(40, 34, 29, medal.vertical("face", mix(color, "#FFFFFF", 0.18), color)),
                  ring(40, 34, 24.5, TEXT, 1.2, stroke_opacity=0.35), icon(sign, 40, 34, 36, TEXT)).save(AWARDS, f"award_{name}")


if __name__ == "__main__":
    for family in slot_machine, slot_case, slot_lights, pay_table, digits, awards:
        family()
