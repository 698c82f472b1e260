/*
 * Writes a live window with its controls and their parts as nodes of a text document, and reads it
 * back. A control's description goes into its node as a block of bytes, while name, identifier and
 * nesting can be read in the text. Reading loads the description first, which brings the object's
 * parts with it, and then walks the nodes beside those parts. The place classes at the end let
 * elements add blocks to the same nodes, which they find by identifier, so the live objects have
 * to be written before the elements.
 */
#include "objects/window/window_text_form.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"

namespace {
constexpr int BLOC_VIVANT = 2; // the block's second key is the language, 0 for all that have no block of their own
// LitNoeud counts itself in before it compares, so 63 nested nodes are read and the 64th is
// refused.
constexpr int PROFONDEUR_MAX = 64;

// The parts of a live object come with its description. They have nodes for their names, their elements and the
// controls on them.
constexpr struct
{
    eListeVivante eListe;
    int nCle;
} PARTIES[] = {{eListeVivante::VOLETS, CLEYAML_VOLETS},
               {eListeVivante::OPTIONS, CLEYAML_OPTIONS},
               {eListeVivante::COLONNES, CLEYAML_COLONNES},
               {eListeVivante::RUPTURES, CLEYAML_RUPTURES},
               {eListeVivante::CELLULES, CLEYAML_CELLULES},
               {eListeVivante::LIGNES, CLEYAML_LIGNES},
               {eListeVivante::REGROUPEMENTS, CLEYAML_REGROUPEMENTS},
               {eListeVivante::WIDGETS, CLEYAML_WIDGETS},
               {eListeVivante::ATTRIBUTS, CLEYAML_PROPRIETES},
               {eListeVivante::ITEMS, CLEYAML_ELEMENTS},
               {eListeVivante::CONTENU, CLEYAML_CONTENU},
               {eListeVivante::MESURES, CLEYAML_VALEUR},
               {eListeVivante::DIMENSIONS, CLEYAML_GROUPE}};
// The rows and CHAMPS together must make up the number of lists. CHAMPS stays out because its
// entries carry a type and a description of their own. A list added without a row stops the build.
static_assert(std::size(PARTIES) + 1 == static_cast<std::size_t>(eListeVivante::NB));

constexpr struct
{
    IObjetVivant* (IFenetreVivante::*pfnGet)() const;
    int nCle;
} PARTIES_FENETRE[] = {{&IFenetreVivante::pGetMenu, CLEYAML_MENU},
                       {&IFenetreVivante::pGetActionBar, CLEYAML_ACTIONBAR},
                       {&IFenetreVivante::pGetBarreMessage, CLEYAML_BARREMESSAGE}};

using CLangues = std::vector<stVIVANTLANGUE>;

// ---- Writing -------------------------------------------------------------------------------------------------

// The same child of each language's object; null in a language that lacks it.
template <class F>
CLangues tabEnfants(CLangues tab, F fEnfant)
{
    // Order and length are kept, so front() remains the first language at each depth, and a
    // language without the parent stays null instead of being asked for a child.
    for (stVIVANTLANGUE& st : tab)
        if (st.pclObjet) st.pclObjet = fEnfant(*st.pclObjet);
    return tab;
}

// The first language goes under second key 0, another one under its own number if its bytes
// differ. With the languages 5 and 3, the block of 5 is under 0; if 3 has the same bytes it gets
// none, and LitDescription, finding nothing under 3, takes the one under 0. The list needs at
// least one entry, and the first must have an object.
void EcritDescriptions(IEdSerializerObject& clNoeud, const CLangues& tab)
{
    OnStack<CKXBuffer> clPremiere;
    tab.front().pclObjet->Ecrit(clPremiere);
    clNoeud.EcritBloc(BLOC_VIVANT, 0, clPremiere);
    const auto Octets = [](const CKXBuffer& cl) { return std::span(cl.pGetDonnees(), cl.nGetTailleActuelle()); };
    for (const auto& [nLangue, pclObjet] : std::span(tab).subspan(1)) {
        if (!pclObjet) continue;
        OnStack<CKXBuffer> clAutre;
        pclObjet->Ecrit(clAutre);
        if (!std::ranges::equal(Octets(clAutre), Octets(clPremiere))) clNoeud.EcritBloc(BLOC_VIVANT, nLangue, clAutre);
    }
}

void EcritListes(IEdSerializerObject& clNoeud, const CLangues& tab);

// Name and identifier come from the first language and are left out when empty or 0. A part needs
// neither type nor description, since it exists as soon as its parent's description has been read.
void EcritNoeud(IEdSerializerObject& clNoeud, const CLangues& tab, bool bChamp)
{
    const IObjetVivant& clObjet = *tab.front().pclObjet;
    if (const CXYString sNom = clObjet.sGetNom(); !sNom.bEstVide()) clNoeud.FixeNom(sNom);
    if (clObjet.nGetIdentifiant()) clNoeud.FixeIdentifiant(clObjet.nGetIdentifiant());
    if (bChamp) {
        clNoeud.Ecrit(CLEYAML_TYPE, clObjet.nGetType());
        EcritDescriptions(clNoeud, tab);
    }
    EcritListes(clNoeud, tab);
}

void EcritListe(IEdSerializerObject& clNoeud, const CLangues& tab, eListeVivante eListe, int nCle)
{
    // The first language decides how many entries there are: the loop ends at its first null.
    for (int i = 0; const IObjetVivant* pclEnfant = tab.front().pclObjet->pGet(eListe, i); ++i) {
        if (pclEnfant->nGetType() == GENREVIVANT_ITEM) return; // samples
        EcritNoeud(clNoeud.clGetSequence(nCle).clAjouteObjet(),
                   tabEnfants(tab, [&](const IObjetVivant& cl) { return cl.pGet(eListe, i); }),
                   eListe == eListeVivante::CHAMPS);
    }
}

void EcritListes(IEdSerializerObject& clNoeud, const CLangues& tab)
{
    for (const auto& [eListe, nCle] : PARTIES) EcritListe(clNoeud, tab, eListe, nCle);
    EcritListe(clNoeud, tab, eListeVivante::CHAMPS, CLEYAML_CHAMPS);
}

const IFenetreVivante& clFenetre(const IObjetVivant& cl) { return *const_cast<IObjetVivant&>(cl).pCastFenetre(); }

// ---- Reading -------------------------------------------------------------------------------------------------

class CLecteurVivants
{
public:
    explicit CLecteurVivants(int nLangue) : m_nLangue(nLangue) {}

    void LitDescription(IEdDeserializerObject& clNoeud, IObjetVivant& clObjet) const
    {
        OnStack<CKXBuffer> clDescription;
        if (!clNoeud.bGetBloc(BLOC_VIVANT, m_nLangue, clDescription, false))
            clNoeud.bGetBloc(BLOC_VIVANT, 0, clDescription, true);
        clObjet.Lit(clDescription);
    }

    // What can be read in the text goes before what the description says.
    void LitNoeud(IEdDeserializerObject& clNoeud, IObjetVivant& clObjet)
    {
        if (++m_nProfondeur >= PROFONDEUR_MAX) clNoeud.RefuseCle(CLEYAML_CHAMPS);
        clObjet.FixeNom(clNoeud.sGetNom(clObjet.sGetNom()));
        if (clNoeud.qwGetIdentifiant()) clObjet.FixeIdentifiant(clNoeud.qwGetIdentifiant());
        for (const auto& st : PARTIES) LitParties(clNoeud, st.nCle, [&](int i) { return clObjet.pGet(st.eListe, i); });
        LitChamps(clNoeud, clObjet);
        --m_nProfondeur;
    }

    template <class F>
    void LitParties(IEdDeserializerObject& clNoeud, int nCle, F fPartie)
    {
        // Nodes and live parts are matched by position and must be equal in number. With three
        // parts and two nodes, i is 2 after the loop, fPartie(2) still gives a part and the key is
        // refused. A missing sequence counts as zero nodes. RefuseCle must not return, because the
        // part is dereferenced right after it.
        int i = 0;
        for (auto* pcl = pGetPremier(clNoeud, nCle); pcl; pcl = pcl->pGetSuivant()) {
            IObjetVivant* pclPartie = fPartie(i++);
            if (!pclPartie) clNoeud.RefuseCle(nCle);
            LitNoeud(pcl->clGetObjet(), *pclPartie);
        }
        if (fPartie(i)) clNoeud.RefuseCle(nCle);
    }

    static const IEdDeserializerSequenceItem* pGetPremier(IEdDeserializerObject& clNoeud, int nCle)
    {
        const IEdDeserializerSequence* pclSequence = clNoeud.pGetSequence(nCle, false);
        return pclSequence ? pclSequence->pGetPremier() : nullptr;
    }

private:
    void LitChamps(IEdDeserializerObject& clNoeud, IObjetVivant& clParent)
    {
        for (auto* pcl = pGetPremier(clNoeud, CLEYAML_CHAMPS); pcl; pcl = pcl->pGetSuivant()) {
            IEdDeserializerObject& clChamp = pcl->clGetObjet();
            const int nType = clChamp.Lit<int>(CLEYAML_TYPE);
            const auto clVivant =
                CTReference<IObjetVivant>::Adopte(nType > TYPE_FENETRE ? g_pclPasserelle->pDonneObjet(nType) : nullptr);
            if (!clVivant) clChamp.RefuseCle(CLEYAML_TYPE);
            // The order matters: Lit brings the parts that LitNoeud expects to find, and a name or
            // identifier from the text has to be set after it to last. The control joins its
            // parent only when it is complete.
            LitDescription(clChamp, *clVivant);
            LitNoeud(clChamp, *clVivant);
            clParent.Insere(eListeVivante::CHAMPS, -1, clVivant.pclGet());
        }
    }

    const int m_nLangue;
    int m_nProfondeur = 0;
};
} // namespace

void EcritFenetreVivante(IEdSerializerObject& clNoeud, const CLangues& tab)
{
    EcritDescriptions(clNoeud, tab);
    EcritListes(clNoeud, tab);
    for (const auto& st : PARTIES_FENETRE) {
        const CLangues tabPartie =
            tabEnfants(tab, [&](const IObjetVivant& cl) { return (clFenetre(cl).*st.pfnGet)(); });
        if (tabPartie.front().pclObjet) EcritNoeud(clNoeud.clGetObjet(st.nCle), tabPartie, false);
    }
    for (int i = 0; i < clFenetre(*tab.front().pclObjet).nGetNbMenusContextuels(); ++i)
        EcritNoeud(clNoeud.clGetSequence(CLEYAML_MENUSCONTEXTUELS).clAjouteObjet(),
                   tabEnfants(tab, [i](const IObjetVivant& cl) { return clFenetre(cl).pGetMenuContextuel(i); }), false);
}

void LitFenetreVivante(IEdDeserializerObject& clNoeud, IFenetreVivante& clFenetre, int nLangue)
{
    CLecteurVivants clLecteur(nLangue);
    clLecteur.LitDescription(clNoeud, clFenetre);
    clLecteur.LitNoeud(clNoeud, clFenetre);
    for (const auto& [pfnGet, nCle] : PARTIES_FENETRE)
        if (IObjetVivant* pclPartie = (clFenetre.*pfnGet)())
            clLecteur.LitNoeud(*clNoeud.pGetObjet(nCle, true), *pclPartie);
    clLecteur.LitParties(clNoeud, CLEYAML_MENUSCONTEXTUELS, [&](int i) { return clFenetre.pGetMenuContextuel(i); });
}

// ---- Elements ------------------------------------------------------------------------------------------------

IEcritureElement* CPlaceEcriteTexte::pGetEnfant(const stIDENTITEVIVANTE& stIdentite)
{
    // An identifier serves one element. If two elements carry 7, the first gets the node of live
    // object 7, the second a new node among its parent's orphans. The set is the root's, so a
    // repeat is noticed at whatever depth it comes.
    IEdSerializerObject* pclNoeud = m_clNoeud.clGetPartie().pChercheObjet(stIdentite.qwIdentifiant);
    if (!pclNoeud || !m_clRacine.m_tabPris.insert(pclNoeud).second)
        pclNoeud = &m_clNoeud.clGetSequence(CLEYAML_ORPHELINS).clAjouteObjet();
    m_pclEnfant = std::make_unique<CPlaceEcriteTexte>(*pclNoeud, &m_clRacine);
    return m_pclEnfant.get();
}

CPlaceLueTexte::CPlaceLueTexte(IEdDeserializerPartie& clPartie, IEdDeserializerObject& clNoeud,
                               CPlaceLueTexte* pclRacine)
    : m_clPartie(clPartie),
      m_clNoeud(clNoeud),
      m_clRacine(pclRacine ? *pclRacine : *this),
      m_pclOrphelin(CLecteurVivants::pGetPremier(clNoeud, CLEYAML_ORPHELINS))
{
}

bool CPlaceLueTexte::bLitBloc(int nNumero, CSimpleBuffer& clBloc)
{
    // Element blocks have second key 0. So has the live description, under number 2, which an
    // element therefore can't use in the node of a window or control.
    const stBLOCINTERNE* pst = m_clNoeud.pGetBloc(nNumero, 0, false);
    if (pst) clBloc.Copie(pst->tabOctets.data(), static_cast<DWORD>(pst->tabOctets.size()));
    return pst != nullptr;
}

ILectureElement* CPlaceLueTexte::pGetEnfant(const stIDENTITEVIVANTE& stIdentite)
{
    IEdDeserializerObject* pclNoeud =
        stIdentite.qwIdentifiant ? m_clPartie.pChercheObjet(stIdentite.qwIdentifiant) : nullptr;
    // Elements have to ask in the order in which they were written: the first to ask for an
    // identifier gets its node, and orphans are handed out by turn. Null once these run out.
    if (!pclNoeud || !m_clRacine.m_tabPris.insert(pclNoeud).second) {
        if (!m_pclOrphelin) return nullptr;
        pclNoeud = &std::exchange(m_pclOrphelin, m_pclOrphelin->pGetSuivant())->clGetObjet();
    }
    m_pclEnfant = std::make_unique<CPlaceLueTexte>(m_clPartie, *pclNoeud, &m_clRacine);
    return m_pclEnfant.get();
}
