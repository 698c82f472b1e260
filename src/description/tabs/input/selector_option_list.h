#pragma once
// The options of a check box or radio button in its description: a row for each, in which its texts, image, returned
// value and height are typed. The tab owns the options, and saves the rows before it looks at them.

#include "description/framework/sub_element_editing.h"
#include "dialogs/fields/typing_language.h"
#include "dialogs/runtime/dialog_control_controllers.h"

class CListeLangue;

class CInfoOptionSelInt final : public CInfoPourSubElement
{
public:
    enum eVALEUR
    {
        LIBELLE,
        SOUSLIBELLE,
        IMAGE,
        BULLE,
        HAUTEUR,
        NUMEROAIDE,
        VALEURRENVOYEE,
        NB_VALEURS
    };
    CInfoOptionSelInt() : CInfoPourSubElement(NB_VALEURS) {}
    void FixeTexteLangue(int nValeur, int nLangue, const CXYString& sTexte);
};

// Rows and options count from 1.
class CFIOptionSelInt final : public CKXDialChamp
{
public:
    using COptions = std::vector<std::unique_ptr<CInfoOptionSelInt>>;
    enum eMODEIMAGE
    {
        SANS_IMAGE,
        IMAGE_TYPE,  // the picture of the kind of control
        IMAGE_OPTION // each option has a picture file
    };

    CFIOptionSelInt(bool bSelecteur, IKXDialChamp& clParent);
    void FixeRepertoireImages(const CXYString& s) { m_sRepertoireImages = s; }
    void Initialise(COptions& tabOptions, int nLangue, const CListeLangue& clLangues); // the caller keeps all of them

    // ---- What the rows show
    void SetModeImage(eMODEIMAGE eMode);
    void SetSousOption(bool bAvec);
    void SetValeurRenvoyee(bool bAvec);
    void SetHauteurOption(bool bEditable);
    void FixeFormatTexte(bool bMultiligne, bool bRTF); // captions that there are become such texts
    void RafraichitHauteurs();
    int nChangeLangue(int nLangue); // the one before; the rows must have been saved

    // ---- Rows
    int nLigneCourante() const; // 0 for none
    void SauveOption(int nLigne);
    void AfficheOption(int nLigne); // adds the row when it is the next one; also known as RafraichitOption
    void SelectionneOption(int nLigne);
    void SupprimeLigne(int nLigne);
    void FixeImageLigne(const CXYString& sChemin, int nLigne);

    bool bTraduitSaisieCourante(HWND hParent); // false when no text of an option has the translation button

protected:
    tACTIONS pGetTableActions() override;

private:
    CInfoOptionSelInt* pGetOption(int nLigne) const;
    void Dispose();
    void RemplitListe();
    void RecalculeHauteur(int nLigne, int nLignesLibelle, int nLignesSousLibelle);
    void MajImageLigne(int nLigne);
    void ConvertitOption(CInfoOptionSelInt& clOption, bool bMultiligne, bool bRTF) const;
    CXYString ConstruitBulle(const CInfoOptionSelInt& clOption, int nValeur) const;
    int nValeurDuChamp(const CXYString& sChamp) const; // the multilingual text that it edits; -1 for none

    void OnModifie() { RecalculeHauteur(nLigneCourante(), 0, 0); }
    void OnModifieImage() { MajImageLigne(nLigneCourante()); }
    void OnEntreeLibelle() { RecalculeHauteur(nLigneCourante(), 1, 0); }
    void OnEntreeSousLibelle() { RecalculeHauteur(nLigneCourante(), 0, 1); }
    void OnMultiLangue();
    void OnEntrerSaisie();
    void OnSortieSaisie();
    void OnParcourtImage();
    void OnSaisieCascade();
    template <int nValeur>
    void TraduitInstantane();

    const bool m_bSelecteur; // radio buttons
    eMODEIMAGE m_eModeImage = IMAGE_OPTION;
    bool m_bMultiligne = false, m_bRTF = false;
    bool m_bSousLibelle = true, m_bValeurRenvoyee = true, m_bHauteurEditable = true;
    CLangueSaisieChamp m_clLangueSaisie;
    COptions* m_ptabOptions = nullptr;
    const CListeLangue* m_pclLangues = nullptr;
    CXYString m_sRepertoireImages;
    int m_nLangue = 0;
};
