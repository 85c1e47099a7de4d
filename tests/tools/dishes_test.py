"""Lays the game's dishes on a page with tools/dishes."""

import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

from pictures_test import png_size

TOOL = Path(__file__).resolve().parents[2] / "tools/dishes"


class DishesTest(unittest.TestCase):
    def lay(self, *books):
        """What the tool said, and how high the page is."""
        with tempfile.TemporaryDirectory() as folder:
            page = Path(folder) / "page.png"
            run = subprocess.run([sys.executable, TOOL, "--names", page, *books], capture_output=True, text=True)
            return run.stderr, page.exists() and png_size(page)[1]

    def test_every_dish_has_its_picture_and_its_names(self):
        said, all_books = self.lay()
        self.assertEqual(said, "")
        said, one_book = self.lay("truck")
        self.assertEqual(said, "")
        self.assertLess(one_book, all_books)

    def test_a_book_that_is_none_is_named(self):
        self.assertEqual(self.lay("13cook"), ("no dish is in 13cook\n", False))


if __name__ == "__main__":
    unittest.main()
