#pragma once
// A change that is done to each selected element that it fits.

#include "autres/commun_editeur/undo/command_objects.h"

// What a copy says about the target that it is given.
enum class eCIBLE
{
    PRISE,
    INADAPTEE, // the next target may fit
    ECHEC,
    AUCUNE // there is no such target, and none after it
};

// What a change adds that can be repeated like this. The copies are changes of their own.
class CMultiFoncUtilItem
{
public:
    virtual CFoncUtil* pGetFoncUtil() = 0;
    // A copy of the change, without a target. Null when it can't be repeated.
    virtual CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) = 0;
    virtual eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bRienAFaire(CDocument* /*pclDoc*/, CView* /*pclVue*/) { return false; } // asked before the change

protected:
    ~CMultiFoncUtilItem() = default;
};

class CMultiFoncUtil : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CMultiFoncUtil(const CXYString& sNom, CMultiFoncUtilItem* pclModele); // takes the model over

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bModifieDocument() override { return m_bModifieDocument; }
    void sGetDescription(CXYString& sTexte) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;

private:
    // An item is a side of its change, which is owned.
    struct stITEM
    {
        explicit stITEM(CMultiFoncUtilItem* pcl) : pclItem(pcl), pclFonc(pcl->pGetFoncUtil()) {}
        CMultiFoncUtilItem* pclItem;
        std::unique_ptr<CFoncUtil> pclFonc;
    };

    const stITEM m_stModele;
    std::vector<stITEM> m_tabItems;
    CXYString m_sNom;
    bool m_bModifieDocument = true;
};

// The copy that a change which can be repeated gives for doing it again: it goes by the change's description.
std::unique_ptr<CFoncUtil> pCreeRepetition(CMultiFoncUtilItem& clItem, CDocument* pclDoc, CView* pclVue);
