# A picture card whirls in and settles: air that turns four times, ever quicker, then the card.
kind big
length 920
rustle     0   120   -5  900  5000
marimba    D5    0   60 112
swoosh     0   200    0  500  1900
swoosh   170   170    1  600  2100
swoosh   310   140    1  700  2300
swoosh   420   120    1  800  2500
marimba    A5  540  100  96
harp       D5  540  300  90
celesta    D6  550  320  90
glockenspiel  A6  600  260  40
