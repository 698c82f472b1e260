/*
 * Applies a style of a sheet to an element, and finds which style that is: by name, by the default
 * of its kind, or by likeness. Nearly all paths end in bAppliqueGabaritChamp, which overwrites the
 * looks. Small guard objects therefore take what must survive before the style is read, and give
 * it back afterwards in a fixed order. The link to the style holds the identifiers of sheet and
 * style and a checksum; stSTYLESUIVI follows it, and ActualiseStyle applies the style again once
 * the checksum differs. Other methods build a model control from the followed style, and compare
 * the element with it to find what is its own.
 */
#include "templates/model/default_look.h"

#include "base/files/paths.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_state.h"
#include "elements/looks/style_values.h"
#include "elements/window/window_element.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/part_style.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
class CSuitRepertoire final : public CModifRep_ChangeRepertoireDependance
{
public:
    using CModifRep_ChangeRepertoireDependance::CModifRep_ChangeRepertoireDependance;

    void ModifieChemin(CXYString& sChemin) override
    {
        // A path that already lies in the new folder is left alone. With C:\A changed to C:\A\B,
        // the file C:\A\B\x.png lies in both folders and would be moved a second time.
        if (!bCheminDansRepertoire(m_sAncien, sChemin) || bCheminDansRepertoire(m_sNouveau, sChemin)) return;
        CModifRep_ChangeRepertoireDependance::ModifieChemin(sChemin);
        m_bChange = true;
    }

    bool m_bChange = false;
};

void Lie(CEChamp& clChamp, const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle, bool bGardeSurcharges)
{
    CListeSurchargeStyle& clLien = clChamp.clGetSurchargesStyle();
    // A link needs a sheet and an identifier other than 0. The checksum noted here is the one that
    // bChange compares later. Without a link, the control takes over the style's own overrides,
    // unless it keeps its own.
    if (pclFeuille && clStyle.dwIdentifiant)
        clLien.InitialiseDepuisGabarit({pclFeuille->qwGetIdentifiant(), clStyle.dwIdentifiant, clStyle.dwCRC},
                                       clStyle.sNom, bGardeSurcharges);
    else if (!bGardeSurcharges)
        clLien.Copie(clStyle.clSurcharges);
    clLien.MiseAJourBlocInfo(clChamp.clGetInfo());
}

// What a control is arranged by. Its direction goes with its size, and so does the width of the titles of a table whose
// records stand side by side: in a style that is the height of those above columns. The rest changes only when a style
// is chosen that was made of another kind than new controls are: one made of a bar, or of tabs with their headers
// above, says nothing of dials, or of headers elsewhere.
class CGardeDisposition
{
public:
    // Has to be built while the control still has its former looks. The style counts as chosen
    // when neither the overrides nor the arrangement are to be kept.
    CGardeDisposition(CEChamp& clChamp, DWORD dwOptions)
        : m_clChamp(clChamp), m_bChoisi(!(dwOptions & (GABARIT_GARDESURCHARGES | GABARIT_GARDEDISPOSITION)))
    {
        if ((dwOptions & GABARIT_GARDETAILLE) && clChamp.bOrientationSelonForme()) Garde(m_tabSens, PROP_VERTICAL);
        const CEChampTableBase* pclTable = dwOptions & GABARIT_GARDETAILLE ? clChamp.pCastCEChampTableBase() : nullptr;
        if (pclTable && !pclTable->bSensVertical()) m_nLargeurTitres = pclTable->nGetHauteurTitre();
        // A chosen style that is applied in full decides the kind by itself, so nothing is kept
        // for it.
        if (m_bChoisi && (dwOptions & GABARIT_TOUT)) return;
        for (const int nId : {PROP_TYPEJAUGE, PROP_ATTJAUGECIRCULAIRELCD, PROP_ATTPOSVOLET}) Garde(m_tabGenre, nId);
    }

    void Rend() const
    {
        const auto bDuStyle = [&](const auto& valeur) { return m_clChamp.nLitProp(valeur.first) != 0; };
        // By now the properties have the style's values. If a chosen style has one of them other
        // than 0, it was made of a special kind and its values stay; if all are 0, the control
        // gets its own back.
        if (!m_bChoisi || std::ranges::none_of(m_tabGenre, bDuStyle)) Rend(m_tabGenre);
        Rend(m_tabSens);
        if (m_nLargeurTitres) m_clChamp.pCastCEChampTableBase()->FixeHauteurTitre(m_nLargeurTitres);
    }

private:
    using CValeurs = std::vector<std::pair<int, CAny>>;

    void Garde(CValeurs& tab, int nId)
    {
        // A property that the control doesn't have can't be read, and so isn't written back
        // either.
        if (CAny clValeur; m_clChamp.LitPropElement(nId, clValeur)) tab.emplace_back(nId, clValeur);
    }
    void Rend(const CValeurs& tab) const
    {
        for (const auto& [nId, clValeur] : tab)
            if (m_clChamp.nLitProp(nId) != clValeur.nVersEntier()) m_clChamp.bEcritProp(nId, clValeur);
    }

    CEChamp& m_clChamp;
    const bool m_bChoisi;
    CValeurs m_tabSens, m_tabGenre;
    int m_nLargeurTitres = 0;
};

// Most types list a gradient among their looks, so that it is an override itself. Where they don't, it goes with the
// colour of its ground.
class CGardeDegrades
{
public:
    CGardeDegrades(CEChamp& clChamp, bool bGarde) : m_clChamp(clChamp)
    {
        const CListeSurchargeStyle& clListe = clChamp.clGetSurchargesStyle();
        // Without bGarde the loop ends at once, with nothing to give back.
        for (int i = 0; const CStyleSurchargeElem* pcl = bGarde ? clListe.pGetSurcharge(i) : nullptr; ++i) {
            const std::uint32_t dw = pcl->nGetAttribut();
            const int nAttribut = nAttributStyle(dw);
            if (nAttribut != ATTRIBUT_COULEURFOND && nAttribut != ATTRIBUT_COULEURJAUGE) continue;
            CAny clValeur;
            // Puts the gradient's attribute in place of the colour's in the identifier, with the
            // same part and state. If the type lists that, it can be an override itself, and needs
            // no care here.
            if (bLitProprieteStyleChamp(clChamp, dwSansAcces(dw) - nAttribut + ATTRIBUT_DEGRADE, clValeur)) continue;
            for (const int n : {ATTRIBUT_AVECDEGRADE, ATTRIBUT_DEGRADE})
                if (clChamp.pGetObjetChamp()->bLitAttribut(nPartieStyle(dw), n, nEtatStyle(dw), clValeur))
                    m_tabValeurs.push_back({{nPartieStyle(dw), n, nEtatStyle(dw)}, clValeur});
        }
    }

    // Runs after the overrides are restored, so that writing the ground's colour can't undo the
    // gradient.
    void Rend() const
    {
        for (const auto& [st, clValeur] : m_tabValeurs)
            m_clChamp.pGetObjetChamp()->EcritAttribut(st.nPartie, st.nAttribut, st.nEtat, clValeur);
    }

private:
    CEChamp& m_clChamp;
    std::vector<std::pair<stPLACESTYLE, CAny>> m_tabValeurs;
};

// A colour for the inner frame is one for the outlines of the tabs, too, where they are written together. They stay
// apart in a control in which only the frame got it.
class CGardeContours
{
public:
    // Notes only the places where outline and frame differ before the style comes. The values are
    // still empty: PrendDuStyle fills them once the style is in, and Rend writes them after the
    // overrides.
    CGardeContours(CEChamp& clChamp, bool bGarde) : m_clLooks(*clChamp.pGetObjetChamp())
    {
        const int nType = clChamp.nGetTypeElement();
        if (!bGarde || (nType != TYPE_ONGLET && nType != TYPE_RUBAN)) return;
        for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF})
            for (const int nAttribut : {ATTRIBUT_COULEUR, ATTRIBUT_COULEUR2})
                if (nLitStyle(m_clLooks, {nPartie, nAttribut}) !=
                    nLitStyle(m_clLooks, {PARTIE_CADREINTERNE, nAttribut}))
                    m_tabValeurs.push_back({{nPartie, nAttribut}, {}});
    }

    // Has to run between reading the style and restoring the overrides. If the style has grey
    // outlines and the control a red frame, restoring makes both red; the grey taken here lets
    // Rend put the outlines right.
    void PrendDuStyle()
    {
        for (auto& [st, clValeur] : m_tabValeurs) m_clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, clValeur);
    }
    void Rend() const
    {
        for (const auto& [st, clValeur] : m_tabValeurs) m_clLooks.EcritAttribut(st.nPartie, st.nAttribut, 0, clValeur);
    }

private:
    IApparence& m_clLooks;
    std::vector<std::pair<stPLACESTYLE, CAny>> m_tabValeurs;
};

constexpr DWORD PLACE_LIBELLE = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE);

// Whether the caption stands elsewhere than its style or, without one, new controls have it.
bool bPlaceLibelleChoisie(const CEChamp& clChamp)
{
    // With a style, an override for the position is the sign of a choice. Without one, the
    // position is compared with that of a fresh control of the same type under the same parent; if
    // either can't be read, nothing counts as chosen.
    const CListeSurchargeStyle& clLien = clChamp.clGetSurchargesStyle();
    if (clLien.GetGabarit().dwA) return clLien.pChercheSurchargeStyle(PLACE_LIBELLE);
    const std::unique_ptr<CEBase> pclNeuf(
        CreeEChampSelonType(clChamp.nGetTypeElement(), clChamp.pGetParentBase(), nullptr, true));
    CAny clPlace, clNeuve;
    return pclNeuf && bLitProprieteStyleChamp(clChamp, PLACE_LIBELLE, clPlace) &&
           bLitProprieteStyleChamp(*pclNeuf, PLACE_LIBELLE, clNeuve) && !clPlace.bEgal(clNeuve);
}

// A caption that keeps its place, maybe that of the hint, stays aligned for it, and stays there whenever the style is
// applied again.
class CGardePlaceLibelle
{
public:
    // Takes the side, the alignments and the hint setting while they are still the control's own.
    explicit CGardePlaceLibelle(CEChamp& clChamp)
        : m_clChamp(clChamp),
          m_clLooks(*clChamp.pGetObjetChamp()),
          m_bACote(bLibelleACote(clChamp)),
          m_nConseil(nLitStyle(m_clLooks, CONSEIL))
    {
        for (const int nAttribut : {ATTRIBUT_ALIGNEMENTH, ATTRIBUT_ALIGNEMENTV})
            m_tabCadrages.emplace_back(nAttribut, nLitStyle(m_clLooks, {PARTIE_LIBELLE, nAttribut}));
    }

    // The style's values are noted first, since the lines below and the restored geometry
    // overwrite them. The former alignments return only if the caption would otherwise change
    // between beside and not beside the control.
    void Rend()
    {
        for (const DWORD dw : {PLACE_LIBELLE, dwIdentifiantStyle(CONSEIL.nPartie, CONSEIL.nAttribut)})
            if (CAny cl; bLitProprieteStyleChamp(m_clChamp, dw, cl)) m_tabDuStyle.emplace_back(dw, cl);
        if (nLitStyle(m_clLooks, CONSEIL) != m_nConseil) EcritStyle(m_clLooks, CONSEIL, m_nConseil);
        m_clChamp.pGetObjetLibelle()->FixeAffiche(true);
        if (bLibelleACote(m_clChamp) == m_bACote) return;
        for (const auto& [nAttribut, nValeur] : m_tabCadrages)
            EcritStyle(m_clLooks, {PARTIE_LIBELLE, nAttribut}, nValeur);
    }

    // Comes after Lie, which may replace the list that these overrides go into, and after the
    // geometry is restored, as it compares the final values. If Rend didn't run, there is nothing
    // to compare and no override is added.
    void Note() const // what the style has otherwise
    {
        for (const auto& [dw, clDuStyle] : m_tabDuStyle) {
            CAny clValeur;
            bLitProprieteStyleChamp(m_clChamp, dw, clValeur);
            if (!clValeur.bEgal(clDuStyle)) pAjouteStyleSurchargeElem(m_clChamp, dw, clDuStyle);
        }
    }

private:
    static constexpr stPLACESTYLE CONSEIL{PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL};

    CEChamp& m_clChamp;
    IApparence& m_clLooks;
    const bool m_bACote;
    const int m_nConseil;
    std::vector<std::pair<int, int>> m_tabCadrages;
    std::vector<std::pair<DWORD, CAny>> m_tabDuStyle;
};
} // namespace

// Looks up the sheet by its identifier and then the style in it. An identifier of 0 means that no
// style is followed; a sheet or style that isn't found leaves no style either.
stSTYLESUIVI::stSTYLESUIVI(const CEBase& clElement)
{
    const CListeSurchargeStyle::stGABARIT& st = clElement.clGetSurchargesStyle().GetGabarit();
    if (st.dwA) clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle);
    if (clFeuille) pclStyle = clFeuille->pGetGabaritParIdentifiant(st.dwA);
}

// A style that can't be found counts as unchanged, so that the element keeps the looks it has.
bool stSTYLESUIVI::bChange(const CEBase& clElement) const
{
    return pclStyle && pclStyle->dwCRC != clElement.clGetSurchargesStyle().GetGabarit().dwB;
}

// Touches only elements that follow a style of that very sheet. They keep their looks and lose the
// link, its overrides and the name in the live object.
bool bQuitteFeuille(CEBase& clElement, std::uint64_t qwFeuille)
{
    CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    if (!clLien.GetGabarit().dwA || clLien.GetGabarit().qwStyle != qwFeuille) return false;
    clLien.Vide();
    if (IObjetVivant* pclVivant = clElement.pGetObjetAssocie()) pclVivant->FixeNomGabarit({});
    return true;
}

// True only when at least one path was really changed; an empty former folder, or the same folder,
// changes nothing.
bool bSuitRepertoireFeuille(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sAncien.bEstVide() || bMemeCheminSansAntislashFinal(sAncien, sNouveau)) return false;
    CSuitRepertoire clModif(sAncien, sNouveau);
    ChangeDependancesElement(clElement, clModif);
    return clModif.m_bChange;
}

// Styles of switches have nothing for a title: it gets the letters of the texts beside the switch.
static void EcritTitreBascule(CEChamp& clBascule)
{
    auto& clObjet = *clBascule.pGetObjetChamp();
    for (const int nAttribut : {ATTRIBUT_POLICE, ATTRIBUT_COULEURTEXTE})
        if (CAny cl; clObjet.bLitAttribut(PARTIE_EXTERNEOUI, nAttribut, 0, cl))
            clObjet.EcritAttribut(PARTIE_LIBELLE, nAttribut, 0, cl);
}

// Null for an element that follows no style.
static std::unique_ptr<CEChamp> pCreeSelonStyle(const CEBase& clElement)
{
    // The style is applied to the model as to any control, not merely read, so that its paths and
    // the colours of its sheet are settled as well. The null of an unfollowed style, or of a
    // failure, is an answer that callers have to handle.
    const stSTYLESUIVI st(clElement);
    std::unique_ptr<CEChamp> pclModele = st.pclStyle ? st.pclStyle->pCreeChamp() : nullptr;
    const bool bDonne =
        pclModele && bAppliqueGabaritChamp(*pclModele, st.clFeuille.pclGet(), *st.pclStyle, GABARIT_APERCU);
    return bDonne ? std::move(pclModele) : nullptr;
}

// A button keeps its own picture against a style that has one.
static bool bImageDuStyle(const CEBase& clElement, int nPropriete)
{
    if (clElement.nGetTypeElement() != TYPE_BOUTON || nPropriete != PROP_IMAGE) return false;
    const std::unique_ptr<CEChamp> pclModele = pCreeSelonStyle(clElement);
    return pclModele && !pclModele->sLitProp(PROP_IMAGE).bEstVide();
}

// A picture is the button's own if an override for it is on record, or if the style brings no
// picture. The override is looked up first, which spares building a model.
bool bImagePropre(const CEChamp& clChamp)
{
    if (clChamp.nGetTypeElement() != TYPE_BOUTON || clChamp.sLitProp(PROP_IMAGE).bEstVide()) return false;
    OnStack<CStyleSurchargeElem> clImage;
    clImage.FixeIndice(PROP_IMAGE, {});
    return clChamp.clGetSurchargesStyle().pChercheSurcharge(clImage) || !bImageDuStyle(clChamp, PROP_IMAGE);
}

// Compares the file names without their folders, so that the same picture counts as equal after
// its sheet has moved.
static bool bMemeFichier(const CXYString& sImage, const CXYString& sAutre)
{
    return CXYString(pGetNomFichier(sImage)).bEgalSouple(pGetNomFichier(sAutre));
}

// Only a ground picture without several states and without the stretching in nine parts can count.
// It is the button's own if no model can be made from a style, or the model has another file.
bool bPhotoPropre(const CEChamp& clChamp)
{
    const CXYString sFond = clChamp.nGetTypeElement() == TYPE_BOUTON ? clChamp.sLitProp(PROP_IMAGEFOND) : CXYString();
    if (sFond.bEstVide() || clChamp.nLitProp(PROP_IMAGEFOND_ETAT) > 1 ||
        clChamp.nLitProp(PROP_ATTMODEETIREMENTIMAGE) == ETIREMENT_9IMAGES)
        return false;
    const std::unique_ptr<CEChamp> pclModele = pCreeSelonStyle(clChamp);
    return !pclModele || !bMemeFichier(pclModele->sLitProp(PROP_IMAGEFOND), sFond);
}

// Goes in three stages: note what is to survive, read the style over the control, then give back
// and link. The guards read the control when they are built, so they must all stand before
// bDonneAChamp. The result tells whether the looks could be read; when they couldn't, the link
// stays as it was, while the kept values are still written back.
bool bAppliqueGabaritChamp(CEBase& clElement, const CGabaritFile* pclFeuille, const CGabaritChamp& clStyle,
                           DWORD dwOptions)
{
    CEChamp* pclChamp = clElement.pCastCEChamp();
    if (!pclChamp || !pclChamp->bTypeCompatible(clStyle.nType)) return false;
    if (clStyle.dwOptions & CGabaritChamp::OPTION_STYLESEUL) dwOptions |= GABARIT_STYLESEUL;
    if ((dwOptions & GABARIT_GARDEIMAGE) && !bImagePropre(*pclChamp)) dwOptions &= ~GABARIT_GARDEIMAGE;
    const bool bGardeSurcharges = dwOptions & GABARIT_GARDESURCHARGES;
    CListeSurchargeStyle& clLien = pclChamp->clGetSurchargesStyle();
    // Without a style there was nothing to choose against, and the common colours then go even if
    // overrides are kept.
    const bool bGardeCouleurs = // chosen against its style
        bGardeSurcharges && !(dwOptions & GABARIT_RENDCOULEURS) && clLien.GetGabarit().dwA;
    // Puts the present values into the overrides, from where RestaureValeurs writes them back
    // after the style has replaced them.
    if (bGardeSurcharges) clLien.MemoriseValeurs(*pclChamp);
    stGEOMETRIELIBELLE stLibelle;
    // A caption that wasn't seen has no place to keep: it comes where the style has it.
    const bool bLibelle = (dwOptions & GABARIT_GARDELIBELLE) && pclChamp->bSauveGeometrieLibelle(stLibelle) &&
                          pclChamp->pGetObjetLibelle()->bAffiche(),
               bPlaceDuStyle = bLibelle && !(dwOptions & (GABARIT_STYLESEUL | GABARIT_GARDEDISPOSITION)) &&
                               !bPlaceLibelleChoisie(*pclChamp);

    const bool bLibelleEtaitACote = bLibelleACote(*pclChamp);
    const CGardeDisposition clDisposition(*pclChamp, dwOptions);
    const CGardeDegrades clDegrades(*pclChamp, bGardeSurcharges);
    CGardeContours clContours(*pclChamp, bGardeSurcharges);
    CGardePlaceLibelle clPlace(*pclChamp);
    const CXYString sRepertoire = pclFeuille ? pclFeuille->GetRepertoireFichier() : CXYString();
    const bool bLu = clStyle.bDonneAChamp(*pclChamp, sRepertoire, dwOptions);
    clDisposition.Rend();
    // The looks hold paths in the folder that the sheet was saved with; they are turned to the
    // folder where it lies now.
    if (bLu && pclFeuille) bSuitRepertoireFeuille(*pclChamp, pclFeuille->sGetRepertoireEnregistre(), sRepertoire);
    if (bLu && pclFeuille) pclFeuille->AppliqueCouleursSerie(*pclChamp);
    if (bLu && pclFeuille && !bGardeCouleurs) RetireCouleursCommunes(*pclChamp);
    if (bLu && pclFeuille && pclChamp->nGetTypeElement() == TYPE_BASCULE) EcritTitreBascule(*pclChamp);
    // Only the position in the saved geometry is replaced, so that the restored caption has the
    // style's place and otherwise its former geometry.
    if (bPlaceDuStyle) stLibelle.nPosition = pclChamp->pGetObjetLibelle()->nGetModePosition();
    if (bLibelle && !bPlaceDuStyle) clPlace.Rend();
    if (bLibelle) {
        pclChamp->RestaureGeometrieLibelle(stLibelle);
        SuitCoteLibelle(*pclChamp, bLibelleEtaitACote);
    }
    if (bLu && !(dwOptions & GABARIT_SANSLIEN)) {
        // The link comes first, because the two steps after it add overrides to its list.
        Lie(*pclChamp, pclFeuille, clStyle, bGardeSurcharges);
        clPlace.Note();
        if (dwOptions & GABARIT_GARDEIMAGE) GardeImagePropre(*pclChamp);
    }
    clContours.PrendDuStyle();
    // Has to follow Lie, which may set the list up anew, and precede the two guards below, which
    // correct what restoring the colours changed beside them.
    if (bGardeSurcharges) clLien.RestaureValeurs(*pclChamp);
    clContours.Rend();
    clDegrades.Rend();
    pclChamp->ReappliqueStyle();
    return bLu;
}

// Does nothing while the checksums agree. Applying the style notes the new checksum, so that a
// second call finds no change.
void ActualiseStyle(CEBase& clElement)
{
    if (const stSTYLESUIVI st(clElement); st.bChange(clElement))
        bAppliqueGabaritChamp(clElement, st.clFeuille.pclGet(), *st.pclStyle, GABARIT_USUEL | GABARIT_GARDESURCHARGES);
}

// With those looks in place of its own.
static const CGabaritChamp* pChercheSelon(const CEBase& clLooks, const CEBase& clElement, const CGabaritFile& clFeuille,
                                          int nGenre)
{
    // The sheet's default for the kind wins, but only with exactly the same type. Otherwise the
    // sheet looks for the best match to the element's state, taken with the looks of clLooks.
    const int nType = clElement.nGetTypeElement();
    const CGabaritChamp* pclDefaut = clFeuille.pGetChampParDefaut(nGenre);
    if (pclDefaut && pclDefaut->nType == nType) return pclDefaut;
    return clFeuille.pChercheMeilleurChampPourDemande(nType, nGenre, stGetEtatAvecStyle(clElement, clLooks));
}

// A control has what the template of its window gives to all new ones: nobody chose that for it, and so another
// template gives it what new ones get there, however that looks.
const CGabaritChamp* pChercheChampGabarit(const CEBase& clElement, const CGabaritFile& clFeuille, int nGenre)
{
    if (nGenre == 0) nGenre = clElement.nCodeTypeCorrespondant(true);
    const stSTYLESUIVI st(clElement);
    // Asked only of an element without overrides whose style comes from its window's present
    // template, when that isn't the sheet to search.
    if (st.pclStyle && st.clFeuille.pclGet() != &clFeuille && st.clFeuille.pclGet() == pGetGabaritFenetre(clElement) &&
        clElement.clGetSurchargesStyle().nGetNb() == 0)
    {
        const std::unique_ptr<CEBase> pclNeuf(
            CreeEChampSelonType(clElement.nGetTypeElement(), clElement.pGetParentBase(), nullptr, true));
        // A fresh control stands in for the element. If the search in the former template leads to
        // the very style that the element has, the same fresh looks are used for the new sheet;
        // otherwise the element's own looks decide.
        if (pclNeuf && pChercheSelon(*pclNeuf, clElement, *st.clFeuille, nGenre) == st.pclStyle)
            return pChercheSelon(*pclNeuf, clElement, clFeuille, nGenre);
    }
    return pChercheSelon(clElement, clElement, clFeuille, nGenre);
}

// By name, the name of the replaced style is tried before that of the live object, and the first
// one with a compatible type is taken. If neither fits, the usual search follows. The arrangement
// is kept in both cases, as nobody picked this style for the control.
bool bReappliqueGabarit(CEBase& clElement, const CGabaritFile& clFeuille, int nGenre, DWORD dwOptions)
{
    const CGabaritChamp* pclStyle = nullptr;
    if (dwOptions & GABARIT_PARNOM)
        for (const CXYString& s : {clElement.clGetSurchargesStyle().sGetNomRemplace(), clElement.sGetNomObjetChamp()})
            if (const CGabaritChamp* pcl = pclStyle ? nullptr : clFeuille.pGetGabaritParNom(s);
                pcl && clElement.bTypeCompatible(pcl->nType))
                pclStyle = pcl;
    if (!pclStyle) pclStyle = pChercheChampGabarit(clElement, clFeuille, nGenre);
    return pclStyle && bAppliqueGabaritChamp(clElement, &clFeuille, *pclStyle,
                                             (dwOptions & ~GABARIT_PARNOM) | GABARIT_GARDEDISPOSITION);
}

bool bCodeOrdinaire(int nCode)
{
    // Has to stay in ascending order, because binary_search relies on it.
    constexpr int s_tabCodes[] = {0,  1,  13, 14, 15,  17,  18,  19,  20,  21,  22,  23,  24,  25,  26,  27,  28,
                                  29, 30, 34, 35, 36,  37,  39,  42,  52,  54,  55,  57,  59,  60,  62,  66,  67,
                                  68, 69, 70, 71, 73,  74,  76,  81,  82,  83,  86,  87,  89,  90,  91,  93,  94,
                                  95, 96, 98, 99, 101, 102, 104, 105, 107, 108, 110, 112, 113, 114, 115, 117, 118};
    return std::ranges::binary_search(s_tabCodes, nCode);
}

CGabaritFile* pGetGabaritFenetre(const CEBase& clElement)
{
    CEFenetre* pclFenetre = clElement.pGetFenetre();
    if (!pclFenetre) return nullptr;
    const CTReference<CGabaritFile> clFeuille =
        pGetGabaritManager()->pGetStyleParIdentifiant(pclFenetre->qwGetIdentifiantGabarit());
    // The window is given the sheet before the local reference ends with this method: the pointer
    // returned holds no reference of its own.
    pclFenetre->RetientFeuilleGabarit(clFeuille.pclGet());
    return clFeuille.pclGet();
}

// True means that the project has a default for this kind and exactly this type, whatever applying
// it gave. The caller then doesn't turn to the window's template.
bool bAppliqueDefautProjet(CEBase& clElement, int nGenre, DWORD dwOptions)
{
    const CTReference<CGabaritFile> clProjet = pGetGabaritManager()->pGetFeuilleStyle();
    const CGabaritChamp* pclChoisi =
        clProjet ? clProjet->pGetChampParDefaut(nGenre ? nGenre : clElement.nCodeTypeCorrespondant(true)) : nullptr;
    if (!pclChoisi || pclChoisi->nType != clElement.nGetTypeElement()) return false;
    bAppliqueGabaritChamp(clElement, clProjet.pclGet(), *pclChoisi, dwOptions);
    return true;
}

void AppliqueGabaritDefaut(CEBase& clElement, int nGenre, DWORD dwOptions)
{
    // The dropped-down element gets its own default first, with the kind 0, so that the kind is
    // derived from itself and not from its owner.
    if (CEBase* pclDeroule = pGetDeroule(clElement)) AppliqueGabaritDefaut(*pclDeroule, 0, dwOptions);
    const CGabaritFile* pclFeuille = clElement.pCastCEChamp() || nGenre ? pGetGabaritFenetre(clElement) : nullptr;
    if (!bAppliqueDefautProjet(clElement, nGenre, dwOptions)) {
        if (!pclFeuille) return;
        // An element that isn't a control can't take a style whole, so it gets only the looks of a
        // part, from the default of the kind asked for.
        if (const CGabaritChamp* pclPartie =
                clElement.pCastCEChamp() ? nullptr : pclFeuille->pGetChampParDefaut(nGenre))
            bDonneAspectPartie(*pclPartie, clElement);
        else if (const CGabaritChamp* pclStyle = pChercheChampGabarit(clElement, *pclFeuille, nGenre))
            bAppliqueGabaritChamp(clElement, pclFeuille, *pclStyle, dwOptions);
    }
}

// Asks for the same type, where a style found by bReappliqueGabarit need only be compatible. A
// missing sheet or name gives false, which lets AppliqueGabaritOuStyle fall back on the default.
bool bAppliqueGabaritParNom(CEBase& clElement, const CXYString& sStyle)
{
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(clElement);
    const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetGabaritParNom(sStyle) : nullptr;
    return pclStyle && pclStyle->nType == clElement.nGetTypeElement() &&
           bAppliqueGabaritChamp(clElement, pclFeuille, *pclStyle);
}

void AppliqueGabaritOuStyle(CEBase& clElement, const CXYString& sStyle)
{
    if (!bAppliqueGabaritParNom(clElement, sStyle)) AppliqueGabaritDefaut(clElement);
}

// Uses the default of one fixed kind, whatever kind the element itself has, and refuses it if the
// types differ.
bool bAppliqueGabaritFamille(CEBase& clElement)
{
    constexpr int FOND_BASCULE = 38;
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(clElement);
    const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetChampParDefaut(FOND_BASCULE) : nullptr;
    return pclStyle && pclStyle->nType == clElement.nGetTypeElement() &&
           bAppliqueGabaritChamp(clElement, pclFeuille, *pclStyle);
}

void AppliqueFondBascule(CEBase& clElement)
{
    // Three attempts in turn: the default of the fixed kind, the style of this name, and at last
    // the default for the element's own kind.
    if (!bAppliqueGabaritFamille(clElement)) AppliqueGabaritOuStyle(clElement, u"INT_Bascule_Fond");
}

// ---- Properties that stand for looks --------------------------------------------------------------------------------

std::unique_ptr<CEChamp> pCreeSansChoix(const CEBase& clElement)
{
    if (std::unique_ptr<CEChamp> pclSelonStyle = pCreeSelonStyle(clElement)) return pclSelonStyle;
    std::unique_ptr<CEBase> pcl(
        CreeEChampSelonType(clElement.nGetTypeElement(), clElement.pGetParentBase(), nullptr, true));
    CEChamp* const pclChamp = pcl ? pcl->pCastCEChamp() : nullptr;
    // Released only if it is a control, which the returned pointer then owns. Anything else is
    // deleted by pcl, and the result is null.
    if (pclChamp) pcl.release();
    return std::unique_ptr<CEChamp>(pclChamp);
}

void GardeImagePropre(CEChamp& clChamp)
{
    const std::unique_ptr<CEChamp> pclModele =
        clChamp.nGetTypeElement() == TYPE_BOUTON ? pCreeSelonStyle(clChamp) : nullptr;
    const CXYString sDuStyle = pclModele ? pclModele->sLitProp(PROP_IMAGE) : CXYString();
    // No override is needed if the style has no picture, or one with the same file name.
    if (sDuStyle.bEstVide() || bMemeFichier(sDuStyle, clChamp.sLitProp(PROP_IMAGE))) return;
    const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    // The override holds the style's picture; the button's own remains in the button.
    clSurcharge->FixeIndice(PROP_IMAGE, CAny(sDuStyle));
    clChamp.clGetSurchargesStyle().bAjouteSurcharge(*clSurcharge);
}

void GardePlaceLibelle(CEChamp& clChamp)
{
    CAny clValeur, clDuStyle;
    const std::unique_ptr<CEChamp> pclModele = clChamp.bACadreInterne() ? pCreeSelonStyle(clChamp) : nullptr;
    if (!pclModele || !bLitProprieteStyleChamp(clChamp, PLACE_LIBELLE, clValeur) ||
        !bLitProprieteStyleChamp(*pclModele, PLACE_LIBELLE, clDuStyle))
        return;
    CListeSurchargeStyle& clLien = clChamp.clGetSurchargesStyle();
    // The former override goes first, so that a caption which is back at the style's place has
    // none. Otherwise a new one is added with the value that the style has now.
    clLien.bRetireSurcharge(clLien.pChercheSurchargeStyle(PLACE_LIBELLE));
    if (!clValeur.bEgal(clDuStyle)) pAjouteStyleSurchargeElem(clChamp, PLACE_LIBELLE, clDuStyle);
}

// Turns each difference between the control and a model of its style into an override. The picture
// is dealt with on its own, by comparing file names. Without a usable style there is nothing to
// differ from, and the overrides stay as they are.
void GardeCeQuiDiffere(CEChamp& clChamp)
{
    const std::unique_ptr<CEChamp> pclModele = pCreeSelonStyle(clChamp);
    if (!pclModele) return;
    CListeSurcharges tab;
    nListeSurchargesStyle(*pclModele, clChamp, tab);
    for (const auto& cl : tab) clChamp.clGetSurchargesStyle().bAjouteSurcharge(*cl);
    GardeImagePropre(clChamp);
}

bool bLitDuStyle(const CStyleSurchargeElem& cl, const CEBase& clElement, CAny& clValeur)
{
    // An index of 0 or more names a property; a negative one means that the override is for an
    // attribute of the looks.
    return cl.nGetIndice() >= 0 ? clElement.LitPropElement(cl.nGetIndice(), clValeur)
                                : bLitProprieteStyleChamp(clElement, cl.nGetAttribut(), clValeur);
}

// Makes the overrides for a property that is about to be set, with the values that the element has
// at the time of the call. They are the style's values only as long as the new one hasn't been
// written. An element without a style gets an empty list.
CListeSurcharges tabLitDuStyle(const CEBase& clElement, int nPropriete)
{
    if (!clElement.clGetSurchargesStyle().GetGabarit().dwA) return {};
    const int nType = clElement.nGetTypeElement();
    const bool bIndice =
        bImageDuStyle(clElement, nPropriete) || std::ranges::count(tabGetProprietesDuStyle(nType), nPropriete);
    std::vector<DWORD> tabLooks{nIdentifiantStyleElement(clElement, nPropriete)};
    // A colour of the control's own can reach several places. The first is skipped because the
    // list already begins with the property's own identifier.
    if (std::ranges::count(COULEURS_PROPRES, nPropriete))
        for (const stPLACESTYLE& st : tabPlacesCouleurPropre(nType, nPropriete == PROP_COULEUR) | std::views::drop(1))
            tabLooks.push_back(dwIdentifiantStyle(st.nPartie, st.nAttribut));

    CListeSurcharges tab;
    for (const DWORD dw : tabLooks) {
        const auto cl = clCreeCompte<CStyleSurchargeElem>();
        bIndice ? cl->FixeIndice(nPropriete, {}) : cl->FixeAttribut(dw, {});
        CAny clValeur;
        // What the element can't give a value for gets no override.
        if (!bLitDuStyle(*cl, clElement, clValeur)) continue;
        cl->FixeValeur(clValeur);
        tab.push_back(cl);
    }
    return tab;
}
