"""What the shop alone shows: the ways to free chips, and a soft end for its lists."""
from icons import icon
from menu import tile_face
from sketch import *

FOLDER = "base/texture/ui/atlas_shop"
FREE = "base/texture/ui/atlas_free"


def tile(name, size, colors, middle):
    """A way to free chips, all of it a button."""
    picture = Picture(*size, (8, 4, 8, 14))
    shadow(picture, rect(0, 0, *size, 24), 4, 4, 0.4)
    tile_face(picture, colors, middle)
    picture.save(FREE, name)


def tiles():
    gold, plum, blue, green = ("#C27D18", "#6E3A09"), ("#8A4B6B", "#472339"), ("#3566A8", "#1B3660"), ("#218077", "#0E4A4B")
    tile("tile_video", (474, 510), gold, (237, 188))
    tile("tile_video_tab", (336, 510), gold, (168, 188))
    for name, colors in ("tile_offers", plum), ("tile_awards", blue), ("tile_coupon", green):
        tile(name, (492, 158), colors, (86, 74))
        tile(name + "_tab", (416, 158), colors, (62, 74))


def video():
    """An old television with a play sign, and the chips that it brings."""
    picture = Picture(380, 240, (14, 2, 6, 14))
    wood = picture.vertical("wood", "#A9683F", "#7A4529", "#56301D")
    screen = picture.vertical("screen", "#3AA99D", "#1E7C74", "#155C58")
    glass = picture.clip("glass", rect(30, 28, 254, 154, 14))
    picture.add(ellipse(150, 236, 160, 12, "#000000", fill_opacity=0.42, filter=picture.blur(5)),
                stroke("M86,212L70,234M228,212L244,234", "#3A2013", 13),
                rect(0, 0, 314, 214, 44, "#3A2013"), rect(0, 0, 314, 207, 44, wood),
                stroke("M26,8H288", "#FFFFFF", 2, stroke_opacity=0.45),
                rect(25, 23, 264, 164, 18, "#0D2A2C"), rect(30, 28, 254, 154, 14, screen),
                group(rings(157, 103, (66, 82, 98, 114, 130), TEXT, 1.5, stroke_opacity=0.16),
                      path("M96,28H130L76,182H42ZM142,28H154L100,182H88Z", "#FFFFFF", fill_opacity=0.1), clip_path=glass),
                circle(157, 107, 50, ACCENT_LO), circle(157, 103, 50, picture.vertical("sign", "#FFC85A", "#F2A41C")),
                path("M142,78L183,103L142,128Z", INK, stroke=INK, stroke_width=5, stroke_linejoin="round"))
    for x, foot, kinds in (310, 220, ["10k"] * 6), (269, 234, ["10k"] * 3), (352, 234, ["100k"] * 3):
        picture.add(ellipse(x + 4, foot - 6, 26, 10, "#000000", fill_opacity=0.42, filter=picture.blur(3)), pile(x, foot, 46, kinds))
    picture.save(FREE, "pic_video")


def ticket():
    picture = Picture(116, 64, (12, 16, 12, 22))
    shape = "M8,0H66A8,8 0 0 0 82,0H108A8,8 0 0 1 116,8V56A8,8 0 0 1 108,64H82A8,8 0 0 0 66,64H8A8,8 0 0 1 0,56V8A8,8 0 0 1 8,0Z"
    picture.add(group(path(shape, "#000000", fill_opacity=0.4, filter=picture.blur(4), transform="translate(0 7)"),
                      path(shape, "#D9CBB4", transform="translate(0 4)"), path(shape, TEXT),
                      stroke("M74,13V52", "#B9A98C", 2.5, stroke_dasharray="4 6"), chip(36, 32, 21, "1m"),
                      stroke("M88,20H102M88,32H102M88,44H102", "#C2402E", 4), turn=-9))
    picture.save(FREE, "pic_ticket")


def award():
    picture = Picture(86, 104, (4, 4, 4, 8))
    gold = picture.vertical("gold", "#F0BE68", "#C98A24")
    picture.add(path("M22,70L8,102L26,97L36,104L46,76ZM64,70L78,102L60,97L50,104L40,76Z", "#8A560C"),
                circle(43, 46, 43, "#8A560C"), circle(43, 43, 43, gold), circle(43, 43, 33, "#D6962B"),
                ring(43, 43, 33, "#F6D08A", 2), ring(43, 43, 26, "#F6D08A", 1.5, stroke_opacity=0.5),
                icon("trophy", 43, 43, 40, TEXT))
    picture.save(FREE, "pic_award")


def lists():
    fade = Picture(32, 38)
    fade.add(rect(0, 0, 32, 38, None, fade.vertical("fade", (0, "#142230", 0), (0.5, "#142230", 0.6), (1, "#142230", 1))))
    fade.save(FOLDER, "list_end")
    Picture(224, 246).add(rect(0, 0, 224, 246, 22, "#FFFFFF")).save("base/texture/ui", "pack_mask")


def corner():
    """Rings in a large pop-up's lower right corner, from its lower edge up."""
    picture = Picture(580, 300)
    shape = picture.clip("corner", path("M0,0H442V274A26,26 0 0 1 416,300H0Z"))
    picture.add(group(circle(290, 308, 240, picture.glow("warm", WARM, 0.16, 0.6)),
                      *(ring(290, 308, 90 + 50 * step, TEXT, 1.5, stroke_opacity=0.1 - 0.012 * step) for step in range(5)), clip_path=shape))
    picture.save(FOLDER, "corner")


def double():
    """Comes round the right edge of a button."""
    ribbon = Picture(66, 43, (4, 4, 4, 8))
    shape = "M66,0H14L0,18L14,36H66Z"
    shadow(ribbon, path(shape), 2, 2, 0.3)
    ribbon.add(path("M66,36H58V43Z", "#0A3522"), path(shape, OK),
               path("M66,1H13.5", "none", stroke="#FFFFFF", stroke_opacity=0.35, stroke_width=2)).save(FOLDER, "ribbon_double")


if __name__ == "__main__":
    for family in tiles, video, ticket, award, lists, corner, double:
        family()
