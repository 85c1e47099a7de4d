; A chef: two steps up.
i "syllable" 0 0.2 0.3 260 270 265 "o" "o" 1.15
i "syllable" 0.18 0.35 0.3 330 350 320 "e" "i" 1.15
