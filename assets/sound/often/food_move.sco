; A plate is put down.
i "thud" 0    0.12 210 0.4
i "bell" 0.01 0.14 F6 0.06 1
