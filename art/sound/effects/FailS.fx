# The level is lost: a sigh that ends open, on the way to another try.
kind jingle
length 2000
englishhorn D5     0   230  84
harp       G4     0   360  60
englishhorn B4   240   230  80
harp       E4   240   360  58
englishhorn A4   480   230  78
harp       D4   480   360  56
englishhorn E4   720   800  76
harp       B3   720   900  54
harp       E4   750   900  60
harp       G4   780   900  62
celesta    B5  1200   300  56
celesta    D6  1380   500  56
