// Names of a window's elements: default ones, unique ones, and the check of a window that was read.

#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/element_accounts.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/type_codes.h"

namespace {
constexpr UINT TEXTE_MODELE = 12722;

// A null element carries no name, so callers may pass what they have without testing it first.
bool bPorteNom(const CEBase* pclElement, const CXYString& sNom)
{
    return pclElement && (bMemeNom(pclElement->sGetNom(), sNom) || pclElement->pChercheElementParNom(sNom, true));
}
} // namespace

// ---- Making names --------------------------------------------------------------------------------------------

void CObjetFenetre::NomParDefaut(CEBase& clElement, CXYString& sNom, bool bAdapte)
{
    // The result is only a stem: no number is added here and nothing checks that it is free.
    // NommeUnique does both afterwards.
    sNom = sGetPrefixeNom(clElement);
    if (bEstModele()) {
        const CXYString sModele = sTexteRessource(TEXTE_MODELE);
        sNom += sModele;
    }
    // The host's naming rules are asked only when bAdapte is set. Without the service, or with its
    // rules inactive, the stem stays as built above.
    auto* pclService = bAdapte ? nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE) : nullptr;
    if (pclService && pclService->bReglesActives())
        sNom = pclService->sAjoutePrefixe(NOMMAGE_CHAMP, clElement.nGetTypeElement(), sNom);
}

void CObjetFenetre::RendNomElementUnique(CXYString& sNom, CEBase& clElement, int nMode)
{
    // sNom is output only: what the caller put in it is lost, and it comes back holding the name
    // that the element finally got.
    sNom = clElement.sGetNom();
    NommeUnique(sNom, clElement, nMode);
}

void CObjetFenetre::NommeElementUnique(CEBase& clElement, const CXYString& sNom)
{
    // NommeUnique writes the final name into its argument, so a copy is passed. A caller who needs
    // the final name must read it from the element.
    CXYString sUnique = sNom;
    NommeUnique(sUnique, clElement, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
}

void CObjetFenetre::NommeUnique(CXYString& sNom, CEBase& clElement, int nMode)
{
    // An unnamed element starts from its default stem plus "1": a stem "X" gives "X1", from which
    // CalculeNomUnique then works.
    if (sNom.bEstVide()) {
        NomParDefaut(clElement, sNom, true);
        sNom.nAjoute(u"1");
    }
    // With NOM_DEPUIS_MARQUE the search starts from the scope that pPorteeDuNom finds for the
    // element, otherwise from the element itself. The name must be settled here, before the rename
    // below.
    CalculeNomUnique(nMode & NOM_DEPUIS_MARQUE ? pPorteeDuNom(clElement) : &clElement, sNom, nMode);
    RenommeElement(clElement, sNom);
}

// Anything goes for an element that the host and the tree accept; the window itself may not be called like something
// inside it.
bool CObjetFenetre::bNomAccepte(CElementSelection* pclElement, const CXYString& sNom)
{
    // The host can only refuse. When its service is absent, or gives another answer, the window's
    // own checks still follow.
    if (auto* pclService = nAppelleApplicationHote<IVerifieNomHote>(SERVICE_NOMMAGE);
        pclService && pclService->nVerifieNom(sNom, m_nTypeFenetre, 0) == NOM_REFUSE)
        return false;
    // From here on only the window itself is checked; other elements are accepted once the host
    // has not refused.
    if (!m_pclFenetre || pclElement != m_pclFenetre.get()) return true;
    const IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    if (!pclVivante) return true;
    for (int i = 0; i < pclVivante->nGetNbGroupes(); ++i)
        if (bMemeNom(pclVivante->sGetGroupe(i), sNom)) return false;
    // Groups, procedures and plans are names of the live window rather than elements, so each has
    // its own lookup. Elements of the message bar, the menus and the menu bar are searched after
    // them.
    if (pclVivante->nChercheProcedure(sNom) >= 0 || bChercheNomListeExecution(sNom)) return false;
    if (const CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage())
        if (pclBarre->pChercheElementParNom(sNom, true)) return false;
    for (const CEBase* pclMenu : m_pclFenetre->tabGetMenusEtBarre())
        if (bPorteNom(pclMenu, sNom)) return false;
    return true;
}

bool CObjetFenetre::bChercheNomListeExecution(const CXYString& sNom, int* pnIndice)
{
    constexpr int NB_PLANS = 255;
    const IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    if (!pclVivante || sNom.bEstVide()) return false;
    // Plan numbers run from 1 to 255 and may have gaps. nReste counts the named plans still to be
    // met, so the loop can stop early: with two names at plans 1 and 4, it reads plans 1 to 4 and
    // ends. *pnIndice is written only when the name is found.
    for (int i = 1, nReste = pclVivante->nGetNbNomsPlan(); nReste > 0 && i <= NB_PLANS; ++i) {
        const CXYString sPlan = pclVivante->sGetNomPlan(i);
        if (sPlan.bEstVide()) continue;
        --nReste;
        if (!bMemeNom(sPlan, sNom)) continue;
        if (pnIndice) *pnIndice = i;
        return true;
    }
    return false;
}

// ---- Checking a window that was read -------------------------------------------------------------------------

int CObjetFenetre::nVerifieElements(int nOptions)
{
    int nResultat = 0;
    for (int i = 0; i < nGetNbElements(); ++i) {
        CEBase& clElement = *pGetElement(i);
        // This filter comes first, so with VERIFIE_MENUS_SEULS the file check below is limited to
        // menu options as well.
        if (nOptions & VERIFIE_MENUS_SEULS && clElement.nGetTypeElement() != TYPE_OPTIONMENU) continue;
        if (nOptions & VERIFIE_NOMS && !clElement.bTesteEtat(ETAT_SOUSELEMENT)) {
            // Cleaning comes before the search for conflicts, because a cleaned name may turn out
            // equal to that of another element. Both steps report the same bit, and the caller
            // can't tell which one changed a name.
            if (bNettoieNomElement(clElement)) nResultat |= VERIFIE_NOM_CHANGE;
            if (bResoutConflitNom(clElement)) nResultat |= VERIFIE_NOM_CHANGE;
        }
        if (nOptions & VERIFIE_FICHIERS && bOublieFichiersAbsents(clElement)) nResultat |= VERIFIE_FICHIER_VIDE;
    }
    return nResultat;
}

bool CObjetFenetre::bNettoieNomElement(CEBase& clElement)
{
    const CXYString sNom = clElement.sGetNom();
    // One more character than the name has leaves room for the terminating zero, and keeps the
    // buffer usable for an empty name.
    std::u16string sPropre(sNom.nGetLongueur() + 1, u'\0');
    nVerifieNom(sPropre.data(), static_cast<int>(sPropre.size()), sNom, -1, true);
    // Accents are allowed, though cleaning takes them away.
    if (!sNom.bEstVide() && nCompareChaine(sPropre.c_str(), sNom, COMPARE_SANS_ACCENT) == 0) return false;

    // The full name must be read before the rename: it is the one under which the code object is
    // asked for the node, and afterwards the element only gives the new one.
    const CXYString sAncien = clElement.NomComplet();
    RenommeElement(clElement, sPropre.c_str());
    if (clElement.bACodeType() && bAEnregistrementCode())
        pGetObjetCode()->RenommeNoeud(sAncien, clElement.NomComplet());
    return true;
}

bool CObjetFenetre::bResoutConflitNom(CEBase& clElement)
{
    // Two tests in turn: bNomPartage can end the work early, and the search then has to find the
    // actual namesake. With no namesake in the scope, nothing is renamed and the result is false.
    if (!bNomPartage(clElement)) return false;
    CElementSelection* pclPortee = pPorteeDuNom(clElement);
    CEBase* pclHomonyme = pChercheConflitNom(*static_cast<CEBase*>(pclPortee), clElement);
    if (!pclHomonyme) return false;

    // The free name is derived from the name that both share, so it suits whichever of the two
    // gives way below.
    CXYString sUnique = clElement.sGetNom();
    CalculeNomUnique(pclPortee, sUnique, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    // Between a control and a menu option, the option gives way.
    const bool bOptionCede =
        clElement.nGetTypeElement() != TYPE_OPTIONMENU && pclHomonyme->nGetTypeElement() == TYPE_OPTIONMENU;
    // The first argument takes the new name, the last one keeps the shared name. Only a menu
    // option facing something else gives way as the namesake; between two options, or two
    // controls, clElement is renamed.
    if (bOptionCede)
        RenommeElementDeclare(*pclHomonyme, sUnique, clElement);
    else
        RenommeElementDeclare(clElement, sUnique, *pclHomonyme);
    return true;
}

bool CObjetFenetre::bOublieFichiersAbsents(CEBase& clElement)
{
    bool bOublie = false;
    CListeDepMulti tabFichiers;
    clElement.nListeProprietesFichiers(0, tabFichiers);
    for (stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.sValeur.bEstVide()) continue;
        // A path that ends without a file name is dropped without looking at the disk, because the
        // first test already fails.
        if (*pGetNomFichier(stFichier.sValeur) && bFichierExiste(stFichier.sValeur)) continue;
        stFichier.sValeur.Vide();
        clElement.bEcritValeurPropAgencement(stFichier);
        bOublie = true;
    }
    return bOublie;
}

CEBase* CObjetFenetre::pChercheConflitNom(CEBase& clPortee, const CEBase& clElement)
{
    // Direct children are compared before any deeper level, so a near namesake is found ahead of a
    // nested one. The element itself and sub-elements don't count as namesakes.
    const CXYString sNom = clElement.sGetNom();
    const int nNb = clPortee.nGetNbEnfants();
    for (int i = 0; i < nNb; ++i) {
        CEBase* pclEnfant = clPortee.pGetEnfantBase(i);
        if (pclEnfant == &clElement || pclEnfant->bTesteEtat(ETAT_SOUSELEMENT)) continue;
        if (bMemeNom(pclEnfant->sGetNom(), sNom)) return pclEnfant;
    }
    // Menus and the menu bar are searched separately, and only when the scope is the window
    // itself.
    if (&clPortee == m_pclFenetre.get())
        for (CEBase* pclMenu : m_pclFenetre->tabGetMenusEtBarre()) {
            if (bMemeNom(pclMenu->sGetNom(), sNom)) return nullptr;
            if (CEBase* pclTrouve = pChercheConflitNom(*pclMenu, clElement)) return pclTrouve;
        }
    for (int i = 0; i < nNb; ++i) {
        CEBase* pclEnfant = clPortee.pGetEnfantBase(i);
        // Children in the ETAT_RACINE state were compared by name above, but what they contain is
        // left out of this search.
        if (pclEnfant->bTesteEtat(ETAT_RACINE)) continue;
        if (CEBase* pclTrouve = pChercheConflitNom(*pclEnfant, clElement)) return pclTrouve;
    }
    return nullptr;
}
