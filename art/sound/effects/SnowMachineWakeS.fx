# The evil flower wakes up: it stretches, leaves shake, an eye opens.
kind voice
length 700
squeak     0  240   -4  E4  A4
squeak   230  340    0  A4  A5
rustle     0  560   -8  900  4600
clarinet  E4    0  220  56
clarinet  B4  230  260  60
xylophone E5  500   80  54
