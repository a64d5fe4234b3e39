# Wings beat, four times, like a pigeon that is in no hurry.
kind air
length 850
swoosh     0  190    4  420  1100
swoosh   200  190    3  400  1050
swoosh   400  190    2  420  1100
swoosh   600  200    1  400  1000
rustle     0  120   -9  600  2600
rustle   200  120  -10  600  2600
rustle   400  120  -11  600  2600
rustle   600  120  -12  600  2600
