#include "dialogs/tables/typed_sources.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/olap_cube_description.h"

#include <algorithm>

namespace {
CXYString sSansBlancs(std::u16string_view s)
{
    const std::size_t nDebut = s.find_first_not_of(u' ');
    if (nDebut == s.npos) return {};
    return std::u16string(s.substr(nDebut, s.find_last_not_of(u' ') - nDebut + 1)).c_str();
}
} // namespace

// ---- As texts -------------------------------------------------------------------------------------------------------

CXYString sTexteSource(const CAttSourceRubVarProcBase& clSource)
{
    if (clSource.bEstVide()) return {};
    if (clSource.m_eGenre != CAttSourceRubVarProcBase::PROCEDURE) return clSource.m_sNom;
    CXYString sParametres;
    for (const CXYString& s : clSource.m_tabParametres) {
        if (!sParametres.bEstVide()) sParametres.nAjoute(u", ");
        sParametres += s;
    }
    return sChaineFormatee(u"%s(%s)", clSource.m_sNom.sGetChaine(), sParametres.sGetChaine());
}

void LitTexteSource(const CXYString& sTexte, bool bProcedureSeule, CAttSourceRubVarProcBase& clSource)
{
    clSource.Vide();
    std::u16string_view s = sTexte.sGetChaine();
    const std::size_t nOuvrante = s.find(u'(');
    if (nOuvrante == s.npos && !bProcedureSeule) return clSource.AffecteNom(sSansBlancs(s));
    const CXYString sNom = sSansBlancs(s.substr(0, nOuvrante));
    if (sNom.bEstVide()) return;
    clSource.m_eGenre = CAttSourceRubVarProcBase::PROCEDURE;
    clSource.m_sNom = sNom[0] == u':' ? sNom : sChaineFormatee(u":%s", sNom.sGetChaine());
    if (nOuvrante == s.npos) return;
    s.remove_prefix(nOuvrante + 1);
    if (s.ends_with(u')')) s.remove_suffix(1);
    if (sSansBlancs(s).bEstVide()) return;
    for (const std::u16string_view sParametre : tabDecoupe(s, u','))
        clSource.m_tabParametres.push_back(sSansBlancs(sParametre));
}

bool bMemeSource(const CAttSourceRubVarProcBase& a, const CAttSourceRubVarProcBase& b)
{
    if (a.bEstVide() || b.bEstVide()) return a.bEstVide() == b.bEstVide();
    return a.bEgal(b) && a.m_tabParametres == b.m_tabParametres;
}

// ---- In the database ------------------------------------------------------------------------------------------------

CTReference<IRubriqueGenerique> pChercheRubrique(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                                                 const CAttSourceRubVarProcBase& clSource)
{
    if (!pclAnalyse || sFichier.bEstVide() || clSource.bEstVide()) return nullptr;
    const auto clFichier = pclAnalyse->pGetFichier(sFichier);
    return clFichier ? clFichier->pGetRubrique(clSource.m_sNom) : nullptr;
}

bool bSourceDate(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier, const CAttSourceRubVarProcBase& clSource)
{
    if (!pclAnalyse || sFichier.bEstVide() || clSource.bEstVide()) return false;
    stNIVEAUOLAP stNiveau{sFichier};
    stNiveau.stAffichage.Ecrit(clSource);
    return bEstRubriqueDate(*pclAnalyse, stNiveau);
}

namespace {
void Propose(const char16_t* pszCombo, const std::vector<CXYString>& tabNoms)
{
    const CXYString sTexte = sLitValeurChamp(pszCombo);
    nListeVide(pszCombo);
    for (const CXYString& s : tabNoms) nListeAjoute(pszCombo, s);
    EcritValeurChamp(pszCombo, sTexte);
}
} // namespace

void ProposeFichiers(const char16_t* pszCombo, IAnalyseGenerique* pclAnalyse)
{
    std::vector<CXYString> tabNoms;
    for (WORD i = 0; pclAnalyse && i < pclAnalyse->nGetNbFichiers(); ++i)
        if (const auto cl = pclAnalyse->pGetFichier(i); cl && cl->bProposable()) tabNoms.push_back(cl->sGetNom());
    Propose(pszCombo, tabNoms);
}

void ProposeRubriques(const char16_t* pszCombo, IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                      bool bQualifiees, bool bCles)
{
    std::vector<CXYString> tabNoms;
    const auto clFichier = pclAnalyse && !sFichier.bEstVide() ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    for (WORD i = 0; clFichier && i < clFichier->nGetNbRubriques(); ++i) {
        const auto cl = clFichier->pGetRubrique(i);
        if (!cl || (bCles && cl->nGetGenreCle() == CLE_AUCUNE)) continue;
        tabNoms.push_back(bQualifiees ? sGetNomQualifieLiaison(cl->sGetNom(), sFichier) : cl->sGetNom());
    }
    Propose(pszCombo, tabNoms);
}
