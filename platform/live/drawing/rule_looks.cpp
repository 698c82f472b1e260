#include "platform/live/drawing/rule_looks.h"

#include "base/text/dates_and_colours.h"
#include "base/text/durations.h"
#include "base/values/conditional_formats.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/lists.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <filesystem>

namespace {
// In the order of their texts.
enum eCONDITION
{
    CONDITION_FOCUS,
    CONDITION_SURVOL,
    CONDITION_VIDE,
    CONDITION_SANSFICHIER,
    CONDITION_HORSBORNES,
    CONDITION_OBLIGATOIRE
};
enum eACTION
{
    ACTION_ETOILEGAUCHE,
    ACTION_ETOILEDROITE
};
constexpr int PROP_ITALIQUE = 116;

bool bHorsBornes(const CObjetVivant& cl, const CXYString& sValeur)
{
    double d, dMin, dMax;
    if (!bLitNombre(sValeur, d)) return false;
    return (bLitNombre(cl.sProp(PROP_BORNEMIN), dMin) && d < dMin) ||
           (bLitNombre(cl.sProp(PROP_BORNEMAX), dMax) && d > dMax);
}

bool bPredefinie(const CObjetVivant& cl, const CXYString& sValeur, int nCondition)
{
    switch (nCondition) {
    case CONDITION_FOCUS:
        return cl.nGetEtatDessin() == ETATDESSIN_FOCUS;
    case CONDITION_SURVOL:
        return cl.nGetEtatDessin() == ETATDESSIN_SURVOL;
    case CONDITION_VIDE:
        return sValeur.bEstVide();
    case CONDITION_SANSFICHIER: {
        std::error_code clErreur;
        return !std::filesystem::exists(sCheminReel(sCheminImageObjet(cl, sValeur).sGetChaine()), clErreur);
    }
    case CONDITION_HORSBORNES:
        return bHorsBornes(cl, sValeur);
    case CONDITION_OBLIGATOIRE:
        return cl.nReglage(PROP_ATTSAISIEOBLIGAT);
    default:
        return false;
    }
}

// Numbers and durations are compared by their value, everything else as texts. What is empty is neither before nor
// after anything.
bool bCompare(const CXYString& sA, const CXYString& sB, int nOperateur)
{
    const std::u16string_view a = sA.sGetChaine(), b = sB.sGetChaine();
    double dA, dB;
    const bool bValeurs = (bLitNombre(sA, dA) && bLitNombre(sB, dB)) || (bLitDuree(a, dA) && bLitDuree(b, dB));
    const std::partial_ordering eOrdre = bValeurs                 ? dA <=> dB
                                         : a.empty() != b.empty() ? std::partial_ordering::unordered
                                                                  : std::partial_ordering(a <=> b);
    switch (nOperateur) {
    case OPERATEUR_EGAL:
        return eOrdre == 0;
    case OPERATEUR_DIFFERENT:
        return eOrdre != 0;
    case OPERATEUR_SUPERIEUR:
        return eOrdre > 0;
    case OPERATEUR_SUPERIEUROUEGAL:
        return eOrdre >= 0;
    case OPERATEUR_INFERIEUR:
        return eOrdre < 0;
    case OPERATEUR_INFERIEUROUEGAL:
        return eOrdre <= 0;
    case OPERATEUR_COMMENCE:
        return a.starts_with(b);
    case OPERATEUR_CONTIENT:
        return a.find(b) != a.npos;
    default:
        return false;
    }
}

bool bTient(const CObjetVivant& cl, const CXYString& sValeur, const stTERMEMISEENFORME& st)
{
    if (!st.bPropriete) return bPredefinie(cl, sValeur, st.nCode);
    const int nId = nIdProprieteEditeur(st.nCode);
    const bool bValeur = nId == PROP_VALEUR || nId == PROP_VALEURINITIALE;
    const CXYString sAutre = st.clValeur.sVersTexte();
    const bool bPartie = st.nOperateur == OPERATEUR_COMMENCE || st.nOperateur == OPERATEUR_CONTIENT;
    if (!bValeur) return bCompare(cl.sProp(nId), sAutre, st.nOperateur);
    return bCompare(sComparable(cl, sValeur, false), bPartie ? sAutre : sComparable(cl, sAutre, true), st.nOperateur);
}

void Applique(const stTERMEMISEENFORME& st, stLOOKSREGLES& stLooks)
{
    constexpr int GRISE = 4;
    const auto clCouleur = [&] { return nResoutCouleur(st.clValeur.nVersEntierNonSigne()); };
    const int n = st.clValeur.bEstVide() ? 0 : st.clValeur.nVersEntier();
    if (!st.bPropriete) {
        (st.nCode == ACTION_ETOILEGAUCHE ? stLooks.bEtoileGauche : stLooks.bEtoileDroite) = true;
        return;
    }
    switch (st.nCode) {
    case PROP_COULEUR:
        stLooks.clTexte = clCouleur();
        break;
    case PROP_COULEURFOND:
        stLooks.clFond = clCouleur();
        break;
    case PROP_GRAS:
        stLooks.bGras = n;
        break;
    case PROP_ITALIQUE:
        stLooks.bItalique = n;
        break;
    case PROP_BARRE:
        stLooks.bBarre = n;
        break;
    case PROP_VISIBLE:
        stLooks.bCache = !n;
        break;
    case PROP_ETAT:
        stLooks.bGrise = n == GRISE;
        break;
    default:
        stLooks.tabProprietes.emplace_back(nIdProprieteEditeur(st.nCode), st.clValeur);
    }
}

CAny clGetRegles(const CObjetVivant& cl)
{
    CAny clRegles;
    cl.LitReglage(PROP_ATTMISEENFORMECONDITIONNEL, clRegles);
    return clRegles;
}
} // namespace

void stLOOKSREGLES::Habille(stTEXTESTYLE& stTexte) const
{
    stTexte.clTexte = clTexte <= 0xFFFFFF ? clTexte : clLisibleSur(stTexte, clFond);
    stTexte.bAutomatique &= clTexte > 0xFFFFFF;
    if (bGras) stTexte.stPolice.lfWeight = FW_BOLD;
    if (bItalique) stTexte.stPolice.lfItalic = TRUE;
    if (bBarre) stTexte.stPolice.lfStrikeOut = TRUE;
}

stLOOKSREGLES stGetLooksLies(const CObjetVivant& cl) { return stGetLooksLies(cl, nGetRangeeDessinee()); }

stLOOKSREGLES stGetLooksLies(const CObjetVivant& clColonne, int nRangee)
{
    constexpr std::pair<int, int> PROPRIETES[] = {{REGLAGE_COULEURSRANGEES, PROP_COULEUR},
                                                  {REGLAGE_FONDSRANGEES, PROP_COULEURFOND},
                                                  {REGLAGE_VISIBLESRANGEES, PROP_VISIBLE},
                                                  {REGLAGE_ETATSRANGEES, PROP_ETAT}};
    stLOOKSREGLES stLooks;
    for (const auto& [nReglage, nPropriete] : PROPRIETES) {
        CAny clValeurs;
        clColonne.LitReglage(nReglage, clValeurs);
        if (clValeurs.bEstVide()) continue;
        const CXYString sValeur =
            clValeurs.sVersTexte().Milieu(nRangee * CHIFFRES_PROPRIETERANGEE, CHIFFRES_PROPRIETERANGEE);
        char16_t* pszFin = nullptr;
        const auto n = wcstoul(sValeur, &pszFin, 16);
        if (!sValeur.bEstVide() && !*pszFin) Applique({true, nPropriete, CAny(static_cast<int>(n))}, stLooks);
    }
    return stLooks;
}

stLOOKSREGLES stGetLooksRegles(const CObjetVivant& cl, const CXYString& sValeur, stLOOKSREGLES stLooks)
{
    const CAny clRegles = clGetRegles(cl);
    if (clRegles.bEstVide()) return stLooks;
    for (const CMiseEnForme& clRegle : tabLitMisesEnForme(clRegles))
        if (std::ranges::all_of(clRegle.tabConditions, [&](const auto& st) { return bTient(cl, sValeur, st); }))
            for (const stTERMEMISEENFORME& st : clRegle.tabActions) Applique(st, stLooks);
    return stLooks;
}

stLOOKSREGLES stGetLooksRegles(const CObjetVivant& cl)
{
    const stLOOKSREGLES stLies = stGetLooksLies(cl);
    return clGetRegles(cl).bEstVide() ? stLies : stGetLooksRegles(cl, sValeurStockee(cl), stLies);
}
