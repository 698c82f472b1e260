#pragma once
// The caption beside a control, and the room that it takes.

#include "elements/base/control_element.h"

#include <map>
#include <span>
#include <utility>
#include <vector>

class CAgencementEd;

constexpr LONG INTERIEUR_LISIBLE = 80; // an inner frame so wide has room for a date or a word

// The room follows the caption in the language that has the longest one. Only captions beside an inner frame have some.
void AjusteAuLibelle(CEChamp& clChamp, bool bForce);
// A new field leaves its caption as much room as an input does, whatever its type: they line up in any layout.
void AjusteAuLibelleUsuel(CEChamp& clChamp);
// The same for a caption that lacks room: the control keeps its size, unless too little were left of its inner frame,
// or grows by what is lacking.
void AjusteAuLibelleSurPlace(CEChamp& clChamp, bool bAgrandit = false);

// A control became wider: a caption that lacked room beside the inner frame takes it from there.
void PrendPlaceGagnee(CEBase& clElement);

// The caption beside the inner frame gets the room that it has in a control like this one, if enough is left of that.
void PrendPlaceLibelle(CEChamp& clChamp, const CEChamp& clModele);

// The caption beside the inner frame gets as much room as that of the nearest field in the column, if it needs no more.
// Where that leaves no room for a word, the control becomes wider, at most as far as that field.
void AligneSurColonne(CEChamp& clChamp);

// How large the caption is in each language. A label or a button with room for several lines cuts a long one.
std::vector<stTAILLETEXTE> tabGetTaillesDans(const CEChamp& clChamp, SIZE place);

// Whether it can be narrower than its words: those of a label, or of the title above options, go on in the next line.
bool bPasseALaLigne(const CEBase& clElement);
// The same, or a button, whose words are cut then.
bool bPeutRetrecir(const CEBase& clElement);
// How high it has to be for them where it is so wide.
LONG nGetHauteurDans(const CEChamp& clChamp, LONG nLargeur);

// The control whose options these are, or this one is; null for others.
CEBase* pGetAvecOptions(CEBase& clElement);
// The control that is as large as this text or these headers of an element need; null for other properties.
CEBase* pGetAutourTexte(CEBase& clElement, int nPropriete);

// Around a control, before the next one and the edge of their container. What lies below it goes down as far as that
// has room; windows and containers that grow make room, a window also beside panes.
struct stCOTES
{
    LONG nGauche = 0, nDroite = 0, nBas = 0;
};

// Around a change of the looks or the texts: once it takes the caption above the inner frame, or back beside it, that
// keeps its height, and the control becomes as much higher or lower. A caption that was seen whole beside it stays so,
// and so do a line of what is typed there, the text of a label, as far as there is room beside it or can be made below
// it, what lies on panes, and all options. In other layouts of the window, the control does the same with the size and
// the letters that it has there. Each time it starts from the size that it had before it followed any of them, unless
// it was sized since then.
class CSuitLibelle
{
public:
    struct stVU // before the change, in one layout
    {
        stGEOMETRIELIBELLE stLibelle;
        LONG nCorps = 0;  // how high what the caption leaves was, or the whole control
        LONG nBesoin = 0; // how high the control had to be for its content
        LONG nTexte = 0;  // how wide its caption was
        SIZE volets{};    // how large its panes were
        SIZE contenu{};   // and what lies on them; or what a button shows
        int nCadrage = 0; // of a label
        BOOL bHauteurEntiere = false, bLargeurEntiere = false, bLibelleEntier = false;
        BOOL bLignes = false; // a label with room for several, or an input that has them
        bool bMemeBesoin(const stVU& st) const;
    };

    // Layouts may have looks of their own, but no other texts and options.
    explicit CSuitLibelle(CEBase& clElement, bool bApparence = true);
    void PrendPlaceDe(const CEChamp& clOriginal); // for a copy that stands alone
    void AttendAutreTexte(); // it gets room where the former caption was cut, even if it's as wide as that
    void Ajuste();

    // Where another control takes its place, in the shown layout alone. Containers are left to what they hold. One
    // whose height is settled keeps it, unless that were too little. It may become as wide as the former one was, even
    // if others have come there.
    static CSuitLibelle clIci(CEBase& clElement);
    void AjusteSuivant(CEBase& clNouveau, bool bHauteurFaite) const;
    bool bMemePlace(const CEChamp& clAutre) const; // whether the caption had as much room as in that one

    // Sizes it as others that followed their looks: it comes back from there as they do.
    static void SuitAutres(CEChamp& clChamp, const RECT& rc, const RECT& rcInterne);
    static void QuitteAutres(CEChamp& clChamp); // it comes back to what its own looks and texts need
    // A new control grows for its caption: it goes back to the size that it was drawn with once it has none.
    static void Grandit(CEChamp& clChamp, SIZE taille);

private:
    CSuitLibelle() = default;
    stVU stRegarde() const;
    void Suit(const stVU& stVu, const CAgencementEd* pclLa);           // the shown one without
    void AjusteSelon(const stVU& stAvant, const CAgencementEd* pclLa); // the shown one without
    void AjusteLibelle(const stVU& stAvant, const CAgencementEd* pclLa);
    void AjusteVolets(const stVU& stAvant, const CAgencementEd* pclLa);
    stSUIVILIBELLE stGetSuivi(const stVU& stVu, const CAgencementEd* pclLa) const;
    void Note(stSUIVILIBELLE st, const CAgencementEd* pclLa);

    CEChamp* m_pclChamp = nullptr; // null for a control that doesn't follow
    stVU m_stIci;
    std::map<const CAgencementEd*, stVU> m_tabAilleurs;
    LONG m_nLigneEntetes = 0;
    stCOTES m_stAcquis; // how far it may go in any case
    bool m_bIciSeul = false;
};

// What a control was before it followed its looks, known by the size that it has since then. Files hold these records
// as they are.
struct stTAILLELIBELLE
{
    DWORD dwLa; // the layout; 0 when all share it
    int nCadrage;
    SIZE taille, contenu; // that lies on its panes
    stGEOMETRIELIBELLE stLibelle;
    bool operator==(const stTAILLELIBELLE&) const = default;
};
struct stSUIVILIBELLE
{
    stTAILLELIBELLE stTaille;
    RECT rcAvant; // from the corner that it has now
    stGEOMETRIELIBELLE stLibelleAvant;
    CSuitLibelle::stVU stVuAvant;
};

stTAILLELIBELLE stGetTaille(const CEChamp& clChamp, int nCadrage, const CAgencementEd* pclLa); // that it has now
void Revient(CEChamp& clChamp, const RECT& rc, stGEOMETRIELIBELLE stLibelle);                  // to a former place

// As flat as a bar, a control that becomes round is too small. It is at least so high then, and knows how high it was,
// until it gets another size.
void DevientRond(CEChamp& clChamp, LONG nHauteur);
LONG nGetHauteurPlate(const CEChamp& clRond); // 0 when it isn't known

// The columns of some fields, around a change of their looks or texts: the inner frames of all that are in there began
// at one place, and do so again.
class CChampsAlignes
{
public:
    explicit CChampsAlignes(std::span<CEBase* const> tabElements);
    // New ones in a column, with the fields that are there: from now on that is their place, whatever looks they get.
    static CChampsAlignes clRejoints(std::span<CEBase* const> tabVenus);
    std::vector<CEBase*> tabGetElements() const;
    // Those beside shorter captions leave them as much room as the longest one took. Right sides stay in line, too.
    void Aligne() const;

private:
    struct stCHAMP
    {
        CEChamp* pcl;
        LONG nFin; // its right side
        bool bChange = false;
    };
    static std::vector<std::pair<RECT, RECT>> tabGetPlaces(std::span<const stCHAMP> tabChamps, LONG xInterne);

    std::vector<std::vector<stCHAMP>> m_tabColonnes;
    bool m_bPourDeBon = false; // they don't go back from there
};
