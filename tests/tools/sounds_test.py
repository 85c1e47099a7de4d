"""Builds small sets of sounds with tools/sounds."""

import unittest

from making_test import MakingTest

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


class SoundsTest(MakingTest):
    tool = "sounds"

    def setUp(self):
        super().setUp()
        self.put("instruments.orc", INSTRUMENTS)

    def test_only_what_changed_is_played_again(self):
        self.put("voices/la.sco", 'i "flute" 0 0.5 A4 0.3\n')
        self.put("effects/boom.sco", 'i "drum" 0 0.5 0.3\n')
        self.assertIn("2 of 2", self.build().stdout)
        self.assertEqual(self.build().stdout, "")
        self.put("instruments.orc", INSTRUMENTS.replace("90", "70"))
        self.assertIn("1 of 2", self.build().stdout)
        (self.texts / "voices/la.sco").unlink()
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
        self.expect_faults(cases)
        self.assertEqual([path.name for path in self.out.glob("*.mp3")], ["good.mp3"])


if __name__ == "__main__":
    unittest.main()
