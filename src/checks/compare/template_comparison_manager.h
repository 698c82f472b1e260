/*
 * Declares the parts of a compared style sheet and the manager that the host questions about them.
 * The root owns one child per usable style, and each child points back to it without owning it.
 * The host holds bare IDiffObjet pointers, which it gets from the manager and hands back to it;
 * they are good as long as the tree lives. What concerns writing, merging, code, files or
 * languages is answered here with a refusal or nothing at all.
 */
#pragma once
// A style sheet, as the host's comparison sees it: the looks of each of its styles. Sheets are only compared.

#include "platform/host/interface/tools/element_comparison.h"

#include <memory>

class CDiffGabaritItemChamp;
class CEBase;
class CEStyleObjBase;
class CGabaritFile;
struct CGabaritChamp;

// Common base of both kinds of part. The manager casts the IDiffObjet pointers it receives to this
// class, so anything it hands out has to derive from it. The defaults describe a part with no
// children, no parent and nothing to compare; the root keeps the last two, the style keeps the
// first ones.
class CDiffGabaritItemBase : public CKXUnknown, public IDiffObjet
{
public:
    virtual int nGetNbEnfants() const { return 0; }
    virtual CDiffGabaritItemBase* pGetEnfant(int) const { return nullptr; }
    virtual CDiffGabaritItemBase* pGetParent() const { return nullptr; }
    virtual std::uint64_t nGetIdentifiant() const = 0;
    virtual CXYString GetNom() const = 0;
    virtual int nGetType() const = 0;
    virtual int nGetNumeroType() const = 0;
    virtual void GetImage(stIMAGEPARTIE& stImage) const = 0;
    virtual void RemplitProprietes(std::vector<stPROPRIETECOMPAREE>&) const {}
    virtual bool bLitValeur(int /*nId*/, CAny&) const { return false; }
};

// The sheet itself. Its children are all made in the constructor, so later changes to the list of
// styles aren't followed.
class CDiffGabaritItemRacine final : public CDiffGabaritItemBase
{
public:
    explicit CDiffGabaritItemRacine(const CGabaritFile& clFeuille);
    int nGetNbEnfants() const override { return static_cast<int>(m_tabEnfants.size()); }
    CDiffGabaritItemBase* pGetEnfant(int nIndice) const override;
    std::uint64_t nGetIdentifiant() const override;
    CXYString GetNom() const override;
    // nGetIdLibelleType of the manager tests for this value to name the sheet; the two must stay
    // equal.
    int nGetType() const override { return 1; }
    int nGetNumeroType() const override { return 1; }
    void GetImage(stIMAGEPARTIE& stImage) const override;

private:
    // Not owned: CDiffGabarit holds the sheet for as long as it holds this root.
    const CGabaritFile& m_clFeuille;
    // Only styles whose bPrepare succeeded, in the order of the sheet.
    std::vector<CTReference<CDiffGabaritItemChamp>> m_tabEnfants;
};

// A style, compared through a control that has its looks.
class CDiffGabaritItemChamp final : public CDiffGabaritItemBase
{
public:
    // Only notes the two references; the part can't answer for its type number, properties or
    // values until bPrepare has succeeded.
    CDiffGabaritItemChamp(CDiffGabaritItemRacine& clRacine, const CGabaritChamp& clStyle);
    ~CDiffGabaritItemChamp() override;
    bool bPrepare(const CGabaritFile& clFeuille); // false when there can't be such a control
    CDiffGabaritItemBase* pGetParent() const override { return &m_clRacine; }
    std::uint64_t nGetIdentifiant() const override;
    CXYString GetNom() const override;
    int nGetType() const override;
    int nGetNumeroType() const override;
    void GetImage(stIMAGEPARTIE& stImage) const override;
    void RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const override;
    bool bLitValeur(int nId, CAny& clValeur) const override;

private:
    // A plain reference, since the root already holds its children: a counted one would make a
    // cycle that is never freed.
    CDiffGabaritItemRacine& m_clRacine;
    // Lives in the table of the sheet, so that table mustn't move or drop its styles while the
    // part exists.
    const CGabaritChamp& m_clStyle;
    // The control that the values are read from. Empty until bPrepare has given it all the looks.
    std::unique_ptr<CEBase> m_pclExemple;
    // Lists the properties of this type of control and reads them from the sample.
    CTReference<CEStyleObjBase> m_clObjetStyle;
};

// Read-only manager of one sheet. Only the questions about parts, names, images and values do any
// work.
class CDiffGabarit final : public IDiffObjetManager
{
public:
    explicit CDiffGabarit(const CTReference<CGabaritFile>& clFeuille);
    ~CDiffGabarit() override;

    CXYString GetNomObjet() override;
    // Both states, like the two below, are fixed: a sheet is never reported as modifiable, open or
    // out of date.
    bool bEtatObjet1() override { return false; }
    bool bEtatObjet2() override { return false; }
    bool bOuvert() override { return false; }
    bool bPerime() override { return false; }
    IDiffObjet* pGetRacine() override { return m_clRacine.pclGet(); }
    IDiffObjet* pGetEnfant(IDiffObjet* pclPartie, int nIndice) override;
    int nGetNbEnfants(IDiffObjet* pclPartie) override;
    IDiffObjet* pGetParent(IDiffObjet* pclPartie) override;
    IDiffObjet* pChercheParIdentifiant(IDiffObjet* pclPartie, std::uint64_t qwIdentifiant) override;
    IDiffObjet* pChercheParNom(IDiffObjet* pclPartie, const CXYString& sNom) override; // here case counts
    std::uint64_t nGetIdentifiant(IDiffObjet* pclPartie) override;
    void GetNom(IDiffObjet* pclPartie, CXYString& sNom) override;
    // A style has no shorter name, so the short one is the plain one.
    void GetNomCourt(IDiffObjet* pclPartie, CXYString& sNom) override { GetNom(pclPartie, sNom); }
    void GetNomComplet(IDiffObjet* pclPartie, CXYString& sNom) override;
    int nGetType(IDiffObjet* pclPartie) override;
    UINT nGetIdLibelleType(int nType) override;
    bool bAUnNumeroType(IDiffObjet*) override { return false; }
    int nGetNumeroType(IDiffObjet* pclPartie) override;
    // Everything but the root counts as an element; the root is recognised by its address.
    bool bEstElement(IDiffObjet* pclPartie) override { return pclPartie && pclPartie != pGetRacine(); }
    bool bEtatMarque(IDiffObjet*) override { return false; }
    void GetImage(IDiffObjet* pclPartie, stIMAGEPARTIE& stImage) override;
    void RemplitProprietes(IDiffObjet* pclPartie, std::vector<stPROPRIETECOMPAREE>& tabProprietes) override;
    void RemplitProprietesLiees(IDiffObjet*, int, std::vector<int>&) override {}
    UINT nGetIdCategorie(int nId) override;
    bool bGetLibelleTexte(CXYString& sLibelle, int nId) override;
    bool bTypeValeurDansListe(int, int) override { return false; }
    bool bProprieteFusionnable(IDiffObjet*, int) override { return false; }
    bool bProprieteParticuliere(IDiffObjet*, int) override { return false; }
    void RemplitLangues(std::vector<int>&) override {}
    bool bLitValeur(IDiffObjet* pclPartie, int nId, CAny& clValeur) override;
    // A sheet has no layouts: the layout number is ignored and the plain value is given. The same
    // goes for the text below.
    bool bLitValeurAgencement(IDiffObjet* pclPartie, int nId, int, CAny& clValeur) override
    {
        return bLitValeur(pclPartie, nId, clValeur);
    }
    bool bLitTexte(IDiffObjet* pclPartie, int nId, CXYString& sTexte) override;
    bool bLitTexteAgencement(IDiffObjet* pclPartie, int nId, int, CXYString& sTexte) override
    {
        return bLitTexte(pclPartie, nId, sTexte);
    }
    ICodeObjet* pGetObjetAnnexe() override { return nullptr; }
    int nGetEntreeCode(IDiffObjet*) override { return 0; }
    int nGetEntreeCodeEvenement(IDiffObjet*, const CXYString&) override { return 0; }
    bool bGetFichier(int, IDiffObjet*, CXYString&) override { return false; }
    void FusionneAgencements(IDiffObjetManager&) override {}
    void FusionneAgencements3(IDiffObjetManager&, IDiffObjetManager&) override {}
    bool nGetIdMessageFusionImpossible(UINT& nMessage) override;
    // From here on, whatever would change the sheet refuses without filling in the error.
    bool bPeutFusionner(IDiffObjet*, DWORD, CXError&) override { return false; }
    bool bEcritValeur(IDiffObjet*, int, const CAny&, int, CXError&) override { return false; }
    bool bEcritValeurSansErreur(IDiffObjet*, int, const CAny&, int) override { return false; }
    IDiffObjet* pCopieVers(IDiffObjet*, IDiffObjetManager&, IDiffObjet*) override { return nullptr; }
    bool bDetache(IDiffObjet*) override { return false; }
    bool bAjouteEnfant(IDiffObjet*, IDiffObjet*) override { return false; }
    bool bAbandonne(IDiffObjet*) override { return false; }
    void DebutFusion(const CXYString&) override {}
    void FinFusion() override {}
    bool bSauve() override { return false; }

private:
    // Declared before the root, so it is set first and released last: the root and its parts refer
    // to the sheet and to its styles.
    const CTReference<CGabaritFile> m_clFeuille;
    CTReference<CDiffGabaritItemRacine> m_clRacine;
};
