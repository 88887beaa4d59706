"""The main menu's table, tiles and lamps, and the rooms behind all screens."""
import cards
from people import dealer
from sketch import *

UI = "base/texture/ui"
FOLDER = f"{UI}/atlas_menu"
COMMON = f"{UI}/atlas_common"  # what other screens show, too

SHADE = "M0,-46C7,-30 46,-10 46,16C46,24 42,30 36,33L-36,33C-42,30 -46,24 -46,16C-46,-10 -7,-30 0,-46Z"


def lamp(picture, x, y, size, lit=1.0, cord=0, bulb="#FFF2CF"):
    """The spade lamp; x, y is the middle of the shade, `size` its width."""
    night = lambda color: mix("#1A2A38", color, lit)
    fill = picture.vertical("shade", (0, night("#36546B")), (0.5, night("#23394D")), (1, "#16232F"))
    parts = [stroke(f"M0,-50V{-50 - cord / size * 92:.0f}", night("#30495D"), 2)] if cord else []
    parts += [path("M-20,32A20,17 0 0 0 20,32Z", night(bulb), stroke=night("#FFD98A"), stroke_width=1.8),
              path(SHADE, fill),
              stroke("M-8,-32C-22,-18 -37,-8 -38,13", "#FFFFFF", 3, stroke_opacity=0.18 * lit),
              stroke("M-37,33H37", night(ACCENT), 4.5),
              circle(0, -49, 4.5, night(BRASS))]
    return group(*parts, at=(x, y), scale=size / 92)


def small_lamps(picture, places, top):
    """Pendants further back in the room, each in its own faint light."""
    warm = picture.glow("far", WARM, 0.26, 0.62)
    for x, y, size in places:
        picture.add(circle(x, y + size * 0.45, size * 1.7, warm), lamp(picture, x, y, size, 0.72, y - top))


def room(middle, lights=()):
    """1860 x 1200: what a foldable phone shows, open (10:9) or closed (23:9), lies all inside."""
    x, y = middle
    picture = Picture(1860, 1200)
    wall = picture.radial("wall", (0, "#1B3041"), (0.42, "#142534"), (0.75, "#0E1923"), (1, NIGHT0),
                          gradientUnits="userSpaceOnUse", cx=x, cy=y, r=960)
    picture.add(rect(0, 0, 1860, 1200, None, wall))
    for step in range(22):
        picture.add(ring(x, y, 330 + 44 * step, "#3A5A74", 1.5, stroke_opacity=max(0.3 - 0.011 * step, 0.06)))
    small_lamps(picture, lights, 0)
    edge = picture.vertical("edge", (0.1, "#05090D", 0.45), (0.26, "#05090D", 0), (0.78, "#05090D", 0), (0.9, "#05090D", 0.35))
    picture.add(rect(0, 0, 1860, 1200, None, edge))
    return picture


def beam(picture, x, top, bottom, narrow, wide, alpha=0.5, soft=16, reach=150):
    """The cone of light under a lamp."""
    light = picture.vertical("beam", (0, WARM, alpha), (0.45, WARM, alpha * 0.5), (1, WARM, alpha * 0.06))
    picture.add(path(f"M{x - narrow},{top}H{x + narrow}L{x + wide},{bottom}H{x - wide}Z", light, filter=picture.blur(soft)),
                circle(x, top, reach, picture.glow("lamp", WARM, 0.5, 0.42)))


def rooms():
    # the lights hang round the menu's table, whose middle is at 529 of the canvas
    far = ((441, 451, 48), (522, 405, 33), (882, 398, 34), (980, 434, 55))
    room((694, 560), far).save(UI, "menu_room")
    room((930, 556)).save(UI, "table_room")

    light = Picture(700, 420)
    beam(light, 350, 150, 376, 44, 250)
    light.save(UI, "menu_light")

    # the cord is the part that stretches
    hanging = Picture(120, 150, 4, (60, 4, 60, 138))
    hanging.add(lamp(hanging, 60, 82, 117, cord=22)).save(COMMON, "lamp")


def table():
    """Seen from the front, at 0,0 the left end of the rail's top."""
    picture = Picture(688, 190, (10, 4, 10, 34))
    x, y = 344, 81
    side = picture.sideways("side", RAIL_LO, "#5E3523", "#4A291B", RAIL_LO)
    rail = picture.vertical("rail", "#C68A5E", "#8E583A", "#7A4A30")
    cloth = picture.radial("cloth", (0, "#37A397"), (0.4, FELT_HI), (0.75, FELT), (1, FELT_LO))
    picture.add(ellipse(x, y + 46, 330, 74, "#000000", fill_opacity=0.5, filter=picture.blur(10)),
                path("M0,81V109A344,81 0 0 0 688,109V81Z", side),
                ellipse(x, y, 343, 80.2, rail, stroke="#D9A077", stroke_width=1.6),
                ellipse(x, y + 1, 308, 64, BRASS),
                ellipse(x, y + 2, 306, 62, cloth),
                ellipse(x, y + 1, 279, 49.5, "none", stroke=FELT_LINE, stroke_width=2, stroke_opacity=0.3))
    picture.save(FOLDER, "menu_table")

    host = Picture(194, 147, 2)
    host.add(group(dealer(), at=(97, 0))).save(FOLDER, "menu_dealer")

    # on his notices: he looks out of a round window
    window = Picture(76, 90, 2)
    disc = window.radial("disc", (0, FELT_HI), (1, FELT_LO))
    shape = window.clip("window", path("M0,0H76V52A38,38 0 0 1 0,52Z"))
    window.add(circle(38, 52, 37, disc), group(group(dealer(), at=(38, 3), scale=0.62), clip_path=shape), ring(38, 52, 36.5, ACCENT, 3, clip_path=window.clip("below", rect(0, 56, 76, 36))))
    window.save(COMMON, "sign_dealer")


def heap(name, size, *piles):
    """Piles of chips from back to front, each as x, foot, width, kinds."""
    picture = Picture(*size, (4, 4, 16, 14))
    for x, y, width, kinds in piles:
        picture.add(ellipse(x + width * 0.1, y - width * 0.12, width * 0.56, width * 0.22, "#000000", fill_opacity=0.42, filter=picture.blur(3)),
                    pile(x, y, width, kinds))
    picture.save(FOLDER, name)


def chips():
    heap("menu_chips_left", (130, 110), (35, 84, 62, ["100"] * 3 + ["1k"] * 3), (94, 106, 62, ["10k"] * 3))
    heap("menu_chips_right", (130, 96), (91, 64, 62, ["1m"] * 5), (35, 90, 62, ["1k"] * 2 + ["10k"] * 3))
    heap("pic_chips", (170, 92), (88, 76, 54, ["100"] * 2 + ["1k"] * 4), (140, 84, 54, ["1m"] * 7), (38, 90, 54, ["10k"] * 2))


def hand(name, size, scale, left, right, spread=0.35):
    """Two cards that lean against each other; `spread` is the share of the width between their middles."""
    picture = Picture(*size, 6)
    for (rank, letter), x, turn in (left, size[0] * (0.495 - spread / 2), -10), (right, size[0] * (0.495 + spread / 2), 8):
        shape = rect(0, 0, 72, 100, 9, "#000000", fill_opacity=0.4, filter=picture.blur(2))
        picture.add(group(group(shape, at=(0, 3)), cards.face(picture, rank, letter),
                          at=(x - 36 * scale, size[1] / 2 - 50 * scale), scale=f"{scale} {scale}) rotate({turn} 36 50"))
    picture.save(FOLDER, name)


def tile_face(picture, colors, middle, spacing=26.5):
    """Rings and warm light round the place of what stands on it."""
    width, height = picture.size
    clip = picture.clip("shape", rect(0, 0, width, height - 5, 24))
    reach = int((max(middle[0], width - middle[0]) + 40) / spacing)
    lines = [ring(*middle, 34 + spacing * step, TEXT, 1.5, stroke_opacity=max(0.17 - 0.015 * step, 0.05)) for step in range(reach)]
    picture.add(rect(0, 0, width, height, 24, mix(colors[1], "#000000", 0.42)),
                rect(0, 0, width, height - 5, 24, picture.vertical("face", *colors)),
                group(circle(*middle, 130, picture.glow("warm", WARM, 0.42, 0.62)), *lines, clip_path=clip),
                frame(0, 0, width, height - 5, 24, picture.vertical("edge", (0, "#FFFFFF", 0.5), (0.25, "#FFFFFF", 0.22), (1, "#FFFFFF", 0.16)), 1.5))


def tile(name, size, colors, middle):
    """A way into the game."""
    picture = Picture(*size, (8, 4, 8, 14))
    shadow(picture, rect(0, 0, *size, 24), 4, 4, 0.4)
    tile_face(picture, colors, middle)
    picture.save(FOLDER, name)


def tiles():
    tile("tile_tables", (224, 201), ("#218077", "#0E4A4B"), (112, 60))
    tile("tile_sitngo", (224, 201), ("#8A4B6B", "#472339"), (112, 60))
    tile("tile_free", (224, 101), ("#A9680F", "#6E3A09"), (184, 42))
    tile("tile_mini", (224, 101), ("#3566A8", "#1B3660"), (184, 42))
    # a tablet has less room beside its table
    tile("tile_tables_tab", (192, 206), ("#218077", "#0E4A4B"), (96, 62))
    tile("tile_sitngo_tab", (192, 206), ("#8A4B6B", "#472339"), (96, 62))
    tile("tile_free_tab", (192, 146), ("#A9680F", "#6E3A09"), (132, 50))
    tile("tile_mini_tab", (192, 146), ("#3566A8", "#1B3660"), (132, 50))
    tile("banner_empty", (464, 155), ("#BF532F", "#7C3123"), (350, 60))


def pictures():
    """What stands on the tiles."""
    small = Picture(160, 102, 2)
    rail = small.vertical("rail", RAIL_HI, RAIL, RAIL_LO)
    cloth = small.radial("cloth", (0, "#2FA297"), (0.6, FELT), (1, FELT_LO))
    small.add(rect(16, 22, 128, 66, 33, "#000000", fill_opacity=0.4, filter=small.blur(4)),
              rect(14, 17, 132, 66, 33, rail), rect(22, 25, 116, 50, 25, cloth, stroke=BRASS, stroke_width=2))
    small.add(tag("g", *(rect(51 + 12 * place, 42, 10, 15, 2) for place in range(5)), fill=PAPER))
    seats = ((43, 11, ACCENT), (80, 9, "#E8684A"), (117, 11, "#F1E8D6"), (151, 32, "#7DB5E8"), (151, 68, "#B58AD0"),
             (117, 89, "#8CCB8E"), (80, 92, ACCENT), (43, 89, "#F1E8D6"), (9, 68, "#E8684A"), (9, 32, HIGH))
    small.add(*(circle(x, y, 8, color, stroke=NIGHT, stroke_width=2) for x, y, color in seats)).save(FOLDER, "pic_table")

    cup = Picture(92, 96, 2)
    gold = cup.sideways("gold", (0, "#E89A1C"), (0.3, "#FFC64D"), (0.6, ACCENT), (1, "#B9760F"))
    cup.add(ring(17, 27, 13, "#D08E22", 6), ring(75, 27, 13, "#D08E22", 6),
            path("M41,56H51V78H41Z", "#D08E22"), path("M14,6H78C78,40 66,60 46,60S14,40 14,6Z", gold),
            stroke("M23,14C24,32 29,42 37,48", TEXT, 4, stroke_opacity=0.75),
            rect(12, 1, 68, 8, 4, "#FFD976"), suit("s", 46, 30, 20, "#9A5E0A"),
            path("M30,76H62L66,88H26Z", "#9A5226"), rect(20, 86, 52, 9, 4, "#5E2E18")).save(FOLDER, "pic_trophy")

    gift = Picture(70, 66, (8, 2, 8, 10))
    gift.add(ellipse(35, 64, 38, 5, "#000000", fill_opacity=0.4, filter=gift.blur(2)),
             rect(6, 24, 58, 40, 5, TEXT), rect(6, 28, 58, 5, None, "#D9CBB4"), rect(1, 14, 68, 15, 5, PAPER), rect(28, 14, 13, 50, None, "#D8412F"),
             path("M35,15C26,15 10,15 9,7C9,0 24,0 35,13C46,0 61,0 61,7C60,15 44,15 35,15Z", "#EE5A44"),
             stroke("M17,7C23,4 29,9 33,13M53,7C47,4 41,9 37,13", "#B02A1E", 2)).save(FOLDER, "pic_gift")

    hand("pic_cards", (76, 66), 0.58, "Kh", "Ah")
    hand("menu_cards", (196, 140), 1.22, "Kh", "As", 0.44)

    coin = Picture(50, 50, 2)
    coin.add(chip(25, 25, 25, "1m")).save(COMMON, "chip_coin")
    # covers what is still missing to the next level; its hollow end gives the bar a round one
    Picture(16, 12, 0, (4, 5, 8, 5)).add(path("M0,0A3.5,6 0 0 1 0,12H10A6,6 0 0 0 10,0Z", WELL)).save(FOLDER, "level_mask")
    portrait = Picture(88, 88, 2)
    portrait.add(ring(44, 44, 42, ACCENT, 4), ring(44, 44, 39.5, NIGHT, 1.5)).save(FOLDER, "portrait_ring")
    Picture(128, 128).add(circle(64, 64, 64, "#FFFFFF")).save(UI, "photo_mask")


if __name__ == "__main__":
    for family in rooms, table, chips, tiles, pictures:
        family()
