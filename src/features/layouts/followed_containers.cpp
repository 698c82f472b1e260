#include "features/layouts/followed_containers.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_width.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/button_rows.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_cell.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/former_places.h"
#include "features/layouts/frame_captions.h"
#include "features/layouts/free_place.h"
#include "features/layouts/inserted_rows.h"
#include "features/layouts/kept_rows.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/room_in_other_layouts.h"
#include "features/layouts/surrounding_frames.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/narrowed_rows.h"
#include "modifications/tables/column_widths.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <optional>
#include <ranges>
#include <unordered_set>

namespace {
// Whether one control lies in the same row as another one, at its left.
bool bAGauche(const RECT& rc, const RECT& rcAutre)
{
    return rc.right <= rcAutre.left && rc.top < rcAutre.bottom && rc.bottom > rcAutre.top;
}

class CConteneurLibre final : public CConteneurSuivi
{
public:
    CConteneurLibre(CEBase& clConteneur, const CListeElementsBase& tabVenus, eVENUS eVenus, bool bNeuf,
                    CPlacesAvant* pclAvant)
        : m_clConteneur(clConteneur),
          m_clCroissance(clConteneur, bNeuf || pclAvant),
          m_bFenetre(&clConteneur == clConteneur.pGetFenetre()),
          m_rcClient(rcGetClient(clConteneur)),
          m_eVenus(eVenus),
          m_pclAvant(pclAvant)
    {
        const CAgencementEdManager& clManager = *CAgencementEdManager::pGetManager(clConteneur);
        for (CEBase* pcl : tabVenus) {
            const bool bTaille = clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE);
            m_tabVenus.push_back({pcl, pcl->GetRect(), tailleVue(*pcl), bDebutVu(*pcl), bTaille,
                                  bTaille || clManager.bEstDissociee(*pcl, PROP_YINITIAL), stANCRAGE::stLit(*pcl).nBits,
                                  tabGetColonnes(clManager, *pcl)});
        }
        for (CEBase* pcl : tabGetEnfants(clConteneur))
            if (pcl->bEstChamp() && !std::ranges::count(tabVenus, pcl)) m_tabVoisins.emplace_back(pcl, pcl->GetRect());
        CVoisins tabTous = m_tabVoisins;
        for (const stVENU& st : m_tabVenus) tabTous.emplace_back(st.pcl, st.rc);
        m_clInseres = CRangsInseres(tabTous);
        std::ranges::sort(m_tabVenus, {}, [this](const stVENU& st) { return m_clInseres.nGetRang(*st.pcl); });
        if (eVenus != eVENUS::COPIES && !m_pclAvant && tabVenus.size() > 1) m_clEnsemble.emplace(clConteneur, tabVenus);
        if (!m_pclAvant) return;
        m_clBoutons.emplace(clConteneur);
        m_clRangs.emplace(clConteneur, *m_pclAvant, m_clInseres);
    }

    void MetAEchelle(int nDe, int nVers) override
    {
        const auto Met = [=](RECT& rc) { rc = rcAEchelle(rc, nDe, nVers); };
        Met(m_rcClient);
        if (m_clEnsemble) m_clEnsemble->MetAEchelle(nDe, nVers);
        if (m_clBoutons) m_clBoutons->MetAEchelle(nDe, nVers);
        if (m_clRangs) m_clRangs->MetAEchelle(nDe, nVers);
        for (auto& [pcl, rc] : m_tabVoisins) Met(rc);
        for (stVENU& st : m_tabVenus) {
            Met(st.rc);
            st.vue = rcAEchelle({0, 0, st.vue.cx, st.vue.cy}, nDe, nVers).GetTaille();
            for (int& n : st.tabColonnes) n = MulDiv(n, nVers, nDe);
        }
    }

    void Etale() const override
    {
        m_tabRamenes.clear();
        Elargit();
        const bool bCommeIci = bPlusVusCommeIci();
        for (const stVENU& st : m_tabVenus) {
            if (const RECT rc = rcCommeIci(st); bCommeIci)
                st.pcl->Deplace({rc.left, rc.top});
            else
                SuitConteneur(st);
            const SIZE taille = bCommeIci ? st.rc.GetTaille() : GetTailleLa(st);
            if (taille != st.pcl->GetTaille()) st.pcl->ModifieTaille(taille, true);
            SuiventColonnes(st);
            Retrecit(st);
        }
        RameneSiMoinsVus(); // what they hold has as much room as they have there
    }

    LONG nPlace() const override
    {
        const bool bRanges = bRangeEnsemble();
        if (m_clEnsemble && m_tabVoisins.empty()) {
            const RECT rcContenu = rcGetUnionLa(m_tabVenus);
            m_yFin = rcContenu.bottom;
            m_nMarge = nMargeBas(m_rcClient.bottom - rcGetUnion(m_tabVenus).bottom);
            return m_clCroissance.nAgrandit(rcContenu);
        }
        const RECT rcPlace = m_clCroissance.rcGetPlace();
        for (const stVENU& st : m_tabVenus) { // what lies below the window here doesn't make it higher there
            RECT rc = st.pcl->GetRect();
            if (!m_bFenetre || st.rc.top < m_rcClient.bottom ||
                !bRameneDans(rc, {rcPlace.left, rcPlace.top, rcPlace.right, rcPlace.bottom - MARGE}))
                continue;
            st.pcl->Deplace({rc.left, rc.top});
        }
        const std::vector<stENTOURE> tabEntoures = tabGetEntoures();
        const LONG yAvant = nGetBasVoisins();
        LONG yBas = yAvant;
        for (const stVENU& st : m_tabVenus)
            if (const RECT* prcAvant = prcGetAvant(st)) yBas = std::max(yBas, prcAvant->bottom);
        m_nMarge = nMargeBas(rcGetClient(m_clConteneur).bottom - yBas);
        if (m_clBoutons) SuiventBoutons();
        GardePlaces(rcPlace);
        if (m_clRangs) m_clRangs->Garde();
        Degage(rcPlace, bRanges || m_eVenus == eVENUS::COPIES);
        if (m_bFenetre || m_pclAvant) Entourent(tabEntoures);
        const LONG yApres = nGetBasVoisins(), yPousses = yApres > yAvant ? yApres : 0;
        RECT rcContenu = rcGetUnionLa(m_tabVenus);
        rcContenu.bottom = std::max(rcContenu.bottom, yPousses);
        m_yFin = yPousses || rcContenu.bottom > rcGetClient(m_clConteneur).bottom ? rcContenu.bottom : 0;
        return std::max(m_clCroissance.nAgrandit(rcContenu), m_bFenetre ? yPousses : 0);
    }

    LONG nFaitPlace() const override { return m_clCroissance.nFaitPlace(m_yFin, m_nMarge); }

private:
    struct stVENU
    {
        CEBase* pcl;
        RECT rc; // here
        SIZE vue;
        bool bDebutVu, bTaillePropre, bPlacePropre;
        int nAncrage;                 // here
        std::vector<int> tabColonnes; // widths that all layouts share, in a table that doesn't scroll
    };

    // Those that came together and are wider than it is there are broken into rows, and stay together.
    bool bRangeEnsemble() const
    {
        if (!m_clEnsemble) return false;
        const RECT rcIci = rcGetUnion(m_tabVenus);
        const stAUTOUR st = stGetAutour(rcIci, m_tabVoisins, m_rcClient, rcGetClient(m_clConteneur));
        if (rcIci.nLargeur() <= st.rcLa.nLargeur() && !m_tabVoisins.empty()) return false;
        CRangsRetrecis clRangs = *m_clEnsemble;
        clRangs.Encadre(st.rcIci, st.rcLa);
        const bool bSerres = clRangs.bSerres();
        if (bSerres) clRangs.nRange();
        return bSerres;
    }

    // What the template put beside others, and has no room beside them there, stays where it was if that is free.
    void GardePlaces(const RECT& rcPlace) const
    {
        const auto bCouvre = [](const stRANG& stAutre, const CEBase* pcl) {
            return stAutre.pcl != pcl && stAutre.pcl->bTesteEtat(ETAT_VISIBLE) &&
                   bSeCroisent(stAutre.pcl->GetRect(), pcl->GetRect());
        };
        for (const stVENU& st : m_tabVenus) {
            const RECT* prcAvant = st.pcl->bTesteEtat(ETAT_VISIBLE) ? prcGetAvant(st) : nullptr;
            if (!prcAvant || std::ranges::none_of(m_clRangs->tabGet(), [&](const stRANG& stAutre) {
                    return (stAutre.rcIci.right <= st.rc.left || stAutre.rcIci.left >= st.rc.right) &&
                           bCouvre(stAutre, st.pcl);
                }))
                continue;
            const POINT pt = st.pcl->GetPosition();
            st.pcl->Deplace({prcAvant->left, prcAvant->top});
            if (!bDedans(st.pcl->GetRect(), rcPlace) ||
                std::ranges::any_of(m_clRangs->tabGet(),
                                    [&](const stRANG& stAutre) { return bCouvre(stAutre, st.pcl); }))
                st.pcl->Deplace(pt);
        }
    }

    void SuiventBoutons() const
    {
        std::unordered_set<const CEBase*> tabDeplaces;
        for (const stVENU& st : m_tabVenus) tabDeplaces.insert(st.pcl);
        m_clBoutons->Suivent(*m_pclAvant, tabDeplaces);
    }

    // As far as those that came are wider than it is there; not for a few pixels, nor for those that follow its width,
    // nor for copies, which are as wide as what it holds.
    void Elargit() const
    {
        if (m_eVenus == eVENUS::COPIES) return;
        RECT rcVenus{};
        for (const stVENU& st : m_tabVenus) {
            if (stANCRAGE::stLit(*st.pcl).nBits & ANCRAGE_LARGEUR) continue;
            const LONG nLargeur = st.bTaillePropre ? st.pcl->GetTaille().cx : st.vue.cx;
            const RECT rc{st.rc.left, st.rc.top, st.rc.left + nLargeur, st.rc.bottom};
            UnionRect(&rcVenus, &rcVenus, &rc);
        }
        const LONG nMarges = std::clamp<LONG>(rcVenus.left - m_rcClient.left, 0, MARGE) +
                             std::clamp<LONG>(m_rcClient.right - rcVenus.right, 0, MARGE),
                   nManque = rcVenus.nLargeur() + nMarges - rcGetClient(m_clConteneur).nLargeur();
        m_clCroissance.Elargit(nManque);
    }

    RECT rcCommeIci(const stVENU& st) const
    {
        const RECT rcLa = rcGetClient(m_clConteneur);
        RECT rc = st.rc;
        OffsetRect(&rc, rcLa.left - m_rcClient.left, rcLa.top - m_rcClient.top);
        return rc;
    }

    // New ones that stick out here, but fit there as they stand.
    bool bPlusVusCommeIci() const
    {
        const RECT rcLa = rcGetClient(m_clConteneur);
        return m_eVenus == eVENUS::NOUVEAUX &&
               std::ranges::any_of(m_tabVenus, [](const stVENU& st) { return st.vue != st.rc.GetTaille(); }) &&
               std::ranges::all_of(m_tabVenus, [&](const stVENU& st) { return bDedans(rcCommeIci(st), rcLa); });
    }

    // An anchored one lies there as if its container had been sized from here to there. In the window it does so
    // already. One with a place of its own there keeps it if it fits, and else the width or height that does.
    void SuitConteneur(const stVENU& st) const
    {
        const RECT rcLa = rcGetClient(m_clConteneur);
        const SIZE ecart{rcLa.nLargeur() - m_rcClient.nLargeur(), rcLa.nHauteur() - m_rcClient.nHauteur()};
        const std::array<int, 4> tabTaux = CAncresVivantes::tabGetTaux(*st.pcl->pGetObjetAssocie());
        const SIZE taille = st.pcl->GetTaille();
        const bool bGarde = st.bTaillePropre || bChoisie(st), bGardeLargeur = bGarde && taille.cx <= rcLa.nLargeur(),
                   bGardeHauteur = bGarde && taille.cy <= rcLa.nHauteur();
        if (&m_clConteneur == m_clConteneur.pGetFenetre() || m_eVenus == eVENUS::COPIES ||
            (bGardeLargeur && bGardeHauteur) || tabTaux == std::array<int, 4>{})
            return;
        const auto nSuivi = [](LONG n, int nTaux) { return MulDiv(n, nTaux, TAUX_ENTIER); };
        st.pcl->Deplace({rcLa.left + st.rc.left - m_rcClient.left + nSuivi(ecart.cx, tabTaux[0]),
                         rcLa.top + st.rc.top - m_rcClient.top + nSuivi(ecart.cy, tabTaux[1])});
        st.pcl->ModifieTaille({bGardeLargeur ? taille.cx : st.rc.nLargeur() + nSuivi(ecart.cx, tabTaux[2]),
                               bGardeHauteur ? taille.cy : st.rc.nHauteur() + nSuivi(ecart.cy, tabTaux[3])},
                              true);
    }

    SIZE tailleVue(const CEBase& clElement) const
    {
        const RECT rc = clElement.GetRect(), rcVue = m_clCroissance.rcGetVue();
        RECT rcVu;
        IntersectRect(&rcVu, &rc, &rcVue);
        return rcVu.GetTaille();
    }

    // Whether it begins inside: one that is wider than its container sticks out at the end.
    bool bDebutVu(const CEBase& clElement) const
    {
        const RECT rc = clElement.GetRect(), rcClient = rcGetClient(m_clConteneur);
        return rc.left >= rcClient.left && rc.top >= rcClient.top;
    }

    bool bMoinsVu(const stVENU& st) const
    {
        const SIZE taille = st.pcl->GetTaille(), vue = tailleVue(*st.pcl);
        return vue.cx < std::min(taille.cx, st.vue.cx) || vue.cy < std::min(taille.cy, st.vue.cy) ||
               (st.bDebutVu && !bDebutVu(*st.pcl));
    }

    static std::vector<int> tabGetColonnes(const CAgencementEdManager& clManager, const CEBase& clElement)
    {
        const CEChampTableBase* pclTable = clElement.pCastCEChampTableBase();
        int dx = 0, dy = 0;
        if (!pclTable || !pclTable->bSensVertical() || !pclTable->bGetTailleContenu(dx, dy) || dx > 0) return {};
        for (int i = 0; i < pclTable->nGetNbColonnes(); ++i)
            if (clManager.bEstDissociee(*pclTable->pGetColonneDeTable(i), PROP_LARGEURINITIALE)) return {};
        return tabGetLargeursColonnes(*pclTable);
    }

    static void SuiventColonnes(const stVENU& st)
    {
        if (st.tabColonnes.empty()) return;
        const CEChampTableBase& clTable = *st.pcl->pCastCEChampTableBase();
        const std::vector<int> tab =
            tabPartageAilleurs(*clTable.pGetChampVivant(), st.tabColonnes, clTable.GetTaille().cx - st.rc.nLargeur());
        for (int i = 0; i < std::ssize(tab); ++i)
            clTable.pGetColonneDeTable(i)->bEcritProp(PROP_LARGEURINITIALE, tab[i]);
    }

    // As wide as here, as far as there is room beside a small margin. Neighbours that share the width follow it. One
    // with a size of its own there keeps it if it fits. A low one stays low, since it would cover what lies below it,
    // unless nearly nothing would be left.
    SIZE GetTailleLa(const stVENU& st) const
    {
        stAUTOUR stAutour = stGetAutour(st.rc, m_tabVoisins, m_rcClient, rcGetClient(m_clConteneur));
        if (stAutour.bFond || !bDedans(st.rc, stAutour.rcIci)) // only side panels take their room from it
            stAutour = {false, m_rcClient, rcGetClient(m_clConteneur)};
        const RECT &rcIci = stAutour.rcIci, &rcLa = stAutour.rcLa;
        const SIZE taille = st.pcl->GetTaille(), place = rcLa.GetTaille();
        const auto nMarge = [](LONG n, LONG nAutre) {
            return std::clamp<LONG>(n <= 2 * MARGE ? n : nAutre, 0, 2 * MARGE);
        };
        const LONG nGauche = st.rc.left - rcIci.left, nDroite = rcIci.right - st.rc.right,
                   nPlace = place.cx - nMarge(nGauche, nDroite) - nMarge(nDroite, nGauche),
                   nVoulue = std::min(st.rc.nLargeur(), nPlace);
        const bool bTient = taille.cx <= nPlace || bDedans(st.pcl->GetRect(), rcLa);
        const bool bGarde = st.bTaillePropre || m_eVenus == eVENUS::COPIES ||
                            ((m_eVenus == eVENUS::DEPLACES || stANCRAGE::stLit(*st.pcl).nTauxLargeur < TAUX_ENTIER) &&
                             taille.cx >= std::min(nVoulue, nGetLargeurUtile(*st.pcl)));
        return {!bTient || (taille.cx < nVoulue && !bGarde) ? nVoulue : std::max(taille.cx, nLargeurGardee(st)),
                taille.cy <= RESTEVIVANT ? std::max(taille.cy, std::min(st.rc.nHauteur() / RESTE, place.cy))
                                         : taille.cy};
    }

    const RECT* prcGetAvant(const stVENU& st) const { return m_pclAvant ? m_pclAvant->pCherche(*st.pcl) : nullptr; }

    // What became narrower here, but is still as wide as it was there, stays so, unless others came nearer.
    LONG nLargeurGardee(const stVENU& st) const
    {
        const RECT *prcAvant = prcGetAvant(st), rc = st.pcl->GetRect();
        if (!prcAvant) return 0;
        const LONG nLargeur = std::min(prcAvant->nLargeur(), st.rc.nLargeur());
        const RECT rcGardee{rc.left, rc.top, rc.left + nLargeur, rc.bottom};
        const bool bCouvre = std::ranges::any_of(m_clRangs->tabGet(), [&](const stRANG& stAutre) {
            const RECT rcAutre = stAutre.pcl->GetRect();
            return stAutre.pcl != st.pcl && stAutre.pcl->bTesteEtat(ETAT_VISIBLE) && bSeCroisent(rcAutre, rcGardee) &&
                   !bSeCroisent(rcAutre, rc);
        });
        return bCouvre ? 0 : nLargeur;
    }

    RECT rcSansMarges(std::span<const stVENU> tabVenus, const RECT& rcPlace) const
    {
        return ::rcSansMarges(rcGetUnion(tabVenus), m_rcClient, rcPlace);
    }

    // How low they end when the empty room above them goes before their container grows.
    LONG nGetBasVoulu(const RECT& rcLa) const
    {
        const RECT rcIci = rcGetUnion(m_tabVenus);
        LONG yBas = rcSansMarges(m_tabVenus, rcGetClient(m_clConteneur)).bottom;
        for (const auto& [pcl, rcVoisin] : m_tabVoisins) {
            const RECT rc = pcl->GetRect();
            if (!pcl->bTesteEtat(ETAT_VISIBLE) || rc.bottom > rcLa.top || rc.left >= rcLa.right ||
                rc.right <= rcLa.left)
                continue;
            const LONG nEcart = std::clamp<LONG>(rcIci.top - rcVoisin.bottom, MARGE / 2, 2 * MARGE);
            yBas = std::max(yBas, rc.bottom + nEcart + rcLa.nHauteur());
        }
        return yBas;
    }

    // All that came together.
    void RameneSiMoinsVus() const
    {
        if (std::ranges::none_of(m_tabVenus, [this](const stVENU& st) { return bMoinsVu(st); })) return;
        const RECT rcPlace = m_clCroissance.rcGetPlace();
        const RECT rcAvant = rcGetUnionLa(m_tabVenus);
        RECT rcApres = rcAvant, rcLimite = rcSansMarges(m_tabVenus, rcPlace);
        bRameneDans(rcApres, rcLimite);
        rcLimite.bottom = std::min(rcLimite.bottom, nGetBasVoulu(rcApres));
        bRameneDans(rcApres, rcLimite);
        const LONG dx = rcAvant.nLargeur() <= rcLimite.nLargeur() ? rcApres.left - rcAvant.left : 0; // side by side
        for (const stVENU& st : m_tabVenus) {
            RECT rc = st.pcl->GetRect();
            OffsetRect(&rc, dx, rcApres.top - rcAvant.top);
            bRameneDans(rc, rcPlace);
            if (rc == st.pcl->GetRect()) continue;
            st.pcl->Deplace({rc.left, rc.top}); // as far in as it goes
            m_tabRamenes.insert(st.pcl);
        }
    }

    bool bChoisie(const stVENU& st) const { return m_eVenus == eVENUS::DEPLACES && st.bPlacePropre; }

    // For that layout alone.
    bool bPlacee(const stVENU& st) const { return bChoisie(st) && st.pcl->GetRect() != rcCommeIci(st); }

    // What lies beside others here would cover them in a narrower one: it comes among them in the order of reading, or
    // takes the nearest free place.
    void Degage(const RECT& rcPlace, bool bBloc) const
    {
        auto tabVoisins = m_tabVoisins;
        std::erase_if(tabVoisins, [](const auto& st) { return !st.first->bTesteEtat(ETAT_VISIBLE); });
        std::vector<stVENU> tabOrdre = m_tabVenus;
        const std::vector<stSURLIGNE> tabSurLignes = tabGetSurLignes();
        std::erase_if(tabOrdre, [&](const stVENU& st) {
            return !st.pcl->bTesteEtat(ETAT_VISIBLE) || std::ranges::count(tabSurLignes, st.pcl, &stSURLIGNE::pcl);
        });
        if (!bBloc) // what was placed there keeps its place before the others
            std::ranges::stable_partition(tabOrdre, [this](const stVENU& st) { return bPlacee(st); });
        const auto itInseres = std::stable_partition(tabOrdre.begin(), tabOrdre.end(), [&](const stVENU& st) {
            return bBloc || bCede(st) || !bAInserer(st, tabVoisins);
        });
        CVoisins tabInseres;
        for (const stVENU& st : std::ranges::subrange(itInseres, tabOrdre.end()))
            tabInseres.emplace_back(st.pcl, st.rc);
        tabOrdre.erase(itInseres, tabOrdre.end());
        DegageTous(tabOrdre, tabVoisins, rcPlace, bBloc);
        for (const stVENU& st : tabOrdre) {
            CVoisins tabAutres = tabVoisins;
            std::erase_if(tabAutres, [&](const auto& stVoisin) { return stVoisin.first == st.pcl; });
            if (bBloc || !bCede(st) || !bAInserer(st, tabAutres)) continue;
            tabInseres.emplace_back(st.pcl, st.rc);
            tabVoisins = std::move(tabAutres);
        }
        for (const CVoisins& tabBloc : m_clInseres.tabGetBlocs(tabInseres)) {
            m_clInseres.Insere(tabBloc, tabVoisins, m_rcClient, rcPlace);
            std::ranges::copy(tabBloc, std::back_inserter(tabVoisins));
        }
        for (const stSURLIGNE& st : tabSurLignes) st.Pose();
    }

    std::vector<stSURLIGNE> tabGetSurLignes() const
    {
        CVoisins tabNouveaux, tabTous = m_tabVoisins;
        for (const stVENU& st : m_tabVenus) {
            tabTous.emplace_back(st.pcl, st.rc);
            if (m_pclAvant ? !prcGetAvant(st) : m_eVenus == eVENUS::NOUVEAUX) tabNouveaux.emplace_back(st.pcl, st.rc);
        }
        return ::tabGetSurLignes(tabNouveaux, tabTous);
    }

    // A new one that is as high as there is room first takes what is free.
    bool bCede(const stVENU& st) const { return !m_pclAvant && stANCRAGE::stLit(*st.pcl).nBits & ANCRAGE_HAUTEUR; }

    // Whether it has no place of its own there, or lost it, and is read among others here.
    bool bAInserer(const stVENU& st, const CVoisins& tabVoisins) const
    {
        if (m_pclAvant) return !bEntoure(st) && (!prcGetAvant(st) || bCouvre(st, tabVoisins));
        return m_eVenus == eVENUS::NOUVEAUX && !m_clConteneur.bPlateformeMobile() && !st.bPlacePropre && bOuvre() &&
               std::ranges::none_of(tabVoisins,
                                    [&](const auto& stVoisin) {
                                        return bSeCroisent(st.rc, stVoisin.second) &&
                                               !bSurFond(st.rc, *stVoisin.first, stVoisin.second);
                                    }) &&
               (m_tabRamenes.contains(st.pcl) || !m_clInseres.bEnOrdre(*st.pcl, st.rc, tabVoisins, m_rcClient));
    }

    // Whether it has come to lie across one that it is beside here. Of two that came, the first one stays.
    bool bCouvre(const stVENU& st, const CVoisins& tabVoisins) const
    {
        const auto bAutre = [&](const CEBase& cl, const RECT& rcIci) {
            const RECT *prcAvant = prcGetAvant(st), *prcVoisin = m_pclAvant->pCherche(cl);
            return bSeCroisent(st.pcl->GetRect(), cl.GetRect()) && !bSeCroisent(st.rc, rcIci) &&
                   !(prcVoisin && bSeCroisent(*prcAvant, *prcVoisin));
        };
        return std::ranges::any_of(tabVoisins,
                                   [&](const auto& stAutre) { return bAutre(*stAutre.first, stAutre.second); }) ||
               std::ranges::any_of(m_tabVenus, [&](const stVENU& stAutre) {
                   return stAutre.pcl->bTesteEtat(ETAT_VISIBLE) && prcGetAvant(stAutre) &&
                          m_clInseres.nGetRang(*stAutre.pcl) < m_clInseres.nGetRang(*st.pcl) &&
                          bAutre(*stAutre.pcl, stAutre.rc);
               });
    }

    // Whether others lie on it.
    bool bEntoure(const stVENU& stVenu) const
    {
        const auto bDessus = [&](const CEBase* pcl, const RECT& rc) {
            return pcl != stVenu.pcl && bDedans(rc, stVenu.rc);
        };
        return bFond(*stVenu.pcl) &&
               (std::ranges::any_of(m_tabVenus, [&](const stVENU& st) { return bDessus(st.pcl, st.rc); }) ||
                std::ranges::any_of(m_tabVoisins, [&](const auto& st) { return bDessus(st.first, st.second); }));
    }

    void DegageTous(std::span<const stVENU> tabVenus, CVoisins& tabVoisins, const RECT& rcPlace, bool bBloc) const
    {
        const std::size_t nNb = bBloc ? tabVenus.size() : 1;
        for (std::size_t i = 0; i < tabVenus.size(); i += nNb) {
            if (m_eVenus == eVENUS::NOUVEAUX) PoseSur(tabVenus.subspan(i, nNb), tabVoisins);
            DegageBloc(tabVenus.subspan(i, nNb), tabVoisins, rcPlace);
        }
    }

    // What lies on a neighbour here, such as a pane of the template, does so wherever that is.
    static void PoseSur(std::span<const stVENU> tabBloc, const CVoisins& tabVoisins)
    {
        const RECT rcBlocIci = rcGetUnion(tabBloc), rcAvant = rcGetUnionLa(tabBloc);
        for (const auto& [pcl, rcIci] : tabVoisins | std::views::reverse) { // the topmost
            if (!bDedans(rcBlocIci, rcIci) || !bFond(*pcl)) continue;
            const RECT rcDessous = ::rcSansMarges(rcBlocIci, rcIci, pcl->GetRect());
            RECT rc = rcAvant;
            if (rc.nLargeur() > rcDessous.nLargeur() || rc.nHauteur() > rcDessous.nHauteur()) continue;
            bRameneDans(rc, rcDessous);
            for (const stVENU& st : tabBloc) {
                const POINT pt = st.pcl->GetPosition();
                if (rc != rcAvant) st.pcl->Deplace({pt.x + rc.left - rcAvant.left, pt.y + rc.top - rcAvant.top});
            }
            return;
        }
    }

    // Most copies touch their original until they are dragged away, and new controls whatever is there where they are
    // put down: that says nothing of their place elsewhere.
    bool bEnPassant(const CEBase& clVoisin) const
    {
        return m_eVenus == eVENUS::COPIES ||
               (m_eVenus == eVENUS::NOUVEAUX && !std::ranges::count(m_tabVenus, &clVoisin, &stVENU::pcl));
    }

    void DegageBloc(std::span<const stVENU> tabBloc, CVoisins& tabVoisins, const RECT& rcPlace) const
    {
        const auto tabLa = tabBloc | std::views::transform([](const stVENU& st) { return st.pcl->GetRect(); });
        const std::vector<RECT> tabRects(tabLa.begin(), tabLa.end());
        std::vector<stOBSTACLE> tabObstacles;
        bool bCouvre = false;
        for (const auto& [pcl, rcIci] : tabVoisins) {
            const RECT rcLa = pcl->GetRect();
            const bool bPasse = bEnPassant(*pcl);
            bool bPose = false, bTouche = false; // one on the other, or only a part of it
            for (const stVENU& st : tabBloc) {
                bPose |= (bDedans(st.rc, rcIci) && (!bPasse || bFond(*pcl))) ||
                         (bDedans(rcIci, st.rc) && (!bPasse || bFond(*st.pcl)));
                bTouche |= bSeCroisent(st.rc, rcIci);
            }
            if (bPose) continue;
            tabObstacles.push_back({bTouche && bPasse ? RECT{} : rcIci, rcLa});
            if ((bTouche && !bPasse) ||
                std::ranges::none_of(tabRects, [&](const RECT& rc) { return bSeCroisent(rc, rcLa); }))
                continue;
            bCouvre = true;
        }
        // In an update, one whose place was chosen there keeps it.
        if (m_pclAvant) bCouvre &= std::ranges::none_of(tabBloc, [this](const stVENU& st) { return bPlacee(st); });
        for (const stVENU& st : tabBloc) tabVoisins.emplace_back(st.pcl, st.rc);
        if (!bCouvre) return;
        const RECT rcAvant = rcGetUnionLa(tabBloc);
        const auto rcLibre = [&](LONG yFin, SIZE taille) {
            const LONG nDroite = std::max(rcSansMarges(tabBloc, rcPlace).right, std::min(rcAvant.right, rcPlace.right));
            const RECT rcLimite{rcPlace.left, rcPlace.top, nDroite, yFin},
                rc{rcAvant.left, rcAvant.top, rcAvant.left + taille.cx, rcAvant.top + taille.cy};
            const POINT pt =
                ptPlaceLibre(rcGetUnion(tabBloc), rc, tabObstacles, rcLimite, m_clConteneur.bPlateformeMobile());
            return RECT{pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
        };
        const auto bLibre = [&](const RECT& rc) {
            return std::ranges::none_of(tabObstacles, [&](const stOBSTACLE& st) { return bSeCroisent(st.rcLa, rc); });
        };
        const bool bSeul = tabBloc.size() == 1, bMots = bSeul && bLibelle(*tabBloc.front().pcl);
        RECT rcNeuf = rcLibre(rcPlace.bottom, rcAvant.GetTaille());
        if (bMots || (bSeul && !bLibre(rcNeuf))) {
            rcNeuf = rcLibre(rcPlace.bottom, GetTailleMoindre(*tabBloc.front().pcl));
            if (bLibre(rcNeuf)) Etend(rcNeuf, rcAvant.GetTaille(), tabObstacles, rcPlace);
        }
        if (bOuvre() && !bLibre(rcNeuf)) { // it grows
            const bool bEtire = bSeul && !m_clConteneur.bPlateformeMobile() && !pGetQuiGrandit(*tabBloc.front().pcl);
            const LONG nHauteur = bEtire ? tabBloc.front().rc.nHauteur() : SANS_LIMITE;
            rcNeuf = rcLibre(SANS_LIMITE, {rcAvant.nLargeur(), std::min(rcAvant.nHauteur(), nHauteur)});
        }
        if (bOuvre() && rcNeuf.bottom > rcGetClient(m_clConteneur).bottom)
            Insere(rcNeuf, tabBloc, tabObstacles, tabVoisins);
        const POINT pt{rcNeuf.left, rcNeuf.top};
        for (const stVENU& st : tabBloc) {
            const RECT rc = st.pcl->GetRect();
            const LONG y = rc.top + pt.y - rcAvant.top;
            st.pcl->Deplace({rc.left + pt.x - rcAvant.left, y});
            // It may follow a side of its container for the place that its original has there, and that it doesn't get.
            stANCRAGE stAncrage = stANCRAGE::stLit(*st.pcl);
            const int nQuittes = (pt.x != rcAvant.left ? ANCRAGE_DROITE : 0) | (pt.y != rcAvant.top ? ANCRAGE_BAS : 0);
            if (const int nDeTrop = stAncrage.nBits & nQuittes & ~st.nAncrage) {
                stAncrage.nBits &= ~nDeTrop;
                stAncrage.Ecrit(*st.pcl);
            }
            // What follows the height of its container leaves as much room below it as here, as far as half of it
            // stays, and is no higher when less would be left.
            const RECT rcVue = rcGetClient(m_clConteneur);
            const LONG nMarge = std::max<LONG>(m_rcClient.bottom - st.rc.bottom, 0), nMoitie = rc.nHauteur() / 2,
                       nReste = rcVue.bottom - y,
                       nMax = nReste < nMoitie ? rcVue.nHauteur() : std::max(nReste - nMarge, nMoitie);
            SIZE taille = bSeul ? rcNeuf.GetTaille() : rc.GetTaille();
            if (stANCRAGE::stLit(*st.pcl).nBits & ANCRAGE_HAUTEUR) taille.cy = std::min(taille.cy, nMax);
            if (taille != rc.GetTaille()) st.pcl->ModifieTaille(taille, true);
        }
    }

    std::vector<stENTOURE> tabGetEntoures() const
    {
        std::vector<stENTOURE> tab;
        const auto Ajoute = [&](CEBase* pcl, const RECT& rcIci, const RECT* prcLaAvant, bool bVenu) {
            tab.push_back({pcl, rcIci, prcLaAvant ? std::optional(*prcLaAvant) : std::nullopt, bVenu});
        };
        for (const stVENU& st : m_tabVenus) Ajoute(st.pcl, st.rc, prcGetAvant(st), true);
        for (const auto& [pcl, rcIci] : m_tabVoisins) {
            const RECT rc = pcl->GetRect();
            Ajoute(pcl, rcIci, m_pclAvant ? m_pclAvant->pCherche(*pcl) : &rc, false);
        }
        return tab;
    }

    // What follows here does so there: it goes further down, and the window grows where it lacks the room.
    void Insere(RECT& rc, std::span<const stVENU> tabBloc, std::span<const stOBSTACLE> tabObstacles,
                const CVoisins& tabVoisins) const
    {
        const RECT rcIci = rcGetUnion(tabBloc), rcColonne{rc.left, 0, rc.right, SANS_LIMITE};
        const LONG nEcart = stGetEspacement(m_clConteneur.bPlateformeMobile()).nEcartY;
        LONG yHaut = rc.top, yFin = 0; // of all, and of what comes before it
        for (const stOBSTACLE& st : tabObstacles) {
            yHaut = std::min(yHaut, st.rcLa.top);
            if (st.rcIci.bottom <= rcIci.top || bAGauche(st.rcIci, rcIci)) yFin = std::max(yFin, st.rcLa.bottom);
        }
        yFin = std::max(yFin, yHaut - nEcart);
        const auto pstEnTravers = [&] {
            return std::ranges::find_if(tabObstacles, [&](const stOBSTACLE& st) {
                return st.rcLa.top < yFin && st.rcLa.bottom > yFin && bSeCroisent(st.rcLa, rcColonne);
            });
        };
        for (auto it = pstEnTravers(); it != tabObstacles.end(); it = pstEnTravers()) yFin = it->rcLa.bottom;
        const bool bDeborde = rc.bottom > rcGetClient(m_clConteneur).bottom; // else there is room beside what follows
        if (yFin + nEcart > rc.top || (yFin + nEcart == rc.top && !bDeborde)) return;
        OffsetRect(&rc, 0, yFin + nEcart - rc.top);
        CListeElementsBase tabDessous;
        const auto Ajoute = [&](CEBase* pcl) {
            if (bAPlace(*pcl) && pcl->GetRect().top >= yFin && !std::ranges::count(tabBloc, pcl, &stVENU::pcl) &&
                !std::ranges::count(tabDessous, pcl))
                tabDessous.push_back(pcl);
        };
        for (const auto& [pcl, rcVoisin] : tabVoisins) Ajoute(pcl);
        for (const stVENU& st : m_tabVenus) Ajoute(st.pcl); // those that get their places later, too
        Pousse(rc, std::move(tabDessous), nEcart);
    }

    LONG nGetBasVoisins() const
    {
        LONG yBas = 0;
        for (const auto& [pcl, rcIci] : m_tabVoisins)
            if (pcl->bTesteEtat(ETAT_VISIBLE)) yBas = std::max(yBas, pcl->GetRect().bottom);
        return yBas;
    }

    // Whether what lies in it can go down for others.
    bool bOuvre() const { return m_bFenetre || m_clCroissance.bGrandit(); }

    static bool bLibelle(const CEBase& clElement) { return clElement.nGetTypeElement() == TYPE_LIBELLE; }

    // As small as it may be there: a label, whose words may still come, keeps half a row, and what follows the height
    // of the window half of its own.
    SIZE GetTailleMoindre(const CEBase& clElement) const
    {
        SIZE taille = clElement.GetTaille();
        if (stANCRAGE::stLit(clElement).nBits & ANCRAGE_HAUTEUR) taille.cy /= 2;
        if (bLibelle(clElement)) taille.cx = std::min(taille.cx, rcGetClient(m_clConteneur).nLargeur() / 2);
        return taille;
    }

    // What sticks out of a label at the right, or of the frame around it, is empty, or goes on in the next line.
    void Retrecit(const stVENU& st) const
    {
        const RECT rc = st.pcl->GetRect();
        LONG nFin = rcSansMarges({&st, 1}, m_clCroissance.rcGetVue()).right;
        for (const auto& [pcl, rcIci] : m_tabVoisins)
            if (bLibelle(*st.pcl) && bDecor(*pcl) && bDedans(st.rc, rcIci))
                nFin = std::min(nFin, ::rcSansMarges(st.rc, rcIci, pcl->GetRect()).right);
        const LONG nPlace = nFin - rc.left,
                   nLargeur = nPlace >= GetTailleMoindre(*st.pcl).cx ? std::min(nPlace, rc.nLargeur()) : rc.nLargeur();
        if (!bLibelle(*st.pcl) || nLargeur >= st.rc.nLargeur()) return;
        const SIZE taille{nLargeur, nGetHauteurDans(*st.pcl->pCastCEChamp(), nLargeur)};
        if (taille != rc.GetTaille()) st.pcl->ModifieTaille(taille, true);
    }

    // As far as there is room at its right and below it.
    static void Etend(RECT& rc, SIZE taille, std::span<const stOBSTACLE> tabObstacles, const RECT& rcLimite)
    {
        RECT rcPlein{rc.left, rc.top, std::min(rc.left + taille.cx, rcLimite.right), rc.bottom};
        for (const stOBSTACLE& st : tabObstacles)
            if (bSeCroisent(st.rcLa, rcPlein)) rcPlein.right = st.rcLa.left - MARGE / 2;
        rc.right = std::max(rc.right, rcPlein.right);
        rcPlein = {rc.left, rc.top, rc.right, std::min(rc.top + taille.cy, rcLimite.bottom)};
        for (const stOBSTACLE& st : tabObstacles)
            if (bSeCroisent(st.rcLa, rcPlein)) rcPlein.bottom = st.rcLa.top - MARGE / 2;
        rc.bottom = std::max(rc.bottom, rcPlein.bottom);
    }

    // Where they have been put.
    static RECT rcGetUnionLa(std::span<const stVENU> tabVenus)
    {
        return rcGetUnion(tabVenus, [](const stVENU& st) { return st.pcl->GetRect(); });
    }

    CEBase& m_clConteneur;
    const CCroissance m_clCroissance;
    const bool m_bFenetre;
    RECT m_rcClient; // here
    const eVENUS m_eVenus;
    CPlacesAvant* const m_pclAvant;
    std::optional<CRangsRetrecis> m_clEnsemble; // what came together
    std::optional<CRangsBoutons> m_clBoutons;
    CRangsInseres m_clInseres;
    std::optional<CRangsGardes> m_clRangs;
    std::vector<stVENU> m_tabVenus;
    CVoisins m_tabVoisins;
    // In the layout at hand:
    mutable std::unordered_set<const CEBase*> m_tabRamenes; // they lie no more where they did
    mutable LONG m_yFin = 0, m_nMarge = 0;                  // how far down the container has to reach
};

class CChampGrandi final : public CConteneurSuivi
{
public:
    CChampGrandi(const stGRANDI& st, CListeElementsBase tabVoisins) : m_st(st), m_tabVoisins(std::move(tabVoisins)) {}
    void MetAEchelle(int nDe, int nVers) override
    {
        m_st.plus = {MulDiv(m_st.plus.cx, nVers, nDe), MulDiv(m_st.plus.cy, nVers, nDe)};
    }
    LONG nPlace() const override
    {
        CEBase &cl = *m_st.pcl, &clAutour = *cl.pGetParentBase();
        const CEFenetre& clFenetre = *cl.pGetFenetre();
        m_yFin = m_nMarge = 0;
        if (m_st.qwAgencement != clFenetre.clGetAgencements().qwGetCourant()) return 0;
        const SIZE taille = cl.GetTaille();
        RECT rc = cl.GetRect();
        const LONG xFin = rcGetClient(clAutour).right;
        const bool bEnVue = rc.left < xFin - MARGE; // else somebody has put it aside there
        if (bEnVue && (bPasseALaLigne(cl) || (bPeutRetrecir(cl) && rc.right > xFin))) {
            CEChamp& clChamp = *cl.pCastCEChamp();
            rc.right = std::min(rc.right, xFin - MARGE);
            rc.bottom = rc.top + nGetHauteurDans(clChamp, rc.nLargeur());
            if (rc != cl.GetRect()) CSuitLibelle::SuitAutres(clChamp, rc, {});
        }
        if (m_st.plus.cx > 0) RetrecitVolets();
        const LONG yAvant = std::max(UnionRectangles(m_tabVoisins).bottom, cl.GetRect().top + taille.cy - m_st.plus.cy);
        m_nMarge = nMargeBas(rcGetClient(clAutour).bottom - yAvant);
        const LONG yFin = nDescend(cl, m_tabVoisins, cl.GetTaille().cy - taille.cy + m_st.plus.cy);
        if (&clAutour == &clFenetre) return yFin;
        m_yFin = yFin;
        return CCroissance(clAutour, false).nAgrandit({0, 0, 0, yFin});
    }
    LONG nFaitPlace() const override
    {
        return CCroissance(*m_st.pcl->pGetParentBase(), false).nFaitPlace(m_yFin, m_nMarge);
    }

private:
    // As if the window had become narrower: rows that don't fit any more are broken.
    void RetrecitVolets() const
    {
        CEBase& cl = *m_st.pcl;
        const SIZE taille = cl.GetTaille();
        cl.ModifieTaille({taille.cx + m_st.plus.cx, taille.cy}, false);
        const CListeElementsBase tabVolets = tabGetEnfants(cl);
        std::vector<CRangsRetrecis> tab;
        for (CEBase* pcl : tabVolets) tab.emplace_back(*pcl);
        cl.ModifieTaille(taille, true);
        LONG nPlus = 0;
        for (std::size_t i = 0; i < tab.size(); ++i)
            if (tab[i].bSerres()) nPlus = std::max(nPlus, tab[i].nRange() - rcGetClient(*tabVolets[i]).bottom);
        cl.ModifieTaille({taille.cx, taille.cy + nPlus}, false);
    }

    stGRANDI m_st;
    const CListeElementsBase m_tabVoisins;
    mutable LONG m_yFin = 0, m_nMarge = 0;
};
} // namespace

std::unique_ptr<CConteneurSuivi> CConteneurSuivi::pCree(CEBase& clConteneur, CListeElementsBase tabVenus, eVENUS eVenus,
                                                        bool bConteneurNeuf, CPlacesAvant* pclAvant)
{
    if (auto* pclCellule = dynamic_cast<CECelluleLayout*>(&clConteneur))
        return pCreeCelluleSuivie(*pclCellule, tabVenus, eVenus == eVENUS::NOUVEAUX);
    return std::make_unique<CConteneurLibre>(clConteneur, tabVenus, eVenus, bConteneurNeuf, pclAvant);
}

std::unique_ptr<CConteneurSuivi> CConteneurSuivi::pCreeGrandi(const stGRANDI& st, CListeElementsBase tabVoisins)
{
    return std::make_unique<CChampGrandi>(st, std::move(tabVoisins));
}

CListeElementsBase tabGetSuivent(const CListeElementsBase& tabVenus)
{
    std::unordered_set<const CEBase*> tabVus;
    CListeElementsBase tab;
    const auto Ajoute = [&](auto&& fAjoute, CEBase& cl) -> void {
        if (!tabVus.insert(&cl).second) return;
        tab.push_back(&cl);
        CListeElementsBase tabDedans;
        AjouteAncres(cl, tabDedans);
        if (cl.nGetTypeElement() == TYPE_LAYOUT || cl.nGetTypeElement() == TYPE_CELLULELAYOUT)
            std::ranges::copy(tabGetEnfants(cl), std::back_inserter(tabDedans));
        for (CEBase* pcl : tabDedans) fAjoute(fAjoute, *pcl);
    };
    for (CEBase* pcl : tabVenus) {
        CEBase* pclParent = pcl->pGetParentBase();
        if (pclParent->nGetTypeElement() == TYPE_CELLULELAYOUT) {
            pclParent = pclParent->pGetParentBase();
            for (CEBase* pclVoisin : tabGetEnfants(*pclParent->pGetParentBase())) Ajoute(Ajoute, *pclVoisin);
        }
        if (pclParent->nGetTypeElement() != TYPE_LAYOUT) pclParent = pGetQuiGrandit(*pclParent);
        if (pclParent) Ajoute(Ajoute, *pclParent);
        Ajoute(Ajoute, *pcl);
        for (CEBase* pclVoisin : tabGetEnfants(*pcl->pGetParentBase()))
            if (const RECT rc = pcl->GetRect(), rcVoisin = pclVoisin->GetRect();
                bAGauche(rcVoisin, rc) || bAGauche(rc, rcVoisin) ||
                (pclVoisin->nGetTypeElement() == TYPE_FORME && bDedans(rc, rcVoisin)))
                Ajoute(Ajoute, *pclVoisin);
    }
    return tab;
}
