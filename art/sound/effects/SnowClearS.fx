# A small blocker vanishes: a bubble bursts, a breath, a wink.
kind board
length 400
pop       0    80    1  500  1700
pop      70    60   -5  900  2300
kalimba   E5   0  110  80
celesta   A5  75  200  60
swoosh    0   260   -9  1600  500
