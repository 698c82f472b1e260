#pragma once
// Pictures of templates, for lists: a window as it looks under each of them.

#include "base/containers/reference_counting.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "platform/host/interface/project/platform.h"
#include "templates/model/template_name.h"

class CObjetFenetre;

// What window the pictures of a list show. Cells hold it as long as they need it.
class CEnumGabaritChampThreadCtx : public CAddRefRelease
{
public:
    ~CEnumGabaritChampThreadCtx();

    void Reinitialise(); // the template's own picture, else an empty window
    // A copy of the window, made now, on that plane. It follows a pattern in a page layout.
    void SourceFenetre(CObjetFenetre& clObjet, int nPlan, int nModele, int nMiseEnPage);
    void FixeOptions(DWORD dwOptions) { m_dwOptions = dwOptions; } // with which that takes the template
    // The window in a file, for which templates may bring a picture. False, and as above, for what is no window.
    bool bSourceFichier(const CXYString& sChemin, IPlateforme* pclPlateforme = nullptr);
    // What a pattern of the host makes, in a page layout. False, and as above, for one that it doesn't have.
    bool bSourceListeHote(int nModele, int nMiseEnPage);
    // Pictures that lie beside the sheets, named after them: "Bleu_Bouton.gif". Whatever else is chosen, they are
    // shown.
    void SourceImageSuffixe(const CXYString& sSuffixe) { m_sSuffixe = sSuffixe; }

    CTReference<CChampThreadCell> pCreeCellule(const CNomEdition& clGabarit);
    CTReference<IImagePeinture> pDessine(const CNomEdition& clGabarit) const; // at once; null when it can't be made

private:
    class CCellule;
    CTReference<CObjetFenetre> pCreeFenetre() const; // a new one to show, null when it can't be made
    CXYString sGetImage(const CNomEdition& clGabarit) const;

    CXYString m_sSuffixe, m_sFichier;
    CTReference<CObjetFenetre> m_clCopie;
    CTReference<IPlateforme> m_clPlateforme;
    bool m_bModeleHote = false;
    DWORD m_dwOptions = 0;
    int m_nPlan = 0, m_nModele = -1, m_nMiseEnPage = 0;
};
