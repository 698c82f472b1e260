#include "checks/compile/compile_error_bridge.h"

#include "base/host/host_services.h"
#include "objects/project/editor_object.h"

namespace {
IListeErreursHote* pGetListe() { return nAppelleApplicationHote<IListeErreursHote>(SERVICE_ERREURS); }

// The place's own object, else the host's current one, which is held for the time being.
class CObjetPosition
{
public:
    explicit CObjetPosition(IEdObjet* pclObjet) : m_pclObjet(pclObjet)
    {
        if (m_pclObjet) return;
        auto* pclObjets = nAppelleApplicationHote<IObjetsOuvertsHote>(SERVICE_OBJETSOUVERTS);
        m_clCourant.reset(pclObjets ? pclObjets->pGetObjetCourant() : nullptr);
        m_pclObjet = m_clCourant.get();
    }
    IEdObjet* pclGet() const { return m_pclObjet; }

private:
    IEdObjet* m_pclObjet;
    CPtrEdObjet m_clCourant;
};
} // namespace

void DeclareGestionErreur(IGestionErreur& clGestion)
{
    if (IListeErreursHote* pclListe = pGetListe()) pclListe->DeclareGestion(clGestion);
}

void CGestionErreurBase::OuvreEntree(const stPositionErreur& stPosition, ULONGLONG ullElement)
{
    m_stPosition = stPosition;
    m_ullElement = ullElement;
    m_nCle = CLE_TOUTES;
    m_dwMarques = 0;
    m_bDecrit = false;
    IListeErreursHote* pclListe = pGetListe();
    if (!pclListe) return;
    const CObjetPosition clObjet(stPosition.pclObjet);
    m_nEntree = pclListe->nOuvreEntree(m_nEntree, ullElement, GENRE_ENTREE, SOUSGENRE_ENTREE,
                                       clObjet.pclGet() ? clObjet.pclGet()->nGetIdentifiant() : 0);
}

CTReference<ICplErreur> CGestionErreurBase::pCreeErreur(const stCLEERREURCPL& stCle)
{
    IListeErreursHote* pclListe = m_nEntree && m_bActif ? pGetListe() : nullptr;
    return pclListe ? pclListe->pCreeErreur(*this, m_nEntree, stCle) : pCreeErreurVide(stCle);
}

void CGestionErreurBase::PlaceErreur(CCplErreurBase& clErreur)
{
    const CObjetPosition clObjet(m_stPosition.pclObjet);
    if (!clObjet.pclGet()) return;
    if (!m_bDecrit && !m_stPosition.sElement.bEstVide())
        m_sGenreElement = sDecritElement(*clObjet.pclGet(), m_stPosition.sElement);
    m_bDecrit = true;
    clErreur.FixeElement(clObjet.pclGet());
    clErreur.FixeTextes(m_stPosition.sElement, m_sGenreElement);
    clErreur.FixeGenres(static_cast<int>(GENRE_ENTREE), SOUSGENRE_ENTREE);
    CompleteErreur(clErreur);
}

void CGestionErreurBase::AttacheErreur(CCplErreurBase& clErreur)
{
    PlaceErreur(clErreur);
    IListeErreursHote* pclListe = pGetListe();
    if (!clErreur.ullGetElement() || !pclListe) return;
    clErreur.AjouteFiltre(m_nCle, m_dwMarques);
    pclListe->AjouteErreur(clErreur);
}

void CGestionErreurBase::SoldeContexte()
{
    IListeErreursHote* pclListe = m_nEntree ? pGetListe() : nullptr;
    if (pclListe) pclListe->FermeEntree(m_nEntree, m_nCle, m_dwMarques);
    Reinitialise();
}

void CGestionErreurBase::Reinitialise()
{
    m_stPosition = {};
    m_nEntree = 0;
    m_bActif = true;
    m_ullElement = ~0ull;
    m_nCle = CLE_TOUTES;
    m_dwMarques = 0;
    m_bDecrit = false;
    m_sGenreElement = CXYString();
}
