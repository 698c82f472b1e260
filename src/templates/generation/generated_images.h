#pragma once
// The pictures of the generated template: found beside its parameter file or beside the master, recoloured, given their
// states, and named after the template.

#include "platform/live/interface/image_component.h"
#include "templates/generation/generation_state.h"

class CCategorieEffet;
class CEBase;
struct stDEPMULTI;

// ---- Names
// Of a file to come, by its path or its name alone. Either answer may be left out.
void NommeFichierGenere(const stETATGENERATION& st, const CXYString& sChemin, const CXYString& sNom,
                        CXYString* psChemin, CXYString* psNom);
bool bEstExtensionImage(const char16_t* pszExtension); // with its dot
int nFormatImageSelonExtension(const CXYString& sChemin);
bool bAppliqueTSLImage(const stETATGENERATION& st, const CXYString& sChemin); // whether the picture is to be recoloured
void AjouteDependanceListee(stETATGENERATION& st, const CXYString& sOu, const CXYString& sElement,
                            const CXYString& sImage);

// ---- Sources
// Found with an empty path: a picture of one pixel says that nothing is drawn.
bool bChercheImageSource(stETATGENERATION& st, const CXYString& sReference, CXYString& sTrouvee);

// ---- Making them
enum eTYPEIMAGE // by the folder that a picture lies in
{
    IMAGE_SIMPLE,
    IMAGE_UNETAT,
    IMAGE_5ETATS,
    IMAGE_5ETATSANIM,
    IMAGE_SPECIALE
};
eTYPEIMAGE nTypeImageSelonRepertoire(const CXYString& sChemin);
CTReference<IImagePeinture> pConvertitImage32Bits(const IImagePeinture& clImage);
bool bSauveImage(const IImagePeinture& clImage, const CXYString& sChemin);
bool bCopieImageTSL(const stETATGENERATION& st, const CXYString& sSource, const CXYString& sDestination,
                    bool bRecolore);
bool bGenereImageEtats(const stETATGENERATION& st, const CXYString& sSource, const CXYString& sDestination,
                       eTYPEIMAGE eType, bool bRecolore);
// The destination becomes that of an earlier file when that one, a drawing, has the same content.
bool bGenereImage(stETATGENERATION& st, const CXYString& sSource, CXYString& sDestination, bool& bDoublon);
bool bDedoublonneSVG(stETATGENERATION& st, CXYString& sChemin);
void GenereImagesAutres(stETATGENERATION& st); // pictures that no style names

// ---- In elements
bool bEstProprieteImage(int nPropriete);
void TraiteImagesElement(stETATGENERATION& st, CEBase& clElement); // of a style
// Writes the new path. One that is empty also leaves the frames that showed the old picture.
void EcritProprieteImage(const stETATGENERATION& st, CEBase& clElement, const stDEPMULTI& stImage,
                         const CXYString& sAncienne);
// Of a window: its pictures lie in its folder. The source is the window that it was copied from.
void RenommeImagesElement(stETATGENERATION& st, CEBase& clElement, const CXYString& sDossier, const CXYString& sSource);
void RenommeImagesArbre(stETATGENERATION& st, CEBase& clElement, const CXYString& sDossier, const CXYString& sSource);
bool bGenereImageFenetre(stETATGENERATION& st, stDEPMULTI& stImage, const CXYString& sDossier, const CXYString& sSource,
                         const CXYString& sElement);
bool bReprendImageDestination(const stETATGENERATION& st, const stDEPMULTI& stImage, const CXYString& sDossier);
