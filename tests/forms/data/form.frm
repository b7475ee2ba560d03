OPIS_FORMULARZA: Wniosek o ulgę
 Szerokość: 210 Wysokość: 297  DPI: 130
 Wersja z lutego
 Obraz:
   STRONA1.BMP   <0.00 68.70|69.50 248.00>   [48.00 252.00]
   PUSTA.STRONA
 Pola: tylko wypełniane
   Naz|Nazwisko|30 S|NP,WLD|1:25.50:40.00:1002:10:Arial:Bold Italic:$00FF0000:80.00:0.00:8
   Kw|Kwota<|12 ZD  2|N-|2:100.00:50.00:1003:12:Courier New::$00000000:30.00:0.00:0
   Dt|Data|10 DTW||-1:150.00:20.00:0:12:Courier New::$00000000:0.00:0.00:0
   Uw|Uwagi osoby, która wypełnia ten wniosek.|60 S||1:150.00:200.00:100401:10:Liberation Sans Narrow Condensed ExtraLight Display:Bold Italic Underline StrikeOut:$000000FF:100.00:20.00:8
