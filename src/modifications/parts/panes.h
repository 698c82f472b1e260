#pragma once
// The panes of a control move, go and come. Controls that a tab shows on several of them stay on the same ones.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "modifications/common/change_for_each.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "modifications/parts/sub_elements.h"
#include "platform/host/interface/code/object_code.h"

class CEBase;
class CEChampAvecVolet;

// The panes as they are to be, each by its present index or NOUVEAU; the others go, with their controls. The current
// pane stays so. It fails when fewer are left than the control needs.
class CFoncVoletBase final : public CGroupeFoncUtil, public CFoncPourSubElement
{
public:
    CFoncVoletBase(CEChampAvecVolet& clChamp, const std::vector<int>& tabVoulus);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"VoletOnglet"; }

private:
    CEBase& pCreeSousElement(int nPosition) override;
    void Montre(CDocument& clDoc, int nNumero) const;

    CEChampAvecVolet& m_clChamp;
    const std::vector<int> m_tabIndices;
    CGeometrieSauvee m_clGeometrie;
    int m_nNumeroAvant = 0, m_nNumeroApres = 0; // of the current pane
    CValeursSauvees m_clAvant, m_clApres;       // which panes show the controls
};

// Moves a pane one place towards the end, or towards the beginning. Fails at the edge.
class CFoncVoletBaseDeplace final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CFoncVoletBaseDeplace() = default; // for the automation
    CFoncVoletBaseDeplace(CEBase& clVolet, bool bDroite) : m_pclVolet(&clVolet), m_bDroite(bDroite) {}

    bool bExecute(CDocument* pclDoc, CView*) override { return bDeplace(*pclDoc, m_bDroite); }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bDeplace(*pclDoc, !m_bDroite); }

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again on the current pane of each selected control.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;
    bool bRienAFaire(CDocument* pclDoc, CView* pclVue) override;

private:
    bool bDeplace(CDocument& clDoc, bool bDroite);

    CEBase* m_pclVolet = nullptr;
    bool m_bDroite = false;
};

// A pane that enters its control or leaves it, and is kept meanwhile.
class CFoncPresenceVolet : public CGroupeFoncUtil
{
public:
    CFoncPresenceVolet(CEChampAvecVolet* pclChamp, int nIndice);
    ~CFoncPresenceVolet() override;

    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    void Entre(CDocument& clDoc);
    void Sort(CDocument& clDoc);
    void Montre(CDocument& clDoc) const;

    CEChampAvecVolet* m_pclChamp;
    int m_nIndice;
    std::unique_ptr<CEBase> m_pclHors;
    CGeometrieSauvee m_clGeometrie;

private:
    CTReference<ICodeDetache> m_clCode;
};

// With the controls that no other pane shows. The last one that the control needs stays.
class CFoncVoletBaseSupprime final : public CFoncPresenceVolet
{
public:
    CFoncVoletBaseSupprime() : CFoncPresenceVolet(nullptr, -1) {} // for the automation
    explicit CFoncVoletBaseSupprime(CEBase& clVolet);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    CXYString m_sLibelle;
    CValeursSauvees m_clAvant, m_clApres; // which panes show the controls
};

class CFoncVoletBaseInsere final : public CFoncPresenceVolet, public CMultiFoncUtilItem
{
public:
    CFoncVoletBaseInsere() : CFoncPresenceVolet(nullptr, -1) {} // for the automation
    CFoncVoletBaseInsere(CEChampAvecVolet& clChamp, int nIndice) : CFoncPresenceVolet(&clChamp, nIndice) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;

    // Done again on the current pane of each selected control.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;
};
