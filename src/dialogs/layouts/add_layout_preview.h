#pragma once
// The picture of a window as a new layout would show it. The window itself stays as it is.

#include "platform/windows/types.h"

class CEFenetre;
class CFenPlateformeBase;
struct stPARAMETRESAGENCEMENT;

class CApercuAjoutAgencement
{
public:
    explicit CApercuAjoutAgencement(CEFenetre& clFenetre) : m_clFenetre(clFenetre) {}

    static void AfficheFond(); // behind the picture, once the dialog is open
    // In the image control "IMG_APERCU", which is empty without a platform. A device of any size takes the size given.
    void MajApercu(const stPARAMETRESAGENCEMENT& st, SIZE tailleLibre);

private:
    CEFenetre& m_clFenetre;
};
