"""The 52 cards, their back, and the lights round a card."""
from math import cos, pi, sin

from sketch import *

WIDTH, HEIGHT, RADIUS = 72, 100, 9


def face(picture, rank, letter):
    """The front of a card, at 0,0."""
    color = SUITS[letter][0]
    shapes = [rect(0, 0, WIDTH, HEIGHT, RADIUS, PAPER)]
    if rank in "KQJ":
        clip = picture.clip("card", rect(0, 0, WIDTH, HEIGHT, RADIUS))
        shapes.append(tag("g", circle(50, 75, 25, color, fill_opacity=0.12), ring(50, 75, 32.5, color, 1.2, stroke_opacity=0.3),
                          ring(50, 75, 39, color, 1.2, stroke_opacity=0.18), clip_path=clip))
    shapes.append(frame(0, 0, WIDTH, HEIGHT, RADIUS, "#D8CDBB", 1))
    if rank == "T":
        shapes.append(letters("10", 4, 35, 38, color, text_anchor="start", letter_spacing=-3))
    else:
        shapes.append(letters(rank, 5.5, 38, 44, color, text_anchor="start"))
    shapes += [suit(letter, 17, 55, 20), suit(letter, 50, 75.5, 40)]
    return "\n".join(shapes)


def back(picture):
    """Rows of rings that lie over each other like roof tiles."""
    clip = picture.clip("field", rect(4, 4, WIDTH - 8, HEIGHT - 8, 5.5))
    picture.define(tag("g", circle(0, 0, 10.5), circle(0, 0, 7), circle(0, 0, 3.5), id="tile", fill=BACK, stroke="#EFA865", stroke_width=1.2))
    tiles = [tag("use", href="#tile", x=x, y=y)
             for row, y in enumerate(range(2, 114, 14)) for x in range(15 - row % 2 * 11, 84, 21)]
    return "\n".join([rect(0, 0, WIDTH, HEIGHT, RADIUS, TEXT), rect(4, 4, WIDTH - 8, HEIGHT - 8, 5.5, BACK),
                      tag("g", *("\n" + tile for tile in tiles), "\n", clip_path=clip),
                      frame(4, 4, WIDTH - 8, HEIGHT - 8, 5.5, BACK_LO, 1), frame(0, 0, WIDTH, HEIGHT, RADIUS, "#D8CDBB", 0.8)])


def card():
    """A card with its shadow, which is turned and moved together with it."""
    picture = Picture(WIDTH, HEIGHT, (6, 4, 6, 8))
    shadow(picture, rect(0, 0, WIDTH, HEIGHT, RADIUS), 2, 2)
    return picture


def light(color, size=3.5):
    """A frame round a card, with a soft glow."""
    picture = Picture(WIDTH, HEIGHT, 14)
    around = -size, -size, WIDTH + 2 * size, HEIGHT + 2 * size, RADIUS + size
    picture.add(tag("g", frame(*around, color, size + 1), filter=picture.blur(3.5), opacity=0.8), frame(*around, color, size + 0.5))
    return picture


def draw(folder):
    for letter in SUITS:
        for rank in "AKQJT98765432":
            picture = card()
            picture.add(face(picture, rank, letter)).save(folder, rank + letter)
    picture = card()
    picture.add(back(picture)).save(folder, "back")
    Picture(WIDTH, HEIGHT, (6, 4, 6, 8)).save(folder, "none")

    light(LAMP).save(folder, "card_focus")
    light(WIN).save(folder, "card_win")
    for step in range(8):
        # a bright spot that runs once round the frame
        picture = light(WIN)
        turn = (step / 8 - 0.25) * 2 * pi
        x, y = WIDTH / 2 + cos(turn) * 52, HEIGHT / 2 + sin(turn) * 62
        picture.define(tag("radialGradient", tag("stop", offset=0, stop_color="#FFFFFF"), tag("stop", offset=1, stop_color="#FFFFFF", stop_opacity=0),
                           id="spot", gradientUnits="userSpaceOnUse", cx=float(x), cy=float(y), r=48))
        picture.add(tag("g", frame(-4, -4, WIDTH + 8, HEIGHT + 8, RADIUS + 4, "url(#spot)", 6), filter=picture.blur(1.5)),
                    frame(-3.5, -3.5, WIDTH + 7, HEIGHT + 7, RADIUS + 3.5, "url(#spot)", 4))
        picture.save(folder, f"card_focus{step:02}")


if __name__ == "__main__":
    draw("base/texture/game/card/atlas_card")
