# An object of the garden changes: it is swept up, turned round and set down finer than before.
kind big
length 1250
marimba    D5    0   80   90
swoosh     0   620    3  500  3800
harp       D5    0  160   84
harp       G5   60  160   86
harp       A5  120  160   88
harp       B5  180  160   90
harp       D6  240  160   92
harp       E6  300  260   94
thump    430   120   -4  700  240
marimba    A4  430  160   98
celesta    A5  430  500   90
celesta    D6  430  560   92
glockenspiel  A6  500  200   40
glockenspiel  D7  580  360   36
crackle  430  560  -14  3000  9000
