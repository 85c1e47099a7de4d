"""What the tests of the tools that make things of texts share."""

import subprocess
import sys
import tempfile
import unittest
from pathlib import Path


class MakingTest(unittest.TestCase):
    """Builds what the test puts into the folder `texts`, with the tool of that name."""

    tool = ""

    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.texts, self.out = Path(folder.name) / "texts", Path(folder.name) / "out"

    def put(self, name, text):
        path = self.texts / name
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text)

    def command(self):
        return [sys.executable, Path(__file__).parents[2] / "tools" / self.tool, self.texts, self.out]

    def build(self):
        return subprocess.run(self.command(), capture_output=True, text=True)

    def expect_faults(self, cases):
        """`cases` has the wrong texts by their names, each with what the tool should say of it."""
        for name, (text, _) in cases.items():
            self.put(name, text)
        for _ in range(2):  # a fault is told again until it is gone
            run = self.build()
            self.assertEqual(run.returncode, 1)
            self.assertFalse(list(self.out.glob(".*.made")))
            lines = run.stderr.splitlines()
            for name, (_, reason) in cases.items():
                self.assertTrue(any(name in line and reason in line for line in lines), f"{name}: {run.stderr}")
