#pragma once

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"

#include <utility>

class CBarreMenu;
class CView;

// What the caption of an option says, and its shortcut, which stands behind a tab and takes that along.
std::pair<CXYString, CXYString> DecoupeLibelleOption(const CXYString& sLibelle);

// A menu of the window, or one of its options; an option that opens a menu holds the options of that one. Menus are
// shown by the bar that edits them, not by the view: they have no place in the window.
class CEOptionMenu : public CTAvecBlocReserve<CTElementConteneur<CEPartieVivante>>
{
public:
    static constexpr int TYPE = 55;

    // An option when the parent is a menu or an option. A new one is numbered by whoever adds it.
    explicit CEOptionMenu(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEOptionMenu() override;

    using CTElementConteneur::pCastCEOptionMenu;
    CEOptionMenu* pCastCEOptionMenu() override { return this; }
    int nGetTypeElement() const override { return TYPE; }
    int nGetGenreObjet() const override;
    int nGetIdNomCourtType() const override;
    int nGetCodeTypeEtendu() const { return m_bOption ? TYPE | 0x10000 : TYPE; } // tells options from menus
    IApparence* pGetObjetChamp() const override { return m_clApparence.pclGet(); }

    // ---- Options
    bool bEstOption() const { return m_bOption; }
    bool bASousMenu() const;
    CEOptionMenu* pGetOption(int nIndice) const { return static_cast<CEOptionMenu*>(pGetFils(nIndice)); }
    CEOptionMenu* pAjouteSousOption(int nIndice, const CXYString& sLibelle, int nNumero); // past the end it is appended
    std::unique_ptr<CEOptionMenu> pRetireSousOption(int nIndice);                         // null outside
    void InsereSousOption(std::unique_ptr<CEOptionMenu> pclOption, int nIndice);
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override; // the former index
    bool bContient(const CElementSelection& clElement) const
    {
        return &clElement == this || clElement.bEstDescendantDe(this);
    }
    // An option that opens a menu can't be chosen: what it did when it was is taken out of the window's code, and given
    // back when it is a plain one again.
    void TransformeEnSousMenu(int nIndice, CXYString& sCode);
    void TransformeEnOption(int nIndice, const CXYString& sCode);

    CEOptionMenu* pGetOptionMenuParent() const; // null at the top
    CEOptionMenu* pGetOptionRacine();
    bool bEstOptionCouranteMenu() const;    // shown as the chosen one
    CEOptionMenu* pGetOptionCouranteMenu(); // in this menu, at any depth; null without

    // ---- Numbers, by which the program knows the options: each is alone in the window to have its own
    int nGetNumero() const;
    void RenumeroteOptions(int* pnCompteur = nullptr); // with those below; behind the counter, which goes on
    void VerifieNumeroUnique();
    bool bNumeroLibre(int nNumero) const; // or this option's own

    // ---- In the bar that shows the menu
    void FixeBarreMenu(CBarreMenu* pclBarre) { m_pclBarre = pclBarre; } // borrowed; of a whole menu
    CBarreMenu* pGetBarreMenu() const;
    // For the help menu that the editor makes by itself, above that corner of the option. True when a command was
    // chosen, and sent to the view.
    bool bMenuContextuelAide(CView& clVue, POINT ptEcran, bool bActif);

    RECT GetRect() const override { return {}; }
    void ModifieRect(const RECT&) override {}
    DWORD dwGetEtatTracker() const override;

    // ---- Values
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void ReappliqueStyle() override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;

    // ---- Storage
    int nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                        IContexteCode* pclContexte) override;
    int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur) override;
    // The looks, as copies pass them on. False, and nothing read, for those of another type.
    void EcritDonneesChamp(CKXBuffer& clBuffer) const;
    bool bLitDonneesChamp(CKXBuffer& clBuffer);

protected:
    eListeVivante eGetListeEnfants() const override { return eListeVivante::ITEMS; }

private:
    void CreeSousOptions();
    void MajEtatSousMenu();
    void MajBarre(bool bFenetre);

    const bool m_bOption;
    CTReference<IApparence> m_clApparence;
    CBarreMenu* m_pclBarre = nullptr;
};
