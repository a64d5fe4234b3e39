# The magic hat takes a hit: cloth rustles, something inside answers.
kind board
length 400
marimba   A4    0   90  104
rustle   10   270   -5  700  4200
celesta   E5   70  140  66
celesta   D5  150  200  58
