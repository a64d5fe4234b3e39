# The same dialog slides out: the same paper and notes, downwards and softer.
kind touch
harp      D6    0   90  98
celesta   D6    0   90  56
rustle    0   200  -10  700  3800
swoosh    0   200  -13  2200  500
harp      A5   60  110  82
harp      D5  125  170  80
