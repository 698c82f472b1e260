/*
 * Fills a combo with the kinds of frame, keeps a settings button in step with the chosen kind, and
 * carries the settings between the owner's callbacks and a popup or the nine-zone picture dialog.
 * The rows come from a constant table that the owner's filter can thin out first. Pressing the
 * button stores the type and the fact that the button opened the popup, and the popup's later
 * actions depend on both. The values travel in one record, which the owner fills, the controls
 * show, and the owner gets back after a change.
 */
#include "dialogs/frames/frame_style_combo.h"

#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/live/interface/style_places.h"

namespace {

constexpr const char16_t *COMBO = u"CBX_Cadre", *BOUTON = u"Btn_Cadre";
constexpr DWORD USUEL = 1, SELECTION = 2;

// Picture and type are separate numbers, and the type is what the combo stores: {4, 6, ...} shows
// picture 4 and gives type 6, while picture 26 serves types 28 and 29. A row with options 0 is
// dropped by GardeTypesUsuels but kept by RetireTypesSelection.
constexpr CFDCComboCadre::STTypeCadreStyle s_tabTypes[] = {
    {1, 1, 3094, USUEL},    {2, 2, 3095, USUEL},        {13, 13, 4966, USUEL},  {3, 3, 3096, USUEL},
    {4, 6, 3097, USUEL},    {14, 14, 5594, USUEL},      {5, 4, 3098, USUEL},    {6, 5, 3099, USUEL},
    {7, 8, 3100, USUEL},    {8, 10, 3101, USUEL},       {9, 7, 3102, USUEL},    {10, 9, 3103, USUEL},
    {11, 12, 3104, USUEL},  {12, 11, 3105, USUEL},      {15, 15, 6332, USUEL},  {24, 25, 15250, USUEL},
    {16, 17, 11292, 0},     {17, 21, 11808, SELECTION}, {19, 18, 11294, 0},     {20, 19, 11810, SELECTION},
    {25, 23, 12207, USUEL}, {22, 27, 17878, USUEL},     {26, 28, 21584, 0},     {26, 29, 23323, USUEL},
    {23, 24, 13926, USUEL}, {27, 30, 24845, USUEL},     {28, 31, 40933, USUEL},
};

// The code of the dialog windows knows by this list which frames have had their day.
void RemplitCadresObsoletes()
{
    constexpr const char16_t* LISTE = u"gTab_GlienCadreObsolete_KXFEN";
    // The list outlives this call, so it is filled only while it is empty; a second combo would
    // otherwise add each type again.
    if (nExecuteProcedure(u"nTableauOccurence_Chaine", LISTE) != 0 || nResultatEntierKSE() > 0) return;
    const auto fAjoute = [&](int nType) {
        nExecuteProcedure(u"TableauAjoute_Chaine", LISTE, sChaineFormatee(u"\x1bK%d\x1bK", nType));
    };
    // Of the types in the table above, 1, 2, 24, 25, 27, 30 and 31 stay out of the list.
    for (int nType = 3; nType <= 23; ++nType) fAjoute(nType);
    for (const int nType : {26, 28, 29}) fAjoute(nType);
}

} // namespace

CFDCComboCadre::tTYPES CFDCComboCadre::tabGetTypes() { return {std::begin(s_tabTypes), std::end(s_tabTypes)}; }

void CFDCComboCadre::GardeTypesUsuels(tTYPES& tab)
{
    std::erase_if(tab, [](const STTypeCadreStyle& st) { return !(st.dwOptions & USUEL); });
}

void CFDCComboCadre::RetireTypesSelection(tTYPES& tab)
{
    std::erase_if(tab, [](const STTypeCadreStyle& st) { return st.dwOptions & SELECTION; });
}

// The popups that the button opens send their actions here too.
CKXDialChamp::tACTIONS CFDCComboCadre::pGetTableActions()
{
    constexpr auto SI = &CKXDialChamp::bConcerneElement;
    // Built once, at the first call, and shared by all instances, so it can hold nothing that
    // depends on one object.
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnSelCadre", &CFDCComboCadre::OnSelCadre, SI},
                                {u"OnBtnComboCadreStyle", &CFDCComboCadre::OnBouton, SI},
                                {u"SCA_InitPopup", &CFDCComboCadre::OnInitPopup, SI},
                                {u"SCA_InitPopupImage", &CFDCComboCadre::OnInitPopup, SI},
                                {u"SCA_UpdatePopup", &CFDCComboCadre::OnUpdatePopup, SI},
                                {u"SCA_UpdatePopupImage", &CFDCComboCadre::OnUpdatePopup, SI},
                                {u"SCA_FermeturePopupImage", &CFDCComboCadre::OnFermeturePopup, SI},
                                {u"DECOR9STYLE", &CFDCComboCadre::OnDecor, SI}});
    return s_cl;
}

void CFDCComboCadre::RemplitCombo()
{
    RemplitCadresObsoletes();
    tTYPES tabTypes = tabGetTypes();
    // The filter gets a copy of the table by reference, so what it removes is missing from this
    // combo and from no other.
    m_clFiltreListe.Appelle(tabTypes);
    const CGardeContexteChamp clGarde(*this);
    nListeVide(COMBO);
    for (const STTypeCadreStyle& st : tabTypes)
        AjouteElementListeResImageValeur(COMBO, st.nIdNom, IMAGES_CADRES, st.nImage, st.nType);
}

int CFDCComboCadre::nGetTypeCadre()
{
    const CGardeContexteChamp clGarde(*this);
    // _wtoi gives 0 for text that does not start with a number, and no row of the table has type
    // 0.
    return _wtoi(sListeValeurSelectionnee(COMBO));
}

void CFDCComboCadre::SelectionneType(int nType)
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nListeCherche(COMBO, nType);
    // A type that the filter removed is not found; the combo then shows no choice instead of
    // keeping the former one.
    nLigne > 0 ? nListeSelectionne(COMBO, nLigne) : nListeDeselectionne(COMBO);
    MajBouton();
}

void CFDCComboCadre::MajBouton()
{
    const int nType = nGetTypeCadre(), nVisible = m_clBoutonVisible.Appelle(this, -1);
    // The owner's answer comes first: 0 hides the button and other values show it, except -1,
    // which lets the type decide.
    const bool bReglages =
        bCadreArrondi(nType) || nType == TYPECADRE_IMAGE || nType == TYPECADRE_PERSO || nType == TYPECADRE_ROND;
    AfficheMasqueChamp(BOUTON, nVisible == -1 ? bReglages : nVisible != 0);
}

void CFDCComboCadre::OnSelCadre()
{
    MajBouton();
    nAppelleCallBacks(m_tabSurSelection, this);
}

void CFDCComboCadre::OnBouton()
{
    constexpr int SOUS_LE_CHAMP = 9;
    // Both members are set before the owner is called, because a popup that the owner opens itself
    // sends its actions here and they read them. Round and custom frames show the button too, but
    // no popup is opened for them here, so their settings are up to the owner.
    m_nType = nGetTypeCadre();
    m_bOuvertParBouton = true;
    if (m_clSurBouton.Appelle(this, 0) || !(bCadreArrondi(m_nType) || m_nType == TYPECADRE_IMAGE)) return;
    nOuvrePopupRelatifKSE(m_nType == TYPECADRE_IMAGE ? u"PopupCadreMode9Image" : u"PopupCadreArrondi", SOUS_LE_CHAMP,
                          BOUTON);
}

void CFDCComboCadre::OnInitPopup()
{
    STValeurBtnCadre st = stValeur(true);
    if (!m_clRemplitPopup.Appelle(st, 1)) return;
    if (bCadreArrondi(m_nType)) {
        EcritValeurChampReel(u"LARGEURARRONDI", st.dArrondiLargeur);
        EcritValeurChampReel(u"HAUTEURARRONDI", st.dArrondiHauteur);
    } else if (m_nType == TYPECADRE_IMAGE) {
        EcritValeurChamp(u"IMAGECADRE", st.sImage);
        EcritValeurChampEntier(u"IMAGECADRE_ETAT", st.nNbEtats);
        EcritValeurChampEntier(u"DEBORDEMENT", st.nDebordement);
        AfficheMasqueChamp(u"GR_DEBORDEMENT", st.bDebordementVisible);
    }
    // The owner may have cleared the flag while it filled the record; keeping its answer is what
    // makes OnUpdatePopup ignore the changes.
    m_bOuvertParBouton = st.bOuvertParBouton;
}

void CFDCComboCadre::OnUpdatePopup()
{
    if (!m_bOuvertParBouton) return;
    // The record is built anew, so only the fields of the current type are read from the popup.
    // The others hold their defaults, such as -2 for the roundings.
    STValeurBtnCadre st = stValeur(false);
    if (bCadreArrondi(m_nType)) {
        st.dArrondiLargeur = pLitValeurChampReel(u"LARGEURARRONDI");
        st.dArrondiHauteur = pLitValeurChampReel(u"HAUTEURARRONDI");
    } else if (m_nType == TYPECADRE_IMAGE) {
        st.sImage = sLitValeurChamp(u"IMAGECADRE");
        st.nNbEtats = nLitValeurChamp(u"IMAGECADRE_ETAT");
        st.nDebordement = nLitValeurChamp(u"DEBORDEMENT");
    }
    m_clValeursPopup.Appelle(st);
}

// The decor starts from the owner's picture and settings.
void CFDCComboCadre::OnDecor()
{
    STValeurBtnCadre st = stValeur(true);
    if (!m_clRemplitPopup.Appelle(st, 1)) return;
    CFDecor9Image clDecor(st.sImage, st.rcChamp, st.stDecor, {.nMode = 0, .nColonnes = st.nNbEtats},
                          pHandleFenetreEnCours());
    // Leaving the dialog in another way changes nothing for the owner, who is called a second time
    // only with a validated decor.
    if (clDecor.nOuvreModal() != DIALOGUE_VALIDE) return;
    st.stDecor = clDecor.stGetDecor();
    st.bAvecDecor = true;
    st.bVersPopup = false;
    m_clValeursPopup.Appelle(st);
}
