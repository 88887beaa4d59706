"""The dealer, and portraits for players without a photo."""
from sketch import *


def dealer(arms="", vest=("#8A3D50", "#642939"), bow=ACCENT, lapel=""):
    """Head and chest behind the table: the top of the hair is 0,0, the table's edge is at y = 146."""
    skin, shade, hair = "#C68B5F", "#A86C48", "#261914"
    both = lambda shape: shape + "\n" + tag("g", shape, transform="scale(-1 1)")
    return "\n".join(filter(None, [
        path("M-97,147C-90,130 -80,123 -68,118L-30,109H30L68,118C80,123 90,130 97,147Z", "#F1E8D6"),
        both(path("M-68,118.5L-30,109L-21,147H-65.5Z", vest[0]) + path("M-30,109L-43,118L-35,147H-21Z", vest[1])),
        both(path("M-29,110L-24,112V124L-14,112L-16,105Z", "#FFFBF2")),
        path("M-16,98H16V121Q0,131 -16,121Z", shade),
        path("M-46.5,54C-46.5,18 -29,0 0,0S46.5,18 46.5,54V80C46.5,90 42,95 34,95H-34C-42,95 -46.5,90 -46.5,80Z", hair),
        both(ellipse(-39, 70, 8, 9.5, skin)),
        path("M-36,46C-36,24 36,24 36,46V78C36,99 20,113.5 0,113.5C-20,113.5 -36,99 -36,78Z", skin),
        path("M-40,68C-37,58 -36,50 -29,45.5C-18,41 6,42 19.5,35C27,38 33,50 40,68L42,30L0,6L-42,30Z", hair),
        both(stroke("M-23,58.5Q-15,53.5 -7,57.5", hair, 3.4)),
        both(circle(-14.2, 69, 4.6, "#1B130E")),
        circle(-12.8, 67.6, 1.4, "#FFFFFF") + circle(15.6, 67.6, 1.4, "#FFFFFF"),
        stroke("M0,70C3,76 4,82 -2,82", shade, 2.4),
        both(circle(-24, 83.5, 6.2, "#E07A52", fill_opacity=0.45)),
        stroke("M-13.5,90Q0,103 13.5,90", "#7E2A22", 3),
        both(path("M-24,112.5L0,126L-24,140Z", bow)) + circle(0, 126, 6.8, ACCENT_LO if bow == ACCENT else mix(bow, "#000000", 0.25)), lapel,
        arms]))


SHOULDERS = "M8,106C10,80 30,73 50,73C70,73 90,80 92,106Z"
HEAD = "M33,40C33,24 67,24 67,40V48C67,60 59,66.5 50,66.5C41,66.5 33,60 33,48Z"

# wall, disc, skin, clothes, hair colour, what lies behind the head, what lies on it
PEOPLE = {
    "juniper": ("#3F7F8C", "#6F9B9C", "#EDB88F", ACCENT, "#2E1C16",
                "M28,44C28,16 72,16 72,44V64C72,71 66,72 62,70H38C34,72 28,71 28,64Z", "M32,44C34,34 44,36 56,27C60,32 66,36 68,44C70,20 30,18 32,44Z"),
    "teodor": ("#5C70A8", "#8890B0", "#DFA577", "#F1E8D6", "#7A3D1C",
               "M31,40C30,22 70,18 69,41Z", "M31,46C30,40 32,34 37,34C48,36 58,33 63,31C67,33 68,40 69,46C74,16 32,14 31,46Z"),
    "noor": ("#6C9150", "#97AE70", "#C98A5E", "#2565C4", "#4A2418",
             "M31,42C29,22 71,22 69,42ZM43,27A9,9 0 1 1 57,27Z", "M32,44C34,34 40,32 50,31C60,32 66,34 68,44C72,18 28,18 32,44Z"),
    "casimir": ("#4E6F8A", "#82929A", "#EFC09A", "#8A3D50", "#D6D2C8",
                "M31,44C29,22 71,22 69,44Z", "M32,44C33,36 38,37 46,35C56,37 66,33 68,44C72,16 28,16 32,44Z"),
    "amara": ("#8F8340", "#B0A468", "#7B4A30", "#B4482E", "#1E1512",
              "M50,10C64,8 76,18 75,30C82,38 78,54 68,55H32C22,54 18,38 25,30C24,18 36,8 50,10Z", "M33,42C36,32 42,31 50,31C58,31 64,32 67,42C72,18 28,18 33,42Z"),
    "marlow": ("#C8643C", "#D98D62", "#8A5636", "#22384A", "#17110F",
               "M31,42C28,20 72,20 69,42Z", "M32,43C34,34 42,33 50,33C58,33 66,34 68,43C72,16 28,16 32,43Z"),
    "linnea": ("#3F8058", "#74A07C", "#F3C9A8", "#22384A", "#C4622A",
               "M27,46C26,16 74,16 73,46L76,84H62V60H38V84H24Z", "M32,46C33,38 42,36 47,29Q50,27 53,29C58,36 67,38 68,46C72,18 28,18 32,46Z"),
    "desmond": ("#C05040", "#D98070", "#5B3422", "#157A45", "#1E1512",
                "M32,40C30,26 70,26 68,40Z", ""),
    "safiya": ("#7F4A6E", "#A87C98", "#A86A48", "#E3BE78", "#E3BE78", "",
               "M50,17C68,17 75,32 74,50C74,62 72,72 76,80C66,88 34,88 24,80C28,72 26,62 26,50C25,32 32,17 50,17Z"
               "M50,30C40,30 35.5,37 35.5,47C35.5,58 42,65 50,65C58,65 64.5,58 64.5,47C64.5,37 60,30 50,30Z"),
}


def person(name):
    """A bust in a box of 100."""
    wall, disc, skin, clothes, hair, behind, front = PEOPLE[name]
    shade = mix(skin, "#5A2010", 0.22)
    both = lambda shape: shape + tag("g", shape, transform="translate(100 0) scale(-1 1)")
    brows = "#B9B4A8" if name == "casimir" else mix(hair, "#000000", 0.25) if name != "safiya" else "#3A2018"
    parts = [rect(0, 0, 100, 100, None, wall), circle(50, 42, 37, disc), path(behind, hair) if behind else "", path(SHOULDERS, clothes),
             rect(42.5, 56, 15, 20, 6, shade), path("M42,73.5L50,82L58,73.5Z", shade)]
    if name not in ("safiya", "juniper", "linnea"):
        parts.append(both(circle(32.5, 47.5, 4, skin)))
    parts += [path(HEAD, skin), path(front, hair, fill_rule="evenodd") if front else ""]
    parts += [both(stroke("M39.5,41Q43,38.8 46.5,40.8", brows, 1.6)), both(circle(43.2, 45.6, 2.15, "#1B130E")),
              both(circle(38.5, 52.5, 2.8, "#E0704C", fill_opacity=0.3)), stroke("M50,46.5Q51.6,50 49.6,50.8", shade, 1.2)]
    smile = stroke("M44,55.4Q50,60.6 56,55.4", "#7E2A22", 1.7)
    if name in ("juniper", "noor"):
        smile = path("M43.5,54.5H56.5Q55,61.5 50,61.5Q45,61.5 43.5,54.5Z", "#7E2A22") + path("M45,55H55Q54,58 50,58Q46,58 45,55Z", "#FFFFFF")
    if name == "marlow":
        parts.append(path("M33,44C35,50 37,54.5 42,54C46,52.5 54,52.5 58,54C63,54.5 65,50 67,44V50C67,62 60,69 50,69C40,69 33,62 33,50Z", hair))
        smile = stroke("M45.5,57.5Q50,60.5 54.5,57.5", "#B4604C", 1.8)
    parts.append(smile)
    if name == "teodor":
        parts.append(both(ring(43, 45.8, 5.2, "#22303C", 1.7)) + stroke("M48.2,45H51.8", "#22303C", 1.7))
    if name == "casimir":
        parts.append(path("M41,54.5C43,50.5 48,51 50,52.5C52,51 57,50.5 59,54.5C55,55.5 52,55 50,54.3C48,55 45,55.5 41,54.5Z", "#E6E2D8"))
    if name == "desmond":
        parts.append(path("M33,34C33,18 38,15 50,17C62,15 67,18 67,34Z", "#2B3E66") + path("M33,28.5H67V34H33Z", ACCENT_LO)
                     + ellipse(50, 34.5, 26, 4.6, "#22325A"))
    if name == "safiya":
        parts.append(stroke("M36,74Q50,82 66,71M40,80Q52,86 64,80", "#C49A54", 1.6))
    if name in ("juniper", "amara"):
        parts.append(both(circle(32.3, 54, 1.8, ACCENT)))
    return "\n".join(filter(None, parts))


def fox():
    """The default photo, in a box of 100."""
    both = lambda shape: shape + tag("g", shape, transform="translate(100 0) scale(-1 1)")
    return "\n".join([
        rect(0, 0, 100, 100, None, "#2C7C80"), circle(50, 45, 37, "#58999A"),
        path("M14,106C16,84 32,76 50,76C68,76 84,84 86,106Z", "#22384A"),
        both(path("M24,18L47,33L28,50Z", "#E0692E") + path("M28.5,25L40,33L30.5,41Z", "#4A2418")),
        path("M50,28C64,28 76,38 77,52C70,66 58,78 50,80C42,78 30,66 23,52C24,38 36,28 50,28Z", "#E9752F"),
        both(path("M23,52C32,48 44,54 50,72V80C42,78 30,66 23,52Z", TEXT)),
        both(circle(39, 52, 3.2, "#1B130E")) + circle(40, 51, 1, "#FFFFFF") + circle(62, 51, 1, "#FFFFFF"),
        path("M45,71.5Q50,69 55,71.5Q54,77 50,78.5Q46,77 45,71.5Z", "#1B130E"),
        both(path("M50,88L38,82V95Z", ACCENT)) + circle(50, 88.5, 3.2, ACCENT_LO)])


def draw(folder):
    for name in PEOPLE:
        Picture(100, 100).add(person(name)).save(folder, f"portrait_{name}")
    Picture(100, 100).add(fox()).save(folder, "portrait_fox")
    Picture(128, 128).add(group(fox(), scale=1.28)).save("base/texture/ui", "Profile_photo_box")


if __name__ == "__main__":
    draw("base/texture/ui/portrait")
