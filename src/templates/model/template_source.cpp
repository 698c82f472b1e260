/*
 * Opens templates through the manipulator of their type and answers what windows need of them:
 * which ones an element follows, which template element a member stands for, whether a chain of
 * templates would close on itself, and where an element's code comes from. Openings go through
 * pOuvre, whose object may not be loaded yet: what needs its elements loads it, while the file's
 * stamp and the stored list of templates are read without that. Members are matched by identifier,
 * through the entry that their template keeps for them. The code functions pass on to the window's
 * code object and do nothing where there is none.
 */
#include "templates/model/template_source.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/buffers/checked_fields.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "module/services/window_kinds.h"
#include "objects/files/memory_parts.h"
#include "objects/files/object_files.h"
#include "objects/files/project_file.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/template_code.h"
#include "platform/host/interface/project/group_service.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {
CTReference<CObjetFenetre> pOuvre(const CXYString& sModele, int nType, CXError& clErreur)
{
    CManipObjetKX* pclManip = pGetManipParType(nType);
    if (!pclManip) return nullptr;
    IProjetHote* pclProjet = pGetProjetCourant(); // by its file it is found open, however its name is spelt
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sModele) : CXYString();
    // Without a project, or when it gives no path, sModele itself goes to the manipulator.
    const CTReference<CObjetKX> clObjet =
        pclManip->pOuvreObjetParNom(sChemin.bEstVide() ? sModele : sChemin, nullptr, false);
    if (!clObjet) clErreur.Copie(pclManip->GetErreur());
    // The cast isn't checked: nType has to be of a kind whose objects are CObjetFenetre.
    return CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()));
}

// The files that it names are told from the source's own folder, or from the project's as long as that isn't saved.
void PrendRepertoire(CObjetFenetre& clModele, const CObjetFenetre& clSource)
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(clSource.sGetNomElement());
    const CXYString sRepertoire = clRepertoire.pszGetTexte();
    clModele.bChangeRepertoireDependances(sRepertoire.bEstVide() ? clSource.sGetRepertoireDependance() : sRepertoire);
}
} // namespace

CTReference<CObjetFenetre> pOuvreModele(const CXYString& sModele, int nType, CXError& clErreur)
{
    const CTReference<CObjetFenetre> clModele = pOuvre(sModele, nType, clErreur);
    // Loading has to come before the main element is asked for. A template without one counts as
    // not opened, so that callers can build on pGetElementPrincipal.
    if (!clModele || !clModele->bChargeSiNecessaire(clErreur) || !clModele->pGetElementPrincipal()) return nullptr;
    PrendRepertoire(*clModele, *clModele);
    return clModele;
}

CTReference<CObjetFenetre> pOuvreModele(const CTemplateBase& clTemplate, CXError& clErreur)
{
    return pOuvreModele(clTemplate.sGetCheminTemplate(), clTemplate.nGetTypeObjet(), clErreur);
}

CTReference<CObjetFenetre> pCopieTravailModele(CObjetFenetre& clSource, CXError& clErreur)
{
    // Goes up with each copy, so that copies that live at the same time have different names:
    // $$$TEMPLATE$$$1$, then $$$TEMPLATE$$$2$.
    static int s_nCopies = 0;
    CManipObjetKX* pclManip = pGetManipParType(clSource.nGetType());
    if (!pclManip) return nullptr;
    const CTReference<CObjetKX> clCopie =
        pclManip->pCopieObjet(sChaineFormatee(u"$$$TEMPLATE$$$%d$", ++s_nCopies).sGetChaine(), clSource);
    if (!clCopie) {
        clErreur.Copie(pclManip->GetErreur());
        return nullptr;
    }
    const CTReference<CObjetFenetre> clFenetre(static_cast<CObjetFenetre*>(clCopie.pclGet()));
    // The copy's own name has no folder in it, so that of the source is taken.
    PrendRepertoire(*clFenetre, clSource);
    return clFenetre;
}

DWORD nVersionFichierModele(const CXYString& sModele, int nType)
{
    CXError clErreur;
    const CTReference<CObjetFenetre> clModele = pOuvre(sModele, nType, clErreur);
    // The stamp comes from the file object, so the template isn't loaded for it. An object without
    // a file gives 0, too.
    return clModele && clModele->pGetFichier() ? clModele->pGetFichier()->nGetEmpreinte() : 0;
}

// The number comes first, then name and stamp of each template, as bLitModelesSuivis reads them.
// The loop ends at the first null of pGetTemplate, so nGetNbTemplates has to agree with it, or the
// reader would expect another number of pairs.
void EcritModelesSuivis(const CObjetFenetre& clObjet, CKXBuffer& clBuffer)
{
    clBuffer.EcritEntier(clObjet.nGetNbTemplates());
    for (int i = 0; const CTemplateBase* pcl = clObjet.pGetTemplate(i); ++i)
        clBuffer.EcritXYString(pcl->sGetNom()).EcritEntier(pcl->dwGetVersion());
}

namespace {
// Reads the list from the stored part alone. A missing part, an unreadable name and a buffer that
// ends too early all give false; tab may hold some entries by then, which is why the caller clears
// it before it fills it in another way.
bool bLitModelesSuivis(CObjetFenetre& clObjet, std::vector<stMODELESUIVI>& tab)
try {
    OnStack<CKXBuffer> clPartie;
    if (!clObjet.pGetMagasinParties().bLitPartie(PARTIE_DEPENDANCES, CEltProjetFilePartieMemoire::nPREMIERE, clPartie))
        return false;
    // The block in front tells what the file depends on. nLitBlocEntier gives the position of its
    // end, where the list starts, so its content needn't be understood here.
    clPartie.SePositionne(nLitBlocEntier(clPartie));
    // A number of 0 reads nothing and is a success: the element follows no template, and needn't
    // be loaded to find that out.
    for (int n = clPartie.LitEntier(); n > 0; --n) {
        stMODELESUIVI& st = tab.emplace_back();
        if (!clPartie.bLitXYString(st.sModele)) return false;
        clPartie.LitEntier(st.dwVersion);
    }
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
} // namespace

std::vector<stMODELESUIVI> tabGetModelesSuivis(const CXYString& sElement, int nType)
{
    std::vector<stMODELESUIVI> tab;
    CXError clErreur;
    const CTReference<CObjetFenetre> clObjet = pOuvre(sElement, nType, clErreur);
    // An object that has its window in memory is asked itself, since its file may be behind it.
    // For others the stored list is tried first, and they are loaded only when that fails.
    if (!clObjet || (!clObjet->bAElementFenetre() && bLitModelesSuivis(*clObjet, tab))) return tab;
    tab.clear();
    if (!clObjet->bChargeSiNecessaire(clErreur)) return tab;
    for (int i = 0; const CTemplateBase* pcl = clObjet->pGetTemplate(i); ++i)
        tab.push_back({pcl->sGetNom(), pcl->dwGetVersion()});
    return tab;
}

// Of menus only the live objects are stored.
std::uint64_t qwIdentifiantModele(const CEBase& clElement)
{
    return clElement.pCastCEOptionMenu() ? clElement.nGetIdentifiantObjet() : clElement.qwGetIdentifiantUnique();
}

bool bRevient(const CEBase& clElement, const CEBase& clModele)
{
    // The name has to agree as well as the identifier: an element that was renamed on either side
    // isn't taken back.
    const CHeritage* pclHeritage = clElement.bACalque() ? nullptr : clElement.pGetLienModele();
    return pclHeritage && pclHeritage->qwGetGabarit() == qwIdentifiantModele(clModele) &&
           nCompareNomLogique(clElement.sGetNom(), clModele.sGetNom()) == 0;
}

// Goes through the elements up to the first that has the identifier; pGetElement ends the loop
// with null behind the last one.
CEBase* pChercheElementModele(CObjetFenetre& clModele, std::uint64_t qwIdentifiant)
{
    for (int i = 0; CEBase* pcl = clModele.pGetElement(i); ++i)
        if (qwIdentifiantModele(*pcl) == qwIdentifiant) return pcl;
    return nullptr;
}

// What carries the template stands for its main element. For a member, the entry in its template
// gives the identifier to look for, so clModele has to be the template that this element follows.
// Without a template, an entry or such an element the result is null.
CEBase* pGetOriginal(const CEBase& clElement, CObjetFenetre& clModele)
{
    if (pGetTemplatePorte(clElement)) return clModele.pGetElementPrincipal();
    const CTemplateBase* pclTemplate = clElement.pGetTemplate();
    const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr;
    return pst ? pChercheElementModele(clModele, pst->qwIdentifiant) : nullptr;
}

// Collects sModele and all that is reached from it. If A is to take B, B uses C and C uses A, the
// list grows from B to B, C and then A, which is found. Taking A for A is true at once, since the
// list starts with sModele. A template that can't be opened adds nothing.
bool bCycleModele(const CXYString& sElement, const CXYString& sModele, int nType)
{
    std::vector<CXYString> tabUtilises = {sModele};
    const auto bUtilise = [&](const CXYString& sNom) {
        return std::ranges::any_of(tabUtilises, [&](const CXYString& s) { return nCompareNomLogique(s, sNom) == 0; });
    };
    // By index, since push_back may move the list while it is walked. Names that are in it aren't
    // added again, so the loop ends even for templates that already form a ring.
    for (std::size_t n = 0; n < tabUtilises.size() && !bUtilise(sElement); ++n) {
        CXError clErreur;
        const CTReference<CObjetFenetre> clModele = pOuvreModele(tabUtilises[n], nType, clErreur);
        for (int i = 0; clModele && i < clModele->nGetNbTemplates(); ++i)
            if (const CXYString sNom = clModele->pGetTemplate(i)->sGetNom(); !bUtilise(sNom))
                tabUtilises.push_back(sNom);
    }
    return bUtilise(sElement);
}

bool bAccepteModele(CObjetFenetre& clObjet, const CXYString& sModele)
{
    constexpr UINT CYCLE = 14753;
    const int nType = clObjet.nGetType();
    // For other types no template is opened at all: the test of the type stands in front of the
    // search, which may load many.
    if ((nType != FENETRE_MODELECHAMPS && nType != FENETRE_MODELE) || !bCycleModele(clObjet.sGetNom(), sModele, nType))
        return true;
    nMessageHote(hGetDernierePopupActive(), CYCLE, MB_OK | MB_ICONEXCLAMATION, sModele.sGetChaine());
    return false;
}

std::vector<CXYString> tabGetModelesProjet(int nType)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    return pclProjet ? pclProjet->tabGetElements(nType) : std::vector<CXYString>();
}

bool bModeleEnEdition(const CXYString& sModele, int nType)
{
    // A type without a document template gives null, which the cast passes on, and the answer is
    // false.
    const auto* pclDocuments = dynamic_cast<CDocKXTemplate*>(pGetDocTemplateParType(nType));
    return pclDocuments && pclDocuments->pChercheDocumentParNomLogique(sModele);
}

// ---- Code -----------------------------------------------------------------------------------------------------------

namespace {
// Null when the element's type has no code or there is no window object, which the callers' casts
// and tests then let through as nothing to do.
ICodeObjet* pGetCode(const CEBase& clElement)
{
    CObjetFenetre* pclObjet = clElement.bACodeType() ? clElement.pGetObjetFenetre() : nullptr;
    return pclObjet ? pclObjet->pGetObjetCode() : nullptr;
}
} // namespace

void SuitCodeModele(const CEBase& clElement, const CEBase& clOriginal)
{
    ICodeObjet *pclCode = pGetCode(clElement), *pclOriginal = pGetCode(clOriginal);
    // Elements are told by their full names, each within the code of its own window. Both need a
    // code object, and the window's has to be an ICodeModele.
    if (auto* pclSuite = dynamic_cast<ICodeModele*>(pclCode); pclSuite && pclOriginal)
        pclSuite->SuitCode(clElement.NomComplet(), *pclOriginal, clOriginal.NomComplet());
}

void RendCodeModele(const CEBase& clElement, const CEBase& clOriginal)
{
    // The element's own code goes before that of the template, so it has to be forgotten before
    // the element follows the template again.
    if (auto* pclSuite = dynamic_cast<ICodeModele*>(pGetCode(clElement)))
        pclSuite->OublieCodePropre(clElement.NomComplet());
    SuitCodeModele(clElement, clOriginal);
}

void QuitteCodeModele(const CEBase& clElement)
{
    if (auto* pclSuite = dynamic_cast<ICodeModele*>(pGetCode(clElement))) pclSuite->QuitteCode(clElement.NomComplet());
}

// Takes the code by way of a group of the host: the code is declared as an entry, then read back
// from it into m_clCode. The group ends with the constructor, while the bytes stay. When one of
// the services or the code object is missing, m_bPris stays false.
CCodeElement::CCodeElement(const CEBase& clElement)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    if (!clElement.bACodeType() || !pclGroupes || !g_pclComposanteCode ||
        !clElement.pGetObjetFenetre()->pGetObjetCode())
        return;
    m_bPris = true;
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes->pCreeGroupe();
    const int nEntree = pclGroupe->nAjouteEntree(ENTREEGROUPE_ELEMENT, {}, nullptr);
    g_pclComposanteCode->DeclareCode(clElement.nGetReferenceHote(), clElement.NomComplet(), *pclGroupe, nEntree, false);
    pclGroupe->bLitDonnee(nEntree, DONNEEGROUPE_CODE, m_clCode);
}

void CCodeElement::DonneA(const CEBase& clElement) const
{
    // Taken but empty means that the source had no code, so the target's is emptied as well. With
    // m_bPris false nothing was taken, and the target keeps what it has.
    if (auto* pcl = m_bPris && m_clCode.bEstVide() ? dynamic_cast<ICodeModele*>(pGetCode(clElement)) : nullptr)
        pcl->VideCode(clElement.NomComplet());
    if (!m_clCode.bEstVide() && clElement.bACodeType() && clElement.pGetObjetFenetre()->pGetObjetCode()) // made now
        clElement.TransmetCodeElement(m_clCode, static_cast<WORD>(clElement.nGetGenreObjet()), false, nullptr, false);
}
