#pragma once
// A window of live controls that a test makes, and the pixels that are seen of it.

#include "base/values/variant_value.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/gdi.h"

#include <gtest/gtest.h>
#include <optional>
#include <string>
#include <vector>

template <class I>
CTReference<I> clAdopte(I* pcl)
{
    return CTReference<I>::Adopte(pcl);
}

CAny clTexte(const char16_t* psz);

// A window with controls, drawn into a bitmap at any zoom.
class CMaquette
{
public:
    explicit CMaquette(SIZE taille = {720, 560});

    static void Texte(IObjetVivant& cl, int nId, const char16_t* psz);
    IObjetVivant& clAjoute(int nType, const RECT& rc, const char16_t* pszLibelle = u"",
                           IObjetVivant* pclDans = nullptr);
    static IObjetVivant& clAjouteDans(IObjetVivant& clParent, eListeVivante eListe, const char16_t* pszLibelle);

    IFenetreVivante& operator*() const { return *m_clFenetre; }
    IFenetreVivante* operator->() const { return m_clFenetre.pclGet(); }

private:
    const CTReference<IFenetreVivante> m_clFenetre;
};

class CPhoto
{
public:
    CPhoto(const IFenetreVivante& cl, int nZoom, DWORD dwOptions = 0, int nDecalage = 0);
    ~CPhoto();
    CPhoto(const CPhoto&) = delete;
    CPhoto& operator=(const CPhoto&) = delete;

    COLORREF clEn(int x, int y) const;
    // Row after row.
    std::vector<COLORREF> tabEn(const RECT& rc) const;
    // Pixels of that colour inside a rectangle of the window.
    int nCompte(const RECT& rc, COLORREF cl) const;
    // Whether that colour is at the point, or right beside it.
    bool bPasse(int x, int y, COLORREF cl) const;
    // Colours inside a rectangle of the window: one where nothing was drawn.
    std::size_t nCouleurs(const RECT& rc) const;
    // Where IMAGES_ONGLETS names a folder, pictures are left there to be looked at.
    void Garde(const char* pszNom) const;

private:
    int m_nZoom, m_nDecalage;
    SIZE m_taille;
    HDC m_hdc;
    HBITMAP m_hBitmap;
};

// Pixels that are red, or the smooth edge of something red.
int nCompteRouges(const CMaquette& clMaquette, const RECT& rc, DWORD dwOptions = DESSINEVIVANT_SANSCADRE);

RECT rcZone(const IObjetVivant& cl, int nZone, int nIndice = -1);
inline POINT ptMilieu(const RECT& rc) { return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}; }

// Letters of a part of a control, in a size of its own.
void FixeHauteurLettres(IObjetVivant& cl, int nPartie, LONG nHauteur);

// The path of a red picture of that size.
std::u16string sImageRouge(const char* pszFichier, SIZE taille);

// A new column of a table, with the control of that type that its rows show.
IObjetVivant& clColonne(IObjetVivant& clTable, const char16_t* pszTitre, int nLargeur, int nContenu,
                        const char16_t* pszValeur);

// Series on a file, each in its colour or in the one that charts choose. The last one may have a scale of its own.
void PoseSeries(IObjetVivant& clGraphe, const std::vector<std::optional<COLORREF>>& tabCouleurs,
                bool bEchelleSecondaire = false, int nTypeTrait = 0, int nOpacite = -1);
// A chart without a legend, whose series have these colours.
IObjetVivant& clPoseGraphe(CMaquette& clMaquette, int nType, const std::vector<std::optional<COLORREF>>& tabCouleurs);
