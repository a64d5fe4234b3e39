# A star mark of the progress bar lights up during play: the star's small sister.
kind board
length 620
celesta       A5    0   70  80
glockenspiel  D6   65  260  62
celesta       D6   65  380  90
kalimba       D5   65  200  60
crackle       75  260  -20  4000  9000
