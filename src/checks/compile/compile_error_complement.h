#pragma once
// What the compile errors of all editors have in common.

#include "platform/host/interface/tools/compile_errors.h"

#include <atomic>
#include <vector>

class IEdObjet;

// The list keeps an error as long as somebody shows it, and is told when only the list still does.
class CCplErreurBase : public ICplErreur, public IFiltreErreur
{
public:
    CCplErreurBase() = default;
    CCplErreurBase(const CCplErreurBase&) = delete;
    CCplErreurBase& operator=(const CCplErreurBase&) = delete;

    // ---- The element in error, and what contains it
    void FixeElement(IEdObjet* pclObjet); // null forgets both
    ULONGLONG ullGetElement() const { return m_stBloc.ullElement; }
    int nGetTypeObjet() const { return m_stBloc.nTypeObjet; } // the kind of project element; -1 without
    IEdObjet* pGetObjet() override;
    void FixeTextes(const CXYString& sPremier, const CXYString& sSecond)
    {
        m_sNomSource = sPremier;
        m_sSecondTexte = sSecond;
    }

    void FixeCode(DWORD nCode, DWORD dwCategorie)
    {
        m_stBloc.nCode = nCode;
        m_stBloc.dwCategorie = dwCategorie;
    }
    void FixeGenres(int nGenre, int nSousGenre) // of the entry that lists the error
    {
        m_stBloc.nGenre = nGenre;
        m_stBloc.nSousGenre = nSousGenre;
    }
    void AjouteAction(const CTReference<CActionErreur>& clAction) { m_tabActions.push_back(clAction); }
    void VideActions();

    // The stored form of the error. What a shorter one lacks keeps its value; an action that nobody can make is left
    // out.
    void EcritCplErreur(CKXBuffer& clBuffer) const;
    void LitCplErreur(CKXBuffer& clBuffer); // throws at the end of the content

    // ---- ICplErreur
    int AddRef() override { return ++m_nReferences; }
    int Release() override;
    int nGetNature() override { return 8; }
    IFiltreErreur* pGetFiltres() override { return this; }
    DWORD nGetCode() override { return m_stBloc.nCode; }
    int nGetFamilleErreur() override;
    CXYString sGetNomSource() override { return m_sNomSource; }
    CXYString sGetSecondTexte() override { return m_sSecondTexte; }
    ULONGLONG ullGetContexte() override { return m_stBloc.ullContexte; }
    void FixeContexte(ULONGLONG ullElement) override { m_stBloc.ullContexte = ullElement; }
    bool bEstDesactivee() override { return m_bDesactivee; }
    void FixeDesactivee(bool bDesactivee) override { m_bDesactivee = bDesactivee; }
    int nGetNbActions() override { return static_cast<int>(m_tabActions.size()); }
    CXYString sGetLibelleAction(int nIndice) override;
    bool bExecuteAction(int nIndice) override;
    void AjouteFiltre(int nCle, DWORD dwMarques) override;
    bool bRetireFiltre(int nCle, DWORD dwMarques) override;
    bool bAFiltre(int nCle) override;
    CXYString sDecritFiltres() override;
    void FixeSuivi(bool bSuivi) override { m_bSuivi = bSuivi; }

protected:
    virtual CTReference<CActionErreur> pCreeActionParType(int nType, CKXBuffer& clBuffer);

private:
    static constexpr int FILTRE_GLOBAL = -1;

    // As it is stored, byte for byte.
#pragma pack(push, 4)
    struct stBLOC
    {
        DWORD nCode = 0;
        DWORD dwCategorie = 0;
        int nTypeObjet = -1;
        DWORD dwReserve1 = 0;
        ULONGLONG ullContexte = ~0ull;
        int nGenre = -1;
        int nSousGenre = 4;
        ULONGLONG ullProprietaire = 0;
        ULONGLONG ullElement = 0;
        DWORD dwReserve2 = 0;
    };
#pragma pack(pop)
    static_assert(sizeof(stBLOC) == 52);

    struct stFILTRE
    {
        int nCle;
        DWORD dwMarques;
    };

    std::atomic<int> m_nReferences = 0;
    bool m_bSuivi = false;
    bool m_bDesactivee = false;
    stBLOC m_stBloc;
    CXYString m_sNomSource, m_sSecondTexte;
    std::vector<stFILTRE> m_tabFiltres;
    DWORD m_dwFiltresGlobaux = 0;
    std::vector<CTReference<CActionErreur>> m_tabActions;
};
