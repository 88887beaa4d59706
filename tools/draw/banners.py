"""What the stand-in web server sends for the main menu's banner. Its pictures speak without words: players of every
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


def save(picture, name):
    subprocess.run(["rsvg-convert", "-z", "2", "-o", FOLDER / name], input=picture.text().encode(), check=True)


if __name__ == "__main__":
    save(more_chips(), "banner.png")
