# A rock is hit and loses a layer: stone on stone, gravel after it.
kind board
length 480
thump      0  150    1  760  210
thump     35  110   -5  1100  380
woodblock  D5   0   60  96
woodblock  A4  38   60  70
marimba    D4   0  120  90
crackle   25  380   -2  600  3400
