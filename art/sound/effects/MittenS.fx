# The mitten strikes: a swish that lands softly on the board.
kind board
length 420
swoosh     0   260    6  700  3400
swoosh    60   240    0  3000  700
thump      0    90   -3  800  260
marimba    E5    0   80  76
marimba    A4   70  120  70
