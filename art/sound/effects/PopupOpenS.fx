# A dialog slides in: paper, and two harp notes upwards.
kind touch
harp      D5    0  150  84
rustle    0   260   -4  900  5000
swoosh    0   240  -12  500  2400
harp      A5   70  150  88
celesta   D6  140  180  64
