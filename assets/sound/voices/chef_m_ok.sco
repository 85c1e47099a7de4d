; A chef: short and sure.
i "syllable" 0 0.2 0.35 130 140 130 "o" "o" 1
i "syllable" 0.19 0.3 0.35 165 160 120 "e" "i" 1
