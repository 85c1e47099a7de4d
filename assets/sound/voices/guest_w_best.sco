; A guest: one proud call.
i "syllable" 0 0.6 0.33 294 415 392 "e" "e" 1.15
