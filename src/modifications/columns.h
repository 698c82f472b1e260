#pragma once
// The columns of a table move, go and come.

#include "base/containers/reference_counting.h"
#include "conversion/services/multi_feature.h"
#include "platform/host/interface/code_objet.h"

class CDocFenetre;
class CEBase;

// One place to the right, or to the left. At the edge it stays, and that is no failure.
class CFoncColonneDeplace final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    CFoncColonneDeplace() = default; // for the automation
    CFoncColonneDeplace(CEBase& clColonne, bool bDroite) : m_pclColonne(&clColonne), m_bDroite(bDroite) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return 40; }
    const char16_t* pszGetNomCommande() override { return u"DeplaceColonne"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;
    bool bRienAFaire(CDocument* pclDoc, CView* pclVue) override;

private:
    void Deplace(CDocument* pclDoc, bool bDroite);

    CEBase* m_pclColonne = nullptr;
    bool m_bDroite = false;
};

class CFoncColonneSupprime final : public CFoncUtil
{
public:
    CFoncColonneSupprime();
    // The only column of a table goes only if that is allowed.
    explicit CFoncColonneSupprime(CEBase& clColonne, bool bDerniere = false);
    ~CFoncColonneSupprime() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieAnnulation() override;

    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return 40; }
    const char16_t* pszGetNomCommande() override { return u"SupprimeColonne"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    CEBase* m_pclColonne = nullptr;
    std::unique_ptr<CEBase> m_pclHors; // the same, while it isn't in the table
    CTReference<ICodeDetache> m_clCode;
    int m_nPosition = -1;
    bool m_bDerniere = false;
};

class CFoncColonneInsere final : public CFoncUtil, public CMultiFoncUtilItem
{
public:
    static constexpr int CONTENU_SAISIE = 2;

    CFoncColonneInsere();
    // The content is a control type; the sub-type is for edits. Without a name the column gets one of its own.
    CFoncColonneInsere(CEBase& clTable, int nPosition, int nTypeContenu = CONTENU_SAISIE, int nSousType = -1,
                       const CXYString& sNom = {});
    ~CFoncColonneInsere() override;

    CEBase* pGetColonne() const { return m_pclColonne; } // null before it is made

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieRefaire() override;

    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return 56; }
    const char16_t* pszGetNomCommande() override { return u"InsereColonne"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

private:
    std::unique_ptr<CEBase> pCreeColonne() const;
    void Nomme(CDocFenetre& clDoc);

    int m_nTypeContenu = CONTENU_SAISIE;
    int m_nSousType = -1;
    CXYString m_sNom;
    CEBase* m_pclTable = nullptr;
    int m_nPosition = -1;
    CEBase* m_pclColonne = nullptr;
    std::unique_ptr<CEBase> m_pclHors; // the same, while it isn't in the table
    CTReference<ICodeDetache> m_clCode;
};
