"""Builds small sets of sounds with tools/sounds."""

import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

TOOL = Path(__file__).parents[2] / "tools" / "sounds"
INSTRUMENTS = """sr = 44100
ksmps = 16
nchnls = 1
0dbfs = 1

instr flute
  out linen(poscil(p5, p4), 0.01, p3, 0.01)
endin

instr drum
  out expseg(p4, p3, 0.001) * poscil(1, 90)
endin
"""
TUNE = "X:1\nM:4/4\nL:1/4\nQ:1/4=120\nP:{}\nK:C\nP:A\n{}\n"


class SoundsTest(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.sounds, self.out = Path(folder.name) / "sound", Path(folder.name) / "mp3"
        self.put("instruments.orc", INSTRUMENTS)

    def put(self, name, text):
        path = self.sounds / name
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)

    def build(self):
        return subprocess.run([sys.executable, TOOL, self.sounds, self.out], capture_output=True, text=True)

    def test_only_what_changed_is_played_again(self):
        self.put("voices/la.sco", 'i "flute" 0 0.5 A4 0.3\n')
        self.put("effects/boom.sco", 'i "drum" 0 0.5 0.3\n')
        self.assertIn("2 of 2", self.build().stdout)
        self.assertEqual(self.build().stdout, "")
        self.put("instruments.orc", INSTRUMENTS.replace("90", "70"))
        self.assertIn("1 of 2", self.build().stdout)
        (self.sounds / "voices/la.sco").unlink()
        self.build()
        self.assertEqual([path.name for path in self.out.glob("*.mp3")], ["boom.mp3"])

    def test_a_wrong_sound_names_itself_and_stops_no_other(self):
        self.put("voices/good.sco", 'i "flute" 0 0.5 A4 0.3\n')
        cases = {
            "voices/silent.sco": ('i "flute" 0 0.5 A4 0\n', "nothing is heard"),
            "voices/loud.sco": ('i "flute" 0 0.5 A4 0.8\ni "drum" 0 0.5 0.8\n', "clipped"),
            "voices/long.sco": ('i "flute" 0 1.2 A4 0.3\n', "1.20 s long"),
            "voices/tuba.sco": ('i "tuba" 0 0.5 A4 0.3\n', "'tuba'"),
            "noises/new.sco": ('i "flute" 0 0.5 A4 0.3\n', "music, voices"),
            "music/short.abc": (TUNE.format("A", "CDEF|"), "2.00 s long"),
            "music/bar.abc": (TUNE.format("A", "CDEF|CDEFG|CDEF|"), "5 time units"),
            "music/order.abc": (TUNE.format("A", "CDEF|").replace("P:A\n", ""), "P:"),
        }
        for name, (text, _) in cases.items():
            self.put(name, text)
        for _ in range(2):  # a fault is told again until it is gone
            run = self.build()
            self.assertEqual(run.returncode, 1)
            lines = run.stderr.splitlines()
            for name, (_, reason) in cases.items():
                self.assertTrue(any(name in line and reason in line for line in lines), f"{name}: {run.stderr}")
        self.assertEqual([path.name for path in self.out.glob("*.mp3")], ["good.mp3"])


if __name__ == "__main__":
    unittest.main()
