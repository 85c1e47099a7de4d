; A guest hums and finds it good.
i "syllable" 0 0.32 0.3 247 262 294 "m" "m" 1.15
i "syllable" 0.3 0.25 0.32 370 400 370 "i" "a" 1.15
i "syllable" 0.52 0.4 0.3 330 300 247 "i" "u" 1.15
