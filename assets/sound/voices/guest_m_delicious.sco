; A guest hums and finds it good.
i "syllable" 0 0.35 0.35 120 150 140 "m" "m" 1
i "syllable" 0.33 0.5 0.3 150 185 120 "m" "a" 1
