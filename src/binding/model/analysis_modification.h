#pragma once

#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "binding/model/item_defaults.h"
#include "binding/model/shared_information.h"

// A change of the analysis, with the records of the controls that it concerns.
class CModificationAnalyse : public CSynModification
{
public:
    enum eGENRE : int
    {
        SUPPRESSION = 1,
        RENOMMAGE = 2,
        MODIFICATION = 3,   // of the type or the size
        INFOSPARTAGEES = 5, // what the controls of an item have in common
    };
    // A file, a query or "file.item"; the new name of a renamed one; an item that is modified, as it was and as it is.
    CModificationAnalyse(eGENRE eGenre, const CXYString& sAncien, const CXYString& sNouveau,
                         const stDescriptionRubrique& stAncienne = {}, const stDescriptionRubrique& stNouvelle = {});
    // An item whose controls have something else in common than before.
    CModificationAnalyse(const CXYString& sRubrique, CDescriptionPartagee clAvant);

    eGENRE eGetGenre() const { return m_eGenre; }
    const CXYString& sGetAncien() const { return m_sAncien; }
    const CXYString& sGetNouveau() const { return m_sNouveau; }
    const stDescriptionRubrique& stGetAncienne() const { return m_stAncienne; }
    const stDescriptionRubrique& stGetNouvelle() const { return m_stNouvelle; }
    const CDescriptionPartagee& clGetPartageeAvant() const { return m_clPartageeAvant; }
    bool bConcerne(const CXYString& sLiaison) const; // the changed name, or something below it

    int nGetCategorie() const override { return m_eGenre; }
    CXYString sGetNomPorteur() const override { return m_sAncien; }

private:
    const eGENRE m_eGenre;
    const CXYString m_sAncien, m_sNouveau;
    const stDescriptionRubrique m_stAncienne, m_stNouvelle;
    const CDescriptionPartagee m_clPartageeAvant;
};

// An item of a query's answer, or of a view.
CTReference<CModificationAnalyse> pCreeRenommageColonne(const CXYString& sSource, const CXYString& sAncien,
                                                        const CXYString& sNouveau);
