# A sitting butterfly is startled: quick wings and two frightened little bells.
kind board
length 430
celesta       E6    0   80  84
glockenspiel  D6   40   80  50
celesta       D6   80   80  76
celesta       E6  150  180  80
swoosh        0    70    0  900  1900
swoosh       70    70   -1  1000  2200
swoosh      140    70   -2  1100  2500
swoosh      210    80   -4  1200  2800
swoosh      285    90   -7  1300  3000
