#include "objects/window/disabled_error_list.h"

#include "base/buffers/checked_fields.h"
#include "base/containers/name_tables.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "objects/window/window_compilation.h"

#include <algorithm>

IGestionErreur* g_pclGestionErreur = nullptr;
PFNCOMPILEIHM g_pfnCompileIHM = nullptr;

namespace {
CErreurDesactiveFenPageCommun& clGet(const CTReference<ICplErreur>& cl)
{
    return static_cast<CErreurDesactiveFenPageCommun&>(*cl);
}

void LitTexte(CKXBuffer& clBuffer, CXYString& sTexte)
{
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
}
} // namespace

// ---- One error ------------------------------------------------------------------------------------------------------

int CErreurDesactiveFenPageCommun::Release()
{
    const int nReste = --m_nReferences;
    if (nReste == 0) delete this;
    return nReste;
}

bool CErreurDesactiveFenPageCommun::bConcerne(const CXYString& sNom) const
{
    return bMemeNom(sNom, m_sNom1) || bMemeNom(sNom, m_sNom2);
}

void CErreurDesactiveFenPageCommun::Renomme(const CXYString& sAncien, const CXYString& sNouveau)
{
    // What lies in the element has its name before a dot, and the members of an array before their index.
    const int nAncien = sAncien.nGetLongueur();
    for (CXYString* ps : {&m_sNom1, &m_sNom2}) {
        const char16_t* pszSuite = ps->nGetLongueur() >= nAncien ? ps->sGetChaine() + nAncien : u"-";
        if ((*pszSuite && *pszSuite != u'.' && *pszSuite != u'[') || !bMemeNom(ps->Gauche(nAncien), sAncien)) continue;
        *ps = CXYString((sNouveau.sGetChaine() + std::u16string(pszSuite)).c_str());
    }
}

void CErreurDesactiveFenPageCommun::EcritBuffer(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.pEcritPaireEntiers(0, 0).EcritXYString(m_sNom1).EcritXYString(m_sNom2);
    clBuffer.nFinBlocTaille(nBloc);
}

void CErreurDesactiveFenPageCommun::bLitBuffer(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    int nReserve, nVersion;
    clBuffer.pLitPaireEntiers(nReserve, nVersion);
    if (nVersion == 0) {
        LitTexte(clBuffer, m_sNom1);
        LitTexte(clBuffer, m_sNom2);
    }
    clBuffer.SePositionne(nFin);
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CListeErreurDesactiveFenPageCommun::VideTout()
{
    m_tabEnAttente.clear();
    m_tabErreurs.clear();
    m_tabIllisibles.clear();
}

void CListeErreurDesactiveFenPageCommun::Ajoute(const CTReference<ICplErreur>& clErreur, const CXYString& sNom1,
                                                const CXYString& sNom2)
{
    m_tabErreurs.emplace_back(new CErreurDesactiveFenPageCommun(clErreur, sNom1, sNom2));
}

void CListeErreurDesactiveFenPageCommun::Supprime(const ICplErreur* pclErreur)
{
    if (!pclErreur) return VideTout();
    std::erase(m_tabEnAttente, pclErreur);
    std::erase_if(m_tabErreurs, [&](const auto& cl) { return cl.pclGet() == pclErreur; });
}

void CListeErreurDesactiveFenPageCommun::Rafraichit()
{
    if (g_pclGestionErreur && m_pclObjet) g_pclGestionErreur->NotifieObjetModifie(*m_pclObjet);
}

void CListeErreurDesactiveFenPageCommun::RenommeElement(const CElementSelection& clElement, const CXYString& sAncien)
{
    if (m_tabErreurs.empty()) return;
    const CXYString sNouveau = clElement.NomComplet();
    for (const CTReference<ICplErreur>& cl : m_tabErreurs) clGet(cl).Renomme(sAncien, sNouveau);
}

// ---- Compilation ----------------------------------------------------------------------------------------------------

void CListeErreurDesactiveFenPageCommun::PrepareCompilation(const CEBase& clElement)
{
    m_tabEnAttente.clear();
    if (m_tabErreurs.empty()) return;
    const std::uint64_t qwElement = clElement.nGetIdentifiantObjet();
    const CXYString sNom = sNomDistinct(clElement);
    const bool bSeul = bMemeNom(sNom, clElement.NomComplet()); // members of an array share their identifier
    for (const CTReference<ICplErreur>& cl : m_tabErreurs)
        if (cl->ullGetContexte() == qwElement && (bSeul || clGet(cl).bConcerne(sNom)))
            m_tabEnAttente.push_back(&clGet(cl));
}

bool CListeErreurDesactiveFenPageCommun::bConsommeDesactivation(DWORD nCode, const CEBase* pclElement, int nLangue)
{
    if (m_tabEnAttente.empty()) return false;
    const CXYString sNom = pclElement ? sNomDistinct(*pclElement) : CXYString();
    const auto it = std::find_if(m_tabEnAttente.rbegin(), m_tabEnAttente.rend(), [&](auto* pcl) {
        return pcl->nGetCode() == nCode && pcl->nGetLangue() == nLangue && (!pclElement || pcl->bConcerne(sNom));
    });
    if (it == m_tabEnAttente.rend()) return false;
    m_tabEnAttente.erase(std::next(it).base());
    return true;
}

bool CListeErreurDesactiveFenPageCommun::bPurgeNonUtilisees()
{
    return std::erase_if(m_tabErreurs, [&](const CTReference<ICplErreur>& cl) {
               return std::ranges::find(m_tabEnAttente, &clGet(cl)) != m_tabEnAttente.end();
           }) > 0;
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CListeErreurDesactiveFenPageCommun::Ecrit(CKXBuffer& clBuffer) const
{
    const DWORD nListe = clBuffer.nDebutBlocTaille();
    clBuffer.pEcritPaireEntiers(0, 0).EcritEntier(nGetNb());
    for (const CTReference<ICplErreur>& cl : m_tabErreurs) {
        const DWORD nEntree = clBuffer.nDebutBlocTaille();
        clGet(cl).clGetErreur().Ecrit(clBuffer);
        clGet(cl).EcritBuffer(clBuffer);
        clBuffer.nFinBlocTaille(nEntree);
    }
    for (const std::vector<BYTE>& tabEntree : m_tabIllisibles) {
        const DWORD nEntree = clBuffer.nDebutBlocTaille();
        clBuffer.Ecrit(tabEntree.data(), static_cast<DWORD>(tabEntree.size()));
        clBuffer.nFinBlocTaille(nEntree);
    }
    clBuffer.nFinBlocTaille(nListe);
}

void CListeErreurDesactiveFenPageCommun::Lit(CKXBuffer& clBuffer)
{
    CListeErreurDesactiveFenPageCommun clLue;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    int nReserve, nVersion;
    clBuffer.pLitPaireEntiers(nReserve, nVersion);
    for (DWORD n = nVersion == 0 ? clBuffer.LitEntier<DWORD>() : 0; n > 0; --n) {
        const DWORD nFinEntree = nLitBlocEntier(clBuffer);
        if (nFinEntree > nFin) throw CErreurLectureBuffer(); // the entry goes on past its list
        const DWORD nDebut = clBuffer.nGetPosition();
        const CTReference<ICplErreur> clErreur =
            g_pclGestionErreur ? g_pclGestionErreur->pLitErreur(clBuffer) : nullptr;
        if (clErreur) {
            clErreur->FixeDesactivee(true);
            clLue.Ajoute(clErreur, {}, {});
            clGet(clLue.m_tabErreurs.back()).bLitBuffer(clBuffer);
        } else {
            const BYTE* pDonnees = clBuffer.pGetDonnees();
            clLue.m_tabIllisibles.emplace_back(pDonnees + nDebut, pDonnees + nFinEntree);
        }
        clBuffer.SePositionne(nFinEntree);
    }
    clBuffer.SePositionne(nFin);
    m_tabEnAttente.clear();
    m_tabErreurs = std::move(clLue.m_tabErreurs);
    m_tabIllisibles = std::move(clLue.m_tabIllisibles);
}
