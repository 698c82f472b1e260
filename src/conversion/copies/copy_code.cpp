#include "conversion/copies/copy_engine.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"

namespace {
// Properties that name other elements.
constexpr int NOMMENT[] = {PROP_LIENOB,
                           PROP_CLICDROIT,
                           PROP_DOUBLECLIC,
                           PROP_ATTCHAMPLIEEURO,
                           PROP_ATTCHAMPASSOCIE,
                           PROP_ATTCHAMPPRINCIPAL,
                           PROP_ATTCHAMPPOURGALERIE,
                           PROP_ATTMENUPOPUPFLECHE,
                           PROP_ATTMENUCONTEXTUEL,
                           PROP_CHAMPDEPART,
                           PROP_CHAMPARRIVEE,
                           PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR};
} // namespace

void CMoteurConversion::CopieCode(CEBase& clDe, CEBase& clVers)
{
    const stCODEELEMENT stDe = m_clEditeur.pGetObjetHoteElement(&clDe, &m_clSource),
                        stVers = m_clEditeur.pGetObjetHoteElement(&clVers, &m_clCible);
    const auto& clCodes = *m_clEditeur.pGetTablePCode();
    for (int i = 0; stDe && stVers && i < clCodes.nGetNb(); ++i) {
        const int nEvenement = clCodes.GetElement(i).nCle;
        if (CXYString sCode; stDe.pclCode->bGetCode(stDe.sNoeud, nEvenement, sCode) && !sCode.bEstVide())
            stVers.pclCode->FixeCode(stVers.sNoeud, nEvenement, sCode);
    }
    // Buttons that stand for other clicks were told already. Where they can't, code does what they did.
    constexpr std::pair<int, int> CLICS[] = {{PROP_CLICDROIT, MUT_CLICDROIT}, {PROP_DOUBLECLIC, MUT_DOUBLECLIC}};
    for (const auto& [nId, nEvenement] : CLICS) {
        CXYString sCode, sExistant;
        if (stVers && clVers.sLitProp(nId).bEstVide()) m_clEditeur.GenereCodeEvenement(&clDe, nEvenement, sCode);
        if (!sCode.bEstVide() && !stVers.pclCode->bGetCode(stVers.sNoeud, nEvenement, sExistant))
            stVers.pclCode->FixeCode(stVers.sNoeud, nEvenement, sCode);
    }
}

// Elements that became others, or whose names were taken, have new ones. The working copy is told first, and what
// names them is taken from there.
void CMoteurConversion::SuitNoms()
{
    std::vector<stNOMELEMENT> tabNoms;
    for (const auto& [pclDe, pclVers] : m_tabFaits)
        tabNoms.push_back({pclDe, m_clEditeur.sGetNom(pclVers), m_clEditeur.sGetNom(pclDe)});
    tabNoms.erase(tabNoms.begin()); // the window
    m_clEditeur.AppliqueNomsElements(m_clSource, tabNoms);
    for (const auto& [pclDe, pclVers] : m_tabFaits)
        for (const int nId : NOMMENT) {
            if (!pclDe->bProprieteExiste(nId) || !pclVers->bProprieteExiste(nId) ||
                !m_clCatalogue.bPropriete(pclVers->nGetTypeElement(), nId))
                continue;
            if (const CXYString sNom = pclDe->sLitProp(nId); !sNom.bEstVide() && !(sNom == pclVers->sLitProp(nId)))
                pclVers->CopiePropAgencementDe(*pclDe, nId, nId);
        }
    CObjetFenetre& clVers = *m_clCible.pGetObjetFenetre();
    for (const CXYString& sFenetre : {m_clSource.pGetObjetFenetre()->sGetNom(), sGetNomOrigine()})
        clVers.RenommeDansLiaisons(sChaineFormatee(u":%s", sFenetre), sChaineFormatee(u":%s", clVers.sGetNom()));
}

void CMoteurConversion::SuitNomsDansCode()
{
    auto* pclCode = dynamic_cast<INomsCode*>(m_clEditeur.pGetObjetHote(m_clCible));
    if (!pclCode) return;
    constexpr auto AVANT = [](const CXYString& sA, const CXYString& sB) {
        return nCompareNomLogique(sA.sGetChaine(), sB.sGetChaine()) < 0;
    };
    std::map<CXYString, CXYString, decltype(AVANT)> tabNoms{
        {sGetNomOrigine(), m_clCible.pGetObjetFenetre()->sGetNom()}};
    for (const auto& [pclDe, pclVers] : m_tabFaits)
        if (const CXYString sDe = m_clEditeur.sGetNom(pclDe), sVers = m_clEditeur.sGetNom(pclVers);
            !sDe.bEstVide() && !(sDe == sVers))
            tabNoms.emplace(sDe, sVers);
    pclCode->bRemplaceNoms([&](const CXYString& sNom) {
        const auto it = tabNoms.find(sNom);
        return it == tabNoms.end() ? nullptr : &it->second;
    });
}

CXYString CMoteurConversion::sGetNomOrigine() const // of the window that the working copy was made of
{
    stORIGINECONTENEUR st;
    m_clEditeur.CopieNomValeurConteneur(m_clSource, st);
    return st.sNom;
}
