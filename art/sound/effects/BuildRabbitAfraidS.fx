# The rabbit is frightened: trembling syllables that get no answer.
kind voice
length 1400
squeak     0  110    0  A5  G5
squeak   125  110   -1  B5  A5
squeak   250  110    0  A5  G5
squeak   375  110   -1  B5  A5
squeak   500  300    1  D6  G5
chirp    860   80   -6  A5  G5
chirp    950   80   -7  A5  G5
chirp   1040  220   -6  A5  E5
