#include "elements/properties/description_controls.h"

#include "base/text/language_catalogue_numbers.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_converters.h"

namespace {
// A table has a row for each language: its code, and its text on one line.
constexpr int COLONNE_TEXTE = 2;

CXYString sEchappe(const char16_t* pszTexte, bool bVersStocke)
{
    CAny clSortie;
    CXYString s;
    ConvertitEchappements(CAny(pszTexte), clSortie, bVersStocke, -1);
    clSortie.nLitChaineW(&s);
    return s;
}

// After a call that failed, the executor takes no other until it is told to go on.
bool bReussi(int nCode)
{
    if (nCode != KSE_SUCCES) nAppelHoteReprise();
    return nCode == KSE_SUCCES;
}

class CControlesDialogue : public IControlesDescription
{
public:
    bool bExiste(const char16_t* psz) override { return bExecuteurCharge() && bChampExiste(psz); }
    bool bLitPropriete(const char16_t* psz, int nPropriete, CAny& clValeur) override
    {
        return bReussi(nAppelHoteLitPropElemAny(psz, nPropriete, clValeur));
    }
    void EcritPropriete(const char16_t* psz, int nPropriete, const CAny& clValeur) override
    {
        bReussi(EcritPropChamp(psz, nPropriete, clValeur));
    }
    int nLitOption(const char16_t* psz, int nOption) override { return nLitValeurChampInd(psz, nOption); }
    void EcritOption(const char16_t* psz, int nOption, int nPropriete, int nValeur) override
    {
        bReussi(EcritPropChampInd(psz, nOption, nPropriete, nValeur));
    }

    int nGetNbLignes(const char16_t* psz) override { return nLitProp26Champ(psz); }
    CXYString sGetLigne(const char16_t* psz, int nLigne) override { return sLitProp1ChampInd(psz, nLigne); }
    int nChercheLigne(const char16_t* psz, const CXYString& sTexte) override
    {
        return nListeCherche(psz, sTexte.sGetChaine());
    }
    void AjouteLigne(const char16_t* psz, const CXYString& sTexte) override { nListeAjoute(psz, sTexte); }
    void VideLignes(const char16_t* psz) override { nListeVide(psz); }
    int nGetSelection(const char16_t* psz) override
    {
        int nLigne;
        sListeSelectionEtIndice(psz, nLigne);
        return nLigne;
    }
    void Selectionne(const char16_t* psz, int nLigne) override
    {
        bReussi(nLigne > 0 ? nListeSelectionne(psz, nLigne) : nListeDeselectionne(psz));
    }

    void FixeSectionAide(const char16_t* psz, const char16_t* pszSection, const CXYString& sTitre,
                         const CXYString& sTexte) override
    {
        MetAJourTexteElementRuntime(psz, pszSection, sTexte, sTitre);
    }

    // This host has no controls of its own for texts.
    bool bLitTextes(const char16_t* psz, eTEXTES eGenre, CTStringPL& clTextes) override
    {
        const int nNb = eGenre == TEXTES_TABLE || eGenre == TEXTES_TABLE2 ? nTableNombre(psz) : 0;
        for (int i = 0; i < std::min(nNb, clTextes.nGetNb()); ++i)
            clTextes.ModifieTexteLangue(sEchappe(sLitValeurChampInd2(psz, i + 1, COLONNE_TEXTE), true),
                                        clTextes.clGetElement(i).m_nLangue);
        return nNb > 0;
    }
    void EcritTextes(const char16_t* psz, eTEXTES eGenre, const CTStringPL& clTextes) override
    {
        if (eGenre != TEXTES_TABLE && eGenre != TEXTES_TABLE2) return;
        nTableVide(psz);
        for (int i = 0; i < clTextes.nGetNb(); ++i) {
            const CTStringML& clTexte = clTextes.clGetElement(i);
            const char16_t* pszCode = pszCodeCourtLangue(clTexte.m_nLangue);
            nTableAjoute(psz, sChaineFormatee(u"%s\t%s", pszCode ? pszCode : u"",
                                              sEchappe(clTexte.m_clTexte, false).sGetChaine()));
        }
    }
};
} // namespace

IControlesDescription& clGetControlesDialogue()
{
    static CControlesDialogue s_cl;
    return s_cl;
}
