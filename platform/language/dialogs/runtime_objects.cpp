/*
 * Shows dialog windows, their controls and the panes of tab controls and ribbons to the language
 * runtime as objects with parents, children, states and properties. A pane is shared: the control
 * it was described in lists it for good, and the control that shows it lists it at its present
 * place, in step with the rows of that control. To move one, the caller takes its object, removes
 * it with RetireVolet and hands it to InsereVolet of another ribbon. The gateway at the end loads
 * windows and reads or writes properties by identifier, which is an address looked up among living
 * panes and elements before it is used.
 */
#include "platform/language/dialogs/runtime_objects.h"

#include "base/errors/error_records.h"
#include "base/values/variant_value.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <unordered_map>

// A pane knows its origin by a plain reference, so whoever holds a pane must also keep that window
// alive: CObjetDialogue does it with m_pclFenetre, a foreign ribbon with pclGarde. Origin, number
// and title stay as first read, wherever the pane goes.
class CVoletRuban
{
public:
    CVoletRuban(CChampDialogue& clOrigine, int nVolet);
    ~CVoletRuban();
    CVoletRuban(const CVoletRuban&) = delete;
    CVoletRuban& operator=(const CVoletRuban&) = delete;

    CChampDialogue& m_clOrigine;
    const int m_nVolet;
    const std::u16string m_sTitre;
    CChampDialogue* m_pclRuban; // the ribbon that it stands in now; null while it is on its way
};

namespace {
// Of these the runtime alone knows.
constexpr int PROP_ETATIMAGE = 100001, PROP_FORME = 100002, PROP_CLFLECHE = 100003, PROP_FLECHE = 100004,
              PROP_RECU = 100005, PROP_DEFILEX = 100006, PROP_DEFILEY = 100007;
// The height answered for PROP_HAUTEURINITIALE when the control has no PROP_HAUTEURVIVANTE.
constexpr int HAUTEUR_BOUTON = 22;

// The living panes by address. An identifier from outside can be looked up here without being
// dereferenced; constructor and destructor of the pane keep the table right.
std::unordered_map<const void*, CVoletRuban*>& tabVoletsVivants()
{
    static std::unordered_map<const void*, CVoletRuban*> s_tab;
    return s_tab;
}

bool bAvecVolets(const CChampDialogue& cl) { return cl.stGetGenre().eChamp == enCHAMP::Onglet; }

// What a control with panes has: those that it was described with, and those that it shows.
class CVolets : public CComplementChamp
{
public:
    // Makes one pane per row, numbered from 1 as the rows stand at this moment. From then on
    // m_tab[i] belongs to row i + 1, and m_tabOrigine stays as it is while m_tab follows the
    // moves.
    explicit CVolets(CChampDialogue& cl)
    {
        for (int i = 1; i <= cl.clGetLignes().nNombre(); i++) {
            m_tabOrigine.push_back(std::make_shared<CVoletRuban>(cl, i));
            m_tab.push_back({m_tabOrigine.back(), nullptr});
        }
    }
    std::vector<stBOUTON> tabGetBoutons() override { return {}; }

    struct stPLACE
    {
        std::shared_ptr<CVoletRuban> pclVolet;
        std::shared_ptr<CFenetreDialogue> pclGarde; // the window of a pane that came from elsewhere
    };
    std::vector<std::shared_ptr<CVoletRuban>> m_tabOrigine;
    std::vector<stPLACE> m_tab;
};

// The list is made at the first question and kept on the control; a complement of another type is
// replaced by it.
CVolets& clGetVolets(CChampDialogue& cl)
{
    if (!dynamic_cast<CVolets*>(cl.m_pclComplement.get())) cl.m_pclComplement = std::make_shared<CVolets>(cl);
    return static_cast<CVolets&>(*cl.m_pclComplement);
}

class CPorteurDialogue : public IPorteurLangage
{
public:
    IObjetVivant* pPrendObjet() override { return nullptr; } // no live object stands behind a dialog
    IObjetLangage::CRef clPrendObjetLangage() override
    {
        // The bearer holds a bare pointer, and the control may have gone since pclGetPorteur was
        // called.
        if (!CElementDialogue::bVivant(m_pclChamp)) return nullptr;
        return clCreeCompte<CObjetDialogue>(m_pclChamp->clGetFenetre().shared_from_this(), m_pclChamp);
    }
    CChampDialogue* m_pclChamp = nullptr;
};
} // namespace

// One bearer serves all controls: each call points it at another one, so it is to be used at once
// and not stored.
IPorteurVivant* pclGetPorteur(CChampDialogue& cl)
{
    static CPorteurDialogue s_cl;
    s_cl.m_pclChamp = &cl;
    return &s_cl;
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

CVoletRuban::CVoletRuban(CChampDialogue& clOrigine, int nVolet)
    : m_clOrigine(clOrigine),
      m_nVolet(nVolet),
      m_sTitre(sTexteDe(clOrigine.clLit(PROP_LIBELLE, nVolet))),
      m_pclRuban(&clOrigine)
{
    tabVoletsVivants()[this] = this;
}

CVoletRuban::~CVoletRuban() { tabVoletsVivants().erase(this); }

CObjetDialogue::CObjetDialogue(std::shared_ptr<CVoletRuban> pclVolet)
    : m_pclFenetre(pclVolet->m_clOrigine.clGetFenetre().shared_from_this()), m_pclVolet(std::move(pclVolet))
{
}

int CObjetDialogue::nGetNumeroVolet() const { return m_pclVolet ? m_pclVolet->m_nVolet : 0; }

int CObjetDialogue::nGetNbVolets() const
{
    return m_pclChamp && bAvecVolets(*m_pclChamp) ? static_cast<int>(clGetVolets(*m_pclChamp).m_tab.size()) : 0;
}

IObjetLangage::CRef CObjetDialogue::clGetVolet(int nIndice) const
{
    if (nIndice < 0 || nIndice >= nGetNbVolets()) return nullptr;
    return clCreeCompte<CObjetDialogue>(clGetVolets(*m_pclChamp).m_tab[nIndice].pclVolet);
}

void CObjetDialogue::RetireVolet(int nIndice)
{
    if (nGetType() != GENREOBJET_RUBAN || nIndice < 0 || nIndice >= nGetNbVolets()) return;
    auto& tab = clGetVolets(*m_pclChamp).m_tab;
    // Marked as free before the erase, which may drop the last share in a pane that came from
    // elsewhere. A caller who wants to insert it again must already hold its object.
    tab[nIndice].pclVolet->m_pclRuban = nullptr;
    tab.erase(tab.begin() + nIndice);
    m_pclChamp->clGetLignes().bSupprime(nIndice + 1);
}

void CObjetDialogue::InsereVolet(int nIndice, IObjetLangage& clVolet)
{
    auto* pcl = dynamic_cast<CObjetDialogue*>(&clVolet);
    // A pane can be inserted only after RetireVolet has freed it, so it never stands in two
    // ribbons at once.
    if (nGetType() != GENREOBJET_RUBAN || !pcl || !pcl->m_pclVolet || pcl->m_pclVolet->m_pclRuban) return;
    auto& tab = clGetVolets(*m_pclChamp).m_tab;
    const bool bAutre = pcl->m_pclFenetre != m_pclFenetre;
    // Indices outside are drawn to the nearest end: with 3 panes, 7 becomes 3. Row nPlace + 1 is
    // then 4, which doesn't exist, so nInsere appends the title just as the pane was appended to
    // the list.
    const int nPlace = std::clamp(nIndice, 0, nGetNbVolets());
    // The ribbon's own window isn't kept: it holds the control that holds this list, and would
    // keep itself alive.
    tab.insert(tab.begin() + nPlace, {pcl->m_pclVolet, bAutre ? pcl->m_pclFenetre : nullptr});
    m_pclChamp->clGetLignes().nInsere({pcl->m_pclVolet->m_sTitre}, nPlace + 1);
    pcl->m_pclVolet->m_pclRuban = m_pclChamp;
    if (bAutre) pcl->m_pclFenetre->m_pclProprietaire = m_pclFenetre; // names of this window mean something there, too
}

// The groups of a pane stay in the window that described them. They are found by the original
// control and pane number, so the answer is the same wherever the pane stands, and even while it
// stands nowhere.
std::vector<CChampDialogue*> CObjetDialogue::tabGetGroupes() const
{
    std::vector<CChampDialogue*> tab;
    if (!m_pclVolet) return tab;
    for (const auto& pcl : m_pclFenetre->tabGetChamps())
        if (!pcl->pclGetParent() && pcl->pclGetOnglet() == &m_pclVolet->m_clOrigine &&
            pcl->stGetDescription().nVolet == m_pclVolet->m_nVolet)
            tab.push_back(pcl.get());
    return tab;
}

// ---- Tree -----------------------------------------------------------------------------------------------------------

IObjetLangage::CRef CObjetDialogue::clDe(const std::vector<CChampDialogue*>& tab, int nIndice) const
{
    if (nIndice < 0 || nIndice >= std::ssize(tab)) return nullptr;
    return clCreeCompte<CObjetDialogue>(m_pclFenetre, tab[nIndice]);
}

std::vector<CChampDialogue*> CObjetDialogue::tabGetEnfants() const
{
    // A pane has groups instead of children, and an object not yet filled has neither.
    if (m_pclVolet || !m_pclFenetre) return {};
    if (m_pclChamp) return m_pclChamp->tabGetFils();
    std::vector<CChampDialogue*> tab;
    for (const auto& pcl : m_pclFenetre->tabGetChamps())
        if (!pcl->pclGetParent() && !pcl->pclGetOnglet()) tab.push_back(pcl.get());
    return tab;
}

IObjetLangage::CRef CObjetDialogue::clGetParent() const
{
    // The parent of a pane is the ribbon that shows it now, or null between RetireVolet and
    // InsereVolet.
    if (m_pclVolet) {
        CChampDialogue* pcl = m_pclVolet->m_pclRuban;
        return pcl ? CRef(clCreeCompte<CObjetDialogue>(pcl->clGetFenetre().shared_from_this(), pcl)) : nullptr;
    }
    if (!m_pclChamp) return nullptr;
    if (CChampDialogue* pclOnglet = m_pclChamp->pclGetOnglet()) {
        // The number comes from the description, so it is looked up among the original panes:
        // number 2 is tab[1], even if that pane has since moved. From the pane, the way up then
        // leads to the ribbon where it stands.
        const auto& tab = clGetVolets(*pclOnglet).m_tabOrigine;
        const int nVolet = m_pclChamp->stGetDescription().nVolet;
        if (nVolet >= 1 && nVolet <= std::ssize(tab)) return clCreeCompte<CObjetDialogue>(tab[nVolet - 1]);
    }
    // With no parent control the pointer is null, which makes an object for the window itself.
    return clCreeCompte<CObjetDialogue>(m_pclFenetre, m_pclChamp->pclGetParent());
}

IObjetLangage::CRef CObjetDialogue::clGetFenetre() const { return clCreeCompte<CObjetDialogue>(m_pclFenetre); }

// Groups and panes have types of their own inside a ribbon.
int CObjetDialogue::nGetType() const
{
    if (m_pclVolet)
        return m_pclVolet->m_clOrigine.stGetGenre().nType == GENREOBJET_RUBAN ? GENREOBJET_VOLETRUBAN
                                                                              : GENREOBJET_VOLETONGLET;
    if (!m_pclChamp) return GENREOBJET_FENETRE;
    const CChampDialogue* pclOnglet = m_pclChamp->pclGetOnglet();
    if (pclOnglet && pclOnglet->stGetGenre().nType == GENREOBJET_RUBAN && !m_pclChamp->pclGetParent())
        return GENREOBJET_GROUPERUBAN;
    return m_pclChamp->stGetGenre().nType;
}

std::uintptr_t CObjetDialogue::nGetIdentifiant() const
{
    if (m_pclVolet) return reinterpret_cast<std::uintptr_t>(m_pclVolet.get());
    // Turned into CElementDialogue* before it becomes a number, because clElement casts the number
    // back to exactly that type; the address of a derived object needn't be the same.
    const CElementDialogue* pcl = m_pclChamp;
    return reinterpret_cast<std::uintptr_t>(pcl ? pcl : m_pclFenetre.get());
}

std::u16string CObjetDialogue::sGetTitre() const
{
    if (m_pclVolet) return m_pclVolet->m_sTitre;
    return m_pclChamp ? m_pclChamp->sTitre() : m_pclFenetre ? m_pclFenetre->stGetDescription().sTitre : u"";
}

CXYString CObjetDialogue::sGetNom() const
{
    if (m_pclVolet) return sGetTitre().c_str();
    return m_pclChamp ? m_pclChamp->sNom().c_str() : m_pclFenetre ? m_pclFenetre->sNom().c_str() : u"";
}

HWND CObjetDialogue::hGetProprietaire() const
{
    return m_pclFenetre ? m_pclFenetre->clGetRacine().clGetVue().hGetFenetre() : nullptr;
}

// ---- States ---------------------------------------------------------------------------------------------------------

int CObjetDialogue::nGetEtat() const { return m_pclChamp ? m_pclChamp->nGetPropriete(PROP_ENFONCE, 0) : 0; }
int CObjetDialogue::nGetEtatImage() const { return m_pclChamp ? m_pclChamp->nGetPropriete(PROP_ETATIMAGE, 1) : 1; }

void CObjetDialogue::FixeEtatImage(int nEtat)
{
    if (m_pclChamp) m_pclChamp->Ecrit(PROP_ETATIMAGE, 0, std::int64_t{nEtat});
}

// The caption of the first option, for controls whose value is made of options; a control of
// another kind gives an empty string.
CXYString CObjetDialogue::sGetOption() const
{
    if (!m_pclChamp || m_pclChamp->stGetGenre().eValeur != eVALEURCHAMP::Cases || !m_pclChamp->pclGetLignes())
        return {};
    return m_pclChamp->clGetLignes().nNombre() ? sTexteDe(m_pclChamp->clLit(PROP_LIBELLE, 1)).c_str() : u"";
}

// Values are received by windows and objects by controls, both under PROP_RECU; a call on the
// other sort does nothing.
void CObjetDialogue::PrendValeur(int nValeur)
{
    if (!m_pclChamp && m_pclFenetre) m_pclFenetre->Ecrit(PROP_RECU, 0, std::int64_t{nValeur});
}

void CObjetDialogue::PrendObjet(void* pObjet)
{
    // Only the address is stored, as a number, so this keeps nothing alive.
    if (m_pclChamp) m_pclChamp->Ecrit(PROP_RECU, 0, static_cast<std::int64_t>(reinterpret_cast<std::intptr_t>(pObjet)));
}

stSTYLEBOUTON CObjetDialogue::stGetStyle() const
{
    if (!m_pclChamp) return {};
    return {m_pclChamp->nGetPropriete(PROP_FORME, 0),
            static_cast<COLORREF>(m_pclChamp->nGetPropriete(PROP_CLFLECHE, 0)),
            m_pclChamp->nGetPropriete(PROP_FLECHE, 0)};
}

void CObjetDialogue::FixeStyle(const stSTYLEBOUTON& st)
{
    if (!m_pclChamp) return;
    m_pclChamp->Ecrit(PROP_FORME, 0, std::int64_t{st.nForme});
    m_pclChamp->Ecrit(PROP_CLFLECHE, 0, std::int64_t{st.clFleche});
    m_pclChamp->Ecrit(PROP_FLECHE, 0, std::int64_t{st.nFleche});
}

void CObjetDialogue::Redispose()
{
    if (m_pclFenetre) m_pclFenetre->clGetVue().SignaleTout();
}

// nSens is 0 for across and 1 for down. A control with an inner window scrolls through that one,
// others through their own handle.
HWND CObjetDialogue::hGetAscenseur(int nSens) const
{
    if (!m_pclChamp || nSens < 0 || nSens > 1) return nullptr;
    CFenetreDialogue* pclInterne = m_pclChamp->pclGetInterne();
    return pclInterne ? pclInterne->clGetVue().hGetFenetre() : m_pclFenetre->clGetVue().hGetChamp(*m_pclChamp);
}

void CObjetDialogue::NotePosition(int nSens, int nPosition)
{
    if (!m_pclChamp) return;
    m_pclChamp->Ecrit(nSens ? PROP_DEFILEY : PROP_DEFILEX, 0, std::int64_t{nPosition});
    // Lists scroll by rows: from their end, the row comes to the top.
    const HWND hListe = nSens == 1 && !m_pclChamp->pclGetInterne() ? hGetAscenseur(nSens) : nullptr;
    if (!hListe || !bEstChamp(hListe)) return;
    // Rows count from 0 here, so the last of 100 is 99. Without this detour, where nPosition ends
    // up would depend on where the list stood before.
    bMontreLigne(hListe, nLignesChamp(hListe) - 1);
    bMontreLigne(hListe, nPosition);
}

// ---- Gateway --------------------------------------------------------------------------------------------------------

namespace {
class CPasserelleLangage : public IPasserelleLangage
{
public:
    IObjetLangage::CRef clCree(int nGenre) override
    {
        // Only a window can be made from nothing: it starts empty and waits for bCharge. Other
        // kinds give a null reference.
        return nGenre == GENREOBJET_FENETRE ? clCreeCompte<CObjetDialogue>(std::shared_ptr<CFenetreDialogue>())
                                            : CTReference<CObjetDialogue>();
    }

    bool bCharge(IObjetLangage& clObjet, const void* pOctets, int nOctets) override
    {
        auto* pcl = dynamic_cast<CObjetDialogue*>(&clObjet);
        // An object that already has a window isn't loaded over; Libere has to empty it first.
        if (!pcl || pcl->pclGetFenetreDialogue()) return false;
        try {
            const CDescriptionPtr pst = pLitDescriptionTexte({static_cast<const char*>(pOctets), std::size_t(nOctets)});
            pcl->Remplit(std::make_shared<CFenetreDialogue>(pst, pst->sNom, eOUVERTURE::Interne));
            return true;
        } catch (const CErreurDescription& e) {
            // A faulty description is reported to the executor and answered with false, so this
            // exception doesn't reach the caller.
            CExecuteur::clGet().Faute(e.what());
            return false;
        }
    }

    void Libere(IObjetLangage& clObjet) override
    {
        // Gives up this object's share alone; the window lives on while other objects or a foreign
        // ribbon hold it.
        if (auto* pcl = dynamic_cast<CObjetDialogue*>(&clObjet)) pcl->Remplit(nullptr);
    }

    void LitPropriete(std::uintptr_t nIdentifiant, int nPropriete, CAny& clValeur) override
    {
        VersAny(clLit(nIdentifiant, nPropriete), clValeur);
    }

    void EcritPropriete(std::uintptr_t nIdentifiant, int nPropriete, int nValeur) override
    {
        clElement(nIdentifiant).Ecrit(nPropriete, 0, std::int64_t{nValeur});
    }

    // Only the pictures of a ribbon's groups can be given in several states.
    int nProprieteDuType(int nType, int nPropriete, int, int, int) override
    {
        // For every other property the answer is 1, whatever the type.
        return nPropriete != PROP_IMAGE_ETAT || nType == GENREOBJET_GROUPERUBAN || nType == GENREOBJET_BOUTON ||
               nType == GENREOBJET_IMAGE;
    }

private:
    // Tests the address before the cast, so the identifier of an element that has gone ends in a
    // CXError instead of a read through a stale pointer.
    static CElementDialogue& clElement(std::uintptr_t nIdentifiant)
    {
        void* p = reinterpret_cast<void*>(nIdentifiant);
        if (!CElementDialogue::bVivant(p)) throw CXError();
        return *static_cast<CElementDialogue*>(p);
    }

    static tVALEUR clLit(std::uintptr_t nIdentifiant, int nPropriete)
    {
        const auto it = tabVoletsVivants().find(reinterpret_cast<void*>(nIdentifiant));
        if (it != tabVoletsVivants().end()) { // a pane is a row of its ribbon
            CChampDialogue* pclRuban = it->second->m_pclRuban;
            // A pane on its way has no row to read from, so each of its properties is an empty
            // text.
            if (nPropriete == PROP_NOMHOTE || !pclRuban) return std::u16string();
            const auto& tab = clGetVolets(*pclRuban).m_tab;
            // The row follows from the present place, not from m_nVolet: a pane described as
            // number 1 that now stands at index 3 is read from row 4.
            const auto itPlace = std::ranges::find(tab, it->second, [](const auto& st) { return st.pclVolet.get(); });
            return pclRuban->clLit(nPropriete, static_cast<int>(itPlace - tab.begin()) + 1);
        }
        CElementDialogue& cl = clElement(nIdentifiant);
        const auto* pclChamp = dynamic_cast<CChampDialogue*>(&cl);
        // The next properties say what was described: nothing is laid out for them.
        if (pclChamp && nPropriete == PROP_HAUTEURINITIALE)
            return std::int64_t{pclChamp->nGetPropriete(PROP_HAUTEURVIVANTE, HAUTEUR_BOUTON)};
        if (pclChamp && nPropriete == PROP_VISIBLE) return pclChamp->bVisible();
        if (pclChamp && nPropriete == PROP_GROUPE) return pclChamp->stGetDescription().sGetMot(u"keywords");
        return cl.clLit(nPropriete, 0);
    }
};
} // namespace

void* pGetPasserelleLangage()
{
    static CPasserelleLangage s_cl;
    // Cast to the interface before it becomes void*, so the receiver must cast back to
    // IPasserelleLangage* and no other type.
    return static_cast<IPasserelleLangage*>(&s_cl);
}
