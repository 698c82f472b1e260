#include "checks/compile/check_questions.h"

#include "base/drawing/lightness.h"
#include "checks/compile/control_compiler.h"
#include "elements/base/control_element.h"
#include "elements/properties/conditional_formatting.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

bool bDansRepetition(const CEBaseCommun& clElement)
{
    constexpr int TYPES[] = {TYPE_COLONNE, TYPE_ZONEREPETEE};
    return clElement.bAncetreDeType(TYPES);
}

bool bFenetreEntiere(const CCompileChampFenBase& cl)
{
    const int nType = cl.clGetObjet().nGetType();
    return nType == FENETRE_NORMALE || nType == FENETRE_MODELE;
}

bool bGetRectEtoile(const CEChamp& clChamp, bool bDroite, RECT& rc)
{
    constexpr int TAILLE = 9, ETOILE_GAUCHE = 0, ETOILE_DROITE = 1;
    const auto bEtoile = [&](const stTERMEMISEENFORME& st) {
        return !st.bPropriete && st.nCode == (bDroite ? ETOILE_DROITE : ETOILE_GAUCHE);
    };
    const CListeMiseEnForme tabRegles = tabLitMisesEnForme(clChamp.LitPropValeur(PROP_ATTMISEENFORMECONDITIONNEL));
    if (std::ranges::none_of(tabRegles, [&](const auto& st) { return std::ranges::any_of(st.tabActions, bEtoile); }))
        return false;
    const RECT rcChamp = clChamp.GetRect();
    const IObjetLibelle* pclLibelle = clChamp.pGetObjetLibelle();
    const RECT rcCorps = pclLibelle ? pclLibelle->GetRectCorps(rcChamp) : rcChamp;
    const LONG x = bDroite ? rcChamp.right - TAILLE : rcChamp.left;
    const LONG y = (rcCorps.top + rcCorps.bottom - TAILLE) / 2;
    rc = {x, y, x + TAILLE, y + TAILLE};
    return true;
}

// ---- Colours --------------------------------------------------------------------------------------------------------

// Light texts need a little more than dark ones, and two dark colours never do.
bool bCouleursLisibles(COLORREF clTexte, COLORREF clFond)
{
    constexpr double CLAIRSURSOMBRE = 1.6, SOMBRESURCLAIR = 1.5, TROP = 22, TEXTESOMBRE = 0.12, FONDSOMBRE = 0.14;
    const double dTexte = dLuminanceRelative(clTexte), dFond = dLuminanceRelative(clFond);
    const double dRapport = dContraste(clTexte, clFond);
    const bool bContraste = dFond >= dTexte ? dRapport >= SOMBRESURCLAIR && dRapport < TROP
                                            : dRapport >= CLAIRSURSOMBRE && dRapport <= TROP;
    return bContraste && !(dFond <= FONDSOMBRE && dTexte <= TEXTESOMBRE);
}
