; A guest is amazed.
i "syllable" 0 0.55 0.25 240 420 260 "u" "a" 1.15
i "syllable" 0.45 0.3 0.18 300 250 210 "a" "u" 1.15
