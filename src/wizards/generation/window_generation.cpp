/*
 * Builds a window from a plan: an object is made from the template, filled with controls for the
 * plan's files and items, and then either opened as a new window or drawn as a preview. The
 * generator works on a list of zones, copied from the model and then moved, shared and stretched.
 * Forms are laid out first because they change the size of their zone and push others; the window
 * is then resized, and tables, search fields and buttons are put into the final rectangles.
 * Anchors are collected on the way and written last. For the kind of generation whose code fills
 * the window, the bindings are removed again.
 */
#include "wizards/generation/window_generation.h"

#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/live_values.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/window_plan.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "templates/model/rad_pattern_zones.h"

#include <algorithm>

namespace {
// MARGE is left between the zones and the edge of the window, ECART between neighbouring controls
// or parts.
constexpr int MARGE = 10, ECART = 8;
constexpr int EN_LECTURE = 1; // state of a control

// For one run of Remplit: zones, size and anchors add up in the members. Editor, object and plan
// are held by reference and have to outlive it.
class CGenerateur
{
public:
    CGenerateur(IEditeurFenetre& clEditeur, CObjetFenetre& clObjet, const stPLANFENETRE& st)
        : m_clEditeur(clEditeur), m_clObjet(clObjet), m_st(st)
    {
    }

    void Remplit()
    {
        // Has to come before RetireDecor: nGetBande measures controls of the template that are
        // removed there.
        PlaceZones();
        RetireDecor();
        // Forms first: what lies below them makes room when they are higher than the model has them.
        for (stZONE& stZone : m_tabZones)
            if (stZone.pst->nType == ZONE_FICHE) Fiche(stZone);
        // m_taille is the room for the zones, so the borders are added to it. It is final only
        // now, as Fiche can widen the window and move its lower edge.
        const RECT rcBords = m_clEditeur.GetBordsFenetre(m_clObjet);
        m_clEditeur.RedimensionneFenetre(
            m_clObjet, {m_taille.cx + rcBords.left + rcBords.right, m_taille.cy + rcBords.top + rcBords.bottom});
        // The order of the tests decides: a zone of buttons that has bBoutonsRecherche gets the
        // search field, and a table stays a table whatever its flag says.
        for (const stZONE& stZone : m_tabZones)
            if (stZone.pst->nType == ZONE_TABLE || stZone.pst->nType == ZONE_REPETEE)
                Table(stZone);
            else if (stZone.pst->bBoutonsRecherche)
                Recherche(stZone);
            else if (stZone.pst->nType == ZONE_BOUTONS)
                Boutons(stZone);
        for (const auto& [pcl, stAncrage] : m_tabAncrages) stAncrage.Ecrit(*pcl);
    }

private:
    // A zone at work. rc and stAncrage are copies that change; pst points into the plan's model,
    // and pstFichier into its files. The latter can be null just for zones of buttons, which
    // PlaceZones keeps without a file.
    struct stZONE
    {
        const stZONEMODELE* pst;
        const stFICHIERPLAN* pstFichier;
        RECT rc;
        stANCRAGE stAncrage;
    };

    // Files are numbered from 1, and 0 means the first as well; null past the last one.
    const stFICHIERPLAN* pGetFichier(int nFichier) const
    {
        const std::size_t n = std::max(nFichier, 1) - 1;
        return n < m_st.tabFichiers.size() ? &m_st.tabFichiers[n] : nullptr;
    }

    // Zones of files that aren't there leave their room to those of the same name, or to the one above them.
    void PlaceZones()
    {
        // Brings the layout into the range of the model and makes it an index: with 3 variants,
        // layout 5 gives 2 and layout 0 gives 0.
        const std::size_t nVariante = std::clamp(m_st.nMiseEnPage, 1, m_st.pstModele->nNbVariantes) - 1;
        const auto Ajoute = [&](const stZONEMODELE& st, int nFichier) {
            const auto& stVariante = st.tabVariantes[nVariante];
            m_tabZones.push_back({&st, pGetFichier(nFichier), stVariante.rc, {.nBits = stVariante.nAncrage}});
        };
        for (const stZONEMODELE& st : m_st.pstModele->tabZones) {
            const RECT& rc = st.tabVariantes[nVariante].rc;
            // A zone without its file isn't added. The last zone placed takes over its room,
            // provided that it ends above it; a neighbour at its side doesn't grow.
            if (st.nType == ZONE_BOUTONS || pGetFichier(st.nFichier))
                Ajoute(st, st.nFichier);
            else if (!m_tabZones.empty() && m_tabZones.back().rc.bottom <= rc.top)
                m_tabZones.back().rc.bottom = rc.bottom;
            // A secondary zone is repeated for the files beyond those that the model knows: with 2
            // in the model and 4 in the plan, files 3 and 4 get one each. They have the same
            // rectangle until Partage separates them.
            for (int n = m_st.pstModele->nNbFichiers; st.bSecondaire && pGetFichier(++n);) Ajoute(st, n);
            m_taille = {std::max(m_taille.cx, rc.right + MARGE), std::max(m_taille.cy, rc.bottom + MARGE)};
        }
        // Called for the main zones, which gather the secondary ones of their name themselves.
        for (stZONE& stZone : m_tabZones)
            if (!stZone.pst->bSecondaire) Partage(stZone);
        const int nBande = nGetBande();
        for (stZONE& stZone : m_tabZones) OffsetRect(&stZone.rc, nBande, 0);
        m_taille.cx += nBande;
        if (!bMobile()) return;
        // The difference can be negative: zones then shrink or move back by the same rules.
        const SIZE taille = OccupeEcran();
        Agrandit(taille.cx - m_taille.cx, taille.cy - m_taille.cy);
    }

    // Zones keep their distance from the edges of the window, as their anchors say.
    void Agrandit(int dx, int dy)
    {
        m_taille = {m_taille.cx + dx, m_taille.cy + dy};
        for (stZONE& stZone : m_tabZones) {
            const stANCRAGE& st = stZone.stAncrage;
            // Vertical rates share the growth out: a zone with half of TAUX_ENTIER as nTauxBas
            // moves by 50 when the window gets 100 higher. The product comes before the division,
            // or the integer result would be 0 for rates below the whole.
            OffsetRect(&stZone.rc, st.nBits & ANCRAGE_DROITE ? dx : 0,
                       st.nBits & ANCRAGE_BAS ? dy * st.nTauxBas / TAUX_ENTIER : 0);
            if (st.nBits & ANCRAGE_LARGEUR) stZone.rc.right += dx;
            if (st.nBits & ANCRAGE_HAUTEUR) stZone.rc.bottom += dy * st.nTauxHauteur / TAUX_ENTIER;
        }
    }

    // What the template has along the left edge: controls stand beside it.
    int nGetBande() const
    {
        constexpr int LARGEUR_MAX = 30;
        int nBande = 0;
        for (int i = 0; i < m_clEditeur.nGetNbElements(m_clObjet); ++i) {
            CEBase* pcl = m_clEditeur.pGetElement(m_clObjet, i);
            const RECT rc = pcl ? m_clEditeur.GetRectElement(m_clObjet, pcl) : RECT{};
            // Counts what begins at the left edge or before it, is at most 30 wide and is higher
            // than wide. The empty rectangle of a missing element fails the last test.
            if (rc.left <= 0 && rc.right <= LARGEUR_MAX && rc.nHauteur() > rc.nLargeur())
                nBande = std::max(nBande, static_cast<int>(rc.right));
        }
        return nBande;
    }

    // The decoration comes again with the template's looks, without what the window has by then: the template may have
    // been a window of this very kind.
    void RetireDecor()
    {
        const CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
        // From the last to the first, since each removal shifts the children behind it. Action
        // bars stay.
        for (int i = clFenetre.nGetNbEnfants(); i-- > 0;)
            if (CEBase* pcl = clFenetre.pGetEnfantBase(i); pcl->bEstChamp() && !pcl->pCastCEActionBar())
                m_clEditeur.RetireElement(m_clObjet, *pcl);
    }

    // Parts of one zone stand one below the other, also when the window grows. Two have room; more make it higher.
    void Partage(stZONE& stZone)
    {
        std::vector<stZONE*> tab{&stZone};
        for (stZONE& st : m_tabZones)
            if (st.pst->bSecondaire && st.pst->sNom == stZone.pst->sNom) tab.push_back(&st);
        // Half of the zone without the gap, for any number of parts: 208 high gives 100 each. A
        // third part then needs 108 more, and the zone becomes 316, which is three times 100 and
        // two gaps.
        const int nParts = static_cast<int>(tab.size()), nHaut = (stZone.rc.nHauteur() - ECART) / 2;
        if (nParts < 2) return;
        // Done while stZone still has its whole height, since its lower edge tells which zones lie
        // below.
        PousseDessous(stZone, (nParts - 2) * (nHaut + ECART));
        int y = stZone.rc.top, nRang = 0;
        for (stZONE* pst : tab) {
            pst->rc.top = y;
            pst->rc.bottom = y + nHaut;
            y += nHaut + ECART;
            if (pst->stAncrage.nBits & ANCRAGE_HAUTEUR) {
                // With three parts each takes a third of the growth, and the third part also moves
                // down by two thirds, the growth of those above it. The first part doesn't move.
                if (nRang) pst->stAncrage.nBits |= ANCRAGE_BAS;
                pst->stAncrage.nTauxBas = nRang * TAUX_ENTIER / nParts;
                pst->stAncrage.nTauxHauteur = TAUX_ENTIER / nParts;
            }
            ++nRang;
        }
    }

    // The window fills the screen, with a bar of its own; returns what that and the system's leave for its zones.
    SIZE OccupeEcran() const
    {
        CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
        // Written before the margins are updated and the frame is asked for, because the useful
        // size depends on the bars.
        for (const int nPropriete : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
            clFenetre.bEcritProp(nPropriete, 1);
        clFenetre.MajMargesCadre();
        const CFenPlateformeMobile* pclRegles = clFenetre.pGetPlateforme()->pGetPlateformeMobile();
        // Without rules for the platform, the whole screen counts as room.
        return pclRegles ? pclRegles->GetTailleUtile(RemplitInfoCadreFenetre(clFenetre), false)
                         : m_clEditeur.pGetPlateforme(m_clObjet)->GetTaille();
    }

    bool bMobile() const
    {
        // A platform that gives no width is treated like the desktop: there is no screen to fill.
        IPlateforme* pcl = m_clEditeur.pGetPlateforme(m_clObjet);
        return pcl && pcl->nGetCode() != PLATEFORME_BUREAU && pcl->GetTaille().cx > 0;
    }

    // Fingers need more than the mouse.
    int nHauteurTouchee(const RECT& rc, const stZONE& stZone) const
    {
        constexpr int DOIGT = 40;
        // At least 40 high, but not beyond the zone: a field of 25 in a zone of 30 gets 30.
        // Controls that are higher already keep their height.
        return bMobile() ? std::max(rc.nHauteur(), std::min(DOIGT, stZone.rc.nHauteur())) : rc.nHauteur();
    }

    void Place(CEBase& clChamp, const RECT& rc)
    {
        m_clEditeur.bEcritProprieteEntier(clChamp, PROP_XINITIAL, rc.left);
        m_clEditeur.bEcritProprieteEntier(clChamp, PROP_YINITIAL, rc.top);
        m_clEditeur.bEcritProprieteEntier(clChamp, PROP_LARGEURINITIALE, rc.nLargeur());
        m_clEditeur.bEcritProprieteEntier(clChamp, PROP_HAUTEURINITIALE, rc.nHauteur());
    }

    // A caption Colour with 3 elements gives the lines Colour 1, Colour 2 and Colour 3; a single
    // element keeps the caption as it is.
    static CXYString sLibellesCases(const CXYString& sLibelle, int nDimension) // a line for each
    {
        if (nDimension <= 1) return sLibelle;
        CXYString s;
        for (int i = 1; i <= nDimension; ++i)
            s.nAjouteFormate(i == 1 ? u"%s %d" : u"\n%s %d", sLibelle.sGetChaine(), i);
        return s;
    }

    // The controls of an item: one for each element of an array, but for boxes, which show them all.
    void CreeChamps(const stRUBRIQUEPLAN& st, std::vector<CEBase*>& tabChamps)
    {
        IRubriqueGenerique& cl = *st.clRubrique;
        const CXYString sNom =
            sNomSelonCharte(m_clEditeur.nGetTypeChampPourRubrique(cl), sNomElementValide(cl.sGetNom()));
        // A dimension of 0 counts as one element. When a control can't be made the loop ends, and
        // those before it stay in the list.
        for (int i = 1; i <= std::max<int>(cl.nGetDimension(), 1); ++i) {
            CEBase* pclChamp = m_clEditeur.pCreeChampPourRubrique(m_clObjet, cl, sNom);
            if (!pclChamp) return;
            const bool bCases = m_clEditeur.nGetTypeChamp(pclChamp) == TYPE_INTERRUPTEUR;
            CXYString sLibelle = st.sLibelle;
            if (cl.nGetDimension() > 1 && !bCases) {
                // The plan has no caption, so the one that the new control brought along is
                // numbered.
                if (sLibelle.bEstVide()) m_clEditeur.bLitProprieteTexte(*pclChamp, PROP_LIBELLE, sLibelle);
                sLibelle = sChaineFormatee(u"%s %d", sLibelle.sGetChaine(), i);
                // The new control is bound to the item; here it gets its own element, counted from
                // 1.
                m_clEditeur.bEcritProprieteTexte(*pclChamp, PROP_LIENOB,
                                                 sChaineFormatee(u"%s.%s[%d]", cl.pGetFichier()->sGetNom().sGetChaine(),
                                                                 cl.sGetNom().sGetChaine(), i));
            }
            if (!sLibelle.bEstVide() && bCases)
                m_clEditeur.FixeOptionsDepuisTexte(m_clObjet, *pclChamp, sLibellesCases(sLibelle, cl.nGetDimension()));
            else if (!sLibelle.bEstVide())
                m_clEditeur.EcritProprieteTexteTousAgencementsObjet(m_clObjet, pclChamp, PROP_LIBELLE, sLibelle);
            // After the caption, which changes the size that Fiche is going to measure.
            m_clEditeur.RecalculeTailleElement(m_clObjet, pclChamp);
            AjusteAuLibelle(*pclChamp->pCastCEChamp(), true);
            tabChamps.push_back(pclChamp);
            if (bCases) return;
        }
    }

    // Controls one below the other, in a second column when that is needed and there is room.
    void Fiche(stZONE& stZone)
    {
        constexpr int LARGEUR_COLONNE = 230;
        std::vector<CEBase*> tabChamps;
        // The file can't be null here: PlaceZones adds a zone of this type only with its file.
        for (const stRUBRIQUEPLAN& st : stZone.pstFichier->tabRubriques) CreeChamps(st, tabChamps);
        if (tabChamps.empty()) return;
        int nTotal = 0;
        for (CEBase* pcl : tabChamps) nTotal += m_clEditeur.GetRectElement(m_clObjet, pcl).nHauteur() + ECART;
        // Two columns need a list that is higher than the zone and a width of at least 460.
        const int nColonnes = nTotal > stZone.rc.nHauteur() && stZone.rc.nLargeur() >= 2 * LARGEUR_COLONNE ? 2 : 1;
        const int nPart = (stZone.rc.nLargeur() - (nColonnes - 1) * 2 * ECART) / nColonnes;
        // Rounded up, so that the first column takes the odd one: 5 controls are split into 3 and
        // 2.
        const auto nParColonne = (std::ssize(tabChamps) + nColonnes - 1) / nColonnes;
        int x = stZone.rc.left, nBas = stZone.rc.top;
        for (auto it = tabChamps.begin(); it != tabChamps.end();) {
            // Moves on to the start of the next column and returns that of this one; the minimum
            // keeps the last step from going past the end.
            const auto itDebut = std::exchange(it, it + std::min(nParColonne, tabChamps.end() - it));
            const std::vector<CEBase*> tabColonne(itDebut, it);
            int y = stZone.rc.top;
            for (CEBase* pcl : tabColonne) {
                const RECT rc = m_clEditeur.GetRectElement(m_clObjet, pcl);
                const int nHaut = nHauteurTouchee(rc, stZone);
                // Boxes begin at the top of theirs: they stand in the middle of the line.
                const int nMarge =
                    m_clEditeur.nGetTypeChamp(pcl) == TYPE_INTERRUPTEUR ? (nHaut - rc.nHauteur()) / 2 : 0;
                // A box 20 high in a line of 40 gets 10 above and below and keeps its own height.
                Place(*pcl, {x, y + nMarge, x + rc.nLargeur(), y + nHaut - nMarge});
                y += nHaut + ECART;
            }
            nBas = std::max(nBas, y - ECART);
            // Before the widths are measured, as aligning the captions can change them.
            AligneLibelles(tabColonne);
            int nLargeur = nPart;
            for (CEBase* pcl : tabColonne)
                if (!bMobile()) nLargeur = std::max(nLargeur, nLargeurMin(*pcl));
            // Texts fill their column, and nothing reaches out of it. Captions of boxes are longer in other languages.
            for (CEBase* pcl : tabColonne) {
                const RECT rc = m_clEditeur.GetRectElement(m_clObjet, pcl);
                int nTypeSaisie = -1;
                m_clEditeur.bLitProprieteEntier(*pcl, PROP_TYPESAISIE, nTypeSaisie);
                const int nType = m_clEditeur.nGetTypeChamp(pcl);
                const bool bTexte = nType == TYPE_INTERRUPTEUR || (nType == TYPE_SAISIE && nTypeSaisie == 0);
                // Controls that aren't texts keep their width unless they reach out of the column.
                if (bTexte || rc.right > x + nLargeur) Place(*pcl, {rc.left, rc.top, x + nLargeur, rc.bottom});
                if (const int nBits = (bTexte ? ANCRAGE_LARGEUR : 0) | (x > stZone.rc.left ? ANCRAGE_DROITE : 0)) {
                    // With two columns each takes half of the growth: the second moves by the half
                    // that the first one grows, and grows by the other half.
                    const int nTaux = TAUX_ENTIER / nColonnes;
                    m_tabAncrages.push_back({pcl, {.nBits = nBits, .nTauxDroite = nTaux, .nTauxLargeur = nTaux}});
                }
            }
            x += nLargeur + 2 * ECART;
        }
        // The last step added a gap that isn't needed. If the columns end beyond the zone, the
        // window is widened by the difference, and the other zones follow their anchors.
        Agrandit(std::max(x - 2 * ECART - stZone.rc.right, 0), 0);
        // Few fields leave no empty band, but room for the buttons beside them.
        constexpr int HAUTEUR_MIN = 100;
        // On the phone the zone doesn't shrink. Elsewhere a form of 60 in a zone of 300 is cut to
        // 100, and what lies below moves up by 200.
        const int nBord = bMobile() ? stZone.rc.bottom : stZone.rc.top + HAUTEUR_MIN;
        PousseDessous(stZone, std::max(nBas, nBord) - stZone.rc.bottom);
    }

    // Boxes show their whole text, and a field a date or a name beside its caption.
    int nLargeurMin(CEBase& clChamp) const
    {
        constexpr int CORPS = 140;
        const int nLargeur = m_clEditeur.GetRectElement(m_clObjet, &clChamp).nLargeur();
        if (m_clEditeur.nGetTypeChamp(&clChamp) == TYPE_INTERRUPTEUR) return nLargeur;
        IEditeurFenetre::stLIBELLECHAMP st;
        const bool bLibelle = m_clEditeur.bGetGeometrieLibelle(clChamp, st);
        // The body may shrink to 140, and the caption keeps its room: a field 400 wide with a body
        // of 300 needs 240. A field that is narrower already isn't made wider.
        return std::min(nLargeur, CORPS + (bLibelle ? static_cast<int>(nLargeur - st.rcCorps.nLargeur()) : 0));
    }

    // Captions that stand before their field get the room of the longest.
    void AligneLibelles(std::vector<CEBase*> tabChamps)
    {
        // Leaves out controls without a caption and those whose caption isn't entirely before the
        // body. The vector is a copy, so the caller's column stays complete.
        std::erase_if(tabChamps, [&](CEBase* pcl) {
            IEditeurFenetre::stLIBELLECHAMP st;
            return !m_clEditeur.bGetGeometrieLibelle(*pcl, st) || st.rcCorps.left < st.rcLibelle.right;
        });
        m_clEditeur.AligneChamps(m_clObjet, nullptr, tabChamps, ALIGNE_GAUCHES);
    }

    // Pushes what lies below the zone down, or up when the number is negative.
    void PousseDessous(const stZONE& stFiche, int nDepassement)
    {
        if (nDepassement == 0) return;
        // Kept apart, as the loop changes the zone's own edge and would otherwise compare the
        // later zones with the new one.
        const int nLimite = stFiche.rc.bottom;
        for (stZONE& stZone : m_tabZones) {
            if (stZone.rc.top >= nLimite) OffsetRect(&stZone.rc, 0, nDepassement);
            // Compared by address: the caller has to pass an element of m_tabZones, not a copy.
            if (&stZone == &stFiche) stZone.rc.bottom += nDepassement;
        }
        m_taille.cy += nDepassement;
        if (!bMobile()) return;
        // The screen can't grow, so the window scrolls. Boutons reads this and then doesn't hold
        // its buttons at the lower edge.
        m_bDefile = true;
        m_clObjet.pGetFenetre()->bEcritProp(PROP_ATTASCENSEURAUTO, 1);
    }

    void Table(const stZONE& stZone)
    {
        IFichierGenerique& clFichier = *stZone.pstFichier->clFichier;
        CEBase* pclTable = m_clEditeur.pCreeChampPourFichier(
            m_clObjet, clFichier, sChaineFormatee(u"TABLE_%s", sNomElementValide(clFichier.sGetNom()).sGetChaine()));
        if (!pclTable) return;
        if (bMobile()) m_clEditeur.bEcritProprieteEntier(*pclTable, PROP_ETATINITIAL, EN_LECTURE); // forms write there
        // Superfluous columns go first, so that DisposeColonnes shares the width among those that
        // stay. LimiteLignes comes after Place because it measures the table's height.
        GardeColonnes(*pclTable, stZone.pstFichier->tabRubriques);
        Place(*pclTable, stZone.rc);
        DisposeColonnes(*pclTable, stZone);
        Rattache(*pclTable, *stZone.pstFichier);
        if (CEChampTableBase* pcl = pclTable->pCastCEChampTableBase()) LimiteLignes(*pcl);
        m_tabAncrages.emplace_back(pclTable, stZone.stAncrage);
    }

    // Pictures make rows high, and zones are shared: a table shows several records.
    static void LimiteLignes(CEChampTableBase& clTable)
    {
        constexpr int LIGNES_VUES = 2;
        // Half of what headers and borders leave: a table of 260 with 60 outside its rows allows
        // rows of 100. Lower rows aren't touched.
        const int nPlace = (clTable.GetTaille().cy - clTable.nGetHauteurHorsLignes()) / LIGNES_VUES;
        if (clTable.nGetHauteurLigneTotale(true) > nPlace) clTable.FixeHauteurLigneTotale(nPlace, true);
    }

    // A table on another file than the window's shows only the records that belong to the one that the controls show,
    // under its name.
    void Rattache(CEBase& clTable, const stFICHIERPLAN& st)
    {
        IFichierGenerique &clFichier = *st.clFichier, &clPremier = *m_st.tabFichiers.front().clFichier;
        const CXYString sFichier = clPremier.sGetNom();
        // A table on the window's first file is the list of its records itself and needs neither
        // filter nor title.
        if (clFichier.sGetNom() == sFichier) return;
        m_clEditeur.EcritProprieteTexteTousAgencementsObjet(m_clObjet, &clTable, PROP_LIBELLE,
                                                            st.sLibelle.bEstVide() ? clFichier.sGetNom() : st.sLibelle);
        IProjetHote* pclProjet = pGetProjetCourant();
        // The first name is the key in the table's file, the second its counterpart in the
        // window's. Without a project or a link there is no filter, but the caption has been set.
        const auto [sCle, sCleAutre] =
            GetLien(pclProjet ? pclProjet->pGetAnalyse() : nullptr, clFichier.sGetNom(), sFichier);
        if (m_st.eGenre != GENERATION_RAD || sCle.bEstVide()) return;
        const auto tabCles = tabGetColonnes(clFichier, sCle), tabAutres = tabGetColonnes(clPremier, sCleAutre);
        CXYString sFiltre;
        // Keys of several items are compared item by item, joined by AND. The part after the colon
        // names an item of the window's file. If the keys differ in length, the shorter one
        // decides.
        for (std::size_t i = 0; i < std::min(tabCles.size(), tabAutres.size()); ++i)
            sFiltre.nAjouteFormate(i ? u" AND \"%s\" = :\"%s\".\"%s\"" : u"\"%s\" = :\"%s\".\"%s\"",
                                   tabCles[i].sGetChaine(), sFichier.sGetChaine(), tabAutres[i].sGetChaine());
        m_clEditeur.bEcritProprieteTexte(clTable, PROP_FILTRE, sFiltre);
    }

    // The items that make a key up, or the key itself.
    static std::vector<CXYString> tabGetColonnes(IFichierGenerique& clFichier, const CXYString& sCle)
    {
        std::vector<CXYString> tab;
        const auto clCle = clFichier.pGetRubrique(sCle);
        for (const WORD n : clCle ? clCle->tabGetComposantes() : std::vector<WORD>())
            tab.push_back(clFichier.pGetRubrique(n)->sGetNom());
        // A key that isn't made up of others, or that the file doesn't know, stands for itself, so
        // the result has at least one name.
        return tab.empty() ? std::vector{sCle} : tab;
    }

    // Texts share what the other columns leave, and grow with the table.
    void DisposeColonnes(CEBase& clTable, const stZONE& stZone)
    {
        constexpr int BORDS = 20; // frame and scroll bar
        constexpr int SERRE = 10; // what a column can do without
        std::vector<std::pair<CEBase*, int>> tab;
        // Becomes negative when the columns are wider than the table.
        int nReste = stZone.rc.nLargeur() - BORDS;
        for (int i = 0; i < clTable.nGetNbEnfants(); ++i) {
            CEBase* pcl = clTable.pGetEnfantBase(i);
            int nLarge = 0;
            m_clEditeur.bLitProprieteEntier(*pcl, PROP_LARGEURINITIALE, nLarge);
            nReste -= nLarge;
            tab.emplace_back(pcl, nLarge);
        }
        // Takes away a small excess, at most 10 for each column: 25 too many over 3 columns is
        // rounded up to 9 each. With a larger excess the widths stay and the table scrolls.
        if (const int nPris = bMobile() ? 0 : -nReste; nPris > 0 && nPris <= SERRE * std::ssize(tab)) {
            for (auto& [pcl, nLarge] : tab) // a scroll bar for some pixels helps nobody
                m_clEditeur.bEcritProprieteEntier(*pcl, PROP_LARGEURINITIALE,
                                                  nLarge -= (nPris + std::ssize(tab) - 1) / std::ssize(tab));
            nReste = 0;
        }
        const auto itAutres = std::stable_partition(tab.begin(), tab.end(), [](const auto& st) {
            const CEColonneDeTable* pcl = st.first->pCastCEColonneDeTable();
            return pcl && pcl->nGetTypeContenu() == CONTENU_SAISIE && pcl->nLitProp(PROP_TYPESAISIE) == SAISIE_TEXTE;
        });
        // If there are texts, they alone share the rest; if there are none, all columns do.
        // Columns taken out here keep the width written before.
        if (itAutres != tab.begin()) tab.erase(itAutres, tab.end());
        const int nNombre = static_cast<int>(tab.size());
        for (const auto& [pcl, nLarge] : tab) {
            // Rounded down: 100 left for 3 texts gives each 33, and the last pixel stays free.
            if (nReste > 0) m_clEditeur.bEcritProprieteEntier(*pcl, PROP_LARGEURINITIALE, nLarge + nReste / nNombre);
            if (stZone.stAncrage.nBits & ANCRAGE_LARGEUR)
                m_tabAncrages.push_back({pcl, {.nBits = ANCRAGE_LARGEUR, .nTauxLargeur = TAUX_ENTIER / nNombre}});
        }
    }

    // With the user's titles.
    void GardeColonnes(CEBase& clTable, const std::vector<stRUBRIQUEPLAN>& tabRubriques)
    {
        // Backwards, since a removed column shifts those behind it.
        for (int i = clTable.nGetNbEnfants() - 1; i >= 0; --i) {
            CXYString sLiaison;
            CEBase* pclColonne = clTable.pGetEnfantBase(i);
            m_clEditeur.bLitProprieteTexte(*pclColonne, PROP_LIENOB, sLiaison);
            const std::u16string_view s(sLiaison.sGetChaine());
            const auto it = std::ranges::find_if(tabRubriques, [&](const stRUBRIQUEPLAN& st) {
                // The dot belongs to the comparison: without it, an item NOM would also keep the
                // column of PRENOM.
                const std::u16string sRubrique = std::u16string(u".") + st.clRubrique->sGetNom().sGetChaine();
                // For an array, the index is cut off before comparing: FILE.ITEM[2] becomes
                // FILE.ITEM.
                return s.ends_with(sRubrique) || (st.clRubrique->nGetDimension() > 1 && // each element has a column
                                                  s.substr(0, s.rfind(u'[')).ends_with(sRubrique));
            });
            if (it == tabRubriques.end())
                m_clEditeur.SupprimeColonne(m_clObjet, clTable, i);
            else if (!it->sLibelle.bEstVide()) {
                m_clEditeur.EcritProprieteTexteTousAgencementsObjet(m_clObjet, pclColonne, PROP_TITRE, it->sLibelle);
                ElargitPourTitre(*pclColonne, it->sLibelle);
            }
        }
    }

    // The column was as wide as the item's own title needs.
    void ElargitPourTitre(CEBase& clColonne, const CXYString& sTitre)
    {
        constexpr int BOUTONS = 42; // to search and to keep in place, with their margins
        int nLarge = 0;
        m_clEditeur.bLitProprieteEntier(clColonne, PROP_LARGEURINITIALE, nLarge);
        CClientDC clDC(nullptr);
        const int nVoulue =
            static_cast<int>(clDC.GetTextExtent(sTitre.sGetChaine(), sTitre.nGetLongueur()).cx) + BOUTONS;
        // Widens and doesn't narrow: a short title leaves the room that the contents need.
        if (nLarge < nVoulue) m_clEditeur.bEcritProprieteEntier(clColonne, PROP_LARGEURINITIALE, nVoulue);
    }

    // With that text, in each language of the window.
    static void Intitule(CEBase& clChamp, const CXYString& sLibelle)
    {
        const CTStringPL clTextes(sLibelle);
        // Goes through the control's own layouts, as it can have more languages than the text;
        // pszGetTexteDisponible is asked for each.
        for (int i = 0; i < clChamp.nGetNbAgencements(); ++i) {
            const int nLangue = clChamp.nGetNumeroAgencement(i);
            clChamp.bEcritPropAgencement(PROP_LIBELLE,
                                         {nLangue, CAny(clTextes.pszGetTexteDisponible(nullptr, nLangue))});
        }
    }

    void Recherche(const stZONE& stZone)
    {
        CEBase* pclSaisie = m_clEditeur.pCreeOuSelectionneChamp(m_clObjet, TYPE_SAISIE, u"SAI_Recherche", {});
        CEBase* pclBouton = m_clEditeur.pCreeOuSelectionneChamp(m_clObjet, TYPE_BOUTON, u"BTN_Rechercher", {});
        if (!pclSaisie || !pclBouton) return;
        Intitule(*pclSaisie, m_st.sLibelleRecherche);
        Intitule(*pclBouton, m_st.sLibelleRechercher);
        // Measured after the captions were set.
        const RECT rcSaisie = m_clEditeur.GetRectElement(m_clObjet, pclSaisie);
        const RECT rcBouton = m_clEditeur.GetRectElement(m_clObjet, pclBouton);
        constexpr int PICTO = 20; // people like to put one beside its caption
        // The button gets at most a third of the zone: one of 90 asks for 110, but a zone of 300
        // gives it 100. The field takes what is left after the gap.
        const int nBouton = std::min(rcBouton.nLargeur() + PICTO, stZone.rc.nLargeur() / 3);
        const int nFinSaisie = stZone.rc.right - nBouton - ECART;
        const int nBas = stZone.rc.top + nHauteurTouchee(rcSaisie, stZone);
        Place(*pclSaisie, {stZone.rc.left, stZone.rc.top, nFinSaisie, nBas});
        Place(*pclBouton, {nFinSaisie + ECART, stZone.rc.top, stZone.rc.right, nBas});
        // The field takes up the growth of the window, and the button moves along at its right.
        m_tabAncrages.push_back({pclSaisie, {ANCRAGE_LARGEUR}});
        m_tabAncrages.push_back({pclBouton, {ANCRAGE_DROITE}});
    }

    // From the top, or in a low zone from the right.
    void Boutons(const stZONE& stZone)
    {
        // The zone's partner decides which buttons it gets: those for tables if it is a table,
        // otherwise those of the form.
        const bool bTable = std::ranges::any_of(m_tabZones, [&](const stZONE& st) {
            return st.pst->nType == ZONE_TABLE && st.pst->sNom == stZone.pst->sZoneAssociee;
        });
        const std::vector<stBOUTONPLAN>& tab = bTable ? m_st.tabBoutonsTable : m_st.tabBoutonsFiche;
        const bool bCote = stZone.rc.nLargeur() > stZone.rc.nHauteur();
        const int nNombre = static_cast<int>(tab.size()), nBas = m_bDefile ? 0 : ANCRAGE_BAS; // or they hide fields
        int x = stZone.rc.left, y = stZone.rc.top;
        for (int i = 0; i < nNombre; ++i) {
            CEBase* pclBouton = m_clEditeur.pCreeOuSelectionneChamp(m_clObjet, TYPE_BOUTON, tab[i].sNom, {});
            if (!pclBouton) return;
            Intitule(*pclBouton, tab[i].sLibelle);
            if (!tab[i].clAction.bEstVide())
                m_clEditeur.EcritProprieteVariant(m_clObjet, pclBouton, PROP_ATTACTIONCLIC, tab[i].clAction);
            const RECT rc = m_clEditeur.GetRectElement(m_clObjet, pclBouton);
            const int nHaut = nHauteurTouchee(rc, stZone);
            // In a row the buttons share the width: 3 in a zone of 292 get (292 + 8) / 3 - 8,
            // which is 92, if they aren't narrower by themselves. In a column they take the zone's
            // width.
            const int nLarge = bCote ? std::min(rc.nLargeur(), (stZone.rc.nLargeur() + ECART) / nNombre - ECART)
                                     : stZone.rc.nLargeur();
            // Puts the row against the right edge, worked out from the width of the first button.
            if (bCote && i == 0) x = stZone.rc.right - nNombre * (nLarge + ECART) + ECART;
            Place(*pclBouton, {x, y, x + nLarge, y + nHaut});
            (bCote ? x : y) += (bCote ? nLarge : nHaut) + ECART;
            // A row keeps to the right edge and, if the window doesn't scroll, to the lower one. A
            // column follows the right edge just when its zone does.
            m_tabAncrages.push_back(
                {pclBouton, {bCote ? nBas | ANCRAGE_DROITE : stZone.stAncrage.nBits & ANCRAGE_DROITE}});
        }
    }

    IEditeurFenetre& m_clEditeur;
    CObjetFenetre& m_clObjet;
    const stPLANFENETRE& m_st;
    // Grows in PlaceZones only: pointers to its elements are taken after that, in Partage, and
    // PousseDessous compares their addresses.
    std::vector<stZONE> m_tabZones;
    // Room for the zones with margins, without the borders of the window.
    SIZE m_taille{};
    bool m_bDefile = false;                                   // higher than the screen of its phone
    std::vector<std::pair<CEBase*, stANCRAGE>> m_tabAncrages; // set when all have their places
};

// The window's code fills it: what the controls are made for stays in their names, captions and masks.
void Delie(IEditeurFenetre& clEditeur, CObjetFenetre& clObjet)
{
    // Writes just where a binding or a file is set, so other controls aren't changed. The source
    // of a table goes together with its file.
    for (int i = 0; i < clEditeur.nGetNbElements(clObjet); ++i) {
        CEBase* pcl = clEditeur.pGetElement(clObjet, i);
        if (!pcl) continue;
        if (CXYString s; clEditeur.bLitProprieteTexte(*pcl, PROP_LIENOB, s) && !s.bEstVide())
            clEditeur.bEcritProprieteTexte(*pcl, PROP_LIENOB, {});
        if (CXYString s; clEditeur.bLitProprieteTexte(*pcl, PROP_FICHIERPARCOURU, s) && !s.bEstVide()) {
            clEditeur.bEcritProprieteTexte(*pcl, PROP_FICHIERPARCOURU, {});
            clEditeur.bEcritProprieteEntier(*pcl, PROP_ATTSOURCEREMPLISSAGE, 0);
        }
    }
}

// The model is the low word and the layout the high one: model 3 with layout 2 gives 131075.
int nGetFormat(const stPLANFENETRE& st) { return MAKELONG(st.pstModele->nIdentifiant, st.nMiseEnPage); }

CTReference<CObjetFenetre> pRemplit(IEditeurFenetre& clEditeur, const stPLANFENETRE& st)
{
    const CTReference<CObjetFenetre> clObjet =
        clEditeur.pCreeObjetDepuisGabarit(st.sNom, st.sGabarit, nGetFormat(st), st.clPlateforme.pclGet());
    if (!clObjet) return nullptr;
    {
        // Needed while the generator measures and places controls; the braces end it before the
        // object is used further.
        const auto pclSupport = clEditeur.pCreeSupportAuto(*clObjet); // controls know their sizes then
        CGenerateur(clEditeur, *clObjet, st).Remplit();
    }
    // Not before the filling: GardeColonnes recognises the columns by their bindings.
    if (st.eGenre == GENERATION_RID) Delie(clEditeur, *clObjet);
    if (!st.sTitre.bEstVide())
        clEditeur.EcritProprieteTexteTousAgencementsObjet(*clObjet, nullptr, PROP_TITRE, st.sTitre);
    return clObjet;
}
} // namespace

bool bGenereFenetre(IEditeurFenetre& clEditeur, const stPLANFENETRE& st)
{
    const CTReference<CObjetFenetre> clObjet = pRemplit(clEditeur, st);
    if (!clObjet) return false;
    if (!st.sGabarit.bEstVide()) // the new controls have its looks, too
        clEditeur.AppliqueGabarit(*clObjet, st.sGabarit, nGetFormat(st), false);
    clObjet->pGetFenetre()->bEcritProp(PROP_ATTORDREAUTO, 0); // columns are gone through one after the other
    return clEditeur.CreeFenetreDepuisObjet(*clObjet, {});
}

// Fills a whole object like the real generation, so the picture has the same controls, and lets go
// of it afterwards. Null when the object can't be made.
CTReference<IImagePeinture> pGetApercuGeneration(IEditeurFenetre& clEditeur, const stPLANFENETRE& st)
{
    const CTReference<CObjetFenetre> clObjet = pRemplit(clEditeur, st);
    return clObjet ? clEditeur.AppliqueGabarit(*clObjet, st.sGabarit, nGetFormat(st), true) : nullptr;
}
