; The bell on the counter: a dish is ready.
i "bell" 0    0.5 B6 0.4 1.5
i "bell" 0.16 1.1 B6 0.45 1.5
