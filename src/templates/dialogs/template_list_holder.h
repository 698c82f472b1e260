#pragma once

#include "templates/model/template_lists.h"

// Ties a control of a dialog to the list of templates: a control for windows shows it, a combo has it below.
class CControleListeGabarits
{
public:
    explicit CControleListeGabarits(const CXYString& sChamp = u"FITheme") : m_sChamp(sChamp) {}

    IEnumGabaritFI* pGetEnumFI(); // made when first asked for; null only without the dialogs
    void OuvreFenetreInterne();
    void Libere() { m_clListe = nullptr; }

    // ---- Of a combo, or a list. The hidden value of a row is the template's text.
    void AttacheCombo(IKXDialChamp& clParent); // the combo opens the list with pictures
    IEnumGabaritFI* pGetListeCombo() { return m_clCombo ? m_clCombo->pGetListe() : nullptr; } // the list with pictures
    void RemplitCombo(const CListeGabarits& tabGabarits) const;
    void AjouteElement(const CXYString& sTexte) const; // a row that stands for none
    CNomEdition GetGabaritChoisi() const;              // no name without a choice

private:
    const CXYString m_sChamp;
    CTReference<IEnumGabaritFI> m_clListe;
    CTReference<IEnumGabaritCombo> m_clCombo;
};
