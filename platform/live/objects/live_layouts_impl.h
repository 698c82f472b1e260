#pragma once

#include "base/containers/reference_counting.h"
#include "base/containers/sorted_values.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/objects/scaling.h"

#include <map>
#include <vector>

class CAgencementsVivants;
class CFenetreVivante;
class CLecteurVivant;
class CObjetVivant;

class CAgencementVivant : public CImplAddRefRelease<IAgencementVivant>
{
public:
    explicit CAgencementVivant(CAgencementsVivants* pclEnsemble) : m_pclEnsemble(pclEnsemble) {}

    IAgencementsVivants* pGetEnsemble() const override;
    void Applique() override;
    void CopieDe(const IAgencementVivant& clAutre) override;

    void FixeValeur(IObjetVivant* pclObjet, int nId, const CAny& clValeur) override;
    int nGetNbValeurs(const IObjetVivant* pclObjet) const override;
    void GetValeur(const IObjetVivant* pclObjet, int nIndice, int& nId, CAny& clValeur) const override;
    bool bLitValeur(const IObjetVivant* pclObjet, int nId, CAny& clValeur) const override;
    void AdopteStyle(const IObjetVivant& clObjet, const CAny& clStyle, int nDe, int nVers) override;
    void MetAEchelle(int nDe, int nVers) override;

    void FixeAppareil(const stECRANVIVANT& stAppareil) override { m_st.stAppareil = stAppareil; }
    stECRANVIVANT stGetAppareil() const override { return m_st.stAppareil; }
    SIZE GetTaille() const override { return m_st.taille; }
    void FixeTaille(SIZE taille) override;
    int nGetOrientation() const override { return m_st.nOrientation; }
    void FixeOrientation(int nOrientation) override { m_st.nOrientation = nOrientation; }
    std::uint32_t dwGetMasqueCible() const override { return m_st.dwMasque; }
    void FixeMasqueCible(std::uint32_t dwMasque) override { m_st.dwMasque = dwMasque; }
    void Dessine(HDC hdc, SIZE taille) const override;

private:
    friend class CAgencementsVivants;
    using TabValeurs = CValeursTriees<CAny>;
    struct stCONTENU
    {
        stECRANVIVANT stAppareil;
        SIZE taille;
        SIZE tailleBasse;     // of the whole window, where it is smaller than its frame
        int nOrientation = 2; // free
        std::uint32_t dwMasque = 0;
        std::map<std::uint64_t, TabValeurs> tabValeurs; // by the identifier of the object
    };

    const TabValeurs* ptabCherche(const IObjetVivant* pclObjet) const;
    void AppliqueDans(CObjetVivant& clParent, SIZE ecart);
    void AppliqueValeurs(CObjetVivant& clObjet) const;
    void ReprendAncres(const CObjetVivant& clObjet, const TabValeurs& tabValeurs) const;

    CAgencementsVivants* m_pclEnsemble; // null once the window is gone
    stCONTENU m_st;
    CAncresVivantes m_clAncres; // as they were when the window left it
};

class CAgencementsVivants : public IAgencementsVivants
{
public:
    explicit CAgencementsVivants(CFenetreVivante& clFenetre) : m_clFenetre(clFenetre) {}
    ~CAgencementsVivants() override;

    CFenetreVivante& clGetFenetre() const { return m_clFenetre; }
    void SuitAncrage(CObjetVivant& clChamp, SIZE ecart); // the control's container grew by that much
    void SuitAncrageAvecContenu(CObjetVivant& clChamp, SIZE ecart);

    int nGetNb() const override { return static_cast<int>(m_tab.size()); }
    IAgencementVivant* pGet(int nIndice) const override;
    IAgencementVivant* pCree() override;
    void Insere(int nIndice, IAgencementVivant* pclAgencement) override;
    void Retire(int nIndice) override;

    int nGetNbObjets() const override { return static_cast<int>(tabGetObjets().size()); }
    IObjetVivant* pGetObjet(int nIndice) const override;
    bool bDissocie(const IObjetVivant* pclObjet) const override;
    bool bDissociee(const IObjetVivant* pclObjet, int nId) const override;
    void Reassocie(const IObjetVivant* pclObjet, int nId) override;
    CAncresVivantes& clGetAncres() override { return m_clAncres; }
    void MetAEchelle(int nDe, int nVers) override;
    int nChoisit(const stAPPAREILVIVANT& stAppareil) const override;

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CLecteurVivant& clLecteur);
    void Reprend(CAgencementsVivants& clLus);
    // Controls whose place isn't exactly what their anchoring asks for, since they would be too small: other layouts
    // need it. By their identifiers.
    using TabAncres = std::vector<std::pair<std::uint64_t, stANCREVIVANTE>>;
    TabAncres tabGetAncresInexactes() const;
    static void EcritAncres(CKXBuffer& clBuffer, const TabAncres& tab);
    void LitAncres(CLecteurVivant& clLecteur);

private:
    friend class CAgencementVivant;
    std::vector<IObjetVivant*> tabGetObjets() const;
    void QuitteMontre(); // which keeps what rounding and limits took from its controls

    CFenetreVivante& m_clFenetre;
    std::vector<CTReference<CAgencementVivant>> m_tab;
    CTReference<CAgencementVivant> m_clMontre; // the one that was applied last
    CAncresVivantes m_clAncres;
    CArrondisVivants m_tabArrondis;
};
