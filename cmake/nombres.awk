# Names the numbers of properties: a constant for each row of data/proprietes.tsv that has a name in the column "constante".
BEGIN {
    FS = "\t"
    print "#pragma once"
    print "// Numbers of the properties of elements, named after the controls that show them: those of data/proprietes.tsv,"
    print "// which this header is made from. Up to 9998 they are also those of the language; the editor's own begin at 10000.\n"
}
NR == 1 {
    for (i = 1; i <= NF; ++i) colonne[$i] = i
    next
}
$colonne["constante"] != "" { print "constexpr int " $colonne["constante"] " = " $1 "; // " $colonne["sens"] }
END {
    print "\nconstexpr int VALEUR_CHAMP = -1; // in place of a property: the value that the name of a control stands for\n"
    print "constexpr int PROP_DERNIERE_VIVANTE = 9998;  // the live object keeps those up to here"
    print "constexpr int PROP_PREMIERE_ETENDUE = 10000; // read by the element's own reader, up to the next"
    print "constexpr int PROP_DERNIERE_ETENDUE = " $1 ";"
}
