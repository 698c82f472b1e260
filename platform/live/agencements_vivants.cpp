/*
 * Keeps the alternative layouts of a live window, each with a size, a platform, an orientation and
 * the property values that objects take under it, keyed by object identifier. The set holds its
 * layouts by counted references, and each layout points back to its set until the set is
 * destroyed. Applying a layout walks the window's tree and writes the stored values into the
 * objects whose identifiers match; choosing one scores them all against a device. Ecrit and Lit
 * must keep the same order of fields, and Reprend moves the layouts of another set into this one.
 */
#include "platform/live/agencements_vivants_impl.h"

#include "platform/live/fenetre_vivante_impl.h"
#include "platform/live/stockage.h"

#include <algorithm>
#include <cstdlib>
#include <set>

namespace {
// Target bit of a platform; those without a row are desktops.
std::uint32_t dwCible(int nPlateforme)
{
    // Type 4 gives 0x80, while type 1, which has no row, gives 0x200; nChoisit tests the result
    // against the mask of a layout.
    static constexpr struct
    {
        int nPlateforme;
        std::uint32_t dwCible;
    } s_tab[] = {{2, 0x40}, {4, 0x80}, {6, 0x10}};
    const auto it = std::ranges::find(s_tab, nPlateforme, [](const auto& st) { return st.nPlateforme; });
    return it == std::end(s_tab) ? 0x200 : it->dwCible;
}

// A stored orientation that is neither of these two suits a device held either way.
constexpr int PORTRAIT = 0, PAYSAGE = 1;

// Calls the function with the object and everything below it, until it answers true.
template <class F>
bool bParcourt(CObjetVivant& clObjet, F&& pfn)
{
    // The parent comes before its children, and the lists follow the order of the enumeration. A
    // true answer ends the whole walk, because each level returns it at once.
    if (pfn(clObjet)) return true;
    for (int i = 0; i < static_cast<int>(eListeVivante::NB); i++)
        for (const auto& clEnfant : clObjet.tabGet(static_cast<eListeVivante>(i)))
            if (bParcourt(*clEnfant, pfn)) return true;
    return false;
}
} // namespace

// ---- One layout -----------------------------------------------------------------------------------------------------

IAgencementsVivants* CAgencementVivant::pGetEnsemble() const { return m_pclEnsemble; }

// The size of the window comes first: writing it moves nothing that has a place of its own.
void CAgencementVivant::Applique()
{
    // The back pointer is null once the set is gone; a layout that is still referenced then does
    // nothing.
    if (!m_pclEnsemble) return;
    // Both sides must be positive, so a layout without a size leaves that of the window as it is.
    if (m_st.taille.cx > 0 && m_st.taille.cy > 0) m_pclEnsemble->clGetFenetre().FixeTaille(m_st.taille);
    if (m_st.tabValeurs.empty()) return;
    bParcourt(m_pclEnsemble->clGetFenetre(), [this](CObjetVivant& clObjet) {
        // Objects are found by identifier and not by address, which lets Dessine apply the same
        // values to a copy of the window.
        const auto it = m_st.tabValeurs.find(clObjet.nGetIdentifiant());
        if (it != m_st.tabValeurs.end())
            for (const auto& [nId, clValeur] : it->second) clObjet.bEcritPropriete(nId, clValeur);
        // False keeps the walk going, since other objects may have values too.
        return false;
    });
}

// A second value for the same object and property replaces the first; a null object is ignored.
void CAgencementVivant::FixeValeur(IObjetVivant* pclObjet, int nId, const CAny& clValeur)
{
    if (pclObjet) m_st.tabValeurs[pclObjet->nGetIdentifiant()][nId] = clValeur;
}

// A null object and one without values both count as 0.
int CAgencementVivant::nGetNbValeurs(const IObjetVivant* pclObjet) const
{
    const auto it = pclObjet ? m_st.tabValeurs.find(pclObjet->nGetIdentifiant()) : m_st.tabValeurs.end();
    return it == m_st.tabValeurs.end() ? 0 : static_cast<int>(it->second.size());
}

// An index out of range gives the identifier -1 and an emptied value. The index follows the order
// of the map, so it holds only until values are added or removed. The test through nGetNbValeurs
// also covers a null or unknown object, so that at() finds its key.
void CAgencementVivant::GetValeur(const IObjetVivant* pclObjet, int nIndice, int& nId, CAny& clValeur) const
{
    nId = -1;
    clValeur.Vide();
    if (nIndice < 0 || nIndice >= nGetNbValeurs(pclObjet)) return;
    const auto it = std::next(m_st.tabValeurs.at(pclObjet->nGetIdentifiant()).begin(), nIndice);
    nId = it->first;
    clValeur = it->second;
}

void CAgencementVivant::FixePlateforme(int nPlateforme, int nGenre)
{
    m_st.nPlateforme = nPlateforme;
    m_st.nGenre = nGenre;
}

void CAgencementVivant::GetPlateforme(int& nPlateforme, int& nGenre) const
{
    nPlateforme = m_st.nPlateforme;
    nGenre = m_st.nGenre;
}

// Drawn on a copy, so that the window itself never moves.
void CAgencementVivant::Dessine(HDC hdc, SIZE taille) const
{
    if (!m_pclEnsemble) return;
    const auto clCopie = CTReference<CFenetreVivante>::Adopte(new CFenetreVivante);
    m_pclEnsemble->clGetFenetre().CopieVers(*clCopie, ECRITVIVANT_GROUPANT | ECRITVIVANT_EXEMPLES);
    // pCree hands back a reference already counted for the caller, so it is adopted and not
    // counted again.
    const auto clAgencement = CTReference<IAgencementVivant>::Adopte(clCopie->pGetAgencements()->pCree());
    // Only the state is copied: the new layout still points to the set of the copy, and so applies
    // to the copy.
    static_cast<CAgencementVivant*>(clAgencement.pclGet())->m_st = m_st;
    clAgencement->Applique();
    // This follows Applique, which may set a size of its own, so that the requested size wins.
    clCopie->FixeTailleClient(taille);
    clCopie->DessineFenetre(hdc, {}, DESSINEVIVANT_SANSCADRE);
}

// ---- All of them ----------------------------------------------------------------------------------------------------

CAgencementsVivants::~CAgencementsVivants()
{
    // Layouts referenced elsewhere outlive the set, and the null pointer is how they learn of it.
    for (const auto& clAgencement : m_tab) clAgencement->m_pclEnsemble = nullptr;
}

// The pointer returned carries a reference that the caller must release.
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
    // The list keeps its own reference; pGet adds the one for the caller.
    return pGet(nGetNb() - 1);
}

// With three layouts, index 1 inserts before the second, while -1 or 3 appends.
void CAgencementsVivants::Insere(int nIndice, IAgencementVivant* pclAgencement)
{
    // The cast requires that the layout be a CAgencementVivant; no other implementation of the
    // interface may be passed.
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

// Unlike pGetObjet, this adds no reference to the object it returns.
IObjetVivant* CAgencementsVivants::pCherche(std::uint64_t qwIdentifiant) const
{
    IObjetVivant* pclTrouve = nullptr;
    bParcourt(m_clFenetre, [&](CObjetVivant& clObjet) {
        if (clObjet.nGetIdentifiant() == qwIdentifiant) pclTrouve = &clObjet;
        return pclTrouve != nullptr;
    });
    return pclTrouve;
}

// In the order of the tree; values of objects that have left the window wait for them.
std::vector<IObjetVivant*> CAgencementsVivants::tabGetObjets() const
{
    // A set, because several layouts may hold values for one object; its size also tells the walk
    // when all are found.
    std::set<std::uint64_t> tabIdentifiants;
    for (const auto& clAgencement : m_tab)
        for (const auto& [qw, tabValeurs] : clAgencement->m_st.tabValeurs) tabIdentifiants.insert(qw);
    std::vector<IObjetVivant*> tab;
    if (tabIdentifiants.empty()) return tab;
    bParcourt(m_clFenetre, [&](CObjetVivant& clObjet) {
        if (tabIdentifiants.contains(clObjet.nGetIdentifiant())) tab.push_back(&clObjet);
        return tab.size() == tabIdentifiants.size();
    });
    return tab;
}

// The list is rebuilt on every call, so an index holds only while the tree and the stored values
// stay the same.
IObjetVivant* CAgencementsVivants::pGetObjet(int nIndice) const
{
    const auto tab = tabGetObjets();
    if (nIndice < 0 || nIndice >= static_cast<int>(tab.size())) return nullptr;
    tab[static_cast<std::size_t>(nIndice)]->AddRef();
    return tab[static_cast<std::size_t>(nIndice)];
}

// One layout with a value of its own for the property is enough.
bool CAgencementsVivants::bDissociee(const IObjetVivant* pclObjet, int nId) const
{
    return pclObjet && std::ranges::any_of(m_tab, [=](const auto& clAgencement) {
               const auto& tab = clAgencement->m_st.tabValeurs;
               const auto it = tab.find(pclObjet->nGetIdentifiant());
               return it != tab.end() && it->second.contains(nId);
           });
}

void CAgencementsVivants::Reassocie(const IObjetVivant* pclObjet, int nId)
{
    if (!pclObjet) return;
    for (const auto& clAgencement : m_tab) {
        auto& tab = clAgencement->m_st.tabValeurs;
        const auto it = tab.find(pclObjet->nGetIdentifiant());
        if (it == tab.end()) continue;
        it->second.erase(nId);
        // An object left without values loses its entry, or tabGetObjets would still list it.
        if (it->second.empty()) tab.erase(it);
    }
}

// The platform counts before the orientation, and that before the size.
int CAgencementsVivants::nChoisit(const stAPPAREILVIVANT& stAppareil) const
{
    // The score is a gap in pixels plus these penalties. For a device of 800 by 400, a portrait
    // layout of 400 by 800 scores 800 + 100,000, and a landscape one of 1000 by 600 only 400, so
    // the latter wins. The ranking holds while size gaps stay below 100,000.
    constexpr long AUTREPLATEFORME = 1'000'000, AUTREORIENTATION = 100'000, GENERIQUE = 1;
    const std::uint32_t dwAppareil = dwCible(stAppareil.nPlateforme);
    // A square device counts as portrait.
    const int nOrientation = stAppareil.taille.cx > stAppareil.taille.cy ? PAYSAGE : PORTRAIT;
    int nMeilleur = -1;
    long nEcartMeilleur = 0;
    for (int i = 0; i < nGetNb(); i++) {
        const auto& st = m_tab[static_cast<std::size_t>(i)]->m_st;
        long nEcart = std::labs(st.taille.cx - stAppareil.taille.cx) + std::labs(st.taille.cy - stAppareil.taille.cy);
        // A mask of zero suits every platform, and the penalty of 1 lets a layout made for the
        // device win at an equal gap.
        if (!st.dwMasque)
            nEcart += GENERIQUE;
        else if (!(st.dwMasque & dwAppareil))
            nEcart += AUTREPLATEFORME;
        const bool bLibre = st.nOrientation != PORTRAIT && st.nOrientation != PAYSAGE;
        if (!bLibre && st.nOrientation != nOrientation) nEcart += AUTREORIENTATION;
        // On a tie the first layout stays; -1 is returned only when there are none.
        if (nMeilleur >= 0 && nEcart >= nEcartMeilleur) continue;
        nMeilleur = i;
        nEcartMeilleur = nEcart;
    }
    return nMeilleur;
}

// ---- Storage --------------------------------------------------------------------------------------------------------

void CAgencementsVivants::Ecrit(CKXBuffer& clBuffer) const
{
    // Lit reads these fields back in the same order, so any change here must be made there too.
    clBuffer.EcritEntier(nGetNb());
    for (const auto& clAgencement : m_tab) {
        const auto& st = clAgencement->m_st;
        clBuffer.pEcritPaireEntiers(st.nPlateforme, st.nGenre).pEcritPaireEntiers(st.taille.cx, st.taille.cy);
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
    // Layouts are appended to those already in the list.
    for (int i = clLecteur.nLitNombre(28); i > 0; i--) {
        auto clAgencement = clCreeCompte<CAgencementVivant>(this);
        auto& st = clAgencement->m_st;
        st.nPlateforme = clLecteur.nLitEntier();
        st.nGenre = clLecteur.nLitEntier();
        st.taille.cx = clLecteur.nLitEntier();
        st.taille.cy = clLecteur.nLitEntier();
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
    // The exchange leaves the other set empty, so that its destructor can't clear the back
    // pointers set on the next line.
    m_tab = std::exchange(clLus.m_tab, {});
    for (const auto& clAgencement : m_tab) clAgencement->m_pclEnsemble = this;
}
