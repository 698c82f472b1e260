#pragma once
// The templates that can be chosen: those of the project, and those that all projects share.

#include "base/containers/reference_counting.h"
#include "templates/model/template_name.h"

#include <vector>

class CGabaritManager;

// Bits of a mask of editions.
constexpr int EDITION_BUREAU = 1, EDITION_MOBILE = 4;
int nGetEditionsUtilisees();

class CEnumGabaritItem : public CAddRefRelease
{
public:
    enum eCATEGORIE
    {
        SANS_FICHIER = -1,
        ACTUEL = 1,
        UTILISATEUR,
        AUTRE,
        DU_PROJET = 100 // only as it is shown
    };
    enum eORIGINE
    {
        AILLEURS,
        PARTAGE,
        PROJET
    };

    int nGetGeneration() const { return m_nGeneration; } // 0 when its folder tells none
    const CXYString& sGetNomAffiche() const { return m_sNomAffiche; }
    const CXYString& sGetChemin() const { return m_sChemin; }
    const CNomEdition& GetNomGabarit() const { return m_clNom; }
    eORIGINE eGetOrigine() const { return m_eOrigine; }
    int nGetCategorie() const;
    int nGetCategorieAffichee() const { return m_eOrigine == PROJET ? DU_PROJET : nGetCategorie(); }

    // Null for a file that doesn't bear the name of its folder.
    static CTReference<CEnumGabaritItem> pCreeElementDepuisChemin(const CXYString& sChemin);
    static CTReference<CEnumGabaritItem> pCreeElementDepuisNom(const CNomEdition& clNom, const CXYString& sTexte);

private:
    friend class CEnumGabarit;
    CXYString m_sChemin, m_sNomAffiche;
    CNomEdition m_clNom;
    int m_nGeneration = 0;
    mutable int m_nCategorie = 0; // until it is asked for
    eORIGINE m_eOrigine = AILLEURS;
    bool m_bMasque = false; // by the project's template of that name
};
using IEnumGabaritItem = CEnumGabaritItem;
using CListeGabarits = std::vector<CTReference<CEnumGabaritItem>>;

// "250 Bleu" is Bleu, of generation 25. Other names are shown whole, and give 0.
int DecoupeNomGeneration(const CXYString& sDossier, CXYString* psNom = nullptr);

class CEnumGabarit
{
public:
    CListeGabarits GetListeGabarits(); // without those that are masked
    CTReference<CEnumGabaritItem> pChercheOuCreeElement(const CNomEdition& clNom, const CXYString& sTexte);
    void MarquePerimee() { m_bPerimee = true; }
    void OublieGabaritsProjet();
    void Vide();

    // Adds the templates below the folder of an edition that aren't in the list yet. Any thread may call it.
    static void ParcourtEditionDansTableau(CListeGabarits& tabGabarits, const CXYString& sRepertoire);
    // The current template always stays.
    static void FiltreDoublons(CListeGabarits& tabGabarits, const CNomEdition* pclCourant);
    static void FiltreParEdition(CListeGabarits& tabGabarits, int nEditions, const CNomEdition* pclCourant);

private:
    void Rafraichit();
    void ParcourtRacine(const CXYString& sRacine, CEnumGabaritItem::eORIGINE eOrigine);
    void LieGabaritsMasques();

    CListeGabarits m_tabGabarits;
    CXYString m_sPartages, m_sProjet;
    bool m_bPerimee = true;
};
