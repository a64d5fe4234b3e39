# A firecracker takes off: a cheerful whistle climbs out of the sparks.
kind big
length 1150
crackle    0   700    0  1800  8000
swoosh     0   900    6  500  4200
marimba    D5    0   80  90
chirp     20   850   -5  D5  A6
thump      0    90   -6  800  300
harp       D5   40  120  60
harp       A5  180  120  62
harp       D6  320  120  64
