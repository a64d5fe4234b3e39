# The rabbit explains something: seven quick syllables with the tune of a sentence, no words.
kind voice
length 1500
squeak     0  120    0  D5  G5
squeak   150  100   -2  G5  E5
squeak   275  130    0  E5  A5
squeak   440  110   -2  G5  E5
squeak   590  100   -3  E5  G5
squeak   720  260    0  A5  E5
squeak  1060  110   -3  D5  E5
squeak  1190  280    0  E5  B5
