; A guest is amazed: four quick steps.
i "syllable" 0 0.16 0.28 262 280 290 "a" "a" 1.15
i "syllable" 0.16 0.32 0.32 350 420 400 "e" "e" 1.15
i "syllable" 0.48 0.18 0.28 350 330 320 "i" "i" 1.15
i "syllable" 0.66 0.28 0.28 294 280 247 "i" "m" 1.15
