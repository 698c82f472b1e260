/*
 * Copies windows and templates of a project under new names and makes the copies refer to one
 * another instead of to their sources. Duplique works in two passes over a shared table of
 * records: pDupliqueElement makes each copy and follows its templates and internal windows, then
 * SuitCopies opens the copies again and redirects the names inside them. A record ties a source to
 * its target, with a state and, for templates, a map of element identifiers. The second pass has
 * to wait for the first, because names can be redirected only once their targets are known.
 */
#include "conversion/engine/inheritance_duplication.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "binding/model/element_references.h"
#include "conversion/copies/screen_layout.h"
#include "conversion/engine/window_engine.h"
#include "elements/names/name_scope.h"
#include "elements/properties/internal_window_properties.h"
#include "elements/window/window_element.h"
#include "objects/files/object_files.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <ctime>
#include <functional>
#include <unordered_map>
#include <utility>

namespace {
// Windows inherit elements from these two kinds, so they are the ones for which identifiers are
// mapped.
bool bEstModele(int nGenre) { return nGenre == FENETRE_MODELE || nGenre == FENETRE_MODELECHAMPS; }
bool bVide(const char16_t* psz) { return !psz || !*psz; }

// The descriptor points into the strings of st, which therefore has to outlive it.
STInfoExplorateur stDescripteur(const stORIGINEMODELE& st)
{
    return {.pszNom = st.sNom, .dwType = static_cast<DWORD>(st.nGenre), .pszNomPhysique = st.sChemin};
}

// The kind has to match, but name and path count only where the descriptor gives them. One that
// holds just a name is matched by name, whatever the path of the known element.
bool bMemeElement(const stORIGINEMODELE& stConnu, const STInfoExplorateur& st)
{
    return stConnu.nGenre == static_cast<int>(st.dwType) &&
           (bVide(st.pszNom) || nCompareNomLogique(stConnu.sNom, st.pszNom) == 0) &&
           (bVide(st.pszNomPhysique) || bMemeChemin(stConnu.sChemin, st.pszNomPhysique));
}

std::vector<CEBase*> tabGetElements(CObjetFenetre& clObjet)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) tab.push_back(pcl);
    return tab;
}

// By which a copy finds the element again. Parts go by their place.
CXYString sCle(const CEBase& cl, const CEBase& clPrincipal)
{
    // A sub-element in place 2 gets "[2]" behind its name, which tells it from its siblings.
    CXYString s = sNomDistinct(cl, &clPrincipal);
    if (cl.bTesteEtat(ETAT_SOUSELEMENT)) s += sChaineFormatee(u"[%d]", cl.nIndiceDansParent());
    return s;
}

CTReference<CObjetFenetre> pOuvreElement(IGenresConversion& clGenres, const stORIGINEMODELE& st)
{
    CManipObjetFenetre* pclManip = clGenres.pGetManip(st.nGenre);
    // The path alone identifies the file; an empty one gives null, as does a kind without a
    // manipulator.
    const auto clObjet =
        pclManip && !st.sChemin.bEstVide() ? pclManip->pOuvreObjetParNom(nullptr, st.sChemin, false) : nullptr;
    _CXErrorModule355 clErreur;
    return clObjet && clObjet->bChargeSiNecessaire(clErreur)
               ? CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()))
               : nullptr;
}

// The fingerprint of the file serves as its version. Zero stands for an element that cannot be
// opened.
DWORD dwVersionFichier(IGenresConversion& clGenres, const stORIGINEMODELE& st)
{
    const auto clObjet = pOuvreElement(clGenres, st);
    return clObjet && clObjet->pGetFichier() ? clObjet->pGetFichier()->nGetEmpreinte() : 0;
}
} // namespace

ULONGLONG CMutDuplicationHeritageFen::CMutElemDuplication::nTraduitIdentifiant(ULONGLONG ull) const
{
    const auto it = tabIdentifiants.find(ull);
    // Zero means no identifier and is not looked up. An identifier without a counterpart comes
    // back unchanged.
    return ull == 0 || it == tabIdentifiants.end() ? ull : it->second;
}

void CMutDuplicationHeritageFen::Duplique(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                          std::span<IConfigurationProjet* const> tabConfigurations,
                                          const CXYString& sSuffixe, std::vector<CXYString>& tabNoms)
{
    // Records of an earlier run would pass for copies of this one.
    m_tabRecords.clear();
    m_tabElements = tabElements;
    m_pclProjet = pclProjet ? pclProjet : pGetProjetCourant();
    m_sSuffixe = sSuffixe;
    m_tabConfigurations = tabConfigurations;
    m_clPlateforme = nullptr;
    // The first configuration that has a platform decides which one the copies are fitted to.
    for (IConfigurationProjet* pcl : tabConfigurations)
        if (!m_clPlateforme) m_clPlateforme = pcl->pGetPlateforme();

    // These pointers stay valid while the table grows, since it holds each record through a
    // pointer of its own.
    std::vector<const CMutElemDuplication*> tabFaits;
    for (const STInfoExplorateur& st : tabElements) tabFaits.push_back(m_pclProjet ? pDupliqueElement(st) : nullptr);
    // An index is used because following a copy can add records, which would break iterators; the
    // size is read again each time, so the new records have their turn.
    for (std::size_t i = 0; i < m_tabRecords.size(); ++i) // more may be met meanwhile
        SuitCopies(*m_tabRecords[i]);
    // One name for each requested element, in the order of the request, and an empty one where no
    // copy came about. The state is looked at only now, as the second pass can still withdraw a
    // copy.
    for (const CMutElemDuplication* pcl : tabFaits)
        tabNoms.push_back(pcl && pcl->eEtat != ETAT_EN_COURS ? pcl->stCible.sNom : CXYString());
    if (!m_pclProjet) return;
    bool bAjoute = false;
    m_pclProjet->DebutModifications();
    for (const auto& pcl : m_tabRecords)
        if (pcl->eEtat == ETAT_DUPLIQUE)
            bAjoute |= m_pclProjet->bAjouteElement(pcl->stCible.sNom, pcl->stCible.sChemin, pcl->stCible.nGenre);
    if (bAjoute) NotifieConfigurations(tabConfigurations);
    m_pclProjet->FinModifications();
}

// All configurations learn of the copies; some are to have them.
void CMutDuplicationHeritageFen::NotifieConfigurations(std::span<IConfigurationProjet* const> tabConfigurations) const
{
    if (tabConfigurations.empty()) return;
    for (int i = 0; i < m_pclProjet->nGetNbConfigurations(); ++i) {
        IConfigurationProjet* pclConfiguration = m_pclProjet->pGetConfiguration(i);
        // With three configurations in the project and one passed in, all three are told of each
        // copy, and only that one with true.
        const bool bVoulue = std::ranges::count(tabConfigurations, pclConfiguration) > 0;
        for (const auto& pcl : m_tabRecords)
            if (pcl->eEtat == ETAT_DUPLIQUE)
                pclConfiguration->NouvelElement(pcl->stCible.sNom, pcl->stCible.nGenre, bVoulue);
    }
}

bool CMutDuplicationHeritageFen::bResoutNom(const STInfoExplorateur& stElement, stORIGINEMODELE& stCible)
{
    const CMutElemDuplication* pcl = pCherche(stElement);
    if (!pcl || (pcl->eEtat != ETAT_DUPLIQUE && pcl->eEtat != ETAT_REMPLACANT)) return false;
    stCible = pcl->stCible;
    return true;
}

CMutDuplicationHeritageFen::CMutElemDuplication* CMutDuplicationHeritageFen::pCherche(const STInfoExplorateur& st) const
{
    // A descriptor without name and path would match the first record of its kind.
    if (bVide(st.pszNom) && bVide(st.pszNomPhysique)) return nullptr;
    const auto it =
        std::ranges::find_if(m_tabRecords, [&](const auto& pcl) { return bMemeElement(pcl->stSource, st); });
    return it == m_tabRecords.end() ? nullptr : it->get();
}

// More than a question: an element met for the first time may get a reference record here.
// ETAT_ETRANGER tells pDupliqueElement to go on and make a copy.
CMutDuplicationHeritageFen::eETAT CMutDuplicationHeritageFen::nEtatElement(const STInfoExplorateur& st)
{
    if (const CMutElemDuplication* pcl = pCherche(st)) return pcl->eEtat;
    const bool bDemande = std::ranges::any_of(m_tabElements, [&](const STInfoExplorateur& stDemande) {
        return bMemeElement({stDemande.pszNom, stDemande.pszNomPhysique, static_cast<int>(stDemande.dwType)}, st);
    });
    // Requested by the user and without a record so far, so it must be copied and not be replaced
    // by itself.
    if (bDemande) return ETAT_ETRANGER;
    const CMutElemDuplication* pcl = pCreeElemReference(st);
    // An element that the project does not know under this name and kind cannot stand for itself,
    // and is treated as one to copy.
    return pcl ? pcl->eEtat : ETAT_ETRANGER;
}

// What the configuration lacks may have been made for it before, out of that very element.
CXYString CMutDuplicationHeritageFen::sGetRemplacant(const CXYString& sNom, int nGenre) const
{
    const auto bContenu = [&](const CXYString& s) {
        const STInfoExplorateur st{.pszNom = s, .dwType = static_cast<DWORD>(nGenre)};
        return std::ranges::any_of(m_tabConfigurations, [&](auto* pcl) { return pcl->bContientElement(st); });
    };
    // Without configurations, or when one of them has the element, the element needs no
    // replacement.
    if (m_tabConfigurations.empty() || bContenu(sNom)) return sNom;
    for (const CXYString& s : m_pclProjet->tabGetElements(nGenre)) {
        // Candidates have to be opened to read their stamp, so those that no configuration
        // contains are dropped first.
        const auto clObjet =
            bContenu(s) ? pOuvreElement(m_clGenres, {s, m_pclProjet->sGetCheminElement(s), nGenre}) : nullptr;
        if (!clObjet) continue;
        // The stamp was written when the candidate was made, by bCopie for instance, and names its
        // source. Name and kind must both agree.
        const stTAMPONOBJET& stOrigine = clObjet->stGetTampon();
        if (static_cast<int>(stOrigine.dwValeur) == nGenre && nCompareNomLogique(stOrigine.sTexte, sNom) == 0) return s;
    }
    // No replacement was found, so the element itself is used after all.
    return sNom;
}

// What the user didn't ask to copy stands for itself, as long as the project has it.
CMutDuplicationHeritageFen::CMutElemDuplication*
CMutDuplicationHeritageFen::pCreeElemReference(const STInfoExplorateur& st)
{
    const CXYString sNom(st.pszNom), sChemin = sNom.bEstVide() ? CXYString() : m_pclProjet->sGetCheminElement(sNom);
    const int nGenre = static_cast<int>(st.dwType);
    if (sChemin.bEstVide() || m_pclProjet->nGetTypeElement(sNom) != nGenre) return nullptr;
    // This is a reference to a slot of the table, good only until another record is added. Nothing
    // below adds one.
    auto& pcl = m_tabRecords.emplace_back(std::make_unique<CMutElemDuplication>());
    pcl->stSource = {sNom, CXYString(st.pszNomPhysique), nGenre};
    const CXYString sRemplacant = sGetRemplacant(sNom, nGenre);
    pcl->stCible = {sRemplacant, m_pclProjet->sGetCheminElement(sRemplacant), nGenre};
    if (!bFichierExiste(pcl->stCible.sChemin)) return pcl.get();
    // Other windows are referred to by name only, while a template also needs its identifiers
    // mapped and so must open.
    if (!bEstModele(pcl->stCible.nGenre)) {
        pcl->eEtat = ETAT_REMPLACANT;
    } else if (const auto clObjet = pOuvreElement(m_clGenres, pcl->stCible)) {
        CorrespondanceIdentifiants(*pcl, *clObjet, true);
        pcl->eEtat = ETAT_REMPLACANT;
    }
    return pcl.get();
}

CMutDuplicationHeritageFen::CMutElemDuplication*
CMutDuplicationHeritageFen::pDupliqueElement(const STInfoExplorateur& st)
{
    const eETAT eEtat = nEtatElement(st);
    // Covers a copy that failed as well, which is therefore not tried again for the next window
    // that uses it.
    if (eEtat == ETAT_EN_COURS) return nullptr;
    if (eEtat != ETAT_ETRANGER) return pCherche(st);
    // Refers to the record itself and not to its slot, so it holds while the nested copies below
    // add further records.
    CMutElemDuplication& cl = *m_tabRecords.emplace_back(std::make_unique<CMutElemDuplication>());
    cl.stSource = {CXYString(st.pszNom), CXYString(st.pszNomPhysique), static_cast<int>(st.dwType)};
    if (cl.stSource.sChemin.bEstVide()) return nullptr;
    CalculeNomUnique(cl);
    if (bCopie(cl)) return &cl;
    // Needed even though the copy failed: bCopie may have reached ETAT_DUPLIQUE before its last
    // write went wrong.
    cl.eEtat = ETAT_EN_COURS;
    bSupprimeFichier(cl.stCible.sChemin, nullptr); // half a copy is of no use
    return nullptr;
}

void CMutDuplicationHeritageFen::CalculeNomUnique(CMutElemDuplication& cl) const
{
    const CXYString sBase = sChaineFormatee(u"%s%s", cl.stSource.sNom.sGetChaine(), m_sSuffixe.sGetChaine());
    cl.stCible = {sBase, {}, cl.stSource.nGenre};
    // "Client" with the suffix "_B" is tried as "Client_B", then "Client_B1", "Client_B2" and so
    // on.
    for (int n = 0;; cl.stCible.sNom = sChaineFormatee(u"%s%d", sBase.sGetChaine(), ++n)) {
        // Built anew from the source's path each time, so the copy lies in the same folder and
        // keeps the extension.
        CCheminLong clChemin(cl.stSource.sChemin);
        clChemin.ChangeNomFichier(
            sChaineFormatee(u"%s%s", cl.stCible.sNom.sGetChaine(), ::pGetExtension(cl.stSource.sChemin)));
        cl.stCible.sChemin = clChemin.pszGetTexte();
        // Both must be free: the project does not know the copies of this run until the end, but
        // their files are on disk already.
        if (!m_pclProjet->nGetTypeElement(cl.stCible.sNom) && !bFichierExiste(cl.stCible.sChemin)) return;
    }
}

bool CMutDuplicationHeritageFen::bCopie(CMutElemDuplication& cl)
{
    CManipObjetFenetre* pclManip = m_clGenres.pGetManip(cl.stSource.nGenre);
    const auto clSource = pOuvreElement(m_clGenres, cl.stSource);
    const auto clObjet = clSource ? pclManip->pCopieObjet(cl.stCible.sNom, *clSource) : nullptr;
    if (!clObjet) return false;
    const CTReference<CObjetFenetre> clCopie(static_cast<CObjetFenetre*>(clObjet.pclGet()));
    // Comes before the identifiers are mapped below, which must lead to the new ones.
    clCopie->NouvelleIdentite(nullptr, true);
    if (m_clPlateforme) {
        const auto clConteneur = pCreeConteneur(clCopie, false);
        clConteneur->CreeFenetreSupport(); // in which controls know their sizes
        SuitAppareil(*clCopie, *m_clPlateforme);
    }
    // The name and kind of the source, by which sGetRemplacant finds this copy in a later run.
    clCopie->stGetTampon() = {cl.stSource.sNom, static_cast<DWORD>(cl.stSource.nGenre), std::time(nullptr)};
    _CXErrorModule355 clErreur;
    // Written a first time before its templates and internal windows are followed, because these
    // may lead back here and need a file that they can open.
    if (!clCopie->bEcritFichier(cl.stCible.sChemin, pclManip, &clErreur)) return false;
    // Two windows that show each other would otherwise go on copying one another; now the second
    // finds the first by its record.
    cl.eEtat = ETAT_DUPLIQUE; // from here on others can use it
    CorrespondanceIdentifiants(cl, *clCopie, false);
    DupliqueSousObjets(*clCopie);
    DupliqueFenetresInternes(*clCopie);
    // The second write stores the links to templates and internal windows that were changed in
    // memory.
    return clCopie->bEcritFichier(cl.stCible.sChemin, pclManip, &clErreur);
}

// ---- Elements of a template and of its copy -------------------------------------------------------------------------

void CMutDuplicationHeritageFen::CorrespondanceIdentifiants(CMutElemDuplication& cl, CObjetFenetre& clCopie,
                                                            bool bParNom)
{
    // Nothing inherits from other kinds, so their map stays empty. The source is opened afresh to
    // read its own identifiers.
    const auto clSource = bEstModele(cl.stSource.nGenre) ? pOuvreElement(m_clGenres, cl.stSource) : nullptr;
    if (!clSource) return;
    const auto Associe = [&](const CEBase& clA, const CEBase& clB) {
        // Both sorts of identifier share one map, and emplace keeps the first pair entered for a
        // key.
        cl.tabIdentifiants.emplace(clA.qwGetIdentifiantUnique(), clB.qwGetIdentifiantUnique());
        cl.tabIdentifiants.emplace(clA.nGetIdentifiantObjet(), clB.nGetIdentifiantObjet()); // by which menus are known
    };
    CEBase &clPrincipalSource = *clSource->pGetElementPrincipal(), &clPrincipal = *clCopie.pGetElementPrincipal();
    Associe(*clSource->pGetFenetre(), *clCopie.pGetFenetre());
    // Where the main element is the window itself, the line above has paired it already.
    if (&clPrincipalSource != clSource->pGetFenetre()) Associe(clPrincipalSource, clPrincipal);
    const std::vector<CEBase*> tabSource = tabGetElements(*clSource), tabCopie = tabGetElements(clCopie);
    // A fresh copy has its elements in the order of the source, so they pair by index. When the
    // counts differ, the names decide.
    if (!bParNom && tabSource.size() == tabCopie.size()) {
        for (std::size_t i = 0; i < tabSource.size(); ++i) Associe(*tabSource[i], *tabCopie[i]);
        return;
    }
    std::unordered_map<std::u16string, const CEBase*> tabParNom;
    // If two elements share a key, the first one in the list is kept.
    for (const CEBase* pcl : tabCopie) tabParNom.emplace(sCle(*pcl, clPrincipal).sGetChaine(), pcl);
    for (const CEBase* pclSource : tabSource) {
        const auto it = tabParNom.find(sCle(*pclSource, clPrincipalSource).sGetChaine());
        // A source element without a match gets no entry, and nTraduitIdentifiant then returns its
        // identifier as it is.
        if (it != tabParNom.end()) Associe(*pclSource, *it->second);
    }
}

// ---- What the copy uses ---------------------------------------------------------------------------------------------

void CMutDuplicationHeritageFen::DupliqueSousObjets(CObjetFenetre& clCopie)
{
    for (int i = 0; CTemplateBase* pcl = clCopie.pGetTemplate(i); ++i) {
        const stORIGINEMODELE st{pcl->sGetNom(), pcl->sGetCheminTemplate(), pcl->nGetTypeObjet()};
        if (m_pclProjet->nGetTypeElement(st.sNom) != st.nGenre) continue; // the file is something else by now
        const CMutElemDuplication* pclModele = pDupliqueElement(stDescripteur(st));
        // Without a usable copy the link to the original template stays.
        if (!pclModele) continue;
        // What the source still had to take, the copy has to take as well.
        const bool bAJour = pcl->dwGetVersion() == dwVersionFichier(m_clGenres, st);
        // An up-to-date copy takes the version of the template's copy; one that lagged behind gets
        // 0, which does not pass for current. The function translates the identifiers of inherited
        // elements into those of the new template.
        pcl->SuitCopie(pclModele->stCible.sNom, pclModele->stCible.sChemin,
                       bAJour ? dwVersionFichier(m_clGenres, pclModele->stCible) : 0,
                       [&](std::uint64_t qw) { return pclModele->nTraduitIdentifiant(qw); });
    }
}

void CMutDuplicationHeritageFen::DupliqueFenetresInternes(CObjetFenetre& clCopie)
{
    std::vector<CEBase*> tab = tabGetElements(clCopie);
    // The window has such properties too, and is put in front of its elements.
    tab.insert(tab.begin(), clCopie.pGetFenetre());
    for (CEBase* pcl : tab)
        for (int i = 0, nId; (nId = nProprieteFenetreInterne(i)) >= 0; ++i) {
            bool bTrouve = false;
            const CXYString sFenetre = pcl->sLitProp(nId, &bTrouve);
            // Either the element lacks the property or it shows no window.
            if (!bTrouve || sFenetre.bEstVide()) continue;
            const CHeritage* pclHeritage = pcl->pGetLienModele();
            // A value that comes from the template is changed in the template's own copy. Writing
            // it here would turn it into an override; only values already overridden belong to
            // this window.
            if (pcl->pGetTemplate() && !(pclHeritage && pclHeritage->bEstSurcharge(nId, AGENCEMENT_TOUS)))
                continue; // the template's
            const stORIGINEMODELE st{sFenetre, m_pclProjet->sGetCheminElement(sFenetre), FENETRE_INTERNE};
            if (const CMutElemDuplication* pclInterne = pDupliqueElement(stDescripteur(st)))
                if (nCompareNomLogique(pclInterne->stCible.sNom, sFenetre) != 0)
                    pcl->bEcritProp(nId, CAny(pclInterne->stCible.sNom));
        }
}

// The copies of its templates are written once more before it, and get their last versions.
void CMutDuplicationHeritageFen::SuitVersions(CObjetFenetre& clCopie)
{
    for (int i = 0; CTemplateBase* pcl = clCopie.pGetTemplate(i); ++i) {
        const auto it = std::ranges::find_if(m_tabRecords, [&](const auto& pclRecord) {
            return pclRecord->eEtat == ETAT_DUPLIQUE &&
                   nCompareNomLogique(pclRecord->stCible.sNom, pcl->sGetNom()) == 0;
        });
        // Version 0 was set for a copy that still has updates to take, and must not be replaced by
        // a current one.
        if (it == m_tabRecords.end() || pcl->dwGetVersion() == 0) continue;
        CMutElemDuplication& clModele = **it;
        // The template's copy is finished first, since writing it changes the fingerprint read in
        // the next statement. Templates based on templates are followed the same way.
        SuitCopies(clModele);
        // The identifiers were translated in the first pass, so this time they stay as they are.
        pcl->SuitCopie(clModele.stCible.sNom, clModele.stCible.sChemin, dwVersionFichier(m_clGenres, clModele.stCible),
                       std::identity());
    }
}

// All copies are there now: what names one of their sources, in properties, bindings, clicks and code, names the copy.
// Windows that show each other are closed up here, too.
void CMutDuplicationHeritageFen::SuitCopies(CMutElemDuplication& cl)
{
    // Marked before any work is done, so a copy reached again through SuitVersions or the loop in
    // Duplique is not handled twice.
    const bool bFaite = std::exchange(cl.bSuit, true);
    const auto clCopie = bFaite || cl.eEtat != ETAT_DUPLIQUE ? nullptr : pOuvreElement(m_clGenres, cl.stCible);
    if (!clCopie) return;
    SuitVersions(*clCopie);
    // Lives outside the function below, which returns its address; the result holds until the next
    // call.
    CXYString sCopie;
    const CNouveauNom fNouveau = [&](const CXYString& sNom) -> const CXYString* {
        stORIGINEMODELE stCible;
        // A name that the project does not know is no element of it, and is left alone.
        const int nGenre = m_pclProjet->nGetTypeElement(sNom);
        if (!nGenre || !bResoutNom({.pszNom = sNom, .dwType = static_cast<DWORD>(nGenre)}, stCible)) return nullptr;
        sCopie = stCible.sNom;
        // Null tells the caller to keep the name, here because the element stands for itself.
        return nCompareNomLogique(sCopie, sNom) == 0 ? nullptr : &sCopie;
    };
    // Windows that were still being copied when this one was made can be resolved now. It has to
    // precede the loop below, as it may add records to the table being walked.
    DupliqueFenetresInternes(*clCopie);
    for (const auto& pcl : m_tabRecords)
        if (pcl->eEtat == ETAT_DUPLIQUE || pcl->eEtat == ETAT_REMPLACANT)
            clCopie->RenommeDansLiaisons(sChaineFormatee(u":%s", pcl->stSource.sNom),
                                         sChaineFormatee(u":%s", pcl->stCible.sNom));
    bRemplaceNomsProjet(*clCopie, fNouveau);
    _CXErrorModule355 clErreur;
    if (clCopie->bEcritFichier(cl.stCible.sChemin, m_clGenres.pGetManip(cl.stCible.nGenre), &clErreur)) return;
    // Closed before it is deleted, as an open file may resist that. The state set last keeps the
    // copy out of the project and makes its returned name empty.
    clCopie->bFermeFichier();
    bSupprimeFichier(cl.stCible.sChemin, nullptr);
    cl.eEtat = ETAT_EN_COURS;
}

bool CMutageneFen::DupliqueAvecHeritage(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                        std::span<IConfigurationProjet* const> tabConfigurations,
                                        const CXYString& sSuffixe)
{
    std::vector<CXYString> tabNoms;
    // The names of the copies are dropped here; callers who need them use the other method.
    return DupliqueAvecHeritageNoms(tabElements, pclProjet, tabConfigurations, sSuffixe, tabNoms);
}

bool CMutageneFen::DupliqueAvecHeritageNoms(std::span<const STInfoExplorateur> tabElements, IProjetHote* pclProjet,
                                            std::span<IConfigurationProjet* const> tabConfigurations,
                                            const CXYString& sSuffixe, std::vector<CXYString>& tabNoms)
{
    CMutDuplicationHeritageFen(m_clGenres).Duplique(tabElements, pclProjet, tabConfigurations, sSuffixe, tabNoms);
    // The result is true in every case. A copy that failed shows as an empty name in tabNoms.
    return true;
}
