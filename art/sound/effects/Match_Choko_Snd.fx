# The heart breaks: a biscuit's snap, and one half slides off.
kind board
length 460
woodblock  E5    0   40  96
thump      0    70   -1  1100  320
crackle    0   260    0  900  4200
marimba    E5   60   90  70
marimba    B4  170  180  74
