# A booster is set down on the board: firm, satisfied, in place.
kind board
length 330
marimba    D5    0  100  98
marimba    A5    0  100  76
woodblock  D5    0   40  52
celesta    A5   60  180  64
pop        0    50   -7  900  500
