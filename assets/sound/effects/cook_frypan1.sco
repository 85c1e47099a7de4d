; Something wet meets hot oil.
i "fry" 0 1.4 0.6 3500 60
