; Four small propellers speed up and whirr away.
i "motor" 0 2.2 190 330 390 0.3 0.05 1700
i "motor" 0 2.2 194 338 398 0.3 0.05 2100
i "motor" 0 2.2 201 347 411 0.3 0.05 2600
i "motor" 0 2.2 207 355 420 0.3 0.05 3100
