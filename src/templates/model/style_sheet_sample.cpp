// The window beside a style sheet that shows all its styles.

#include "base/buffers/buffer_variants.h"
#include "base/files/paths.h"
#include "base/files/project_element_file.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/sample_control.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

namespace {
// The controls are added to the object's window, and m_nBas and m_tabMontres carry over from one
// control to the next: the first says where the next one stands, the second which styles need no
// further control. Both start empty, so an instance fills one window once. It holds references
// only; the sheet and the object must outlive it.
class CFenetreExemple
{
public:
    CFenetreExemple(const CGabaritFile& clFeuille, CObjetFenetre& clObjet) : m_clFeuille(clFeuille), m_clObjet(clObjet)
    {
    }

    void Remplit();

private:
    void CreeChampExemple(int nType, int nTypeRAD);
    void AjouteChampsRestants();
    void HabillePartie(CEBase& clPartie, int nTypeRAD);
    std::unique_ptr<CEBase> pCreeElementExemple(int nType);
    void AppliqueChampExemple(std::unique_ptr<CEBase> pclElement, const CGabaritChamp& clStyle);

    const CGabaritFile& m_clFeuille;
    CObjetFenetre& m_clObjet;
    int m_nBas = 0; // the controls stand one below the other
    // Addresses of styles in the sheet, so the sheet must not lose a style while the window is
    // being filled.
    std::vector<const CGabaritChamp*> m_tabMontres;
};

// Null when no control of that type can be made. The control gets its default size below the
// previous one: with m_nBas at 40 and a default of 100 by 20, it spans 40 to 60. m_nBas itself
// doesn't move here, as the caller may still drop the control for want of a style.
std::unique_ptr<CEBase> CFenetreExemple::pCreeElementExemple(int nType)
{
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, m_clObjet.pGetFenetre(), nullptr, false));
    if (!pclElement) return nullptr;
    const SIZE taille = pclElement->GetTailleDefaut();
    pclElement->ModifieRect({0, m_nBas, taille.cx, m_nBas + taille.cy});
    RemplitChampExemple(*pclElement);
    return pclElement;
}

void CFenetreExemple::AppliqueChampExemple(std::unique_ptr<CEBase> pclElement, const CGabaritChamp& clStyle)
{
    constexpr int MODE_NOM = 5;
    pclElement->bEcritProp(PROP_VISIBLEINITIAL, 0);
    bAppliqueGabaritChamp(*pclElement, &m_clFeuille, clStyle, GABARIT_TOUT | GABARIT_GARDELIBELLE);
    if (IObjetVivant* pclVivant = pclElement->pGetObjetAssocie()) pclVivant->FixeNomGabarit(clStyle.sNom);
    CXYString sNom = clStyle.sAutreNom.bEstVide() ? clStyle.sNom : clStyle.sAutreNom;
    // The name is made unique before the control joins the window, since several styles may have
    // the same other name. The live object was given the style's own name above, which stays as it
    // is.
    m_clObjet.RendNomElementUnique(sNom, *pclElement, MODE_NOM);
    pclElement->FixeNom(sNom);
    // Read after the style was applied, because a style may change the height that
    // pCreeElementExemple gave.
    m_nBas = pclElement->GetRect().bottom;
    m_tabMontres.push_back(&clStyle);
    // The unique_ptr gives up the control here, as the window takes it as its child; the raw
    // pointer remains for the registration with the object.
    CEBase* pclAjoute = pclElement.release();
    m_clObjet.pGetFenetre()->AjouteEnfant(pclAjoute, -1);
    m_clObjet.AjouteElementRecursif(pclAjoute, nullptr, true);
}

void CFenetreExemple::CreeChampExemple(int nType, int nTypeRAD)
{
    // Spares the making of a control that no style could dress.
    if (std::ranges::none_of(m_clFeuille.tabGetChamps(),
                             [&](auto& cl) { return bTypesChampCompatibles(cl.nType, nType); }))
        return;
    // The control comes first because the search for a style looks at the control itself. If none
    // is found, the control is destroyed and leaves no gap.
    std::unique_ptr<CEBase> pclElement = pCreeElementExemple(nType);
    if (const CGabaritChamp* pclStyle = pclElement ? pChercheChampGabarit(*pclElement, m_clFeuille, nTypeRAD) : nullptr)
        AppliqueChampExemple(std::move(pclElement), *pclStyle);
}

// The pass over the types shows one style for a type. If a sheet has three for the same type, the
// other two get their controls here. A style whose type gives no control stays out.
void CFenetreExemple::AjouteChampsRestants()
{
    for (const CGabaritChamp& clStyle : m_clFeuille.tabGetChamps()) {
        if (std::ranges::count(m_tabMontres, &clStyle)) continue;
        if (auto pclElement = pCreeElementExemple(clStyle.nType)) AppliqueChampExemple(std::move(pclElement), clStyle);
    }
}

void CFenetreExemple::HabillePartie(CEBase& clPartie, int nTypeRAD)
{
    const CGabaritChamp* pclStyle = m_clFeuille.pGetChampParDefaut(nTypeRAD);
    // The default style may come from a kind that merely replaces the one asked for, so its
    // element type is compared before its values are written to the part.
    if (!pclStyle || pclStyle->nType != clPartie.nGetTypeElement() || !bDonneAspectPartie(*pclStyle, clPartie)) return;
    for (const auto& [nPropriete, clValeur] : tabGetValeursPartie(*pclStyle))
        clPartie.bEcritPropTousAgencements(nPropriete, clValeur);
}

void CFenetreExemple::Remplit()
{
    constexpr int PREMIER_TYPE = 2, DERNIER_TYPE = 38;
    // Both ends are included, which makes 37 types. A type without a compatible style is passed
    // over.
    for (int nType = PREMIER_TYPE; nType <= DERNIER_TYPE; ++nType) CreeChampExemple(nType, 0);
    AjouteChampsRestants();
    // CreeChampExemple doesn't consult m_tabMontres, so this may show a style that already has a
    // control.
    CreeChampExemple(TYPE_BOUTON, RAD_BOUTONIMAGE);

    CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
    HabillePartie(clFenetre, RAD_FENETRE);
    if (CEActionBar* pclBarre = clFenetre.pGetActionBar()) HabillePartie(*pclBarre, RAD_ACTIONBAR);
    // Written after the style of the window, so the sheet's own value stays where both set the
    // same property.
    m_clFeuille.EcritProprietesElement(clFenetre);
    m_clFeuille.AppliqueCouleursSerie(clFenetre);
}
} // namespace

bool CGabaritFile::bEcritFenetreExemple()
{
    constexpr DWORD TYPE_EXEMPLE = 0x000B0002;
    // The place in this table is the number of the part, and its length sets how many parts the
    // file has.
    constexpr BYTE s_tabVersions[] = {0, 1, 9}; // of the empty part, the live description and the editing part
    const CTReference<CObjetFenetre> clObjet(
        CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr).release());
    clObjet->InitialiseNouvelObjet(u"*@*");
    if (!clObjet->InitialiseNouvelleFenetre({})) return false;
    CFenetreExemple(*this, *clObjet).Remplit();

    OnStack<CKXBufferMark> tabParties[std::size(s_tabVersions)];
    if (!clObjet->bEcritExecutionBuffer(tabParties[1], clObjet->clGetErreur())) return false;
    clObjet->bChangeRepertoireDependances(GetRepertoireFichier(), false);
    if (!clObjet->bEcritPartieEdition(tabParties[2], 0)) return false;

    // Both descriptions are complete in memory by now. CREATE_ALWAYS empties a file that is
    // already there, so a failure before this point leaves the former sample as it was. It has the
    // sheet's path with another extension: look.abc gives look.kxy.
    CCheminLong clChemin(m_sChemin);
    clChemin.ChangeExtension(u".kxy");
    CEltProjetFile clFichier(TYPE_EXEMPLE);
    clFichier.FixeNbParties(std::ssize(tabParties));
    if (!clFichier.nOuvre(clChemin, 0, GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, FILE_FLAG_RANDOM_ACCESS))
        return false;
    for (int i = 0; i < std::ssize(tabParties); ++i) {
        clFichier.DecritPartie(i, s_tabVersions[i], 0, 0, 0);
        if (!clFichier.bEcritPartie(i, tabParties[i])) return false;
    }
    return clFichier.bTermineEcriture();
}
