/*
 * Keeps an element of a project alive by counted references, holds its name, state, code object
 * and named parts, and reports them to the host. Host calls take an STInfoExplorateur that
 * RemplitInfoExplorateur fills with pointers to the object's own texts. Code and named parts are
 * made late: their bytes stay as read until AssureObjetCode or pGetPartieAvecReference needs them,
 * and a named part that nobody used is written back from those bytes. Changes to the name, the
 * description or the parts set m_bModifie. Host services are looked up when used and may be
 * missing, which the callers here test for.
 */
#include "objects/project/project_object.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "objects/files/files_by_path.h"
#include "objects/project/object_manipulator.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/project/modification_control.h"

#include <algorithm>

namespace {
constexpr int SERVICE_PARTIES = 23;

constexpr const char16_t* pszNOM_PROVISOIRE = u"__$$$_%d_$$$__"; // several elements may bear one

IServicePartiesHote* pGetServiceParties() { return nAppelleApplicationHote<IServicePartiesHote>(SERVICE_PARTIES); }

} // namespace

// ---- Life ----------------------------------------------------------------------------------------------------

CObjetKX::CObjetKX(CManipObjetKX* pclManip, IProjetHote* pclProjet) : m_pclManip(pclManip), m_clProjet(pclProjet) {}

CObjetKX::~CObjetKX()
{
    // After nRelease this runs a second time for the same object, so Oublie has to accept one that
    // it has already dropped.
    if (m_pclManip) m_pclManip->Oublie(*this);
}

int CObjetKX::nAddRef()
{
    if (!m_pclManip) return ++m_nReferences;
    // The manipulator's lock covers the count, so that the object can't gain a reference between
    // the last decrement in nRelease and its removal by Oublie.
    const std::lock_guard clVerrou(m_pclManip->m_clVerrou);
    return ++m_nReferences;
}

int CObjetKX::nRelease()
{
    // Stays empty without a manipulator. It refers to the manipulator's mutex and not to the
    // object, which is why it can still unlock after "delete this". The mutex is recursive, so a
    // thread that already holds it may release an object.
    std::unique_lock<std::recursive_mutex> clVerrou;
    if (m_pclManip) clVerrou = std::unique_lock(m_pclManip->m_clVerrou);
    if (--m_nReferences > 0) return m_nReferences;
    if (m_pclManip) m_pclManip->Oublie(*this); // nobody may find it from here on
    delete this;
    return 0;
}

int CObjetKX::nLibere() { return nRelease(); }

void CObjetKX::InitialiseNouvelObjet(const CXYString& sNom)
{
    m_sNom = sNom;
    // A new element counts as held for writing, since it has no file that somebody else could
    // hold; nRelitFichier then succeeds at once.
    m_bNouveau = m_bDetientEcriture = true;
    m_bModifie = false;
    m_nEtat = ETAT_PROJET;
}

void CObjetKX::bDetacheCommeNouveau(CXYString* psAncienNom)
{
    // Has to come before InitialiseNouvelObjet, which puts the temporary name over the old one.
    if (psAncienNom) *psAncienNom = m_sNom;
    InitialiseNouvelObjet(sChaineFormatee(pszNOM_PROVISOIRE, 1));
    m_sCheminPropre.Vide();
    m_sCheminEnAttente.Vide();
    m_bVersionProvisoire = false;
    m_pclVerrou.reset();
    // With m_bNouveau set, sGetCheminFichier answers with an empty path from here on, yet the file
    // object stays so that its parts can be read. Reopening it for reading gives up the write
    // access.
    if (m_pclFichier && m_pclFichier->bEnEcriture()) m_pclFichier->bReouvre(GENERIC_READ);
}

void CObjetKX::FixeTexte(const CXYString& sTexte)
{
    m_sDescription = sTexte;
    m_bModifie = true;
}

void CObjetKX::FixeInformation(bool bCodeIntegre)
{
    m_bCodeIntegre = bCodeIntegre;
    m_bModifie = true;
}

WORD CObjetKX::nGetDroitsAcces(bool bLectureSeule)
{
    // For reading only, 0xFFE without 0x220 leaves 0xDDE: DROIT_MODIFIER (0x20) is gone,
    // DROIT_LIRE and DROIT_CODE remain.
    return bLectureSeule ? DROIT_TOUS & ~DROIT_PERDUS_EN_LECTURE : DROIT_TOUS;
}

// The file follows at the next save. Its name takes what of the element's name may stand in one.
void CObjetKX::Renomme(const CXYString& sNom, int)
{
    constexpr int nMAX_CHEMIN = 240;
    // Compared before m_sNom is overwritten. An unchanged name still marks the element modified,
    // but plans no new file name.
    const bool bChange = !(m_sNom == sNom);
    m_sNom = sNom;
    m_bModifie = true;
    const CXYString sChemin = sGetNomElement();
    if (!bChange || m_bNouveau || sChemin.bEstVide()) return;

    CCheminLong clRepertoire(sChemin);
    clRepertoire.GardeRepertoire();
    const CXYString sExtension(pGetExtension(sChemin));
    std::u16string sFichier(sNom.sGetChaine());
    // Control characters and those that Windows refuses in file names become underscores: "In/Out:
    // 1" gives "In_Out_ 1".
    for (char16_t& c : sFichier)
        if (c < u' ' || wcschr(u"\\/:*?\"<>|", c)) c = u'_';
    // What 240 characters leave after the directory, a separator and the extension: with a
    // directory of 40 and an extension of 4, 240 - 40 - 1 - 4 = 195. When nothing is left, one
    // character of the name is kept.
    const int nPlace = nMAX_CHEMIN - clRepertoire.nGetLongueur() - 1 - sExtension.nGetLongueur();
    sFichier.resize(std::min<size_t>(sFichier.size(), std::max(nPlace, 1)));
    clRepertoire.AjouteChemin(sFichier.c_str());
    clRepertoire.Ajoute(sExtension);
    // Only a note, the disk isn't touched here. FixeChemin clears it once the file has its new
    // path.
    m_sCheminEnAttente = clRepertoire.pszGetTexte();
}

// ---- Host ----------------------------------------------------------------------------------------------------

void CObjetKX::RemplitInfoExplorateur(STInfoExplorateur& stInfo)
{
    // Kept in a member because stInfo gets no more than a pointer and sGetCheminFichier returns a
    // temporary. The next call replaces it, so a filled stInfo is meant for immediate use.
    m_sNomPhysique = sGetCheminFichier();
    stInfo = {};
    stInfo.pszNom = m_sNom;
    stInfo.dwType = static_cast<DWORD>(nGetType());
    stInfo.pclProjet = pGetProjet();
    stInfo.pszNomPhysique = m_sNomPhysique;
}

void CObjetKX::DiffuseElement(IServiceNotificationHote& clService)
{
    constexpr DWORD dwSOUS_CODE = 0x12, EXTRAIT = 1;
    STInfoExplorateur stInfo;
    RemplitInfoExplorateur(stInfo);
    stANNONCEELEMENT stAnnonce;
    stAnnonce.dwEmpreinte = m_nEmpreinteLue;
    if (m_nEtat == ETAT_EXTRAIT) stAnnonce.dwIndicateurs |= EXTRAIT;
    stAnnonce.pszNom = m_sNom;
    // Both structures live on the stack, so the pointers to them hold only during this call.
    clService.Diffuse(-1, EVENEMENT_ANNONCE, stInfo, dwSOUS_CODE, &stAnnonce);
}

void CObjetKX::s_CompileOptimisee(IServiceCodeHote* pclService)
{
    if (!pclService) return;
    STInfoExplorateur stInfo;
    RemplitInfoExplorateur(stInfo);
    pclService->CompileOptimisee(stInfo);
}

void CObjetKX::AssureObjetCode(IServiceCodeHote* pclService)
{
    // A call that comes in while pCreeCodeObjet runs returns at once, with m_clCode still null,
    // instead of making a second object.
    if (m_clCode || m_bCodeEnCours) return;
    if (!pclService) pclService = nAppelleApplicationHote<IServiceCodeHote>(SERVICE_CODE);
    if (!pclService) return;
    STInfoExplorateur stInfo;
    RemplitInfoExplorateur(stInfo);
    m_bCodeEnCours = true; // the service may ask for it while it makes it
    m_clCode = pclService->pCreeCodeObjet(stInfo);
    m_bCodeEnCours = false;
    CKXBuffer clCode;
    // An element without a code part keeps the object as the service made it.
    if (!m_clCode || !pGetMagasinParties().bLitPartie(PARTIE_CODE, 0, clCode)) return;
    // Code that can't be read stays in the file, out of reach of an object that would write something else over it.
    if (!m_clCode->bLit(clCode))
        m_clCode = nullptr;
    else if (!m_sNomLecture.bEstVide() && !(m_sNomLecture == m_sNom)) { // a file that was copied or renamed outside
        // The nodes still bear the name that was read from the file. Renaming them brings them in
        // line with m_sNom, and clearing the flag afterwards keeps this adjustment from counting
        // as a change of the code.
        m_clCode->RenommeNoeud(m_sNomLecture, m_sNom);
        m_clCode->FixeModifie(false);
    }
}

ICodeObjet* CObjetKX::pGetObjetCode()
{
    // While m_clCode is null, each call tries again, so code that couldn't be read is attempted
    // anew. The caller gets a bare pointer; the reference stays with the element.
    AssureObjetCode();
    return m_clCode.pclGet();
}

// ---- Tests ---------------------------------------------------------------------------------------------------

bool CObjetKX::bFixeNomFichierTest(const char16_t* pszChemin)
{
    // A refusal also empties the name that was set before.
    const bool bAccepte = m_nEtat != ETAT_SANS_FICHIER && m_nEtat != ETAT_JAMAIS_ECRIT;
    m_sNomFichierTest = bAccepte ? pGetNomFichier(pszChemin) : u"";
    return bAccepte;
}

// An element that has just been opened doesn't know them: whoever keeps the tests does.
CXYString CObjetKX::GetCheminFichierTest() const
{
    const CXYString sChemin = sGetCheminFichier();
    if (sChemin.bEstVide()) return {};
    if (m_sNomFichierTest.bEstVide()) {
        auto* pclTests = nAppelleApplicationHote<IServiceTestsHote>(SERVICE_TESTS);
        return pclTests ? pclTests->sGetCheminTest(sChemin) : CXYString();
    }
    // Only the file name is stored, not a path, so the result follows the element's file when that
    // moves to another directory.
    CCheminLong clChemin(sChemin);
    clChemin.ChangeNomFichier(m_sNomFichierTest);
    return clChemin.pszGetTexte();
}

// ---- Access --------------------------------------------------------------------------------------------------

// Whether the user's group may change the element.
bool CObjetKX::bPeutModifierGroupe()
{
    // A new element isn't looked up at all, and without the service nothing is refused.
    auto* pclService = m_bNouveau ? nullptr : nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS);
    if (!pclService) return true;
    STInfoExplorateur stInfo;
    RemplitInfoExplorateur(stInfo);
    return pclService->bDroitModification(stInfo);
}

bool CObjetKX::bSourceInterdit() const
{
    constexpr DWORD MODIFIABLE = ETATSOURCE_MODIFIABLE | 0x1000;
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    if (!pclControle || !pclControle->bSourceActif()) return false;
    const DWORD dwEtat = pclControle->dwGetEtatSource(sGetNomElement());
    // Forbidden means managed by source control with neither of the MODIFIABLE bits set; one of
    // them is enough to allow writing. nRelitFichier asks this before it takes the write hold.
    return dwEtat != ETATSOURCE_NONGERE && !(dwEtat & MODIFIABLE);
}

bool CObjetKX::bLitInfoExtraction(stInfoRenommage& stInfo, CXError& clErreur, IProjetHote* pclProjet)
{
    return bLitInfoExtractionFichier(sGetNomElement(), stInfo, clErreur, pclProjet);
}

void CObjetKX::RetourOrigineProjet()
{
    // In this state sGetNomElement takes the path from the element's file again, so
    // m_sCheminPropre has no further use.
    m_nEtat = ETAT_PROJET;
    m_sCheminPropre.Vide();
}

// ---- Named parts ---------------------------------------------------------------------------------------------

CObjetKX::stPARTIENOMMEE* CObjetKX::pstCherchePartie(const CXYString& sNom)
{
    const auto it = std::find_if(m_tabParties.begin(), m_tabParties.end(),
                                 [&](const stPARTIENOMMEE& st) { return bMemeNom(st.sNom, sNom); });
    // Points into the vector: adding or removing a part makes it invalid.
    return it == m_tabParties.end() ? nullptr : &*it;
}

bool CObjetKX::bGetNomIndice(int nIndice, CXYString& sNom)
{
    if (nIndice < 0) return false;
    const int nPropres = static_cast<int>(m_tabParties.size());
    if (nIndice < nPropres) {
        sNom = m_tabParties[nIndice].sNom;
        return true;
    }
    IServicePartiesHote* pclService = pGetServiceParties();
    if (!pclService) return false;
    STInfoExplorateur stInfo;
    RemplitInfoExplorateur(stInfo);
    CXYString sAjoute;
    // nReste counts the added names still to pass, and names that the element has itself are
    // skipped without using it up. With own parts A and B, the service giving A, C, D and nIndice
    // 3, nReste starts at 1: A is skipped, C brings nReste to 0, D is the answer.
    for (int i = 0, nReste = nIndice - nPropres; pclService->bGetNomPartie(stInfo, i, sAjoute); ++i) {
        if (pstCherchePartie(sAjoute) || nReste-- > 0) continue;
        sNom = sAjoute;
        return true;
    }
    return false;
}

CTReference<IPartieNommee> CObjetKX::pGetPartieAvecReference(const CXYString& sNom)
{
    stPARTIENOMMEE* pst = pstCherchePartie(sNom);
    if (!pst) return nullptr;
    IServicePartiesHote* pclService = pst->clPartie ? nullptr : pGetServiceParties();
    if (pclService) {
        CKXBufferOwnerMemory clDescription(pst->tabDescription.data(), static_cast<DWORD>(pst->tabDescription.size()));
        // The decoded part stays in the entry, so later callers share it and EcritPartiesNommees
        // writes it instead of the bytes. If decoding gives null, the bytes remain and the next
        // call tries again.
        pst->clPartie = pclService->pDecodePartie(pst->sNom, clDescription);
    }
    return pst->clPartie;
}

void CObjetKX::AjoutePartieNommee(IPartieNommee* pclPartie, const CKXBuffer* pclDescription)
{
    stPARTIENOMMEE st{pclPartie->sGetNom(), CTReference<IPartieNommee>(pclPartie), {}};
    if (pclDescription)
        st.tabDescription.assign(pclDescription->pGetDonnees(),
                                 pclDescription->pGetDonnees() + pclDescription->nGetTailleActuelle());
    // A part of the same name is replaced where it stands, so adding makes no doubles and the
    // order seen through bGetNomIndice is kept.
    if (stPARTIENOMMEE* pst = pstCherchePartie(st.sNom))
        *pst = std::move(st);
    else
        m_tabParties.push_back(std::move(st));
    m_bModifie = true;
}

bool CObjetKX::RetirePartieNommee(const CXYString& sNom)
{
    stPARTIENOMMEE* pst = pstCherchePartie(sNom);
    if (!pst) return false;
    // The distance to the start of the vector gives the index; pst is invalid after the erase.
    m_tabParties.erase(m_tabParties.begin() + (pst - m_tabParties.data()));
    return m_bModifie = true;
}

bool CObjetKX::bRemplacePartieNommee(const CXYString& sNom, IPartieNommee* pclPartie)
{
    // The entry takes the new part's own name, which may differ from sNom, and drops the old
    // description.
    stPARTIENOMMEE* pst = pstCherchePartie(sNom);
    if (!pst) return false;
    *pst = {pclPartie->sGetNom(), CTReference<IPartieNommee>(pclPartie), {}};
    return m_bModifie = true;
}

bool CObjetKX::RenommePartie(IPartieNommee* pclPartie, const CXYString& sNom)
{
    stPARTIENOMMEE* pst = pstCherchePartie(pclPartie->sGetNom());
    // A name that another part bears is refused. Finding pst itself is allowed, as when the new
    // name matches the old one under bMemeNom.
    const stPARTIENOMMEE* pstPris = pstCherchePartie(sNom);
    if (!pst || (pstPris && pstPris != pst)) return false;
    // Part and entry must change together: lookups compare the entry's name, while this method
    // starts from the name that the part gives.
    pclPartie->FixeNom(sNom);
    pst->sNom = sNom;
    return m_bModifie = true;
}

void CObjetKX::AjoutePartie(IPartieNommee* pclPartie, const CKXBuffer* pclDescription)
{
    AjoutePartieNommee(pclPartie, pclDescription);
    IServicePartiesHote* pclService = m_bNouveau ? nullptr : pGetServiceParties();
    if (pclService) pclService->PartieChangee(*pclPartie);
}

void CObjetKX::SupprimePartie(const CXYString& sNom, bool bPrevient)
{
    constexpr DWORD TYPE_PARTIE = 5;
    const CXYString sRetire = sNom; // sNom may be the part's own
    // The part is removed even when no notice follows, as for a new element or with bPrevient
    // false.
    if (!RetirePartieNommee(sRetire) || !bPrevient || m_bNouveau) return;
    auto* pclService = nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS);
    if (!pclService) return;
    STInfoExplorateur stPartie;
    stPartie.pszNom = sRetire;
    stPartie.dwType = TYPE_PARTIE;
    stPartie.pclProjet = pGetProjet();
    pclService->DiffuseEvenement({EVENEMENT_RETIRE, &stPartie, 0, nullptr, pGetIEdObjet()});
}

bool CObjetKX::RemplacePartie(const CXYString& sNom, IPartieNommee* pclPartie)
{
    if (!bRemplacePartieNommee(sNom, pclPartie)) return false;
    if (IServicePartiesHote* pclService = pGetServiceParties()) pclService->PartieChangee(*pclPartie);
    return true;
}

// No part's name begins as that of another one would, since those of their own parts follow after a "$".
CXYString CObjetKX::sGetNouveauNomPartie()
{
    // For an element named Orders, n = 1 tries Orders_1. A taken Orders_1 or Orders_1$Sum rules it
    // out and Orders_2 is next; Orders_10 doesn't, because the "$" takes part in the comparison.
    // Names that the project adds count as taken, too.
    for (int n = 1;; ++n) {
        const CXYString sLibre = sChaineFormatee(u"%s_%d", m_sNom.sGetChaine(), n);
        const CXYString sPrefixe = sChaineFormatee(u"%s$", sLibre.sGetChaine());
        CXYString sPris;
        bool bLibre = true;
        for (int i = 0; bLibre && bGetNomIndice(i, sPris); ++i)
            bLibre = !bMemeNom(sPris, sLibre) && !bMemeNom(sPris.Gauche(sPrefixe.nGetLongueur()), sPrefixe);
        if (bLibre) return sLibre;
    }
}

bool CObjetKX::bUnePartieModifiee()
{
    // A part that is still only bytes can't have been changed, so it isn't decoded for the
    // question.
    return std::any_of(m_tabParties.begin(), m_tabParties.end(),
                       [](const stPARTIENOMMEE& st) { return st.clPartie && st.clPartie->bModifiee(); });
}

void CObjetKX::ExporteTraductionParties(ITraductionHote& clTraduction)
{
    // Decodes the parts that are still bytes; one that can't be decoded is left out.
    for (const stPARTIENOMMEE& st : m_tabParties)
        if (const auto clPartie = pGetPartieAvecReference(st.sNom)) clPartie->ExporteTraduction(clTraduction);
}

bool CObjetKX::bReintegreTraductionParties(const stInfoTraduction& stInfo, const CXYString& sTexte, bool& bChange)
{
    // Stops at the first part that takes the text, so parts after it aren't even decoded.
    return std::any_of(m_tabParties.begin(), m_tabParties.end(), [&](const stPARTIENOMMEE& st) {
        const auto clPartie = pGetPartieAvecReference(st.sNom);
        return clPartie && clPartie->bReintegreTraduction(stInfo, sTexte, bChange);
    });
}

void CObjetKX::EcritPartiesNommees(CKXBuffer& clBuffer)
{
    // The layout that bLitPartiesNommees expects: the count, then for each part its name and a
    // block that carries its size. Both methods have to change together.
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabParties.size()));
    for (const stPARTIENOMMEE& st : m_tabParties) {
        clBuffer.EcritXYString(st.sNom);
        // The size lets the reader take over the block as bytes without knowing what the part
        // wrote in it.
        const DWORD nBloc = clBuffer.nDebutBlocTaille();
        if (st.clPartie)
            st.clPartie->Ecrit(clBuffer);
        else
            clBuffer.Ecrit(st.tabDescription.data(), static_cast<DWORD>(st.tabDescription.size()));
        clBuffer.nFinBlocTaille(nBloc);
    }
}

bool CObjetKX::bLitPartiesNommees(CKXBuffer& clBuffer)
try {
    // Filled apart and moved in at the end, so a failure halfway leaves m_tabParties as it was.
    std::vector<stPARTIENOMMEE> tabParties;
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        stPARTIENOMMEE& st = tabParties.emplace_back();
        if (!clBuffer.bLitXYString(st.sNom)) return false;
        // nFin is the position behind the block. The bytes up to there are copied undecoded, and
        // reading goes on exactly from it.
        const DWORD nFin = nLitBlocEntier(clBuffer);
        st.tabDescription.assign(clBuffer.pGetDonnees() + clBuffer.nGetPosition(), clBuffer.pGetDonnees() + nFin);
        clBuffer.SePositionne(nFin);
    }
    m_tabParties = std::move(tabParties);
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
