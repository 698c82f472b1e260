// What a colour list does with its popup.

#include "dialogs/fields/colour_choices.h"

#include "base/host/host_services.h"
#include "dialogs/fields/gradient_editor.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/tools/colour_chooser.h"

#include <algorithm>

namespace {

constexpr COLORREF BLANC = 0xFFFFFF;
constexpr const char16_t *AJOUTS = u"ZR_CoulAjouts", *DOUBLES = u"ZR_CoulAjoutsDouble", *STANDARD = u"ZR_CoulStd",
                         *SYSTEME = u"ZR_CoulASysteme", *DEGRADES = u"ZR_Degrade", *RUPTURE = u"ZR_CoulPaletteRupture";

// The values that are no colour have a check box each, and a variable of the window holds their index.
constexpr struct stPARTICULIERE
{
    DWORD dwGenre;
    // DisposePopup shows or hides pszGroupe, while MontreChoixPopup ticks pszCoche. The system
    // value has its check box in both places.
    const char16_t *pszCoche, *pszGroupe, *pszVariable;
} s_tabParticulieres[] = {
    {OPTCOULEUR_TRANSPARENT, u"INT_Transparent", u"GR_Transparent", u"gnIndiceTranparent"},
    {OPTCOULEUR_AUTOMATIQUE, u"INT_Automatique", u"GR_Automatique", u"gnIndiceAutomatique"},
    {OPTCOULEUR_COCHESYSTEME, u"INT_CocheSysteme", u"INT_CocheSysteme", u"gnIndiceCocheSysteme"},
    {OPTCOULEUR_NONDEFINI, u"INT_NonDefini", u"GR_NonDefini", u"gnIndiceNonDefini"},
};

// In the order of their panes.
constexpr struct stGROUPEPALETTE
{
    DWORD dwGroupe;
    const char16_t* pszZone;
} s_tabGroupes[] = {{GROUPEPALETTE_TEXTE, u"ZR_CoulPaletteTexte"},
                    {GROUPEPALETTE_FOND, u"ZR_CoulPaletteFond"},
                    {GROUPEPALETTE_CADRE, u"ZR_CoulPaletteCadre"},
                    {GROUPEPALETTE_SERIE, u"ZR_CoulPaletteSerie"}};

const stPARTICULIERE* pstParticuliere(DWORD dwGenre)
{
    const auto it = std::ranges::find(s_tabParticulieres, dwGenre, &stPARTICULIERE::dwGenre);
    return it == std::end(s_tabParticulieres) ? nullptr : it;
}

int nVoletDuGroupe(DWORD dwGroupe) // 0 for none
{
    const auto it = std::ranges::find(s_tabGroupes, dwGroupe, &stGROUPEPALETTE::dwGroupe);
    // Panes are numbered from 1 in the order of the table, so GROUPEPALETTE_FOND, the second,
    // gives 2.
    return it == std::end(s_tabGroupes) ? 0 : static_cast<int>(it - s_tabGroupes) + 1;
}

int nVoletDesOptions(DWORD dwOptions)
{
    // A group counts when all its bits are set, and the first that fits wins. The text group needs
    // no test, as its pane, 1, is the fallback.
    for (const DWORD dwGroupe : {GROUPEPALETTE_CADRE, GROUPEPALETTE_FOND, GROUPEPALETTE_SERIE})
        if ((dwOptions & dwGroupe) == dwGroupe) return nVoletDuGroupe(dwGroupe);
    return 1;
}

// The looper that shows an entry; null for none.
const char16_t* pszZoneDe(const stDOUBLECOULEUREx& st)
{
    switch (st.dwGenre) {
    case OPTCOULEUR_STANDARD:
        return STANDARD;
    case OPTCOULEUR_SYSTEME:
        return SYSTEME;
    case OPTCOULEUR_DOUBLE:
        return DOUBLES;
    case OPTCOULEUR_FONDMDI:
    case OPTCOULEUR_AJOUTEES:
    case OPTCOULEUR_PROJET:
        // Added colours are split by shape: equal colours go to the simple looper, real pairs to
        // the double one.
        return st.cl1 == st.cl2 ? AJOUTS : DOUBLES;
    default:
        // What remains is a palette group or a special value. The latter has no pane, so it gets
        // null here and is shown by its check box.
        const int nVolet = nVoletDuGroupe(st.dwGenre);
        return nVolet ? s_tabGroupes[nVolet - 1].pszZone : nullptr;
    }
}

int nCouleurDessinable(COLORREF cl)
{
    if (cl == COULEUR_TRANSPARENT || cl == COULEUR_SANS || cl == COULEUR_AUTOMATIQUE || cl == COULEUR_COCHESYSTEME)
        return static_cast<int>(nResoutCouleur(COULEUR_FONDFENETRE) | COULEUR_TRANSPARENT);
    return static_cast<int>(cl == COULEUR_INVALIDE ? cl : nResoutCouleur(cl));
}

void SelectionneDansZone(const char16_t* pszZone, int nLigne)
{
    // A row of 0 or less means that the entry was never put in the popup, so there is nothing to
    // select.
    if (!pszZone || nLigne <= 0) return;
    nZoneRepeteeSelectionne(pszZone, nLigne);
    nChampReprendSaisie(pszZone);
}

} // namespace

COptionCouleurEx* COptionCouleurEx::pGetOptionPopup(HWND hProprietaire)
{
    // The cast gives null both when no combo opened the popup and when the one that did is of
    // another class.
    return dynamic_cast<COptionCouleurEx*>(pGetComboCouleurPopup(hProprietaire));
}

// Fills the popup in a fixed order: rows first, because adding them sets the nLigne that
// MontreChoixPopup selects by, and DisposePopup counts them to decide what to show.
void COptionCouleurEx::InitialisePopup()
{
    // The palette's loopers stand in the order of their roles, so that its colours come in that order.
    std::vector<std::tuple<int, int, int, int>> tabOrdre;
    for (int i = 0; i < std::ssize(m_tabEntrees); ++i) {
        int nCleBase = 0, nNuance = 0, nLigneRole = 0;
        if (m_tabEntrees[i].dwGenre & OPTCOULEUR_PALETTE)
            GetRolePaletteCouleur(m_tabEntrees[i].ullCle, nCleBase, nNuance, nLigneRole);
        // Sorted by role row, base key, shade, then index. Entries outside the palette all have 0,
        // 0, 0 and so keep the order of the list: (0,0,0,7) comes before (0,0,0,9).
        tabOrdre.emplace_back(nLigneRole, nCleBase, nNuance, i);
    }
    std::ranges::sort(tabOrdre);
    for (const auto& st : tabOrdre) AjouteEntreePopup(std::get<3>(st));
    AjouteDegradesPopup();
    // Must follow the palette rows and precede DisposePopup, which shows the palette only if the
    // RUPTURE looper has rows.
    nExecuteProcedure(u"TransfertCouleurPaletteVersPaletteRupture");
    DisposePopup();
    MontreChoixPopup();
}

void COptionCouleurEx::AjouteEntreePopup(int nIndice)
{
    // A reference, since the row number found below is stored in the entry itself.
    stDOUBLECOULEUREx& st = m_tabEntrees[nIndice];
    // A special value gets no row; the popup's variable receives its index instead.
    if (const stPARTICULIERE* pst = pstParticuliere(st.dwGenre))
        return void(EcritValeurChampEntier(pst->pszVariable, nIndice));
    const char16_t* pszZone = pszZoneDe(st);
    if (!pszZone) return;
    if (!(st.dwGenre & OPTCOULEUR_PALETTE)) {
        nExecuteProcedure(u"AjouteCouleurPrédéfini", pszZone, st.sNom, nCouleurDessinable(st.cl1),
                          nCouleurDessinable(st.cl2), nIndice);
        // The row was added at the end, so the count is its number.
        st.nLigne = nZoneRepeteeNombre(pszZone);
        return;
    }
    int nCleBase = 0, nNuance = 1, nLigneRole = 1;
    GetRolePaletteCouleur(st.ullCle, nCleBase, nNuance, nLigneRole);
    // The name is cut before its opening parenthesis.
    nExecuteProcedure(u"AjouteCouleurPalette", pszZone, st.sNom.Milieu(0, st.sNom.nCherche(u"(")),
                      nCouleurDessinable(st.cl1), nIndice, nCleBase, nNuance, nLigneRole);
    // Palette rows take their number from the procedure's result rather than from a count. It is
    // read at once, before another procedure can replace it.
    st.nLigne = nResultatEntierKSE();
}

void COptionCouleurEx::AjouteDegradesPopup()
{
    // Runs along with m_tabDegrades, so the number given to the popup is the one pstDegrade
    // understands: 10000 for the first gradient, 10001 for the next.
    int nIndice = INDICE_DEGRADE;
    for (stCOULDEGRADEDESC& st : m_tabDegrades) {
        nExecuteProcedure(u"AjouteDégradéPredefini", st.sNom, int(st.cl1), int(st.cl2), st.nAngle, int(st.clEtape1),
                          st.nPositionEtape1, int(st.clEtape2), st.nPositionEtape2, nIndice++);
        st.nLigne = nZoneRepeteeNombre(DEGRADES);
    }
}

// The window closes the gaps of what is hidden, and its loopers are as high as their rows need.
void COptionCouleurEx::DisposePopup() const
{
    const bool bAjouts = nZoneRepeteeNombre(AJOUTS) > 0, bDoubles = nZoneRepeteeNombre(DOUBLES) > 0;
    const bool bProjet = bOffre(OPTCOULEUR_PROJET);
    // The project option keeps this group visible even without rows, because its button stands
    // there. OPTCOULEUR_SANSCONTEXTE overrides all of it.
    AfficheMasqueChamp(u"GR_CouleursCtx", !bOffre(OPTCOULEUR_SANSCONTEXTE) && (bAjouts || bDoubles || bProjet));
    AfficheMasqueChamp(AJOUTS, bAjouts);
    AfficheMasqueChamp(DOUBLES, bDoubles);
    AfficheMasqueChamp(u"BTN_PlusProjet", bProjet);
    if (bProjet) EcritValeurChamp(u"LIB_Ctx", sLitValeurChamp(u"LIB_Projet"));

    AfficheMasqueChamp(u"GR_CouleursStd", bOffre(OPTCOULEUR_STANDARD));
    AfficheMasqueChamp(u"GR_CouleursSys", bOffre(OPTCOULEUR_SYSTEME));
    AfficheMasqueChamp(u"LIB_CouleursParticulieres",
                       std::ranges::any_of(s_tabParticulieres, [&](const auto& st) { return bOffre(st.dwGenre); }));
    for (const stPARTICULIERE& st : s_tabParticulieres) AfficheMasqueChamp(st.pszGroupe, bOffre(st.dwGenre));
    EcritPropChampInd(u"INT_Transparent", 1, PROP_LIBELLE, sTexteRessource(m_nIdTransparent));
    EcritPropChampInd(u"INT_Automatique", 1, PROP_LIBELLE, sTexteRessource(m_nIdAutomatique));
    EcritPropChampInd(u"INT_CocheSysteme", 1, PROP_LIBELLE, sTexteRessource(TEXTE_MOTSYSTEME));
    AfficheMasqueChamp(u"GR_Degrades", bOffre(OPTCOULEUR_DEGRADE));

    // The option alone isn't enough: without palette rows the group stays hidden.
    const bool bPalette = bOffre(OPTCOULEUR_PALETTE) && nZoneRepeteeNombre(RUPTURE) > 0;
    AfficheMasqueChamp(u"GR_Palette", bPalette);
    if (bPalette) EcritValeurChamp(u"LIB_Palette", sLitValeurChamp(u"LIB_Gabarit"));
}

void COptionCouleurEx::MontreChoixPopup() const
{
    // The loopers and check boxes hold their selections separately, so all are cleared before the
    // current choice is marked; otherwise two could appear chosen.
    for (const char16_t* pszZone : {AJOUTS, DOUBLES, STANDARD, SYSTEME, DEGRADES, RUPTURE})
        nZoneRepeteeDeselectionne(pszZone);
    for (const stGROUPEPALETTE& st : s_tabGroupes) nZoneRepeteeDeselectionne(st.pszZone);
    for (const stPARTICULIERE& st : s_tabParticulieres) EcritBooleenChampLigne1(st.pszCoche, false);

    const int nIndice = nGetIndiceCourant();
    const stDOUBLECOULEUREx* pst = pstEntree(nIndice);
    const int nVolet = pst ? nVoletDuGroupe(pst->dwGenre) : 0;
    // The pane follows the chosen palette colour, or the options when the choice isn't in the
    // palette.
    EcritValeurChampEntier(u"ONG_Categorie", nVolet ? nVolet : nVoletDesOptions(m_dwOptions));
    if (const stPARTICULIERE* pstCoche = pst ? pstParticuliere(pst->dwGenre) : nullptr) {
        EcritBooleenChampLigne1(pstCoche->pszCoche, true);
        nChampReprendSaisie(pstCoche->pszCoche);
    } else if (pst)
        SelectionneDansZone(pszZoneDe(*pst), pst->nLigne);
    else if (pstDegrade(nIndice))
        SelectionneDansZone(DEGRADES, pstDegrade(nIndice)->nLigne);
}

// Closes the popup and makes the index the combo's choice. An index that designates nothing still
// closes it, but leaves the combo's selection as it was.
void COptionCouleurEx::FermePopup(int nIndice)
{
    if (nIndice == -1) nIndice = nLitValeurChamp(u"gnIndiceElementSelectionne");
    if (const stDOUBLECOULEUREx* pst = pstEntree(nIndice); pst && (pst->dwGenre & OPTCOULEUR_PALETTE))
        nIndice = nAjouteDoubleCouleur(pst->cl1, pst->cl2);
    // Written while the popup is still the current window; the selection in the combo comes after
    // it has closed.
    if (pstEntree(nIndice) || pstDegrade(nIndice)) EcritPropChamp(MAFENETRE, PROP_VALEURRENVOYEE, sTexteLigne(nIndice));
    FermeFenetreEnCours();
    SelectionneIndice(nIndice);
}

int COptionCouleurEx::nPlusDeCouleurs()
{
    const int nCourant = nGetIndiceCourant();
    // No choice at all is accepted, and the chooser then starts from the default. An index that
    // designates neither an entry nor a gradient stops here.
    if (nCourant != -1 && !bSelectionValide()) return -1;
    COLORREF cl = nCouleurOuBlanc(nResoutCouleurDefaut(nGetCouleur(nCourant), BLANC));
    // The chooser works on the lent colours themselves, so a copy is needed to see whether the
    // user changed them. If so, the list is marked for propagation even when the colour was
    // already offered.
    const std::vector<COLORREF> tabAvant(m_tabCouleursPerso.begin(), m_tabCouleursPerso.end());
    if (!bChoisitCouleurHote(pHandleFenetreEnCours(), cl, m_tabCouleursPerso)) return -1;
    const int nIndice = nAjouteDoubleCouleur(cl, cl);
    m_bCouleursAjoutees |= !std::ranges::equal(tabAvant, m_tabCouleursPerso);
    FermePopup(nIndice);
    return nIndice;
}

int COptionCouleurEx::nPlusDeDegrades()
{
    stVALEURDEGRADEE stDegrade;
    // The call fills in the chosen gradient, and its result says whether there was one; if not,
    // bPresent is false when the editor opens.
    stDegrade.bPresent = bGetDegradeSelectionne(stDegrade);
    CFFondDegrade clEditeur(this, stDegrade, pHandleFenetreEnCours());
    if (clEditeur.nOuvreModal() != DIALOGUE_VALIDE) return -1;
    // A gradient equal to one already offered gives the existing index instead of a second row.
    const int nIndice = nAjouteDegrade(clEditeur.stGetDegrade());
    FermePopup(nIndice);
    return nIndice;
}

void COptionCouleurEx::RemplitDegradesPopup(const stVALEURDEGRADEE& stChoisi)
{
    AjouteDegradesPopup();
    if (m_tabDegrades.empty()) return;
    const auto it = std::ranges::find_if(
        m_tabDegrades, [&](const auto& st) { return stChoisi.bPresent && bDegradeDescEgalValeur(st, stChoisi); });
    // The row numbers were set by AjouteDegradesPopup just above. With no gradient given, or none
    // equal to it, the first row is selected.
    nZoneRepeteeSelectionne(DEGRADES, it == m_tabDegrades.end() ? 1 : it->nLigne);
}

bool bTraiteActionPopupCouleur(HWND hProprietaire, const char16_t* pszAction)
{
    static constexpr struct
    {
        const char16_t* pszAction;
        void (*pfn)(COptionCouleurEx&);
    } s_tab[] = {{u"PopCoulInitDialog", [](COptionCouleurEx& cl) { cl.InitialisePopup(); }},
                 {u"PopCoulFerme", [](COptionCouleurEx& cl) { cl.FermePopup(-1); }},
                 {u"PopCoulPlusCouleur", [](COptionCouleurEx& cl) { cl.nPlusDeCouleurs(); }},
                 {u"PopCoulPlusDegrade", [](COptionCouleurEx& cl) { cl.nPlusDeDegrades(); }}};
    for (const auto& st : s_tab) {
        if (_wcsicmp(st.pszAction, pszAction) != 0) continue;
        // The action counts as handled even if no list is found for the popup, so it isn't passed
        // on. Names are compared without regard to case.
        if (COptionCouleurEx* pclOption = COptionCouleurEx::pGetOptionPopup(hProprietaire)) st.pfn(*pclOption);
        return true;
    }
    return false;
}

bool bChoisitCouleurHote(HWND hParent, COLORREF& cl, std::span<COLORREF> tabCouleursPerso)
{
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR);
    // Without the host's service the answer is the same as when the user gives up, and cl is
    // untouched.
    if (!pclSelecteur) return false;
    // The span is a view on the caller's colours, not a copy, so they must outlive the choice. It
    // has to be handed over before the chooser opens.
    pclSelecteur->FixeCouleursPerso(tabCouleursPerso);
    return pclSelecteur->bChoisit(hParent, cl);
}
