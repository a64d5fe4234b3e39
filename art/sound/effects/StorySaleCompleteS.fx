# The last pack is gone, the picture is whole: a music box tells the end of the story.
kind jingle
length 3000
musicbox   D6     0   220   84
musicbox   B5   220   220   80
musicbox   E6   440   330   88
musicbox   D6   770   110   80
musicbox   B5   880   220   84
musicbox   A5  1100   220   82
musicbox   G5  1320  1100   92
harp       G4     0   500   76
harp       B4    30   500   72
harp       E4   440   500   76
harp       B4   470   500   72
harp       D4   880   400   76
harp       A4   910   400   72
harp       G3  1320  1300   84
harp       D4  1380  1300   78
harp       B4  1440  1200   78
harp       D5  1500  1200   76
celesta    D6  1620   300   60
celesta    G6  1780   800   56
glockenspiel  B6  1960   500   36
