# The avatar walks on to the next level: each bounce a little higher up the path, light feet on wood and a leaf that gives.
kind board
length 230
series 5
marimba    @     0   80  96
kalimba    @-5   0   90  70
woodblock  @     0   30  30
pop        0     90   -3  @-5  @+1
rustle    30    130  -12  900  4200
