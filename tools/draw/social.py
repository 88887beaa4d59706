"""Friends, conversations and presents: rows, the lamp that says who is there, bubbles."""
from icons import icon
from people import HEAD, PEOPLE, SHOULDERS
from sketch import *

ATLAS = "base/texture/ui/popup/friend/atlas_friend"


def save(picture, name):
    picture.save(ATLAS, name)


def rows():
    dark = Picture(64, 108, (8, 4, 8, 12), 24)
    shadow(dark, rect(0, 0, 64, 108, 18), 3, 3, 0.3)
    save(dark.add(rect(0, 0, 64, 108, 18, dark.vertical("face", "#1E3242", "#172735")), frame(0, 0, 64, 108, 18, "#31495C")), "row_dark")
    for name, top, low, edge in ("partner", "#1E3242", "#1A2C3B", "#31495C"), ("partner_on", HIGH, "#243C4E", ACCENT):
        row = Picture(64, 80, (4, 4, 4, 8), 22)
        shadow(row, rect(0, 0, 64, 80, 18), 2, 2, 0.3)
        save(row.add(rect(0, 0, 64, 80, 18, row.vertical("face", top, low)), frame(0, 0, 64, 80, 18, edge)), name)


def lamps():
    """A friend who is there has his lamp lit."""
    def lamp(shade, bulb):
        return ellipse(17, 30, 7.5, 5.5, bulb) + suit("s", 17, 17, 34, shade, clip_path="url(#shade)")

    for name, shade, bulb in ("lamp_on", ACCENT, "#FFF2CF"), ("lamp_off", "#7F93A2", "#5C7385"):
        picture = Picture(34, 36, 22)
        picture.define(tag("clipPath", rect(-48, -48, 96, 76), id="shade"))
        if name == "lamp_on":
            picture.add(circle(17, 28, 28, picture.glow("light", WARM, 0.75)))
        save(picture.add(lamp(shade, bulb)), name)
    big = Picture(96, 102)
    big.define(tag("clipPath", rect(-48, -48, 96, 76), id="shade"))
    save(big.add(ellipse(48, 84, 20, 14, "#2A4052"), suit("s", 48, 48, 96, "#3A5468", clip_path="url(#shade)")), "lamp_unlit")


def photos():
    for size in (80, 56, 112):
        plain = Picture(size, size, 4)
        save(plain.add(ring(size / 2, size / 2, size / 2 + 1, NIGHT, 4), ring(size / 2, size / 2, size / 2 - 1.5, "#9FA9A6", 3)), f"ring_{size}")
    light = Picture(80, 80, 26)
    light.add(circle(40, 40, 62, light.radial("light", (0, WARM, 0), (0.64, WARM, 0), (0.65, WARM, 0.4), (1, WARM, 0))),
              ring(40, 40, 41, NIGHT, 4), ring(40, 40, 38.5, LAMP, 3))
    save(light, "ring_on")
    save(Picture(80, 80).add(circle(40, 40, 38, NIGHT0, fill_opacity=0.42)), "veil")
    new = Picture(60, 27, 2, 13)
    save(new.add(rect(-2, -2, 64, 31, 15.5, NIGHT), rect(0, 0, 60, 27, 13.5, OK)), "new")
    nobody = Picture(44, 44, 1)
    save(nobody.add(circle(22, 22, 22, RAISED), ring(22, 22, 21, LINE_HI, 2), icon("user", 22, 22, 26, MUTED)), "nobody")
    link = Picture(22, 22, 1)
    save(link.add(circle(11, 11, 12, NIGHT), circle(11, 11, 11, "#2561B5"), icon("link", 11, 11, 15, TEXT)), "sign_link")


def strangers():
    """People not yet known: portraits without faces."""
    for place, name in enumerate(("marlow", "amara", "noor", "juniper", "teodor")):
        *_, behind, _ = PEOPLE[name]
        picture = Picture(120, 120, 4)
        clip = picture.clip("photo", circle(60, 60, 60))
        who = picture.vertical("who", (0, "#5F8099"), (1, "#3B5870"))
        figure = tag("g", path("".join((behind, HEAD, SHOULDERS, "M42,56H58V80H42Z"))), fill=who)
        picture.add(tag("g", group(rect(0, 0, 100, 100, None, "#1B2D3C"), circle(50, 42, 37, "#25405A"), figure, scale=1.2), clip_path=clip),
                    ring(60, 60, 61, NIGHT, 4), ring(60, 60, 58.5, LINE_HI, 3))
        save(picture, f"stranger_{place}")


def bubbles():
    """The corner on the speaker's side is nearly square. Text stands 6 further inside than the code knows."""
    for name, top, low, corner in ("bubble_mine", "#73502A", "#5E3E1C", "M16,0H40A16,16 0 0 1 56,16V49A5,5 0 0 1 51,54H16A16,16 0 0 1 0,38V16A16,16 0 0 1 16,0Z"), \
                                  ("bubble_other", "#2F4A5E", "#284153", "M16,0H40A16,16 0 0 1 56,16V38A16,16 0 0 1 40,54H5A5,5 0 0 1 0,49V16A16,16 0 0 1 16,0Z"):
        bubble = Picture(44, 54, (6, 0, 6, 0), (13, 18, 13, 18))
        save(bubble.add(group(path(corner, bubble.vertical("face", top, low)), at=(-6, 0))), name)


def presents():
    disc = Picture(84, 84, 1)
    save(disc.add(circle(42, 42, 42, "#101C27"), ring(42, 42, 41, LINE, 2)), "disc")
    chips = Picture(56, 58, 2)
    save(chips.add(pile(28, 57, 54, ["1k", "10k", "10k", "1m", "1m"])), "chips")


if __name__ == "__main__":
    for family in rows, lamps, photos, strangers, bubbles, presents:
        family()
