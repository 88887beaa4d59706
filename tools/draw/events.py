"""What seasonal events show: chocolates, gift boxes, the dealer in his best clothes."""
import items
from people import dealer
from sketch import *

FOLDER = "base/texture/event/atlas_event"


def save(picture, name):
    picture.save(FOLDER, name)


def gift(lid=0.0, turn=0.0, light=0.0):
    """A box with a bow; the lid may be lifted, the box shake, light come out."""
    picture = Picture(150, 150, (20, 66, 20, 20))
    parts = [rect(14, 62, 122, 82, 9, TEXT), rect(14, 66, 122, 9, None, "#D9CBB4"), rect(62, 62, 26, 82, None, "#D8412F")]
    if light:
        parts.append(path("M18,64L-6,-30H156L132,64Z", picture.vertical("beam", (0, LAMP, 0), (1, LAMP, 0.9 * light)), filter=picture.blur(3)))
    cover = [rect(5, 42, 140, 28, 9, PAPER), rect(62, 42, 26, 28, None, "#D8412F"),
             path("M75,44C58,44 26,44 24,28C24,14 54,14 75,40C96,14 126,14 126,28C124,44 92,44 75,44Z", "#EE5A44"),
             stroke("M40,28C52,22 64,32 71,40M110,28C98,22 86,32 79,40", "#B02A1E", 4)]
    parts.append(group(*cover, at=(0, -44 * lid), turn=-9 * lid))
    picture.add(ellipse(75, 146, 74, 9, "#000000", fill_opacity=0.35, filter=picture.blur(4)),
                tag("g", *parts, transform=f"rotate({turn:.1f} 75 144)"))
    return picture


def rose():
    return group(*items.rose(None), at=(34, 112), scale=0.5)


def draw():
    save(gift(), "gift")
    for step, turn in enumerate((0, -5, 0, 5)):
        save(gift(turn=turn), f"gift_shake{step}")
    for step, lid in enumerate((0.3, 0.7, 1)):
        save(gift(lid, light=lid), f"gift_open{step}")

    heart = Picture(64, 64, 1)
    save(heart.add(*items.chocolate("#8E5430", "#5E331A", "#F1E0C4")(None)), "chocolate")

    added = Picture(44, 30, 0, 15)
    save(added.add(rect(0, 0, 44, 30, 15, OK), frame(0, 0, 44, 30, 15, NIGHT, 2)), "added")

    hour = Picture(56, 56, 2)
    save(hour.add(ring(28, 28, 23, HIGH, 6), stroke("M28,5A23,23 0 1 1 6.1,20.9", ACCENT, 6)), "ring_hour")

    notice = Picture(64, 42, (8, 0, 8, 12), 18)
    shadow(notice, rect(0, -16, 64, 58, 14))
    save(notice.add(path("M0,0H64V28A14,14 0 0 1 50,42H14A14,14 0 0 1 0,28Z", TEXT), rect(20, 37, 24, 5, None, ACCENT)), "notice")

    free = Picture(64, 42, (8, 4, 8, 12), 18)
    shadow(free, rect(0, 0, 64, 42, 14))
    save(free.add(rect(0, 0, 64, 42, 14, TEXT), rect(20, 37, 24, 5, None, ACCENT)), "notice_free")

    host = Picture(194, 147)
    save(host.add(group(dealer(vest=("#D8405A", "#9C2440"), bow="#FF6B85", lapel=rose()), at=(97, 0))), "dealer_valentine")


if __name__ == "__main__":
    draw()
