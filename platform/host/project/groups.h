#pragma once

#include "platform/host/interface/project/group_service.h"

#include "base/buffers/growable_buffer.h"

#include <memory>
#include <vector>

class CKXBuffer;

class CGroupeHote : public IKXGroup
{
public:
    int nGetNbEntrees() const override { return static_cast<int>(m_tabEntrees.size()); }
    void Vide() override { m_tabEntrees.clear(); }
    int nAjouteEntree(int nGenre, const CXYString& sNom, HGLOBAL hSuivi) override;
    int nGetGenreEntree(int nEntree) const override { return stEntree(nEntree).nGenre; }
    CXYString sGetNomEntree(int nEntree) const override { return stEntree(nEntree).sNom; }
    WORD wGetTypeEntree(int nEntree) const override { return stEntree(nEntree).wType; }
    void FixeTypeEntree(int nEntree, WORD wType) override { m_tabEntrees.at(nEntree).wType = wType; }
    int nGetParentEntree(int nEntree) const override { return stEntree(nEntree).nParent; }
    void FixeParentEntree(int nEntree, int nParent) override { m_tabEntrees.at(nEntree).nParent = nParent; }
    void FixeDonnee(int nEntree, int nNumero, const void* pDonnees, DWORD nTaille) override;
    bool bLitDonnee(int nEntree, int nNumero, CSimpleBuffer& clDonnees) const override;

    void Ecrit(CKXBuffer& clBuffer) const;
    HGLOBAL hEcrit(HGLOBAL hBloc) const; // into the block given, if it is large enough, or into a new one without
    // False, and the group of no use, for what is no group. A block that can be kept isn't copied.
    bool bLit(CKXBuffer& clBuffer, std::shared_ptr<const BYTE> pBloc = nullptr);

private:
    struct stDONNEE
    {
        int nNumero;
        DWORD nTaille;
        std::shared_ptr<const BYTE> pOctets; // alone, or within the block that was read
    };
    struct stENTREE
    {
        int nGenre = 0;
        int nParent = -1;
        WORD wType = 0;
        CXYString sNom;
        std::vector<stDONNEE> tabDonnees; // by number
    };
    const stENTREE& stEntree(int nEntree) const { return m_tabEntrees.at(nEntree); }
    template <class F>
    void EcritAvec(CKXBuffer& clBuffer, F&& fEcritDonnee) const;
    void LitEntree(CKXBuffer& clBuffer, DWORD nNbEntrees, const std::shared_ptr<const BYTE>& pBloc);

    std::vector<stENTREE> m_tabEntrees;
};

class CServiceGroupes : public IServiceGroupesHote
{
public:
    int nGetVersion() override { return 2; }
    std::unique_ptr<IKXGroup> pCreeGroupe() override { return std::make_unique<CGroupeHote>(); }
    HGLOBAL hEcritGroupe(const IKXGroup& clGroupe, HGLOBAL hBloc) override;
    std::unique_ptr<IKXGroup> pLitGroupe(HGLOBAL hBloc) override;
};
