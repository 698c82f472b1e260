#pragma once
// A layer: a named set of elements that hides, shows and locks them together. It stands outside the window's tree and
// doesn't own its members.

#include "elements/base/container_children_list.h"
#include "elements/selection/selection_base.h"

class CEBaseCommun;
class CKXBuffer;
class CTemplateBase;

constexpr DWORD CALQUE_SANSMEMBRES = 0x8; // when writing: the name only

class CElementCalque : public CElementSelection, public CEConteneur
{
public:
    CElementCalque() : CElementSelection(nullptr) {}
    ~CElementCalque() override;

    int nGetGenre() const override { return GENRE_CALQUE; }
    bool bEstConteneur() const override { return true; }
    CXYString sGetNom() const override { return m_sNom; }
    void FixeNom(const CXYString& sNom) { m_sNom = sNom; }
    virtual CTemplateBase* pGetTemplateBase() { return nullptr; } // itself, in templates

    // Members. The first layer that an element joins stays the one that decides its state.
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override { return nGetNbFils(); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override { return nIndiceFils(pclEnfant); }
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override;
    int RetireEnfant(CElementSelection* pclEnfant) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;

    static bool bEstPresent(const CEBase& clMembre); // not out of its window, waiting for an undo

    // A layer has no place of its own.
    RECT GetRect() const override { return {}; }
    void ModifieRect(const RECT&) override {}
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }

    // Members are stored by their path names. Without a root that of the first member serves.
    virtual bool bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const;
    // Paths that name nothing any more are passed over. False, and nothing changed, for a block of another version.
    virtual bool bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion = nullptr);
    virtual int nGetVersionCalque() const { return 0; }
    // What the layer keeps about one element; false when that is nothing.
    virtual bool bEcritElement(CKXBuffer&, const CEBaseCommun&) const { return false; }

private:
    CXYString m_sNom;
};
