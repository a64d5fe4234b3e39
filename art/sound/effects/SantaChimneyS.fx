# An item leaves the board through its exit: it slides down a pipe, and is welcome below.
kind board
length 600
pop        0   230    1  1500  420
kalimba    A5    0   70  80
kalimba    E5   70   70  78
kalimba    D5  140   90  80
celesta    A5  250  300  84
glockenspiel  D6  250  240  56
