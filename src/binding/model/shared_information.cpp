/*
 * Makes a control as an item of the analysis describes it. The description kept for the item's
 * controls comes first, with the item's own caption put over the described one.
 * pCreeElementInfoPartagee reads that description on each call and gives null without it.
 * CDescriptionPartagee reads it once, in its constructor, and falls back on a control made from
 * the item alone, to which it adds the item's mask and note.
 */
#include "binding/model/shared_information.h"

#include "base/host/host_services.h"
#include "binding/model/binding_paths.h"
#include "elements/containers/tables/table_column_element.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"

// With several boxes no single one stands for the whole control, so only a lone child is taken.
// The result is clElement or its child, and is valid no longer than they are.
CEBase& clPorteurLibelle(CEBase& clElement)
{
    const bool bCase = clElement.nGetTypeElement() == TYPE_INTERRUPTEUR && clElement.nGetNbEnfants() == 1;
    return bCase ? *clElement.pGetEnfantBase(0) : clElement;
}

namespace {
// Null when nobody has described the item's controls.
std::unique_ptr<IFicheInfosPartagees> pLitFiche(IAnalyseGenerique& clAnalyse, IRubriqueGenerique& clRubrique)
{
    auto* pclBase = nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT);
    auto pclFiche = pclBase ? pclBase->pOuvreFiche(clAnalyse, clRubrique) : nullptr;
    // A description that opens but can't be read counts as none.
    return pclFiche && pclFiche->bLit() ? std::move(pclFiche) : nullptr;
}

std::unique_ptr<CEBase> pCree(IFicheInfosPartagees& clFiche, IRubriqueGenerique& clRubrique, int nType,
                              CEBase* pclParent)
{
    auto pcl = pCreeElementDepuisDescriptionType(clFiche, nType, pclParent, nullptr);
    if (!pcl) return nullptr;
    // The caption can be changed in the analysis alone.
    const CXYString sLibelle = clRubrique.sGetLibelle();
    // An empty caption of the item leaves the described one in place, and an equal one isn't
    // written again.
    if (CEBase& cl = clPorteurLibelle(*pcl); !sLibelle.bEstVide() && !(cl.sLitProp(PROP_LIBELLE) == sLibelle))
        cl.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
    return pcl;
}

// Without a caption an item lends its name. One that got another name since had the one that the control still tells,
// and has in its own name: "SAI_Ville".
void PrendAncienNom(CEBase& clElement, CEBase& clModele)
{
    const CEBase& clPorteur = clPorteurLibelle(clElement);
    const CXYString sLibelle = clPorteur.sLitProp(clPorteur.pCastCEColonneDeTable() ? PROP_TITRE : PROP_LIBELLE);
    // For the caption "Ville" the text sought is "_Ville". An empty caption would leave a lone
    // "_", which "SAI_Ville" contains as well, hence the second test.
    if (clElement.sGetNom().nCherche((std::u16string(u"_") + sLibelle.sGetChaine()).c_str()) > 0 &&
        !sLibelle.bEstVide())
        clPorteurLibelle(clModele).bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle.sGetChaine()));
}
} // namespace

std::unique_ptr<CEBase> pCreeElementInfoPartagee(IAnalyseGenerique& clAnalyse, IRubriqueGenerique& clRubrique,
                                                 int nType, CEBase* pclParent)
{
    const auto pclFiche = pLitFiche(clAnalyse, clRubrique);
    return pclFiche ? pCree(*pclFiche, clRubrique, nType, pclParent) : nullptr;
}

CDescriptionPartagee::CDescriptionPartagee(IAnalyseGenerique* pclAnalyse, const CXYString& sRubrique)
{
    // The parts of st are views into s, which therefore has to stay a variable of its own.
    const std::u16string s = SupprimeIndices(sRubrique.sGetChaine());
    const stCHEMINLIAISON st = SepareCheminLiaison(s);
    const auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(CXYString(std::u16string(st.sTete).c_str())) : nullptr;
    if (clFichier) m_clRubrique = clFichier->pGetRubrique(CXYString(std::u16string(st.sReste).c_str()));
    // An item was found only if pclAnalyse isn't null, so it can be dereferenced here.
    if (m_clRubrique) m_pclFiche = pLitFiche(*pclAnalyse, *m_clRubrique);
}

std::unique_ptr<CEBase> CDescriptionPartagee::pCreeModele(CEBase& clElement) const
{
    if (!m_clRubrique) return nullptr;
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    // For a column the type of its content counts, not its own.
    const int nType = pclColonne ? pclColonne->nGetTypeContenu() : clElement.nGetTypeElement();
    // A description that yields no control of this type leads on to the item itself, as a missing
    // one does.
    if (auto pcl = m_pclFiche ? pCree(*m_pclFiche, *m_clRubrique, nType, nullptr) : nullptr) return pcl;
    auto pcl = pCreeElementPourRubrique(*m_clRubrique, nType, nullptr);
    if (!pcl) return nullptr;
    if (m_clRubrique->sGetLibelle().bEstVide()) PrendAncienNom(clElement, *pcl);
    if (const CXYString sMasque = m_clRubrique->sGetFormat(); !sMasque.bEstVide())
        pcl->bEcritPropTousAgencements(PROP_MASQUESAISIE, CAny(sMasque.sGetChaine()));
    if (const CTStringPL clNote = m_clRubrique->clGetNote(); !clNote.bEstVide())
        pcl->bEcritPropTousAgencementsTexte(PROP_BULLE, clNote);
    return pcl;
}
