// The popup that shows every font by a sample, with its filters.

#include "base/host/display_scale.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "base/text/highlighted_ranges.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/font_combo.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "features/filters/feature_filters.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/tools/font_list.h"
#include "platform/host/interface/tools/text_search.h"

#include <algorithm>

namespace {

constexpr const char16_t *POPUP = u"PopupChoixPolice", *TABLE = u"TABLE_Police", *FILTRE = u"SAI_FiltrePolice",
                         *GROUPE_PLATEFORMES = u"SC_FiltrePlateforme", *COL_PICTO = u"COL_Picto",
                         *COL_LIBELLE = u"COL_LibellePolice", *COL_EXEMPLE = u"COL_ExemplePolice",
                         *COL_LIEN = u"COL_GLien", *COL_ECRITURE = u"COL_Script";
constexpr const char16_t *RUPTURE = u"HautRupturePolice", *LIBELLE_ECRITURE = u"LIB_Script";
constexpr UINT IDS_PERSO = 40048, IDS_CONSEILLEES = 43903;
constexpr int ROLE_TROUVE = 88, ROLE_INDISPONIBLE = 97, ROLE_PARTIEL = 98;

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

std::u16string sPrefixeIconePolice(const iDescFont& clPolice, bool bEcart)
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
    bool bGrand; // the script needs more room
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

COLORREF nCouleurHote(int nRole)
{
    IServiceCouleurHote* pclService = pGetServiceCouleurHote();
    return pclService ? pclService->nGetCouleur(nRole) : COULEUR_AUTOMATIQUE;
}

// Measured by the window's own code; 0 when it has none.
int nLargeurTexteApercu(const CXYString& sTexte, const iDescFont& clPolice, int nHauteur)
{
    if (nExecuteProcedure(u"__nTexteLargeur_LibApercu", sTexte, clPolice.pszGetDescription(), nHauteur) == 0)
        return nResultatEntierKSE();
    nAppelHoteReprise();
    return 0;
}

void DimensionneColonnes(bool bDecrites, int nLargeurExemple)
{
    if (bDecrites) MasqueChamp(COL_PICTO);
    EcritPropChamp(COL_LIBELLE, PROP_LARGEURVIVANTE, nMetAEchelle(bDecrites ? 316 : 189));
    EcritPropChamp(
        COL_EXEMPLE, PROP_LARGEURVIVANTE,
        std::min((nLargeurExemple ? nLargeurExemple : nMetAEchelle(300)) + nMetAEchelle(48), nMetAEchelle(600)));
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
    return sDe(sPrefixeIconePolice(clPolice, false) + u" " + sLibelle.sGetChaine());
}

// The face that stands for the font on this machine.
std::u16string CComboPolice::sNomExemple(const iDescFont& clPolice) const
{
    const DWORD dwPlateformes = clPolice.nGetPlateformes();
    if (dwPlateformes & POLICE_DECRITE) return clPolice.pszGetNomRemplacement();
    if ((dwPlateformes & POLICE_WINDOWS) || !m_pclConvertisseur) return clPolice.pszGetNom();
    LOGFONTW stPolice{}, stConvertie{};
    RemplitLogFontDepuisDesc(clPolice, stPolice);
    const bool bConvertie = m_pclConvertisseur->bConvertit(stPolice, dwPlateformes, stConvertie);
    return bConvertie && stConvertie.lfFaceName[0] ? stConvertie.lfFaceName : clPolice.pszGetNom();
}

CXYString CComboPolice::sCelluleExemple(const iDescFont& clPolice) const
{
    const BYTE nJeu = clPolice.nGetJeuCaracteres();
    const auto* pstExemple = std::ranges::find(EXEMPLES, nJeu, &stEXEMPLE::nJeu);
    const bool bUsuel = pstExemple == std::end(EXEMPLES);
    const bool bDroiteAGauche = nJeu == HEBREW_CHARSET || nJeu == ARABIC_CHARSET;
    std::u16string s = sFormate(u"\x1B"
                                u"C%s(\x1E\x1BPG%dG\x1BPC(%s,%d)",
                                bDroiteAGauche ? u"DV" : u"GV", static_cast<int>(clPolice.nGetGraisse()),
                                sNomExemple(clPolice).c_str(), nJeu);
    if (!bUsuel && pstExemple->bGrand) s += u"\x1BPT12T";
    if (!bUsuel)
        s += pstExemple->pszTexte;
    else
        s += m_sExemple.bEstVide() ? EXEMPLE_USUEL : m_sExemple.sGetChaine();
    s += bDroiteAGauche ? u"\x1E,0,,170,)" : u"\x1E)";
    return sDe(s);
}

// ---- The table -----------------------------------------------------------------------------------------------------

std::optional<DWORD> CComboPolice::dwVerdict(const iDescFont& clPolice) const
{
    constexpr int FONCTIONNALITE_TOUTESPOLICES = 26, GENRE_POLICE = 19;
    if (!m_clFiltreFonc) return {};
    if (m_clFiltreFonc->GetFeatureDispo(FONCTIONNALITE_TOUTESPOLICES, -1, nullptr).dwVerdict == DISPO_OUI) return {};
    CAny clValeur;
    clValeur.FixeEntierNonSigneMachine(reinterpret_cast<std::uintptr_t>(&clPolice));
    return m_clFiltreFonc->GetValueFeatureDispo(GENRE_POLICE, -1, clValeur, nullptr).dwVerdict;
}

// The name of a font with what was typed marked in it; nothing when the filter leaves the font out.
std::optional<CXYString> CComboPolice::sLibelleFiltre(const iDescFont& clPolice, const char16_t* pszFiltre) const
{
    const CXYString sLibelle = sLibellePolice(clPolice);
    if (!*pszFiltre || !m_pclComparateur) return sLibelle;
    const CTableauPositionTexte tabPlaces = m_pclComparateur->pCompare(sLibelle.sGetChaine(), pszFiltre);
    if (tabPlaces.empty()) return {};
    return sDe(sPlace(u"GV", sMarqueRangsTexte(sLibelle, {&tabPlaces, 1}, nCouleurHote(ROLE_TROUVE)).sGetChaine()));
}

// The sample waits until the row is seen.
void CComboPolice::EcritCellules(int nLigne, iDescFont& clPolice, const CXYString& sLibelle, DWORD dwEnPlus)
{
    if (&clPolice == pGetCourante()) EcritValeurChampEntier(TABLE, nLigne);
    EcritValeurChampInd(COL_PICTO, nLigne, sPrefixeIconePolice(clPolice, true).c_str());
    EcritValeurChampInd(COL_LIBELLE, nLigne, sLibelle.sGetChaine());
    EcritPointeurChampInd(COL_LIEN, nLigne, &clPolice);
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if ((m_dwColonnes & (clPolice.nGetPlateformes() | dwEnPlus) & st.dwPlateforme) && bChampExiste(st.pszColonne))
            EcritValeurChampInd(st.pszColonne, nLigne,
                                sFormate(u"\x1B"
                                         u"B67[%d]",
                                         st.nImage)
                                    .c_str());
}

void CComboPolice::AjouteLigneTable(iDescFont& clPolice, const CXYString& sLibelle, DWORD dwEnPlus)
{
    if (!(m_nMode & POLICES_VERTICALES) && *clPolice.pszGetNom() == u'@' && &clPolice != pGetCourante()) return;
    nTableAjoute(TABLE, sFormate(u"%d\t%s", clPolice.nGetJeuCaracteres(), clPolice.pszGetPlateforme()).c_str());
    const int nLigne = nTableNombre(TABLE);
    EcritCellules(nLigne, clPolice, sLibelle, dwEnPlus);
    const std::optional<DWORD> dw = dwVerdict(clPolice);
    if (!dw) return;
    if (*dw == DISPO_OUI) {
        nTableInsere(TABLE, sFormate(u"%d\t%s", -1, sTexteRessource(IDS_CONSEILLEES).sGetChaine()).c_str(),
                     ++m_nConseillees);
        EcritCellules(m_nConseillees, clPolice, sLibelle, dwEnPlus);
        return;
    }
    const COLORREF cl = nResoutCouleur(nCouleurHote(*dw == DISPO_MIXTE ? ROLE_PARTIEL : ROLE_INDISPONIBLE));
    EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, static_cast<int>(cl));
    if (*dw == DISPO_NON) DesactiveChampInd(TABLE, nLigne);
}

void CComboPolice::RemplitTable(const char16_t* pszFiltre)
{
    constexpr int LARGEUR_MINIMALE = 104;
    const CBasculeProprieteChamp clBascule(TABLE);
    if (auto* pclRecherche = nAppelleApplicationHote<IRechercheTexteHote>(SERVICE_RECHERCHE);
        pclRecherche && !m_pclComparateur)
        m_pclComparateur = pclRecherche->pGetComparateur();
    if (!m_pclConvertisseur)
        m_pclConvertisseur = pCreeServiceApplicationHote<IConvertisseurPoliceHote>(FABRIQUE_CONVERTISSEURPOLICE);
    nTableVide(TABLE);
    m_nConseillees = 0;
    int nLargeurExemple = 0;
    for (const auto& clPolice : m_tabPolices) {
        const std::optional<DWORD> dw = dwVerdict(*clPolice);
        if (dw ? *dw != DISPO_OUI : !(clPolice->nGetPlateformes() & m_dwFiltre) && clPolice != m_clCourante) continue;
        const std::optional<CXYString> sLibelle = sLibelleFiltre(*clPolice, pszFiltre);
        if (!sLibelle) continue;
        AjouteLigneTable(*clPolice, *sLibelle, dw ? POLICE_ANDROID : 0);
        if (clPolice->pszGetNom() == std::u16string_view(u"Courier")) // the widest of the usual ones
            nLargeurExemple = std::max(LARGEUR_MINIMALE,
                                       nLargeurTexteApercu(sCelluleExemple(*clPolice), *clPolice, m_nHauteurExemple));
    }
    DimensionneColonnes(m_dwFiltre == POLICE_DECRITE, nLargeurExemple);
}

// The popup is as wide as its columns, with the gaps between them and the scroll bar; what lies under the table stays
// there.
void CComboPolice::MiseEnPagePopupPolice()
{
    constexpr int ECART = 4, DEFILEMENT = 24;
    if (!bChampExiste(POPUP)) return;
    const int nSousTable = nLitPropEntierChamp(POPUP, PROP_HAUTEURVIVANTE) - nLitPropEntierChamp(TABLE, PROP_YVIVANT) -
                           nLitPropEntierChamp(TABLE, PROP_HAUTEURVIVANTE);
    int nLargeur = 2 * nLitPropEntierChamp(TABLE, PROP_XVIVANT) + DEFILEMENT;
    const auto Ajoute = [&](const char16_t* pszColonne) {
        nLargeur += nLitPropEntierChamp(pszColonne, PROP_LARGEURVIVANTE) + ECART;
    };
    for (const char16_t* pszColonne : {COL_PICTO, COL_LIBELLE, COL_EXEMPLE}) Ajoute(pszColonne);
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if (bChampExiste(st.pszColonne) && bChampVisible(st.pszColonne)) Ajoute(st.pszColonne);
    EcritPropChamp(POPUP, PROP_LARGEURMIN, nLargeur);
    EcritPropChamp(POPUP, PROP_LARGEURMAX, nLargeur);
    nChampRedispose(POPUP);
    EcritPropChamp(TABLE, PROP_HAUTEURVIVANTE,
                   nLitPropEntierChamp(POPUP, PROP_HAUTEURVIVANTE) - nLitPropEntierChamp(TABLE, PROP_YVIVANT) -
                       nSousTable);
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
        Touche<&CComboPolice::OnAffichagePolice>(u"OnTOUCHEPOLICE_AffichagePolice"),
        Touche<&CComboPolice::OnCaractereFiltre>(u"OnTOUCHEPOLICE_AjoutCaractFiltrePolice"),
        Touche<&CComboPolice::OnAnnule>(u"OnTOUCHEPOLICE_AnnuleChoixPolice"),
        Touche<&CComboPolice::OnModifFiltre>(u"OnTOUCHEPOLICE_ModifFiltrePolice"),
        Touche<&CComboPolice::OnAffichageRupture>(u"OnTOUCHEPOLICE_AffichageHautRupturePolice"),
        Touche<&CComboPolice::OnModifPlateforme>(u"OnTOUCHEPOLICE_ModifFiltrePlateforme"),
        Touche<&CComboPolice::OnAjoutPolicePerso>(u"OnTOUCHEPOLICE_AjoutPolicePerso"),
    };
    return TABLE_ACTIONS;
}

// Several combos of a window share one popup: it belongs to the one that opened it. What is chosen is told by the
// combo.
bool CComboPolice::bEstConcerne(const char16_t* pszAction)
{
    const bool bCombo = _wcsicmp(pszAction, u"OnTOUCHEPOLICE_SelectionPoliceParListeCombo") == 0;
    const CXYString sOuvreur = sLitNomChamp(bCombo ? MOIMEME : u"MonChampPopup", true);
    const std::u16string_view sNom(sOuvreur.sGetChaine()), sCombo(m_sCombo.sGetChaine());
    return sNom.ends_with(sCombo) && (sNom.size() == sCombo.size() || sNom[sNom.size() - sCombo.size() - 1] == u'.');
}

void CComboPolice::OnRemplitTable()
{
    EcritPropChamp(COL_EXEMPLE, PROP_TAILLEPOLICE, m_nHauteurExemple);
    const bool bExemple = !m_sExemple.bEstVideOuBlanc();
    const int nHauteur = nAppelleEntierKSE(8, 62, 0, COL_EXEMPLE, bExemple ? m_sExemple.sGetChaine() : EXEMPLE_USUEL);
    EcritPropChamp(TABLE, PROP_HAUTEURLIGNE, std::max(nLitPropEntierChamp(TABLE, PROP_HAUTEURLIGNE), nHauteur));
    AfficheFiltrePlateformes();
    RemplitTable(u"");
    MiseEnPagePopupPolice();
}

void CComboPolice::OnSelectionTable()
{
    const int nLigne = nLitValeurChamp(TABLE);
    m_clCourante = CTReference<iDescFont>(nLigne > 0 ? pPoliceDeTexte(sLitValeurChampInd(COL_LIEN, nLigne).sGetChaine())
                                                     : nullptr);
    if (nLigne > 0) OnAnnule();
}

// The popup gives the combo a text, which is no row of it: the font is chosen already, and only its row is to be shown.
void CComboPolice::OnSelectionCombo()
{
    if (iDescFont* pclPolice = pPoliceDeTexte(sListeValeurSelectionnee(m_sCombo.sGetChaine()).sGetChaine()))
        m_clCourante = CTReference<iDescFont>(pclPolice);
    else
        AfficheSelection();
}

void CComboPolice::OnAffichagePolice()
{
    if (!sLitValeurChamp(COL_EXEMPLE).bEstVide()) return;
    if (const iDescFont* pclPolice = pPoliceDeTexte(sLitValeurChamp(COL_LIEN).sGetChaine()))
        EcritValeurChamp(COL_EXEMPLE, sCelluleExemple(*pclPolice).sGetChaine());
}

void CComboPolice::OnCaractereFiltre()
{
    constexpr int EVENEMENT_MODIFICATION = 17;
    AfficheChamp(FILTRE);
    std::u16string sFiltre = sLitValeurChamp(FILTRE).sGetChaine();
    sFiltre += static_cast<char16_t>(nLitValeurChamp(u"_EVE_wParam"));
    EcritValeurChamp(FILTRE, sFiltre.c_str());
    nChampDonneFocus(FILTRE);
    EcritPropChamp(FILTRE, PROP_CURSEURTEXTE, static_cast<int>(sFiltre.size()) + 1);
    nExecuteProcedureEx(FILTRE, EVENEMENT_MODIFICATION);
}

// Closes the popup on the current font.
void CComboPolice::OnAnnule()
{
    if (!bChampExiste(POPUP)) return;
    EcritPropChamp(POPUP, PROP_VALEURRENVOYEE, m_clCourante ? sTexteLigneCombo(*m_clCourante).sGetChaine() : u"");
    FermeFenetre(POPUP);
}

void CComboPolice::OnModifFiltre()
{
    RemplitTable(sLitValeurChamp(FILTRE).sGetChaine());
    MiseEnPagePopupPolice();
}

void CComboPolice::OnAffichageRupture()
{
    const int nLigne = nAppelleEntierKSE(1, 392, 0, RUPTURE);
    if (nLigne > 0 && sLitValeurChampInd(LIBELLE_ECRITURE, nLigne).bEstVide())
        EcritValeurChampInd(LIBELLE_ECRITURE, nLigne, sLitValeurChampInd(COL_ECRITURE, nLigne));
}

void CComboPolice::LitFiltrePlateforme()
{
    m_dwFiltre = 0;
    for (const stPLATEFORMEPOLICE& st : PLATEFORMES)
        if (bChampExiste(st.pszFiltre) && nLitValeurChamp(st.pszFiltre) != 0) m_dwFiltre |= st.dwPlateforme;
}

void CComboPolice::OnModifPlateforme()
{
    LitFiltrePlateforme();
    RemplitTable(u"");
    MiseEnPagePopupPolice();
}

void CComboPolice::OnAjoutPolicePerso()
{
    FermeFenetreEnCours();
    if (IProjetHote* pclProjet = pGetProjetCourant()) pclProjet->OuvrePolicesPerso();
}
