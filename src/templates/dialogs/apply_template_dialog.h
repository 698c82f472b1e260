#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "templates/dialogs/template_list_holder.h"
#include "templates/model/template_lists.h"

#include <memory>

class CContremaitre;
class CDocFenetre;

// Chooses a template, and what of it is applied. While it is open on a window, that shows what each choice comes to;
// nothing of it stays. Whoever opened the dialog applies the result, to the window or to the project.
class CFAppliqueGabarit final : public CKXDialogPilot, private IEnumGabaritFICallBack
{
public:
    // Without a document: for all windows of the project.
    CFAppliqueGabarit(CDocFenetre* pclDoc, const CNomEdition& clGabarit, HWND hParent);
    ~CFAppliqueGabarit() override;

    const CNomEdition& clGetGabarit() const { return m_clGabarit; }
    DWORD dwGetOptions() const { return m_dwOptions; }
    const std::vector<CXYString>& tabGetFenetres() const
    {
        return m_tabFenetres;
    } // of the project, those that are meant

    void Valide() override;
    void Annule() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnSelection(const CNomEdition&, const CXYString&) override { MontreApercu(); }
    void OnDoubleClic(const CNomEdition&, const CXYString&) override { m_bFinDemandee = true, Valide(); }
    void OnAjouteLigne(const CNomEdition& clGabarit, const char16_t* pszZone, int nLigne) override;

    bool bMobile() const;
    bool bSelectionneEdition(IEnumGabaritFI& clListe) const;
    void MontreExemple(IEnumGabaritFI& clListe) const;
    void PrepareListe();
    void OnApplique();
    void OnModifOption();
    void Recupere();
    void MontreApercu();
    void RetireApercu();

    CDocFenetre* const m_pclDoc;
    CNomEdition m_clGabarit;
    DWORD m_dwOptions = 0;
    std::vector<CXYString> m_tabFenetres;
    std::vector<CXYString> m_tabPermis; // by the platforms of the window; empty: all
    CControleListeGabarits m_clListe;
    std::unique_ptr<CContremaitre> m_pclApercu; // holds what is shown; null while nothing is
    bool m_bPret = false;
};

// Control templates first, then window templates, windows and internal windows: the order in which they are changed.
std::vector<CXYString> tabGetFenetresProjet();
