# The gate of leaves closes: a branch rustles across the screen, one drop falls from it.
kind air
length 950
rustle     0   700    5  700  5200
rustle   160   620    3  500  3200
swoosh     0   620    2  500  1500
harp       D5  120  260  56
harp       A4  260  360  56
celesta    A5  560  300  40
