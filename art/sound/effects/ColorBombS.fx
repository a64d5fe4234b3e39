# All tiles of one colour go, by rays: a harp run up the safe notes, opening into a shimmer.
kind big
length 1250
pop       0   90   -2  G4  D6
harp      G4    0  500  84
harp      A4   45  500  84
harp      B4   90  500  86
harp      D5  135  500  90
harp      E5  180  500  92
harp      G5  225  500  96
harp      A5  270  600  98
harp      D6  315  700  104
celesta   D6  330  600  84
celesta   A6  390  600  70
celesta   E6  450  600  60
swoosh    0  420   -8  600  4200
crackle  330  560  -16  3000  9000
