#pragma once
// What can be asked of an element's file by its path, without opening the element.

#include "objects/files/object_files.h"

class CSimpleBuffer;

// Who has a file open for writing.
struct stDETENTEUR
{
    static constexpr int nTAILLE_EMPREINTE = 14;

    CXYString sUtilisateur;
    CXYString sPoste;
    char tabEmpreinte[nTAILLE_EMPREINTE] = {}; // when it was opened, as 14 digits
};

// Gives the kind of element; -1 when the file can't be opened, 0 when it isn't an element's.
int nLitEnteteFichierObjet(const char16_t* pszChemin, CEnteteObjetKX& clEntete, stInfoRenommage* pstRenommage);
bool bLitFichierElement(const char16_t* pszChemin, CSimpleBuffer& clContenu); // all its bytes
CTReference<CKXBuffer> pChargeFichierObjet(const char16_t* pszChemin);        // null for another file
LONGLONG nTamponFichierObjet(const char16_t* pszChemin);                      // stamp of its last save; -1
bool bFixeOctetEtatEntete(CEltProjetFile& clFichier, BYTE nGenre);            // save kind of the newest version
void RetireVersionProvisoire(const char16_t* pszChemin);                      // what was kept, and never saved
CTReference<CKXBuffer> pLitApercuFichier(const char16_t* pszChemin);          // a BMP file, or null
bool bEcritApercu(CEltProjetFile& clFichier, CKXBuffer& clImage);             // after the parts
bool bEcritBMP(CKXBuffer& clImage, const void* pBitmap, SIZE_T nTaille);      // from a packed bitmap
bool bLitInfoExtractionFichier(const char16_t* pszChemin, stInfoRenommage& stInfo, CXError& clErreur, IProjetHote*);
// Whether somebody else has the file open for writing. With the same stamp as before, the holder isn't read again.
bool bVerifieVerrouFichier(const char16_t* pszChemin, stDETENTEUR& stDetenteur, bool bVerrouilleAvant);
CXYString sGetRepertoireSauvegardeProjet(); // folder of the backup copies, below the project's

// What others see while an element is open for writing.
class CVerrouFichierObjet
{
public:
    ~CVerrouFichierObjet() { Leve(); }
    void Pose(const char16_t* pszChemin);
    void Leve();

private:
    CXFile m_clFichier;
};
