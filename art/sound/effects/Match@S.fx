# Matched tiles burst: two bubbles, a wooden hop upwards, a wink of light. Five of them, all below the bells of a cascade.
kind board
length 380
series 5
kalimba       @-2    0  150  96
marimba       @-2    0  150  80
marimba       @+1   55  120  64
glockenspiel  @+3   60  110  56
pop           0     55   -2  @  @+6
pop          55     45   -6  @+2  @+8
crackle      10    150  -13  3000  9000
