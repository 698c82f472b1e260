/*
 * Measures what texts, captions and panes need against the room that they have. The nGetManque and
 * GetManque functions share one convention: above zero is what is missing, below zero is what is
 * to spare, so that adding the result to the present size gives the size needed. Where a control
 * has texts in several languages, the most demanding one decides. Controls keep their size here,
 * but measuring a button puts other texts into its live object for a moment. The last functions
 * tell which controls can wrap, how high they would be in another width, and whose size a property
 * bears on.
 */
#include "elements/base/caption_needs.h"

#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>

// Reads through pGetObjetChamp() without a check, so it needs a control that has one. The height
// is scaled for the platform, so that measured text matches the scaled letters.
static LOGFONTW stGetPolice(const CEChamp& clChamp, int nPartie)
{
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(clChamp.pGetObjetChamp()->pGetTexte(nPartie))->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(clChamp.pGetPlateformeElement(), stPolice.lfHeight);
    return stPolice;
}

// One size per language. Labels and buttons are measured again with wrapping, but only where the
// place holds two lines: with lines of 15, a place 30 high wraps and one of 29 doesn't. Texts that
// fit in the width keep their single line.
std::vector<stTAILLETEXTE> tabGetTaillesDans(const CEChamp& clChamp, SIZE place)
{
    std::vector<stTAILLETEXTE> tab;
    clChamp.CalculeTaillesTexte(tab);
    const int nType = clChamp.nGetTypeElement();
    if ((nType != TYPE_LIBELLE && nType != TYPE_BOUTON) || !clChamp.pGetObjetChamp() || place.cx <= 0) return tab;
    const LOGFONTW st = stGetPolice(clChamp, PARTIE_LIBELLE);
    const bool bLignes = place.cy >= 2 * TailleTexteChamp(st, u"Ag").cy;
    for (stTAILLETEXTE& stTaille : tab) {
        CAny clTexte;
        // A language without a text of its own in the layout is measured with the general value.
        if (!clChamp.LitPropAgencement(PROP_LIBELLE, stTaille.nLangue, clTexte))
            clTexte = clChamp.LitPropValeur(PROP_LIBELLE);
        const CXYString sTexte = clTexte.sVersTexte();
        if (sTexte.bEstVide())
            stTaille.taille = {}; // such as a coloured band
        else if (bLignes && stTaille.taille.cx > place.cx)
            stTaille.taille = TailleTexteChamp(st, sTexte, place.cx);
    }
    return tab;
}

bool bACote(const stGEOMETRIELIBELLE& st)
{
    return st.nPosition == LIBELLE_GAUCHE || st.nPosition == LIBELLE_GAUCHEDEHORS;
}

bool bLibelleEntier(const CEChamp& clChamp)
{
    RECT rc{};
    clChamp.bGetRectLibelle(rc);
    return nGetLargeurLibelle(clChamp) <= rc.nLargeur();
}

bool bAvecOptions(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_BASCULE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

bool bLibelle(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_LIBELLE; }
bool bBouton(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_BOUTON; }
bool bFenetre(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_SUPPORTFENETRE; }

bool bAvecVolets(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// A hidden caption still has its geometry; only the position is replaced by LIBELLE_AUCUN, so that
// callers can tell it from one that is seen.
bool bLitLibelle(const CEChamp& clChamp, stGEOMETRIELIBELLE& st)
{
    if (!clChamp.bACadreInterne() || !clChamp.bSauveGeometrieLibelle(st)) return false;
    if (!clChamp.pGetObjetLibelle()->bAffiche()) st.nPosition = LIBELLE_AUCUN;
    return true;
}

static bool bAvecSaisie(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// Height that the caption leaves for the body. It is worked out with 1000 more and then reduced
// again, so the result can go below zero: if the caption takes 40 of a height of 30, the answer is
// -10 and tells how much is missing.
LONG nGetReste(const CEChamp& clChamp)
{
    constexpr LONG PLUS_HAUT = 1000;
    RECT rc = clChamp.GetRect();
    rc.bottom += PLUS_HAUT;
    return clChamp.pGetObjetLibelle()->GetRectCorps(rc).nHauteur() - PLUS_HAUT;
}

bool bJauge(const CEBase& clElement)
{
    constexpr int TYPES[] = {TYPE_JAUGE, TYPE_JAUGEINFINIE, TYPE_POTAR};
    return std::ranges::count(TYPES, clElement.nGetTypeElement());
}

// The cast is reached for gauges only, after the type has been checked. A gauge with its caption
// beside is out, as that caption takes nothing from the height.
bool bGardeCorps(const CEBase& clElement)
{
    stGEOMETRIELIBELLE st;
    return bFenetre(clElement) || (bJauge(clElement) && !(bLitLibelle(*clElement.pCastCEChamp(), st) && bACote(st)));
}

// An upright gauge must stay higher than wide. At 20 by 100 the answer is at most 79, which makes
// it 99 wide, even if the caption would need more.
LONG nGetManqueDebout(const CEChamp& clBarre)
{
    RECT rc{};
    const SIZE taille = clBarre.GetTaille();
    const bool bLibelle = bJauge(clBarre) && clBarre.nLitProp(PROP_VERTICAL) && clBarre.bGetRectLibelle(rc);
    return bLibelle ? std::min(nGetLargeurLibelle(clBarre) - rc.nLargeur(), taille.cy - taille.cx - 1) : 0;
}

LONG nGetHauteurCorps(CEChamp& clChamp)
{
    return bFenetre(clChamp) ? clChamp.pGetChampVivant()->GetRectClient().nHauteur() : nGetReste(clChamp);
}

LONG nGetHauteurLigne(const CEChamp& clChamp, int nPartie)
{
    return TailleTexteChamp(stGetPolice(clChamp, nPartie), u"Ag").cy;
}

// The first pane speaks for all. Without panes the size is empty, which GetContenuVolets takes as
// nothing to measure.
SIZE GetTailleVolets(const CEBase& clElement)
{
    const CEBase* pclVolet = bAvecVolets(clElement) ? clElement.pGetEnfantBase(0) : nullptr;
    return pclVolet ? pclVolet->pGetObjetAssocie()->GetRectClient().GetTaille() : SIZE{};
}

// By how much panes, or the groups on them, are too small for their controls.
static SIZE GetManqueVolets(const CEBase& clConteneur)
{
    // So low that any real control outweighs it, and an empty pane doesn't count in the maximum.
    constexpr LONG VIDE = -30000;
    SIZE manque{VIDE, VIDE};
    const SIZE place = clConteneur.pGetObjetAssocie()->GetRectClient().GetTaille();
    for (int i = 0; const CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) {
        SIZE ici;
        if (pcl->bEstChamp()) {
            const IObjetVivant& clVivant = *pcl->pGetObjetAssocie();
            const POINT pt = clVivant.GetPosition();
            const SIZE taille = clVivant.GetTaille();
            // In a place 200 wide, a control at 150 with a width of 60 lacks 10; one that ends at
            // 160 gives -40.
            ici = {pt.x + taille.cx - place.cx, pt.y + taille.cy - place.cy};
        } else
            ici = GetManqueVolets(*pcl);
        // A group hands up its own shortfall: what is missing inside it is what its surroundings
        // have to add.
        manque = {std::max(manque.cx, ici.cx), std::max(manque.cy, ici.cy)};
    }
    return manque;
}

SIZE GetContenuVolets(const CEBase& clElement)
{
    const SIZE volets = GetTailleVolets(clElement);
    if (volets == SIZE{}) return {};
    const SIZE manque = GetManqueVolets(clElement);
    // Pane size plus shortfall is how far the controls reach: 200 and -40 give 160. Panes without
    // controls come out far below zero and are set to 0.
    return {std::max<LONG>(volets.cx + manque.cx, 0), std::max<LONG>(volets.cy + manque.cy, 0)};
}

// The active header may have larger letters than the others, and both have to fit in the same row.
LONG nGetLigneEntetes(const CEChamp& clVolets)
{
    return std::max(nGetHauteurLigne(clVolets, PARTIE_VOLETACTIF), nGetHauteurLigne(clVolets, PARTIE_VOLETINACTIF));
}

SIZE GetContenuBouton(const CEChamp& clBouton)
{
    int cx, cy;
    clBouton.bGetTailleContenu(cx, cy);
    return {cx, cy};
}

// With lines of 15, a caption 29 high is still one line and one of 30 is not.
bool bSurUneLigne(const CEChamp& clChamp)
{
    RECT rc{};
    return clChamp.bGetRectLibelle(rc) && rc.nHauteur() < 2 * nGetHauteurLigne(clChamp, PARTIE_LIBELLE);
}

bool bPeutPlier(const CEChamp& clLibelle)
{
    constexpr int SUR_UNE_LIGNE[] = {PROP_ELLIPSE, PROP_ANIMATIONINITIAL, PROP_TYPESAISIE, PROP_RICHEDIT};
    RECT rc;
    return std::ranges::none_of(SUR_UNE_LIGNE, [&](int nId) { return clLibelle.nLitProp(nId); }) &&
           !clLibelle.bGetRectClient(rc);
}

// Measured without a limit in height, so that the text wraps as far as it can. The width is then
// above zero only if something can't be broken, such as a long word. In 100 by 30, a word of 120
// and a wrapped height of 45 give 20 and 15. With nPlus another width is tried without touching
// the control.
SIZE GetManqueLignes(const CEChamp& clLibelle, LONG nPlus)
{
    constexpr LONG SANS_FIN = 30000;
    RECT rc{};
    clLibelle.bGetRectLibelle(rc);
    rc.right += nPlus;
    SIZE taille{};
    for (const stTAILLETEXTE& st : tabGetTaillesDans(clLibelle, {rc.nLargeur(), SANS_FIN}))
        taille = {std::max(taille.cx, st.taille.cx), std::max(taille.cy, st.taille.cy)};
    return {taille.cx - rc.nLargeur(), taille.cy - rc.nHauteur()};
}

LONG nGetManqueTexte(const CEChamp& clChamp)
{
    if (bAvecOptions(clChamp) || bLibelle(clChamp)) {
        SIZE taille;
        RECT rc;
        // Measured from the bottom edge, so anything that the fitted rectangle adds below the
        // control is missing height.
        return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.bottom - clChamp.GetRect().bottom : 0;
    }
    if (!clChamp.pGetObjetChamp()) return 0;
    constexpr LONG BORDS_SAISIE = 4;
    stGEOMETRIELIBELLE st;
    RECT rc = clChamp.GetRectLocal();
    // rc starts as the whole control, which is right for a button, and is replaced by the
    // caption's rectangle only if that lies beside. A caption elsewhere counts as lacking nothing
    // here.
    const bool bACote = clChamp.bSauveGeometrieLibelle(st) && ::bACote(st) && clChamp.bGetRectLibelle(rc);
    const LONG nManque = bACote || bBouton(clChamp) ? nGetHauteurLigne(clChamp, PARTIE_LIBELLE) - rc.nHauteur() : 0;
    if (!bAvecSaisie(clChamp)) return nManque;
    // With a line of 15, the borders of 4 and a body of 16, 3 are missing. The worse of caption
    // and input decides.
    return std::max(nManque, nGetHauteurLigne(clChamp, PARTIE_TEXTESAISIE) + BORDS_SAISIE - nGetReste(clChamp));
}

LONG nGetLargeurSaisie(const CEChamp& clChamp)
{
    int cx = 0, cy;
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.bGetTailleContenu(cx, cy) ? cx : 0;
}

bool bEnLignes(const CEChamp& clChamp)
{
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.nLitProp(PROP_MULTILIGNE);
}

bool bTexteSaisi(const CEChamp& clChamp)
{
    return clChamp.nGetTypeElement() == TYPE_SAISIE && clChamp.nLitProp(PROP_TYPESAISIE) == SAISIE_TEXTE;
}

// Typed text in several lines wraps in whatever width there is, so it asks for none.
LONG nGetLargeurContenu(const CEChamp& clChamp)
{
    return bEnLignes(clChamp) && bTexteSaisi(clChamp) ? 0 : nGetLargeurSaisie(clChamp);
}

// By how much a button is too narrow for its words in the language that lacks most. What a picture leaves them depends
// on them: each language is laid out.
static LONG nGetManqueBouton(const CEChamp& clBouton)
{
    // The live object shows each text in turn to tell where it would put it. What it showed before
    // is read first and must be written back on every way out, or the button would be left with
    // the text of another language.
    IObjetVivant& clVivant = *clBouton.pGetObjetAssocie();
    CAny clMontre;
    CListeDepMulti tabTextes;
    clVivant.bLitPropriete(PROP_LIBELLE, clMontre);
    clBouton.nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
    // Without any text, the whole width counts as to spare.
    LONG nManque = -clBouton.GetTaille().cx;
    for (const stDEPMULTI& stTexte : tabTextes) {
        RECT rc{};
        clVivant.bEcritPropriete(PROP_LIBELLE, CAny(stTexte.sValeur));
        clVivant.bGetRectZone(ZONE_LIBELLE, -1, rc);
        // Only the size in the same language counts, because the rectangle was laid out for that
        // text.
        for (const stTAILLETEXTE& st : tabGetTaillesDans(clBouton, rc.GetTaille()))
            if (st.nLangue == stTexte.nLangue) nManque = std::max(nManque, st.taille.cx - rc.nLargeur());
    }
    clVivant.bEcritPropriete(PROP_LIBELLE, clMontre);
    return nManque;
}

LONG nGetManqueLargeur(const CEChamp& clChamp)
{
    SIZE taille;
    RECT rc;
    if (bBouton(clChamp)) return clChamp.pGetObjetAssocie() ? nGetManqueBouton(clChamp) : 0;
    if (!bAvecOptions(clChamp) && !bLibelle(clChamp))
        return nGetLargeurContenu(clChamp) - clChamp.GetRectInterne().nLargeur();
    return clChamp.bGetTailleAjustee(taille, rc, true) ? rc.nLargeur() - clChamp.GetTaille().cx : 0;
}

bool bPasseALaLigne(const CEBase& clElement) { return bLibelle(clElement) || bAvecOptions(clElement); }
bool bPeutRetrecir(const CEBase& clElement) { return bPasseALaLigne(clElement) || bBouton(clElement); }

// Height that the control would have in another width, without resizing it. It is never less than
// the present one: if a title takes 18 in the present width and 36 in the narrower one, the answer
// is 18 more, but a wider one gives nothing back.
LONG nGetHauteurDans(const CEChamp& clChamp, LONG nLargeur)
{
    const SIZE taille = clChamp.GetTaille();
    if (bAvecOptions(clChamp)) {
        const auto nTitre = [&](LONG n) { return clChamp.pGetObjetLibelle()->GetRectCorps({0, 0, n, taille.cy}).top; };
        return taille.cy + std::max<LONG>(nTitre(nLargeur) - nTitre(taille.cx), 0);
    }
    return bLibelle(clChamp) && bPeutPlier(clChamp)
               ? taille.cy + std::max<LONG>(GetManqueLignes(clChamp, nLargeur - taille.cx).cy, 0)
               : taille.cy;
}

CEBase* pGetAvecOptions(CEBase& clElement)
{
    CEBase* pclParent = clElement.pGetParentBase();
    if (bAvecOptions(clElement)) return &clElement;
    return pclParent && bAvecOptions(*pclParent) ? pclParent : nullptr;
}

// Tells whose size has to be followed when a property changes, or null if the property doesn't
// bear on it. PROP_IMAGE on a button gives the button, on a label outside options null. For an
// option it is the control around it, as that one has the size to adapt.
CEBase* pGetAutourTexte(CEBase& clElement, int nPropriete)
{
    constexpr int DES_TEXTES[] = {PROP_LIBELLE, PROP_RICHEDIT, PROP_CADRAGEH, PROP_MASQUESAISIE,
                                  PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE},
                  DES_OPTIONS[] = {PROP_SOUSLIBELLE, PROP_ATTOPTIONRTF, PROP_IMAGE, PROP_ATTHAUTEUROPTION},
                  DES_BOUTONS[] = {PROP_IMAGE, PROP_ATTMODEBOUTONFLECHE},
                  DES_SAISIES[] = {PROP_MULTILIGNE, PROP_MASQUEAFFICHAGE, PROP_BOUTONSUPPRESSION,
                                   PROP_BOUTONCALCULATRICE, PROP_BOUTONCALENDRIER},
                  DES_ENTETES[] = {PROP_ATTPOSVOLET, PROP_ATTMODEBOUTONONGLET, PROP_ATTNBVOLETLIGNE,
                                   PROP_ATTHAUTEURVOLET};
    // Has to come first: for a pane this settles the answer, and properties other than these two
    // concern no size, even if they are in the lists below.
    if (CEBase* pclParent = clElement.pGetParentBase(); pclParent && !clElement.bEstChamp() && bAvecVolets(*pclParent))
        return nPropriete == PROP_LIBELLE || nPropriete == PROP_IMAGE ? pclParent : nullptr; // of a pane
    if (bAvecVolets(clElement) && std::ranges::count(DES_ENTETES, nPropriete)) return &clElement;
    CEBase* const pclOptions = pGetAvecOptions(clElement);
    const bool bTexte = std::ranges::count(DES_TEXTES, nPropriete) ||
                        (clElement.nGetTypeElement() == TYPE_SAISIE && std::ranges::count(DES_SAISIES, nPropriete)) ||
                        (bBouton(clElement) && std::ranges::count(DES_BOUTONS, nPropriete)) ||
                        (pclOptions && (CEChampSelecteurInterrupteurBase::bDisposeOptions(nPropriete) ||
                                        std::ranges::count(DES_OPTIONS, nPropriete)));
    return !bTexte ? nullptr : pclOptions ? pclOptions : &clElement;
}
