/*
 * Runs the popups that choose the images of a style tab, exchanging their controls with a text of
 * several lines kept in the PROP_NOTE property of the popup's button. Opening starts with Ouvre,
 * which builds a container with one input for each image, and then spreads the note over the
 * controls. Two controllers write the note back at each update, the two others on closing unless
 * cancelled. After a write, Applique has the current style element reread its state and refreshes
 * the preview. The container lives from Ouvre to Ferme, and m_pclGardee points to its first input.
 */
#include "dialogs/pictures/image_popups.h"

#include "base/files/paths.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/pane_pictures.h"

#include <algorithm>

namespace {
constexpr int NB_ETATS_MAX = 5;
constexpr unsigned GENRE_ICONE = 1, GENRE_CADRE = 12, GENRE_ONGLET = 22; // of images, in the catalogue
constexpr const char16_t *BOUTON = u"MonChampPopup", *IMAGEPLUS = u"IMAGEPLUS", *IMAGEMOINS = u"IMAGEMOINS";
constexpr auto CONCERNE = &CKXDialChamp::bConcerneContexte;

CXYString sLigne(CXYString sTexte, int nLigne)
{
    CXYString s;
    sTexte.Remplace(u"\r\n", u"\n");
    sTexte.bChamp(nLigne, u"\n", s);
    return s;
}

// _wtoi gives 0 for text that isn't a number, and the limits then apply: "abc" gives 1, "3" gives
// 3 and "9" gives 5.
int nNbEtatsDe(const CXYString& sNombre) { return std::clamp(_wtoi(sNombre), 1, NB_ETATS_MAX); }

// The control with the states is found by name: "IMAGEPLUS" gives "IMAGEPLUS_ETAT".
CXYString sChampEtats(const char16_t* pszChamp) { return sChaineFormatee(u"%s_ETAT", pszChamp); }

void EcritImage(const char16_t* pszChamp, const stIMAGEETATS& st)
{
    EcritValeurChamp(pszChamp, st.sImage);
    EcritValeurChampEntier(sChampEtats(pszChamp), st.nNbEtats);
}

// The number is taken as the control holds it; the limits of 1 to 5 apply when the text is parsed
// again.
stIMAGEETATS stLitImage(const char16_t* pszChamp)
{
    return {sLitValeurChamp(pszChamp), nLitValeurChamp(sChampEtats(pszChamp))};
}

bool bAnnulation() { return nLitValeurChamp(u"gbAnnulation") != 0; }
} // namespace

// ---- Values ---------------------------------------------------------------------------------------------------------

stIMAGEETATS stIMAGEETATS::stDepuisTexte(const CXYString& sTexte)
{
    return {sLigne(sTexte, 0), nNbEtatsDe(sLigne(sTexte, 1))};
}

CXYString stIMAGEETATS::sTexte() const { return sChaineFormatee(u"%s\r\n%d", sImage, nNbEtats); }

bool stIMAGEETATS::operator==(const stIMAGEETATS& st) const
{
    // Paths are compared as paths, so two equal values may still have different texts.
    return nNbEtats == st.nNbEtats && bMemeChemin(sImage, st.sImage);
}

stIMAGEPLUSMOINS stIMAGEPLUSMOINS::stDepuisTexte(const CXYString& sTexte)
{
    return {sLigne(sTexte, 0), sLigne(sTexte, 1), nNbEtatsDe(sLigne(sTexte, 2))};
}

CXYString stIMAGEPLUSMOINS::sTexte() const { return sChaineFormatee(u"%s\r\n%s\r\n%d", sPlus, sMoins, nNbEtats); }

bool stIMAGEPLUSMOINS::operator==(const stIMAGEPLUSMOINS& st) const
{
    return nNbEtats == st.nNbEtats && bMemeChemin(sPlus, st.sPlus) && bMemeChemin(sMoins, st.sMoins);
}

// ---- The inputs of an open popup ------------------------------------------------------------------------------------

CFDCParentPopupConteneurSaisieImageEd::CFDCParentPopupConteneurSaisieImageEd(IKXDialChamp* pclParent)
    : CKXDialChamp(sNomFenetreEnCours(), pclParent)
{
    // Takes the window that is current at this moment, so the container has to be made while the
    // popup's window is.
    FixeFenetre(pHandleFenetreEnCours(), pAppelHoteGetContexteElement());
}

CFDCSaisieImageEd&
CFDCParentPopupConteneurSaisieImageEd::AjouteSaisieImage(const char16_t* pszChamp,
                                                         const CTReference<CSaisieImageFDCOptionBase>& pclOptions)
{
    // Each input is allocated on its own, so the returned reference, and the pointer that Ouvre
    // keeps from it, survive later additions.
    return *m_tabSaisies.emplace_back(
        std::make_unique<CFDCSaisieImageEd>(pCreeObjetChampHote(pszChamp, *this, pclOptions)));
}

void CFDCParentPopupConteneurSaisieImageEd::Initialise()
{
    FixeInitialise(false, false);
    InitChamps();
    ApresInitChamps();
}

// ---- What the controllers share -------------------------------------------------------------------------------------

void CFDCPopupImage::Ouvre(std::initializer_list<stSAISIE> tabSaisies)
{
    // A popup opened again first drops its former inputs. This also empties m_pclGardee, without
    // which the loop would keep the old pointer.
    Ferme();
    m_pclConteneur = std::make_unique<CFDCParentPopupConteneurSaisieImageEd>(this);
    for (const stSAISIE& st : tabSaisies) {
        const auto pclOptions = m_clOnglet.pCreeSaisieImage();
        pclOptions->RemplaceParValeurUnique(st.nGenre);
        pclOptions->m_szTaille = {st.nTaille, st.nTaille};
        if (st.bChampEtats) pclOptions->FixeNbEtatsChamp(sChampEtats(st.pszChamp), NB_ETATS_MAX);
        // FixeNbEtats reinitialises the record, so an entry that asks for both a control and a
        // fixed number ends up fixed.
        if (st.nEtatsFixes) pclOptions->FixeNbEtats(st.nEtatsFixes);
        pclOptions->AjouteChangeChemin(this, &CFDCPopupImage::OnChangeChemin);
        IFDCSaisieImage* pclSaisie = m_pclConteneur->AjouteSaisieImage(st.pszChamp, pclOptions).pclGet();
        // Only the first entry is kept, so the order of the list decides whose label
        // FixeLibelleGarde changes.
        if (!m_pclGardee) m_pclGardee = pclSaisie;
    }
    // Runs once all inputs are in place; the callers fill the controls after Ouvre returns.
    m_pclConteneur->Initialise();
}

void CFDCPopupImage::Ferme()
{
    // Cleared first, since it points to an input that the container owns and destroys.
    m_pclGardee = nullptr;
    m_pclConteneur.reset();
}

void CFDCPopupImage::OnChangeChemin(const ISaisieImageFDCOption::STUserChangeChemin*)
{
    // The guard lasts until the end of the method, so it covers what MetAJour reads and writes by
    // control name.
    const CGardeContexteChamp clGarde(*m_pclConteneur);
    MetAJour();
}

void CFDCPopupImage::Applique()
{
    // Works in the root's context. Under OnChangeChemin this guard lies inside the container's and
    // ends before it.
    const CGardeContexteChamp clGarde(*pGetRacine());
    CStyleElement* pclPartie = m_clOnglet.pGetStyleElementCourant();
    const stOBJETSAPERCU* pstApercu = m_clOnglet.pGetObjetsApercu();
    // Reread before it is written to the preview object, otherwise the preview would get the state
    // from before the new note. Without a style element or preview object these steps are skipped,
    // but the refresh still runs.
    if (pclPartie) pclPartie->bRelitEtat();
    if (pclPartie && pstApercu && pstApercu->pclObjet) pclPartie->EcritEtatSource(*pstApercu->pclObjet);
    m_clOnglet.RafraichitApercu();
}

void CFDCPopupImage::LitNote(std::span<const char16_t* const> tabChamps)
{
    // Control i gets line i, so the order of the array is the stored format: moving a name would
    // shift the values of existing notes.
    const CXYString sNote = sLitPropChaineChamp(BOUTON, PROP_NOTE);
    for (int i = 0; const char16_t* pszChamp : tabChamps) EcritValeurChamp(pszChamp, sLigne(sNote, i++));
}

void CFDCPopupImage::EcritNote(std::span<const char16_t* const> tabChamps)
{
    // The first value goes in alone to avoid a leading line break, so at least one name is needed.
    // Values a, b and c give "a\r\nb\r\nc".
    CXYString sNote = sLitValeurChamp(tabChamps.front());
    for (const char16_t* pszChamp : tabChamps.subspan(1))
        sNote += sChaineFormatee(u"\r\n%s", sLitValeurChamp(pszChamp));
    EcritPropChamp(BOUTON, PROP_NOTE, sNote);
    Applique();
}

void CFDCPopupImage::FixeLibelleGarde(const char16_t* pszModele)
{
    if (m_pclGardee) m_pclGardee->FixeLibelle(sLitValeurChamp(pszModele));
}

// ---- Buttons that add and close tabs --------------------------------------------------------------------------------

namespace {
constexpr const char16_t *NOUVEAU = u"IMAGEBTNNOUVEAU", *FERMER = u"IMAGEBTNFERMER", *CADRE = u"IMAGECADREBTNNOUVEAU",
                         *FONDCADRE = u"INT_IMAGEFONDCADRE";
}

CKXDialChamp::tACTIONS CFDCPopupImageBtnOngletDynamique::pGetTableActions()
{
    using C = CFDCPopupImageBtnOngletDynamique;
    static const CActions s_cl(CFDCPopupImage::pGetTableActions(),
                               {
                                   {u"SCA_InitPopupImageBtnOngletDyn", &C::OnInitPopup, CONCERNE},
                                   {u"SCA_UpdatePopupImageBtnOngletDyn", &C::MetAJour, CONCERNE},
                                   {u"SCA_FermePopupImageBtnOngletDyn", &C::Ferme, CONCERNE},
                                   {u"SCA_OnUseImageFondCadre", &C::OnUseImageFondCadre, CONCERNE},
                               });
    return s_cl;
}

namespace {
// Lines of the note: 0 and 1 for the new button's image and states, 2 and 3 for the closing one, 4
// and 5 for the frame.
constexpr const char16_t* s_tabChampsBoutons[] = {NOUVEAU, u"IMAGEBTNNOUVEAU_ETAT",     FERMER, u"IMAGEBTNFERMER_ETAT",
                                                  CADRE,   u"IMAGECADREBTNNOUVEAU_ETAT"};
}

// A frame without a picture of its own has that of the tab that isn't chosen.
void CFDCPopupImageBtnOngletDynamique::OnInitPopup()
{
    // The frame opens first, though it is last in the note, because AfficheOptionCadre changes the
    // label of the first input.
    Ouvre({{CADRE, GENRE_CADRE, 24, true}, {NOUVEAU, GENRE_ICONE, 16, true}, {FERMER, GENRE_ICONE, 16, true}});
    LitNote(s_tabChampsBoutons);
    // Read before the control is cleared. An empty path turns the option off; IMAGE_VOLETINACTIF
    // turns it on and shows an empty field; another path turns it on and stays visible.
    const CXYString sCadre = sLitValeurChamp(CADRE);
    EcritValeurChampEntier(FONDCADRE, !sCadre.bEstVide());
    if (sCadre == IMAGE_VOLETINACTIF) EcritValeurChamp(CADRE, u"");
    AfficheOptionCadre();
}

void CFDCPopupImageBtnOngletDynamique::AfficheOptionCadre()
{
    const bool bFondCadre = nLitValeurChamp(FONDCADRE) != 0;
    FixeLibelleGarde(bFondCadre ? u"LIB_UseImageInactif" : u"LIB_UseNoImage");
    ActiveDesactiveChamp(u"GR_IMAGEFONDCADRE", bFondCadre);
}

void CFDCPopupImageBtnOngletDynamique::OnUseImageFondCadre()
{
    AfficheOptionCadre();
    MetAJour();
}

void CFDCPopupImageBtnOngletDynamique::MetAJour()
{
    // The control holds the value to store only while EcritNote reads it, and then gets this text
    // back. With the option off, an empty path is stored but the user's choice stays in the field;
    // with it on, an empty field is stored as IMAGE_VOLETINACTIF.
    const CXYString sCadre = sLitValeurChamp(CADRE);
    if (nLitValeurChamp(FONDCADRE) == 0)
        EcritValeurChamp(CADRE, u"");
    else if (sCadre.bEstVide())
        EcritValeurChamp(CADRE, IMAGE_VOLETINACTIF);
    EcritNote(s_tabChampsBoutons);
    EcritValeurChamp(CADRE, sCadre);
}

// ---- Tabs -----------------------------------------------------------------------------------------------------------

namespace {
// The eight lines of the note, in order. OnInitPopup makes inputs for the first six, entries 0 to
// 5; the last two are plain values.
constexpr const char16_t* s_tabChampsVolet[] = {
    u"SAI_ImageOngletHaut",     u"SAI_ImageOngletBas",     u"SAI_ImageOngletGauche", u"SAI_ImageOngletDroite",
    u"SAI_ImageOngletHaut3Btn", u"SAI_ImageOngletBas3Btn", u"Int_Image3Image",       u"NbEtapeAnimation"};
} // namespace

CKXDialChamp::tACTIONS CFDCPopupImageOnglet::pGetTableActions()
{
    using C = CFDCPopupImageOnglet;
    static const CActions s_cl(CFDCPopupImage::pGetTableActions(),
                               {
                                   {u"SCA_InitPopupImageOnglet", &C::OnInitPopup, CONCERNE},
                                   {u"SCA_UpdatePopupImageOnglet", &C::MetAJour, CONCERNE},
                                   {u"SCA_FermeturePopupImageOnglet", &C::Ferme, CONCERNE},
                               });
    return s_cl;
}

void CFDCPopupImageOnglet::OnInitPopup()
{
    const auto stSaisie = [](int n) { return stSAISIE{s_tabChampsVolet[n], GENRE_ONGLET}; };
    Ouvre({stSaisie(0), stSaisie(1), stSaisie(2), stSaisie(3), stSaisie(4), stSaisie(5)});
    const CEBase* pclElement = m_clOnglet.pGetElement();
    // Without an element the platform isn't known and the group stays as it is.
    if (pclElement && pclElement->bPlateformeMobile()) MasqueChamp(u"GR_FF_ATTNBETAPEANIMATION");
    LitNote(s_tabChampsVolet);
}

// Saves at each change of a path and each update action, without looking at gbAnnulation.
void CFDCPopupImageOnglet::MetAJour() { EcritNote(s_tabChampsVolet); }

// ---- Plus and minus -------------------------------------------------------------------------------------------------

namespace {
constexpr const char16_t *AVEC_MOINS = u"INTBTNPLUSMOINS", *ETATS_PLUSMOINS = u"IMAGECADRE_ETAT";
}

CKXDialChamp::tACTIONS CFDCPopupImagePlusMoinsOnglet::pGetTableActions()
{
    using C = CFDCPopupImagePlusMoinsOnglet;
    static const CActions s_cl(CFDCPopupImage::pGetTableActions(),
                               {
                                   {u"SCA_InitPopupSpin", &C::OnInitPopup, CONCERNE},
                                   {u"SCA_FermeturePopupSpin", &C::OnFermeturePopup, CONCERNE},
                                   {u"OnIntImgBtnMoins", &C::OnIntImgBtnMoins, CONCERNE},
                               });
    return s_cl;
}

void CFDCPopupImagePlusMoinsOnglet::OnInitPopup()
{
    constexpr int NB_ETATS = 4;
    // IMAGEPLUS comes first so that its label is the one to change. Both inputs are told 4 states,
    // while the number in the note has its own control, ETATS_PLUSMOINS.
    Ouvre({{.pszChamp = IMAGEPLUS, .nGenre = GENRE_CADRE, .nEtatsFixes = NB_ETATS},
           {.pszChamp = IMAGEMOINS, .nGenre = GENRE_CADRE, .nEtatsFixes = NB_ETATS}});
    const auto st = stIMAGEPLUSMOINS::stDepuisTexte(sLitPropChaineChamp(BOUTON, PROP_NOTE));
    EcritValeurChamp(IMAGEPLUS, st.sPlus);
    EcritValeurChamp(IMAGEMOINS, st.sMoins);
    EcritValeurChampEntier(ETATS_PLUSMOINS, st.nNbEtats);
    // The note has no flag for the minus image: a path on its line turns the option on. This must
    // be written before OnIntImgBtnMoins, which reads it.
    EcritValeurChampEntier(AVEC_MOINS, !st.sMoins.bEstVide());
    OnIntImgBtnMoins();
}

void CFDCPopupImagePlusMoinsOnglet::OnIntImgBtnMoins()
{
    const bool bMoins = nLitValeurChamp(AVEC_MOINS) != 0;
    ActiveDesactiveChamp(IMAGEMOINS, bMoins);
    FixeLibelleGarde(bMoins ? u"LIB_TEXTEBOUTONPLUS" : u"LIB_TEXTECADRE");
}

void CFDCPopupImagePlusMoinsOnglet::OnFermeturePopup()
{
    // With the option off the minus path is stored empty, even if its disabled control still holds
    // one, so the option reads as off at the next opening.
    const stIMAGEPLUSMOINS st{sLitValeurChamp(IMAGEPLUS),
                              nLitValeurChamp(AVEC_MOINS) ? sLitValeurChamp(IMAGEMOINS) : CXYString(),
                              nLitValeurChamp(ETATS_PLUSMOINS)};
    if (!bAnnulation()) {
        EcritPropChamp(BOUTON, PROP_NOTE, st.sTexte());
        Applique();
    }
    // Reached after a cancel too, so the inputs are released in both cases.
    Ferme();
}

// ---- One picture with its states ------------------------------------------------------------------------------------

CKXDialChamp::tACTIONS CFDCPopupImageNbEtatSelonNote::pGetTableActions()
{
    using C = CFDCPopupImageNbEtatSelonNote;
    static const CActions s_cl(CFDCPopupImage::pGetTableActions(),
                               {
                                   {u"SCA_InitPopupImage", &C::OnInitPopup, CONCERNE},
                                   {u"SCA_UpdatePopupImage", &C::MetAJour, CONCERNE},
                                   {u"SCA_FermeturePopupImage", &C::OnFermeturePopup, CONCERNE},
                               });
    return s_cl;
}

void CFDCPopupImageNbEtatSelonNote::OnInitPopup()
{
    Ouvre({{IMAGEPLUS, GENRE_ICONE, 12}});
    // Fills the path and IMAGEPLUS_ETAT together. A note "a.png\r\n7" shows 5 states, as parsing
    // limits the number.
    EcritImage(IMAGEPLUS, stIMAGEETATS::stDepuisTexte(sLitPropChaineChamp(BOUTON, PROP_NOTE)));
}

void CFDCPopupImageNbEtatSelonNote::OnFermeturePopup()
{
    // A cancel skips this write and the refresh, but not the closing.
    if (!bAnnulation()) {
        // Written before Applique, which makes the style element reread its state.
        EcritPropChamp(BOUTON, PROP_NOTE, stLitImage(IMAGEPLUS).sTexte());
        Applique();
    }
    Ferme();
}
