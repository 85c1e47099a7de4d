; A page is turned.
i "whoosh" 0    0.22 1500 4500 0.6
i "whoosh" 0.14 0.16 4000 1800 0.4
i "wood"   0.26 0.15 C6 0.1
