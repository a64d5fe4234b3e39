# The evil flower is hit: a wooden bonk and a small indignant "ow".
kind board
length 430
thump     0   100   -4  900  260
marimba   E5    0  100  96
woodblock E5    0   50  76
squeak   50   300   -3  G5  A4
