#pragma once
// A font in a dialog: its name, size, look and angle, each in a control of its own that a dialog may leave out.

#include "dialogs/fields/font_combo.h"

// What a box shows when a selection disagrees, beside 0 and 1.
constexpr int CASE_INDETERMINEE = 2;
int nLitCaseTroisEtats(const char16_t* pszCase);
void EcritCaseTroisEtats(const char16_t* pszCase, int nEtat);

// An empty name, a size or weight of 0 and an undetermined look stand for what several fonts don't agree on, and in a
// font that is chosen for them for what each keeps.
void AccordePolice(LOGFONTW& stCommune, const LOGFONTW& st);
void CompletePolice(LOGFONTW& stChoisie, const LOGFONTW& stPropre);

class CChampPolice
{
public:
    // Names of controls, null for those that the dialog hasn't. They must outlive the object.
    struct stNOMS
    {
        const char16_t* pszCombo = nullptr; // the internal window of the font's name
        const char16_t* pszTaille = nullptr;
        const char16_t* pszSouligne = nullptr;
        const char16_t* pszBarre = nullptr;
        const char16_t* pszItalique = nullptr;
        const char16_t* pszGras = nullptr;
    };
    explicit CChampPolice(const stNOMS& stNoms) : m_clCombo(stNoms.pszCombo), m_stNoms(stNoms) {}
    CChampPolice(const CChampPolice&) = delete;
    CChampPolice& operator=(const CChampPolice&) = delete;
    virtual ~CChampPolice() = default;

    CComboPolice& clGetCombo() { return m_clCombo; }
    const CComboPolice& clGetCombo() const { return m_clCombo; }
    void FixePlateformes(DWORD dwCibles) { m_clCombo.FixePlateformes(dwCibles); }
    virtual bool bTraiteAction(const char16_t* pszAction) { return m_clCombo.bExecuteTouche(pszAction); }

    // Fills the fonts, and the angles when there is a control for them.
    void RemplitComboAngles(bool bPlateformes, const char16_t* pszAngle);

    void AfficheLogFont(const LOGFONTW& stPolice);
    void pConstruitLogFont(LOGFONTW& stPolice);

    // For a selection of several fonts: -1 for no common one, states of the boxes, and the size as a text.
    struct stETAT
    {
        int nIndice = -1;
        int nGras = 0, nItalique = 0, nSouligne = 0, nBarre = 0;
        const char16_t* pszTaille = u"";
        int nLigneAngle = 0; // 0: the angle stays
        int nAttribut = 0;   // for classes that show more of a font
        bool bLectureSeule = false;
    };
    enum class eAFFICHAGE
    {
        ACTIF,
        GRISE,
        MASQUE
    };
    void FixeEtat(eAFFICHAGE eAffichage, const stETAT& stEtat);
    stETAT stLitEtat(CXYString& sTaille); // what the controls show; the size stands in the text given
    void AfficheLogFontProche(const LOGFONTW& stPolice);

    virtual void Vide();
    // Sizes, and which looks the font has. Null keeps the size that is shown.
    void RemplitListeTailles(const char16_t* pszTaille, bool bInitial);

protected:
    // For classes whose dialogs show a font otherwise.
    virtual int nLitGras(const char16_t* pszCase) { return nLitCaseTroisEtats(pszCase); }
    virtual int nLitItalique(const char16_t* pszCase) { return nLitCaseTroisEtats(pszCase); }
    virtual int nLitSouligne(const char16_t* pszCase) { return nLitCaseTroisEtats(pszCase); }
    virtual int nLitBarre(const char16_t* pszCase) { return nLitCaseTroisEtats(pszCase); }
    virtual void AfficheGras(const char16_t* pszCase, LONG nGraisse);
    virtual void AfficheItalique(const char16_t* pszCase, int nEtat) { EcritCaseTroisEtats(pszCase, nEtat); }
    virtual void AfficheSouligne(const char16_t* pszCase, int nEtat) { EcritCaseTroisEtats(pszCase, nEtat); }
    virtual void AfficheBarre(const char16_t* pszCase, int nEtat) { EcritCaseTroisEtats(pszCase, nEtat); }
    virtual void SurAnglesRemplis() {}
    virtual int nLitAttribut() { return 0; }
    virtual void AjouteTaillesFixes(const char16_t* /*pszListe*/) {}
    virtual int nNbTaillesFixes() const { return 0; } // rows of the size list that are no sizes
    virtual int nGetIndicePolice() const { return m_clCombo.nIndiceCourant(); }
    virtual CXYString sLitTaille(const char16_t* pszListe);
    virtual void FixeValeurs(const stETAT& stEtat); // the font and the boxes
    virtual void RemplitTailles(const char16_t* psz, bool bLectureSeule) { RemplitListeTailles(psz, !bLectureSeule); }

private:
    static int nAjouteTailleRaster(const LOGFONTW* pstPolice, const TEXTMETRICW* pstMesures, DWORD dwType,
                                   LPARAM pThis);
    void AfficheCases(const stETAT& stEtat);
    void AfficheDisponibles(DWORD dwStyles, bool bWindows, bool bInitial);
    int nPointsParPouce() const { return 96; }

    CComboPolice m_clCombo;
    const stNOMS m_stNoms;
    const char16_t* m_pszAngle = nullptr;
};

// In points, of a font for a screen of that resolution.
int nTaillePoints(const LOGFONTW& stPolice, int nPointsParPouce);
