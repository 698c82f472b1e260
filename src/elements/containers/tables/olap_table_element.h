#pragma once

#include "elements/base/framed_zones_control.h"
#include "elements/containers/tables/olap_dimension_element.h"
#include "elements/containers/tables/olap_measure_element.h"

// A pivot table. Its children are its measures, then its dimensions, axis after axis; each stands for the live object
// at the same place of the live control. Its source is the file that it browses.
class CEChampTableOLAP final : public CTElementConteneur<CEChampACadres>
{
public:
    static constexpr int TYPE = 102;

    explicit CEChampTableOLAP(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bTypeCompatible(int nType) const override; // takes the looks of a table, too
    using CTElementConteneur::pCastCEConteneur;
    CEConteneur* pCastCEConteneur() override { return nullptr; } // the table holds no controls

    // ---- Children. Each kind stays among its like; anything else is left outside.
    bool bAccepteEnfantType(int) const override { return false; }
    bool bAccepteColleDataObjet(std::span<const UINT> tabFormats) const override; // data that it is to compute
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS&) const override { return nullptr; }
    std::pair<int, int> GetIntervalleEnfant(const CElementSelection& clEnfant) const; // first and last of its kind
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;

    // ---- Measures and dimensions, each counted from 0. An index outside them means the end, or null.
    int nGetNbMesures() const { return m_nMesures; }
    int nGetNbDimensions() const { return nGetNbFils() - m_nMesures; }
    CEMesureOLAP* pGetMesure(int nIndice) const;
    CEDimensionOLAP* pGetDimension(int nIndice) const;
    CEMesureOLAP* pCreeMesure(int nIndice);
    CEDimensionOLAP* pCreeDimension(int nIndice, const stENTREEAXE& stEntree, const CXYString& sNom);
    void EchangeMesures(int i, int j);
    void EchangeDimensions(int i, int j);

    // ---- The cube
    CHierarchiesOlap tabGetHierarchies() const;
    void FixeHierarchies(const CHierarchiesOlap& tabHierarchies);
    void CreeExemple(); // in place of all that it has; for a table that is in no document yet
    std::vector<CXYString> pGetNomsSources() const;

    // ---- Values
    bool bCoteACote() const; // else the measures stand one below the other
    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    void RemplitContenuExemple(const CAny&) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

    // ---- Frames: one for each measure sizes it along the others, and the last one sizes them all across.
    RECT GetRectMesure(const CEMesureOLAP& clMesure) const; // empty for one of another table
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;

private:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    void OnFilsRetire(CEBase* pclFils, int nIndice) override;
    template <class T>
    T* pCreePartie(IObjetVivant* pclVivant, int nIndice);
    template <class T>
    void ReprendParties(eListeVivante eListe, int nPremier, int nNb);

    int nGetNbCadres() const override { return m_nMesures ? m_nMesures + 1 : 0; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;

    int m_nMesures = 0;
};

inline CEChampTableOLAP* pCastCEChampTableOLAP(CEBase* pclElement)
{
    return dynamic_cast<CEChampTableOLAP*>(pclElement);
}
