; A waitress sings a welcome.
i "syllable" 0 0.18 0.28 247 262 262 "u" "e" 1.15
i "syllable" 0.18 0.22 0.3 330 350 345 "e" "u" 1.15
i "syllable" 0.4 0.5 0.32 392 370 294 "o" "m" 1.15
