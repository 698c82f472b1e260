// A table or a list of images becomes a looper: its row holds a control for each column, or an image and its caption.
#include "conversion/controls/successor_rules.h"

#include "conversion/controls/style_part_copy.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/list_box_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_values.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/tables/looper_attributes.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"

#include <algorithm>
#include <array>

// ---- Tables ---------------------------------------------------------------------------------------------------------

namespace {
// What the column leaves to its cells, but for where the inner frame of a cell lies.
void CopieDeCellule(const CEColonneDeTable& clColonne, CEBase& clChamp)
{
    CEBase& clCellule = clColonne.clGetContenu();
    for (const int nId : clCellule.pGetListePropType())
        if (nId != PROP_ATTXINTERNE && nId != PROP_ATTLARGEURINTERNE && !clCellule.sLitProp(nId).bEstVide() &&
            !std::ranges::count(clColonne.pGetListePropType(), nId))
            clChamp.CopiePropAgencementDe(clCellule, nId, nId);
}

std::unique_ptr<CEBase> pCreeChampDeColonne(stSUCCESSION& st, CEColonneDeTable& clColonne)
{
    std::unique_ptr<CEBase> pclChamp(
        CreeEChampSelonType(clColonne.nGetTypeContenu(), st.pclNouveau.get(), nullptr, true));
    if (!pclChamp) return nullptr;
    CEBase& clChamp = *pclChamp;
    clChamp.CopieProprietesDe(clColonne);
    CopieDeCellule(clColonne, clChamp);
    AppliqueGabaritDefaut(clChamp);
    PrendCouleur(clChamp, PROP_COULEUR, st.clSource); // of the texts in all rows
    for (const int nId : {PROP_COULEUR, PROP_COULEURFOND}) PrendCouleur(clChamp, nId, clColonne);
    clChamp.FixeNom(clColonne.sGetNom());
    clChamp.FixeIdentifiantUnique(clColonne.qwGetIdentifiantUnique());
    if (bCacheParAgencement(clColonne)) clChamp.bEcritProp(PROP_VISIBLEINITIAL, 1); // other layouts show the column
    clChamp.CopiePropAgencementDe(clColonne, PROP_TITRE, PROP_LIBELLE);
    if (auto* pclOptions = clChamp.pCastCEChampSelecteurInterrupteurBase(); pclOptions && pclOptions->nGetNbEnfants()) {
        pclOptions->pGetEnfantBase(0)->CopiePropAgencementDe(clColonne, PROP_TITRE, PROP_LIBELLE);
        pclOptions->pGetObjetLibelle()->FixeAffiche(false); // the box says it already
    }
    if (clColonne.nGetNbEnfants() > 0) st.tabPassages.push_back({&clColonne, &clChamp});

    const POINT pt = st.clSource.GetPosition();
    const SIZE taille = clChamp.GetTailleDefaut();
    clChamp.ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
    AjusteAuContenu(clChamp);
    RECT rcCellule{};
    if (clColonne.nGetTypeContenu() == TYPE_IMAGE) {
        const int nHauteur = clColonne.pGetTable()->nGetHauteurLigneTotale(false);
        const RECT rc{pt.x, pt.y, pt.x + clColonne.nGetLargeur(), pt.y + nHauteur};
        const IObjetLibelle* pclLibelle = clChamp.pCastCEChamp()->pGetObjetLibelle();
        const RECT rcCorps = pclLibelle ? pclLibelle->GetRectCorps(rc) : rc;
        clChamp.ModifieRect({rc.left, rc.top, rc.right, rc.bottom + nHauteur - rcCorps.nHauteur()});
    } else if (clColonne.nGetTypeContenu() == TYPE_SUPERCHAMP && clColonne.bGetRectClient(rcCellule))
        clChamp.ModifieRect(rcCellule);
    return pclChamp;
}
} // namespace

bool bCreeZoneDeTable(stSUCCESSION& st)
{
    constexpr LONG HAUTEUR_COLONNE = 400;
    if (!bCreeNeuf(st)) return false;
    auto& clZone = static_cast<CEChampZoneRepete&>(*st.pclNouveau);
    CopiePartiesStyle(st.clSource, clZone);
    PrendCouleur(clZone, PROP_COULEURFOND, st.clSource);
    const RECT rcSource = st.clSource.GetRect();
    clZone.ModifieRect(rcSource);

    CElementSelectionArrayEx tabAlignes;
    int nOrdre = 0;
    for (CEColonneDeTable* pclColonne : st.clSource.pCastCEChampTableBase()->tabGetColonnes()) {
        std::unique_ptr<CEBase> pclChamp = pCreeChampDeColonne(st, *pclColonne);
        if (!pclChamp) continue;
        pclChamp->bEcritProp(PROP_ORDRE, ++nOrdre);
        if (pclChamp->nGetTypeElement() != TYPE_SUPERCHAMP) tabAlignes.Add(pclChamp.get());
        clZone.AjouteEnfant(pclChamp.release(), -1);
    }
    const auto Aligne = [&](int nReference) {
        if (tabAlignes.GetSize() > 1)
            CAligneFen().Aligne(tabAlignes, ALIGNE_GAUCHES | ALIGNE_LARGEUR, nReference, *st.clSource.pGetFenetre());
    };
    Aligne(REFERENCE_GRANDLIBELLE);
    for (CElementSelection* pcl : tabAlignes) AjusteAuLibelle(*static_cast<CEBase*>(pcl)->pCastCEChamp(), false);
    Aligne(REFERENCE_LIBELLE);
    const RECT rc = clZone.DisposeChampsLigne(std::max(HAUTEUR_COLONNE, rcSource.nHauteur()));
    const RECT rcLigne = clZone.GetRectInterne();
    clZone.ModifieRect(rc);
    clZone.ModifieRectInterne({rcLigne.left, rcLigne.top, rc.right, rc.bottom}); // the first row holds all of them
    for (auto& [pclDe, pclVers, decalage] : st.tabPassages)
        if (RECT rcDe, rcVers = pclVers->GetRect(); pclDe->bGetRectClient(rcDe))
            decalage = {rcVers.left - rcDe.left, rcVers.top - rcDe.top};
    return true;
}

bool bCompleteZoneDeTable(const stSUCCESSION&, CEBase& clZone, CDocEdite&)
{
    AjusteAuContenu(clZone);
    return true;
}

// ---- Lists of images ------------------------------------------------------------------------------------------------

namespace {
constexpr int ENHAUT = 0;
constexpr DWORD STYLE_LIBELLE = 0x1402B, STYLE_CADRAGEH = 0x1402C, STYLE_CADRAGEV = 0x1402D; // of its cells

int nLitStyleCellule(const CEBase& clListe, DWORD dwStyle, int nDefaut)
{
    CAny clValeur;
    return bLitProprieteStyleChamp(clListe, dwStyle, clValeur) && !clValeur.bEstVide() ? clValeur.nVersEntier()
                                                                                       : nDefaut;
}

// From the corner of a cell.
struct stCELLULE
{
    explicit stCELLULE(const CEBase& clListe)
    {
        const int cx = clListe.nLitProp(PROP_ATTLARGEURIMAGE), cy = clListe.nLitProp(PROP_ATTHAUTEURIMAGE),
                  nX = clListe.nLitProp(PROP_ATTBORDUREHORIZONTALE), nY = clListe.nLitProp(PROP_ATTBORDUREVERTICALE);
        rcImage = {nX, nY, nX + cx, nY + cy};
        rcItem = {0, 0, rcImage.right + nX, rcImage.bottom + nY};
        RECT rc;
        const CEChamp* pclChamp = const_cast<CEBase&>(clListe).pCastCEChamp();
        if (pclChamp && pclChamp->bGetRectZone(ZONE_PASITEM, -1, rc)) rcItem = {0, 0, rc.nLargeur(), rc.nHauteur()};
    }
    RECT rcItem, rcImage;
};

std::unique_ptr<CEBase> pCreeDansCellule(CEBase& clZone, int nType, RECT rc)
{
    std::unique_ptr<CEBase> pclChamp(CreeEChampSelonType(nType, &clZone, nullptr, true));
    if (!pclChamp) return nullptr;
    AppliqueGabaritDefaut(*pclChamp);
    clZone.pGetObjetFenetre()->NommeElementUnique(*pclChamp, {});
    const RECT rcLigne = clZone.GetRectInterne();
    pclChamp->ModifieRect(
        {rc.left + rcLigne.left, rc.top + rcLigne.top, rc.right + rcLigne.left, rc.bottom + rcLigne.top});
    return pclChamp;
}

// The image shows as it did in the list, but for the way that it is fitted.
CAny clOptionImage(const CEBase& clListe)
{
    constexpr DWORD AJUSTEE = 10, MASQUE = 0xFFFF;
    auto tabOptions = stRecordValeur<std::array<DWORD, 10>>(clListe.LitPropValeur(PROP_ATTOPTIONIMAGELISTVIEW));
    tabOptions[0] = (tabOptions[0] & ~MASQUE) | AJUSTEE;
    return clValeurRecord(tabOptions);
}

std::unique_ptr<CEBase> pCreeImage(const CEBase& clListe, CEBase& clZone, const stCELLULE& stCellule)
{
    auto pclImage = pCreeDansCellule(clZone, TYPE_IMAGE, stCellule.rcImage);
    if (!pclImage) return nullptr;
    pclImage->bEcritProp(PROP_ATTOPTIONIMAGE, clOptionImage(clListe));
    pclImage->CopiePropAgencementDe(const_cast<CEBase&>(clListe), PROP_ATTIMAGEDEFAUT, PROP_VALEURINITIALE);
    pclImage->bEcritProp(PROP_ATTCLICABLE, 0);
    if (const CXYString s = sGetLiaison(clListe, PROP_RUBRIQUEAFFICHEEIMAGE); !s.bEstVide())
        pclImage->bEcritProp(PROP_LIENOB, s);
    return pclImage;
}

std::unique_ptr<CEBase> pCreeLegende(const CEBase& clListe, CEBase& clZone, const stCELLULE& stCellule)
{
    constexpr int MARGE = 2;
    RECT rc = stCellule.rcItem;
    const int nCadrageV = nLitStyleCellule(clListe, STYLE_CADRAGEV, CADRAGE_BAS);
    if (nCadrageV == ENHAUT)
        rc.bottom = stCellule.rcImage.top;
    else
        rc.top = stCellule.rcImage.bottom;
    rc = {rc.left + MARGE, rc.top + MARGE, std::max(rc.left + MARGE, rc.right - MARGE),
          std::max(rc.top + MARGE, rc.bottom - MARGE)};
    auto pclLegende = pCreeDansCellule(clZone, TYPE_LIBELLE, rc);
    if (!pclLegende) return nullptr;
    PrendCouleur(*pclLegende, PROP_COULEUR, clListe);
    pclLegende->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sItemExemple(1).sGetChaine()));
    pclLegende->bEcritProp(PROP_CADRAGEH, nLitStyleCellule(clListe, STYLE_CADRAGEH, CADRAGE_CENTRE));
    pclLegende->bEcritProp(PROP_CADRAGEV, nCadrageV);
    if (const CXYString s = sGetLiaison(clListe, PROP_RUBRIQUEAFFICHEE); !s.bEstVide())
        pclLegende->bEcritProp(PROP_LIENOB, s);
    pclLegende->CopiePropAgencementDe(const_cast<CEBase&>(clListe), PROP_PROPUNICODE, PROP_PROPUNICODE);
    return pclLegende;
}

void LieAttribut(CEBase& clAttribut, CEBase* pclChamp, int nPropriete)
{
    if (!pclChamp) return;
    clAttribut.bEcritProp(PROP_ATTCHAMPASSOCIE, pclChamp->sGetNom());
    clAttribut.bEcritProp(PROP_ATTPROPASSOCIE, nPropriete);
    clAttribut.CopiePropAgencementDe(*pclChamp, PROP_LIENOB, PROP_LIENOB);
}
} // namespace

bool bCreeZoneDeListe(stSUCCESSION& st)
{
    constexpr int ANCREES = 1, EN_AFFICHAGE = 1, SELECTION_MULTIPLE = 4, SELECTION_SIMPLE = 3;
    if (!bCreeNeuf(st)) return false;
    CEBase& clZone = *st.pclNouveau;
    CopiePartiesStyle(st.clSource, clZone);
    AppliqueGabaritDefaut(clZone);
    PrendCouleur(clZone, PROP_COULEURFOND, st.clSource);
    clZone.ModifieRect(st.clSource.GetRect());
    const RECT rcItem = stCELLULE(st.clSource).rcItem;
    const std::pair<int, int> VALEURS[] = {
        {PROP_HAUTEURLIGNE, rcItem.bottom},
        {PROP_ATTLARGEURCOL, rcItem.right},
        {PROP_ATTMODEANCRAGECOLZR, ANCREES},
        {PROP_ETATINITIAL, EN_AFFICHAGE},
        {PROP_ATTMODESAISIE, st.clSource.nLitProp(PROP_ATTMULTISELECTION) ? SELECTION_MULTIPLE : SELECTION_SIMPLE}};
    for (const auto& [nId, nValeur] : VALEURS) clZone.bEcritProp(nId, nValeur);
    return true;
}

bool bCompleteZoneDeListe(const stSUCCESSION& st, CEBase& clElement, CDocEdite& clDoc)
{
    constexpr UINT LIBELLE = 1161, IMAGE = 2597;
    constexpr int SANS_LIBELLE = -1;
    auto& clZone = static_cast<CEChampZoneRepete&>(clElement);
    const stCELLULE stCellule(st.clSource);
    const auto pPose = [&](std::unique_ptr<CEBase> pcl) {
        CEBase* pclChamp = pcl.get();
        return pclChamp && bAjoute(clDoc, clZone, std::move(pcl)) ? pclChamp : nullptr;
    };
    CEBase* const pclImage = pPose(pCreeImage(st.clSource, clZone, stCellule));
    CEBase* const pclLegende = nLitStyleCellule(st.clSource, STYLE_LIBELLE, SANS_LIBELLE) == SANS_LIBELLE
                                   ? nullptr
                                   : pPose(pCreeLegende(st.clSource, clZone, stCellule));

    std::vector<CDescriptionAttribut> tabAttributs;
    for (const UINT nNom : {LIBELLE, IMAGE})
        tabAttributs.push_back(
            {.sNom = sNomSelonCharte(CEAttributZone::TYPE, sTexteRessource(static_cast<int>(nNom)))});
    if (!clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncAttributZone>(clZone, std::move(tabAttributs), std::vector<int>{}), nullptr))
        return false;
    LieAttribut(*clZone.pGetEnfantBase(0), pclLegende, PROP_LIBELLE);
    LieAttribut(*clZone.pGetEnfantBase(1), pclImage, PROP_VALEUR);
    return true;
}
