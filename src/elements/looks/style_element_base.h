#pragma once
// A visual part of a control (its caption, a frame, its scroll bar...) as the style tab edits it. An element knows
// neither the control nor its looks: every exchange is handed them.

#include "base/buffers/growable_buffer.h"
#include "base/containers/reference_counting.h"
#include "base/containers/runtime_object.h"
#include "base/drawing/gradient_records.h"
#include "base/drawing/nine_image_record.h"
#include "base/text/shared_text.h"

#include <span>
#include <vector>

class CChampPolice;
class COptionCouleurEx;
class IApparence;
struct STInfoStyle;
struct stCONTEXTEPALETTE;

enum eCATEGORIESTYLE : int
{
    CATEGORIESTYLE_TEXTE = 1,
    CATEGORIESTYLE_LIGNE = 2,
    CATEGORIESTYLE_LIBELLE = 3,
    CATEGORIESTYLE_CADRE = 5,
    CATEGORIESTYLE_CADREINTERNE = 6,
    CATEGORIESTYLE_ASCENSEUR = 7,
    CATEGORIESTYLE_DIVERS = 8,
    CATEGORIESTYLE_COCHE = 9,
    CATEGORIESTYLE_CADRECOCHE = 10,
    CATEGORIESTYLE_LIGNEPAIRE = 11,
    CATEGORIESTYLE_LIGNEIMPAIRE = 12,
    CATEGORIESTYLE_CELLULEPAIRE = 13,
    CATEGORIESTYLE_CELLULEIMPAIRE = 14,
    CATEGORIESTYLE_CADREELEMENT = 15,
    CATEGORIESTYLE_CADRESELECTION = 16,
    CATEGORIESTYLE_CELLULESURVOL = 18,
    CATEGORIESTYLE_AUTRE = 20,
    CATEGORIESTYLE_ANIMATION = 22,
    CATEGORIESTYLE_CADREFOCUS = 26
};

// The sections of the style tab that apply to an element, and how.
constexpr DWORD ELTSTYLE_POLICE = 0x1;
constexpr DWORD ELTSTYLE_OMBRE = 0x2;
constexpr DWORD ELTSTYLE_VOLET = 0x4; // a control and a state of its own
constexpr DWORD ELTSTYLE_COULEURPOLICE = 0x8;
constexpr DWORD ELTSTYLE_CADRE = 0x10;
constexpr DWORD ELTSTYLE_ANGLE = 0x80;
constexpr DWORD ELTSTYLE_MASQUE = 0x100;       // colours and frame are hidden, not greyed, when they don't apply
constexpr DWORD ELTSTYLE_MASQUEPOLICE = 0x200; // font and shadow likewise
constexpr DWORD ELTSTYLE_ARRONDI = 0x400;
constexpr DWORD ELTSTYLE_CADREIMAGE = 0x800;
constexpr DWORD ELTSTYLE_CADREPERSO = 0x1000;
constexpr DWORD ELTSTYLE_CADREROND = 0x2000;
constexpr DWORD ELTSTYLE_MARGES = 0x4000;
constexpr DWORD ELTSTYLE_SANSDEBORDEMENT = 0x40000;
constexpr DWORD ELTSTYLE_DEGRADE = 0x80000;
constexpr DWORD ELTSTYLE_PREMIERECOULEUR = 0x590008; // any of these; each is an option of the colour list, too
constexpr DWORD ELTSTYLE_SECONDECOULEUR = 0xA20060;

// A choice of an element's own list, such as a place of the caption.
struct stENTREEVALEUR
{
    int nCode = 0; // for captions their position, -1 for none
    UINT nIdTexte = 0;
    bool bAlignement = false; // the two alignments count
    int nHorizontal = 0, nVertical = 0;
    bool bAffichee = true;
    int nImage = 0;
    bool bSecond = false; // the second pair counts
    int nSecond1 = 0, nSecond2 = 0;
    int nDernier = 0;
};

// What the host sees of an element. A read answers whether the part has such a value.
class IStyleElement : public CKXUnknown
{
public:
    virtual int nGetCategorie() const = 0;
    virtual void EcritPolice(IApparence&, const LOGFONTW&) {}
    virtual bool bLitPolice(IApparence&, LOGFONTW&) { return false; }
    virtual void EcritOmbre(IApparence&, int) {}
    virtual bool bLitOmbre(IApparence&, int&) { return false; }
    virtual void EcritPremiereCouleur(IApparence&, COLORREF) {}
    virtual bool bLitPremiereCouleur(IApparence&, COLORREF&) { return false; }
    virtual void EcritTypeCadre(IApparence&, int) {}
    virtual bool bLitTypeCadre(IApparence&, int&) { return false; }
    virtual void EcritArrondi(IApparence&, double /*dHauteur*/, double /*dLargeur*/) {}
    virtual bool bLitArrondi(IApparence&, double&, double&) { return false; }
    virtual void EcritSecondeCouleur(IApparence&, COLORREF, COLORREF) {}
    virtual bool bLitSecondeCouleur(IApparence&, COLORREF&, COLORREF&) { return false; }
    virtual void EcritValeur(IApparence&, const stENTREEVALEUR&) {}
    virtual bool bLitValeur(IApparence&, stENTREEVALEUR&) { return false; }
};

struct stDEFINITIONELEMENTSTYLE
{
    UINT nIdNom = 0;
    int nImage = 0;
    int nRoleCouleur = -1;
    int nPartie = -1; // as style identifiers number it
};
const stDEFINITIONELEMENTSTYLE* pGetDefinitionElementStyle(int nIdentifiant); // null for an unknown one
int nGetPartieElementStyle(int nIdentifiant, int nTypeChamp);                 // 0 for an unknown one

// Margins stand in the note of their control: top, left, bottom, right.
RECT LitRectTexte(const char16_t* pszControle);
void EcritRectTexte(const char16_t* pszControle, const RECT& rc);

class CStyleElement : public CKXRuntimeObject, public IStyleElement
{
    DECLARE_CLASSE_RUNTIME(CKXRuntimeObject)

    CStyleElement(int nCategorie, int nIdentifiant, DWORD dwOptions, const char16_t* pszControle);

    // ---- Identity
    int nGetCategorie() const override { return m_stDefinition.nCategorie; }
    int nGetIdentifiant() const { return m_stDefinition.nIdentifiant; }
    UINT nGetIdNom() const { return m_stDefinition.nIdNom; }
    CXYString sGetNom() const;
    int nGetImage() const { return m_stDefinition.nImage; }
    COLORREF clGetCouleurLigne() const { return m_stDefinition.clLigne; } // of the element's row in the list of parts
    DWORD dwGetOptions() const { return m_stDefinition.dwOptions; }
    const CXYString& sGetNomControle() const { return m_stDefinition.sControle; }
    int nGetPlan() const { return m_stDefinition.nPlan; } // the plane that the style tab shows for the element
    void FixePlan(int nPlan) { m_stDefinition.nPlan = nPlan; }
    void CopieDefinition(const CStyleElement& clAutre) { m_stDefinition = clAutre.m_stDefinition; }

    // ---- Values, as the lists of the tab number them
    void SetPolice(int nNom, const LOGFONTW& stPolice, int nAngle);
    void SetAttributPolice(int nAttribut) { m_stValeurs.stPolice.nAttribut = nAttribut; }
    void SetOmbre(int nLigne) { m_stValeurs.nOmbre = nLigne; }
    void SetPremiereCouleur(int nEntree) { m_stValeurs.nPremiereCouleur = nEntree; }
    void SetSecondeCouleur(int nEntree) { m_stValeurs.nSecondeCouleur = nEntree; }
    void SetDegradeCouleur(const stVALEURDEGRADEE& stDegrade) { m_stValeurs.stDegrade = stDegrade; }
    void SetTypeCadre(int nLigne) { m_stValeurs.nCadre = nLigne; }
    void SetArrondi(double dHauteur, double dLargeur) { m_stValeurs.arrondi = {dHauteur, dLargeur}; }
    // A negative overflow leaves the one that there is.
    void SetCadreImage(const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats, int nDebordement);
    void SetCadrePerso(const CSimpleBuffer& clDonnees) { m_stValeurs.clCadrePerso = clDonnees; }
    void SetCadreRond(int nEpaisseur, int nTypeTrait) { m_stValeurs.rond = {nEpaisseur, nTypeTrait}; }
    void SetMarges(const RECT& rc) { m_stValeurs.rcMarges = rc; }
    virtual int SetEtatCourant(int nEtat) { return m_nEtat = nEtat; }
    virtual int nGetEtatCourant() const { return m_nEtat; }

    bool bValeursLues() const { return m_bLues; }
    bool bEstModifie() const { return m_bModifie; } // as the last LitOnglet found it
    void FixeLectureSeule(bool bLectureSeule) { m_bLectureSeule = bLectureSeule; }
    virtual void RazValeurs() { m_bLues = m_bModifie = false; }
    virtual void MemoriseValeurs(); // changes count from here
    virtual void MemoriseEtat() { m_nEtatMemorise = m_nEtat; }
    virtual void AjouteValeurs(std::vector<STInfoStyle>&) {}

    // ---- The style tab
    virtual void PrepareControles(const stCONTEXTEPALETTE*) {} // once, before its values are loaded
    virtual void DevientCourant() {}
    virtual void Notifie() {}
    virtual void DeclareSections() {}
    virtual void RemplitOnglet(CChampPolice& clPolice);
    virtual void LitOnglet(CChampPolice& clPolice, bool bGardeVolet);
    virtual const char16_t* sGetNomControleMarges() const { return u"BTN_BlancTournant"; }
    virtual int nGetTypeImageCadre() const { return 9; }
    virtual COptionCouleurEx* pGetOptionCouleur(const char16_t*) { return nullptr; }
    virtual int nGetOptionsPremiereCouleur() const { return 0; }
    virtual int nGetOptionsSecondeCouleur() const { return 0; }
    virtual UINT nGetIdLibellePremiereCouleur() const { return 0; } // in place of the usual caption
    virtual UINT nGetIdLibelleSecondeCouleur() const { return 0; }

    // ---- Its own control
    virtual std::span<const stENTREEVALEUR> pGetTableValeurs() const { return {}; }
    virtual void EcritEtatVolet() { SelectionneLigne(sGetNomControle(), m_nEtat); }
    virtual bool bRelitEtat(); // true when it changed
    virtual void AfficheVolet(const CXYString& sControle);
    virtual void MasqueVolet(const CXYString& sControle);
    virtual void LitEtatSource(IApparence& clSource, bool bAjouteLigne);
    virtual void EcritEtatSource(IApparence& clCible);
    virtual void LitSourceSupplement(IApparence&) {}
    // The first entry that is the same; failing that and unless exact, the last one with its code and alignments.
    static int nChercheEntreeValeur(std::span<const stENTREEVALEUR> tabEntrees, const stENTREEVALEUR& stEntree,
                                    bool bExact);

    // ---- The looks, beyond what the host sees. Highlights come in pairs, and leave the looks as they were.
    virtual COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl);
    virtual COLORREF RetireSurbrillance(IApparence&) { return m_clSurbrillance; }
    virtual void EcritCadreImage(IApparence&, const CXYString&, const stDECOR9IMAGE&, int /*nNbEtats*/,
                                 int /*nDebordement*/)
    {
    }
    virtual bool bLitCadreImage(IApparence&, CXYString*, stDECOR9IMAGE*, int*, int*) { return false; }
    virtual void EcritCadrePerso(IApparence&, const CSimpleBuffer&) {}
    virtual bool bLitCadrePerso(IApparence&, CSimpleBuffer&) { return false; }
    virtual void EcritCadreRond(IApparence&, int /*nEpaisseur*/, int /*nTypeTrait*/) {}
    virtual bool bLitCadreRond(IApparence&, int&, int&) { return false; }
    virtual void EcritMarges(IApparence&, const RECT&) {}
    virtual bool bLitMarges(IApparence&, RECT&) { return false; }
    virtual void EcritDegradeCouleur(IApparence&, const stVALEURDEGRADEE&) {}
    virtual bool bLitDegradeCouleur(IApparence&, stVALEURDEGRADEE&) { return false; }
    virtual void EcritAttributPolice(IApparence&, int) {}
    virtual bool bLitAttributPolice(IApparence&, int&) { return false; }

protected:
    void FixeOptions(DWORD dwOptions) { m_stDefinition.dwOptions = dwOptions; }
    bool bEtatModifie() const { return m_nEtat != m_nEtatMemorise; }
    static void SelectionneLigne(const char16_t* pszListe, int nLigne); // 0 or less: none
    void AfficheChampSelonLecture(const char16_t* pszControle) const;
    // The own state becomes the entry's row in the list, which gets one if need be; or else the entry's index.
    void SelectionneEntree(const stENTREEVALEUR& stEntree, bool bAjouteLigne, const CXYString& sControle);

private:
    struct stDEFINITION
    {
        int nCategorie = 0, nIdentifiant = 0;
        DWORD dwOptions = 0;
        CXYString sControle;
        UINT nIdNom = 0;
        int nImage = 0;
        COLORREF clLigne = 0;
        int nPlan = -1;
    };
    struct stPOLICE
    {
        int nNom = 0, nGras = 0, nSouligne = 0, nItalique = 0, nBarre = 0, nAngle = 0, nAttribut = 0;
        std::u16string sTaille; // in points; empty when there is none
        bool operator==(const stPOLICE&) const = default;
    };
    struct stVALEURS
    {
        stPOLICE stPolice;
        int nOmbre = 0, nPremiereCouleur = 0, nSecondeCouleur = 0, nCadre = 0;
        stVALEURDEGRADEE stDegrade;
        std::pair<double, double> arrondi; // height, width
        std::pair<int, int> rond;          // thickness, kind of line
        CXYString sImage;
        stDECOR9IMAGE stDecor;
        int nNbEtats = 0, nDebordement = 0;
        CSimpleBuffer clCadrePerso;
        RECT rcMarges;
    };

    bool bA(DWORD dwOptions) const { return (m_stDefinition.dwOptions & dwOptions) != 0; }
    void RemplitPolice(CChampPolice& clPolice) const;
    void RemplitCouleur(const char16_t* pszListe, DWORD dwOptions, int nEntree) const;
    void RemplitCadre() const;
    void EcarteListe(const char16_t* pszListe, DWORD dwMasque) const; // hides a list that doesn't apply
    UINT nGetLibellePremiereCouleur() const;
    UINT nGetLibelleSecondeCouleur() const;
    void LitPolice(CChampPolice& clPolice);
    bool bDetailCadreModifie(int nTypeCadre) const;

    stDEFINITION m_stDefinition;
    stVALEURS m_stValeurs, m_stMemorisees;
    int m_nEtat = 0, m_nEtatMemorise = 0;
    bool m_bLues = false, m_bModifie = false, m_bLectureSeule = false;
    COLORREF m_clSurbrillance = 0;
};
