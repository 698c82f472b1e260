// The popup that shows every font by a sample, with its filters.

#include "base/text/text_helpers.h"
#include "base/ui/dialog_items.h"
#include "base/ui/font_combo.h"
#include "base/ui/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/interface_application.h"

#include <algorithm>

namespace {

constexpr const char16_t *POPUP = u"PopupChoixPolice", *TABLE = u"TABLE_Police", *FILTRE = u"SAI_FiltrePolice",
                         *GROUPE_PLATEFORMES = u"SC_FiltrePlateforme", *COL_PICTO = u"COL_Picto",
                         *COL_LIBELLE = u"COL_LibellePolice", *COL_EXEMPLE = u"COL_ExemplePolice",
                         *COL_LIEN = u"COL_GLien", *COL_ECRITURE = u"COL_Script";
constexpr UINT IDS_PERSO = 40048;

struct stPLATEFORMEPOLICE
{
    DWORD dwPlateforme;
    int nImage;
    const char16_t* pszColonne;
    const char16_t* pszFiltre;
};
constexpr stPLATEFORMEPOLICE PLATEFORMES[] = {
    {POLICE_WINDOWS, 1, u"COL_PlateformeWindows", u"SC_FiltrePlateformeWindows"},
    {POLICE_IOS, 4, u"COL_PlateformeIOS", u"SC_FiltrePlateformeIOS"},
    {POLICE_ANDROID, 2, u"COL_PlateformeAndroid", u"SC_FiltrePlateformeAndroid"},
    {POLICE_PERSO, 6, u"COL_PlateformePolicePerso", u"SC_FiltrePlateformePolicePerso"},
};

// ---- Marked texts, as cells understand them. ESC begins a mark, RS bounds a placed text.

std::u16string sPlace(const char16_t* pszPlace, std::u16string_view sTexte)
{
    return sFormate(u"\x1B"
                    u"C%s(\x1E",
                    pszPlace) +
           std::u16string(sTexte) + u"\x1E)";
}

CXYString sDe(const std::u16string& s) { return {s.data(), static_cast<int>(s.size())}; }

std::u16string sIconePolice(const iDescFont& clPolice, bool bEcart)
{
    constexpr DWORD TYPE_IMPRIMANTE = 0x200, TYPE_RASTER = 0x800;
    const DWORD dwType = clPolice.nGetDrapeauxType();
    int nIcone = clPolice.nGetDrapeauxIcone() != 0 ? 1 : 3;
    if (dwType & TYPE_RASTER) nIcone = 4;
    if (dwType & TYPE_IMPRIMANTE) nIcone = 2;
    return sPlace(u"GV", (bEcart ? u"\x1BX5" : u"") + sFormate(u"\x1B"
                                                               u"B1[%d]",
                                                               nIcone));
}

struct stEXEMPLE
{
    BYTE nJeu;
    bool bGrand; // its script needs more room
    const char16_t* pszTexte;
};
constexpr stEXEMPLE EXEMPLES[] = {
    {SYMBOL_CHARSET, true, u"ABCDEF"},
    {GB2312_CHARSET, true, u"例如 0123456789"},
    {CHINESEBIG5_CHARSET, true, u"例如 0123456789"},
    {VIETNAMESE_CHARSET, false, u"Ví dụ 0123456789"},
    {HEBREW_CHARSET, true, u"0123456789 דוגמה"},
    {ARABIC_CHARSET, false, u"مثال 0123456789"},
    {RUSSIAN_CHARSET, false, u"Пример 0123456789"},
};
constexpr const char16_t* EXEMPLE_USUEL = u"Exemple 0123456789";

int nMetAEchelle(int nPixels)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetAffichageCourant(), nPixels) : nPixels;
}

} // namespace

// ---- Texts ---------------------------------------------------------------------------------------------------------

CXYString CComboPolice::sLibellePolice(const iDescFont& clPolice) const
{
    std::u16string sLibelle = clPolice.pszGetDescription();
    if ((m_nMode & POLICES_PLATEFORME) && *clPolice.pszGetPlateforme())
        sLibelle = sFormate(u"%s (%s)", sLibelle.c_str(), clPolice.pszGetPlateforme());
    if (clPolice.nGetPlateformes() & POLICE_PERSO)
        sLibelle = sFormate(u"\x1BPG+%s\x1BPG- : %s", sTexteRessource(IDS_PERSO).sGetChaine(), sLibelle.c_str());
    return sDe(sLibelle);
}

CXYString CComboPolice::sTexteLigneCombo(const iDescFont& clPolice) const
{
    const CXYString sLibelle = sLibellePolice(clPolice);
    if (clPolice.nGetPlateformes() & POLICE_DECRITE) return sLibelle;
    return sDe(sIconePolice(clPolice, false) + u" " + sLibelle.sGetChaine());
}

CXYString CComboPolice::sCelluleExemple(const iDescFont& clPolice) const
{
    const BYTE nJeu = clPolice.nGetJeuCaracteres();
    const auto* pstExemple = std::ranges::find(EXEMPLES, nJeu, &stEXEMPLE::nJeu);
    const bool bUsuel = pstExemple == std::end(EXEMPLES);
    const bool bDroiteAGauche = nJeu == HEBREW_CHARSET || nJeu == ARABIC_CHARSET;
    const char16_t* pszNom =
        clPolice.nGetPlateformes() & POLICE_DECRITE ? clPolice.pszGetNomRemplacement() : clPolice.pszGetNom();
    std::u16string s = sFormate(u"\x1B"
                                u"C%s(\x1E\x1BPG%dG\x1BPC(%s,%d)",
                                bDroiteAGauche ? u"DV" : u"GV", static_cast<int>(clPolice.nGetGraisse()), pszNom, nJeu);
    if (!bUsuel && pstExemple->bGrand) s += u"\x1BPT12T";
    if (!bUsuel)
        s += pstExemple->pszTexte;
    else
        s += m_sExemple.bEstVide() ? EXEMPLE_USUEL : m_sExemple.sGetChaine();
    s += bDroiteAGauche ? u"\x1E,0,,170,)" : u"\x1E)";
    return sDe(s);
}

// ---- The table -----------------------------------------------------------------------------------------------------

void CComboPolice::AjouteLigneTable(iDescFont& clPolice, const CXYString& sLibelle)
{
    const bool bCourante = &clPolice == pGetCourante();
    if (!(m_nMode & POLICES_VERTICALES) && *clPolice.pszGetNom() == u'@' && !bCourante) return;
    nTableFonction20(TABLE, sFormate(u"%d\t%s", clPolice.nGetJeuCaracteres(), clPolice.pszGetPlateforme()).c_str());
    const int nLigne = nTableFonction23(TABLE);
    if (bCourante) EcritValeurChampEntier(TABLE, nLigne);
    EcritValeurChampInd(COL_PICTO, nLigne, sIconePolice(clPolice, true).c_str());
    EcritValeurChampInd(COL_LIBELLE, nLigne, sLibelle.sGetChaine());
    EcritValeurChampInd(COL_EXEMPLE, nLigne, sCelluleExemple(clPolice).sGetChaine());
    EcritPointeurChampInd(COL_LIEN, nLigne, &clPolice);
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if ((m_dwColonnes & clPolice.nGetPlateformes() & st.dwPlateforme) && bChampExiste(st.pszColonne))
            EcritValeurChampInd(st.pszColonne, nLigne,
                                sFormate(u"\x1B"
                                         u"B67[%d]",
                                         st.nImage)
                                    .c_str());
}

void CComboPolice::RemplitTable(const char16_t* pszFiltre)
{
    const CBasculeProprieteChamp clBascule(TABLE);
    nTableFonction21(TABLE);
    for (const auto& clPolice : m_tabPolices) {
        const bool bPlateforme = clPolice->nGetPlateformes() & m_dwFiltre;
        if (!bPlateforme && clPolice != m_clCourante) continue;
        const CXYString sLibelle = sLibellePolice(*clPolice);
        if (*pszFiltre && !pChercheSousChaineSansCasse(sLibelle.sGetChaine(), pszFiltre)) continue;
        AjouteLigneTable(*clPolice, sLibelle);
    }
    constexpr int LARGEUR_LIBELLE = 189, LARGEUR_LIBELLE_DECRIT = 316, LARGEUR_EXEMPLE = 348;
    const bool bDecrites = m_dwFiltre == POLICE_DECRITE;
    if (bDecrites) MasqueChamp(COL_PICTO);
    EcritProp11Champ(COL_LIBELLE, nMetAEchelle(bDecrites ? LARGEUR_LIBELLE_DECRIT : LARGEUR_LIBELLE));
    EcritProp11Champ(COL_EXEMPLE, nMetAEchelle(LARGEUR_EXEMPLE));
}

// The popup is as wide as its columns; what lies under the table stays there.
void CComboPolice::MiseEnPagePopup()
{
    if (!bChampExiste(POPUP)) return;
    const int nSousTable = nLitProp10Champ(POPUP) - nLitProp9Champ(TABLE) - nLitProp10Champ(TABLE);
    int nLargeur = 2 * nLitProp8Champ(TABLE);
    for (const char16_t* pszColonne : {COL_PICTO, COL_LIBELLE, COL_EXEMPLE}) nLargeur += nLitProp11Champ(pszColonne);
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if (bChampExiste(st.pszColonne) && bChampVisible(st.pszColonne)) nLargeur += nLitProp11Champ(st.pszColonne);
    EcritProp69Champ(POPUP, nLargeur);
    EcritProp71Champ(POPUP, nLargeur);
    nChampFonction284(POPUP);
    EcritProp10Champ(TABLE, nLitProp10Champ(POPUP) - nLitProp9Champ(TABLE) - nSousTable);
}

void CComboPolice::AfficheFiltrePlateformes()
{
    if (!bChampExiste(GROUPE_PLATEFORMES)) return;
    AfficheMasqueChamp(GROUPE_PLATEFORMES, m_dwColonnes != 0);
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES) {
        const bool bColonne = m_dwColonnes & st.dwPlateforme;
        AfficheMasqueChampSiExiste(st.pszColonne, bColonne);
        AfficheMasqueChampSiExiste(st.pszFiltre, bColonne);
        if (bChampExiste(st.pszFiltre)) EcritValeurChampEntier(st.pszFiltre, (m_dwFiltre & st.dwPlateforme) != 0);
    }
    if (m_dwColonnes != 0) AfficheMasqueChampSiExiste(FILTRE, true);
}

iDescFont* CComboPolice::pPoliceDeTexte(const char16_t* pszPointeur) const
{
    const void* p = pDepuisTextePointeur(pszPointeur);
    const auto it = std::ranges::find_if(m_tabPolices, [&](const auto& cl) { return cl.pclGet() == p; });
    return it != m_tabPolices.end() ? it->pclGet() : nullptr;
}

// ---- Actions -------------------------------------------------------------------------------------------------------

CSubKXToucheMap::CTable CComboPolice::pGetTable() const
{
    static constexpr stTOUCHE TABLE_ACTIONS[] = {
        Touche<&CComboPolice::OnRemplitTable>(u"OnTOUCHEPOLICE_RemplitTablePolice"),
        Touche<&CComboPolice::OnSelectionTable>(u"OnTOUCHEPOLICE_SelectionPolice"),
        Touche<&CComboPolice::OnSelectionCombo>(u"OnTOUCHEPOLICE_SelectionPoliceParListeCombo"),
        Touche<&CComboPolice::OnCaractereFiltre>(u"OnTOUCHEPOLICE_AjoutCaractFiltrePolice"),
        Touche<&CComboPolice::OnAnnule>(u"OnTOUCHEPOLICE_AnnuleChoixPolice"),
        Touche<&CComboPolice::OnModifFiltre>(u"OnTOUCHEPOLICE_ModifFiltrePolice"),
        Touche<&CComboPolice::OnAffichageRupture>(u"OnTOUCHEPOLICE_AffichageHautRupturePolice"),
        Touche<&CComboPolice::OnModifPlateforme>(u"OnTOUCHEPOLICE_ModifFiltrePlateforme"),
    };
    return TABLE_ACTIONS;
}

// Several combos of a window share one popup: it belongs to the one that opened it.
bool CComboPolice::bEstConcerne(const char16_t* pszAction)
{
    if (_wcsicmp(pszAction, u"OnTOUCHEPOLICE_SelectionPoliceParListeCombo") == 0) return true;
    const CXYString sOuvreur = sLitNomChamp(u"MonChampPopup", true);
    const std::u16string_view sNom(sOuvreur.sGetChaine()), sCombo(m_sCombo.sGetChaine());
    return sNom.ends_with(sCombo) && (sNom.size() == sCombo.size() || sNom[sNom.size() - sCombo.size() - 1] == u'.');
}

void CComboPolice::OnRemplitTable()
{
    EcritProp120Champ(COL_EXEMPLE, m_nHauteurExemple);
    const bool bExemple = !m_sExemple.bEstVideOuBlanc();
    const int nHauteur = nAppelleEntierKSE(8, 62, 0, COL_EXEMPLE, bExemple ? m_sExemple.sGetChaine() : EXEMPLE_USUEL);
    EcritProp81Champ(TABLE, std::max(nLitProp81Champ(TABLE), nHauteur));
    AfficheFiltrePlateformes();
    RemplitTable(u"");
    MiseEnPagePopup();
}

void CComboPolice::OnSelectionTable()
{
    const int x = nAppelleEntierKSE(1, 136, 0), y = nAppelleEntierKSE(1, 137, 0);
    if (nChampFonction95(TABLE, x, y) < 1) return;
    const int nLigne = nLitValeurChamp(TABLE);
    m_clCourante = CTReference<iDescFont>(nLigne > 0 ? pPoliceDeTexte(sLitValeurChampInd(COL_LIEN, nLigne).sGetChaine())
                                                     : nullptr);
    if (nLigne > 0) OnAnnule();
}

// The popup gives the combo a text, which is no row of it: the font is chosen already.
void CComboPolice::OnSelectionCombo()
{
    if (iDescFont* pclPolice = pPoliceDeTexte(sListeValeurSelectionnee(m_sCombo.sGetChaine()).sGetChaine()))
        m_clCourante = CTReference<iDescFont>(pclPolice);
}

void CComboPolice::OnCaractereFiltre()
{
    constexpr int EVENEMENT_MODIFICATION = 17;
    AfficheChamp(FILTRE);
    std::u16string sFiltre = sLitValeurChamp(FILTRE).sGetChaine();
    sFiltre += static_cast<char16_t>(nLitValeurChamp(u"_EVE_wParam"));
    EcritValeurChamp(FILTRE, sFiltre.c_str());
    nChampFonction41(FILTRE);
    EcritProp28Champ(FILTRE, static_cast<int>(sFiltre.size()) + 1);
    nExecuteProcedureEx(FILTRE, EVENEMENT_MODIFICATION);
}

// Closes the popup on the current font.
void CComboPolice::OnAnnule()
{
    if (!bChampExiste(POPUP)) return;
    EcritProp45Champ(POPUP, m_clCourante ? sTexteLigneCombo(*m_clCourante).sGetChaine() : u"");
    FermeFenetre(POPUP);
}

void CComboPolice::OnModifFiltre()
{
    RemplitTable(sLitValeurChamp(FILTRE).sGetChaine());
    MiseEnPagePopup();
}

void CComboPolice::OnAffichageRupture()
{
    const int nLigne = nAppelleEntierKSE(1, 392, 0, u"HautRupturePolice");
    const std::u16string sLibelle = sFormate(u"TABLE_Police[%d].LIB_Script", nLigne);
    if (sLitValeurChamp(sLibelle.c_str()).bEstVide())
        EcritValeurChamp(sLibelle.c_str(), sLitValeurChampInd(COL_ECRITURE, nLigne).sGetChaine());
}

void CComboPolice::OnModifPlateforme()
{
    m_dwFiltre = 0;
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if (bChampExiste(st.pszFiltre) && nLitValeurChamp(st.pszFiltre) != 0) m_dwFiltre |= st.dwPlateforme;
    RemplitTable(u"");
    MiseEnPagePopup();
}
