# A reward takes off or is uncovered: one bright pling with a small tail of bells.
kind board
length 560
glockenspiel  A6    0  200  74
celesta       A5    0  260  92
kalimba       D5    0  120  80
glockenspiel  D6   70  120  50
glockenspiel  E6  130  120  44
glockenspiel  A6  190  240  40
pop           0    60   -9  700  1900
swoosh        0   260  -15  900  3400
