# The level is lost: a sigh that ends open, on the way to another try.
kind jingle
length 2000
clarinet   B4     0   230  84
harp       G4     0   360  70
clarinet   A4   240   230  80
harp       E4   240   360  68
clarinet   G4   480   230  76
harp       D4   480   360  66
clarinet   E4   720   800  72
harp       G3   720   900  70
harp       B3   750   900  62
harp       D4   780   900  60
celesta    D5  1200   300  44
celesta    E5  1360   500  40
