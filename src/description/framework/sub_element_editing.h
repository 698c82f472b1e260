#pragma once
// A second base for tabs that edit a list of parts of their element: panes, cells, buttons. Each part has a record of
// its values; the current one stands in the controls. Applying changes the list first, then the parts' properties.

#include "description/framework/buffered_properties.h"
#include "description/framework/described_parts.h"

#include <memory>
#include <span>

class CEBase;
class CFoncUtil;
class CKXDialUICmd;
class IFOngletBase;

struct stPROPSOUSELEMENT
{
    int nCle; // slot of the records
    int nId;
    const char16_t* pszChamp;
};
using tPROPSOUSELEMENTS = std::span<const stPROPSOUSELEMENT>;

class CInfoPourSubElement : public CInfoChampBuff
{
public:
    using CInfoChampBuff::CInfoChampBuff;

    void LitSousElement(tPROPSOUSELEMENTS tabProprietes, const CProprieteModifieur& clModifieur,
                        const CEBase& clElement);
    int nCompteDifferences(tPROPSOUSELEMENTS tabProprietes, const CEBase& clElement) const;
    // A modification for each value that differs, up to the first that fails.
    bool bAppliqueDifferences(tPROPSOUSELEMENTS tabProprietes, CEBase& clElement, IFOngletBase& clOnglet) const;

    bool m_bVerrouille = false; // the part can't be deleted
};

class CFOngletPourSubElement
{
public:
    CFOngletPourSubElement(IFOngletBase& clOnglet, int nMinimum) : m_pclOnglet(&clOnglet), m_nMinimum(nMinimum) {}
    CFOngletPourSubElement(const CFOngletPourSubElement&) = delete;
    CFOngletPourSubElement& operator=(const CFOngletPourSubElement&) = delete;
    virtual ~CFOngletPourSubElement() = default;

    // ---- Filling. Set m_nCourant before the first.
    void Remplit();
    void Recharge(); // after applying

    // ---- What the user does
    void SelectionneInfo(int nIndice);
    void Nouveau(int nArgument = 0);
    void Insere(); // before the current one
    void Copie();
    void Supprime();
    void Remonte() { Deplace(-1); }
    void Descend() { Deplace(1); }
    void SauveCourant();  // the controls go into the current record
    void ValideCourant(); // and the list follows
    void ActualiseInfo(int nIndice);

    // ---- Update procedures of the buttons
    void MajEtatSupprime(CKXDialUICmd& clCommande);
    void MajEtatDescend(CKXDialUICmd& clCommande);
    void MajEtatRemonte(CKXDialUICmd& clCommande);

    // ---- Applying: the tab's nGetNbModifsSpecifiques and bAppliqueModifsSpecifiques
    int nCalculeModifications(); // exact up to 2
    bool bApplique();

    int nGetNbInfos() const { return static_cast<int>(m_tabInfos.size()); }
    CInfoPourSubElement* pGetInfo(int nIndice) const; // null outside
    CInfoPourSubElement* pGetInfoCourante() const { return pGetInfo(m_nCourant); }
    int nIndiceInfo(const CInfoPourSubElement* pclInfo) const; // -1 for a stranger

    // Makes a name free, for parts whose slot 0 holds theirs; an empty one becomes that text of the module, for that
    // type, with a number. Answers 0 when it was free or empty, the position from 1 of a record that had it, else -1.
    int nNomUnique(CXYString& sNom, UINT nIdDefaut, int nType);

protected:
    using CListeInfos = std::vector<std::unique_ptr<CInfoPourSubElement>>;

    // ---- The parts: the children of the described element, unless a tab knows better
    virtual int nGetNbSousElements();
    virtual CEBase* pGetSousElement(int nIndice);
    virtual int nGetTypeSousElement() = 0;
    virtual tPROPSOUSELEMENTS pGetTableProprietes() = 0; // without the first control, none of them is used
    virtual std::unique_ptr<CFoncUtil> pCreeModificationStructure() = 0;
    std::vector<CEBase*> tabGetSousElements();
    // For that: where the parts of the records are, -1 for new ones, and those whose records were deleted.
    std::vector<int> tabGetIndicesSource();
    const std::vector<int>& tabGetIndicesSupprimes() const { return m_clParties.tabGetSupprimees(); }

    // ---- Their records. Null for one that the tab makes.
    virtual std::unique_ptr<CInfoPourSubElement> pCreeInfo(CEBase* pclSousElement);
    virtual void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) = 0;
    virtual bool bCopieInfo(CInfoPourSubElement& /*clNouvelle*/, const CInfoPourSubElement& /*clSource*/)
    {
        return false;
    }
    virtual void OnInfoLue(CEBase& /*clSousElement*/, CInfoPourSubElement& /*clInfo*/) {}
    virtual void AvantSauvegardeInfo(int /*nIndice*/, CInfoPourSubElement& /*clInfo*/) {}
    virtual void AvantAffichageInfo() {}
    virtual void OnInfoAffichee(CInfoPourSubElement& /*clInfo*/) {}
    virtual void AfficheAucun() {}

    // ---- The control that lists them
    virtual void RemplitListe() = 0;
    virtual void SelectionneDansListe(int nIndice) = 0;
    virtual void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) = 0; // -1: at the end
    virtual void OnInfoSupprimee(int nIndice, CInfoPourSubElement& clInfo) = 0;
    virtual void OnInfosEchangees(int /*nIndice*/, int /*nAutre*/) { RemplitListe(); }
    virtual void OnInfoMiseAJour(int /*nIndice*/, CInfoPourSubElement& /*clInfo*/) {} // also without a filled list
    virtual void MajListe() {}
    virtual void OnListeModifiee() {} // the list has a part more

    // ---- Rules
    virtual bool bLectureSeule() { return false; } // the controls aren't read back
    virtual bool bNomAutorise(const CXYString& /*sNom*/) { return true; }
    virtual bool bPeutSupprimer() { return true; }
    virtual bool bPeutDescendre() { return true; }
    virtual bool bPeutRemonter() { return true; }

    void PrepareControles();
    void AfficheInfo(CInfoPourSubElement& clInfo);

    IFOngletBase* const m_pclOnglet;
    int m_nCourant = -1;
    CListeInfos m_tabInfos;
    int m_nMinimum;
    bool m_bStructureModifiee = false; // as the last count found it
    int m_nModifie = 0;                // not 0 while that count's changes wait

private:
    bool bAvecControles();
    std::unique_ptr<CInfoPourSubElement> pLitInfo(CEBase& clSousElement);
    void LitInfos();
    void SuitSousElements();
    void AfficheCourant();
    void AjouteInfo(std::unique_ptr<CInfoPourSubElement> pclInfo, int nPosition);
    void Deplace(int nPas);
    int nPorteurDuNom(const CXYString& sNom);

    CPartiesDecrites m_clParties;
};
