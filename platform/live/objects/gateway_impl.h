#pragma once

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/interface/gateway.h"

#include <mutex>
#include <unordered_map>

class CObjetVivant;

class CPasserelle : public IPasserelle, public ITextesDessines
{
public:
    static CPasserelle& clGet();
    static CObjetVivant* pCree(int nType); // with one reference; the type exists

    // Every live object, under its runtime handle. A handle is never given twice. Previews make theirs on other
    // threads.
    std::uintptr_t nEnregistre(CObjetVivant* pclObjet);
    void Oublie(std::uintptr_t nPoignee);
    std::size_t nGetNbObjets() const;

    IObjetVivant* pDonneObjet(int nGenre) override;
    IFenetreVivante* pDonneFenetre() override;
    void ReprendObjet(IObjetVivant* pclObjet) override;
    IObjetVivant* pGetObjet(std::uintptr_t nPoignee) override;
    bool bLitPropriete(std::uintptr_t nPoignee, int nId, CAny& clValeur) override;
    bool bEcritPropriete(std::uintptr_t nPoignee, int nId, const CAny& clValeur) override;
    bool bProprieteExiste(int nType, int nId, bool bMobile) const override;
    bool bEvenementExiste(int nType, int nEvenement) const override;
    void MetAEchelle(IObjetVivant& clObjet, int nDe, int nVers) const override;
    CXYString sGetVersion() const override;
    bool bAccepteModule(const char16_t* pszModule, const char16_t* pszVersion) const override;
    void GetVersionModule(const char16_t* pszModule, stVERSIONVIVANTE& stVersion) const override;
    void DeclareHote(void* pclHote) override { m_pclHote = pclHote; }
    void* pGetHote() const override { return m_pclHote; }
    CXYString sGetExtensions(bool bMedias) const override;
    void GetSeparateurs(char16_t& cDecimal, char16_t& cMilliers) const override;
    void DessineDeuxFois(const std::function<void()>& fPremiere, const std::function<void()>& fSeconde) const override
    {
        DessineMemesTextes(fPremiere, fSeconde);
    }
    void VisiteTextes(IObjetVivant& clObjet, IVisiteurTexteDessine& clVisiteur) const override;
    CXYString sGetTexteBrut(const CXYString& sRTF) const override;
    SIZE GetTailleRTF(const LOGFONTW& stPolice, const CXYString& sRTF, int nLargeur) const override;

private:
    mutable std::mutex m_clVerrou; // for the next two
    std::unordered_map<std::uintptr_t, CObjetVivant*> m_tabObjets;
    std::uintptr_t m_nDernierePoignee = 0;
    void* m_pclHote = nullptr;
};
