// From the controls of a tab to undoable modifications of its element.

#include "autres/commun_editeur/undo/macro_pause.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/window/name_conflict_dialog.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/following_values.h"
#include "elements/selection/view_hints.h"
#include "modifications/binding/query_changes.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/language/interface/typed_numbers.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr int INDICE_IMPOSSIBLE = 5;

// Somebody else has put a newer version of the file into source control.
bool bVersionDepassee(CDocFenetre& clDoc)
{
    auto* pclSource = dynamic_cast<IControleSourceHote*>(clDoc.pGetEnvironnement());
    return pclSource && pclSource->bVersionPlusRecente(CXYString(clDoc.GetPathName()));
}
} // namespace

// A title that ends with the name of what it describes.
static void RenommeTitre(const CXYString& sAvant, const CXYString& sNom)
{
    const std::u16string sTitre = sLitPropChaineChamp(MAFENETRE, PROP_TITRE).sGetChaine(),
                         sFin = std::u16string(u" - ") + sAvant.sGetChaine();
    if (sAvant.bEstVide() || sAvant == sNom || !sTitre.ends_with(sFin)) return;
    EcritPropChamp(MAFENETRE, PROP_TITRE,
                   sChaineFormatee(u"%s - %s", sTitre.substr(0, sTitre.size() - sFin.size()).c_str(), sNom));
}

// ---- Checking -------------------------------------------------------------------------------------------------------

bool CFOngletBase::bNombresAcceptes() { return nAppelleEntierKSE(0, KSE_FONCTION_NOMBRESACCEPTES, 0) != 0; }

bool CFOngletBase::bLitFenetre()
{
    if (!bNombresAcceptes()) return false;
    CFOngletDataMgr::Valide();
    m_bFinDemandee = false;
    return std::exchange(m_nResultat, DIALOGUE_SANSRESULTAT) != DIALOGUE_RESTE;
}

int CFOngletBase::nVerifieApplication()
{
    constexpr UINT TEXTE_VERSION_DEPASSEE = 20922;
    constexpr int RETOURNE = 2;
    const int nCode = nVerifieAvantApplication(false);
    if (nCode != DIALOGUE_VALIDE || !m_pclDocument) return nCode;
    if (pGetModifieur()->bModifiable() && bPrisParUnAutre(CXYString(m_pclDocument->GetPathName())))
        return DIALOGUE_RESTE; // with what he typed
    if (!bVersionDepassee(*m_pclDocument)) return nCode;
    return nAfficheMessageResIcone(2, ICONE_ATTENTION, TEXTE_VERSION_DEPASSEE) == RETOURNE ? DIALOGUE_RESTE
                                                                                           : DIALOGUE_ANNULE;
}

int CFOngletBase::nValideEtVerifie()
{
    const int nCode = bLitFenetre() ? nVerifieApplication() : DIALOGUE_RESTE;
    if (nCode == DIALOGUE_RESTE) return nCode;
    m_sCodeAEditer.Vide();
    return nFermeAvecResultat(nCode);
}

void CFOngletBase::AjouteSuites(const CEBase& clElement, std::size_t nDebut, std::span<const int> tabSeules)
{
    const std::vector<int> tabChangees(m_tabProprietesModifiees.begin() + static_cast<std::ptrdiff_t>(nDebut),
                                       m_tabProprietesModifiees.end());
    for (std::size_t i = 0; i < tabChangees.size(); ++i) {
        if (!tabSeules.empty() && !std::ranges::count(tabSeules, tabChangees[i])) continue;
        for (const auto& [nId, st] :
             tabSuitePropriete(clElement, tabChangees[i], m_tabValeursModifiees[nDebut + i].clValeur)) {
            if (std::ranges::count(tabChangees, nId)) continue;
            m_tabProprietesModifiees.push_back(nId);
            m_tabValeursModifiees.push_back(st);
        }
    }
}

// A picture that was chosen for one language brought its number of states.
void CFOngletBase::GardeEtatsImage()
{
    const auto nCollectee = [&](int nId) {
        return std::ranges::find(m_tabProprietesModifiees, nId) - m_tabProprietesModifiees.begin();
    };
    const auto nImage = nCollectee(PROP_IMAGE), nEtats = nCollectee(PROP_IMAGE_ETAT);
    if (std::max(nImage, nEtats) == std::ssize(m_tabProprietesModifiees)) return;
    const int nAvant = m_pclElement->nLitProp(PROP_IMAGE_ETAT);
    CAny& clEtats = m_tabValeursModifiees[nEtats].clValeur;
    if (clEtats.nVersEntier() < nAvant &&
        bAutreLangueGardeEtats(*m_pclElement, PROP_IMAGE, m_tabValeursModifiees[nImage], nAvant))
        clEtats = CAny(nAvant);
}

bool CFOngletBase::bCollecteProprietes()
{
    m_tabProprietesModifiees.clear();
    m_tabValeursModifiees.clear();
    pGetModifieur()->CollecteModificationsElement(*m_pclElement, m_tabProprietesModifiees, m_tabValeursModifiees);
    // Images bring the number of their states, a memorised format turns values along, what concerns the labels of a
    // chart shows these, and items are as large as the window that draws them.
    constexpr int AVEC_SUITE[] = {PROP_IMAGE,
                                  PROP_ATTICONE,
                                  PROP_FORMATMEMORISE,
                                  PROP_ATTFORMATVALEURS,
                                  PROP_ATTFORMATPOURCENTAGE,
                                  PROP_ATTFENETREINTERNE,
                                  PROP_ATTETIQUETTESSECTEUREXTERIEURES};
    GardeEtatsImage();
    AjouteSuites(*m_pclElement, 0, AVEC_SUITE);
    // The name of a member of an array is shown without its index.
    const auto it = std::ranges::find(m_tabProprietesModifiees, PROP_NOM);
    if (it != m_tabProprietesModifiees.end() && sGetPropriete(PROP_NOM) == m_pclElement->sGetNom()) {
        m_tabValeursModifiees.erase(m_tabValeursModifiees.begin() + (it - m_tabProprietesModifiees.begin()));
        m_tabProprietesModifiees.erase(it);
    }
    return !m_tabProprietesModifiees.empty();
}

int CFOngletBase::nVerifieNomElement(CEBase& clElement, CXYString* psNom)
{
    CAny clSaisi;
    m_bCreeChampIndice = false;
    if (clElement.bTesteEtat(ETAT_SOUSELEMENT) || !bGetValeurPropriete(PROP_NOM, clSaisi)) return DIALOGUE_ANNULE;
    const CXYString sSaisi = sGetPropriete(PROP_NOM);
    if (psNom) *psNom = sSaisi;
    if (bMemeNom(sSaisi, clElement.sGetNom())) return DIALOGUE_ANNULE;

    CXYString sNom = sNomElementValide(sSaisi);
    if (CObjetFenetre* pclObjet = pGetObjetFenetre()) {
        const UINT nRefus = nRefusNomElement(sSaisi);
        CElementSelection* pclPortee = pPorteeDuNom(clElement);
        CElementSelection* pclAutre = nRefus ? nullptr : pclPortee->pChercheElementParNom(sNom, true, true);
        if (pclAutre && pclAutre != &clElement) {
            const int nCode = nVerifieChampIndice(clElement, static_cast<CEBase&>(*pclAutre));
            if (nCode != INDICE_IMPOSSIBLE) return nCode;
        } else if (!nRefus && !pclObjet->bAppliqueNomElement(pclPortee, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE))
            return DIALOGUE_VALIDE;

        CFConflitNom clConflit(*pclObjet, clElement, sSaisi, nRefus ? nRefus : TEXTE_NOMENCONFLIT, m_hWnd);
        if (clConflit.nOuvreModal() != DIALOGUE_VALIDE) return DIALOGUE_RESTE;
        sNom = clConflit.sGetNouveauNom();
    }
    SetProprieteTexte(PROP_NOM, sNom);
    if (psNom) *psNom = sNom;
    return DIALOGUE_VALIDE;
}

// Controls of one type and parent may share a name, as an array.
int CFOngletBase::nVerifieChampIndice(CEBase& clElement, CEBase& clHomonyme)
{
    constexpr UINT TEXTE_CREER_INDICE = 7232;
    bool bIndicable = false, bHomonymeIndicable = false;
    const int nIndice = clElement.nLitProp(PROP_ATTINDICE, &bIndicable);
    const int nIndiceHomonyme = clHomonyme.nLitProp(PROP_ATTINDICE, &bHomonymeIndicable);
    if (!bIndicable || !bHomonymeIndicable || clElement.nGetTypeElement() != clHomonyme.nGetTypeElement() ||
        !clElement.pGetParent() || !clHomonyme.pGetParent() ||
        !bMemeNom(clElement.pGetParent()->NomComplet(), clHomonyme.pGetParent()->NomComplet()))
        return INDICE_IMPOSSIBLE;
    if (nIndice > 0)
        return nIndiceHomonyme && bMemeNom(clElement.sGetNom(), clHomonyme.sGetNom()) ? DIALOGUE_VALIDE
                                                                                      : INDICE_IMPOSSIBLE;
    const int nReponse = nMessageHote(m_hWnd, TEXTE_CREER_INDICE, MB_YESNOCANCEL | MB_ICONQUESTION);
    if (nReponse != IDYES) return nReponse == IDNO ? INDICE_IMPOSSIBLE : DIALOGUE_RESTE;
    m_bCreeChampIndice = true;
    m_pclElementIndice = &clHomonyme;
    return DIALOGUE_VALIDE;
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFOngletBase::bAppliqueSaisie()
{
    const CWaitCursor clAttente;
    if (!bRecupereSaisie()) return false;
    int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE) return false;
    if (nCode == DIALOGUE_VALIDE && m_pclDocument) {
        const HWND hWnd = m_hWnd; // the host may close the document while it asks, and this tab with it
        const eEXECUTION eDroit = m_pclDocument->clGetContremaitre().eVerifieModifiable();
        if (eDroit == eEXECUTION::PERDU || !IsWindow(hWnd)) return false;
        if (eDroit != eEXECUTION::FAIT) nCode = DIALOGUE_ANNULE;
    }
    const CXYString sNomAvant = m_pclElement->sGetNom();
    const bool bApplique = nCode == DIALOGUE_VALIDE && nApplique();
    ApresApplication(bApplique);
    if (bApplique) RenommeTitre(sNomAvant, m_pclElement->sGetNom());
    return bApplique || nCode != DIALOGUE_VALIDE;
}

bool CFOngletBase::bExecuteModification(std::unique_ptr<CFoncUtil> pclModif)
{
    if (!pclModif) return false;
    if (!m_pclDocument) {
        auto* pclDirecte = dynamic_cast<CFoncInfoRad*>(pclModif.get());
        return pclDirecte ? pclDirecte->bAppliqueDirect() : pclModif->bExecute(nullptr, nullptr);
    }
    const CMembreMacro clMembre;
    return m_pclDocument->bExecuteFoncUtil(std::move(pclModif), nullptr) == eEXECUTION::FAIT;
}

bool CFOngletBase::bAppliqueProprietes()
{
    for (std::size_t i = 0; i < m_tabProprietesModifiees.size(); ++i) {
        const stANYMULTI& st = m_tabValeursModifiees[i];
        if (!bExecuteModification(pCreeModifProp(*m_pclElement, m_tabProprietesModifiees[i], st.clValeur, st.nLangue)))
            return false;
    }
    return true;
}

bool CFOngletBase::bAppliqueRequetes()
{
    for (const auto& clAvant : std::exchange(m_tabRequetesAvant, {}))
        if (auto pclModif = pCreeModifRequete(*pGetObjetFenetre(), clAvant); // the query may have been deleted since
            pclModif && !bExecuteModification(std::move(pclModif)))
            return false;
    return true;
}

bool CFOngletBase::bDebutApplication(int nNbModifs)
{
    if (!m_pclDocument || (nNbModifs <= 1 && !m_bModeGabaritChamp)) return false;
    CXYString sTexte;
    DecritElement(TEXTE_MODIFICATIONDE, *m_pclElement, sTexte);
    return m_pclDocument->clGetContremaitre().DebutModification(sTexte) == eEXECUTION::FAIT;
}

void CFOngletBase::FinApplication(bool bGroupe)
{
    if (!m_pclDocument) return;
    if (bGroupe) {
        m_pclDocument->clGetContremaitre().bFinModification();
        m_pclDocument->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    }
    if (ICollecteurDeclaration* pclExplorateur = m_pclDocument->pGetExplorateur())
        m_pclElement->DeclareElementSeulDefaut(*pclExplorateur);
}

// ---- From other windows ---------------------------------------------------------------------------------------------

void CFOngletBase::ValideDepuisExterne()
{
    const CContexteElementTemporaire clContexte(this);
    Valide();
    TermineApresEvenement();
}

void CFOngletBase::AppliqueDepuisExterne()
{
    const CContexteElementTemporaire clContexte(this);
    Applique();
}

bool CFOngletBase::bAppliqueEtEditeCode(const CXYString& sCode)
{
    const CContexteElementTemporaire clContexte(this);
    if (!bRecupereSaisie()) return false;
    const CObjetFenetre* pclObjet = sCode.bEstVide() ? nullptr : pGetObjetFenetre();
    const CEBase* pclPorteur =
        pclObjet ? pclObjet->pChercheElementParNom(sCode.sGetChaine() + sCode.nCherche(u".") + 1, true) : m_pclElement;
    const int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE || (nCode == DIALOGUE_VALIDE && !bConfirmeAvantEditionCode())) return false;
    m_sCodeAEditer = pclPorteur ? pclPorteur->NomComplet() : sCode; // the changes may have renamed it
    Annule();
    TermineApresEvenement();
    return true;
}

bool CFOngletBase::bConfirmeAvantEditionCode()
{
    const int nReponse = nMessageHote(m_hWnd, TEXTE_APPLIQUERAVANTCODE, MB_YESNOCANCEL | MB_ICONQUESTION);
    if (nReponse == IDYES && !bAppliqueModifications()) return false;
    return nReponse != IDCANCEL;
}

// The tab's own event ends it when that is over. Any other leaves it to an event that is posted.
void CFOngletBase::TermineApresEvenement()
{
    if (m_bFinDemandee) PosteActionOnglet(m_hWnd, u"OnFinDemandee");
}

void CFOngletBase::OnFinDemandee()
{
    if (m_bFinDemandee) nFinDialogue();
}
