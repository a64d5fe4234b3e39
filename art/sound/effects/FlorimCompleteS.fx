# The rabbit cheers for the player: up, up, and a long "yay".
kind voice
length 1150
squeak     0  120   -1  D5  A5
squeak   140  120    0  E5  B5
squeak   290  620    1  A5  E6
marimba    D5    0   60  46
marimba    E5  140   60  46
marimba    A5  290   80  50
celesta    E6  620  300  36
