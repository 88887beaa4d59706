"""Presents for the table, things to own, and the shop's piles of chips. Few shapes and strong outlines
of colour: an item stands on a coaster of 38 points."""
import math

from icons import icon
from sketch import *

FOLDER = "base/texture/game/item/atlas_item_common"
DARK = "#22303C"


def mirrored(*shapes):
    """Shapes of the left half, and the same on the right, in a box of 64."""
    half = "".join(shapes)
    return half + tag("g", half, transform="translate(64 0) scale(-1 1)")


def cocktail(p):
    return [path("M28,34H36V54H28Z", "#DDEBF0"), rect(19, 53, 26, 5, 2.5, "#EAF4F7"), path("M8,10H56L32,38Z", "#EAF4F7"),
            path("M14.5,17H49.5L32,37Z", "#F2714B"), stroke("M30,27L42,4", "#B4282E", 3.4), circle(49, 13, 8.5, ACCENT), circle(49, 13, 5, "#FFD27A")]


def coffee(p, sway=1.0):
    steam = "".join(f"M{x},14C{x - 4 * sway:.1f},10 {x + 4 * sway:.1f},8 {x},3" for x in (26, 38))
    return [stroke(steam, "#DCE4E8", 3), ellipse(31, 56, 27, 5.5, "#D9CBB4"),
            ring(50, 32, 7.5, "#F1E8D6", 4.5), path("M10,22H52V36C52,48 44,53 31,53S10,48 10,36Z", TEXT), ellipse(31, 22, 21, 5.5, "#7A3D1C"),
            stroke("M16,30C16,38 18,43 22,46", "#FFFFFF", 3)]


def duck(p):
    return [path("M6,36C4,50 16,58 32,58C50,58 60,48 60,32C52,38 46,35 40,33C46,28 47,8 28,7C14,7 12,20 16,28C10,30 7,32 6,36Z", "#FFCB3D"),
            path("M14,15L2,20C4,24 10,25 15,23Z", "#F07A30"), circle(24, 17, 3, "#1B130E"), circle(25, 16, 1, "#FFFFFF"),
            stroke("M34,42C40,47 48,44 52,40", "#DD9A1C", 3.4)]


def cactus(p):
    return [stroke("M32,40V16", "#35A266", 14), stroke("M32,36H16V24M32,32H49V18", "#35A266", 8), circle(32, 8, 5, "#F07C9C"),
            stroke("M30,18V34", "#6BC98F", 2), path("M18,46H46L43,61H21Z", "#D2683C"), rect(15, 41, 34, 7, 2, "#EE8A58")]


def cupcake(p):
    return [path("M16,38H48L43,60H21Z", "#C2643C"), stroke("M24,42L26,57M32,42V57M40,42L38,57", "#8E4426", 2.4),
            path("M10,38C6,28 16,25 18,22C20,12 30,10 33,6C38,12 46,14 46,22C50,25 58,28 54,38C50,42 14,42 10,38Z", "#F7A8BE"),
            path("M18,22C26,28 38,28 46,22C45,30 20,30 18,22Z", "#FFFFFF", fill_opacity=0.5), circle(34, 7, 5, "#D8343A"),
            stroke("M20,34L23,32M32,35H35M43,33L46,34", ACCENT, 3)]


def donut(p):
    hole = p.clip("hole", path("M0,0H64V64H0ZM32,24A8.5,8.5 0 1 0 32.1,24Z", clip_rule="evenodd"))
    return [tag("g", circle(32, 33, 27, "#C98442"), ring(32, 33, 10, "#8A5426", 4), path("M32,8C48,8 57,20 57,32C57,38 51,36 49,42C46,47 40,44 35,49C30,52 26,45 20,46C13,46 14,39 9,37C5,24 16,8 32,8Z", "#F07C9C"),
                ring(32, 32, 9.5, "#C95C7C", 2.4), clip_path=hole),
            stroke("M20,18L23,21M42,15L40,19M50,28H46M17,33L20,31M38,43L41,40M26,42L24,39", TEXT, 3)]


def rose(p):
    return [stroke("M33,30C34,42 32,50 30,61", "#2A8A55", 4), path("M32,46C40,36 52,38 54,42C48,50 38,52 32,46Z", "#35A266"), path("M31,53C24,44 14,46 11,50C17,57 26,58 31,53Z", "#35A266"),
            path("M32,36C18,36 12,24 15,10C22,12 24,8 32,4C40,8 42,12 49,10C52,24 46,36 32,36Z", "#CF2638"), path("M32,4C40,8 42,14 40,20C36,27 28,27 24,20C22,14 24,8 32,4Z", "#F0505A"),
            stroke("M32,12C35,13 36,16 34,18C31,20 28,18 29,15", "#9A1424", 2.4), stroke("M16,13C17,26 24,30 32,31C40,30 47,26 48,13", "#9A1424", 2)]


def cat(p):
    return [mirrored(path("M12,6L30,16L14,28Z", "#FFF5E4"), path("M15.5,12L23,17L16.5,22Z", "#F07C9C")), path("M12,60C10,46 16,40 32,40S54,46 52,60Z", "#FFF5E4"), ellipse(32, 28, 21, 17, "#FFF5E4"), stroke("M22,27Q25,23 28,27M36,27Q39,23 42,27", "#1B130E", 2.6),
            path("M30,31H34L32,33.5Z", "#D8343A"), stroke("M28,36Q30,38 32,35.5Q34,38 36,36", "#1B130E", 1.8), path("M16,43Q32,50 48,43V47.5Q32,54 16,47.5Z", "#D8343A"),
            circle(32, 52, 5.5, ACCENT), stroke("M32,52V55", ACCENT_LO, 2), stroke("M48,52C57,50 58,42 57,32", "#D9C6A8", 13.5), stroke("M48,52C57,50 58,42 57,32", "#FFF5E4", 10),
            stroke("M55,29V31M59,29V31", "#F07C9C", 2)]


def clover(p):
    leaf = path("M32,31C22,30 12,24 15,15C18,8 27,9 32,16C37,9 46,8 49,15C52,24 42,30 32,31Z", "#2BA466")
    return [stroke("M32,32C34,46 38,54 44,60", "#1A734C", 4.5), *(tag("g", leaf, transform=f"rotate({turn} 32 31)") for turn in (0, 90, 180, 270)),
            stroke("M32,31V17M32,31H46M32,31V45M32,31H18", "#7BD6A2", 2)]


def horseshoe(p):
    arc = "M17,54C8,40 8,8 32,8S56,40 47,54"
    return [stroke(arc, ACCENT_LO, 15), stroke(arc, "#FFC64D", 11), stroke("M15,42V42.1M14,29V29.1M20,17V17.1M32,11V11.1M44,17V17.1M50,29V29.1M49,42V42.1", "#7A4806", 4)]


def ice(p):
    return [path("M18,34H46L32,62Z", "#DDA053"), stroke("M23,38L36,54M31,36L39,47M41,38L28,54M33,36L25,47", "#B4722C", 1.8), circle(22, 26, 11, "#F7A8BE"),
            circle(42, 26, 11, "#9ADBC8"), circle(32, 16, 12, TEXT), rect(13, 30, 38, 6, 3, "#E8B066"), circle(32, 4.5, 4, "#D8343A")]


def popcorn(p):
    return [*(circle(x, y, r, color) for x, y, r, color in ((18, 20, 8, "#FFE9B0"), (46, 20, 8, "#FFE9B0"), (32, 12, 9, TEXT), (24, 14, 7, "#FFD976"),
                                                              (41, 13, 7, TEXT), (32, 22, 9, "#FFE9B0"))),
            path("M11,24H53L47,61H17Z", "#FFFFFF"), path("M11,24H20L23,61H17ZM28,24H36L35,61H29ZM44,24H53L47,61H41Z", "#D8343A")]


def balloon(p):
    return [stroke("M32,44C28,50 36,54 32,62", "#DCE4E8", 2), path("M32,3C46,3 52,13 52,22C52,34 42,43 32,43S12,34 12,22C12,13 18,3 32,3Z", "#EE5A44"),
            path("M28,46L32,41L36,46Z", "#B4282E"), stroke("M20,20C20,14 23,11 27,10", "#FFFFFF", 4, stroke_opacity=0.7)]


def soda(p):
    return [stroke("M36,20L42,3H50", "#F1E8D6", 3.6), path("M15,18H49L45,61H19Z", "#DDEBF0"), path("M17,28H47L44.4,58H19.6Z", "#B4482E"),
            *(rect(x, y, 9, 9, 2, "#FFFFFF", fill_opacity=0.45, transform=f"rotate({turn} {x + 4} {y + 4})") for x, y, turn in ((21, 30, 12), (34, 33, -14), (26, 43, 30))),
            rect(12, 14, 40, 6, 3, TEXT)]


def pizza(p):
    return [path("M6,14C22,4 42,4 58,14L32,62Z", "#F6C34C"), path("M4,16C22,2 42,2 60,16L55,23C42,13 22,13 9,23Z", "#C9823C"),
            circle(24, 25, 5.5, "#C4352A"), circle(40, 27, 5.5, "#C4352A"), circle(32, 42, 5, "#C4352A"), stroke("M31,20L34,22M45,19L42,20M28,34L30,32", "#2A8A55", 3)]


def crown(p):
    return [path("M8,50L4,18L19,29L32,8L45,29L60,18L56,50Z", ACCENT), path("M8,50L56,50L57,42H7Z", ACCENT_LO), rect(8, 50, 48, 8, 3, "#FFD976"),
            circle(4.5, 17, 4, "#FFD976"), circle(32, 8, 4.5, "#FFD976"), circle(59.5, 17, 4, "#FFD976"), circle(32, 34, 5, "#CF2638"), circle(18, 38, 3.4, "#2F6BC4"), circle(46, 38, 3.4, "#2F6BC4")]


def teddy(p):
    return [mirrored(circle(15, 13, 9, "#A8693C"), circle(15, 13, 4.5, "#DDA878"), ellipse(13, 47, 7, 8, "#A8693C")), path("M14,62C12,46 20,38 32,38S52,46 50,62Z", "#A8693C"),
            ellipse(32, 54, 10, 9, "#DDA878"), circle(32, 25, 20, "#B87848"), ellipse(32, 31, 9, 7, "#EBC49A"), mirrored(circle(24.5, 22, 2.8, "#1B130E")),
            ellipse(32, 28, 3.6, 2.6, "#1B130E"), path("M32,44L23,39V49Z", "#CF2638"), path("M32,44L41,39V49Z", "#CF2638")]


def flat(p):
    return [rect(13, 6, 38, 54, 3, "#3E7FB8"), rect(13, 6, 38, 6, 3, "#6FA8D8"),
            *(rect(x, y, 7, 7, 1.5, "#FFE29A" if (x + y) % 3 else "#1F4C78") for x in (18, 28.5, 39) for y in (17, 28, 39)), rect(27, 49, 10, 11, 1.5, "#17324E"), rect(6, 59, 52, 3, 1.5, "#35A266")]


def cottage(p):
    return [rect(44, 10, 7, 16, 1, "#8E4A34"), rect(11, 30, 42, 29, 2, TEXT), path("M4,34L32,8L60,34L55,38L32,17L9,38Z", "#C4432E"), path("M32,17L11,36V30L32,12L53,30V36Z", "#C4432E"),
            rect(27, 41, 11, 18, 2, "#8E4A34"), rect(16, 38, 8, 8, 1.5, "#7DB5E8"), rect(42, 38, 8, 8, 1.5, "#7DB5E8"), circle(35, 51, 1.3, "#FFD976"), rect(5, 58, 54, 4, 2, "#35A266")]


def villa(p):
    return [rect(6, 32, 52, 26, 2, TEXT), rect(22, 12, 30, 22, 2, "#F1DFC0"), rect(18, 8, 38, 6, 2, "#2F4C62"), rect(3, 28, 58, 6, 2, "#2F4C62"), rect(26, 18, 22, 9, 1.5, "#7DB5E8"),
            rect(11, 38, 22, 20, 1.5, "#7DB5E8"), stroke("M22,38V58", TEXT, 2), rect(40, 40, 11, 18, 1.5, "#8E4A34"), rect(2, 57, 60, 5, 2.5, "#35A266")]


def car(p):
    return [path("M16,30C20,16 24,14 34,14C44,14 48,18 53,30Z", "#B4282E"), path("M20,30C23,20 26,18.5 32,18.5V30ZM35,18.5C42,18.5 45,21 48.5,30H35Z", "#BFE0F2"),
            path("M3,46V36C3,30 8,29 16,29H52C59,30 61,34 61,40V46C61,48 60,49 58,49H6C4,49 3,48 3,46Z", "#E0443A"), rect(3, 39, 58, 3, None, "#B4282E"),
            *(circle(x, 48, 8.5, "#1B232B") + circle(x, 48, 4, "#D5E0E8") for x in (17, 47)), rect(55, 33, 6, 4, 2, "#FFE29A")]


def yacht(p):
    return [path("M31,4V42H8C14,26 22,14 31,4Z", TEXT), path("M35,12C44,20 50,32 52,42H35Z", "#EE8A58"), rect(31.4, 3, 3, 44, 1, "#8E4A34"), path("M4,46H60L52,58H13Z", "#2F6BC4"),
            path("M4,46H60L58.5,49H6Z", "#FFFFFF"), stroke("M3,61Q10,57 17,61T31,61T45,61T60,61", "#7DC4D8", 3)]


def plane(p):
    return [path("M30,4C35,4 37,12 37,20L61,38V44L37,36L36,50L44,57V61L30,57.5L16,61V57L24,50L23,36L-1,44V38L23,20C23,12 25,4 30,4Z", "#E6EEF2", transform="translate(2 0)"),
            path("M25,14Q32,6 39,14V18H25Z", "#3E7FB8"), stroke("M12,37L24,31M52,37L40,31", ACCENT, 3.4)]


def diamond(p):
    return [path("M14,8H50L62,24L32,60L2,24Z", "#6EC3EE"), path("M14,8L22,24H2ZM50,8L42,24H62Z", "#9ADBF7"), path("M22,24L32,8L42,24Z", "#D6F2FD"), path("M22,24H42L32,60Z", "#3FA0DA"),
            path("M14,8H32L22,24ZM50,8H32L42,24Z", "#B8E8FA")]


def watch(p):
    return [rect(21, 1, 22, 62, 4, "#8E4A34"), circle(32, 32, 20, ACCENT), circle(32, 32, 15, TEXT), stroke("M32,22V32L39,36", DARK, 3), rect(51, 29, 5, 6, 2, ACCENT_LO),
            stroke("M32,19.5V19.6M32,44.4V44.5M44.5,32H44.6M19.4,32H19.5", DARK, 2.6)]


def ring_(p):
    return [ring(32, 41, 17, ACCENT_LO, 7), ring(32, 41, 17, "#FFC64D", 4.5), path("M22,4H42L48,12L32,27L16,12Z", "#9ADBF7"), path("M22,4L26,12H16ZM42,4L38,12H48Z", "#D6F2FD"), path("M26,12H38L32,27Z", "#3FA0DA")]


def island(p):
    return [ellipse(32, 54, 29, 8, "#3FA0DA"), path("M10,52C14,42 26,39 34,39S52,43 55,52C48,57 16,57 10,52Z", "#F1D08A"), stroke("M33,42C34,32 34,26 30,16", "#8E5A34", 5),
            path("M30,17C22,8 10,12 7,22C15,16 22,17 30,17ZM30,17C34,5 48,4 55,12C46,12 38,13 30,17ZM30,17C40,14 50,20 52,30C45,23 38,19 30,17ZM30,17C22,18 15,24 15,33C20,26 25,21 30,17Z", "#2BA466"),
            circle(29, 20, 3, "#7A3D1C"), circle(34, 21, 3, "#7A3D1C")]


def chocolate(body, edge, drizzle):
    return lambda p: [path("M32,60C24,50 4,38 4,20C4,8 13,3 20,3C26,3 30,7 32,12C34,7 38,3 44,3C51,3 60,8 60,20C60,38 40,50 32,60Z", edge),
                      path("M32,53C25,45 9,35 9,20C9,11 15,7 20,7C26,7 30,12 32,18C34,12 38,7 44,7C49,7 55,11 55,20C55,35 39,45 32,53Z", body),
                      stroke("M11,26L26,13M16,35L40,13M23,42L52,17M31,47L54,28", drizzle, 3)]


def present(p):
    """Stands for every picture that is missing."""
    return [rect(8, 27, 48, 33, 4, TEXT), rect(4, 17, 56, 13, 4, "#FFFFFF"), rect(27, 17, 10, 43, None, "#D8412F"), rect(8, 30, 48, 3, None, "#D9CBB4"),
            path("M32,18C24,18 10,18 9,10C9,3 23,3 32,16C41,3 55,3 55,10C54,18 40,18 32,18Z", "#EE5A44"), stroke("M17,10C22,7 28,12 31,16M47,10C42,7 36,12 33,16", "#B02A1E", 2.2)]


ITEMS = {"default": present, "cocktail": cocktail, "coffee": coffee, "soda": soda, "duck": duck, "cactus": cactus, "cupcake": cupcake, "donut": donut,
         "ice_cream": ice, "popcorn": popcorn, "pizza": pizza, "rose": rose, "balloon": balloon, "teddy": teddy, "lucky_cat": cat, "clover": clover,
         "horseshoe": horseshoe, "crown": crown, "cottage": cottage, "flat": flat, "villa": villa, "island": island, "car": car, "yacht": yacht,
         "plane": plane, "watch": watch, "ring": ring_, "diamond": diamond,
         "chocolate_milk": chocolate("#8E5430", "#5E331A", "#F1E0C4"), "chocolate_dark": chocolate("#4A2A1C", "#2C170E", "#E5484D"),
         "chocolate_white": chocolate("#FBEFD8", "#DCC49A", "#F07C9C")}

# the shop's packs, from the smallest to the largest: each pile as x, foot, chips from the bottom up
PACKS = [
    ((50, 62, ["100"] * 3), (98, 72, ["1k"])),
    ((50, 62, ["100"] * 2 + ["1k"] * 2), (100, 72, ["1k"] * 3)),
    ((77, 58, ["1k"] * 2 + ["10k"] * 3), (33, 66, ["1k"] * 4), (106, 76, ["10k"])),
    ((40, 64, ["10k"] * 2), (75, 58, ["1k"] * 3 + ["10k"] * 4), (112, 70, ["10k"] * 3)),
    ((75, 62, ["10k"] * 7), (35, 74, ["10k"] * 3), (118, 74, ["100k"] * 3)),
    ((75, 62, ["100k"] * 8), (32, 74, ["100k"] * 5), (118, 74, ["10k"] * 4)),
    ((75, 66, ["1m"] * 8), (29, 78, ["100k"] * 5), (119, 78, ["100k"] * 6)),
    ((75, 66, ["1m"] * 9), (28, 78, ["1m"] * 6), (121, 78, ["1m"] * 6)),
]


def draw():
    for name, drawing in ITEMS.items():
        picture = Picture(64, 64, 2)
        picture.add(*drawing(picture)).save(FOLDER, name)

    # the steam sways once from first to last frame
    for frame_ in range(12):
        picture = Picture(64, 64, 2)
        picture.add(*coffee(picture, math.cos(math.tau * frame_ / 12))).save(FOLDER, f"coffee_{frame_:02}")

    for number_, piles in enumerate(PACKS, 1):
        picture = Picture(150, 84, (2, 22, 10, 10))
        for x, y, kinds in piles:
            picture.add(ellipse(x + 5, y - 5, 26, 10, "#000000", fill_opacity=0.42, filter=picture.blur(3)), pile(x, y, 46, kinds))
        picture.save(FOLDER, f"chips_{number_}")

    # the tiles behind the shop's things, by kind
    for name, top, low in (("back_treat", "#8A4B6B", "#472339"), ("back_luck", "#218077", "#0E4A4B"), ("back_home", "#3566A8", "#1B3660"), ("back_ride", "#A9680F", "#6E3A09")):
        tile = Picture(96, 96)
        clip = tile.clip("shape", rect(0, 0, 96, 96, 18))
        tile.add(rect(0, 0, 96, 96, 18, tile.vertical("face", top, low)),
                 group(circle(48, 48, 52, tile.glow("warm", WARM, 0.4, 0.6)), rings(48, 48, (30, 44, 58), TEXT, 1.2, stroke_opacity=0.16), clip_path=clip),
                 frame(0, 0, 96, 96, 18, "#FFFFFF", 1.5, stroke_opacity=0.2)).save(FOLDER, name)

    for name, sign, color in (("badge_new", "star", ACCENT_LO), ("badge_hot", "crown", "#C2301A")):
        badge = Picture(34, 34, 2)
        badge.add(circle(17, 17, 17, NIGHT), circle(17, 17, 15, color), icon(sign, 17, 16.6, 22, TEXT)).save(FOLDER, name)


if __name__ == "__main__":
    draw()
