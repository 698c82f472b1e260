// Controls that keep what they show whole, whatever looks and texts they get, and come back from there.
#include "elements/base/caption_needs.h"
#include "elements/base/caption_room.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <functional>

namespace {
// Left and outside left both count as beside, so a caption that changes from one to the other has
// not moved in this sense. Two positions that are neither beside nor LIBELLE_AUCUN count as the
// same place too.
bool bAilleurs(const stGEOMETRIELIBELLE& st, const stGEOMETRIELIBELLE& stAvant)
{
    return bACote(st) != bACote(stAvant) || (st.nPosition == LIBELLE_AUCUN) != (stAvant.nPosition == LIBELLE_AUCUN);
}

// In the size of another layout: gauges turn with their shape, and containers have others follow them.
bool bSEssaieAilleurs(const CEBase& clElement)
{
    const bool bContenant = bAvecVolets(clElement) || (clElement.bACadreInterne() && !clElement.pCastCEChampCadreInt());
    return !bFenetre(clElement) && !bJauge(clElement) && !bContenant;
}

// What is typed there got several lines, or one again.
void ChangeLignes(CEChamp& clSaisie)
{
    constexpr LONG LIGNES = 3, HAUTEUR_UNELIGNE = 40;
    // The property has changed by now, the rectangle has not. An inner height of 22 that gets
    // several lines grows by 2 * 22 to 66; 40 or more is taken as room enough. Back to one line,
    // an inner height of 60 whose content needs 20 gives back 40, and nothing if the content can't
    // be measured.
    RECT rc = clSaisie.GetRect();
    const LONG nHauteur = clSaisie.GetRectInterne().nHauteur();
    int cx, nUneLigne;
    if (!bEnLignes(clSaisie))
        rc.bottom -= clSaisie.bGetTailleContenu(cx, nUneLigne) ? std::max<LONG>(nHauteur - nUneLigne, 0) : 0;
    else if (nHauteur < HAUTEUR_UNELIGNE)
        rc.bottom += (LIGNES - 1) * nHauteur;
    clSaisie.ModifieRect(rc);
}

// A label whose letters shrink keeps its size.
CEChamp* pGetSuivi(CEBase& clElement)
{
    const bool bTexte = bLibelle(clElement) && !clElement.nLitProp(PROP_POLICETAILLEMIN);
    const bool bSuit = clElement.bACadreInterne() || bAvecOptions(clElement) || bTexte || bBouton(clElement) ||
                       bAvecVolets(clElement) || bGardeCorps(clElement);
    // Null stands for a control that isn't followed: Ajuste, AjusteSuivant and AttendAutreTexte
    // then do nothing, and bMemePlace is false.
    return bSuit ? clElement.pCastCEChamp() : nullptr;
}
} // namespace

// Has to be built before the change, with Ajuste called after it: what stRegarde reads here is the
// state that the changed control is held against. Built too late, old and new needs would be the
// same and the change would go unseen.
CSuitLibelle::CSuitLibelle(CEBase& clElement, bool bApparence) : m_pclChamp(pGetSuivi(clElement))
{
    if (!m_pclChamp) return;
    if (clElement.nGetTypeElement() == TYPE_BOITEAOUTILS) m_nLigneEntetes = nGetLigneEntetes(*m_pclChamp);
    m_stIci = stRegarde();
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    // Where this layout has a style of its own, a change of looks concerns it alone, and Ajuste
    // leaves the sizes stored for the other layouts as they are.
    m_bIciSeul = bApparence && pclManager && pclManager->bEstDissociee(clElement, PROP_STYLE);
    // The control is looked at in each layout that is visited, and the result is filed under the
    // address of that layout. The layouts must therefore stay where they are in memory until
    // Ajuste looks them up.
    if (bSEssaieAilleurs(*m_pclChamp))
        ParcourtAilleurs(*m_pclChamp, false, [this](const CAgencementEd& clLa) { m_tabAilleurs[&clLa] = stRegarde(); });
}

// Either an override of the template or a height that this layout keeps apart is enough. Without a
// template, only the second can hold.
static bool bHauteurPropre(const CEBase& clElement) // not its template's
{
    const CHeritage* pclHeritage = clElement.pGetLienModele();
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    return (pclHeritage && pclHeritage->bEstSurcharge(PROP_HAUTEURINITIALE, 0)) ||
           (pclManager && pclManager->bEstDissociee(clElement, PROP_HAUTEURINITIALE));
}

// Looks at the control in the present layout only: m_tabAilleurs stays empty, so the result is
// meant for AjusteSuivant, which reads m_stIci and m_stAcquis and nothing of the other layouts.
CSuitLibelle CSuitLibelle::clIci(CEBase& clElement)
{
    CSuitLibelle cl;
    cl.m_pclChamp = bSEssaieAilleurs(clElement) || bJauge(clElement) ? pGetSuivi(clElement) : nullptr;
    if (!cl.m_pclChamp) return cl;
    cl.m_stIci = cl.stRegarde();
    if (const auto rcModele = rcDuModele(clElement)) {
        const auto [x, y, nLargeur, nHauteur] = tabGetPlace(clElement);
        // Room won on each side against the template: one that goes from 100 to 200 there and from
        // 90 to 220 here gives nGauche 10 and nDroite 20.
        cl.m_stAcquis = {.nGauche = rcModele->left - x, .nDroite = x + nLargeur - rcModele->right};
        // A button 30 high whose template has 24 lowers its need by 6. AjusteSelon then finds 6
        // more to spare above and below the text, and hands that on to the other button, up to
        // BORDS.
        if (bBouton(clElement) && !bHauteurPropre(clElement)) // the other one grows with its letters as this one did
            cl.m_stIci.nBesoin -= nHauteur - rcModele->nHauteur();
    }
    return cl;
}

// Applies the state of this control to another one of the same type, which has changed already; a
// different type is left untouched. The work goes through a second object, so this one can serve
// for several controls in turn.
void CSuitLibelle::AjusteSuivant(CEBase& clNouveau, bool bHauteurFaite) const
{
    if (!m_pclChamp || m_pclChamp->nGetTypeElement() != clNouveau.nGetTypeElement()) return;
    CSuitLibelle cl;
    cl.m_pclChamp = clNouveau.pCastCEChamp();
    cl.m_stAcquis = m_stAcquis;
    if (bBouton(clNouveau)) cl.m_stAcquis.nDroite = std::max(m_stAcquis.nDroite, nGetPlaceDesPropres(*cl.m_pclChamp));
    stVU stAvant = m_stIci;
    // With its height already settled, the new control keeps the body that it has now instead of
    // getting the height of the first one's body.
    if (bHauteurFaite) stAvant.nCorps = cl.stRegarde().nCorps;
    cl.Suit(stAvant, nullptr);
}

bool CSuitLibelle::bMemePlace(const CEChamp& clAutre) const
{
    stGEOMETRIELIBELLE st;
    return m_pclChamp && clAutre.bSauveGeometrieLibelle(st) && st.rcMarges.left == m_stIci.stLibelle.rcMarges.left;
}

// Reads everything that later decides on size. The order of the returns matters: controls with
// panes, and those that keep their body, leave before the needs of text are measured, so these
// fields keep their defaults there.
CSuitLibelle::stVU CSuitLibelle::stRegarde() const
{
    CEChamp& clChamp = *m_pclChamp;
    stVU st;
    st.nCorps = clChamp.GetTaille().cy;
    st.nTexte = nGetLargeurLibelle(clChamp);
    st.nCadrage = nGetCadrage(clChamp);
    st.volets = GetTailleVolets(clChamp);
    st.contenu = bBouton(clChamp) ? GetContenuBouton(clChamp) : GetContenuVolets(clChamp);
    if (bAvecVolets(clChamp)) return st;
    if (bGardeCorps(clChamp)) {
        st.nCorps = nGetHauteurCorps(clChamp);
        bLitLibelle(clChamp, st.stLibelle);
        return st;
    }
    // A label counts as having lines only if its caption is at least two lines high and it may
    // wrap. One that is high but may not wrap has neither bLignes nor bLargeurEntiere.
    const bool bHaut = bLibelle(clChamp) && !bSurUneLigne(clChamp), bPlie = bHaut && bPeutPlier(clChamp);
    st.bLignes = bPlie || bEnLignes(clChamp);
    // The shortfall is negative when there is room to spare. At a height of 40, a shortfall of -10
    // gives a need of 30 and the text is whole; one of 6 gives 46 and it is cut, which AjusteSelon
    // mostly leaves as it is.
    st.nBesoin = clChamp.GetTaille().cy + (bPlie ? GetManqueLignes(clChamp).cy : nGetManqueTexte(clChamp));
    st.bHauteurEntiere = clChamp.GetTaille().cy >= st.nBesoin;
    st.bLargeurEntiere = !bHaut && nGetManqueLargeur(clChamp) <= 0 &&
                         nGetLargeurSaisie(clChamp) <= clChamp.GetRectInterne().nLargeur(); // also in one line
    if (!bLitLibelle(clChamp, st.stLibelle)) return st;
    st.bLibelleEntier = bACote(st.stLibelle) && bLibelleEntier(clChamp);
    // From here on nCorps is what the caption leaves, no longer the full height set at the start.
    // It is what AjusteLibelle keeps when the caption moves or grows.
    st.nCorps =
        clChamp.pGetObjetLibelle()->GetRectCorps(clChamp.GetRect()).nHauteur(); // of a looper, not its first row
    return st;
}

// Has to come before Ajuste, since that hands m_stAcquis on to the calls that widen or heighten
// the control.
void CSuitLibelle::PrendPlaceDe(const CEChamp& clOriginal) { m_stAcquis = stGetPlaceLibre(clOriginal); }

// Makes a cut caption count as changed: -1 matches no measured width, so AjusteLibelle makes room
// for the text that comes, although the old one had none. The tracked states need it too, because
// Suit may start again from one of them.
void CSuitLibelle::AttendAutreTexte()
{
    const auto Oublie = [](stVU& st) {
        if (!st.bLibelleEntier) st.nTexte = -1;
    };
    if (!m_pclChamp) return;
    Oublie(m_stIci);
    for (auto& [pclLa, st] : m_tabAilleurs) Oublie(st);
    for (stSUIVILIBELLE& st : m_pclChamp->m_tabSuivis) Oublie(st.stVuAvant);
}

void CSuitLibelle::Ajuste()
{
    if (!m_pclChamp) return;
    if (m_nLigneEntetes) { // of a side bar, whose headers have a height of their own
        // If a header line grows from 16 to 20, headers 24 high become 28. A height below one line
        // of text, zero included, is left as it is.
        const LONG nPlus = nGetLigneEntetes(*m_pclChamp) - m_nLigneEntetes,
                   nEntete = m_pclChamp->nLitProp(PROP_ATTHAUTEURVOLET);
        if (nPlus && nEntete >= m_nLigneEntetes)
            m_pclChamp->bEcritPropBase(PROP_ATTHAUTEURVOLET, CAny(static_cast<int>(nEntete + nPlus)));
    }
    // Read after the headers and before Suit, because the differences from it are passed on to the
    // stored sizes below.
    const RECT rcAvant = m_pclChamp->GetRect();
    Suit(m_stIci, nullptr);
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*m_pclChamp);
    const bool bTaillePropre = pclManager && pclManager->bEstDissociee(*m_pclChamp, PROP_LARGEURINITIALE),
               bEssaie = bSEssaieAilleurs(*m_pclChamp);
    if (bEssaie)
        ParcourtAilleurs(*m_pclChamp, true, [&](const CAgencementEd& clLa) {
            // With a size per layout, the record made by Suit is filed under that layout; with a
            // shared size it gets null, and so the common key.
            Suit(m_tabAilleurs[&clLa], bTaillePropre ? &clLa : nullptr);
        });
    // Layouts with sizes of their own have just been adjusted one by one. Adding the differences
    // on top would move them twice.
    if (m_bIciSeul || (bEssaie && bTaillePropre)) return;
    const RECT rc = m_pclChamp->GetRect();
    stGEOMETRIELIBELLE stLibelle;
    const bool bDeplace = bLitLibelle(*m_pclChamp, stLibelle) && bAilleurs(stLibelle, m_stIci.stLibelle);
    const LONG nLibelle = m_pclChamp->nLitProp(PROP_LARGEURLIBELLE);
    // The others get the differences, not the rectangle: a control that went from left 100 to 90
    // and from height 24 to 30 moves there by -10 and grows by 6, wherever it lies. Its width
    // there stays, so a caption that moved is limited to what leaves INTERIEUR_MIN inside.
    ChangeTaillesAilleurs(*m_pclChamp, [&](stTAILLEAILLEURS& st, const CAgencementEd&) {
        st.nX += rc.left - rcAvant.left;
        st.nHauteur += rc.nHauteur() - rcAvant.nHauteur();
        if (bDeplace) st.nLargeurLibelle = std::clamp<LONG>(st.nLargeur - INTERIEUR_MIN, 0, nLibelle);
    });
}

// Compares what the control asks for, not what it got: body height, the flags for whole text and
// the margins of the caption are left out. If all this is equal, Suit stays with the present size
// instead of starting again.
bool CSuitLibelle::stVU::bMemeBesoin(const stVU& st) const
{
    return nTexte == st.nTexte && nBesoin == st.nBesoin && bLignes == st.bLignes && nCadrage == st.nCadrage &&
           volets == st.volets && contenu == st.contenu && stLibelle.nPosition == st.stLibelle.nPosition;
}

// 0 is the key of a size shared by the layouts. stGetSuivi relies on it to let such a record match
// in whichever layout is current.
static DWORD dwGetCle(const CAgencementEd* pclLa)
{
    return pclLa ? static_cast<DWORD>(std::hash<std::uint64_t>()(pclLa->qwGetIdentifiant())) : 0;
}

// Describes a size closely enough to recognise it later. Without a layout given, a size that the
// current one keeps apart is filed under that layout. The caption is read only with an inner
// frame; otherwise its default value stays and compares equal.
stTAILLELIBELLE stGetTaille(const CEChamp& clChamp, int nCadrage, const CAgencementEd* pclLa)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    if (!pclLa && pclManager && pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE))
        pclLa = pclManager->pGetCourant();
    stTAILLELIBELLE st{dwGetCle(pclLa), nCadrage, clChamp.GetTaille(), GetContenuVolets(clChamp), {}};
    if (clChamp.bACadreInterne()) clChamp.bSauveGeometrieLibelle(st.stLibelle);
    st.stLibelle.nPosition = 0; // that is one of the looks
    return st;
}

// Finds the size from which the control last set out. A record matches if the size that it led to
// is the present one; its rcAvant is then the way back. With no match, the present rectangle is
// the starting point. Has to run before the control is resized, with Note after it.
stSUIVILIBELLE CSuitLibelle::stGetSuivi(const stVU& stVu, const CAgencementEd* pclLa) const
{
    const stTAILLELIBELLE stTaille = stGetTaille(*m_pclChamp, stVu.nCadrage, pclLa);
    const RECT rc = m_pclChamp->GetRect();
    stSUIVILIBELLE st{stTaille, m_pclChamp->GetRectLocal(), stTaille.stLibelle, stVu};
    stTAILLELIBELLE stAvant = stTaille; // the looks may have moved the caption already
    if (m_pclChamp->bACadreInterne()) stAvant.stLibelle = stVu.stLibelle;
    stAvant.stLibelle.nPosition = 0;
    for (const stSUIVILIBELLE& stSuivi : m_pclChamp->m_tabSuivis) {
        stTAILLELIBELLE stVenue = stSuivi.stTaille;
        // With an inner frame the outer size is left out of the match, so a control that the user
        // resized still finds its record; what was added is worked in below. Without one, a
        // different size drops the record.
        if (m_pclChamp->bACadreInterne()) stVenue.taille = stTaille.taille; // or what the user made of it
        if (!stVenue.dwLa) stVenue.dwLa = stTaille.dwLa;                    // all shared it then
        if (stVenue != stAvant) continue;
        st = stSuivi;
        // A record that grew from 100 to 130, on a control now 150 wide, has nPlus 20 and goes
        // back to 120. If the caption itself took 20 of the width, the way back is at least 150 -
        // 20 = 130. With another text or position, it is the whole present width.
        if (const LONG nPlus = rc.nLargeur() - st.stTaille.taille.cx) {
            const LONG nLibelle = stTaille.stLibelle.rcMarges.left - st.stLibelleAvant.rcMarges.left;
            const bool bMemeLibelle =
                st.stVuAvant.nTexte == stVu.nTexte && st.stVuAvant.stLibelle.nPosition == stVu.stLibelle.nPosition;
            st.rcAvant.right = bMemeLibelle // it made room for others: what is typed keeps its width
                                   ? std::max(st.rcAvant.right + nPlus, rc.nLargeur() - nLibelle)
                                   : rc.nLargeur();
            st.stVuAvant.bLargeurEntiere = stVu.bLargeurEntiere;
        }
        // Its height is that of what the caption leaves; one for several lines doesn't hold for a single one.
        if (st.stTaille.taille.cy != rc.nHauteur() &&
            !(stVu.bLignes && !st.stVuAvant.bLignes && !bEnLignes(*m_pclChamp))) {
            // If the body was 20 high in the record and is 26 now, the size to go back to gets the
            // 6 as well.
            st.rcAvant.bottom += stVu.nCorps - st.stVuAvant.nCorps;
            st.stVuAvant.nCorps = stVu.nCorps;
            st.stVuAvant.bLignes = stVu.bLignes;
        }
        // A record of this very layout settles it. One that was shared is kept as a result, but
        // the search goes on for a better one.
        if (stSuivi.stTaille.dwLa == stTaille.dwLa) break;
    }
    OffsetRect(&st.rcAvant, rc.left, rc.top);
    return st;
}

// Files the way back under the size that the control has now, so it must come last, with
// st.rcAvant still in the coordinates of the parent. There is one record per layout: an older one
// is dropped even if nothing new is stored.
void CSuitLibelle::Note(stSUIVILIBELLE st, const CAgencementEd* pclLa)
{
    std::vector<stSUIVILIBELLE>& tab = m_pclChamp->m_tabSuivis;
    const RECT rc = m_pclChamp->GetRect();
    st.stTaille = stGetTaille(*m_pclChamp, nGetCadrage(*m_pclChamp), pclLa);
    std::erase_if(tab, [&](const stSUIVILIBELLE& stAutre) { return stAutre.stTaille.dwLa == st.stTaille.dwLa; });
    // A control that ended where it began has no way back to remember.
    if (rc == st.rcAvant && st.stTaille.stLibelle == st.stLibelleAvant && st.stVuAvant.bLignes == stRegarde().bLignes)
        return;
    // Stored relative to the new corner, so that moving the control doesn't spoil the record;
    // stGetSuivi adds the corner again.
    OffsetRect(&st.rcAvant, -rc.left, -rc.top);
    tab.push_back(st);
}

constexpr DWORD LA_ROND = 1; // no layout

// A control of 60 by 24 with nHauteur 60 becomes 60 by 60, and its record keeps the 24; it never
// gets lower than it was. Position -1 sets this record apart from those of stGetTaille, which have
// 0.
void DevientRond(CEChamp& clChamp, LONG nHauteur)
{
    const SIZE avant = clChamp.GetTaille(), taille{avant.cx, std::max(avant.cy, nHauteur)};
    clChamp.ModifieTaille(taille, false);
    const stGEOMETRIELIBELLE stAucune{.nPosition = -1, .rcMarges = {}};
    std::erase_if(clChamp.m_tabSuivis, [](const stSUIVILIBELLE& st) { return st.stTaille.dwLa == LA_ROND; });
    clChamp.m_tabSuivis.push_back({{LA_ROND, 0, taille, {}, stAucune}, {0, 0, avant.cx, avant.cy}, stAucune, {}});
}

// Valid only while the control has exactly the size that DevientRond gave it. After any other
// resizing, or without a record, the answer is 0.
LONG nGetHauteurPlate(const CEChamp& clRond)
{
    const auto it = std::ranges::find_if(clRond.m_tabSuivis, [&](const stSUIVILIBELLE& st) {
        return st.stTaille.dwLa == LA_ROND && st.stTaille.taille == clRond.GetTaille();
    });
    return it == clRond.m_tabSuivis.end() ? 0 : it->rcAvant.nHauteur();
}

void Revient(CEChamp& clChamp, const RECT& rc, stGEOMETRIELIBELLE stLibelle)
{
    clChamp.ModifieRect(rc);
    if (!clChamp.bACadreInterne()) return;
    // Records hold position 0 in place of the real one, so the position in force is put back
    // before the geometry is restored. Otherwise going back would also undo the new looks.
    stLibelle.nPosition = clChamp.pGetObjetLibelle()->nGetModePosition();
    clChamp.RestaureGeometrieLibelle(stLibelle);
}

// Expects the change to be made already. If needs differ, the control returns to the size before
// its last growth and grows from there: a button that went from 80 to 100 for a long text can get
// 80 back with a short one. AjusteSelon alone hardly gives room back.
void CSuitLibelle::Suit(const stVU& stVu, const CAgencementEd* pclLa)
{
    CEChamp& clChamp = *m_pclChamp;
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clChamp);
    if (pclManager && pclManager->bEstDissociee(clChamp, PROP_STYLE) &&
        !pclManager->bEstDissociee(clChamp, PROP_LARGEURINITIALE))
        return AjusteSelon(stVu, pclLa); // one size for several letters
    const stSUIVILIBELLE st = stGetSuivi(stVu, pclLa);
    // Options in lines need no more than any width that they have.
    const bool bRepart = bAvecOptions(clChamp) || !stVu.bMemeBesoin(stRegarde());
    const auto Repart = [&](const RECT& rc, const stGEOMETRIELIBELLE& stLibelle, const stVU& stAvant) {
        Revient(clChamp, rc, stLibelle);
        AjusteSelon(stAvant, pclLa);
    };
    // Both are read before Repart moves the control, as they are the second starting point below.
    const RECT rcIci = clChamp.GetRect();
    const stGEOMETRIELIBELLE stIci = stGetTaille(clChamp, stVu.nCadrage, pclLa).stLibelle;
    if (bRepart) Repart(st.rcAvant, st.stLibelleAvant, st.stVuAvant);
    if (!bRepart)
        AjusteSelon(stVu, pclLa);
    else if (const stVU stApres = stRegarde();
             bBouton(clChamp)
                 ? !stApres.bLargeurEntiere
                 : bACote(stApres.stLibelle) && !stApres.bLibelleEntier && stApres.nTexte > st.stVuAvant.nTexte)
        Repart(rcIci, stIci, stVu); // with the room that it had just before
    // Children of the panes follow their anchors by the total change of the pane, so this waits
    // until the tries are over.
    if (const SIZE volets = GetTailleVolets(clChamp); volets != stVu.volets)
        for (int i = 0; CEBase* pclVolet = clChamp.pGetEnfantBase(i); ++i)
            pclVolet->AppliqueAncrage(volets.cx - stVu.volets.cx, volets.cy - stVu.volets.cy);
    Note(st, pclLa);
}

// For a size that others impose: the control takes it without adjusting, but its own size stays on
// record, which is where QuitteAutres takes it back to.
void CSuitLibelle::SuitAutres(CEChamp& clChamp, const RECT& rc, const RECT& rcInterne)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    const stSUIVILIBELLE st = cl.stGetSuivi(cl.stRegarde(), nullptr);
    clChamp.ModifieRectAvecInterieur(rc, rcInterne);
    cl.Note(st, nullptr);
}

void CSuitLibelle::Grandit(CEChamp& clChamp, SIZE taille)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    stVU stVu = cl.stRegarde();
    stVu.bHauteurEntiere = true; // as it will be for another caption
    const stSUIVILIBELLE st = cl.stGetSuivi(stVu, nullptr);
    clChamp.ModifieTaille(taille, true);
    cl.Note(st, nullptr);
}

// Undoes SuitAutres: back to the recorded rectangle, then adjusted to the texts and looks of now,
// which may have changed in the meantime.
void CSuitLibelle::QuitteAutres(CEChamp& clChamp)
{
    CSuitLibelle cl;
    cl.m_pclChamp = &clChamp;
    const stSUIVILIBELLE st = cl.stGetSuivi(cl.stRegarde(), nullptr);
    Revient(clChamp, st.rcAvant, st.stLibelleAvant);
    cl.AjusteSelon(st.stVuAvant, nullptr);
    cl.Note(st, nullptr);
}

// The steps depend on each other: the caption first, as it decides what is left inside, then the
// width, as it decides where words wrap, and the height last.
void CSuitLibelle::AjusteSelon(const stVU& stAvant, const CAgencementEd* pclLa)
{
    CEChamp& clChamp = *m_pclChamp;
    const LONG nAvant = clChamp.GetTaille().cy;
    AjusteLibelle(stAvant, pclLa);
    if (bAvecVolets(clChamp)) return AjusteVolets(stAvant, pclLa);
    RECT rc = clChamp.GetRect();
    if (bGardeCorps(clChamp)) {
        if (const LONG nManque = nGetManqueDebout(clChamp); nManque > 0) Elargit(clChamp, nManque, pclLa, m_stAcquis);
        rc = clChamp.GetRect();
        // Widening can change how much the caption takes, so the body is measured again and the
        // height corrected until it is what it was.
        rc.bottom += stAvant.nCorps - nGetHauteurCorps(clChamp);
        return clChamp.ModifieRect(rc);
    }
    // A new button of a toolbar is square, and grows with the first words that it gets.
    const bool bNouveauTexte = pGetBarreAutour(clChamp) && nGetLargeurLibelle(clChamp) != stAvant.nTexte;
    if (const LONG nManque = nGetManqueLargeur(clChamp); (stAvant.bLargeurEntiere || bNouveauTexte) && nManque > 0) {
        Elargit(clChamp, nManque, pclLa, m_stAcquis);
        // Words that go on in the next line all the same leave a label as wide as it was.
        if (bLibelle(clChamp) && bPeutPlier(clChamp) && nGetManqueLargeur(clChamp) > 0 &&
            nGetHauteurDans(clChamp, rc.nLargeur()) == nGetHauteurDans(clChamp, clChamp.GetTaille().cx))
            clChamp.ModifieRect(rc);
    }
    const bool bPlie =
        bLibelle(clChamp) &&
        (stAvant.bLignes || (stAvant.bLargeurEntiere && nGetManqueLargeur(clChamp) > 0 && bPeutPlier(clChamp)));
    if (bPlie) // a long word
        if (const LONG nManque = GetManqueLignes(clChamp).cx; nManque > 0) Elargit(clChamp, nManque, pclLa, m_stAcquis);

    rc = clChamp.GetRect();
    // The caption may have changed the height since nAvant, and the old need is shifted by as
    // much. With 24 high and a need of 20, a caption that adds 16 gives 40 and 36: still 4 to
    // spare.
    const LONG nHauteur = rc.nHauteur(), nBesoinAvant = stAvant.nBesoin + nHauteur - nAvant;
    LONG nBesoin = nHauteur + nGetManqueTexte(clChamp);
    if (bPlie)
        nBesoin = std::max(nBesoin, nDansPlace(clChamp, nHauteur + GetManqueLignes(clChamp).cy, pclLa, m_stAcquis));
    // A button 24 high with a need of 20 had 4 to spare. If the new text needs 28, it gets 28 plus
    // these 4, or plus BORDS if that is less.
    if (bBouton(clChamp)) // its text keeps clear of its border, as far as it did
        nBesoin += std::clamp(nHauteur - nBesoinAvant, LONG{0}, BORDS);
    // Options that come never lie on those that there were.
    const bool bSuit = stAvant.bHauteurEntiere || (bAvecOptions(clChamp) && nBesoin > nBesoinAvant);
    if (bSuit && nBesoin > nHauteur) {
        rc.bottom = rc.top + nBesoin;
        clChamp.ModifieRect(rc);
    }
    if (!bLibelle(clChamp) && stAvant.bLignes != bEnLignes(clChamp)) ChangeLignes(clChamp);
}

// Headers take their room from the panes. These stay large enough for what lies on them, clear of their border as far
// as it was, if there is room around the control.
void CSuitLibelle::AjusteVolets(const stVU& stAvant, const CAgencementEd* pclLa)
{
    if (!m_pclChamp->pGetEnfantBase(0)) return; // those of a dynamic one come in the run
    const auto nManque = [&](LONG SIZE::*pn) {
        // Panes 200 wide whose controls reach to 150 need 150 plus BORDS, and never more than the
        // 200 that they had.
        return std::min(stAvant.volets.*pn, stAvant.contenu.*pn + BORDS) - GetTailleVolets(*m_pclChamp).*pn;
    };
    if (const LONG n = nManque(&SIZE::cx); n > 0) Elargit(*m_pclChamp, n, pclLa, m_stAcquis);
    // Measured anew on each pass, since headers may swallow what was added. The loop ends when the
    // panes are high enough or when a pass leaves the height unchanged because there is no more
    // room around.
    for (LONG nAvant = 0; nManque(&SIZE::cy) > 0 && m_pclChamp->GetTaille().cy != nAvant;) {
        RECT rc = m_pclChamp->GetRect(); // headers that were hidden take their room first
        nAvant = rc.nHauteur();
        rc.bottom = rc.top + nDansPlace(*m_pclChamp, nAvant + nManque(&SIZE::cy), pclLa, m_stAcquis);
        m_pclChamp->ModifieRect(rc);
    }
}

void CSuitLibelle::AjusteLibelle(const stVU& stAvant, const CAgencementEd* pclLa)
{
    stGEOMETRIELIBELLE st;
    if (!bLitLibelle(*m_pclChamp, st)) return;
    RECT rc = m_pclChamp->GetRect();
    const int nTexte = nGetLargeurLibelle(*m_pclChamp);
    const bool bAutre = nTexte != stAvant.nTexte;
    // One that was emptied has no room beside the inner frame, unless others line up there.
    if (bAutre && !nTexte && bACote(st) && !pGetVoisinColonne(std::array<CEBase*, 1>{m_pclChamp}, pclLa))
        st.nPosition = LIBELLE_AUCUN;
    if (!bAilleurs(st, stAvant.stLibelle)) {
        if (st.nPosition == LIBELLE_AUCUN) { // looks bring the room of one that is seen
            st = stAvant.stLibelle;
            st.nPosition = m_pclChamp->pGetObjetLibelle()->nGetModePosition();
            return m_pclChamp->RestaureGeometrieLibelle(st);
        }
        // A caption beside that was cut and whose text is the same stays cut. One beside doesn't
        // bear on the height, hence the return that follows.
        if ((stAvant.bLibelleEntier || bAutre) && bACote(st)) FaitPlaceLibelle(*m_pclChamp, pclLa);
        if (bACote(st)) return;
        // A caption that isn't beside takes its room from the body: if it grows by 4, a body of 22
        // falls to 18 and the control gets 4 more.
        rc.bottom += stAvant.nCorps - nGetReste(*m_pclChamp);
        return m_pclChamp->ModifieRect(rc);
    }
    IObjetLibelle& clLibelle = *m_pclChamp->pGetObjetLibelle();
    if (bACote(st)) {
        AjusteAuLibelle(*m_pclChamp, false);
        AligneSurColonne(*m_pclChamp);
    } else {
        clLibelle.FixeTailles(0, st.n2);
        clLibelle.FixeMarges({0, st.rcMarges.top, st.rcMarges.right, st.rcMarges.bottom});
    }
    // Laid out at a trial height of 1000 to learn what lies above and below the body. With 18
    // above, 2 below and a body of 22, the control becomes 42 high.
    const RECT rcInterne = clLibelle.GetRectCorps({rc.left, rc.top, rc.right, rc.top + 1000});
    rc.bottom = rcInterne.top + stAvant.nCorps + (rc.top + 1000 - rcInterne.bottom);
    m_pclChamp->ModifieRect(rc);
    const LONG nManque = INTERIEUR_MIN - m_pclChamp->GetRectInterne().nLargeur();
    if (!bACote(st) || nManque <= 0) return;
    RECT rcMarges;
    clLibelle.GetMarges(rcMarges);
    // If the inside lacks 30 and the margin is 120, the caption keeps 90. The margin stops at 0,
    // even if the inside is then still too narrow.
    rcMarges.left = std::max<LONG>(rcMarges.left - nManque, 0);
    clLibelle.FixeMarges(rcMarges); // the end of a long caption is cut
    m_pclChamp->ModifieRect(rc);
}
