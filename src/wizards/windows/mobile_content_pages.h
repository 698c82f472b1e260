#pragma once
// The pages on which the wizards of mobile windows have the user choose a list that fills the window: what it is for,
// what its rows show, and where they come from.

#include "wizards/content/looper_row_content.h"
#include "wizards/pages/zone_kind_page.h"
#include "wizards/pages/zone_source_page.h"

class CDocFenetre;

struct stPAGESCONTENU
{
    int nGenre, nDescription, nSource, nRubriques;
};

class CPagesContenuMobile
{
public:
    CPagesContenuMobile(const stPAGESCONTENU& st, CObjetFenetre& clObjet, CDocFenetre* pclDoc, IFOngletBase& clOnglet,
                        IKXDialChamp& clParent);

    void Initialise(); // once the window is there, before its first page
    // The page after one of these; the given one after the last. 0 for a page that isn't among them.
    int nPageSuivante(int nPage, int nFin);
    bool bPrepare(int nPage); // before the page is shown; false for another one
    void OnRemplissage() { m_clSource.nOnChangeRemplissage(); }
    void LitChoix(); // with the window still open

    // The list, with its rows bound. Under bars, a list of lines gets a control around it that scrolls. Null when
    // nothing was made. What was added to the window itself is appended.
    CEBase* pCreeContenu(const RECT& rc, bool bSousBarres, std::vector<CEBase*>* ptabCrees = nullptr);

    // All three choices. Reading shows them only when asked to.
    void Sauve(CKXBuffer& clBuffer);
    void Restaure(CKXBuffer& clBuffer, bool bMontre);

private:
    const STModeleZoneContenu& stGetModele() const;

    const stPAGESCONTENU m_stPages;
    CObjetFenetre& m_clObjet;
    CDocFenetre* m_pclDoc;
    CFIConfigZRZoneMultiligneIOS m_clConfiguration;
    CFDCZoneContenuChoixZone m_clChoix;
    CGestionElementLiaison m_clGestion;
    CFIZoneContenuComboFichier m_clSource;
};
