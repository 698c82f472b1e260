#pragma once
// Compiles one element of a window: a fixed row of checks, always all of them and in the same order.

#include "checks/compile/compiler_base.h"
#include "elements/base/element.h"

class CCompileChampFenBase;
class CCompileIHMFen;
class CFenPlateformeBase;
class ICodeObjet;

// The place of each check. One without a check is passed over.
enum class enVERIFCHAMP
{
    TaillesLibelles = 1,
    FenetresReferencees,
    AncrageColonnesTable,
    LibellesOptions,
    RubriquesRemplissage,
    LiaisonFichier,
    LiaisonsIdentiques,
    InterrupteurVariableTableau,
    LiaisonComplexe,
    SourceDansChampRepete,
    LiaisonsOLAP,
    SaisieTableMobile,
    TableFenetreDetail,
    LibelleVide,
    TextesVides,
    TitreFenetreVide,
    RaccourcisIdentiques,
    PlusieursEt,
    BullesIdentiques,
    BoutonsClic,
    AttributsZoneRepetee,
    Rupture,
    AncrageFenetre,
    TailleFenetre,
    TailleFenetreMobile,
    TirerRelacherFenetre,
    TirerRelacherChamp,
    TailleFond9Images,
    EffetFenetresCoulissantes,
    EtoileSaisie,
    TraductionPartielle,
    ContenuInitial,
    CalculAutoRupture,
    ChampsCarte,
    LookMenuContextuel,
    LookMenusContextuels,
    RupturesColonnesZR,
    AncrageWidget,
    ZoomImageRepetee,
    ZoneRepeteeImbriquee,
    SaisieJetonRepetee,
    ValeursPlateforme,
    BoutonsActionBar,
    ConflitNoms,
    IdentifiantsInternes,
    GabaritsAJour,
    CouleurPoliceTropProche,
    AgencementsInutiles,
    FormatFenetreMobile,
    DisponibiliteConfiguration,
    UniteModeleChamps,
    VerificationExterne,
    TailleBoutonDoigt,
    BarreSystemeTransparente,
    AncrageContenuHorsDisposition,
    AncrageContenuHtml,
    JetonsAncrageContenu,
    GalerieZoneRepetee,
    NoteTraductionFenetre,
    VuesActionBar,
    MotsLiaisons, // the last one: what the element is bound to, whatever its type
};
constexpr int NB_VERIFCHAMP = static_cast<int>(enVERIFCHAMP::MotsLiaisons);

// A check joins the row from its own source:
//
//   const CVerifChamp s_clPlusieursEt(enVERIFCHAMP::PlusieursEt, [](CCompileChampFenBase& cl) { ... });
class CVerifChamp
{
public:
    using PFN = void (*)(CCompileChampFenBase& clChamp);
    CVerifChamp(enVERIFCHAMP eVerif, PFN pfn); // each place has one check
    static PFN pfnGet(enVERIFCHAMP eVerif);    // null without a check
};

class CCompileChampFenBase : public CCompileChamp
{
public:
    explicit CCompileChampFenBase(CCompileIHMFen& clCompileIHM);

    CCompileIHMFen& clGetCompileIHM() const;
    CObjetFenetre& clGetObjet() const { return m_clCompileIHM.clGetObjet(); }
    IProjetHote* pGetProjet() const { return m_clCompileIHM.pGetProjet(); } // null without
    int nGetType() const { return clGetElement().nGetTypeElement(); }
    bool bEstFenetre() const { return nGetIndiceElement() < 0; }  // the window itself
    bool bEstChamp() const { return clGetElement().bEstChamp(); } // neither a part of a control nor the window
    bool bDansZoneFenetre() const { return m_clCompileIHM.bDansZoneFenetre(clGetElement()); }
    bool bEstMobile() const;           // what the window is made for
    bool bCible(DWORD dwMasque) const; // whether the project is compiled for one of these targets (eCIBLEPROJET)

    bool bLangueVerifiee(int nLangue) const { return m_clCompileIHM.clGetLangues().bContient(nLangue); }

    void AjouteErreur(DWORD nCode, int nLangue = 0, const CXYString& sTexte1 = {}, const CXYString& sTexte2 = {})
    {
        m_clCompileIHM.AjouteErreur(nCode, nLangue, sTexte1, sTexte2);
    }
    void AjouteErreurElement(const CEBase* pclAutre, DWORD nCode, int nLangue = 0, const CXYString& sTexte = {})
    {
        m_clCompileIHM.AjouteErreurElement(pclAutre, nCode, nLangue, sTexte);
    }
    // Of a property that names a button of the window: an error when there is none of that name.
    void VerifieBoutonAssocie(int nPropriete, DWORD nCode);

    // Pairs of elements are compared once, by the first of the two in the window's table. False ends the walk.
    template <class F>
    void PourElementsSuivants(F&& fn) const
    {
        for (int i = nGetIndiceElement() + 1; i < nGetNbElements(); ++i)
            if (!fn(*pGetElement(i))) return;
    }

    std::vector<stPropTraductionPartielle> RemplitTraductionPartielle() override;

protected:
    void CompileChamp() override;

private:
    int nGetNbElements() const;
    CEBase* pGetElement(int nIndice) const;
};

// Targets of a project's configuration.
enum eCIBLEPROJET : DWORD
{
    CIBLE_WINDOWS = 0x1,
    CIBLE_LINUX = 0x8,
    CIBLE_JAVA = 0x10,
    CIBLE_UWP = 0x20,
    CIBLE_ANDROID = 0x40,
    CIBLE_IOS = 0x80,
};

bool bAncreAuContenu(const CEBase& clElement);
bool bLibelleCache(const CEBase& clElement); // nobody reads its caption
// Whether the code knows the element under its full name as another one, or not at all. An element that code can't know
// never is; else the identifier is told.
bool bIdentifiantElementIncoherent(ICodeObjet& clCode, const CEBase& clElement, ULONGLONG* pullIdentifiant = nullptr);
