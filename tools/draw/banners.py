"""What the stand-in servers send for the main menu's banner and for a coupon. Their pictures speak without words: players of every
language get the same."""
import subprocess

from menu import tile_face
from sketch import *

FOLDER = CONTENT.parent / "standin/content"


def more_chips():
    """Half as many chips again with each pack."""
    picture = Picture(464, 155)
    tile_face(picture, ("#BF532F", "#7C3123"), (350, 60))
    picture.add(letters("+50%", 22, 100, 76, TEXT, text_anchor="start"))
    for x, foot, width, kinds in (336, 136, 54, ["100"] * 2 + ["1k"] * 4), (394, 144, 54, ["1m"] * 7), (294, 149, 54, ["10k"] * 2):
        picture.add(ellipse(x + width * 0.1, foot - width * 0.12, width * 0.56, width * 0.22, "#000000", fill_opacity=0.42, filter=picture.blur(3)),
                    pile(x, foot, width, kinds))
    return picture


def coupon():
    """Chips out of a present."""
    picture = Picture(488, 176)
    tile_face(picture, ("#BF532F", "#7C3123"), (244, 84))
    for x, foot, kinds in (150, 140, ["1k"] * 3), (338, 140, ["1m"] * 3), (108, 150, ["10k"] * 2), (380, 150, ["100k"] * 2):
        picture.add(ellipse(x + 5, foot - 7, 30, 12, "#000000", fill_opacity=0.42, filter=picture.blur(3)), pile(x, foot, 54, kinds))
    picture.add(ellipse(244, 148, 62, 9, "#000000", fill_opacity=0.42, filter=picture.blur(4)),
                rect(199, 74, 90, 74, 7, TEXT), rect(199, 80, 90, 7, None, "#D9CBB4"), rect(191, 58, 106, 23, 7, PAPER),
                rect(234, 58, 20, 90, None, "#D8412F"),
                path("M244,60C230,60 206,60 204,48C204,36 228,36 244,56C260,36 284,36 284,48C282,60 258,60 244,60Z", "#EE5A44"))
    return picture


def save(picture, name):
    subprocess.run(["rsvg-convert", "-z", "2", "-o", FOLDER / name], input=picture.text().encode(), check=True)


if __name__ == "__main__":
    save(more_chips(), "banner.png")
    save(coupon(), "coupon.png")
