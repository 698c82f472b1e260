// Controls outside any window: made, described and brought up to date in the groups of their owners.

#include "module/interface/window_editor_interface.h"

#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/item_defaults.h"
#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "elements/base/element_factory.h"
#include "modifications/binding/control_synchronisation.h"
#include "modifications/clipboard/paste_content.h"
#include "module/interface/control_interfaces.h"
#include "module/interface/embedded_description_tab.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"

#include <utility>

namespace {
// Builds the element that a group holds, or gives null when the group has no element entry. The
// caller owns the result, and the group itself stays as it was.
std::unique_ptr<CEBase> pLitChamp(IKXGroup& clGroupe, CEBase* pclParent, const CListeLangue* pclLangues)
{
    const int nEntree = nGetEntreeElement(clGroupe);
    return nEntree < 0 ? nullptr : pCreeElementDepuisBuffer(clGroupe, nEntree, pclParent, pclLangues);
}

// One text for all the element's languages, or the packed texts of several.
void EcritTextes(CEBase& clElement, int nCode, const CXYString& sTextes)
{
    // An empty text writes nothing, so the control keeps the texts that it already has.
    if (sTextes.bEstVide()) return;
    // A text with no "|" leaves clDonnes empty, and that emptiness is what later tells a plain
    // text from packed ones.
    const CTStringPL clDonnes = sTextes.nCherche(u"|") < 0 ? CTStringPL() : CTStringPL(sTextes);
    CTStringPL clTextes;
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) {
        const int nLangue = clElement.nGetNumeroAgencement(i);
        // With two layouts, a plain "Total" is added twice, once under the language number of
        // each. From packed texts, each layout takes what the list yields for its language.
        clTextes.AjouteLangue(nLangue,
                              clDonnes.nGetNb() ? clDonnes.sGetTexteLangueRepli(nLangue) : sTextes.sGetChaine());
    }
    clElement.bEcritTexteTousAgencements(nCode, clTextes);
}

// The description comes by value because its label is taken out below; the caller's copy keeps it.
std::unique_ptr<CEBase> pCreeNouveauChamp(int nType, stDescriptionRubrique stRubrique, const CListeLangue& clLangues)
{
    std::unique_ptr<CEBase> pclChamp(CreeEChampSelonType(nType, nullptr, nullptr, true));
    if (!pclChamp) return nullptr;
    // The layouts have to be there before any text is written, since EcritTextes goes through the
    // layouts that the element has at that moment.
    pclChamp->SynchroniseAgencements(clLangues, false);
    // With the label emptied, AppliqueDescriptionRubrique works without it. EcritTextes then
    // writes it, as it can tell packed texts from a plain one.
    const CXYString sLibelle = std::exchange(stRubrique.sLibelle, {});
    // A zero type means that there is no item to follow: the control stays as its type made it,
    // apart from the label.
    if (stRubrique.nType) AppliqueDescriptionRubrique(stRubrique, *pclChamp);
    EcritTextes(*pclChamp, CODETEXTE_LIBELLE, sLibelle);
    return pclChamp;
}

bool bEcrit(IKXGroup& clGroupe, CEBase& clChamp)
{
    return clChamp.nDeclareElement(clGroupe, false, false, nullptr, nullptr) >= 0;
}

// What a control was is replaced in the caller's group by what it is now.
bool bRemplace(IKXGroup& clGroupe, CEBase& clChamp)
{
    // The control must be wholly read before this point, because the entries that it came from go
    // here. Emptying first keeps the old declaration from lying beside the new one.
    clGroupe.Vide();
    return bEcrit(clGroupe, clChamp);
}

// Makes, fills and declares a new control without emptying the group first. The control is
// returned, not just a success flag, so that a caller with a source can also pass its texts on.
std::unique_ptr<CEBase> pEcritNouveauChamp(IKXGroup& clGroupe, int nType, const stDescriptionRubrique& stRubrique,
                                           const CXYString& sContenu, const CListeLangue& clLangues)
{
    std::unique_ptr<CEBase> pclChamp = pCreeNouveauChamp(nType, stRubrique, clLangues);
    if (!pclChamp) return nullptr;
    EcritTextes(*pclChamp, CODETEXTE_CONTENU, sContenu);
    return bEcrit(clGroupe, *pclChamp) ? std::move(pclChamp) : nullptr;
}

// The user describes the control that the group holds, with the texts that its source has for it, or a new one. Null,
// and the group is as it was, when he gives up what was there.
std::unique_ptr<CEBase> pEditeChamp(IKXGroup& clGroupe, IDescriptionChamp* pclSource,
                                    const IEditeurFenetre::stEDITIONCHAMP& st, const stDescriptionRubrique& stRubrique,
                                    const CListeLangue& clLangues)
{
    const int nEntree = nGetEntreeElement(clGroupe);
    // The held control serves when the caller accepts any type, with -1, or asks for the very type
    // that is there. If the group holds type 5 and 3 is asked for, bTenu is false and a new
    // control of type 3 is made.
    const bool bTenu =
        nEntree >= 0 && (st.nType == -1 || nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree)) == st.nType);
    // A source is preferred to its bare group because it also carries texts. The item description
    // serves a new control; one that is held is not touched by it.
    std::unique_ptr<CEBase> pclChamp = !bTenu      ? pCreeNouveauChamp(st.nType, stRubrique, clLangues)
                                       : pclSource ? pCreeElementDepuisDescription(*pclSource, nullptr, &clLangues)
                                                   : pLitChamp(clGroupe, nullptr, &clLangues);
    if (!pclChamp) return nullptr;
    // A new control already had its layouts matched to the languages in pCreeNouveauChamp.
    if (bTenu) pclChamp->SynchroniseAgencements(clLangues, false);
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pCreeOnglet({.pclDocument = nullptr,
                     .clElement = *pclChamp,
                     .hParent = st.hParent ? st.hParent : hGetDernierePopupActive(),
                     .bInfosPartagees = st.bInfosPartagees});
    if (!pclOnglet) return nullptr;
    const bool bValide = pclOnglet->nOuvreModal() == DIALOGUE_VALIDE;
    // Cancelling gives null for a held control, but a new one is still returned as it was made, so
    // the caller writes it. After validation, changes that cannot be applied give null in both
    // cases.
    if (bValide ? !pclOnglet->bAppliqueModifications() : bTenu) return nullptr;
    return pclChamp;
}

// A control that follows its item as it is now; null when there is none.
std::unique_ptr<CEBase> pAdapteChamp(IKXGroup& clGroupe, const stDescriptionRubrique& stAncienne,
                                     const stDescriptionRubrique& stNouvelle)
{
    std::unique_ptr<CEBase> pclChamp = pLitChamp(clGroupe, nullptr, nullptr);
    // The group is rewritten after the reaction has succeeded, so a control that cannot follow its
    // item leaves it unchanged.
    if (!pclChamp || !CFoncReacChamp(*pclChamp, stAncienne, stNouvelle, true).bExecute(nullptr, nullptr))
        return nullptr;
    return bRemplace(clGroupe, *pclChamp) ? std::move(pclChamp) : nullptr;
}
} // namespace

int CEditeurFenetreInterf::DeclareElementDans(CEBase& clElement, IKXGroup& clGroupe, bool bFichiers, bool bCode)
{
    return clElement.nDeclareElement(clGroupe, bFichiers, bCode, nullptr, nullptr);
}

// The type is read from the entry, without building the control; -1 means that the group holds no
// element.
int CEditeurFenetreInterf::nGetTypeChampDonnees(const IKXGroup& clGroupe)
{
    const int nEntree = nGetEntreeElement(clGroupe);
    return nEntree < 0 ? -1 : nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree));
}

int CEditeurFenetreInterf::nGetTypeChampSource(IDescriptionChamp& clSource)
{
    return nGetTypeChampDonnees(clSource.clGetGroupe());
}

std::unique_ptr<IChampFenetre> CEditeurFenetreInterf::pCreeInterfaceChampDepuisBuffer(IKXGroup& clGroupe)
{
    std::unique_ptr<CEBase> pclChamp = pLitChamp(clGroupe, nullptr, nullptr);
    if (!pclChamp) return nullptr;
    // This comes before the move, after which pclChamp is empty and the interface owns the
    // control.
    pclChamp->MajIdentifiant(true);
    return pCreeChampFenetreInterf(std::move(pclChamp));
}

bool CEditeurFenetreInterf::bCreeChampDansDonnees(IKXGroup& clGroupe, int nType,
                                                  const stDescriptionRubrique& stRubrique, const CXYString& sContenu,
                                                  const CListeLangue& clLangues)
{
    // The control built here is dropped at once; what lasts is its declaration in the group.
    return pEcritNouveauChamp(clGroupe, nType, stRubrique, sContenu, clLangues) != nullptr;
}

bool CEditeurFenetreInterf::bCreeChampMultilingueSource(IDescriptionChamp& clSource, int nType,
                                                        const stDescriptionRubrique& stRubrique,
                                                        const CXYString& sContenu, const CListeLangue& clLangues)
{
    const auto pclChamp = pEcritNouveauChamp(clSource.clGetGroupe(), nType, stRubrique, sContenu, clLangues);
    // Texts go to the source once the group holds the control, so a failed creation leaves the
    // source's texts alone.
    if (pclChamp) DonneTextes(*pclChamp, clSource);
    return pclChamp != nullptr;
}

bool CEditeurFenetreInterf::bEditeChampDansDonnees(IKXGroup& clGroupe, const stEDITIONCHAMP& stEdition,
                                                   const stDescriptionRubrique& stRubrique,
                                                   const CListeLangue& clLangues)
{
    const auto pclChamp = pEditeChamp(clGroupe, nullptr, stEdition, stRubrique, clLangues);
    // The group still holds the old control while the dialog is open, and is replaced after
    // pEditeChamp has returned one.
    return pclChamp && bRemplace(clGroupe, *pclChamp);
}

bool CEditeurFenetreInterf::bEditeChampSource(IDescriptionChamp& clSource, const stEDITIONCHAMP& stEdition,
                                              const stDescriptionRubrique& stRubrique, const CListeLangue& clLangues)
{
    const auto pclChamp = pEditeChamp(clSource.clGetGroupe(), &clSource, stEdition, stRubrique, clLangues);
    if (!pclChamp || !bRemplace(clSource.clGetGroupe(), *pclChamp)) return false;
    DonneTextes(*pclChamp, clSource);
    return true;
}

// Despite the name, the result is a flag: true when the control was adapted and its group
// rewritten.
bool CEditeurFenetreInterf::pCreeReactionChamp(IKXGroup& clGroupe, const stDescriptionRubrique& stAncienne,
                                               const stDescriptionRubrique& stNouvelle)
{
    return pAdapteChamp(clGroupe, stAncienne, stNouvelle) != nullptr;
}

bool CEditeurFenetreInterf::pCreeReactionChampSource(IDescriptionChamp& clSource,
                                                     const stDescriptionRubrique& stAncienne,
                                                     const stDescriptionRubrique& stNouvelle)
{
    const auto pclChamp = pAdapteChamp(clSource.clGetGroupe(), stAncienne, stNouvelle);
    if (pclChamp) DonneTextes(*pclChamp, clSource);
    return pclChamp != nullptr;
}

bool CEditeurFenetreInterf::bCopieTextesChampSource(IDescriptionChamp& clSource, const CListeLangue* pclLangues)
{
    // Texts that are already there are kept and count as success, so a second call does no work.
    if (!clSource.tabGetTextes().empty()) return true;
    const std::unique_ptr<CEBase> pclChamp = pLitChamp(clSource.clGetGroupe(), nullptr, pclLangues);
    if (!pclChamp) return false;
    // Without a list of languages, the layouts stay as they were read.
    if (pclLangues) pclChamp->SynchroniseAgencements(*pclLangues, false);
    DonneTextes(*pclChamp, clSource);
    return true;
}
