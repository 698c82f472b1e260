/*
 * Stands in for a database item and answers with a name and label of its own, while every other
 * question goes to the item itself. Both texts start as those of the item and can then be replaced
 * without touching it.
 */
#pragma once

#include "platform/host/interface/project/database.h"

// An item of the project's database under the name of the control that shows it.
class CRubriqueGeneriqueFen : public CImplAddRefRelease<IRubriqueGenerique>
{
public:
    // The item must exist, as it is asked for its name and label at once.
    explicit CRubriqueGeneriqueFen(IRubriqueGenerique& clRubrique)
        : m_pclRubrique(&clRubrique), m_sNom(clRubrique.sGetNom()), m_sLibelle(clRubrique.sGetLibelle())
    {
    }
    // Sets both texts together, so a caller who wants to change one must pass the other again.
    void FixeNom(const CXYString& sNom, const CXYString& sLibelle)
    {
        m_sNom = sNom;
        m_sLibelle = sLibelle;
    }

    CXYString sGetNom() override { return m_sNom; }
    CXYString sGetLibelle() override { return m_sLibelle; }

    // From here on nothing is kept: each call asks the item, so a change in it shows at once.
    ULONGLONG nGetIdentifiant() override { return m_pclRubrique->nGetIdentifiant(); }
    WORD nGetNumero() override { return m_pclRubrique->nGetNumero(); }
    CTStringPL clGetNote() override { return m_pclRubrique->clGetNote(); }
    WORD nGetTypeLangage() override { return m_pclRubrique->nGetTypeLangage(); }
    WORD nGetTailleOctets() override { return m_pclRubrique->nGetTailleOctets(); }
    CXYString sGetFormat() override { return m_pclRubrique->sGetFormat(); }
    int nGetGenreFichier() override { return m_pclRubrique->nGetGenreFichier(); }
    WORD nGetType() override { return m_pclRubrique->nGetType(); }
    stFORMATRUBRIQUE stGetFormat() override { return m_pclRubrique->stGetFormat(); }
    WORD nGetGenreCle() override { return m_pclRubrique->nGetGenreCle(); }
    short nGetDimension() override { return m_pclRubrique->nGetDimension(); }
    bool bCleComposee() override { return m_pclRubrique->bCleComposee(); }
    CXYString sGetDescriptionType() override { return m_pclRubrique->sGetDescriptionType(); }
    CTReference<IFichierGenerique> pGetFichier() override { return m_pclRubrique->pGetFichier(); }
    void GetObsolete(stOBSOLETE& stObsolete) override { m_pclRubrique->GetObsolete(stObsolete); }
    std::vector<WORD> tabGetComposantes() override { return m_pclRubrique->tabGetComposantes(); }

private:
    // Holds a counted reference for as long as this object lives, and can't be pointed at another
    // item.
    const CTReference<IRubriqueGenerique> m_pclRubrique;
    CXYString m_sNom, m_sLibelle;
};
