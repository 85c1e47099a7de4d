; A chef, eager: up, up, down.
i "syllable" 0 0.2 0.3 125 150 150 "i" "e" 1
i "syllable" 0.2 0.18 0.3 165 185 180 "e" "e" 1
i "syllable" 0.38 0.32 0.35 185 150 115 "e" "m" 1
