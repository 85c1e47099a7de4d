; A cashier: up to the last note.
i "syllable" 0 0.22 0.3 262 262 270 "a" "e" 1.15
i "syllable" 0.22 0.42 0.3 330 392 400 "u" "u" 1.15
