; A waitress: polite, three notes.
i "syllable" 0 0.22 0.28 280 330 330 "i" "e" 1.15
i "syllable" 0.22 0.2 0.28 370 370 350 "e" "e" 1.15
i "syllable" 0.42 0.4 0.3 300 330 280 "e" "a" 1.15
