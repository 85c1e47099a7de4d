; A guest: down, and up again.
i "syllable" 0 0.25 0.33 165 150 140 "a" "e" 1
i "syllable" 0.25 0.4 0.33 115 125 160 "u" "u" 1
