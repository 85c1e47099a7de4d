"""Sentences that would be wrong with some number or name.

Every text of the program that has a placeholder is held against the rules of Classes/common/Text.h. Which English
words need {s} is learned from the texts that have it.
"""
import pathlib
import re
import unittest

ROOT = pathlib.Path(__file__).parents[2]
LITERAL = r'"(?:[^"\\\n]|\\.)*"'
SMALL_WORDS = r'(?!(?:a|and|can|for|from|in|is|of|or|per|the|to|with)\b)'
# A name stands here, or the number ends its line.
NOTHING_COUNTED = ('sell\\n{3} {0}\\n', '{} recipe piece', '{} Recipe Opened', '{} recipe.', '{0} recipe.', '{1} recipe\\n',
                   'food truck food', 'the role of\\n{0} {1}', '= {2}\\nFood sales')


def texts():
    for path in sorted((ROOT / 'Classes').rglob('*.[ch]*')):
        source = re.sub(r'^\s*(//|#include).*', '', path.read_text(), flags=re.M)
        for joined in re.findall(rf'{LITERAL}(?:\s*{LITERAL})*', source):
            text = ''.join(part[1:-1] for part in re.findall(LITERAL, joined))
            if re.search(r'{\d?}', text) and not any(part in text for part in NOTHING_COUNTED):
                yield path.name, text


class TextsTest(unittest.TestCase):
    def find(self, mistake, language):
        wrong = [f'{file}: "{text}"' for file, text in texts()
                 if bool(re.search('[가-힣]', text)) == (language == 'Korean')
                 and re.search(mistake, text.replace('\\n', '\n'), re.I)]
        if wrong:
            self.fail('\n' + '\n'.join(wrong))

    def test_one_and_many(self):
        nouns = '|'.join({noun for _, text in texts() for noun in re.findall(r'(\w+){e?s}', text)})
        self.assertIn('diamond', nouns)
        self.find(rf'{{\d?}}(\s{SMALL_WORDS}[a-z]+){{0,3}}?\s({nouns})(e?s)?\b(?!{{|\s({nouns})\b)', 'English')

    def test_names_have_no_plural(self):
        self.find(r"{\d?} '?{\d?}(?!{s})", 'English')

    def test_particles_follow_what_is_filled_in(self):
        self.find(r'{\d?}[\'")]?(을|를|은|는|이|가|와|과|로|으로)(?![가-힣])', 'Korean')

    def test_particles_fit_in_all_else_that_players_read(self):
        """The game's own texts, and those of the layouts, the data and the server. Only these two are never part of a word."""
        files = [path for folder in ('Classes', 'assets/ccb', 'assets/info', 'assets/web', 'server')
                 for path in (ROOT / folder).rglob('*.*')]
        has_final = lambda syllable: (ord(syllable) - ord('가')) % 28 > 0
        self.assertEqual([], [f'{path.name}: {word}' for path in files
                              for word in re.findall('[가-힣]+(?:를|와)(?![가-힣])', path.read_text())
                              if has_final(word[-2])])


if __name__ == '__main__':
    unittest.main()
