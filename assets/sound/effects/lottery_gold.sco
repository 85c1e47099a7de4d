; Not a record, but there is cake: two friendly chords.
i "string" 0    0.6 F4 0.25
i "string" 0.02 0.6 A4 0.25
i "string" 0.04 0.6 D5 0.25
i "string" 0.4  1   E4 0.25
i "string" 0.42 1   G4 0.25
i "string" 0.44 1   C5 0.3
i "wood"   0.44 0.4 C6 0.12
