#include "dialogs/runtime/text_transposition.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/windows/text.h"

namespace {

constexpr char16_t PRIS = u'!'; // in the text that is searched: nothing is found there again

bool bMajuscule(char16_t c) { return c != u'à' && iswupper(c); }

bool bMotSeul(const std::u16string& s, std::size_t nDebut, std::size_t nFin)
{
    constexpr std::u16string_view AVANT = u" \t\r\n&)";
    if (nDebut > 0 && AVANT.find(s[nDebut - 1]) == AVANT.npos) return false;
    nFin += nFin < s.size() && (s[nFin] == u's' || s[nFin] == u'S');
    return nFin >= s.size() || !iswalpha(s[nFin]);
}

void Remplace(std::u16string& sTexte, std::u16string& sCherche, const CXYString& sDe, const CXYString& sVers)
{
    const std::size_t nLongueur = sDe.nGetLongueur();
    if (!nLongueur) return;
    for (std::size_t i = 0; i + nLongueur <= sCherche.size(); ++i) {
        const CXYString sMot(sCherche.c_str() + i, static_cast<int>(nLongueur));
        if (nCompareChaineSansCasse(sMot, sDe) != 0 || !bMotSeul(sCherche, i, i + nLongueur)) continue;
        std::u16string sNouveau = sVers.sGetChaine();
        if (!sNouveau.empty() && bMajuscule(sCherche[i])) sNouveau[0] = towupper(sNouveau[0]);
        sTexte.replace(i, nLongueur, sNouveau);
        sCherche.replace(i, nLongueur, sNouveau.size(), PRIS);
    }
}

CXYString sLit(const stTEXTETRANSPOSE& st)
{
    if (!bChampExiste(st.pszChamp)) return {};
    if (st.eTexte == TEXTETRANSPOSE_VALEUR) return sLitValeurChamp(st.pszChamp);
    if (st.eTexte == TEXTETRANSPOSE_BULLE) return sLitPropChaineChamp(st.pszChamp, PROP_BULLE);
    return st.nIndice ? sLitPropChaineChampInd(st.pszChamp, st.nIndice, PROP_LIBELLE)
                      : sLitPropChaineChamp(st.pszChamp, PROP_LIBELLE);
}

void Ecrit(const stTEXTETRANSPOSE& st, const CXYString& sTexte)
{
    if (!bChampExiste(st.pszChamp)) return;
    if (st.eTexte == TEXTETRANSPOSE_VALEUR)
        EcritValeurChamp(st.pszChamp, sTexte);
    else if (st.eTexte == TEXTETRANSPOSE_BULLE)
        EcritPropChamp(st.pszChamp, PROP_BULLE, sTexte);
    else if (st.nIndice)
        EcritPropChampInd(st.pszChamp, st.nIndice, PROP_LIBELLE, sTexte);
    else
        EcritPropChamp(st.pszChamp, PROP_LIBELLE, sTexte);
}

bool bMemeTexte(const stTEXTETRANSPOSE& a, const stTEXTETRANSPOSE& b)
{
    return nCompareChaineSansCasse(a.pszChamp, b.pszChamp) == 0 && a.eTexte == b.eTexte && a.nIndice == b.nIndice;
}

} // namespace

CXYString sEchangeMots(const CXYString& sTexte, const CXYString& sMot1, const CXYString& sMot2)
{
    std::u16string s = sTexte.sGetChaine(), sCherche = s;
    Remplace(s, sCherche, sMot1, sMot2);
    Remplace(s, sCherche, sMot2, sMot1);
    return s.c_str();
}

void CTransposeurTextes::Capture()
{
    m_tabNormaux.resize(m_tabTextes.size());
    m_tabTransposes.resize(m_tabTextes.size());
    for (std::size_t i = 0, nPremier = 0; i < m_tabTextes.size(); ++i) {
        const stTEXTETRANSPOSE& st = m_tabTextes[i];
        if (i == 0 || !bMemeTexte(m_tabTextes[nPremier], st)) {
            nPremier = i;
            m_tabNormaux[i] = m_tabTransposes[i] = sLit(st);
        }
        m_tabTransposes[nPremier] =
            sEchangeMots(m_tabTransposes[nPremier], sTexteRessource(st.nIdMot1), sTexteRessource(st.nIdMot2));
    }
}

void CTransposeurTextes::Applique(int nMode, bool bNormal)
{
    constexpr int TOUS_MODES = 1;
    if (nMode == m_nMode && bNormal == m_bNormal) return;
    if (m_tabNormaux.empty()) Capture();
    for (std::size_t i = 0; i < m_tabTextes.size(); ++i) {
        const stTEXTETRANSPOSE& st = m_tabTextes[i];
        if (m_tabNormaux[i].bEstVide() || (st.nMode == TOUS_MODES && bNormal == m_bNormal)) continue;
        const bool bTranspose = !bNormal && (st.nMode == TOUS_MODES || st.nMode == nMode);
        Ecrit(st, bTranspose ? m_tabTransposes[i] : m_tabNormaux[i]);
    }
    m_nMode = nMode;
    m_bNormal = bNormal;
}
