# An upgrade is bought: a toy clock says "tick, tock" and strikes once.
kind board
length 640
woodblock  A5    0   30   88
woodblock  E5  100   30   80
celesta    A5  200  380   92
glockenspiel  D6  200  300   60
kalimba    D5  200  160   84
