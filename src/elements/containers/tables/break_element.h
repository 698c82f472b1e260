#pragma once
// The header or the footer of a break: a band across its table or looper that holds controls.

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"
#include "elements/containers/tables/break_manager.h"
#include "platform/live/interface/appearance.h"

class CERuptureZone final : public CTElementConteneur<CTAvecBlocReserve<CEPartieVivante>>
{
public:
    static constexpr int TYPE = 65;

    // With bEnfants, the controls that the live part holds get their elements.
    CERuptureZone(CEBase* pclProprietaire, IObjetVivant* pclPartie, bool bEnfants = true);
    int nGetTypeElement() const override { return TYPE; }
    using CTElementConteneur::pCastCERuptureZone;
    CERuptureZone* pCastCERuptureZone() override { return this; }

    bool bEstHaut() const;
    int nGetIndiceRupture() const; // -1 while its owner doesn't hold it
    // Stands for another live part, which gets the controls that the element has.
    void RattachePartieRupture(IObjetVivant& clPartie);
    bool bAccepteEnfantType(int nType) const override;

    // ---- Values and looks
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    void ReappliqueProprietes() override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    IApparence* pGetObjetChamp() const override { return m_clApparence.pclGet(); }
    bool bAppliqueDonneesChamp(const CSimpleBuffer* pclDonnees, bool bGardeLibelle, CSimpleBuffer* pclAvant) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

    // ---- Geometry. Only its height is its own; across a table whose rows stand side by side, that is its width.
    bool bEnLargeur() const;
    int nGetProprieteEtendue() const;
    void ModifieRect(const RECT& rc) override;
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bContenu) override;

    // ---- Its controls live in the window of the owner
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;

    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

private:
    CGestionERuptureZone* pGetZone() const;
    void RedisposeZone(); // the row and the other breaks move with it

    CTReference<IApparence> m_clApparence;
};

struct stELEMENTSRUPTURE
{
    std::unique_ptr<CERuptureZone> pclHaut, pclBas;
};

// The elements of a break, which know their owner while it doesn't hold them yet. With both names the break is added to
// the live control first; without, it is the one that is there.
stELEMENTSRUPTURE pCreeRupturesZone(CEBase& clProprietaire, const CXYString& sNomHaut, const CXYString& sNomBas,
                                    IGestionRuptureExec& clGestion, int nIndice, bool bEnfants = true);

// The owner's live control was read: breaks that are there take its parts, or keep their own when it has none for them,
// and its other breaks get their elements.
void ReprendRuptures(CGestionERuptureZone& clZone);

// Around a change of the owner's looks: breaks whose picture isn't the one that the owner has for them take the new
// one. Options are those of CEChamp::nLitDonneesChamp.
constexpr DWORD LECTURE_SANSRUPTURES = 0x200;
std::vector<CERuptureZone*> ListeRupturesStyleSpecifique(CGestionERuptureZone& clZone, DWORD dwOptions);
void ReappliqueStyleRuptures(const CEBase& clProprietaire, std::span<CERuptureZone* const> tabRuptures,
                             const CXYString& sRepertoire);
