# A fuse is lit: the strike, then it fizzes away.
kind board
length 640
crackle    0    60    4  1500  7000
woodblock  A5    0   30  90
xylophone  D6    0   40  60
crackle   70   560    0  2400  8500
swoosh    60   480   -6  900  2600
celesta    E5   90  140  44
