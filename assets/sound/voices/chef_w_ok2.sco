; A chef, busy: one breath, down.
i "syllable" 0 0.14 0.3 360 350 330 "o" "u" 1.15
i "syllable" 0.13 0.28 0.32 300 270 225 "e" "i" 1.15
