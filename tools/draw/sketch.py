"""What all drawings share: colours, the SVG file, and the forms that come back everywhere.

Measures are points of the 1280 x 720 canvas; 0,0 is the top left corner of the shape itself,
so that shadows and glows reach into negative places.
"""
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content"

NIGHT0, NIGHT, WELL = "#0A1018", "#101A25", "#0A131C"
SURFACE, RAISED, HIGH = "#172634", "#22384A", "#2F4C62"
LINE, LINE_HI = "#3E5C73", "#4C6C86"
TEXT, SOFT, MUTED, INK = "#FFF5E4", "#D5E0E8", "#B3C3CF", "#1B130A"
ACCENT, ACCENT_LO, LAMP, WIN = "#FFB72E", "#C27A0A", "#FFE29A", "#FFD95A"
DANGER, DANGER_LO, OK, OK_LO = "#C4352A", "#7E1E15", "#1A734C", "#0E462F"
FELT_HI, FELT, FELT_LO, FELT_EDGE, FELT_LINE = "#238B82", "#17706A", "#105353", "#0B4042", "#BDEBDD"
RAIL_HI, RAIL, RAIL_LO, BRASS = "#A66B45", "#70412B", "#3B2016", "#E0AC58"
PAPER, BACK, BACK_LO = "#FFFBF2", "#B4482E", "#7E2A18"
WARM = "#FFD0A0"  # light over the dark room: yellow would turn green there

SUITS = {
    "s": ("#1D2733", "M0,-46C7,-30 44,-12 44,13C44,29 32,37 21,37C13,37 7,34 3.5,28C4.5,38 9,44 15,48L-15,48"
                     "C-9,44 -4.5,38 -3.5,28C-7,34 -13,37 -21,37C-32,37 -44,29 -44,13C-44,-12 -7,-30 0,-46Z"),
    "h": ("#CF2638", "M0,45C-6,33 -44,11 -44,-15C-44,-33 -32,-42 -21,-42C-10,-42 -3,-35 0,-26"
                     "C3,-35 10,-42 21,-42C32,-42 44,-33 44,-15C44,11 6,33 0,45Z"),
    "d": ("#1E66CC", "M0,-48C8,-32 22,-14 37,0C22,14 8,32 0,48C-8,32 -22,14 -37,0C-22,-14 -8,-32 0,-48Z"),
    "c": ("#157A45", "M0,-46A21.5,21.5 0 0 1 17.5,-12.5A21.5,21.5 0 1 1 4,21C5,34 9,42 15,48L-15,48"
                     "C-9,42 -5,34 -4,21A21.5,21.5 0 1 1 -17.5,-12.5A21.5,21.5 0 0 1 0,-46Z"),
}

# name: body, marks
CHIPS = {
    "1": ("#F1E8D6", "#5B6B78"),
    "10": ("#2561B5", TEXT),
    "100": ("#C2301A", TEXT),
    "1k": ("#1A734C", TEXT),
    "10k": ("#7A3A9A", TEXT),
    "100k": ("#1D2733", ACCENT),
    "1m": ("#FFB72E", "#7A3D06"),
    "10m": ("#F07C9C", TEXT),
}


def mix(a, b, part):
    """The colour that lies `part` of the way from a to b."""
    pairs = zip(bytes.fromhex(a[1:]), bytes.fromhex(b[1:]))
    return "#" + "".join(f"{round(x + (y - x) * part):02X}" for x, y in pairs)


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".") if isinstance(value, float) else str(value)


def tag(name, *children, **attributes):
    words = "".join(f' {key.replace("_", "-")}="{number(value)}"' for key, value in attributes.items() if value is not None)
    return f"<{name}{words}>{''.join(children)}</{name}>" if children else f"<{name}{words}/>"


def rect(x, y, w, h, r=None, fill=None, **more):
    return tag("rect", x=x, y=y, width=w, height=h, rx=r, fill=fill, **more)


def frame(x, y, w, h, r, color, width=2, **more):
    """An outline that lies wholly inside the shape."""
    half = width / 2
    return rect(x + half, y + half, w - width, h - width, r - half, "none", stroke=color, stroke_width=width, **more)


def circle(x, y, r, fill=None, **more):
    return tag("circle", cx=x, cy=y, r=r, fill=fill, **more)


def ring(x, y, r, color, width=1.5, **more):
    return circle(x, y, r, "none", stroke=color, stroke_width=width, **more)


def ellipse(x, y, rx, ry, fill=None, **more):
    return tag("ellipse", cx=x, cy=y, rx=rx, ry=ry, fill=fill, **more)


def path(d, fill=None, **more):
    return tag("path", d=d, fill=fill, **more)


def stroke(d, color, width, **more):
    return path(d, "none", stroke=color, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", **more)


def group(*children, at=None, turn=None, scale=None, **more):
    moves = []
    if at:
        moves.append(f"translate({number(float(at[0]))} {number(float(at[1]))})")
    if turn:
        moves.append(f"rotate({number(float(turn))})")
    if scale:
        moves.append(f"scale({scale if isinstance(scale, str) else f'{scale:.3f}'.rstrip('0').rstrip('.')})")
    return tag("g", "\n", *(child + "\n" for child in children), transform=" ".join(moves) or None, **more)


def suit(letter, x, y, size, color=None, **more):
    own, shape = SUITS[letter]
    return path(shape, color or own, transform=f"translate({number(float(x))} {number(float(y))}) scale({size / 96:.3f})", **more)


def letters(text, x, y, size, color, **more):
    return tag("text", str(text), x=x, y=y, font_family="Lato", font_weight=900, font_size=size, fill=color,
               **{"text_anchor": "middle", **more})


class Picture:
    """One sprite. `padding` is the room around the shape for shadow or glow, `border` the nine-slice
    border; both go left, top, right, bottom and are measured from the shape's edge."""

    def __init__(self, width, height, padding=0, border=None):
        self.size = width, height
        self.padding = self._sides(padding)
        self.border = border and self._sides(border)
        self._defs, self._body = [], []

    @staticmethod
    def _sides(value):
        return (value,) * 4 if isinstance(value, (int, float)) else tuple(value)

    def define(self, text):
        if text not in self._defs:
            self._defs.append(text)

    def vertical(self, name, *stops):
        """A gradient from top to bottom; a stop is a colour, (place, colour) or (place, colour, alpha)."""
        return self._gradient("linearGradient", name, stops, x2=0, y2=1)

    def sideways(self, name, *stops):
        return self._gradient("linearGradient", name, stops)

    def radial(self, name, *stops, **more):
        return self._gradient("radialGradient", name, stops, **more)

    def _gradient(self, kind, name, stops, **more):
        if isinstance(stops[0], str):
            stops = [(place / (len(stops) - 1), color) for place, color in enumerate(stops)]
        lines = [tag("stop", offset=float(place), stop_color=color, stop_opacity=alpha[0] if alpha else None)
                 for place, color, *alpha in stops]
        self.define(tag(kind, *lines, id=name, **more))
        return f"url(#{name})"

    def blur(self, size):
        name = f"blur{number(size)}".replace(".", "_")
        self.define(tag("filter", tag("feGaussianBlur", stdDeviation=size),
                        id=name, x="-50%", y="-50%", width="200%", height="200%"))
        return f"url(#{name})"

    def clip(self, name, shape):
        self.define(tag("clipPath", shape, id=name))
        return f"url(#{name})"

    def glow(self, name, color, alpha=1.0, middle=0.5):
        """Light that fades out to nothing; several stops, as a straight ramp shows its edge."""
        return self.radial(name, (0, color, alpha), (0.35, color, alpha * middle), (0.7, color, alpha * middle * 0.28), (1, color, 0))

    def add(self, *shapes):
        self._body += shapes
        return self

    def text(self):
        left, top, right, bottom = self.padding
        width, height = self.size
        words = {"xmlns": "http://www.w3.org/2000/svg",
                 "viewBox": " ".join(number(v) for v in (-left, -top, width + left + right, height + top + bottom))}
        if any(self.padding):
            words["data-padding"] = " ".join(map(number, self.padding))
        if self.border:
            words["data-border"] = " ".join(number(a + b) for a, b in zip(self.padding, self.border))
        lines = [tag("defs", "\n", *(line + "\n" for line in self._defs))] if self._defs else []
        return tag("svg", "\n", *(line + "\n" for line in lines + self._body), **words) + "\n"

    def save(self, folder, name):
        target = CONTENT / folder / f"{name}.svg"
        target.parent.mkdir(parents=True, exist_ok=True)
        target.write_text(self.text())


ROOM = (10, 8, 10, 18)  # padding for the shadow below a button


def shadow(picture, shape, down=5, size=4, alpha=0.38):
    """The soft shadow of a shape, which is given without a colour."""
    picture.add(tag("g", shape, transform=f"translate(0 {down})", opacity=alpha, filter=picture.blur(size)))


def rings(x, y, radii, color="#FFFFFF", width=1.5, **more):
    """Rings of light: the ornament of walls, tiles and card backs."""
    return tag("g", *("\n" + circle(x, y, r) for r in radii), "\n", fill="none", stroke=color, stroke_width=width, **more)


def chip(x, y, radius, kind="1k", text=None, sign=None):
    """A chip seen from above, with a number or a suit."""
    body, marks = CHIPS[kind]
    rim = radius * 0.24
    around = 2 * 3.14159265 * (radius - rim / 2)
    mark, gap = around / 6 * 0.36, around / 6 * 0.64
    dark = mix(body, "#000000", 0.16)
    parts = [
        circle(x, y, radius, body),
        circle(x, y, radius - rim / 2, "none", stroke=marks, stroke_width=rim, stroke_dasharray=f"{mark:.2f} {gap:.2f}",
               transform=f"rotate({-90 - 60 * 0.18:.1f} {number(x)} {number(y)})"),
        ring(x, y, radius - 0.5, "#000000", 1, stroke_opacity=0.25),
        circle(x, y, radius * 0.66, dark, stroke=marks, stroke_width=radius * 0.05),
    ]
    if text:
        size = radius * {1: 0.8, 2: 0.7, 3: 0.55, 4: 0.44}[len(text)]
        parts.append(letters(text, x, y + size * 0.36, size, marks))
    if sign:
        parts.append(suit(sign, x, y, radius * 0.86, marks))
    return "\n".join(parts)


def pile(x, y, width, kinds):
    """A low pile seen from the front; x, y is the middle of its foot, `kinds` goes from the bottom up."""
    half, thick = width / 2, width * 0.14
    flat = half * 0.37
    mark = width * 0.13
    parts = []
    level = y - flat
    for kind in kinds:
        body, marks = CHIPS[kind]
        side, edge = mix(body, "#000000", 0.22), mix(marks, "#000000", 0.06)
        top = level - thick
        parts.append(path(f"M{x - half:.1f},{top:.1f}V{level:.1f}A{half:.1f},{flat:.1f} 0 0 0 {x + half:.1f},{level:.1f}V{top:.1f}Z", side))
        bands = []
        for place in (-0.68, 0, 0.68):
            sag = flat * (1 - place * place) ** 0.5
            slim = mark * (1 - 0.25 * abs(place))
            bands.append(f"M{x + place * half - slim / 2:.1f},{top + sag:.1f}h{slim:.1f}v{thick:.1f}h{-slim:.1f}Z")
        parts.append(path("".join(bands), edge))
        parts.append(path(f"M{x - half:.1f},{level:.1f}A{half:.1f},{flat:.1f} 0 0 0 {x + half:.1f},{level:.1f}", "none",
                          stroke="#000000", stroke_opacity=0.22, stroke_width=width * 0.014))
        level = top
    body, marks = CHIPS[kinds[-1]]
    parts.append(ellipse(x, level, half, flat, mix(body, "#FFFFFF", 0.12)))
    dots = ((0, -0.86), (0, 0.86), (-0.76, -0.45), (0.76, -0.45), (-0.76, 0.45), (0.76, 0.45))
    parts.append(tag("g", *(ellipse(x + a * half, level + b * flat, half * 0.12, flat * 0.13) for a, b in dots), fill=marks))
    parts.append(ellipse(x, level, half * 0.66, flat * 0.66, mix(body, "#000000", 0.14), stroke=marks, stroke_width=width * 0.025))
    return "\n".join(parts)
