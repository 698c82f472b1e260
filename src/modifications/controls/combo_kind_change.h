#pragma once
// A combo drops texts, images or a table. Each kind is a control of its own, which takes the place of the former one.

#include "autres/commun_editeur/undo/command_objects.h"

class CDocFenetre;
class CEBase;

// A combo of the other type at the same place, with what both have in common. It has no parent's hold yet.
std::unique_ptr<CEBase> pCreeComboSemblable(CEBase& clSource, int nType, bool bListeImage);

class CFoncTransforme final : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    // The type is that of a combo with a list, which may be one of images, or of one with a table.
    CFoncTransforme(CEBase& clCombo, int nType, bool bListeImage = false);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return sizeof *this; }
    const char16_t* pszGetNomCommande() override { return u"TransformeType"; }

private:
    bool bCreeColonne(CDocFenetre& clDoc, CEBase& clCombo) const;

    CEBase* const m_pclSource;
    const CXYString m_sNom;
    const int m_nType;
    const bool m_bListeImage;
};
