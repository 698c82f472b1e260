#pragma once
// The objects of runtime_objects.h over the controls of dialogs. A ribbon keeps its panes in a list of its own, so that
// they can move into another one; each keeps its window alive, which needn't be on the screen.

#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/interface/runtime_objects.h"

#include <memory>

class CVoletRuban; // where it came from, and where it is

class CObjetDialogue : public CImplInterfaceAddRefRelease<IObjetLangage>
{
public:
    explicit CObjetDialogue(std::shared_ptr<CFenetreDialogue> pclFenetre, CChampDialogue* pclChamp = nullptr)
        : m_pclFenetre(std::move(pclFenetre)), m_pclChamp(pclChamp)
    {
    }
    explicit CObjetDialogue(std::shared_ptr<CVoletRuban> pclVolet);

    CFenetreDialogue* pclGetFenetreDialogue() const { return m_pclFenetre.get(); }
    CChampDialogue* pclGetChamp() const { return m_pclChamp; } // null for a window or a pane
    int nGetNumeroVolet() const;                               // as the description counts them, from 1
    std::u16string sGetTitre() const;
    void Remplit(std::shared_ptr<CFenetreDialogue> pclFenetre) { m_pclFenetre = std::move(pclFenetre); }

    int nGetType() const override;
    std::uintptr_t nGetIdentifiant() const override;
    CXYString sGetNom() const override;
    CRef clGetParent() const override;
    CRef clGetFenetre() const override;
    int nGetNbEnfants() const override { return static_cast<int>(tabGetEnfants().size()); }
    CRef clGetEnfant(int nIndice) const override { return clDe(tabGetEnfants(), nIndice); }
    int nGetNbVolets() const override;
    CRef clGetVolet(int nIndice) const override;
    void RetireVolet(int nIndice) override;
    void InsereVolet(int nIndice, IObjetLangage& clVolet) override;
    int nGetNbGroupes() const override { return static_cast<int>(tabGetGroupes().size()); }
    CRef clGetGroupe(int nIndice) const override { return clDe(tabGetGroupes(), nIndice); }
    int nGetEtat() const override;
    int nGetEtatImage() const override;
    void FixeEtatImage(int nEtat) override;
    CXYString sGetOption() const override;
    void PrendValeur(int nValeur) override;
    void PrendObjet(void* pObjet) override;
    stSTYLEBOUTON stGetStyle() const override;
    void FixeStyle(const stSTYLEBOUTON& st) override;
    void Redispose() override;
    HWND hGetAscenseur(int nSens) const override;
    void NotePosition(int nSens, int nPosition) override;
    HWND hGetProprietaire() const override;

private:
    std::vector<CChampDialogue*> tabGetEnfants() const;
    std::vector<CChampDialogue*> tabGetGroupes() const;
    CRef clDe(const std::vector<CChampDialogue*>& tab, int nIndice) const;

    std::shared_ptr<CFenetreDialogue> m_pclFenetre;
    CChampDialogue* m_pclChamp = nullptr;
    std::shared_ptr<CVoletRuban> m_pclVolet;
};

IPorteurVivant* pclGetPorteur(CChampDialogue& cl); // valid until the next one is asked for
void* pGetPasserelleLangage();                     // the component "ObjGate"
