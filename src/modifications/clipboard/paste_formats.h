#pragma once
// What a data object holds that a window can take, and in which form.

#include "editing/transfer/dragged_variables.h"
#include "platform/host/interface/project/object_link.h"
#include "platform/mfc/ole.h"

#include <vector>

class CDocEdite;
class COleAnalyseRead;
class IPiloteCommande;

// Scripts say these numbers.
enum eGENRECOLLE : int
{
    COLLE_RIEN = 0,
    COLLE_SELECTION = 1, // a group that has been pasted
    COLLE_GROUPE = 2,    // controls, or a window, of this editor
    COLLE_TEXTE = 3,
    COLLE_BITMAP = 4,
    COLLE_FICHIERS = 5, // dropped by the system
    COLLE_RTF = 6,
    COLLE_DIB = 7,
    COLLE_METAFICHIER = 8,
    COLLE_ASSISTANT = 9,    // a group that a wizard drags out
    COLLE_ANALYSE = 10,     // files and items of the project's data
    COLLE_EXPLORATEUR = 11, // elements of the project
    COLLE_PAGEAIDE = 12,
    COLLE_SELECTEUR = 13, // a group from the control picker
    COLLE_VARIABLES = 14,
};

// The data stay here until the paste has run; the kind stays for its description.
class CColleDataObjet
{
public:
    CColleDataObjet() = default;
    // Without a size, the one that the data speak of counts. The format is that of groups to take any.
    CColleDataObjet(COleDataObject& clDonnees, POINT pt, const SIZE* ptaille, UINT nFormat);
    CColleDataObjet(const CColleDataObjet&) = delete;
    CColleDataObjet& operator=(const CColleDataObjet&) = delete;
    ~CColleDataObjet() { LibereMedium(); }

    bool bAnalyseDonnees(COleDataObject& clDonnees, UINT nFormat); // false: nothing that can be taken
    void LibereMedium() { ReleaseStgMedium(&m_stMedium); }

protected:
    CXYString sLitTexte() const;                                    // plain or rich
    bool bLitFichierDepose(CXYString& sChemin, UINT nIndice) const; // false past the last one
    std::vector<BYTE> tabLitImage() const;                          // as a file has it; empty for a damaged one
    // Asks where to, and writes the picture there. False when the user gives up, or when it can't be written.
    bool bSauveImage(CXYString& sChemin, CDocEdite& clDoc) const;
    bool bLitAnalyse(COleAnalyseRead& clAnalyse, CDocEdite& clDoc) const;

    // For scripts: takes what is on the clipboard, in the form that the parameter tells.
    bool bPrendPressePapiers(IPiloteCommande& clParametres, int nParametre);
    void DecritColle(CXYString& sTexte) const;

    // Pastes that make controls take some kinds that others don't.
    virtual bool bCreeChamps() const = 0;

    int m_nGenreColle = COLLE_RIEN;
    STGMEDIUM m_stMedium;
    std::vector<stVariableDeposee> m_tabVariables;
    CXYString m_sTexteColle; // beside any other form
    POINT m_ptColle{};
    SIZE m_tailleColle{}; // 0: as suits what is made
    stLIENOBJET m_stLienColle;
    int m_nPourcentageTextes = 0; // where controls come from; 0 unknown
};

// By their extensions.
bool bEstFichierImage(const CXYString& sChemin);
bool bEstFichierMedia(const CXYString& sChemin);
