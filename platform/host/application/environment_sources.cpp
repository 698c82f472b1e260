// The environment's part in source control: elements go to the project's repository and come from there, with the files
// that they need.

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "module/interface/window_editor.h"
#include "objects/project/move_context.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/texts.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/project/files_return.h"

#include <algorithm>

DWORD CEnvironnementHote::dwGetEtatSource(const CXYString& sChemin)
{
    return pGetDepot() ? pGetDepot()->dwGetEtat(sChemin) : ETATSOURCE_NONGERE;
}

namespace {
constexpr UINT TEXTE_CHANGE = 434, TEXTE_ECHECRETOUR = 435, TEXTE_DETENU = 436, TEXTE_ECHECEXTRACTION = 437,
               TEXTE_ETATEXTRAIT = 438, TEXTE_ETATAUTRE = 439, TEXTE_ETATBASE = 441, TEXTE_ECHECPARTAGE = 442,
               TEXTE_NOMPARTAGE = 445;

void RendModifiable(const CXYString& sChemin)
{
    DWORD dw = 0;
    if (nLitAttributsFichier(&dw, sChemin, nullptr))
        bFixeAttributsFichier(sChemin, dw & ~FILE_ATTRIBUTE_READONLY, nullptr);
}
} // namespace

// ---- The files of an element ----------------------------------------------------------------------------------------

// Pictures and other files of the project that it names, and its tests. Other elements and the templates' files are
// shared by themselves.
std::vector<CXYString> CEnvironnementHote::tabGetFichiersDe(const CXYString& sElement) const
{
    std::vector<CXYString> tabFichiers;
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    IEditeurFenetre* pclFenetres =
        pclHote ? pclHote->clGetModules().pGetEditeurFenetre(nTypeElementFichier(sElement)) : nullptr;
    if (!pclFenetres) return tabFichiers;
    // A window that is open isn't read again.
    const CXYString sNom = m_clProjet->sGetElementDuFichier(sElement);
    IEdEditeurObjet& clEditeur = *pclFenetres->pGetEditeurObjet();
    const auto clOuvert = pclFenetres->bFenetreOuverte(sNom) ? pclFenetres->pOuvreObjet(sNom, {}) : nullptr;
    const auto clContexte = clOuvert ? clEditeur.pCreeContexteDeplacementObjet(*clOuvert, sElement)
                                     : clEditeur.pCreeContexteDeplacement(sElement, sElement);
    clContexte->PrepareReferences([](const CXYString&) { return true; }, tabFichiers);
    tabFichiers.push_back(sTestsACoteDe(sElement));
    std::erase_if(tabFichiers, [&](const CXYString& s) {
        return !bCheminDansRepertoire(m_clProjet->sGetRepertoire(), s) || !bFichierExiste(s) ||
               nTypeElementFichier(s) || bDansGabarits(m_clProjet->sGetRepertoire(), s);
    });
    std::ranges::sort(tabFichiers);
    tabFichiers.erase(std::ranges::unique(tabFichiers).begin(), tabFichiers.end());
    return tabFichiers;
}

// Who changes the element may change its files too; those that somebody else has stay as they are.
void CEnvironnementHote::ExtraitFichiersDe(const CXYString& sElement) const
{
    for (const CXYString& s : tabGetFichiersDe(sElement)) pGetDepot()->bExtrait({&s, 1});
}

// The others get them before the element that shows them.
std::vector<CXYString> CEnvironnementHote::tabDonneFichiersDe(const CXYString& sElement) const
{
    std::vector<CXYString> tab = tabGetFichiersDe(sElement);
    std::erase_if(tab, [&](const CXYString& s) {
        if (pGetDepot()->bPublie(s)) return false;
        _CXErrorModule355 clErreur;
        IApplicationHote* pclHote = pGetDepot()->bNomPris(s) ? pGetApplicationHote() : nullptr;
        if (pclHote && !bRefuseDepot(s, TEXTE_NOMPARTAGE, clErreur)) pclHote->AfficheErreur(clErreur);
        return true;
    });
    return tab;
}

CDepotSources::enRETOUR CEnvironnementHote::eRendElement(const CXYString& sElement) const
{
    std::vector<CXYString> tabFichiers = tabDonneFichiersDe(sElement);
    const auto eRetour = pGetDepot()->eRend(sElement, {});
    if (eRetour != CDepotSources::enRETOUR::Rendu || tabFichiers.empty()) return eRetour;
    // Another element that the user still changes may show them too.
    for (const CXYString& sAutre : pGetDepot()->tabGetExtraits())
        for (const CXYString& sFichier : tabGetFichiersDe(sAutre)) std::erase(tabFichiers, sFichier);
    for (const CXYString& s : tabFichiers) pGetDepot()->eRend(s, {});
    return eRetour;
}

// ---- Elements -------------------------------------------------------------------------------------------------------

bool CEnvironnementHote::bRefuseDepot(const CXYString& sChemin, UINT nIdTexte, CXError& clErreur) const
{
    const bool bAutre = nIdTexte != TEXTE_NOMPARTAGE && pGetDepot()->bAUnAutre(sChemin);
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(bAutre ? TEXTE_DETENU : nIdTexte, pGetNomFichier(sChemin),
                                           pGetDepot()->sGetDetenteur(sChemin).sGetChaine())
                                    .c_str());
    return false;
}

// What somebody else did, if that is why a file can't be given.
UINT CEnvironnementHote::nTexteConflit(const CXYString& sChemin, UINT nIdTexte) const
{
    return pGetDepot()->bNomPris(sChemin) ? TEXTE_NOMPARTAGE : pGetDepot()->bPerime(sChemin) ? TEXTE_CHANGE : nIdTexte;
}

// Files are checked out when they are first changed.
bool CEnvironnementHote::bAutoriseModification(std::span<const CXYString> tabChemins, DWORD, bool& bRecharge)
{
    bRecharge = false;
    const CDepotSources* pclDepot = pGetDepot();
    if (!pclDepot) return true;
    // What was checked out before may be open with changes that nobody saved: only the others are read again.
    std::vector<CXYString> tabPris(tabChemins.begin(), tabChemins.end());
    std::erase_if(tabPris, [&](const CXYString& s) { return pclDepot->dwGetEtat(s) != 0; });
    if (!pclDepot->bExtrait(tabChemins)) {
        const auto it = std::ranges::find_if(tabChemins, [&](const CXYString& s) { return pclDepot->bAUnAutre(s); });
        _CXErrorModule355 clErreur;
        bRefuseDepot(it == tabChemins.end() ? tabChemins.front() : *it, TEXTE_ECHECEXTRACTION, clErreur);
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
        return false;
    }
    for (const CXYString& s : tabPris) ExtraitFichiersDe(s);
    bRecharge = bRelitDocuments(tabPris);
    return true;
}

bool CEnvironnementHote::bPeutModifier(const CXYString& sChemin, bool& bArret)
{
    return bAutoriseModification({&sChemin, 1}, 0, bArret);
}

// With a repository, a file is protected because nobody has checked it out: that is what the user has to know.
bool CEnvironnementHote::bAfficheRefus(const CXError& clErreur)
{
    IApplicationHote* pclHote = pGetDepot() ? pGetApplicationHote() : nullptr;
    if (pclHote) pclHote->AfficheErreur(clErreur);
    return pclHote != nullptr;
}

bool CEnvironnementHote::bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError& clErreur)
{
    sCopie = sChemin;
    if (!pGetDepot()) return false;
    if (!pGetDepot()->bExtrait({&sChemin, 1})) return bRefuseDepot(sChemin, TEXTE_ECHECEXTRACTION, clErreur);
    ExtraitFichiersDe(sChemin);
    return true;
}

bool CEnvironnementHote::bReintegre(const CXYString& sChemin, const CXYString&, CXError& clErreur)
{
    using enum CDepotSources::enRETOUR;
    if (!pGetDepot()) return false;
    return eRendElement(sChemin) == Rendu || bRefuseDepot(sChemin, nTexteConflit(sChemin, TEXTE_ECHECRETOUR), clErreur);
}

bool CEnvironnementHote::bExtraitAuChangement(const CXYString& sChemin)
{
    return pGetDepot() && !pGetDepot()->bAUnAutre(sChemin);
}

CXYString CEnvironnementHote::sGetTexteEtat(const CXYString& sChemin)
{
    const DWORD dwEtat = dwGetEtatSource(sChemin);
    if (dwEtat == ETATSOURCE_NONGERE) return {};
    if (pGetDepot()->bAUnAutre(sChemin))
        return sTexteHote(TEXTE_ETATAUTRE, sGetDetenteur(sChemin).sGetChaine()).c_str();
    return sTexteHote(dwEtat & ETATSOURCE_EXTRAIT ? TEXTE_ETATEXTRAIT : TEXTE_ETATBASE).c_str();
}

CXYString CEnvironnementHote::sGetDetenteur(const CXYString& sChemin)
{
    return pGetDepot() ? pGetDepot()->sGetDetenteur(sChemin) : CXYString();
}

int CEnvironnementHote::nOuverture(const CXYString& sChemin) { return pGetDepot() && pGetDepot()->bMetAJour(sChemin); }

bool CEnvironnementHote::bVersionPlusRecente(const CXYString& sChemin)
{
    return pGetDepot() && pGetDepot()->bPerime(sChemin);
}

void CEnvironnementHote::Ajoute(const CXYString& sChemin)
{
    if (!pGetDepot() || !bCheminDansRepertoire(m_clProjet->sGetRepertoire(), sChemin)) return;
    _CXErrorModule355 clErreur;
    if (bDonneElement(sChemin, clErreur)) return;
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

bool CEnvironnementHote::bDonneElement(const CXYString& sChemin, CXError& clErreur) const
{
    if (!pGetDepot()->bNomPris(sChemin)) tabDonneFichiersDe(sChemin); // else nobody needs them
    return pGetDepot()->bPublie(sChemin) || bRefuseDepot(sChemin, nTexteConflit(sChemin, TEXTE_ECHECPARTAGE), clErreur);
}

CXYString CEnvironnementHote::sGetRepertoirePartage()
{
    return pGetDepot() ? pGetDepot()->sGetRepertoire().c_str() : u"";
}

CXYString CEnvironnementHote::sGetRepertoireReference()
{
    return m_clProjet ? m_clProjet->sGetRepertoire() : CXYString();
}

// What is checked in already is everybody's as it is.
bool CEnvironnementHote::bPartage(const CXYString& sNom, CXError& clErreur)
{
    const CXYString sChemin = pGetDepot() ? m_clProjet->sGetCheminElement(sNom) : CXYString();
    if (sChemin.bEstVide()) return false;
    return dwGetEtatSource(sChemin) == 0 || bDonneElement(sChemin, clErreur);
}

bool CEnvironnementHote::bRepertoireDansBase(const CXYString& sRepertoire)
{
    return pGetDepot() && pGetDepot()->bRepertoireDansBase(sRepertoire);
}

bool CEnvironnementHote::bValideModifications(std::span<const CXYString> tabAjouts,
                                              std::span<const CXYString> tabFichiers,
                                              std::span<const CXYString> tabRepertoires, DWORD,
                                              const CXYString& sCommentaire)
{
    return pGetDepot() && pGetDepot()->bValide(tabAjouts, tabFichiers, tabRepertoires, sCommentaire);
}

void CEnvironnementHote::FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau)
{
    if (!pGetDepot()) return;
    pGetDepot()->bRetire(sAncien, sNouveau);
    if (const CXYString sTests = sTestsACoteDe(sAncien); !bFichierExiste(sTests))
        pGetDepot()->bRetire(sTests, sTestsACoteDe(sNouveau));
}

// The user keeps the file, in the latest version. The others lose theirs with the next opening of the project.
bool CEnvironnementHote::bRetireElement(const CXYString& sNom, CXError& clErreur)
{
    const CXYString sChemin = m_clProjet ? m_clProjet->sGetCheminElement(sNom) : CXYString();
    if (pGetDepot() && !sChemin.bEstVide() && dwGetEtatSource(sChemin) != ETATSOURCE_NONGERE) {
        pGetDepot()->bMetAJour(sChemin);
        if (!pGetDepot()->bRetire(sChemin, {})) return bRefuseDepot(sChemin, TEXTE_ECHECEXTRACTION, clErreur);
        const CXYString sTests = sTestsACoteDe(sChemin);
        pGetDepot()->bRetire(sTests, {});
        RendModifiable(sChemin);
        RendModifiable(sTests);
    }
    return m_clProjet && m_clProjet->bRetireElement(sNom);
}
