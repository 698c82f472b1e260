/*
 * Turns the source of a header or value into text, compares two sources, and looks one up in the
 * database. An empty source is a normal input everywhere and is settled before anything else is
 * read.
 */
#include "dialogs/tables/olap_sources.h"

#include "elements/containers/tables/olap_cube_description.h"

// ---- As texts -------------------------------------------------------------------------------------------------------

CXYString sTexteSource(const CAttSourceRubVarProcBase& clSource)
{
    if (clSource.bEstVide()) return {};
    if (clSource.m_eGenre != CAttSourceRubVarProcBase::PROCEDURE) return clSource.m_sNom;
    // A procedure P with parameters a and b gives "P(a, b)", and without any "P()".
    CXYString sParametres;
    for (const CXYString& s : clSource.m_tabParametres) {
        if (!sParametres.bEstVide()) sParametres.nAjoute(u", ");
        sParametres += s;
    }
    return sChaineFormatee(u"%s(%s)", clSource.m_sNom.sGetChaine(), sParametres.sGetChaine());
}

bool bMemeSource(const CAttSourceRubVarProcBase& a, const CAttSourceRubVarProcBase& b)
{
    // Two empty sources are the same; an empty one never equals a filled one.
    if (a.bEstVide() || b.bEstVide()) return a.bEstVide() == b.bEstVide();
    return a.bEgal(b) && a.m_tabParametres == b.m_tabParametres;
}

// ---- In the database ------------------------------------------------------------------------------------------------

CTReference<IRubriqueGenerique> pChercheRubrique(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier,
                                                 const CAttSourceRubVarProcBase& clSource)
{
    // Callers must expect null, also when the file is unknown.
    if (!pclAnalyse || sFichier.bEstVide() || clSource.bEstVide()) return nullptr;
    const auto clFichier = pclAnalyse->pGetFichier(sFichier);
    return clFichier ? clFichier->pGetRubrique(clSource.m_sNom) : nullptr;
}

bool bSourceDate(IAnalyseGenerique* pclAnalyse, const CXYString& sFichier, const CAttSourceRubVarProcBase& clSource)
{
    if (!pclAnalyse || sFichier.bEstVide() || clSource.bEstVide()) return false;
    // The date test takes a level, so a temporary one is made with just the file and the source
    // shown.
    stNIVEAUOLAP stNiveau{sFichier};
    stNiveau.stAffichage.Ecrit(clSource);
    return bEstRubriqueDate(*pclAnalyse, stNiveau);
}
