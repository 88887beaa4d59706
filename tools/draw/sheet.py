#!/usr/bin/env python3
"""sheet.py FOLDER [PICTURE.png] [WIDTH]: all drawings of a folder on one picture, to look at them side by side."""
import base64
import re
import subprocess
import sys
from pathlib import Path


def sheet(files, width):
    x, y, row, parts = 12, 12, 0, []
    for file in files:
        source = file.read_text()
        w, h = map(float, re.search(r'viewBox="\S+ \S+ (\S+) (\S+)"', source).groups())
        if x + max(w, 70) > width:
            x, y, row = 12, y + row + 26, 0
        data = base64.b64encode(subprocess.run(["rsvg-convert", "-z", "2", file], capture_output=True, check=True).stdout).decode()
        parts.append(f'<image x="{x}" y="{y}" width="{w}" height="{h}" href="data:image/png;base64,{data}"/>'
                     f'<text x="{x}" y="{y + h + 11}" font-size="9" font-family="Lato" fill="#B3C3CF">{file.stem}</text>')
        x, row = x + max(w, len(file.stem) * 5) + 12, max(row, h)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{y + row + 20}">'
            f'<rect width="100%" height="100%" fill="#101A25"/>{"".join(parts)}</svg>')


if __name__ == "__main__":
    folder = Path(sys.argv[1])
    target = sys.argv[2] if len(sys.argv) > 2 else "sheet.png"
    width = int(sys.argv[3]) if len(sys.argv) > 3 else 1280
    picture = sheet(sorted(folder.glob("*.svg")), width)
    subprocess.run(["rsvg-convert", "--unlimited", "-z", "1.5", "-o", target], input=picture.encode(), check=True)
