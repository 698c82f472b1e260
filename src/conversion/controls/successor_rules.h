#pragma once
// What the rules for pairs of types share.

#include "base/text/shared_text.h"
#include "conversion/controls/control_successor.h"

class CDocEdite;

// A new control of the type with the source's common properties, as large and at the same place.
bool bCreeNeuf(stSUCCESSION& st, bool bGabarit = true);

// PROP_COULEUR or PROP_COULEURFOND, if the other has one.
void PrendCouleur(CEBase& clElement, int nId, const CEBase& clDe);

// "file.item" for a property of the control that names an item; empty without one.
CXYString sGetLiaison(const CEBase& clElement, int nPropriete);

bool bAjoute(CDocEdite& clDoc, CEBase& clParent, std::unique_ptr<CEBase> pclElement, int nIndice = -1);
void AjusteAuContenu(CEBase& clElement); // the element's corner stays

// ---- Loopers, from what has rows or cells
bool bCreeZoneDeTable(stSUCCESSION& st);
bool bCompleteZoneDeTable(const stSUCCESSION& st, CEBase& clZone, CDocEdite& clDoc);
bool bCreeZoneDeListe(stSUCCESSION& st);
bool bCompleteZoneDeListe(const stSUCCESSION& st, CEBase& clZone, CDocEdite& clDoc);

// ---- Labels, from an edit control
bool bCreeLibelle(stSUCCESSION& st);
bool bCompleteLibelle(const stSUCCESSION& st, CEBase& clLibelle, CDocEdite& clDoc);
