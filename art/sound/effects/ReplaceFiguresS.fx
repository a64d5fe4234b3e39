# The board is mixed: wooden tiles run round in a circle, slow down and settle.
kind air
length 1200
marimba    D5    0   60  84
swoosh     0   520   -4  500  2800
marimba    G5   55   60  72
marimba    E5  110   60  76
marimba    A5  165   60  72
marimba    G5  220   60  76
marimba    B5  275   60  72
marimba    A5  330   60  78
marimba    D6  385   60  74
marimba    B5  445   60  72
marimba    E6  510   60  74
swoosh   460   560   -6  2800  500
marimba    D6  580   60  72
marimba    A5  655   60  74
marimba    B5  735   60  72
marimba    E5  820   60  76
marimba    A5  910   60  78
kalimba    D5 1010  180  90
marimba    D5 1010  140  92
woodblock  D5 1010   40  40
