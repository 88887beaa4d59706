"""The slot machine, counters drawn with digits, and the profile's awards."""
import items
from icons import icon
from menu import lamp
from sketch import *

SLOT = "base/texture/game/slot/atlas_slot"
DIGITS = "base/texture/ui/atlas_digits"
AWARDS = "base/texture/ui/popup/profile/atlas_achievement"

LEVELS = ("#218077", "#8A4B6B", "#B06C12")  # one colour for each bet level


def slot_machine():
    def symbol(name, *shapes):
        Picture(96, 96, 2).add(*shapes).save(SLOT, name)

    # named by the number that the reel strip gives
    symbol("0", chip(48, 48, 40, "1k", sign="s"))
    for number_, letter in enumerate("cdhs", 1):
        body = SUITS[letter][0]
        symbol(str(number_), suit(letter, 48, 52, 84, mix(body, "#000000", 0.35)), suit(letter, 48, 48, 84, mix(body, "#FFFFFF", 0.12) if letter != "s" else "#34495C"))
    for number_, drawing in enumerate((items.clover, items.horseshoe), 5):
        symbol(str(number_), group(*drawing(None), at=(6, 6), scale=1.32))
    symbol("7", letters("7", 48, 87, 104, "#7E1E15"), letters("7", 48, 83, 104, "#E8402F"))
    picture = Picture(96, 96, 2)
    picture.add(circle(48, 50, 48, picture.glow("warm", ACCENT, 0.8)), lamp(picture, 48, 48, 74)).save(SLOT, "8")
    symbol("9", group(*items.crown(None), at=(6, 6), scale=1.32))

    for name, sign, face, lip in (("btn_spin", "refresh", ACCENT, ACCENT_LO), ("btn_autospin", "pause", OK, OK_LO)):
        for state, (color, low, top, ink) in enumerate(((face, lip, 0, INK), (mix(face, "#000000", 0.14), lip, 4, INK), ("#1C2B38", "#1C2B38", 3, "#7F93A2")), 1):
            button = Picture(140, 92, ROOM)
            if state < 3:
                shadow(button, rect(0, top, 140, 92 - top, 28))
            button.add(rect(0, top, 140, 92 - top, 28, low), rect(0, top, 140, 86, 28, color),
                       icon(sign, 70, top + 43, 52, TEXT if face == OK and state < 3 else ink)).save(SLOT, f"{name}_{state:02}")

    for level, color in enumerate(LEVELS, 1):
        bright = mix(color, "#FFFFFF", 0.25)
        for state, (face, edge) in enumerate(((RAISED, LINE), (mix(RAISED, "#000000", 0.2), LINE), (color, bright)), 1):
            button = Picture(100, 72)
            chips = [chip(50 + 24 * (place - (level - 1) / 2), 28, 14, ("1k", "10k", "1m")[level - 1]) for place in range(level)]
            button.add(rect(0, 0, 100, 72, 18, face), frame(0, 0, 100, 72, 18, edge), *chips).save(SLOT, f"btn_minbet_{level:02}_{state}")

        board = Picture(96, 120, 0, 32)
        board.add(rect(0, 0, 96, 120, 26, board.vertical("face", mix(color, "#FFFFFF", 0.06), mix(color, "#000000", 0.5))),
                  frame(0, 0, 96, 120, 26, BRASS, 4), frame(7, 7, 82, 106, 20, "#000000", 2, stroke_opacity=0.3)).save(SLOT, f"reel_board_{level:02}")
        row = Picture(48, 36, 0, 12)
        row.add(rect(0, 0, 48, 36, 10, bright, fill_opacity=0.45), frame(0, 0, 48, 36, 10, LAMP, 2)).save(SLOT, f"slot_paytable_{level:02}")
        line = Picture(60, 26, 3, (20, 12, 20, 12))
        line.add(rect(8, 11, 44, 4, None, LAMP), path("M1,2L18,13L1,24ZM59,2L42,13L59,24Z", bright, stroke=LAMP, stroke_width=2, stroke_linejoin="round")).save(SLOT, f"slot_pay_line_{level:02}")

        sign = Picture(260, 70, ROOM)
        shadow(sign, rect(0, 0, 260, 70, 35))
        bulbs = [circle(38 + 23 * place, y, 3.6, LAMP) for place in range(9) for y in (8, 62)]
        sign.add(rect(0, 0, 260, 70, 35, mix(color, "#000000", 0.35)), frame(0, 0, 260, 70, 35, BRASS, 3), *bulbs,
                 *(suit(letter, 70 + 40 * place, 35, 32, TEXT if place % 2 else LAMP) for place, letter in enumerate("shdc"))).save(SLOT, f"sign_{level:02}")
        glow = Picture(160, 160)
        glow.add(circle(80, 80, 80, glow.glow("light", bright))).save(SLOT, f"efc_minbet_{level:02}")

    well = Picture(64, 64, 0, 20)
    well.add(rect(0, 0, 64, 64, 14, TEXT), rect(0, 0, 64, 64, 14, well.vertical("shade", (0, "#3A2410", 0.5), (0.2, "#3A2410", 0), (0.8, "#3A2410", 0), (1, "#3A2410", 0.5))),
             frame(0, 0, 64, 64, 14, BRASS, 3)).save(SLOT, "reel_well")
    for name, color in ("slot_light", LAMP), ("slot_light_off", "#6B4A1C"):
        bulb = Picture(16, 16, 10)
        if name == "slot_light":
            bulb.add(circle(8, 8, 18, bulb.glow("warm", ACCENT, 0.9)))
        bulb.add(circle(8, 8, 7, color, stroke="#8A5A20", stroke_width=1.5)).save(SLOT, name)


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
    for name, outline in (("right_box_top", "M1,95V19A18,18 0 0 1 19,1H45A18,18 0 0 1 63,19V95Z"), ("right_box_bottom1", "M1,1H63V95H1Z"),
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
    for family in slot_machine, digits, awards:
        family()
