# The rabbit is in love: it melts, slides up, and sighs down again.
kind voice
length 1500
squeak     0  420    0  D5  A5
squeak   400  620   -1  B5  D5
celesta   D6  960  200  40
celesta   A5 1060  300  36
ocarina   A5  260  220  42
harp      D5    0  300  36
harp      A5   80  300  34
