#pragma once

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"
#include "module/services/text_ids.h"

// Controls of a ribbon's pane over one caption. It is as wide as they need, and lies behind the group before it.
class CERegroupementRuban : public CTAvecBlocReserve<CTElementConteneur<CEPartieVivante>>
{
public:
    static constexpr int TYPE = 88;

    explicit CERegroupementRuban(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    int nGetIdNomCourtType() const override { return TEXTE_REGROUPEMENT; }
    using CTElementConteneur::pCastCERegroupementRuban;
    CERegroupementRuban* pCastCERegroupementRuban() override { return this; }

    static CXYString sLibelleNumerote(int nNumero); // "Regroupement1"
    static CXYString sNomNumerote(int nNumero);     // that caption, as the project names groups

    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;

    // ---- Geometry
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // what the shown plane shows
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;                    // above the caption
    void ModifieRect(const RECT& rc) override;                                        // what lies in it
    void RepositionneFilsApres(CEBase* pclEnfant) override; // the groups behind it make room, or close up

    // ---- Window and looks
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void DetruitFenetre() override;
    DWORD dwGetEtatTracker() const override;
    bool bSuitTracker(CWnd*, POINT, UINT, int, std::unique_ptr<CFoncUtil>&) override { return false; }
    void Dessine(CDC* pclDC, DWORD dwOptions) override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

protected:
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    void OnFilsRetire(CEBase* pclFils, int nIndice) override;

private:
    RECT GetRectLibelle() const;
};
