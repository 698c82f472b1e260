#pragma once
// What lists and trees are to both the editor and their live objects. Their ZONE_VUE is where the items lie.

#include "platform/live/interface/property_ids.h"

constexpr int ZONE_PASITEM = 140; // as large as one row, or one cell of a list of images

// Of items
constexpr int REGLAGE_ITEMCHOISI = 30501, REGLAGE_ITEMDEROULE = 30502;
// The mouse lies on it. Of a spreadsheet: on the title of that column, from 1, or on the number of that row, from -1.
// Of a pivot table: on that row.
constexpr int REGLAGE_ITEMSURVOLE = 30516;
constexpr int REGLAGE_ITEMCHOISISEUL = 30517; // a cell without its row; of a column: all its cells
constexpr int REGLAGE_ITEMIMAGE = 30503;      // a file
constexpr int REGLAGE_ITEMPICTO = 30504;      // not 0: one of the tree's own pictures
// What controls of the internal window that draws it have of its record: what each is bound to, then its text, with
// SEPARATEUR_RANGEES behind every one of them.
constexpr int REGLAGE_ITEMLIAISONS = 30515;

// Of a hierarchical table: a digit for each of its rows, how many branches it lies below; a letter instead, with this
// bit, where its own branch is closed. The sample's without.
constexpr int REGLAGE_NIVEAUXLIGNES = 30506;
constexpr char16_t LIGNE_ENROULEE = 0x40;
// Of a table whose rows have details: they are closed with the same bit, and those that aren't are so high.
// Of a document: so high is the internal window above it.
constexpr int REGLAGE_HAUTEURDETAIL = 30512;

// Of a table or looper with breaks: a character for each row, '0' and the outermost break that changes there; as many
// as there are breaks when none does. They only count in a window that runs: the editor shows one row between the
// breaks. The first row of a group has this bit while that is folded, further to the left for each break around it.
constexpr int REGLAGE_GROUPESLIGNES = 30507;
constexpr int GROUPE_ENROULE = 0x40;
constexpr int REGLAGE_ENCOURS = 30508;

// Of a bound control: there is no record, so that it shows its sample.
constexpr int REGLAGE_SANSENREGISTREMENT = 30510;
// Of what goes through a file: that is empty, so that its lines are samples.
constexpr int REGLAGE_SANSLIGNE = 30511;

// Of a control that a looper repeats: its value in each row, with a separator between them.
constexpr int REGLAGE_VALEURSRANGEES = 30509;
constexpr const char16_t* SEPARATEUR_RANGEES = u"\x1F";

// Of such a control, or of a column: its colour and background in each row and, in a window that runs, its visibility
// and state, as numbers of so many hexadecimal digits. Rows with other signs in their place have what the control has.
constexpr int REGLAGE_COULEURSRANGEES = 30520, REGLAGE_FONDSRANGEES = 30521, REGLAGE_VISIBLESRANGEES = 30522,
              REGLAGE_ETATSRANGEES = 30523;
constexpr int CHIFFRES_PROPRIETERANGEE = 6;
// Of such a control there, by property: what it has in each row, with SEPARATEUR_RANGEES behind every one.
constexpr int REGLAGE_PROPRIETERANGEES = 42000;
constexpr int PROPRIETES_RANGEES[] = {PROP_LIBELLE,         PROP_TEXTECONSEIL, PROP_CONTENU,
                                      PROP_MASQUEAFFICHAGE, PROP_IMAGE,        PROP_IMAGEFOND,
                                      PROP_OPACITE,         PROP_BORNEMIN,     PROP_BORNEMAX};
