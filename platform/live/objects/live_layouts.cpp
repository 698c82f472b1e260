#include "platform/live/objects/live_layouts_impl.h"

#include "platform/live/interface/array_members.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_supplement.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/links.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/storage.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>
#include <set>
#include <tuple>

namespace {
// Target bit of a platform; those without a row are desktops.
std::uint32_t dwCible(int nPlateforme)
{
    static constexpr struct
    {
        int nPlateforme;
        std::uint32_t dwCible;
    } s_tab[] = {{2, 0x40}, {4, 0x80}, {6, 0x10}};
    const auto it = std::ranges::find(s_tab, nPlateforme, [](const auto& st) { return st.nPlateforme; });
    return it == std::end(s_tab) ? 0x200 : it->dwCible;
}

constexpr int PORTRAIT = 0, PAYSAGE = 1;
constexpr int DERNIER_ATTRIBUT_POLICE = 6;

// Gives back what the editor added to a style, as it was.
class CSupplementGarde : public ISupplPropStyleEd
{
public:
    void Ecrit(CKXBuffer& clBuffer) override { clBuffer.Ecrit(m_tab.data(), static_cast<DWORD>(m_tab.size())); }
    int nLit(CKXBuffer& clBuffer) override
    {
        m_tab.resize(clBuffer.nGetReste());
        if (!m_tab.empty()) clBuffer.nLit(m_tab.data(), static_cast<DWORD>(m_tab.size()));
        return 0;
    }

private:
    std::vector<BYTE> m_tab;
};

// What its controls lie in: those of a looper, in its row.
SIZE GetTailleDedans(const CObjetVivant& clObjet)
{
    return clObjet.nGetType() == TYPE_ZONEREPETEE ? clObjet.GetRectClient().GetTaille() : clObjet.GetTaille();
}

SIZE GetEcart(const CObjetVivant& clObjet, SIZE tailleAvant)
{
    const SIZE taille = GetTailleDedans(clObjet);
    return {taille.cx - tailleAvant.cx, taille.cy - tailleAvant.cy};
}

// The cells of a looper share the room across its rows, unless they have a size of their own.
SIZE GetEcartRangee(const CObjetVivant& clZone, SIZE ecart)
{
    if (clZone.nReglage(PROP_ATTMODEANCRAGECOLZR) ||
        clZone.nReglage(PROP_ATTMODEAFFICHAGEZR) == AFFICHAGE_GALERIECOLONNES)
        return {};
    const int nNb = std::max(clZone.nReglage(PROP_ATTNBCOLONNE), 1);
    return clZone.nProp(PROP_VERTICAL) ? SIZE{ecart.cx / nNb, 0} : SIZE{0, ecart.cy / nNb};
}

// By how much its anchoring alone changes its size, whatever its limits are: as much on the way back.
SIZE GetEcartAncrage(const CObjetVivant& clObjet, SIZE ecart)
{
    const std::array<int, 4> tabTaux = CAncresVivantes::tabGetTaux(clObjet);
    const auto nSuit = [](LONG n, int nTaux) {
        return static_cast<LONG>(std::lround(static_cast<double>(n) * nTaux / 1000));
    };
    const SIZE ecartTaille{nSuit(ecart.cx, tabTaux[2]), nSuit(ecart.cy, tabTaux[3])};
    return clObjet.nGetType() == TYPE_ZONEREPETEE ? GetEcartRangee(clObjet, ecartTaille) : ecartTaille;
}

// The cells of a layout are as deep as it; along it, the anchored one takes the difference.
SIZE GetEcartCellule(const CObjetVivant& clLayout, const CObjetVivant& clCellule, SIZE ecart)
{
    const int nAncree = clLayout.nReglage(PROP_ATTNUMCELLULEANCREE);
    const bool bAncree = nAncree >= 1 && nAncree <= clLayout.nNb(eListeVivante::CELLULES) &&
                         clLayout.pGet(eListeVivante::CELLULES, nAncree - 1) == &clCellule;
    const bool bColonne = clLayout.nProp(PROP_DISPOSITION);
    return {bColonne || bAncree ? ecart.cx : 0, !bColonne || bAncree ? ecart.cy : 0};
}

// Where it stands, and what is known to be more exact.
stANCREVIVANTE stGetAncre(const CAncresVivantes& clAncres, const CObjetVivant& clObjet)
{
    stANCREVIVANTE st = clAncres.stGet(qwCleVivante(clObjet));
    const POINT pt = clObjet.GetPosition();
    const SIZE taille = clObjet.GetTaille();
    st.Constate({pt.x, pt.y, taille.cx, taille.cy});
    return st;
}

// Calls the function with the object and everything below it, until it answers true.
template <class F>
bool bParcourt(CObjetVivant& clObjet, F&& pfn)
{
    if (pfn(clObjet)) return true;
    for (int i = 0; i < static_cast<int>(eListeVivante::NB); i++)
        for (const auto& clEnfant : clObjet.tabGet(static_cast<eListeVivante>(i)))
            if (bParcourt(*clEnfant, pfn)) return true;
    return false;
}
} // namespace

// ---- One layout -----------------------------------------------------------------------------------------------------

IAgencementsVivants* CAgencementVivant::pGetEnsemble() const { return m_pclEnsemble; }

void CAgencementVivant::Applique()
{
    if (!m_pclEnsemble) return;
    CFenetreVivante& clFenetre = m_pclEnsemble->clGetFenetre();
    m_pclEnsemble->QuitteMontre();
    m_pclEnsemble->m_clMontre = CTReference(this);
    const SIZE tailleAvant = clFenetre.GetTaille();
    if (m_st.taille != SIZE{}) clFenetre.FixeTailleClient(m_st.taille);
    if (m_st.tailleBasse != SIZE{}) clFenetre.FixeTaille(m_st.tailleBasse);
    AppliqueDans(clFenetre, GetEcart(clFenetre, tailleAvant));
}

void CAgencementVivant::FixeTaille(SIZE taille)
{
    m_st.taille = taille;
    const bool bBasse = m_pclEnsemble && (taille.cx == 0 || taille.cy == 0);
    m_st.tailleBasse = bBasse ? m_pclEnsemble->clGetFenetre().GetTaille() : SIZE{};
}

void CAgencementVivant::AppliqueDans(CObjetVivant& clParent, SIZE ecart)
{
    for (int i = 0; i < static_cast<int>(eListeVivante::NB); i++) {
        const auto eListe = static_cast<eListeVivante>(i);
        for (const auto& clEnfant : clParent.tabGet(eListe)) {
            const SIZE tailleAvant = GetTailleDedans(*clEnfant);
            // Where its anchoring differs between layouts, only a place that doesn't follow it can be shared.
            const TabValeurs* ptab = ptabCherche(clEnfant.pclGet());
            const bool bSuit = eListe == eListeVivante::CHAMPS && !(ptab && ptab->contains(PROP_AUTOEXTENSION));
            if (bSuit) m_pclEnsemble->SuitAncrage(*clEnfant, ecart);
            // A pane is as large as its control, a line as wide. What lies in a control stays when that gets a size of
            // its own, as it does when somebody sizes the control by hand.
            const bool bTaillePropre = bSuit && ptab && ptab->contains(PROP_LARGEURINITIALE);
            const bool bRemplit = eListe == eListeVivante::VOLETS || eListe == eListeVivante::CONTENU;
            const SIZE ecartDedans = bRemplit                            ? ecart
                                     : eListe == eListeVivante::LIGNES   ? SIZE{ecart.cx, 0}
                                     : eListe == eListeVivante::CELLULES ? GetEcartCellule(clParent, *clEnfant, ecart)
                                     : bTaillePropre                     ? GetEcartAncrage(*clEnfant, ecart)
                                                                         : GetEcart(*clEnfant, tailleAvant);
            AppliqueValeurs(*clEnfant);
            // A column has its width from the values alone.
            AppliqueDans(*clEnfant, eListe == eListeVivante::COLONNES ? GetEcart(*clEnfant, tailleAvant) : ecartDedans);
        }
    }
}

// From the last one: the style has a caption width of its own, and the outer size counts more than the inner. Where
// the inside scrolls it comes last, since it has a size of its own, or follows the outer one.
void CAgencementVivant::AppliqueValeurs(CObjetVivant& clObjet) const
{
    const TabValeurs* ptab = ptabCherche(&clObjet);
    if (!ptab) return;
    const bool bDefile = pstGetProprieteVivante(PROP_ATTLARGEUREXTERNE)->bExistePour(clObjet.nGetType());
    const auto bTailleDedans = [=](int nId) {
        return bDefile && (nId == PROP_LARGEURUTILE || nId == PROP_HAUTEURUTILE);
    };
    for (auto it = ptab->rbegin(); it != ptab->rend(); ++it)
        if (CAny clAvant; !bTailleDedans(it->first)) {
            const int nId = nGetReglageAgencement(clObjet, it->first);
            if (!clObjet.bLitPropriete(nId, clAvant) || !clAvant.bEgal(it->second))
                clObjet.bEcritPropriete(nId, it->second);
        }
    for (const auto& [nId, clValeur] : *ptab)
        if (bTailleDedans(nId)) clObjet.bEcritPropriete(nId, clValeur);
    ReprendAncres(clObjet, *ptab);
}

// What is its own here keeps what rounding and limits had taken from it here.
void CAgencementVivant::ReprendAncres(const CObjetVivant& clObjet, const TabValeurs& tabValeurs) const
{
    constexpr int GEOMETRIE[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
    const std::uint64_t qwCle = qwCleVivante(clObjet);
    const stANCREVIVANTE stGardee = m_clAncres.stGet(qwCle);
    if (stGardee.tabDonnes == stANCREVIVANTE().tabDonnes) return; // the control has never been here
    stANCREVIVANTE st = m_pclEnsemble->m_clAncres.stGet(qwCle);
    const POINT pt = clObjet.GetPosition();
    const SIZE taille = clObjet.GetTaille();
    const std::array tabPlace{pt.x, pt.y, taille.cx, taille.cy};
    for (std::size_t i = 0; i < tabPlace.size(); i++) {
        if (!tabValeurs.contains(GEOMETRIE[i]) || stGardee.tabDonnes[i] != tabPlace[i]) continue;
        st.tabDonnes[i] = tabPlace[i];
        st.tabExacts[i] = stGardee.tabExacts[i];
        st.tabRestes[i] = stGardee.tabRestes[i];
    }
    m_pclEnsemble->m_clAncres.Fixe(qwCle, st);
}

void CAgencementVivant::CopieDe(const IAgencementVivant& clAutre)
{
    m_st = static_cast<const CAgencementVivant&>(clAutre).m_st;
}

const CAgencementVivant::TabValeurs* CAgencementVivant::ptabCherche(const IObjetVivant* pclObjet) const
{
    const auto it = pclObjet ? m_st.tabValeurs.find(qwCleVivante(*pclObjet)) : m_st.tabValeurs.end();
    return it == m_st.tabValeurs.end() ? nullptr : &it->second;
}

void CAgencementVivant::FixeValeur(IObjetVivant* pclObjet, int nId, const CAny& clValeur)
{
    if (pclObjet) m_st.tabValeurs[qwCleVivante(*pclObjet)].FixeValeur(nId, clValeur);
}

int CAgencementVivant::nGetNbValeurs(const IObjetVivant* pclObjet) const
{
    const TabValeurs* ptab = ptabCherche(pclObjet);
    return ptab ? static_cast<int>(ptab->size()) : 0;
}

void CAgencementVivant::GetValeur(const IObjetVivant* pclObjet, int nIndice, int& nId, CAny& clValeur) const
{
    nId = -1;
    clValeur.Vide();
    if (nIndice < 0 || nIndice >= nGetNbValeurs(pclObjet)) return;
    const auto it = std::next(ptabCherche(pclObjet)->begin(), nIndice);
    nId = it->first;
    clValeur = it->second;
}

bool CAgencementVivant::bLitValeur(const IObjetVivant* pclObjet, int nId, CAny& clValeur) const
{
    const TabValeurs* ptab = ptabCherche(pclObjet);
    const auto it = ptab ? ptab->find(nId) : TabValeurs::const_iterator();
    if (!ptab || it == ptab->end()) return false;
    clValeur = it->second;
    return true;
}

// Worked out on two objects of the same type. A style that can't be read leaves the one that is kept.
void CAgencementVivant::AdopteStyle(const IObjetVivant& clObjet, const CAny& clStyle, int nDe, int nVers)
{
    CAny clGarde;
    if (!bLitValeur(&clObjet, PROP_STYLE, clGarde)) return;
    const auto clAncien = clCreeCompte<CObjetVivant>(clObjet.nGetType());
    const auto clNouveau = clCreeCompte<CObjetVivant>(clObjet.nGetType());
    CSupplementGarde clSupplement;
    clNouveau->FixeSupplementStyle(&clSupplement);
    if (!clAncien->bEcritPropriete(PROP_STYLE, clGarde) || !clNouveau->bEcritPropriete(PROP_STYLE, clStyle)) return;
    const auto clApparence = CApparence::clDe(*clNouveau);
    if (!clApparence) return;
    if (nDe != nVers) clApparence->MetAEchelle({nDe, nVers}, 0);
    for (int n = ATTRIBUT_POLICE; n <= DERNIER_ATTRIBUT_POLICE; n++)
        clApparence->Reprend(*CApparence::clDe(*clAncien), n);
    if (ptabCherche(&clObjet)->contains(PROP_LARGEURLIBELLE))
        clApparence->Reprend(*CApparence::clDe(*clAncien), ATTRIBUT_MARGESCORPS);
    if (CAny clStyleLu; clNouveau->bLitPropriete(PROP_STYLE, clStyleLu))
        m_st.tabValeurs[qwCleVivante(clObjet)].FixeValeur(PROP_STYLE, std::move(clStyleLu));
}

void CAgencementVivant::MetAEchelle(int nDe, int nVers)
{
    constexpr int LONGUEURS[] = {PROP_XINITIAL,     PROP_YINITIAL,     PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE,
                                 PROP_LARGEURUTILE, PROP_HAUTEURUTILE, PROP_LARGEURLIBELLE,  PROP_HAUTEURLIGNE};
    if (!m_pclEnsemble || nDe == nVers) return;
    const stECHELLEVIVANTE st{nDe, nVers, nullptr, &m_pclEnsemble->m_tabArrondis};
    const auto clStyle = [&](const CObjetVivant& cl, const CAny& clGarde) {
        const auto clSupport = clCreeCompte<CObjetVivant>(cl.nGetType());
        CSupplementGarde clSupplement;
        clSupport->FixeSupplementStyle(&clSupplement);
        CAny clValeur(clGarde);
        const auto clApparence =
            clSupport->bEcritPropriete(PROP_STYLE, clGarde) ? CApparence::clDe(*clSupport) : nullptr;
        if (clApparence) {
            clApparence->MetAEchelle(st, qwCleVivante(cl));
            clSupport->bLitPropriete(PROP_STYLE, clValeur);
        }
        return clValeur;
    };
    m_st.taille = {MulDiv(m_st.taille.cx, nVers, nDe), MulDiv(m_st.taille.cy, nVers, nDe)};
    m_clAncres = {};
    bParcourt(m_pclEnsemble->clGetFenetre(), [&](const CObjetVivant& cl) {
        const auto it = m_st.tabValeurs.find(qwCleVivante(cl));
        if (it == m_st.tabValeurs.end()) return false;
        for (auto& [nId, clValeur] : it->second)
            if (nId == PROP_STYLE)
                clValeur = clStyle(cl, clValeur);
            else if (std::ranges::count(LONGUEURS, nId))
                clValeur = st.clMet(it->first, nId, clValeur);
        return false;
    });
}

// Drawn on a copy, so that the window itself never moves.
void CAgencementVivant::Dessine(HDC hdc, SIZE taille) const
{
    if (!m_pclEnsemble) return;
    const auto clCopie = CTReference<CFenetreVivante>::Adopte(new CFenetreVivante);
    m_pclEnsemble->clGetFenetre().CopieVers(*clCopie, ECRITVIVANT_GROUPANT | ECRITVIVANT_EXEMPLES);
    clCopie->pGetAgencements()->clGetAncres() = m_pclEnsemble->clGetAncres();
    const auto clAgencement = CTReference<IAgencementVivant>::Adopte(clCopie->pGetAgencements()->pCree());
    clAgencement->CopieDe(*this);
    clAgencement->Applique();
    // At another size, anchored controls go on from where the layout has them.
    const auto clEtire = CTReference<IAgencementVivant>::Adopte(clCopie->pGetAgencements()->pCree());
    clEtire->FixeTaille(taille);
    clEtire->Applique();
    clCopie->DessineFenetre(hdc, {}, DESSINEVIVANT_SANSCADRE);
}

// ---- All of them ----------------------------------------------------------------------------------------------------

CAgencementsVivants::~CAgencementsVivants()
{
    for (const auto& clAgencement : m_tab) clAgencement->m_pclEnsemble = nullptr;
}

IAgencementVivant* CAgencementsVivants::pGet(int nIndice) const
{
    if (nIndice < 0 || nIndice >= nGetNb()) return nullptr;
    CAgencementVivant* pcl = m_tab[static_cast<std::size_t>(nIndice)].pclGet();
    pcl->AddRef();
    return pcl;
}

IAgencementVivant* CAgencementsVivants::pCree()
{
    m_tab.push_back(clCreeCompte<CAgencementVivant>(this));
    return pGet(nGetNb() - 1);
}

void CAgencementsVivants::Insere(int nIndice, IAgencementVivant* pclAgencement)
{
    const CTReference<CAgencementVivant> cl(static_cast<CAgencementVivant*>(pclAgencement));
    if (!cl) return;
    const bool bFin = nIndice < 0 || nIndice >= nGetNb();
    m_tab.insert(bFin ? m_tab.end() : m_tab.begin() + nIndice, cl);
    cl->m_pclEnsemble = this;
}

// The layout can come back: it still belongs to this window.
void CAgencementsVivants::Retire(int nIndice)
{
    if (nIndice >= 0 && nIndice < nGetNb()) m_tab.erase(m_tab.begin() + nIndice);
}

void CAgencementsVivants::QuitteMontre()
{
    if (const auto clQuitte = std::exchange(m_clMontre, nullptr))
        bParcourt(m_clFenetre, [&](const CObjetVivant& cl) { // what has left the window may come back as it was there
            clQuitte->m_clAncres.Fixe(qwCleVivante(cl), stGetAncre(m_clAncres, cl));
            return false;
        });
}

void CAgencementsVivants::MetAEchelle(int nDe, int nVers)
{
    constexpr int LIMITES[] = {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX};
    const stECHELLEVIVANTE st{nDe, nVers, &m_clAncres, &m_tabArrondis};
    QuitteMontre();
    for (const auto& clChamp : m_clFenetre.tabGet(eListeVivante::CHAMPS)) clChamp->MetAEchelle(st);
    for (const int nId : LIMITES)
        if (CAny clValeur; m_clFenetre.bLitPropriete(nId, clValeur))
            m_clFenetre.bEcritPropriete(nId, st.clMet(qwCleVivante(m_clFenetre), nId, clValeur));
}

void CAgencementsVivants::SuitAncrage(CObjetVivant& clChamp, SIZE ecart)
{
    if (rcLien(clChamp)) return; // a link lies where its ends are, and keeps its own place for when it has none
    m_clAncres.Suit(clChamp, ecart, [&](POINT pt, SIZE taille) {
        clChamp.FixePosition(pt);
        clChamp.FixeTaille(taille);
    });
}

void CAgencementsVivants::SuitAncrageAvecContenu(CObjetVivant& clChamp, SIZE ecart)
{
    const SIZE tailleAvant = GetTailleDedans(clChamp);
    SuitAncrage(clChamp, ecart);
    clCreeCompte<CAgencementVivant>(this)->AppliqueDans(clChamp, GetEcart(clChamp, tailleAvant));
}

// In the order of the tree; values of objects that have left the window wait for them.
std::vector<IObjetVivant*> CAgencementsVivants::tabGetObjets() const
{
    std::set<std::uint64_t> tabIdentifiants;
    for (const auto& clAgencement : m_tab)
        for (const auto& [qw, tabValeurs] : clAgencement->m_st.tabValeurs) tabIdentifiants.insert(qw);
    std::vector<IObjetVivant*> tab;
    if (tabIdentifiants.empty()) return tab;
    bParcourt(m_clFenetre, [&](CObjetVivant& clObjet) {
        if (tabIdentifiants.contains(qwCleVivante(clObjet))) tab.push_back(&clObjet);
        return tab.size() == tabIdentifiants.size();
    });
    return tab;
}

IObjetVivant* CAgencementsVivants::pGetObjet(int nIndice) const
{
    const auto tab = tabGetObjets();
    if (nIndice < 0 || nIndice >= static_cast<int>(tab.size())) return nullptr;
    tab[static_cast<std::size_t>(nIndice)]->AddRef();
    return tab[static_cast<std::size_t>(nIndice)];
}

bool CAgencementsVivants::bDissocie(const IObjetVivant* pclObjet) const
{
    return std::ranges::any_of(m_tab, [=](const auto& clAgencement) { return clAgencement->ptabCherche(pclObjet); });
}

bool CAgencementsVivants::bDissociee(const IObjetVivant* pclObjet, int nId) const
{
    return std::ranges::any_of(m_tab, [=](const auto& clAgencement) {
        const auto* ptab = clAgencement->ptabCherche(pclObjet);
        return ptab && ptab->contains(nId);
    });
}

void CAgencementsVivants::Reassocie(const IObjetVivant* pclObjet, int nId)
{
    if (!pclObjet) return;
    for (const auto& clAgencement : m_tab) {
        auto& tab = clAgencement->m_st.tabValeurs;
        const auto it = tab.find(qwCleVivante(*pclObjet));
        if (it == tab.end()) continue;
        it->second.erase(nId);
        if (it->second.empty()) tab.erase(it);
    }
}

// What counts first stands first: whether it can be drawn on that screen at all, then whom it was made for. Of layouts
// that suit as well, the preferred one or else the first is taken.
int CAgencementsVivants::nChoisit(const stAPPAREILVIVANT& stAppareil) const
{
    const std::uint32_t dwAppareil = dwCible(stAppareil.nPlateforme);
    const SIZE taille = stAppareil.taille;
    const int nAutreOrientation = taille.cx > taille.cy ? PORTRAIT : PAYSAGE;
    const auto clEcarts = [&](int i) {
        const auto& st = m_tab[static_cast<std::size_t>(i)]->m_st;
        const bool bAutrePlateforme = st.dwMasque && !(st.dwMasque & dwAppareil);
        const bool bTropLarge = st.taille.cx > taille.cx, bAutreGenre = st.stAppareil.nAppareil != stAppareil.nGenre;
        const bool bTourne = st.nOrientation == nAutreOrientation;
        const LONG nBeaucoupTropLarge = st.taille.cx * 3 / std::max<LONG>(taille.cx * 4, 1); // by a third, or more
        return std::tuple(nBeaucoupTropLarge, bTourne && (bTropLarge || bAutreGenre), bAutrePlateforme, bTropLarge,
                          bAutreGenre, bTourne,
                          std::labs(st.taille.cx - taille.cx) + std::labs(st.taille.cy - taille.cy), !st.dwMasque,
                          i != stAppareil.nPrefere);
    };
    return m_tab.empty() ? -1 : std::ranges::min(std::views::iota(0, nGetNb()), {}, clEcarts);
}

// ---- Storage --------------------------------------------------------------------------------------------------------

void CAgencementsVivants::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(nGetNb());
    for (const auto& clAgencement : m_tab) {
        const auto& st = clAgencement->m_st;
        clBuffer.pEcritPaireEntiers(st.stAppareil.nModele, st.stAppareil.nAppareil);
        clBuffer.pEcritPaireEntiers(st.stAppareil.taille.cx, st.stAppareil.taille.cy)
            .pEcritPaireEntiers(st.taille.cx, st.taille.cy);
        clBuffer.EcritEntier(st.nOrientation).EcritEntier(st.dwMasque);
        clBuffer.EcritEntier(static_cast<int>(st.tabValeurs.size()));
        for (const auto& [qwIdentifiant, tabValeurs] : st.tabValeurs) {
            clBuffer.Ecrit(&qwIdentifiant, sizeof(qwIdentifiant));
            EcritValeursVivantes(clBuffer, tabValeurs);
        }
    }
}

void CAgencementsVivants::Lit(CLecteurVivant& clLecteur)
{
    for (int i = clLecteur.nLitNombre(36); i > 0; i--) {
        auto clAgencement = clCreeCompte<CAgencementVivant>(this);
        auto& st = clAgencement->m_st;
        st.stAppareil.nModele = clLecteur.nLitEntier();
        st.stAppareil.nAppareil = clLecteur.nLitEntier();
        for (LONG* pnCote : {&st.stAppareil.taille.cx, &st.stAppareil.taille.cy, &st.taille.cx, &st.taille.cy})
            *pnCote = std::clamp(clLecteur.nLitEntier(), 0, 0x7FFF);
        st.nOrientation = clLecteur.nLitEntier();
        st.dwMasque = static_cast<std::uint32_t>(clLecteur.nLitEntier());
        for (int j = clLecteur.nLitNombre(12); j > 0; j--) {
            const std::uint64_t qwIdentifiant = clLecteur.qwLitIdentifiant();
            st.tabValeurs[qwIdentifiant] = clLecteur.tabLitValeurs();
        }
        m_tab.push_back(std::move(clAgencement));
    }
}

void CAgencementsVivants::Reprend(CAgencementsVivants& clLus)
{
    m_tab = std::exchange(clLus.m_tab, {});
    for (const auto& clAgencement : m_tab) clAgencement->m_pclEnsemble = this;
    m_clAncres = std::move(clLus.m_clAncres);
    bParcourt(m_clFenetre, [&](const CObjetVivant& clObjet) {
        const CObjetVivant* pclParent = clObjet.pGetParentVivant();
        if (pclParent && pclParent->nGetType() == TYPE_ZONEREPETEE) m_clAncres.PartDIci(clObjet);
        return false;
    });
}

// Anchors where place or size aren't exact: what was set anew since is, and so is what lost less than half a pixel.
CAgencementsVivants::TabAncres CAgencementsVivants::tabGetAncresInexactes() const
{
    constexpr int DEMI = 500;
    TabAncres tab;
    bParcourt(m_clFenetre, [&](const CObjetVivant& clObjet) {
        stANCREVIVANTE st = stGetAncre(m_clAncres, clObjet);
        bool bInexacte = false;
        for (std::size_t i = 0; i < st.tabDonnes.size(); i++) {
            const std::int64_t nVu = std::int64_t{st.tabDonnes[i]} * 1000;
            if (std::abs(st.tabExacts[i] - nVu) < DEMI)
                st.tabExacts[i] = nVu;
            else
                bInexacte = true;
        }
        if (bInexacte) tab.emplace_back(qwCleVivante(clObjet), st);
        return false;
    });
    return tab;
}

void CAgencementsVivants::EcritAncres(CKXBuffer& clBuffer, const TabAncres& tab)
{
    clBuffer.EcritEntier(static_cast<int>(tab.size()));
    for (const auto& [qwIdentifiant, st] : tab) {
        clBuffer.Ecrit(&qwIdentifiant, sizeof(qwIdentifiant));
        for (const LONG n : st.tabDonnes) clBuffer.EcritEntier(static_cast<int>(n));
        for (const std::int64_t n : st.tabExacts) clBuffer.Ecrit(&n, sizeof(n));
    }
}

void CAgencementsVivants::LitAncres(CLecteurVivant& clLecteur)
{
    constexpr std::int64_t LIMITE = std::int64_t{MESUREVIVANTE_MAX} * 1000;
    for (int i = clLecteur.nLitNombre(56); i > 0; i--) {
        const std::uint64_t qwIdentifiant = clLecteur.qwLitIdentifiant();
        std::array<LONG, 4> tabDonnes;
        for (LONG& n : tabDonnes) n = clLecteur.nLitEntier();
        stANCREVIVANTE st;
        st.Constate(tabDonnes);
        for (std::int64_t& n : st.tabExacts)
            n = std::clamp(static_cast<std::int64_t>(clLecteur.qwLitIdentifiant()), -LIMITE, LIMITE);
        m_clAncres.Fixe(qwIdentifiant, st);
    }
}
