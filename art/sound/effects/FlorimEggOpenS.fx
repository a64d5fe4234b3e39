# Keys buy a chest: the key turns twice, the lock gives way.
kind big
length 740
woodblock  A5    0   30   84
xylophone  A6    0   30   56
woodblock  B5   90   30   84
xylophone  B6   90   30   50
thump    190  100   -4  800  260
marimba    D5  190  120   96
harp       A5  200  300   90
celesta    D6  230  400   92
glockenspiel  A6  260  260   44
swoosh   170  300   -9  600  3200
