# The moves are used up, and somebody comes to help: two worried syllables, a rope runs out, the life ring swings to rest.
kind voice
length 1400
squeak     0  170    0  A5  E5
squeak   210  280    1  E5  B5
rustle   420  380   -3  700  4200
swoosh   420  380   -6  2600  700
marimba   D5  800   90  84
kalimba   D5  800  120  80
marimba   A4  960   90  64
marimba   D5 1090  120  50
harp      A5  820  400  44
