# Something is built: a small hammer, three strokes on real wood.
kind board
length 690
woodblock  D5    0   60  100
marimba    D4    0   80   84
thump      0    80   -2  760  240
woodblock  E5  210   60   92
marimba    E4  210   80   76
thump    210    80   -4  800  250
woodblock  D5  420   60  104
marimba    D4  420  100   88
thump    420    90   -1  760  230
