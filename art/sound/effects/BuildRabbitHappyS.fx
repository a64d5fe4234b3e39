# The rabbit is happy: a little song of three syllables with a hop in it.
kind voice
length 1350
squeak     0  160    0  D5  A5
squeak   190  150   -1  E5  A5
squeak   370  420    0  A5  D6
squeak   830  120   -5  D5  E5
squeak   970  260   -2  E5  B5
ocarina   A5   60  120  44
ocarina   A5  240  100  40
ocarina   D6  430  300  46
marimba   D5    0   60  44
marimba   A5  370   60  44
