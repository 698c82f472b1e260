/*
 * Keeps the list of open elements and answers requests for them from it before it reads a file. An
 * element that isn't found is made by pCreeObjet, reads its file, gets a name that no open one
 * bears, and only then enters the list. The order of the list decides which of several matches is
 * found. The mutex is recursive because opening and making hold it while they call the searches,
 * which lock it again. Failures are gathered in m_clErreur.
 */
#include "objects/project/object_manipulator.h"

#include "base/containers/name_tables.h"
#include "base/files/memory_streams.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/files/object_files.h"

#include <algorithm>

namespace {
constexpr UINT nMSG_NOM_PRIS = 3857, nMSG_ENREGISTREMENT = 28247, nMSG_OUVERTURE = 28139;

// A separator or colon anywhere makes the text a path: dir/a and c:a are paths, a.b is a name.
bool bEstChemin(const char16_t* pszNom)
{
    return pszNom && std::u16string_view(pszNom).find_first_of(u"\\/:") != std::u16string_view::npos;
}
bool bEstVide(const char16_t* pszTexte) { return !pszTexte || !*pszTexte; }

} // namespace

CManipObjetKX::~CManipObjetKX()
{
    // The list holds plain pointers, so elements may outlive the manipulator. Their way back to it
    // is cut here, or they would call a destroyed object.
    for (CObjetKX* pclObjet : m_tabObjets) pclObjet->m_pclManip = nullptr;
}

// Returns false in every case, so that a failing method can end with it.
bool CManipObjetKX::bErreur(UINT nIdMessage, const char16_t* pszDetail)
{
    m_clErreur.nFixeErreur(ERREUR_AUCUNE);
    m_clErreur.FixeInfosModule(gstErrorDef, true);
    m_clErreur.nFixeErreur(ERREUR_NON_FATALE);
    m_clErreur.InsereMessageRes(gstErrorDef, nIdMessage, pszDetail);
    return false;
}

// ---- Open elements -------------------------------------------------------------------------------------------

void CManipObjetKX::Inscrit(CObjetKX& clObjet) { m_tabObjets.push_back(&clObjet); }

void CManipObjetKX::Oublie(CObjetKX& clObjet)
{
    const std::lock_guard clVerrou(m_clVerrou);
    std::erase(m_tabObjets, &clObjet);
}

template <class F>
CObjetKX* CManipObjetKX::pCherche(int nType, F fAccepte)
{
    // The lock ends with the search, and the pointer found isn't counted. A caller that keeps it
    // should take its reference under a lock of its own, as pOuvreObjetParNom does.
    const std::lock_guard clVerrou(m_clVerrou);
    const auto it = std::find_if(m_tabObjets.begin(), m_tabObjets.end(), [&](CObjetKX* pclObjet) {
        return (nType == 0 || pclObjet->nGetType() == nType) && fAccepte(*pclObjet);
    });
    return it == m_tabObjets.end() ? nullptr : *it;
}

CObjetKX* CManipObjetKX::pGetObjetOuvert(const char16_t* pszNom, int nType)
{
    if (bEstVide(pszNom)) return nullptr;
    return pCherche(nType, [&](const CObjetKX& clObjet) { return bMemeNomStrict(clObjet.sGetNom(), pszNom); });
}

CObjetKX* CManipObjetKX::pGetObjetOuvertParChemin(const char16_t* pszChemin, int nType)
{
    if (bEstVide(pszChemin)) return nullptr;
    return pCherche(nType, [&](const CObjetKX& clObjet) {
        const CXYString sChemin = clObjet.sGetCheminFichier();
        // An element without a file has an empty path and is passed over.
        return !sChemin.bEstVide() && bMemeChemin(sChemin, pszChemin);
    });
}

void CManipObjetKX::NotifieActivation(CObjetKX& clObjet, bool bActif)
{
    const std::lock_guard clVerrou(m_clVerrou);
    const auto it = std::find(m_tabObjets.begin(), m_tabObjets.end(), &clObjet);
    // Moves the element to the front and leaves the others in their order: A, B, C becomes C, A, B
    // when C is activated. Deactivation changes nothing.
    if (bActif && it != m_tabObjets.end()) std::rotate(m_tabObjets.begin(), it, it + 1);
}

// ---- Opening -------------------------------------------------------------------------------------------------

IProjetHote* CManipObjetKX::pGetProjet(IProjetHote* pclProjet) const
{
    // The caller's project goes first, then the one set by FixeProjet, then the host's current
    // one.
    if (pclProjet) return pclProjet;
    if (m_clProjet) return m_clProjet.pclGet();
    return pGetProjetCourant();
}

CTReference<CObjetKX> CManipObjetKX::pOuvreObjetParNom(const char16_t* pszNom, const char16_t* pszChemin,
                                                       bool bEcriture, int nVersion, const char16_t* pszCheminOrigine,
                                                       IServiceCodeHote* pclService, IProjetHote* pclProjet)
{
    const std::lock_guard clVerrou(m_clVerrou);
    m_clErreur.Reinitialise();
    // The name becomes null when it turns out to be a path; otherwise the path would be stored as
    // the element's name further down.
    if (bEstVide(pszChemin) && bEstChemin(pszNom)) pszChemin = std::exchange(pszNom, nullptr);
    if (nVersion == 0) {
        CObjetKX* pclOuvert = bEstVide(pszChemin) ? pGetObjetOuvert(pszNom) : pGetObjetOuvertParChemin(pszChemin);
        // An open element is returned as it stands: the write mode, the origin path and the code
        // service of this call aren't applied to it.
        if (pclOuvert) return CTReference<CObjetKX>(pclOuvert);
    }

    pclProjet = pGetProjet(pclProjet);
    CXYString sChemin(pszChemin);
    if (sChemin.bEstVide() && pclProjet && !bEstVide(pszNom)) sChemin = pclProjet->sGetCheminElement(pszNom);
    if (sChemin.bEstVide()) {
        bErreur(nMSG_OUVERTURE, pszNom ? pszNom : u"");
        return nullptr;
    }
    const CTReference<CObjetKX> clObjet(pCreeObjet(pclProjet).release());
    if (!clObjet) return nullptr;
    if (!clObjet->bOuvreFichier(sChemin, bEcriture, nVersion)) {
        // The element goes away with this return, so its error is copied first.
        m_clErreur.Copie(clObjet->clGetErreur());
        return nullptr;
    }
    if (!bEstVide(pszNom)) clObjet->m_sNom = pszNom;
    // This must come before Inscrit: once in the list, the element would find itself and take a
    // number for its own name. An older version keeps its name, even beside the open element that
    // bears it.
    if (nVersion == 0) DonneNomLibre(*clObjet);
    // The content came from sChemin; the origin path becomes the element's own path, and the state
    // marks it as extracted.
    if (!bEstVide(pszCheminOrigine)) {
        clObjet->m_nEtat = ETAT_EXTRAIT;
        clObjet->m_sCheminPropre = pszCheminOrigine;
    }
    Inscrit(*clObjet);
    if (pclService) clObjet->AssureObjetCode(pclService);
    return clObjet;
}

CTReference<CObjetKX> CManipObjetKX::pOuvreSurDisque(const char16_t* pszChemin)
{
    const std::lock_guard clVerrou(m_clVerrou);
    // With the list emptied, the search by path finds nothing and the file is really read. The
    // lock is held until the list is back, so that other threads don't find it empty.
    auto tabOuverts = std::exchange(m_tabObjets, {});
    const CTReference<CObjetKX> clObjet = pOuvreObjetParNom(nullptr, pszChemin, false);
    // This drops the temporary list, and with it the entry that the opening made there. The name
    // was compared with that empty list only, so it is checked again below and the element entered
    // anew.
    m_tabObjets = std::move(tabOuverts);
    if (!clObjet) return nullptr;
    DonneNomLibre(*clObjet);
    Inscrit(*clObjet); // behind the open one, which is found first
    return clObjet;
}

// Two files may bear one name: the one opened later gets another, with a number.
void CManipObjetKX::DonneNomLibre(CObjetKX& clObjet)
{
    const CXYString sNom = clObjet.sGetNom();
    if (bNomPartageable(sNom)) return;
    // The number is put behind the original name, not behind the last attempt. With Doc and Doc1
    // open, a second Doc becomes Doc1, which is taken, and then Doc2.
    for (int n = 1; pGetObjetOuvert(clObjet.sGetNom()); ++n) {
        clObjet.m_sNom.nFormate(u"%s%d", sNom.sGetChaine(), n);
        clObjet.m_bRenommeSeul = true;
    }
}

CTReference<CObjetKX> CManipObjetKX::pOuvreObjetChemin(const char16_t* pszChemin, const char16_t* pszNom,
                                                       bool bEcriture)
{
    // An empty path gives null here, although pOuvreObjetParNom would then go by the name.
    return bEstVide(pszChemin) ? nullptr : pOuvreObjetParNom(pszNom, pszChemin, bEcriture);
}

CTReference<CObjetKX> CManipObjetKX::pOuvreObjetLectureEcriture(const char16_t* pszNom, IProjetHote* pclProjet)
{
    return pOuvreObjetParNom(pszNom, nullptr, true, 0, nullptr, nullptr, pclProjet);
}

// ---- Making --------------------------------------------------------------------------------------------------

// Temporary names, which several elements bear at once.
bool CManipObjetKX::bNomPartageable(const CXYString& sNom) const
{
    // These names are exempt both from the test for a name already taken and from the numbering.
    return sNom == u"@@" || wcsncmp(sNom, u"__$$$_", 6) == 0;
}

CTReference<CObjetKX> CManipObjetKX::pCreeObjetDepuisBuffer(const char16_t* pszNom, IProjetHote* pclProjet)
{
    const std::lock_guard clVerrou(m_clVerrou);
    m_clErreur.Reinitialise();
    const CXYString sNom(pszNom);
    if (!bNomPartageable(sNom) && pGetObjetOuvert(sNom)) {
        bErreur(nMSG_NOM_PRIS, sNom);
        return nullptr;
    }
    const CTReference<CObjetKX> clObjet(pCreeObjet(pGetProjet(pclProjet)).release());
    if (!clObjet) return nullptr;
    clObjet->InitialiseNouvelObjet(sNom);
    Inscrit(*clObjet);
    return clObjet;
}

CTReference<CObjetKX> CManipObjetKX::pCopieObjet(const char16_t* pszNom, CObjetKX& clSource)
{
    CTReference<CObjetKX> clObjet = pCreeObjetDepuisBuffer(pszNom, clSource.pGetProjet());
    // The source may be open without its content having been read; it has to be loaded before it
    // can write itself out.
    if (!clObjet || !clSource.bChargeSiNecessaire(m_clErreur)) return nullptr;
    // The content travels in the form of a file: the source writes itself to memory and the new
    // element reads it from there. The stream is counted because the element keeps it after this
    // method ends.
    const auto clBuffer = clCreeCompte<CKXBuffer>();
    const auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(clBuffer.pclGet());
    clFlux->nOuvre(u"", GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0);
    if (!clSource.bEcritDansFlux(*clFlux)) {
        m_clErreur.Copie(clSource.clGetErreur());
        return nullptr;
    }
    return bLitObjet(*clObjet, *clFlux) ? clObjet : nullptr;
}

bool CManipObjetKX::bLitObjet(CObjetKX& clObjet, IXStream& clFlux)
{
    m_clErreur.Reinitialise();
    if (clObjet.bOuvreMemoire(clFlux) && clObjet.bChargeSiNecessaire(m_clErreur)) return true;
    // Loading reports to m_clErreur directly, whereas a failed opening leaves its error in the
    // element. That one is copied only when nothing is there yet, so as not to cover the first.
    if (!m_clErreur.bErreur()) m_clErreur.Copie(clObjet.clGetErreur());
    return false;
}

// ---- Saving and closing --------------------------------------------------------------------------------------

int CManipObjetKX::nFermeObjet(CObjetKX& clObjet, bool bCodeModifie)
{
    const UINT nIdMessage = nGetIdMessageEnregistrement(bCodeModifie, clObjet.bGetModifie());
    const int nReponse = nMessageHote(nullptr, nIdMessage, MB_YESNOCANCEL | MB_ICONQUESTION,
                                      clObjet.sGetNom().sGetChaine(), clObjet.sGetCheminFichier().sGetChaine());
    // The constants are the values of IDYES, IDNO and IDCANCEL. Any other answer counts as
    // cancelled, so that it isn't taken for leave to drop the changes.
    return nReponse == FERMETURE_ENREGISTRE || nReponse == FERMETURE_ABANDONNE ? nReponse : FERMETURE_ANNULEE;
}

bool CManipObjetKX::bSauveAvecControle(CObjetKX& clObjet, int nOption)
{
    CXError clErreur;
    if (clObjet.bEcritFichier(nullptr, this, &clErreur, nOption)) return true;
    m_clErreur.Copie(clErreur);
    // A save can fail without giving an error; the general message then stands alone. Otherwise it
    // is added to the error that tells the cause.
    if (!m_clErreur.bErreur()) return bErreur(nMSG_ENREGISTREMENT, clObjet.sGetNom());
    m_clErreur.InsereMessageRes(gstErrorDef, nMSG_ENREGISTREMENT, clObjet.sGetNom().sGetChaine());
    return false;
}

bool CManipObjetKX::bLitEnteteFenetre(const char16_t* pszChemin, CObjetKX& clObjet)
{
    CFichierObjetKX clFichier(clObjet);
    CEnteteObjetKX clEntete;
    // When the file can't be opened or its header read, the object keeps the name that it had.
    if (!clFichier.Ouvre(pszChemin, GENERIC_READ) || !clFichier.bLitEntete(clEntete)) return false;
    clObjet.m_sNom = clEntete.m_sNom;
    return true;
}
