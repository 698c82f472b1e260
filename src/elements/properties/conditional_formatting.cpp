#include "elements/properties/conditional_formatting.h"

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_information.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int VERSION_REGLES = 1;
constexpr UINT TEXTE_PROPRIETE = 18631, TEXTE_AFFECTER = 18894, TEXTE_AVEC = 18895, TEXTE_LORSQUE = 18898,
               TEXTE_ET = 18899, TEXTE_PREMIEROPERATEUR = 18620;

std::u16string sTexte(UINT nId) { return sTexteRessource(nId).sGetChaine(); }

std::u16string sEnValeur(const CXYString& s, bool bRiche)
{
    return bRiche ? u"\x1BPG+" + std::u16string(s.sGetChaine()) + u"\x1BPG-" : s.sGetChaine();
}

std::u16string sTexteTerme(const stTERMEMISEENFORME& st, std::span<const UINT> tabPredefinis, UINT nIdLiaison,
                           int nType, bool bRiche)
{
    if (!st.bPropriete)
        return st.nCode >= 0 && st.nCode < std::ssize(tabPredefinis) ? sTexte(tabPredefinis[st.nCode]) : u"";
    return sTextePropriete(st.nCode, bRiche).sGetChaine() + (u' ' + sTexte(nIdLiaison)) + u' ' +
           sEnValeur(CInfoPropriete(st.nCode, nType).sTexteValeur(st.clValeur), bRiche);
}

bool bMemeTest(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    return bActionsIdentiques(stA, stB) && (!stA.bPropriete || stA.nOperateur == stB.nOperateur);
}

// Each condition or action takes at least four bytes, so a count that is too large ends with the content.
CTermes tabLitTermes(CKXBuffer& cl)
{
    CTermes tab;
    for (int n = cl.LitEntier<int>(); n > 0; --n) {
        stTERMEMISEENFORME& st = tab.emplace_back();
        st.bPropriete = cl.LitEntier<int>() != 0;
        cl.LitEntier(st.nCode).LitEntier(st.nOperateur);
        st.clValeur.nLitDepuisBuffer(cl);
    }
    return tab;
}

void EcritTermes(CKXBuffer& cl, const CTermes& tab)
{
    cl.EcritEntier(static_cast<int>(tab.size()));
    for (const stTERMEMISEENFORME& st : tab) {
        cl.EcritEntier(int{st.bPropriete}).EcritEntier(st.nCode).EcritEntier(st.nOperateur);
        st.clValeur.EcritDansBuffer(cl);
    }
}
} // namespace

bool CMiseEnForme::bMemeCondition(const CMiseEnForme& clAutre) const
{
    return std::ranges::is_permutation(tabConditions, clAutre.tabConditions, [](const auto& stA, const auto& stB) {
        return bMemeTest(stA, stB) && (!stA.bPropriete || stA.clValeur.bEgal(stB.clValeur));
    });
}

CListeMiseEnForme tabLitMisesEnForme(const CAny& clValeur)
{
    CXYBuffer clOctets;
    if (clValeur.bEstNul() || clValeur.nLitBinaire(&clOctets) != ANY_OK) return {};
    OnStack<CKXBuffer> cl;
    cl.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    try {
        CListeMiseEnForme tabRegles;
        if (cl.LitEntier<int>() != VERSION_REGLES) return {};
        for (int n = cl.LitEntier<int>(); n > 0; --n) tabRegles.push_back({tabLitTermes(cl), tabLitTermes(cl)});
        return tabRegles;
    } catch (const CErreurLectureBuffer&) {
        return {};
    }
}

CAny clEcritMisesEnForme(const CListeMiseEnForme& tabRegles)
{
    OnStack<CKXBuffer> cl;
    cl.EcritEntier(VERSION_REGLES).EcritEntier(static_cast<int>(tabRegles.size()));
    for (const CMiseEnForme& clRegle : tabRegles) {
        EcritTermes(cl, clRegle.tabConditions);
        EcritTermes(cl, clRegle.tabActions);
    }
    CAny clValeur;
    clValeur.FixeBuffer(cl.pGetDonnees(), static_cast<int>(cl.nGetTailleActuelle()));
    return clValeur;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

std::span<const UINT> tabTextesConditionsPredefinies()
{
    // Focus, hovered, empty, no such file, out of bounds, mandatory.
    static constexpr UINT s_tab[] = {18582, 18583, 18584, 18585, 18586, 18687};
    return s_tab;
}

std::span<const UINT> tabTextesActionsPredefinies()
{
    static constexpr UINT s_tab[] = {18670, 18903}; // a star on the left, on the right
    return s_tab;
}

UINT nIdTexteOperateur(int nOperateur)
{
    return nOperateur >= 0 && nOperateur < NB_OPERATEURS ? TEXTE_PREMIEROPERATEUR + nOperateur : 0;
}

CXYString sTextePropriete(int nPropriete, bool bRiche)
{
    CXYString s;
    bFormateRessourceXY(TEXTE_PROPRIETE, s, sEnValeur(sNomPropriete(nPropriete, false), bRiche).c_str());
    return s;
}

CXYString sResumeMiseEnForme(const CMiseEnForme& clRegle, int nType, bool bRiche)
{
    std::u16string s = sTexte(TEXTE_LORSQUE) + u' ';
    for (const stTERMEMISEENFORME& st : clRegle.tabConditions) {
        if (&st != clRegle.tabConditions.data()) s += u' ' + sTexte(TEXTE_ET) + u' ';
        s += sTexteTerme(st, tabTextesConditionsPredefinies(), nIdTexteOperateur(st.nOperateur), nType, bRiche);
    }
    s += u" :\r\n";
    for (const stTERMEMISEENFORME& st : clRegle.tabActions) {
        if (&st != clRegle.tabActions.data()) s += u", ";
        s += sTexte(TEXTE_AFFECTER) + u' ' + sTexteTerme(st, tabTextesActionsPredefinies(), TEXTE_AVEC, nType, bRiche);
    }
    return s.c_str();
}

// ---- Sameness -------------------------------------------------------------------------------------------------------

bool bActionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    return stA.bPropriete == stB.bPropriete && stA.nCode == stB.nCode;
}

bool bCouleursIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    return stA.bPropriete && stB.bPropriete && std::min(stA.nCode, stB.nCode) == PROP_COULEUR &&
           std::max(stA.nCode, stB.nCode) == PROP_COULEURFOND && stA.clValeur.bEgal(stB.clValeur);
}

// Only these two tests make sense twice, with different values.
bool bConditionsIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    const bool bRepetable = stA.nOperateur == OPERATEUR_DIFFERENT || stA.nOperateur == OPERATEUR_CONTIENT;
    return bMemeTest(stA, stB) && (!bRepetable || stA.clValeur.bEgal(stB.clValeur));
}
