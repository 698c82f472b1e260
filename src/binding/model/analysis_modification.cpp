/*
 * Describes one change of the analysis and tells whether a binding is touched by it. Either
 * constructor hands the base class no element and no action, so the record carries just names and
 * descriptions, constant once it is built. The function at the end makes the renaming of a single
 * column.
 */
#include "binding/model/analysis_modification.h"

#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"

CModificationAnalyse::CModificationAnalyse(eGENRE eGenre, const CXYString& sAncien, const CXYString& sNouveau,
                                           const stDescriptionRubrique& stAncienne,
                                           const stDescriptionRubrique& stNouvelle)
    : CSynModification(nullptr, {}, ACTIONSYN_AUCUNE),
      m_eGenre(eGenre),
      m_sAncien(sAncien),
      m_sNouveau(sNouveau),
      m_stAncienne(stAncienne),
      m_stNouvelle(stNouvelle)
{
}

CModificationAnalyse::CModificationAnalyse(const CXYString& sRubrique, CDescriptionPartagee clAvant)
    : CSynModification(nullptr, {}, ACTIONSYN_AUCUNE),
      m_eGenre(INFOSPARTAGEES),
      m_sAncien(sRubrique),
      m_sNouveau(sRubrique),
      m_clPartageeAvant(std::move(clAvant))
{
}

bool CModificationAnalyse::bConcerne(const CXYString& sLiaison) const
{
    // Indices go first, so that an indexed binding still matches the plain name. A text that
    // starts with a colon is refused whatever follows the colon, even the changed name itself.
    const std::u16string s = SupprimeIndices(sLiaison.sGetChaine());
    return !bCommenceParDeuxPoints(s) && bDesigneNom(s, m_sAncien.sGetChaine());
}

CTReference<CModificationAnalyse> pCreeRenommageColonne(const CXYString& sSource, const CXYString& sAncien,
                                                        const CXYString& sNouveau)
{
    // With the source REQ, the columns A and B become REQ.A and REQ.B, the "file.item" form that
    // the constructor expects.
    const auto sChemin = [&](const CXYString& s) {
        return sChaineFormatee(u"%s.%s", sSource.sGetChaine(), s.sGetChaine());
    };
    return clCreeCompte<CModificationAnalyse>(CModificationAnalyse::RENOMMAGE, sChemin(sAncien), sChemin(sNouveau));
}
