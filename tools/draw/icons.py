"""The icons: white strokes on a 48 grid, tinted by whoever shows them."""
from sketch import *

STROKED = {
    "menu": "M9,14H39M9,24H39M9,34H28",
    "back": "M20,11L8,23L20,35M9,23H30C37,23 41,28 41,36",
    "close": "M13,13L35,35M35,13L13,35",
    "plus": "M24,10V38M10,24H38",
    "minus": "M10,24H38",
    "left": "M29,11L16,24L29,37",
    "right": "M19,11L32,24L19,37",
    "up": "M11,29L24,16L37,29",
    "down": "M11,19L24,32L37,19",
    "check": "M11,25L20,34L37,15",
    "chat": "M11,10H37A5,5 0 0 1 42,15V29A5,5 0 0 1 37,34H23L14,41V34H11A5,5 0 0 1 6,29V15A5,5 0 0 1 11,10Z"
            "M16,22H16.1M24,22H24.1M32,22H32.1",
    "mail": "M10,12H38A4,4 0 0 1 42,16V33A4,4 0 0 1 38,37H10A4,4 0 0 1 6,33V16A4,4 0 0 1 10,12ZM7,15L24,27L41,15",
    "shop": "M11,17H37L40,38A3,3 0 0 1 37,41H11A3,3 0 0 1 8,38ZM17,22V14A7,7 0 0 1 31,14V22",
    "friends": "M18,8A7,7 0 1 1 17.9,8ZM6,39C6,30 11,26 18,26S30,30 30,39M32,11A6,6 0 0 1 32,23M35,28C40,29 42,33 42,38",
    "user": "M24,8A8,8 0 1 1 23.9,8ZM9,40C9,31 15,28 24,28S39,31 39,40",
    "trophy": "M15,8H33V19A9,9 0 0 1 15,19ZM15,12H8C8,19 11,22 16,23M33,12H40C40,19 37,22 32,23M24,28V34M16,40H32"
              "M19,40C19,36 21,34 24,34S29,36 29,40",
    "slot": "M9,11H35V39H9ZM9,18H35M17.5,18V32M26.5,18V32M9,32H35M35,28H40V16M40,13V13.1",
    "table": "M15,14H33A10,10 0 0 1 33,34H15A10,10 0 0 1 15,14ZM16,7H16.1M32,7H32.1M16,41H16.1M32,41H32.1",
    "gift": "M8,19H40V26H8ZM11,26V40H37V26M24,19V40M24,19C16,19 13,9 19,9C23,9 24,15 24,19C24,15 25,9 29,9C35,9 32,19 24,19",
    "gear": "M20.1,10.0L20.7,4.8L27.3,4.8L27.9,10.0L31.1,11.4L35.3,8.1L39.9,12.7L36.6,16.9L38.0,20.1L43.2,20.7L43.2,27.3"
            "L38.0,27.9L36.6,31.1L39.9,35.3L35.3,39.9L31.1,36.6L27.9,38.0L27.3,43.2L20.7,43.2L20.1,38.0L16.9,36.6L12.7,39.9"
            "L8.1,35.3L11.4,31.1L10.0,27.9L4.8,27.3L4.8,20.7L10.0,20.1L11.4,16.9L8.1,12.7L12.7,8.1L16.9,11.4Z"
            "M24,17.5A6.5,6.5 0 1 1 23.9,17.5Z",
    "door": "M29,8H12V40H29M21,24H41M34,17L41,24L34,31",
    "stand": "M24,6V26M15,15L24,6L33,15M10,32V40H38V32",
    "swap": "M9,17H37L29,9M39,31H11L19,39",
    "ticket": "M7,14H41V21A3,3 0 0 0 41,27V34H7V27A3,3 0 0 0 7,21ZM29,15V33",
    "lock": "M12,22H36V40H12ZM17,22V16A7,7 0 0 1 31,16V22",
    "clock": "M24,7A17,17 0 1 1 23.9,7ZM24,14V24L31,28",
    "edit": "M10,38L12,29L32,9L39,16L19,36Z",
    "link": "M20,28L28,20M22,15L26,11A8,8 0 0 1 37,22L33,26M26,33L22,37A8,8 0 0 1 11,26L15,22",
    "wifi": "M7,19C17,10 31,10 41,19M13,26C20,20 28,20 35,26M19,33C22,30 26,30 29,33M24,39V39.1",
    "mobile": "M10,38V33M19,38V27M28,38V20M37,38V12",
    "none": "M10,38V33M19,38V27M28,16L38,26M38,16L28,26",
    "info": "M24,7A17,17 0 1 1 23.9,7ZM24,22V33M24,15V15.1",
    "warning": "M24,8L42,39H6ZM24,20V29M24,34V34.1",
    "sound": "M8,19H15L25,11V37L15,29H8ZM32,18C35,21 35,27 32,30M37,13C43,19 43,29 37,35",
    "music": "M17,36V12L38,8V32M17,36A5,5 0 1 1 16.9,35M38,32A5,5 0 1 1 37.9,31",
    "globe": "M24,7A17,17 0 1 1 23.9,7ZM7,24H41M24,7C16,14 16,34 24,41C32,34 32,14 24,7",
    "search": "M21,8A13,13 0 1 1 20.9,8ZM31,31L40,40",
    "send": "M7,24L41,9L30,40L22,28ZM22,28L41,9",
    "trash": "M9,13H39M19,13V8H29V13M13,13L15,40H33L35,13M21,20V33M27,20V33",
    "camera": "M8,15H16L19,10H29L32,15H40V38H8ZM24,19A7,7 0 1 1 23.9,19Z",
    "photo": "M8,10H40V38H8ZM9,33L19,23L27,31L32,26L39,33M31,17V17.1",
    "refresh": "M39,24A15,15 0 1 1 34,13M35,6V14H27",
    "emoji": "M24,7A17,17 0 1 1 23.9,7ZM18,20V20.1M30,20V20.1M16,28C19,33 29,33 32,28",
    "hand": "M14,26V14A3,3 0 0 1 20,14V23M20,22V10A3,3 0 0 1 26,10V22M26,22V12A3,3 0 0 1 32,12V25M32,24V18A3,3 0 0 1 38,18V29"
            "C38,37 33,41 26,41C19,41 16,38 8,28A3,3 0 0 1 12,24L14,26",
    "cards": "M9,13L24,9L31,35L16,39ZM29,11L39,14L33,34",
    "chips": "M24,9C33,9 40,12 40,16S33,23 24,23S8,20 8,16S15,9 24,9ZM8,16V32C8,36 15,39 24,39S40,36 40,32V16"
             "M8,24C8,28 15,31 24,31S40,28 40,24",
    "bank": "M7,18L24,8L41,18ZM11,22V34M20,22V34M28,22V34M37,22V34M7,39H41",
}
FILLED = {
    "play": "M17,11L36,24L17,37Z",
    "star": "M24,7L29,18L41,19.5L32,28L34.5,40L24,34L13.5,40L16,28L7,19.5L19,18Z",
    "pause": "M14,11H20V37H14ZM28,11H34V37H28Z",
    "crown": "M8,36L6,14L16,22L24,10L32,22L42,14L40,36Z",
}
# Only parts of other drawings, which want no file of their own.
PARTS = {"ticket", "refresh", "hand", "bank", "pause", "crown"}


def drawing(name, color, **attributes):
    if name in FILLED:
        return path(FILLED[name], color, stroke=color, stroke_width=2.5, stroke_linejoin="round", **attributes)
    return stroke(STROKED[name], color, 4.2, **attributes)


def icon(name, x, y, size, color):
    """An icon as part of another drawing; x, y is its middle."""
    place = f"translate({number(float(x - size / 2))} {number(float(y - size / 2))}) scale({size / 48:.3f})"
    return drawing(name, color, transform=place)


def draw(folder):
    for name in (STROKED | FILLED).keys() - PARTS:
        Picture(48, 48).add(drawing(name, "#FFFFFF")).save(folder, f"icon_{name}")


if __name__ == "__main__":
    draw("base/texture/ui/atlas_common")
