/*
 * Carries over what only some controls have: an animation, a button's background, the row of a
 * repeated zone, and the pictures and caption alignment of panes and tabs. CopieBouton, CopieLigne
 * and CopieVolets ask the editor for the same special interface on the source element and on its
 * copy, and do nothing unless both have it. Pictures that must be drawn anew go through
 * sEcritImage, whose empty answer means that no file was written, so the copy keeps the picture it
 * has. PlaceLibelle is the last step of CopieBouton and runs only after a new background has been
 * set.
 */
#include "conversion/copies/copy_engine.h"

#include "base/files/paths.h"
#include "conversion/engine/frame_record.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"

namespace {
// What stood beside a picture lies over it now, and stays where it was.
void PlaceLibelle(IMutBouton& clBouton, const CEBase& clDe, CEBase& clVers)
{
    IApparence& clLooks = *clVers.pGetObjetChamp();
    const RECT rcBouton = clDe.GetRect();
    RECT rc;
    clBouton.GetRectLibelle(rc);
    // Written before the return, so that a button without a caption has its caption turned off
    // rather than left as the copy had it.
    EcritStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE}, !IsRectEmpty(&rc));
    if (IsRectEmpty(&rc)) return;
    // The place is kept relative to the button's corner: with the button at (100, 50), a caption
    // from (110, 60) to (180, 80) becomes (10, 10) to (80, 30).
    OffsetRect(&rc, -rcBouton.left, -rcBouton.top);
    stPositionLibre stPlace;
    stPlace.FixeRect(rc);
    // The size of the source, not of the copy, because the rectangle was measured in it.
    stPlace.reference = clDe.GetTaille();
    EcritStyle(clLooks, {PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES}, true);
    for (const int nPartie : PARTIES_BOUTON) {
        // Read, changed and written back, so that the other half of the pair stays as it is for
        // this part.
        stPairePositionLibre st = stLitPositionsLibres(clLooks, nPartie);
        st.stLibelle = stPlace;
        EcritPositionsLibres(clLooks, nPartie, st);
        EcritStyle(clLooks, {nPartie, ATTRIBUT_ALIGNEMENTH}, clBouton.nGetAlignementHorizontal());
        EcritStyle(clLooks, {nPartie, ATTRIBUT_ALIGNEMENTV}, clBouton.nGetAlignementVertical());
    }
}
} // namespace

void CMoteurConversion::CopieAnimation(CEBase& clDe, CEBase& clVers)
{
    constexpr int ANIMATION_LIBELLE = -1002, PLANCHE = 0;
    CAny clValeur;
    const auto clPlanche = m_clEditeur.pGetMutPlancheAnimee(&clDe);
    // Without an animated sheet this only asks whether there is an animation: the value read here
    // is overwritten by the next read.
    if (!clPlanche && !m_clEditeur.bLitPropriete(&m_clSource, &clDe, ANIMATION_LIBELLE, clValeur)) return;
    // A sheet's parameter is replaced by an int of zero; any other animation hands on its own, and
    // nothing is written when it can't be read.
    if (clPlanche)
        clValeur.FixeBuffer(&PLANCHE, sizeof PLANCHE);
    else if (!m_clEditeur.bLitPropriete(&m_clSource, &clDe, PROP_ATTANIMPARAM, clValeur))
        return;
    m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTANIMPARAM, clValeur);
    // The copy is asked for its sheet only after the parameter has been written to it. Without a
    // sheet on both sides the five settings are skipped, but the initial animation below is still
    // copied.
    if (const auto clNouvelle = clPlanche ? m_clEditeur.pGetMutPlancheAnimee(&clVers) : nullptr) {
        clNouvelle->SetValeur0Nulle(clPlanche->bValeur0Nulle());
        clNouvelle->SetMode(clPlanche->nGetMode());
        clNouvelle->SetValeur3(clPlanche->nGetValeur3());
        clNouvelle->SetValeur4(clPlanche->nGetValeur4());
        clNouvelle->SetValeur5(clPlanche->nGetValeur5());
    }
    if (m_clEditeur.bLitPropriete(&m_clSource, &clDe, PROP_ANIMATIONINITIAL, clValeur))
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ANIMATIONINITIAL, clValeur);
}

// How its pictures are stretched, and pictures that a phone can't show: it gets one of the button in all its
// states.
void CMoteurConversion::CopieBouton(CEBase& clDe, CEBase& clVers)
{
    constexpr int NEUFIMAGES = 3, ETATS = 5;
    constexpr int ORDRE[] = {9, 11, 10, 12, 13, 15, 14, 0, 1, 2, 3, 4, 5, 6, 7, 8}; // of the engine's words
    constexpr std::u16string_view TELEPHONE[] = {u".png", u".jpg", u".jpeg", u".gif", u".bmp", u".svg", u".webp"};
    const auto clBouton = m_clEditeur.pGetMutBouton(&clDe);
    if (!clBouton || !m_clEditeur.pGetMutBouton(&clVers)) return;
    std::array<int, 16> tabNeufImages{}, tabRanges{};
    int nMode = 0;
    clBouton->GetModeImageFond(nMode, tabNeufImages);
    // Mode 0 isn't written, so the copy then keeps the mode it has.
    if (nMode) m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTMODEETIREMENTIMAGE, CAny(nMode));
    if (nMode == NEUFIMAGES) {
        CAny clOptions;
        // ORDRE says where each word goes: word 0 moves to place 9, word 7 to place 0 and word 15
        // to place 8. It must hold each number from 0 to 15 once, or a place would stay 0 and
        // another be written twice.
        for (int i = 0; i < std::ssize(ORDRE); ++i) tabRanges[ORDRE[i]] = tabNeufImages[i];
        clOptions.FixeBuffer(tabRanges.data(), sizeof tabRanges);
        m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_ATTOPTION9IMAGES, clOptions);
    }
    CXYString sImage, sTitre;
    clBouton->bGetImageFond(sImage);
    const CCheminLong clImage(sImage);
    const auto bLisible = [&](std::u16string_view s) {
        // Case doesn't matter, so ".PNG" passes too. The data of a view is used as a terminated
        // string, which holds only because the views in TELEPHONE are made from literals.
        return _wcsicmp(::pGetExtension(clImage.pszGetTexte()), s.data()) == 0;
    };
    // A width of 0 means that no screen was set, and then the background isn't redrawn. Otherwise
    // only a picture with an ending outside the list goes on, such as "fond.wmf".
    if (m_tailleEcran.cx == 0 || sImage.bEstVide() || std::ranges::any_of(TELEPHONE, bLisible)) return;
    const auto clEtats = clBouton->pCreeImageEtats();
    const CXYString sNom = m_clEditeur.sGetNomComplet(&clDe);
    if (!clBouton->bGetNomImage(sTitre)) sTitre = u"fond";
    // For a button "FEN.BTN" whose picture has no name this passes "FEN.BTN_fond"; sEcritImage
    // drops the window and puts the copy's name before "BTN_fond.png".
    const CXYString sFichier = clEtats ? sEcritImage(*clEtats, sChaineFormatee(u"%s_%s", sNom, sTitre)) : CXYString();
    // Leaves before the first write, so a failed drawing or a file name already taken doesn't cost
    // the copy its picture.
    if (sFichier.bEstVide()) return;
    m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGE, CAny(u""));
    m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGEFOND, CAny(sFichier));
    m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGEFOND_ETAT, CAny(ETATS));
    PlaceLibelle(*clBouton, clDe, clVers);
}

// The row that a looper repeats.
void CMoteurConversion::CopieLigne(CEBase& clDe, CEBase& clVers)
{
    const auto clZone = m_clEditeur.pGetMutZoneRepetee(&clDe);
    if (!clZone || !m_clEditeur.pGetMutZoneRepetee(&clVers)) return;
    SIZE taille{};
    clZone->GetTailleLigne(taille);
    clVers.ModifieRectInterne({0, 0, taille.cx, taille.cy});
    // Only modes 1 and 2 are handed on; with any other the copy keeps its own.
    if (const int n = clZone->nGetModeAffichage(); n == 1 || n == 2) clVers.bEcritProp(PROP_ATTMODEAFFICHAGEZR, n);
}

// A ribbon that became a tab keeps the place of its captions, and its pictures: they have fewer states there.
void CMoteurConversion::CopieVolets(CEBase& clDe, CEBase& clVers)
{
    // Only for elements that changed their type on the way.
    if (clDe.nGetTypeElement() == clVers.nGetTypeElement()) return;
    if (const auto clVolet = m_clEditeur.pGetMutVolet(&clDe); clVolet && m_clEditeur.pGetMutVolet(&clVers)) {
        const auto clImage = clVolet->pCreeImageVolet();
        const CXYString sFichier = clImage ? sEcritImage(*clImage, m_clEditeur.sGetNomComplet(&clDe)) : CXYString();
        if (!sFichier.bEstVide()) m_clEditeur.bEcritPropriete(&m_clCible, &clVers, PROP_IMAGE, CAny(sFichier));
        stCadreMutation stCadre; // around the panes of the one, and around each pane of the other
        // Written to the parent of the copied pane, so panes that share a parent write to the same
        // place and the last one copied counts.
        if (clVolet->bGetCadreInterneParent(stCadre))
            m_clEditeur.EcritAttributStyle(clVers.pGetParentBase(), PARTIE_CADREINTERNE, ATTRIBUT_TYPECADRE,
                                           clEcritCadreMutation(stCadre));
        return;
    }
    // Reached when the pair aren't both panes: here the tab control as a whole is handled.
    const auto clOnglet = m_clEditeur.pGetMutOnglet(&clDe);
    if (!clOnglet || !m_clEditeur.pGetMutOnglet(&clVers)) return;
    const auto clImage = clOnglet->pCreeImageVolets();
    const CXYString sFichier = clImage ? sEcritImage(*clImage, m_clEditeur.sGetNomComplet(&clDe)) : CXYString();
    if (!sFichier.bEstVide())
        m_clEditeur.EcritAttributStyle(&clVers, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETHAUT, CAny(sFichier));
    // Active and inactive panes have separate alignments, and all four are written even when no
    // picture could be made.
    m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTH,
                                   CAny(clOnglet->nGetAlignHVoletActif()));
    m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTV,
                                   CAny(clOnglet->nGetAlignVVoletActif()));
    m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTH,
                                   CAny(clOnglet->nGetAlignHVoletInactif()));
    m_clEditeur.EcritAttributStyle(&clVers, PARTIE_VOLETINACTIF, ATTRIBUT_ALIGNEMENTV,
                                   CAny(clOnglet->nGetAlignVVoletInactif()));
}
