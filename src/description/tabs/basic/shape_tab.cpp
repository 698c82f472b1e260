// The description of a shape: each kind has its own settings.

#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

namespace {

// Each value is a separate bit, so that FORMES can combine them: SENS | SANSLIBELLE is 2 + 32 =
// 34.
enum eCHAMPS : unsigned
{
    ARRONDI = 1,
    SENS = 2,
    EPAISSEUR = 4,
    FLECHE = 8,
    LISSAGE = 16,
    SANSLIBELLE = 32,
    IMAGE = 64, // always offered; with the other kinds only when they have one
};
// SANSLIBELLE and IMAGE have no row here: the first hides a field instead of showing one, and the
// second has a further condition, so nInitDialogue treats both apart.
constexpr std::pair<int, unsigned> CHAMPS[] = {{PROP_ATTANGLEROND, ARRONDI},
                                               {PROP_ATTVERTICAL, SENS},
                                               {PROP_ATTEPAISSEUR, EPAISSEUR},
                                               {PROP_ATTTYPEFLECHE, FLECHE},
                                               {PROP_ATTANTIALIASING, LISSAGE}};
// From kind 1 on: lines, separators, rectangles, ellipses and crosses.
constexpr unsigned FORMES[] = {EPAISSEUR | FLECHE | LISSAGE, SENS | SANSLIBELLE, ARRONDI | EPAISSEUR | IMAGE,
                               EPAISSEUR | LISSAGE | IMAGE, EPAISSEUR | LISSAGE | IMAGE};

class CFOngletForme final : public CFOngletChamp
{
public:
    explicit CFOngletForme(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclImageFond(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGEFOND), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        const int nForme = m_pclElement->nLitProp(PROP_ATTTYPEFORME);
        // FORMES begins with kind 1 at index 0. Kind 0, or one above 5, leaves the fields as the
        // base class set them.
        if (m_bModeGabaritChamp || nForme < 1 || nForme > std::ssize(FORMES)) return;
        const unsigned uChamps = FORMES[nForme - 1];
        // A missing bit hides the field. Kind 2 has 34, so only the PROP_ATTVERTICAL field of this
        // table is shown.
        for (const auto& [nId, u] : CHAMPS) AfficheMasqueChampSiExiste(pszGetNomChampPropriete(nId), uChamps & u);
        if (uChamps & SANSLIBELLE) AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_LIBELLE), false);
        // An image already set keeps its field visible, so that it can still be changed.
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_IMAGEFOND),
                                   (uChamps & IMAGE) || !sGetPropriete(PROP_IMAGEFOND).bEstVide());
    }

    const CPtrObjetChampHote m_pclImageFond;
};

const CClasseOnglet<CFOngletForme> s_clClasse{TYPE_FORME};

} // namespace
