#pragma once
// Where an element came from outside its project: the ready-made business control that it was made of.

#include "base/text/shared_text.h"

#include <cstdint>
#include <memory>

class CInfoLienExterneData_ChampMetier;
class CKXBuffer;

class CInfoLienExterneData
{
public:
    virtual ~CInfoLienExterneData() = default;

    virtual int nGetType() const = 0;
    virtual CXYString sGetTexte() const = 0;       // everything, in one line
    virtual CXYString sGetDescription() const = 0; // for the user
    virtual CInfoLienExterneData_ChampMetier* pGetChampMetier() { return nullptr; }
    virtual void bEcrit(CKXBuffer& clBuffer) const = 0;
    virtual void bLit(CKXBuffer& clBuffer) = 0;
};

class CInfoLienExterneData_ChampMetier : public CInfoLienExterneData
{
public:
    static constexpr int TYPE = 1;

    int nGetType() const override { return TYPE; }
    CXYString sGetTexte() const override;
    CXYString sGetDescription() const override;
    CInfoLienExterneData_ChampMetier* pGetChampMetier() override { return this; }
    void bEcrit(CKXBuffer& clBuffer) const override;
    void bLit(CKXBuffer& clBuffer) override;
    void Vide() { *this = {}; }
    void Copie(const CInfoLienExterneData_ChampMetier& clAutre) { *this = clAutre; }

    CXYString m_sIdentifiant;
    int m_nVersion = 0;
    int m_nCatalogue = -1;             // 0 the directory "Metier", 1 "Business"
    std::uint64_t m_qwIdentifiant = 0; // the element's own when it was made
    std::int64_t m_nDateCreation = 0;  // seconds since 1970
};

// Every element has one, empty for most.
class CInfoLienExterne
{
public:
    int nGetTypeLien() const { return m_pclLien ? m_pclLien->nGetType() : 0; }
    CInfoLienExterneData* pGetLien() const { return m_pclLien.get(); }
    void Vide() { m_pclLien.reset(); }
    static std::unique_ptr<CInfoLienExterneData> pCreeLien(int nType);
    CInfoLienExterneData_ChampMetier& pCreeChampMetier(); // a new one in place of what there was
    CXYString sGetDescriptionLien() const { return m_pclLien ? m_pclLien->sGetDescription() : CXYString(); }

    // A kind of link that isn't known leaves the element without one.
    void bEcrit(CKXBuffer& clBuffer) const;
    void bLit(CKXBuffer& clBuffer);

private:
    std::unique_ptr<CInfoLienExterneData> m_pclLien;
};
