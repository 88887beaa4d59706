"""Buttons, fields, panels and all other pieces that the screens are built from."""
from math import cos, pi, sin

from icons import icon
from sketch import *

FOLDER = "base/texture/ui/atlas_common"
SHOP = "base/texture/ui/atlas_shop"


def save(picture, name):
    picture.save(FOLDER, name)


def button(name, face, lip, outline=None, size=(72, 76), radius=18, border=24):
    """At rest and, with a border, pressed; the face lies 6 above the lip and sinks by 4."""
    width, height = size
    high = height - 6
    for down in (False, True) if border else (False,):
        color = mix(face, "#000000", 0.14) if down else face
        top, lowest = (4, height) if down else (0, height)
        picture = Picture(width, height, ROOM, border)
        fill = picture.vertical("face", (0, mix(color, "#FFFFFF", 0.02 if down else 0.1)), (0.55, color), (1, mix(color, "#000000", 0.05)))
        shadow(picture, rect(0, top, width, lowest - top, radius), 3 if down else 5, 4)
        picture.add(rect(0, top, width, lowest - top, radius, lip),
                    rect(0, top, width, high, radius, fill))
        if outline:
            picture.add(frame(0, top, width, high, radius, outline, 1.5))
        if not down and border:
            edge = radius * 0.62
            picture.add(rect(edge, 2, width - 2 * edge, 2, 1, "#FFFFFF", fill_opacity=0.38))
        save(picture, name + "_down" * down)


def buttons():
    button("btn_primary", ACCENT, ACCENT_LO)
    button("btn_plain", RAISED, "#0D1721", LINE)
    button("btn_danger", DANGER, DANGER_LO)
    button("btn_fold", "#7C3B4B", "#4C1F2C")
    button("btn_check", "#1A734C", "#0E462F")
    button("btn_call", "#2561B5", "#143A74")
    button("btn_bet", ACCENT, ACCENT_LO)
    button("btn_allin", "#C2301A", "#771809")
    button("btn_icon", RAISED, "#0D1721", LINE, (72, 72), 20)
    button("btn_play", ACCENT, ACCENT_LO, None, (96, 98), 30, 36)  # the one tall button: "Play now"
    button("btn_round", ACCENT, ACCENT_LO, None, (72, 76), 35, None)
    for name, height, radius in ("btn_disabled", 76, 18), ("btn_icon_disabled", 72, 20):
        disabled = Picture(72, height, ROOM, 24)
        disabled.add(rect(0, 3, 72, height - 6, radius, "#1C2B38"), frame(0, 3, 72, height - 6, radius, "#31485A"))
        save(disabled, name)


def badges():
    count = Picture(30, 30, 2, (14, 14, 14, 14))
    count.add(rect(0, 0, 30, 30, 15, NIGHT), rect(2.5, 2.5, 25, 25, 12.5, DANGER))
    save(count, "badge_count")
    for name, color, fold, flip in ("badge_bonus", OK, "#0A3522", False), ("badge_sale", "#C2301A", "#6B1409", True):
        # the ribbon comes round the pack's edge: 8 outside of it, with the fold below
        badge = Picture(84, 43, (4, 4, 4, 8), (26, 12, 26, 18))
        ribbon, light = "M0,0H70L84,18L70,36H0Z", "M0,1H70.5"
        if flip:
            ribbon, light = "M84,0H14L0,18L14,36H84Z", "M84,1H13.5"
        shadow(badge, path(ribbon), 2, 2, 0.3)
        badge.add(path("M84,36H76V43Z" if flip else "M0,36H8V43Z", fold), path(ribbon, color),
                  path(light, "none", stroke="#FFFFFF", stroke_opacity=0.35, stroke_width=2))
        save(badge, name)
    # the shop puts a value between the signs, and finds its badges beside the things on sale
    for name, color, fold, flip in ("badge_bonus", OK, "#0A3522", False), ("badge_sale", "#C2301A", "#6B1409", True):
        badge = Picture(90, 43, (4, 4, 4, 8), (30, 12, 34, 18) if flip else (27, 12, 38, 18))
        ribbon, light = "M0,0H76L90,18L76,36H0Z", "M0,1H76.5"
        if flip:
            ribbon, light = "M90,0H14L0,18L14,36H90Z", "M90,1H13.5"
        sign, percent = ("M20,18.5H28", 58) if flip else ("M12,18H23M17.5,12.5V23.5", 53)
        shadow(badge, path(ribbon), 2, 2, 0.3)
        badge.add(path("M90,36H85V41Z" if flip else "M0,36H5V41Z", fold), path(ribbon, color),
                  path(light, "none", stroke="#FFFFFF", stroke_opacity=0.35, stroke_width=2),
                  stroke(sign, TEXT, 3), ring(percent + 4, 14, 3.1, TEXT, 2.6), ring(percent + 14, 22, 3.1, TEXT, 2.6),
                  stroke(f"M{percent + 13},10.5L{percent + 5},25.5", TEXT, 2.2))
        badge.save("base/texture/game/item/atlas_item_common", name)


def toggles():
    """The waiting strip's boxes to tick; left of the nine-slice border lies the box itself."""
    box = 14, 22, 28, 28, 7
    off = Picture(80, 72, 0, (52, 24, 24, 24))
    off.add(rect(0, 0, 80, 72, 18, SURFACE), frame(0, 0, 80, 72, 18, LINE), rect(*box, WELL), frame(*box, LINE_HI))
    save(off, "toggle_off")
    faded = Picture(80, 72, 0, (52, 24, 24, 24))
    faded.add(rect(0, 0, 80, 72, 18, "#1C2B38"), frame(0, 0, 80, 72, 18, "#31485A"), frame(*box, "#31485A"))
    save(faded, "toggle_disabled")
    for action, color in ("fold", "#7C3B4B"), ("check", "#1A734C"), ("call", "#2561B5"), ("allin", "#C2301A"):
        bright = mix(color, "#FFFFFF", 0.22)
        on = Picture(80, 72, 0, (52, 24, 24, 24))
        on.add(rect(0, 0, 80, 72, 18, mix(SURFACE, color, 0.34)), frame(0, 0, 80, 72, 18, bright), rect(*box, color),
               frame(*box, mix(color, "#FFFFFF", 0.45)), icon("check", 28, 36, 26, "#FFFFFF"))
        save(on, f"toggle_{action}")

    well = Picture(64, 72, 0, 24)
    well.add(rect(0, 0, 64, 72, 18, WELL), frame(0, 0, 64, 72, 18, LINE))
    save(well, "group_well")
    plate = Picture(48, 62, 0, 18)
    plate.add(rect(0, 0, 48, 62, 14, plate.vertical("face", "#FFC85A", ACCENT)))
    save(plate, "group_plate")


def slider():
    track = Picture(40, 18, 0, 9)
    track.add(rect(0, 0, 40, 18, 9, "#060C13"), frame(0, 0, 40, 18, 9, LINE, 1.5))
    save(track, "slider_track")
    ticks = Picture(450, 8)
    ticks.add(path("".join(f"M{place * 45},0V8" for place in range(1, 10)), "none", stroke=LINE, stroke_width=2))
    save(ticks, "slider_ticks")
    save(Picture(24, 12, 0, 6).add(rect(0, 0, 24, 12, 6, "#FFFFFF")), "slider_fill")
    save(Picture(24, 12, 0, 6).add(rect(3, 1.6, 18, 2.6, 1.3, "#FFFFFF", fill_opacity=0.45)), "slider_light")
    for name, kind in ("slider_thumb", "1k"), ("slider_thumb_red", "100"):
        thumb = Picture(56, 56, 14)
        thumb.add(circle(28, 28, 42, thumb.glow("warm", ACCENT, 0.75)), chip(28, 28, 27, kind, sign="s"))
        save(thumb, name)


def fields():
    for name, color, width in ("input", LINE_HI, 2), ("input_focus", ACCENT, 3):
        field = Picture(56, 72, 0, 20)
        save(field.add(rect(0, 0, 56, 72, 16, WELL), frame(0, 0, 56, 72, 16, color, width)), name)

    save(Picture(24, 6, 0, (3, 0, 3, 0)).add(rect(0, 0, 24, 6, 3, ACCENT)), "tab_bar")
    glow = Picture(240, 46)
    clip = glow.clip("above", rect(0, 0, 240, 46))
    save(glow.add(ellipse(120, 46, 120, 46, glow.glow("warm", ACCENT, 0.34), clip_path=clip)), "tab_glow")

    for name, top, low, edge in ("row", "#263E50", "#1A2C3B", LINE), ("row_on", HIGH, "#243C4E", ACCENT):
        row = Picture(64, 108, (8, 4, 8, 12), 24)
        shadow(row, rect(0, 0, 64, 108, 18), 3, 3, 0.3)
        row.add(rect(0, 0, 64, 108, 18, row.vertical("face", top, low)), frame(0, 0, 64, 108, 18, edge))
        save(row, name)
    line = Picture(32, 46, 0, (12, 0, 12, 0))
    save(line.add(rect(0, 0, 32, 46, 12, HIGH), frame(0, 0, 32, 46, 12, ACCENT)), "line_on")


def panels():
    panel = Picture(96, 96, 0, 36)
    save(panel.add(rect(0, 0, 96, 96, 26, SURFACE), frame(0, 0, 96, 96, 26, LINE)), "panel")

    # the head's gradient is part of the upper border, the body's is what stretches
    popup = Picture(96, 240, 0, (36, 120, 36, 36))
    fill = popup.vertical("face", (0, "#21384A"), (0.48, "#192A39"), (1, "#142230"))
    save(popup.add(rect(0, 0, 96, 240, 26, fill), frame(0, 0, 96, 240, 26, LINE)), "popup_panel")

    dark = Picture(100, 100, (44, 34, 44, 54), 49)
    shadow(dark, rect(0, 0, 100, 100, 26), 10, 18, 0.6)
    save(dark, "popup_shadow")

    light = Picture(520, 34)
    line = light.sideways("line", (0, ACCENT, 0), (0.3, ACCENT, 0.9), (0.5, LAMP), (0.7, ACCENT, 0.9), (1, ACCENT, 0))
    clip = light.clip("inside", rect(0, 2, 520, 32))
    light.add(ellipse(260, 2, 250, 32, light.glow("warm", ACCENT, 0.5), clip_path=clip), rect(0, 0, 520, 4, 2, line))
    save(light, "popup_filament")

    toast = Picture(72, 84, ROOM, (28, 28, 28, 28))
    shadow(toast, rect(0, 0, 72, 84, 18), 5, 4, 0.45)
    clip = toast.clip("shape", rect(0, 0, 72, 84, 18))
    save(toast.add(rect(0, 0, 72, 84, 18, TEXT), rect(0, 0, 10, 84, None, ACCENT, clip_path=clip)), "toast")
    for name, color, sign in ("ok", OK, "check"), ("info", "#2561B5", "info"):
        mark = Picture(50, 50)
        save(mark.add(circle(25, 25, 25, color), icon(sign, 25, 25, 32, "#FFFFFF")), f"sign_{name}")

    pill = Picture(76, 76, 0, (38, 37, 37, 37))
    save(pill.add(rect(0, 0, 76, 76, 38, SURFACE, fill_opacity=0.94), frame(0, 0, 76, 76, 38, LINE)), "pill")
    amount = Picture(36, 34, 0, 16)
    save(amount.add(rect(0, 0, 36, 34, 17, "#061C1E", fill_opacity=0.74)), "pill_dark")
    pot = Picture(44, 42, 0, 20)
    save(pot.add(rect(0, 0, 44, 42, 21, "#061C1E", fill_opacity=0.74)), "pill_dark_big")

    locked = Picture(52, 50, 0, 25)
    save(locked.add(rect(0, 0, 52, 50, 25, WELL), frame(0, 0, 52, 50, 25, ACCENT)), "pill_locked")

    bubble = Picture(40, 40, (6, 4, 6, 10), 17)
    shadow(bubble, rect(0, 0, 40, 40, 12), 3, 2.5)
    save(bubble.add(rect(0, 0, 40, 40, 12, TEXT)), "bubble")
    save(Picture(22, 12).add(path("M0,0H22L11,12Z", TEXT)), "bubble_tip")
    save(Picture(56, 56, 0, 20).add(rect(1, 1, 54, 54, 17, SURFACE, fill_opacity=0.7, stroke=LINE_HI, stroke_width=2, stroke_dasharray="7 5")),
         "panel_free")


def bar():
    """A progress bar's hollow, and what fills it."""
    well, fill = Picture(40, 30, 0, 15), Picture(32, 22, 0, 11)
    return (well.add(rect(0, 0, 40, 30, 15, "#060C13"), frame(0, 0, 40, 30, 15, LINE_HI, 1.5)),
            fill.add(rect(0, 0, 32, 22, 11, fill.vertical("face", "#FFD976", "#E69C1C"))))


def progress():
    well, fill = bar()
    save(well, "progress_well")
    save(fill, "progress_fill")
    mask = Picture(32, 22, 0, (2, 10, 12, 10))
    save(mask.add(path("M0,0H21A11,11 0 0 1 21,22H0Z", "#101D29")), "progress_mask")

    small = Picture(16, 12, 0, 6)
    save(small.add(rect(0, 0, 16, 12, 6, WELL)), "level_well")
    small = Picture(16, 10, 0, 5)
    save(small.add(rect(0, 0, 16, 10, 5, small.vertical("face", "#FFC85A", ACCENT))), "level_fill")

    # a tail over two thirds of the ring, in short pieces that grow brighter
    spinner = Picture(64, 64, 2)
    steps = 24
    spinner.add(ring(32, 32, 28, HIGH, 6))
    for step in range(steps):
        a, b = ((place / steps * 4 / 3 - 0.5) * pi for place in (step, step + 1.15))
        arc = f"M{32 + 28 * cos(a):.1f},{32 + 28 * sin(a):.1f}A28,28 0 0 1 {32 + 28 * cos(b):.1f},{32 + 28 * sin(b):.1f}"
        last = step == steps - 1
        spinner.add(path(arc, "none", stroke=mix(HIGH, ACCENT, (step + 1) / steps), stroke_width=6, stroke_linecap="round" if last else None))
    save(spinner, "spinner")


def shop():
    shape = 0, 0, 224, 246, 22
    for name, colors, edge, warm in (("pack", ("#335672", "#223B4F", "#1A2B3A"), LINE_HI, 0.34),
                                     ("chips_box_bgrookie", ("#D98A26", "#B4691A", "#5E300B"), ACCENT, 0.5)):
        pack = Picture(224, 246, (8, 4, 8, 14))
        shadow(pack, rect(*shape), 5, 4)
        clip = pack.clip("shape", rect(*shape))
        pack.add(rect(*shape, pack.vertical("face", *colors)),
                 group(circle(112, 86, 112, pack.glow("warm", WARM, warm, 0.6)),
                       rings(112, 86, (58, 84, 110, 136), TEXT, 1.5, stroke_opacity=0.13), clip_path=clip),
                 frame(*shape, edge))
        pack.save(SHOP, name)
    for name, face, lip in ("pack_price", ACCENT, "#A8650A"), ("pack_price_once", TEXT, "#3A1D06"):
        price = Picture(40, 48, 0, (15, 14, 15, 18))
        price.add(rect(0, 0, 40, 48, 14, lip), rect(0, 0, 40, 44, 14, face)).save(SHOP, name)


def plaques():
    for name, edge, width in ("plaque", LINE, 2), ("plaque_turn", ACCENT, 3), ("plaque_allin", "#FF7A4A", 3), ("plaque_win", WIN, 3):
        plaque = Picture(56, 54, (8, 4, 8, 12), 20)
        shadow(plaque, rect(0, 0, 56, 54, 15), 4, 3)
        face = plaque.vertical("face", "#20374A", "#13212E")
        save(plaque.add(rect(0, 0, 56, 54, 15, face), frame(0, 0, 56, 54, 15, edge, width)), name)
    ready = Picture(56, 54, (10, 10, 10, 10), 22)
    ready.add(frame(0, 0, 56, 54, 15, ACCENT, 8, stroke_opacity=0.5, filter=ready.blur(4)), frame(0, 0, 56, 54, 15, ACCENT, 3))
    save(ready, "plaque_ready")
    # a table at which one's turn has begun: a lit plate in the switcher, and the light that runs out from it
    calling = Picture(72, 72, (16, 16, 16, 18), 24)
    calling.add(rect(-3, -3, 78, 80, 20, ACCENT, fill_opacity=0.75, filter=calling.blur(6)), rect(0, 0, 72, 76, 17, ACCENT_LO),
                rect(0, 0, 72, 72, 16, calling.vertical("face", "#FFCF66", ACCENT, "#F2A41F")), frame(0, 0, 72, 72, 16, "#FFF0C0", 2.5))
    save(calling, "plaque_calling")
    wave = Picture(72, 72, 26, 28)
    wave.add(frame(-6, -6, 84, 84, 22, WARM, 16, filter=wave.blur(6)), frame(-3, -3, 78, 78, 19, LAMP, 7, filter=wave.blur(1.5)))
    save(wave, "plaque_wave")
    claim = Picture(40, 32, 0, 12)
    save(claim.add(rect(0, 0, 40, 32, 11, "#3A2A10"), frame(0, 0, 40, 32, 11, ACCENT, 1.5)), "plaque_claim")
    added = Picture(56, 54, 0, 18)
    save(added.add(rect(0, 0, 56, 54, 15, OK), frame(0, 0, 56, 54, 15, "#FFFFFF", 2, stroke_opacity=0.3)), "plaque_added")


def notices():
    # hangs between the upper seats for a moment
    blinds = Picture(328, 96, (8, 4, 8, 12))
    shape = rect(0, 0, 328, 96, 20)
    shadow(blinds, shape, 4, 3, 0.5)
    inside = blinds.clip("inside", shape)
    blinds.add(rect(0, 0, 328, 96, 20, blinds.vertical("face", "#2D495E", "#1B2D3C")),
               group(circle(58, 48, 130, blinds.glow("warm", WARM, 0.42)),
                     rings(58, 48, (46, 74, 102, 130, 158), "#FFFFFF", 1.2, stroke_opacity=0.13), clip_path=inside),
               frame(0, 0, 328, 96, 20, LINE_HI, 2),
               ellipse(60, 76, 35, 9, "#000000", fill_opacity=0.5, filter=blinds.blur(3)),
               pile(54, 83, 64, ["100"] + ["1k"] + ["10k"] * 2),
               circle(86, 30, 14, NIGHT), circle(86, 30, 12, OK), icon("up", 86, 30, 18, "#FFFFFF"))
    save(blinds, "notice_blinds")

    # lies behind what was won in a small popup, and ends at its upper edge
    light = Picture(560, 360)
    inside = light.clip("inside", rect(0, 2, 560, 358))
    light.add(group(circle(280, 135, 210, light.glow("warm", WARM, 0.16)),
                    *(ring(280, 135, radius, "#BFD8EA", 1.5, stroke_opacity=alpha)
                      for radius, alpha in ((72, 0.14), (118, 0.12), (164, 0.1), (210, 0.07))), clip_path=inside))
    light.save("base/texture/ui", "popup_light")


def tutorial():
    speech = Picture(64, 64, (8, 4, 8, 14), 28)
    shadow(speech, rect(0, 0, 64, 64, 26), 5, 4, 0.45)
    save(speech.add(rect(0, 0, 64, 64, 26, TEXT)), "speech")
    save(Picture(44, 24).add(path("M0,0H44L22,24Z", TEXT)), "speech_tip")
    skip = Picture(108, 36, (4, 2, 4, 8))
    shadow(skip, rect(0, 0, 108, 36, 18), 3, 2.5, 0.5)
    skip.add(rect(0, 0, 108, 36, 18, skip.vertical("face", "#38566C", "#1D3242")), frame(0, 0, 108, 36, 18, LINE_HI, 2))
    save(skip, "speech_skip")

    # round an opening in the cover: its corners are covered, too
    focus = Picture(96, 96, 20, 40)
    focus.add(path("M0,0H96V96H0ZM30,0A30,30 0 0 0 0,30V66A30,30 0 0 0 30,96H66A30,30 0 0 0 96,66V30A30,30 0 0 0 66,0Z", "#05090D",
                   fill_opacity=0.82, fill_rule="evenodd"),
              frame(0, 0, 96, 96, 30, ACCENT, 9, stroke_opacity=0.8, filter=focus.blur(6)),
              frame(0, 0, 96, 96, 30, LAMP, 3))
    save(focus, "focus_frame")


def lights():
    warm = Picture(160, 160)
    save(warm.add(circle(80, 80, 80, warm.glow("warm", WARM))), "glow_warm")
    white = Picture(160, 160)
    save(white.add(circle(80, 80, 80, white.glow("white", "#FFFFFF"))), "glow")
    save(Picture(160, 160).add(ring(80, 80, 78, "#FFFFFF", 3)), "ring")
    save(Picture(240, 240).add(rings(120, 120, (35, 63, 91, 119), "#FFFFFF", 1.5)), "rings")
    save(Picture(8, 8).add(rect(0, 0, 8, 8, None, "#FFFFFF")), "white")
    save(Picture(32, 32).add(circle(16, 16, 16, "#FFFFFF")), "dot")
    soft = Picture(48, 48, 16, 20)
    save(soft.add(rect(0, 0, 48, 48, 16, "#000000", filter=soft.blur(6))), "shadow_soft")
    # where more rows follow, the last of them fade into the pop-up
    edge = Picture(8, 40)
    save(edge.add(rect(0, 0, 8, 40, None, edge.vertical("fade", (0, "#142331", 0), (1, "#142331", 1)))), "list_edge")


if __name__ == "__main__":
    for family in buttons, badges, toggles, slider, fields, panels, progress, shop, plaques, notices, tutorial, lights:
        family()
