/*
 * Keeps the inner frame of a control in step with its caption, its margins and its outer
 * rectangle. The frame has no stored rectangle here: it is worked out from the caption object, so
 * moving it means rewriting the caption's margins. Changes of the outer rectangle, applied at once
 * or made into a modification, go through one helper that decides whether the frame follows or
 * gets a rectangle of its own. Drags on the frame are first kept inside the control, then become a
 * change of the frame alone or of both. Derived classes use the measures of text and borders for
 * the size of their content.
 */
#include "elements/controls/input/inner_frame_control.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/growable_buffer.h"
#include "base/drawing/custom_frame_record.h"
#include "editing/trackers/inner_frame_tracker.h"
#include "elements/base/part_frames.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {
constexpr int ECART_LIBELLE = 2;
constexpr int LIBELLE_AGAUCHEDEHORS = 1, LIBELLE_AGAUCHE = 4; // positions of a caption beside the inner frame
constexpr int nEspaceLibelle(bool bMobile) { return bMobile ? 8 : 4; }
} // namespace

CEChampCadreInt::CEChampCadreInt(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
}

CEChampCadreInt::~CEChampCadreInt() = default;

void CEChampCadreInt::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    // The caption object is taken only if the base class hasn't left one in place.
    if (!pGetObjetLibelle()) PrendObjetLibelle();
}

// ---- Inner frame ----------------------------------------------------------------------------------------------------

RECT CEChampCadreInt::GetRectInterne() const
{
    // Without a caption the frame fills the whole control.
    return pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(GetRect()) : GetRect();
}

CTReference<ICadre> CEChampCadreInt::clGetCadreInterne() const
{
    // The reference takes over the pointer obtained from the live object, so callers have nothing
    // to release.
    return CTReference<ICadre>::Adopte(pGetObjetChamp() ? pGetObjetChamp()->pGetCadreInterne() : nullptr);
}

// The frame follows its margins exactly, so they take what the frame is to move by.
void CEChampCadreInt::ModifieRectInterne(const RECT& rc)
{
    IObjetLibelle* pclLibelle = pGetObjetLibelle();
    if (!pclLibelle) return;
    // Where the margins have it, even if there is too little room for that.
    constexpr LONG LARGE = 10000;
    const RECT rcChamp = GetRect();
    const RECT rcLarge =
        pclLibelle->GetRectCorps({rcChamp.left, rcChamp.top, rcChamp.right + LARGE, rcChamp.bottom + LARGE});
    // The extra room is taken off again, which gives the edges that the margins ask for even when
    // the control is too small for them.
    const RECT rcAvant{rcLarge.left, GetRectInterne().top, rcLarge.right - LARGE, rcLarge.bottom - LARGE};
    RECT rcMarges;
    pclLibelle->GetMarges(rcMarges);
    // Margins move by the difference: a left edge going from 80 to 90 adds 10 to the left margin,
    // and a right edge going from 200 to 190 adds 10 to the right one.
    rcMarges.left += rc.left - rcAvant.left;
    // A right margin can't go below 0, so a frame asked to end beyond the control stops at its
    // edge.
    rcMarges.right = std::max<LONG>(0, rcMarges.right + rcAvant.right - rc.right);
    // Other controls keep their top and bottom margins, whatever rc says.
    if (m_bVertical) {
        rcMarges.top += rc.top - rcAvant.top;
        rcMarges.bottom += rcAvant.bottom - rc.bottom;
    }
    PrepareMargesCadreInterne(rcMarges);
    pclLibelle->FixeMarges(rcMarges);
    SignaleModifPropFenetre(PROP_STYLE, LitPropValeur(PROP_STYLE));
}

int CEChampCadreInt::nGetPlaceLibelle() const
{
    int nLargeur = 0, nAutre;
    if (pGetObjetLibelle()) pGetObjetLibelle()->GetTailles(nLargeur, nAutre);
    // The gap counts only with a caption: a width of 60 takes 62, a width of 0 takes nothing.
    return nLargeur ? nLargeur + ECART_LIBELLE : 0;
}

// ---- Geometry of the control ----------------------------------------------------------------------------------------

bool CEChampCadreInt::bGetRectInterneApres(const RECT& rc, bool bGaucheLibre, RECT& rcInterne) const
{
    const RECT rcAvant = GetRect();
    const bool bGauche = rc.left != rcAvant.left;
    // With the left edge moved, bGaucheLibre decides that the frame follows. With it in place,
    // only a right edge that moves inwards needs a frame of its own.
    if (bGauche ? bGaucheLibre : rc.right >= rcAvant.right) return false;
    rcInterne = GetRectInterne();
    if (!bGauche)
        rcInterne.right = std::min(rcInterne.right, rc.right - nGetPlaceLibelle());
    else if (rcInterne.left < rc.left)
        rcInterne.left = rc.left + nGetPlaceLibelle();
    return true;
}

void CEChampCadreInt::ModifieRectEx(const RECT& rc, int bGaucheLibre, int)
{
    RECT rcInterne;
    if (bGetRectInterneApres(rc, bGaucheLibre, rcInterne))
        ModifieRectAvecInterieur(rc, rcInterne);
    else
        ModifieRect(rc);
}

std::unique_ptr<CFoncUtil> CEChampCadreInt::pCreeModifPosTaille(const RECT& rc, bool bGaucheLibre)
{
    RECT rcInterne;
    const bool bInterne = bGetRectInterneApres(rc, bGaucheLibre, rcInterne);
    // A null inner rectangle tells the modification that the frame simply follows.
    return pCreeChangePosTailleChamp(*this, rc, bInterne ? &rcInterne : nullptr, CHANGETAILLE_AGENCEMENTS);
}

// The inner frame keeps its width: the control grows with its caption, and shrinks with it when it must.
void CEChampCadreInt::AjusteLargeurLibelle(int nLargeur, bool bForce)
{
    IObjetLibelle* pclLibelle = pGetObjetLibelle();
    if (!pclLibelle || !pclLibelle->bAffiche()) return;
    const int nPosition = pclLibelle->nGetModePosition();
    // In other positions the caption takes no width beside the frame, so there is nothing to
    // adjust.
    if (nPosition != LIBELLE_AGAUCHE && nPosition != LIBELLE_AGAUCHEDEHORS) return;

    RECT rcMarges;
    int nAvant, nAutre;
    pclLibelle->GetMarges(rcMarges);
    pclLibelle->GetTailles(nAvant, nAutre);
    // A caption of 100 needs 100 + 2 + 4 = 106, or 110 on a mobile platform. If the left margin
    // and the old caption width made 66 together, the control has to grow by 40.
    const int nMarge = nLargeur + ECART_LIBELLE + nEspaceLibelle(bPlateformeMobile());
    const int nAgrandit = nMarge - rcMarges.left - nAvant;
    RECT rc = GetRect();
    // Without bForce the control never shrinks, even for a shorter caption.
    if (bForce || nAgrandit > 0) rc.right += nAgrandit;
    rcMarges.left = nMarge;
    // The whole room now lies in the left margin, so the caption's own width becomes 0; the sum
    // read by the next call stays right.
    pclLibelle->FixeTailles(0, nAutre);
    pclLibelle->FixeMarges(rcMarges);
    ModifieRect(rc);
}

// ---- Trackers -------------------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampCadreInt::pCreeTrackerInterne()
{
    // Starts empty; stGetCadre supplies the rectangle.
    return std::make_unique<CCadreTrackerInterne>(RECT{});
}

std::unique_ptr<CCadreTracker> CEChampCadreInt::pCreeCadre(int) { return pCreeTrackerInterne(); }

// Left and right handles, and moves to the sides.
CEChamp::stCADRE CEChampCadreInt::stGetCadre(int) const { return {GetRectInterne(), TRACKER_BOUGE_X | 0xA01}; }

// Past the right edge the control grows with its inner frame, so that edge is free.
void CEChampCadreInt::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    constexpr int DEPLACEMENT = 8;
    // A negative index means a tracker other than the inner frame's, which the base class
    // constrains.
    if (nIndiceCadre(pclTracker) < 0) return CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcChamp = GetRect();
    if (nPoignee != DEPLACEMENT) {
        rc.left = std::max(rc.left, rcChamp.left);
        rc.top = std::max(rc.top, rcChamp.top);
        rc.bottom = std::min(rc.bottom, rcChamp.bottom);
        return;
    }
    // A move shifts the rectangle without changing its size. If it is wider than the control, the
    // later correction wins and the right edges meet.
    if (rc.left < rcChamp.left) OffsetRect(&rc, rcChamp.left - rc.left, 0);
    if (rc.top < rcChamp.top) OffsetRect(&rc, 0, rcChamp.top - rc.top);
    if (rc.right > rcChamp.right) OffsetRect(&rc, rcChamp.right - rc.right, 0);
    if (rc.bottom > rcChamp.bottom) OffsetRect(&rc, 0, rcChamp.bottom - rc.bottom);
}

std::unique_ptr<CFoncUtil> CEChampCadreInt::pCreeModifCadre(int, const RECT& rcInterne)
{
    RECT rc = GetRect();
    if (rcInterne.right <= rc.right) return pCreeChangeTailleInterne(*this, rcInterne);
    // The control grows until the frame and the caption's room fit: a frame ending at 320 beside a
    // caption of 60 gives a right edge of 382.
    rc.right = rcInterne.right + nGetPlaceLibelle();
    return pCreeChangePosTailleChamp(*this, rc, &rcInterne, CHANGETAILLE_AGENCEMENTS);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampCadreInt::LitPropEtendue(int nId, CAny& clValeur) const
{
    // These two are computed from the frame at each reading.
    if (nId != PROP_ATTXINTERNE && nId != PROP_ATTLARGEURINTERNE) return CEChamp::LitPropEtendue(nId, clValeur);
    const RECT rc = GetRectInterne();
    clValeur.AffecteEntier(nId == PROP_ATTXINTERNE ? rc.left : rc.nLargeur());
    return true;
}

bool CEChampCadreInt::bEcritPropType(int nId, const CAny& clValeur)
{
    const RECT rc = GetRect();
    RECT rcInterne = GetRectInterne();
    const LONG n = clValeur.nVersEntier();
    if (nId == PROP_ATTXINTERNE)
        rcInterne.left = std::min(rcInterne.right, std::max(n, rc.left));
    else if (nId != PROP_ATTLARGEURINTERNE)
        return CEChamp::bEcritPropType(nId, clValeur);
    else if (n < 1)
        return true;
    else if (n > rc.right - rcInterne.left) { // what doesn't fit goes to the left, then is cut
        // In a control from 0 to 200 with a frame starting at 80, a width of 150 gives 50 to 200,
        // and a width of 250 is cut to 0 to 200.
        rcInterne.right = rc.right;
        rcInterne.left = n > rc.nLargeur() ? rc.left : rc.right - n;
    } else
        rcInterne.right = rcInterne.left + n;
    ModifieRectInterne(rcInterne);
    return true;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

SIZE CEChampCadreInt::TailleCaracteres(int n, bool bNumerique, const CXYString& sTexte) const
{
    constexpr int PARTIE_TEXTE = 4, MARGES = 6;
    const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement();
    LOGFONTW stPolice;
    CTReference<ITexteStyle>::Adopte(pGetObjetChamp()->pGetTexte(PARTIE_TEXTE))->GetPolice(stPolice);
    // The height is scaled before anything is measured, so the widths below are already those of
    // the platform.
    stPolice.lfHeight = nAppliqueEchellePlateforme(pclPlateforme, stPolice.lfHeight);
    SIZE taille = TailleTexteChamp(stPolice, bNumerique ? u"0123456789"
                                                        : u"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz");
    // The average width is rounded: ten digits 75 wide give 8 each, and the 52 letters 364 wide
    // give (14 + 1) / 2 = 7.
    const LONG nCaractere = bNumerique ? (taille.cx + 9) / 10 : (taille.cx / 26 + 1) / 2;
    // The text's own width wins when it is wider than n average characters.
    taille = {std::max(nCaractere * n, TailleTexteChamp(stPolice, sTexte).cx) + MARGES + nLitProp(PROP_RETRAITGAUCHE),
              taille.cy + 3};
    LONG nMinimale = 0; // the height of a finger, which covers twice as many pixels on a dense screen
    // Without a platform the minimum stays 0 and the height of the text decides.
    if (pclPlateforme) pclPlateforme->AppliqueHauteurMinimale(nMinimale);
    taille.cy = std::max<LONG>(taille.cy, nAppliqueEchellePlateforme(pclPlateforme, nMinimale));
    return taille;
}

int CEChampCadreInt::nGetBordsInternes() const
{
    constexpr int SANS_CADRE = 1;
    const CTReference<ICadre> clCadre = clGetCadreInterne();
    if (!clCadre || clCadre->nGetTypeCadre() == SANS_CADRE) return 0;
    if (clCadre->nGetTypeCadre() == TYPECADRE_PERSO) {
        CSimpleBuffer clPerso;
        CTReference<IBlocStyle>::Adopte(clCadre->pGetCadrePerso())->Lit(clPerso);
        // The record is copied only if the buffer holds all of it; a shorter one falls through to
        // the frame's ordinary thickness.
        if (stCADREPERSO st; clPerso.nGetTaille() >= sizeof st) {
            std::memcpy(&st, clPerso.pGetDonnees(), sizeof st);
            // Doubled because the frame has an edge on both sides.
            return 2 * nGetEpaisseurCadre(st);
        }
    }
    return 2 * clCadre->nGetEpaisseur();
}
