# Two neighbouring tiles change places.
kind touch
length 240
marimba  D5    0   70  80
marimba  A5   70   90  88
swoosh   0  170  -12  700  2200
