// What the code of the project names, and how often.

#include "objects/project/editor_object.h"
#include "platform/host/application/application.h"

#include <algorithm>

namespace {
bool bCarNom(char16_t c) { return iswalnum(c) || c == u'_'; }

int nCompteMot(const std::u16string& sTexte, const std::u16string& sMot)
{
    int nNb = 0;
    for (std::size_t n = 0; (n = sTexte.find(sMot, n)) != sTexte.npos; n += sMot.size()) {
        const std::size_t nFin = n + sMot.size();
        nNb += (n == 0 || !bCarNom(sTexte[n - 1])) && (nFin == sTexte.size() || !bCarNom(sTexte[nFin]));
    }
    return nNb;
}
} // namespace

int CCodeObjet::nCompteReferences(const std::u16string& sMot) const
{
    int nNb = 0;
    for (const auto& [sNom, st] : m_tabNoeuds)
        for (const auto& [nEvenement, sCode] : st.tabCode) nNb += nCompteMot(sCode.sGetChaine(), sMot);
    return nNb;
}

// What it has of a template follows that.
bool CCodeObjet::bRemplaceNoms(const CNouveauNom& fNouveau)
{
    bool bChange = false;
    for (auto& [sNom, st] : m_tabNoeuds)
        for (auto& [nEvenement, sCode] : st.tabCode) {
            const std::u16string s = sCode.sGetChaine(), sRemplace = sRemplaceNoms(s, fNouveau);
            if (sRemplace == s) continue;
            sCode = sRemplace.c_str();
            bChange = true;
        }
    m_bModifie |= bChange;
    return bChange;
}

// In the element's own code the short name is enough. Only files that hold the name are opened.
int CUtilisationsHote::nGetNbReferences(const CXYString& sNomComplet, int)
{
    auto* pclApplication = dynamic_cast<CApplicationHote*>(AfxGetApp());
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const std::u16string sComplet = sNomComplet.sGetChaine();
    const std::size_t nPoint = sComplet.find(u'.');
    if (!pclApplication || !pclProjet || nPoint == sComplet.npos) return 0;
    const CXYString sProprietaire = sComplet.substr(0, nPoint).c_str();
    const std::vector<CXYString> tabUtilisateurs = tabGetUtilisateurs(sComplet.substr(nPoint + 1).c_str());
    int nNb = 0;
    for (const CXYString& sElement : pclProjet->tabGetElements(0)) {
        const int nType = pclProjet->nGetTypeElement(sElement);
        const bool bSien = sElement.bEgalSouple(sProprietaire);
        if (!bSien &&
            std::ranges::none_of(tabUtilisateurs, [&](const CXYString& s) { return s.bEgalSouple(sElement); }))
            continue;
        const CPtrEdObjet clObjet(
            pclApplication->clGetCompilation().clGetObjets().pOuvre(nType, sElement.sGetChaine()));
        if (const auto* pclCode = clObjet ? dynamic_cast<CCodeObjet*>(clObjet->Ouvre()) : nullptr)
            nNb += pclCode->nCompteReferences(bSien ? sComplet.substr(nPoint + 1) : sComplet);
    }
    return nNb;
}
