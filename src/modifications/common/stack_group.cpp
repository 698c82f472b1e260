#include "modifications/common/stack_group.h"

#include "elements/base/element.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/edited_document.h"

bool bMontrePile(CDocument* pclDoc, bool bFait, LPARAM nIndication)
{
    if (bFait && pclDoc && !static_cast<CDocEdite*>(pclDoc)->clGetContremaitre().bModificationEnCours())
        pclDoc->UpdateAllViews(nullptr, nIndication);
    return bFait;
}

CFoncUtil* CPileMacro::Empile(std::unique_ptr<CFoncUtil> pclFonc)
{
    CXYString sParametres;
    if (const auto* pclGroupe = dynamic_cast<const IGroupeMacro*>(pclFonc.get()))
        m_tabPas.insert(m_tabPas.end(), pclGroupe->tabGetPas().begin(), pclGroupe->tabGetPas().end());
    else if (pclFonc && pclFonc->bGetParametres(sParametres))
        m_tabPas.push_back({pclFonc->pszGetNomCommande(), sParametres});
    return CPileFoncUtil::Empile(std::move(pclFonc));
}

std::unique_ptr<CFoncUtil> pCreePileMacro(std::vector<std::unique_ptr<CFoncUtil>> tabFoncs)
{
    if (tabFoncs.empty()) return nullptr;
    if (tabFoncs.size() == 1) return std::move(tabFoncs.front());
    auto pclPile = std::make_unique<CPileMacro>(u"");
    for (std::unique_ptr<CFoncUtil>& pclFonc : tabFoncs) pclPile->Empile(std::move(pclFonc));
    return pclPile;
}

std::unique_ptr<CPileFoncUtilGrp> CPileFoncUtilGrpUpdate::pCreeVide()
{
    CXYString sDescription;
    sGetDescription(sDescription);
    return std::make_unique<CPileFoncUtilGrpUpdate>(sDescription, m_nIndication);
}

// ---- Properties of one control --------------------------------------------------------------------------------------

// The steps name the control: people may be working inside it, with nothing selected.
CGroupeProprietes::CGroupeProprietes(const CXYString& sDescription, CEBase& clElement, const CValeurs& tabValeurs)
    : CPileFoncUtilGrpUpdate(sDescription, MAJ_POSITION)
{
    const CXYString sElement = sChaineFormatee(u",\"%s\"", sNomPourScript(clElement).sGetChaine());
    for (const auto& [nPropriete, nValeur] : tabValeurs) {
        auto pclModif = pCreeModifPropChamp(clElement, nPropriete, CAny(nValeur), 0);
        CXYString sParametres;
        pclModif->bGetParametres(sParametres);
        m_tabPas.push_back({pclModif->pszGetNomCommande(), sParametres += sElement});
        Empile(std::move(pclModif));
    }
}

void CGroupeProprietes::AjouteGroupe(std::unique_ptr<CGroupeProprietes> pclGroupe)
{
    m_tabPas.insert(m_tabPas.end(), pclGroupe->m_tabPas.begin(), pclGroupe->m_tabPas.end());
    Empile(std::move(pclGroupe));
}
