// Looks and content: colours, backgrounds, galleries, tokens, direct access to the database.

#include "base/drawing/nine_image_record.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/row_sources.h"
#include "checks/compile/check_questions.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {

const CVerifChamp s_clDetail(enVERIFCHAMP::TableFenetreDetail, [](CCompileChampFenBase& cl) {
    const CEBase& clTable = cl.clGetElement();
    if (cl.nGetType() == TYPE_TABLE && !cl.bEstMobile() &&
        clTable.nLitProp(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERDIRECT &&
        !clTable.sLitProp(PROP_FENETREDETAILLIGNE).bEstVide())
        cl.AjouteErreur(ERRIHM_TABLE_DETAILDIRECT);
});

const CVerifChamp s_clGalerie(enVERIFCHAMP::GalerieZoneRepetee, [](CCompileChampFenBase& cl) {
    const CEBase& clZone = cl.clGetElement();
    const int nMode = cl.nGetType() == TYPE_ZONEREPETEE ? clZone.nLitProp(PROP_ATTMODEAFFICHAGEZR) : 0;
    if (nMode != AFFICHAGE_GALERIECOLONNES && nMode != AFFICHAGE_GALERIELIGNES) return;
    const CXYString sReference = clZone.sLitProp(PROP_ATTCHAMPPOURGALERIE);
    if (!sReference.bEstVide() && !cl.clGetObjet().pChercheElementParNom(sReference))
        cl.AjouteErreur(ERRIHM_GALERIE_REFERENCEABSENTE, 0, sReference);
    if (nMode == AFFICHAGE_GALERIECOLONNES && sReference.bEstVide()) cl.AjouteErreur(ERRIHM_GALERIE_SANSREFERENCE);
    if (clZone.nLitProp(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERDIRECT) cl.AjouteErreur(ERRIHM_GALERIE_DIRECTE);
});

// ---- Backgrounds ----------------------------------------------------------------------------------------------------

// Corners and sides keep their sizes: a smaller window has no place for them.
const CVerifChamp s_clFond(enVERIFCHAMP::TailleFond9Images, [](CCompileChampFenBase& cl) {
    const CEBase& clFenetre = cl.clGetElement();
    CTStringPL clImages;
    if (!cl.bEstFenetre() || cl.bEstMobile() || !clFenetre.nLitProp(PROP_ATTDETOURE) ||
        !clFenetre.nLitProp(PROP_ATTMODE9IMAGES) || !cl.bLitPropMultilangue(clFenetre, PROP_IMAGEFOND, clImages))
        return;
    const CAny clDecor = clFenetre.LitPropValeur(PROP_ATTOPTION9IMAGES);
    if (clOctetsValeur(clDecor).bEstVide()) return;
    const auto st = stRecordValeur<stDECOR9IMAGE>(clDecor);
    const auto nMarge = [&](int nPremiere, int nPas, LONG nTaille) {
        const auto& tab = st.tabZones;
        return tab[nPremiere] || tab[nPremiere + nPas] || tab[nPremiere + 2 * nPas] ? nTaille : 0;
    };
    constexpr int COLONNE = 3, LIGNE = 1; // from one zone to the next
    const SIZE taille = cl.clGetObjet().pGetFenetre()->GetTailleFenetre();
    if (taille.cx < nMarge(0, COLONNE, st.rcMarges.left) + nMarge(2, COLONNE, st.rcMarges.right))
        cl.AjouteErreur(ERRIHM_FOND_LARGEUR);
    if (taille.cy < nMarge(0, LIGNE, st.rcMarges.top) + nMarge(6, LIGNE, st.rcMarges.bottom))
        cl.AjouteErreur(ERRIHM_FOND_HAUTEUR);
});

// ---- Content that the control grows with ----------------------------------------------------------------------------

const CVerifChamp s_clHtml(enVERIFCHAMP::AncrageContenuHtml, [](CCompileChampFenBase& cl) {
    const CEBase& clHtml = cl.clGetElement();
    if (cl.nGetType() == TYPE_HTML && cl.bEstMobile() && cl.bCible(CIBLE_ANDROID) && bAncreAuContenu(clHtml) &&
        clHtml.nLitProp(PROP_SECURITEHTML))
        cl.AjouteErreur(ERRIHM_ANCRECONTENU_HTML);
});

const CVerifChamp s_clJetons(enVERIFCHAMP::JetonsAncrageContenu, [](CCompileChampFenBase& cl) {
    constexpr int EN_HAUTEUR = 1;
    const CEBase& clSaisie = cl.clGetElement();
    if (cl.nGetType() == TYPE_SAISIE && clSaisie.nLitProp(PROP_JETONACTIF) && clSaisie.nLitProp(PROP_ATTDEFILEMENTH) &&
        clSaisie.nLitProp(PROP_ANCRAGEAUCONTENU) == EN_HAUTEUR)
        cl.AjouteErreur(ERRIHM_JETONS_SANSRETOUR);
});

const CVerifChamp s_clJetonsRepetes(enVERIFCHAMP::SaisieJetonRepetee, [](CCompileChampFenBase& cl) {
    constexpr int SANS_JETONS[] = {PROP_TYPESAISIE, PROP_RICHEDIT, PROP_FORMATHTML, PROP_MOTDEPASSE};
    const CEBase& clSaisie = cl.clGetElement();
    if (cl.nGetType() == TYPE_SAISIE && clSaisie.nLitProp(PROP_JETONACTIF) == 1 &&
        std::ranges::none_of(SANS_JETONS, [&](int nId) { return clSaisie.nLitProp(nId) != 0; }) &&
        bDansRepetition(clSaisie))
        cl.AjouteErreur(ERRIHM_JETONS_REPETES);
});

// ---- Colours --------------------------------------------------------------------------------------------------------

bool bDessineEnDirect(const CCompileChampFenBase& cl)
{
    switch (cl.nGetType()) {
    case TYPE_MODELECHAMPS:
    case TYPE_CONTENEURNATIF:
        return false;
    case TYPE_ASCENSEUR:
    case TYPE_RANGESLIDER:
        return !cl.bEstMobile();
    default:
        return cl.bEstChamp();
    }
}

// What of a control, or of a menu option, can't be read. Each part is told once, however many rows show it.
class CVisiteurLibAff : public IVisiteurTexteDessine
{
public:
    explicit CVisiteurLibAff(std::vector<int>& tabParties) : m_tabParties(tabParties) {}
    void Visite(int nPartie, COLORREF clTexte, COLORREF clFond) override
    {
        if (!bCouleursLisibles(clTexte, clFond) && !std::ranges::count(m_tabParties, nPartie))
            m_tabParties.push_back(nPartie);
    }

private:
    std::vector<int>& m_tabParties;
};

const CVerifChamp s_clCouleurs(enVERIFCHAMP::CouleurPoliceTropProche, [](CCompileChampFenBase& cl) {
    CEBase& clElement = cl.clGetElement();
    const CEOptionMenu* pclOption = clElement.pCastCEOptionMenu();
    if (pclOption ? !pclOption->bEstOption() || cl.bEstMobile() : !bDessineEnDirect(cl)) return;
    CTStringPL clTextes;
    IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    auto* pclDessin = dynamic_cast<ITextesDessines*>(g_pclPasserelle);
    if (!pclVivant || !pclDessin || !cl.bLitPropMultilangue(clElement, PROP_LIBELLE, clTextes)) return;
    std::vector<int> tabParties;
    CVisiteurLibAff clVisiteur(tabParties);
    pclDessin->VisiteTextes(*pclVivant, clVisiteur);
    const CTReference<CEStyleObjBase> clStyle = tabParties.empty() ? nullptr : CreeStyleObjPourElement(&clElement);
    if (!clStyle) return;
    for (const int nPartie : tabParties)
        if (const UINT nIdNom = clStyle->nGetIdNomPartie(dwIdentifiantStyle(nPartie, 0)))
            cl.AjouteErreur(ERRIHM_COULEURS_PROCHES, 0, sTexteRessource(nIdNom));
});
} // namespace
