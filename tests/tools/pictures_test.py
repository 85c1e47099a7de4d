"""Builds small sets of drawings with tools/pictures."""

import os
import re
import signal
import struct
import subprocess
import time
import unittest
from pathlib import Path

from making_test import MakingTest


def png_size(path):
    return struct.unpack(">II", path.read_bytes()[16:24])


class PicturesTest(MakingTest):
    tool = "pictures"

    def setUp(self):
        super().setUp()
        self.put("palette.txt", "leaf #7cb84a\n")
        self.put("parts/dot.svg", '<svg><part name="dot" r="4"><circle r="{r}" fill="leaf"/></part></svg>')

    def test_family_becomes_a_sheet(self):
        self.put("n.plist/digit.svg", '<svg width="{w}" height="20"><dot x="5" y="5"/></svg>')
        self.put("n.plist/digit.table", "style w\na 10\nb 30\n\nname digit\n{style}_{digit} 0\n{style}_{digit} 1\n")
        self.assertEqual(self.build().returncode, 0)
        picture, *frames = (self.out / "n.plist").read_text().splitlines()
        width, height = png_size(self.out / picture)
        self.assertEqual(png_size(self.out / "2x" / picture), (2 * width, 2 * height))
        places = {name: tuple(map(int, place)) for name, *place in map(str.split, frames)}
        self.assertEqual({name: place[2:] for name, place in places.items()},
                         {"a_0.png": (10, 20), "a_1.png": (10, 20), "b_0.png": (30, 20), "b_1.png": (30, 20)})
        taken = set()
        for x, y, w, h in places.values():
            pixels = {(i, j) for i in range(x, x + w) for j in range(y, y + h)}
            self.assertTrue(x + w <= width and y + h <= height and not taken & pixels)
            taken |= pixels

    def test_frames_of_an_atlas_stay_apart(self):
        self.put("people.atlas/hat.svg", '<svg width="{w}" height="20"><dot x="5" y="5"/></svg>')
        self.put("people.atlas/hat.table", "name w\nguest/red 10\nguest/tall 30\n")
        self.assertEqual(self.build().returncode, 0)
        folder, *frames = (self.out / "people.atlas").read_text().splitlines()
        self.assertEqual(frames, ["guest/red.png 0 0 10 20", "guest/tall.png 0 0 30 20"])
        self.assertEqual(png_size(self.out / folder / "guest/tall.png"), (30, 20))

    def test_a_mirrored_part_is_lit_from_the_same_side(self):
        lit = "<rect x=\"{=[-4, 0][flipped == 'yes']}\" width='4' height='8' fill='leaf'/>"
        self.put("parts/box.svg", f'<svg><part name="lit">{lit}</part><part name="box"><lit/></part></svg>')
        self.put("left.svg", '<svg width="8" height="8"><box x="4"/></svg>')
        self.put("right.svg", '<svg width="8" height="8"><box x="4" flip="yes"/></svg>')
        self.assertEqual(self.build().returncode, 0)
        self.assertEqual((self.out / "left.png").read_bytes(), (self.out / "right.png").read_bytes())

    def test_only_what_changed_is_drawn_again(self):
        self.put("one.svg", '<svg width="8" height="8"><dot/></svg>')
        self.put("two.svg", '<svg width="8" height="8"/>')
        self.assertIn("4 of 4", self.build().stdout)
        self.assertEqual(self.build().stdout, "")
        self.put("palette.txt", "leaf #112233\n")
        self.assertIn("2 of 4", self.build().stdout)
        (self.texts / "one.svg").unlink()
        self.build()
        self.assertFalse((self.out / "one.png").exists())

    def test_ninja_calls_it_again_for_whatever_changes(self):
        self.put("sea/one.svg", '<svg width="8" height="8"><dot/></svg>')
        changes = {
            "a part": lambda: self.put("parts/dot.svg", '<svg><part name="dot" r="4"><g/></part></svg>'),
            "a drawing": lambda: self.put("sea/one.svg", '<svg width="8" height="8"/>'),
            "a new drawing": lambda: self.put("sea/two.svg", '<svg width="8" height="8"/>'),
            "a new folder": lambda: self.put("land/three.svg", '<svg width="8" height="8"/>'),
            "a drawing less": (self.texts / "sea/two.svg").unlink,
            "a picture less": (self.out / "sea/one.png").unlink,
        }
        made = self.out / ".pictures.made"

        def is_old():
            names = re.split(r"(?<!\\)\s+", made.with_suffix(".d").read_text().strip())[1:]
            inputs = [Path(name.replace("\\ ", " ")) for name in names]
            return any(not path.exists() or path.stat().st_mtime_ns > made.stat().st_mtime_ns for path in inputs)

        for change, make in changes.items():
            self.build()
            self.assertFalse(is_old(), change)
            time.sleep(0.01)
            make()
            self.assertTrue(is_old(), change)

    def test_what_is_drawn_when_somebody_interrupts_stays(self):
        self.put("sky.svg", '<svg width="400" height="400"><filter id="clouds"><feTurbulence baseFrequency="0.{seed}"/>'
                            '</filter><rect width="400" height="400" filter="url(#clouds)"/></svg>')
        self.put("sky.table", "name seed\n" + "".join(f"sky{seed} {seed}\n" for seed in range(100, 100 + 4 * os.cpu_count())))
        self.put("dot.svg", '<svg width="8" height="8"><dot/></svg>')
        with subprocess.Popen(self.command(), stdout=subprocess.PIPE, text=True) as drawing:
            while not list(self.out.rglob("*.png")):
                time.sleep(0.01)
            for _ in range(2):  # who presses Ctrl+C is impatient
                drawing.send_signal(signal.SIGINT)
                time.sleep(0.01)
            self.assertEqual(drawing.wait(), 130)
        rest = 2 + 8 * os.cpu_count() - len(list(self.out.rglob("*.png")))
        # It says nothing where a busy machine has let the signal wait until all were drawn.
        again = int((self.build().stdout.split() or ["0"])[0])
        self.assertLessEqual(again, rest + 1)  # one may have been finished just then

    def test_a_wrong_drawing_names_itself_and_stops_no_other(self):
        self.put("good.svg", '<svg width="8" height="8"/>')
        cases = {
            "broken.svg": ("<svg", "line 1"),
            "colour.svg": ('<svg width="8" height="8"><rect fill="mauve"/></svg>', "'mauve'"),
            "element.svg": ('<svg width="8" height="8"><dott/></svg>', "<dott>"),
            "field.svg": ('<svg width="8" height="8"><rect x="{left}"/></svg>', "{left}"),
            "link.svg": ('<svg width="8" height="8"><rect fill="url(#sun)"/></svg>', "#sun"),
            "size.svg": ('<svg width="50%" height="8"/>', "whole pixels"),
        }
        self.expect_faults(cases)
        self.assertTrue((self.out / "good.png").exists())


if __name__ == "__main__":
    unittest.main()
