# The rabbit is sad: a long sigh downwards and a sniff.
kind voice
length 1500
squeak     0  520    0  A5  E5
squeak   560  420   -2  G5  D5
squeak  1040  100  -10  D5  E5
squeak  1170  280   -6  E5  D5
ocarina   E5  180  300  40
ocarina   D5  700  280  38
