[INFOS]
title=Lecteur PDF
order=3
ID=PDFREADER
dependsID=
[OBJECT]
FEN_LecteurPDF.kmw=228
[FEN_LecteurPDF.kmw]
materiel=3
image=FEN_LecteurPDF.png
