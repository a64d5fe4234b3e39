# The evil flower spits: a cheeky "ptoo" with a bone of wood in it.
kind board
length 380
pop       0    70    2  1500  420
pop      60   120    0  380  1300
xylophone  E5   0   60  66
xylophone  B4  60   90  60
swoosh   40   220   -3  2600  700
