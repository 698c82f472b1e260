// The window's tab: size and place, colours, pictures, animations and template.

#include "base/drawing/gradient_records.h"
#include "base/values/values_in_buffers.h"
#include "description/tabs/window/window_preview.h"
#include "description/tabs/window/window_tab.h"
#include "dialogs/animation/window_animation_dialog.h"
#include "dialogs/arrange/margins_dialog.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "features/templates/project_template.h"
#include "module/services/text_ids.h"
#include "objects/platforms/imposed_templates.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"

namespace {

// Fills the looks part of the window's tab from the window's properties and takes the user's
// choices back to them. RemplitLook shows colours, gradient, cursor, picture options and grip, and
// remembers in m_tabMontrees and m_stOptionsMontrees what the controls showed. RecupereChoix
// compares with these, so that an untouched colour or picture option doesn't rewrite its property;
// it has to run after RemplitLook. Sizes, margins, animations and the nine-picture decor are
// written by their own handlers as soon as a choice or dialog is accepted. A template chosen in
// OnChoixStyle goes through Valide, which checks and closes the tab.
constexpr const char16_t *TAILLES = u"SELTAILLE", *FOND = u"COULEURFOND";
constexpr int IMAGES_TAILLES = 108;
// Row n of the list is entry n - 1 here. The first entry has no size of its own and stands for a
// size that matches none of the others. It must stay first, as ChoisitTaillePredefinie falls back
// on row 1 and OnTaillePredefinie ignores it.
constexpr struct
{
    UINT nIdLibelle;
    SIZE taille;
} s_tabTailles[] = {{2514, {}},          {2515, {640, 480}},  {2516, {800, 600}},
                    {2517, {1024, 768}}, {2518, {1152, 864}}, {2519, {1280, 1024}}};

constexpr UINT TEXTE_VOLETMODIFIEUR = 92002;

// How the picture of a window is shown until that is chosen.
constexpr stOPTIONAFFIMAGE OPTIONS_USUELLES{.dwAffichage = 3, .nTransparence = 1};

// As the window keeps a gradient: stVALEURDEGRADEE, without stray bits.
using tDEGRADE = std::array<std::int32_t, 9>;
// The closing 1 marks the gradient as present; clDegradeFond gives nine zeros where there is none.
// The casts are needed because a braced list refuses to narrow an unsigned colour to a signed
// integer.
tDEGRADE tabEcritDegrade(const stDESCDEGRADE& st)
{
    return {static_cast<int>(st.cl1),
            static_cast<int>(st.cl2),
            static_cast<int>(st.clEtape1),
            static_cast<int>(st.clEtape2),
            st.nAngle,
            st.nGenre,
            st.nPositionEtape1,
            st.nPositionEtape2,
            1};
}
stVALEURDEGRADEE stLitDegrade(const CAny& clValeur) { return stLitEnregistrement<stVALEURDEGRADEE>(clValeur); }

} // namespace

// ---- Size and place -------------------------------------------------------------------------------------------------

void CFOngletFen::RemplitTailles()
{
    // The selected row is read before the list is emptied, which would lose it, and is put back
    // afterwards. Only when no row was selected is one worked out from the size fields.
    if (!bChampExiste(TAILLES)) return;
    BorneTailles();
    const int nLigne = nListeSelectionN(TAILLES, 1);
    nListeVide(TAILLES);
    // The pictures are numbered from 2 in the order of the table: 640 x 480 is entry 1 and gets
    // picture 3.
    for (const auto& st : s_tabTailles)
        AjouteElementListeResImage(TAILLES, st.nIdLibelle, IMAGES_TAILLES, static_cast<int>(&st - s_tabTailles) + 2);
    if (nLigne > 0)
        nListeSelectionne(TAILLES, nLigne);
    else
        ChoisitTaillePredefinie();
}

void CFOngletFen::ChoisitTaillePredefinie()
{
    if (!bChampExiste(TAILLES)) return;
    // The search counts entries from 0 and the list counts rows from 1: 1024 x 768 is entry 3, so
    // row 4. A size such as 1000 x 700 matches nothing and selects row 1.
    const SIZE taille{nGetPropriete(PROP_LARGEURINITIALE), nGetPropriete(PROP_HAUTEURINITIALE)};
    const auto it = std::ranges::find_if(s_tabTailles, [&](const auto& st) { return st.taille == taille; });
    nListeSelectionne(TAILLES, it == std::end(s_tabTailles) ? 1 : static_cast<int>(it - s_tabTailles) + 1);
}

void CFOngletFen::OnTaillePredefinie()
{
    const int nLigne = nListeSelectionN(TAILLES, 1);
    // Row 1 names no size and a missing selection gives no row, so both leave the fields as they
    // are. Row 3 takes entry 2 and writes 800 and 600.
    if (nLigne < 2 || nLigne > static_cast<int>(std::size(s_tabTailles))) return;
    SetProprieteEntier(PROP_LARGEURINITIALE, s_tabTailles[nLigne - 1].taille.cx);
    SetProprieteEntier(PROP_HAUTEURINITIALE, s_tabTailles[nLigne - 1].taille.cy);
}

void CFOngletFen::OnTailleMinMax()
{
    CFTailleMinMax clLimites(*pGetModifieur(), pHandleFenetre());
    clLimites.LitValeurs();
    if (clLimites.nOuvrePopup() != DIALOGUE_VALIDE) return;
    clLimites.EcritValeurs();
    // The limits may have just changed in the popup; without this the size fields would go on
    // applying the old ones.
    BorneTailles();
}

// The limits stand in a popup, so that the fields of the size can't ask theirs.
void CFOngletFen::BorneTailles()
{
    constexpr struct
    {
        int nTaille, nMini, nMaxi;
    } TAILLES_BORNEES[] = {{PROP_LARGEURINITIALE, PROP_LARGEURMIN, PROP_LARGEURMAX},
                           {PROP_HAUTEURINITIALE, PROP_HAUTEURMIN, PROP_HAUTEURMAX}};
    for (const auto& st : TAILLES_BORNEES) {
        // A minimum of 0 is raised to 1, so a size can't shrink to nothing. A maximum of 0 or less
        // stands for no limit and isn't passed on, since as a bound it would shut out every size.
        EcritPropChamp(pszGetNomChampPropriete(st.nTaille), PROP_BORNEMIN, std::max(nGetPropriete(st.nMini), 1));
        if (const int nMaxi = nGetPropriete(st.nMaxi); nMaxi > 0)
            EcritPropChamp(pszGetNomChampPropriete(st.nTaille), PROP_BORNEMAX, nMaxi);
    }
}

// A centred or maximised window has no place of its own.
void CFOngletFen::MajEtatPosition(CKXDialUICmd& clCommande)
{
    constexpr int RELATIVE_ECRAN = 0, RELATIVE_MERE = 1;
    const int nMode = nGetPropriete(PROP_ATTMODEOUVREDESKTOP);
    DefinitEtatActivation(clCommande, nMode == RELATIVE_ECRAN || nMode == RELATIVE_MERE);
}

// ---- Colours --------------------------------------------------------------------------------------------------------

CAny CFOngletFen::clCouleur(const COptionCouleurEx& clListe)
{
    CAny clValeur;
    clValeur.AffecteEntierNonSigne(clListe.nGetCouleurSelection());
    return clValeur;
}

// A colour that was never chosen has an entry of its own, which the list otherwise doesn't offer.
void CFOngletFen::SelectionneCouleur(COptionCouleurEx& clListe, const CAny& clValeur)
{
    // The option is added before the selection, since the list otherwise has no entry for this
    // colour. It has to outlive later changes of the options, which is why RemplitFond and
    // RemplitFondMobile carry it over.
    const auto cl = static_cast<COLORREF>(clValeur.nVersEntier());
    if (cl == COULEUR_INVALIDE) clListe.ChangeOptions(clListe.dwGetOptions() | OPTCOULEUR_NONDEFINI);
    clListe.SelectionneCouleur(cl);
}

// Only a plain window has a gradient: the inside of an MDI parent is one colour.
void CFOngletFen::RemplitFond()
{
    constexpr DWORD MERE = 103, AVEC_DEGRADE = 359, MOBILE = 119;
    constexpr int GENRE_MERE = 1;
    if (!bChampExiste(FOND)) return;
    // The platform is tested first, so the MDI kind plays no part on a mobile one.
    // OPTCOULEUR_NONDEFINI is kept from the present options because SelectionneCouleur may have
    // added it for the colour that is selected now.
    const DWORD dwOptions = m_pclElement->bPlateformeMobile()               ? MOBILE
                            : nGetPropriete(PROP_ATTGENREMDI) == GENRE_MERE ? MERE
                                                                            : AVEC_DEGRADE;
    m_clCouleurFond.ChangeOptions(dwOptions | (m_clCouleurFond.dwGetOptions() & OPTCOULEUR_NONDEFINI));
}

// Nothing could shine through a window that fills its screen.
void CFOngletFen::RemplitFondMobile(bool bPleinEcran)
{
    constexpr DWORD PLEINECRAN = 103, POPUP = 119;
    if (!bChampExiste(FOND)) return;
    const auto bSansCouleur = [](COLORREF cl) { return cl == COULEUR_TRANSPARENT || cl == COULEUR_AUCUNE; };
    // Taken before the selection may be replaced below: it tells what the list held on entry.
    const bool bTransparent = bSansCouleur(m_clCouleurFond.nGetCouleurSelection());
    // When the window becomes full screen, a transparent choice gives way to the colour that the
    // window has stored, or to white if that one is transparent or none as well. While
    // m_bRemplissage is set nothing is replaced, so that filling the tab doesn't change a value by
    // itself.
    if (bPleinEcran && bTransparent && !m_bRemplissage) {
        const auto cl = static_cast<COLORREF>(clFenetre().nLitProp(PROP_COULEURFOND));
        m_clCouleurFond.SelectionneCouleur(bSansCouleur(cl) ? RGB(255, 255, 255) : cl);
    }
    // A full screen window with a transparent colour thus gets the POPUP options while
    // m_bRemplissage is set, and the PLEINECRAN options once it isn't. With an opaque colour, full
    // screen alone decides.
    const bool bOpaque = bPleinEcran && !(bTransparent && m_bRemplissage); // what the window has stays in the list
    m_clCouleurFond.ChangeOptions((bOpaque ? PLEINECRAN : POPUP) |
                                  (m_clCouleurFond.dwGetOptions() & OPTCOULEUR_NONDEFINI));
}

std::array<CFOngletFen::stCOULEUR, 3> CFOngletFen::tabGetCouleurs()
{
    // Each row ties a list to its property and to its slot in m_tabMontrees. The slot is bound by
    // reference: RemplitLook writes through the returned array and RecupereChoix reads the same
    // slots later.
    return {{{&m_clCouleurFond, PROP_COULEURFOND, m_tabMontrees[0]},
             {&m_clCouleurTexteAuto, PROP_COULEURTEXTEAUTOMATIQUE, m_tabMontrees[1]},
             {&m_clCouleurBarre, PROP_ATTCOULEURFONDBARRE, m_tabMontrees[2]}}};
}

void CFOngletFen::RemplitLook()
{
    const HWND hWnd = pHandleFenetre();
    for (const auto& [pclListe, nId, clMontree] : tabGetCouleurs())
        if (bChampExiste(pclListe->sGetNom())) {
            pclListe->RemplitPalette(hWnd);
            CopieBulleChampPropriete(pclListe->sGetNom(), nId);
            CAny clValeur;
            bGetValeurPropriete(nId, clValeur);
            SelectionneCouleur(*pclListe, clValeur);
        }
    // Has to precede the gradient, as it sets the options that decide whether the list offers one.
    RemplitFond();
    CAny clValeur;
    bGetValeurPropriete(PROP_ATTFONDDEGARDEFEN, clValeur);
    // Selected after the plain colour, so that a gradient takes its place. Without one, the colour
    // from the loop above stays.
    if (const stVALEURDEGRADEE st = stLitDegrade(clValeur); st.bPresent) m_clCouleurFond.SelectionneDegrade(st);
    // Noted only now, when the gradient is in. With a gradient the slot holds COULEUR_AUCUNE, so
    // that a plain colour chosen later counts as a change even if it is the one that the property
    // already has.
    for (const stCOULEUR& st : tabGetCouleurs())
        st.clMontree = st.pclListe->bDegradeSelectionne() ? COULEUR_AUCUNE : st.pclListe->nGetCouleurSelection();

    m_pclCurseur->RemplitCurseurs();
    m_pclCurseur->SelectionneCurseur(sGetPropriete(PROP_CURSEURSOURIS));
    m_clOptionImage.Remplit(pGetFiltreFonc(), pGetObjetFenetre());
    bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    stOPTIONAFFIMAGE stOptions = stOptionAffImageDepuisAny(clValeur);
    // Options that were never set are shown as the usual ones. That is for display only:
    // clOptionsImage doesn't write them unless the user changes something.
    if (stOptions == stOPTIONAFFIMAGE()) stOptions = OPTIONS_USUELLES;
    m_clOptionImage.Selectionne(stOptions);
    m_stOptionsMontrees = stOptions;
    // Read back from the controls, so that clOptionsImage compares like with like: whatever the
    // controls can't show as it was given would otherwise look like a change.
    m_clOptionImage.Lit(m_stOptionsMontrees);
    RemplitChoixGrip();
}

void CFOngletFen::OnCouleurFond()
{
    m_clCouleurFond.PropageCouleursAjoutees();
    RafraichitApercu();
}

void CFOngletFen::OnCouleurBarre()
{
    m_clCouleurBarre.PropageCouleursAjoutees();
    RafraichitApercu();
}

CAny CFOngletFen::clDegradeFond() const
{
    // With no gradient selected the value is all zeros, not empty. RecupereChoix can then tell a
    // removed gradient from a kept one and overwrite the old value.
    stDESCDEGRADE st;
    const tDEGRADE tab = m_clCouleurFond.bGetDegradeSelectionne(st) ? tabEcritDegrade(st) : tDEGRADE{};
    CAny clValeur;
    clValeur.FixeBuffer(tab.data(), sizeof tab);
    return clValeur;
}

CAny CFOngletFen::clOptionsImage()
{
    CAny clValeur;
    bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    // The controls are first read over a copy of what they showed. If nothing moved, the
    // property's own value goes back untouched, and RecupereChoix finds it identical and writes
    // nothing.
    stOPTIONAFFIMAGE stLues = m_stOptionsMontrees;
    m_clOptionImage.Lit(stLues);
    if (stLues == m_stOptionsMontrees) return clValeur;
    // After a real change the reading starts from the stored options, so that anything Lit leaves
    // alone keeps its stored value and not the usual one.
    stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clValeur);
    m_clOptionImage.Lit(st);
    clValeur.FixeBuffer(&st, sizeof st);
    return clValeur;
}

// What is chosen in a list goes to the control of the property that it stands for, unless it is the same.
void CFOngletFen::RecupereChoix()
{
    // Compared as edition names, not as text, so that two spellings of the same template aren't
    // taken for a change.
    if (const CXYString sGabarit = sListeValeurSelectionnee(GABARITS);
        !CNomEdition::clDepuisTexte(sGabarit).bEgal(CNomEdition::clDepuisTexte(sGetPropriete(PROP_ATTGABARIT))))
        SetProprieteTexte(PROP_ATTGABARIT, sGabarit);
    // An empty property and the cursor "0" mean the same here. A window without a cursor whose
    // list gives "0" is therefore left as it is.
    if (CXYString sCurseur, sAvant = sGetPropriete(PROP_CURSEURSOURIS);
        m_pclCurseur->bLitCurseur(sCurseur) && !(sCurseur == sAvant) && !(sCurseur == u"0" && sAvant.bEstVide()))
        SetProprieteTexte(PROP_CURSEURSOURIS, sCurseur);

    if (constexpr int GRIP_IMAGE = 2, GRIP_DANSFOND = 3; bChampExiste(u"SELGRIP")) {
        // A memorised grip choice outranks what the field shows now; the field is read only when
        // nothing is memorised.
        const int nGrip = m_nGripMemorise.value_or(nLitValeurChamp(u"SELGRIP"));
        SetProprieteEntier(PROP_ATTGRIPDANSIMAGE, nGrip == GRIP_DANSFOND);
        // A picture for the grip is kept only with the choice GRIP_IMAGE. Each other choice
        // empties its path, unless it is empty already.
        if (nGrip != GRIP_IMAGE && !sGetPropriete(PROP_ATTIMAGEGRIP).bEstVide())
            SetProprieteTexte(PROP_ATTIMAGEGRIP, {});
    }

    CAny clValeur;
    bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    if (const CAny clOptions = clOptionsImage(); !bIdentique(clOptions, clValeur))
        SetPropriete(PROP_ATTOPTIONIMAGE, clOptions);

    bGetValeurPropriete(PROP_ATTFONDDEGARDEFEN, clValeur);
    const CAny clDegrade = clDegradeFond();
    if (!bMemeDegradeValeur(stLitDegrade(clValeur), stLitDegrade(clDegrade)))
        SetPropriete(PROP_ATTFONDDEGARDEFEN, clDegrade);
    // A colour is written only when it is valid, plain and other than the one shown. Example: a
    // window opened with a gradient has COULEUR_AUCUNE in its slot, so picking plain red writes
    // red, while the gradient was cleared just above.
    for (const auto& [pclListe, nId, clMontree] : tabGetCouleurs())
        if (pclListe->bSelectionValide() && !pclListe->bDegradeSelectionne() &&
            pclListe->nGetCouleurSelection() != clMontree)
            SetPropriete(nId, clCouleur(*pclListe));
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

void CFOngletFen::PrepareSaisiesImage()
{
    constexpr unsigned IMAGES_FOND = 7, IMAGES_ICONE = 1, IMAGES_GRIP = 26;
    // Builds the picture field that stands for a property. The options have to be complete, with
    // kind and rule, before the field is created from them. A kind of 0 leaves the kinds that the
    // options start with.
    const auto pCree = [&](int nId, unsigned nGenre, auto&& fnRegle) {
        const CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletFen::pCreeSaisieImage();
        if (nGenre) pclOptions->RemplaceParValeurUnique(nGenre);
        fnRegle(*pclOptions);
        return pCreeObjetChampHote(pszGetNomChampPropriete(nId), clGetChamps(), pclOptions);
    };
    m_pclImageFond = pCree(PROP_IMAGEFOND, IMAGES_FOND,
                           [](auto& cl) { cl.FixeProprietes9Images(PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES); });
    m_pclImageMDI = pCree(PROP_IMAGE, 0, [&](auto& cl) {
        cl.FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletFen::OnOptionsImageMDI);
    });
    m_pclIcone = pCree(PROP_ATTICONE, IMAGES_ICONE, [](auto& cl) { cl.m_tabExtensions = {u"ico"}; });
    m_pclImageGrip = pCree(PROP_ATTIMAGEGRIP, IMAGES_GRIP, [](auto&) {});
}

void CFOngletFen::OnOptionsImageMDI(IFDCSaisieImage*)
{
    if (bEditeOptionsImage(TEXTE_DESCRIPTIONIMAGE, PROP_ATTOPTIONIMAGEMDI, OPTIMAGE_TOUT)) RafraichitApercu();
}

// A picture for the grip is meant to be used.
void CFOngletFen::OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin)
{
    constexpr int GRIP_IMAGE = 2;
    constexpr const char16_t* GRIP = u"SELGRIP";
    if (!pstChemin->bChange) return;
    // Without the switch to GRIP_IMAGE, RecupereChoix would empty the path that the user has just
    // chosen. It is made only if the choice is there, enabled and not already selected.
    if (pstChemin->pclSaisie == m_pclImageGrip.pclGet() && !pstChemin->sChemin.bEstVide() && bChampExiste(GRIP) &&
        nLitValeurChamp(GRIP) != GRIP_IMAGE && bChampActifInd(GRIP, GRIP_IMAGE))
    {
        EcritValeurChampEntier(GRIP, GRIP_IMAGE);
        // OnChoixGrip takes over from here, as it does when the user picks the choice by hand.
        return OnChoixGrip();
    }
    RafraichitApercu();
}

void CFOngletFen::OnOptionsImage()
{
    m_clOptionImage.MajEtatChamps();
    RafraichitApercu();
}

void CFOngletFen::OnDecor9Image()
{
    CAny clValeur;
    bGetValeurPropriete(PROP_ATTOPTION9IMAGES, clValeur);
    const CXYString sImage = sCheminImage(clFenetre(), sGetPropriete(PROP_IMAGEFOND));
    stINFOIMAGE9 stInfo;
    // The dialog gets the transparency that the control shows now, even if it isn't applied yet.
    stInfo.nModeAffichage = m_clOptionImage.nGetTransparence();
    CFDecor9Image clDialogue(sImage, clFenetre().GetRect(), stLitEnregistrement<stDECOR9IMAGE>(clValeur), stInfo,
                             pHandleFenetre(), pGetFiltreFonc());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    clValeur.FixeBuffer(&clDialogue.stGetDecor(), sizeof(stDECOR9IMAGE));
    SetPropriete(PROP_ATTOPTION9IMAGES, clValeur);
    // Accepting the dialog also turns the nine-picture mode on. Cancelling leaves both the decor
    // and the mode alone.
    SetProprieteEntier(PROP_ATTMODE9IMAGES, 1);
    RafraichitApercu();
}

RECT CFOngletFen::LitMarges(int nId)
{
    CAny clValeur;
    bGetValeurPropriete(nId, clValeur);
    return stLitEnregistrement<RECT>(clValeur);
}

template <int nId>
void CFOngletFen::OnMarges()
{
    // The property is a template argument, so that one handler without parameters serves each
    // margins property. The margins are read and written as one RECT, and nothing is written when
    // the dialog is cancelled.
    CFZoneCliente clMarges(LitMarges(nId), pHandleFenetre());
    if (clMarges.nOuvreModal() != DIALOGUE_VALIDE) return;
    CAny clValeur;
    clValeur.FixeBuffer(&clMarges.rcGetMarges(), sizeof(RECT));
    SetPropriete(nId, clValeur);
}
// The body of the template stands in this source, so a further margins property needs its
// instantiation here too, or the link fails.
template void CFOngletFen::OnMarges<PROP_ATTMARGEZONENCFLOUVISTA>();
template void CFOngletFen::OnMarges<PROP_ATTMARGEZONECLIENTECHP>();

// ---- Animations and cursor ------------------------------------------------------------------------------------------

void CFOngletFen::OnAnimation()
{
    if (!m_pclDocument) return;
    // One handler serves both animations. The name of the current field tells which one was asked
    // for: LIB_ANIMFENCLOSE holds the searched text, so the dialog gets false as its last
    // argument.
    const bool bFermeture =
        std::u16string_view(sNomChampEnCours().sGetChaine()).find(u"ANIMFENCLOSE") != std::u16string_view::npos;
    CFParamAnimationFenetre clDialogue(
        *pGetObjetFenetre(),
        {{{nGetPropriete(PROP_ATTANIMFENTYPEOPEN), nGetPropriete(PROP_ATTANIMFENDUREEOPEN)},
          {nGetPropriete(PROP_ATTANIMFENTYPECLOSE), nGetPropriete(PROP_ATTANIMFENDUREECLOSE)}}},
        pHandleFenetre(), !bFermeture);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    const auto& [stOuverture, stFermeture] = clDialogue.tabGetAnimations();
    // Both animations are written whichever was asked for, since the dialog was given both and
    // hands both back.
    SetProprieteEntier(PROP_ATTANIMFENTYPEOPEN, stOuverture.nType);
    SetProprieteEntier(PROP_ATTANIMFENDUREEOPEN, stOuverture.nDuree);
    SetProprieteEntier(PROP_ATTANIMFENTYPECLOSE, stFermeture.nType);
    SetProprieteEntier(PROP_ATTANIMFENDUREECLOSE, stFermeture.nDuree);
    AfficheAnimations();
}

void CFOngletFen::AfficheAnimations()
{
    const auto Affiche = [&](const char16_t* pszLibelle, int nIdType, int nIdDuree) {
        if (!::bChampExiste(pszLibelle)) return;
        std::u16string sTexte = sDecritAnimationFenetre(nGetPropriete(nIdType), nGetPropriete(nIdDuree)).sGetChaine();
        // Each line break of two characters becomes one space, so the description fits a label of
        // one line. Every pass removes a pair, so the loop ends.
        for (std::size_t n; (n = sTexte.find(u"\r\n")) != sTexte.npos;) sTexte.replace(n, 2, 1, u' ');
        EcritValeurChamp(pszLibelle, sTexte.c_str());
        EcritPropChamp(pszLibelle, PROP_BULLE, sTexte.c_str());
    };
    Affiche(u"LIB_ANIMFENOPEN", PROP_ATTANIMFENTYPEOPEN, PROP_ATTANIMFENDUREEOPEN);
    Affiche(u"LIB_ANIMFENCLOSE", PROP_ATTANIMFENTYPECLOSE, PROP_ATTANIMFENDUREECLOSE);
}

void CFOngletFen::OnCurseur() { m_pclCurseur->ChoisitFichierCurseur(sGetRepertoireImagesDefaut()); }

// ---- Template -------------------------------------------------------------------------------------------------------

void CFOngletFen::RemplitGabarits()
{
    if (!bChampExiste(GABARITS)) return;
    nListeVide(GABARITS);
    AjouteElementListeResValeurChaine(GABARITS, TEXTE_AUCUNCHOIX, u"");
    CNomEdition clCourant;
    // The pointer stays null when the property doesn't hold a template name that can be read. The
    // filters below and the final search rely on this to know whether there is a current template.
    const CNomEdition* pclCourant =
        clCourant.bLitDepuisValeur(clFenetre().LitPropValeur(PROP_ATTGABARIT)) ? &clCourant : nullptr;
    CListeGabarits tabGabarits = pGetGabaritManager()->GetListeGabarits();
    CEnumGabarit::FiltreDoublons(tabGabarits, pclCourant);
    CEnumGabarit::FiltreParEdition(tabGabarits, nGetEditionsUtilisees(), pclCourant);
    const std::vector<CXYString> tabImposes = tabGetGabaritsImposes(*pGetObjetFenetre());
    // An empty list of imposed templates means no restriction. Otherwise only the imposed ones
    // stay, and the current template has no exemption here.
    std::erase_if(tabGabarits, [&](const auto& cl) {
        return !tabImposes.empty() && !std::ranges::count(tabImposes, cl->GetNomGabarit().sAjouteSuffixeProduit());
    });
    m_clGabarits.RemplitCombo(tabGabarits);
    m_clGabarits.AttacheCombo(clGetChamps());
    const auto it = std::ranges::find_if(
        tabGabarits, [&](const auto& cl) { return pclCourant && cl->GetNomGabarit().bEgal(clCourant); });
    // Row 1 is the empty choice added above, so the templates start at row 2: the one at index 2
    // stands in row 4. Without a match row 1 is selected.
    nListeSelectionne(GABARITS, it == tabGabarits.end() ? 1 : static_cast<int>(it - tabGabarits.begin()) + 2);
}

void CFOngletFen::RemplitModeGabarit()
{
    if (!bChampExiste(u"INT_GABARITFORCE")) return;
    const int nMode = nGetPropriete(PROP_ATTGABARITPROJET);
    // Modes outside this range have no place in a switch with two states, and leave it as it is.
    if (nMode >= GABARIT_SANS && nMode <= GABARIT_FORCE)
        EcritValeurChampEntier(u"INT_GABARITFORCE", nMode == GABARIT_FORCE);
}

void CFOngletFen::OnModeGabarit()
{
    SetProprieteEntier(PROP_ATTGABARITPROJET, nLitValeurChamp(u"INT_GABARITFORCE") ? GABARIT_FORCE : GABARIT_SANS);
}

void CFOngletFen::MajEtatModeGabarit(CKXDialUICmd& clCommande)
{
    // In the automatic mode there is no choice to make, so the switch is disabled and the text
    // handed over with it.
    DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTGABARITPROJET) != GABARIT_AUTO, TEXTE_VOLETMODIFIEUR);
}

// The first choice isn't one of the planes: it leads to the dialog that gives the window the looks of a template.
void CFOngletFen::OnChoixStyle()
{
    // Hides the field name GABARITS used elsewhere in this source; within this method it is a
    // number.
    constexpr int GABARITS = 1;
    if (nLitValeurChamp(u"SELPLANSTYLE") != GABARITS)
        return EcritPlanChamp(u"GR_PLANSSTYLE", nLitValeurChamp(u"SELPLANSTYLE")), void();
    // Set before Valide, because the closing of the tab happens inside that call and whatever
    // follows it has to find the flag.
    m_bChoisitGabarit = true;
    Valide();
    // Valide returns nothing, so m_bFinDemandee tells whether the tab is closing. If it is, the
    // flag must stay set and the fields are no longer touched.
    if (m_bFinDemandee) return;
    m_bChoisitGabarit = false; // refused: back to the first of the planes
    EcritValeurChampEntier(u"SELPLANSTYLE", GABARITS + 1);
    EcritPlanChamp(u"GR_PLANSSTYLE", GABARITS + 1);
}
