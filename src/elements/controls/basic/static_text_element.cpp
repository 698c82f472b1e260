#include "elements/controls/basic/static_text_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/code_events.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Where a caption stands, of those that a static text has.
constexpr int LIBELLE_DANSCADRE = 3, LIBELLE_AGAUCHE = 4;

constexpr int SANS_CADRE = 1;

constexpr int CODE_LIBELLE = 17; // stands for static texts in templates

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre, 83},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB7C78, u"PositionLibelle"},
    {u"CStyleElementAnimation", 5},
    {u"CStyleElementFlou", 3, true},
};
const CTypeFabrique s_clType(CEChampLibelle::TYPE, pNouvelElement<CEChampLibelle>, PARTIES);
} // namespace

CEChampLibelle::CEChampLibelle(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

void CEChampLibelle::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    FixeCodeType(CODE_LIBELLE);
    bEcritPropBase(PROP_ANIMATION, CAny(0));
}

bool CEChampLibelle::bCreeFenetre(HWND hwndParent)
{
    if (!CEChamp::bCreeFenetre(hwndParent)) return false;
    bEcritPropBase(PROP_ANIMATION, CAny(0)); // nothing moves while a window is edited
    return true;
}

// A label named "TITRE" shows the title of its window.
bool CEChampLibelle::bEstTitreFenetre() const { return _wcsicmp(sGetNom(), u"TITRE") == 0; }

// Static texts also serve as lines.
std::unique_ptr<CCadreTracker> CEChampLibelle::pCreeTrackerCadre()
{
    std::unique_ptr<CCadreTracker> pclCadre = CEChamp::pCreeTrackerCadre();
    pclCadre->m_sizeMin = {2, 2};
    return pclCadre;
}

void CEChampLibelle::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    if (pGetChampVivant()) clContexte.FixeEtat(*this, EVENEMENT_CLIC, pGetChampVivant()->nReglage(PROP_ATTCLICABLE));
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampLibelle::LitPropEtendue(int nId, CAny& clValeur) const
{
    return CEChamp::LitPropEtendue(nId == PROP_ATTTYPELIBELLEGABARIT ? PROP_ATTTYPERAD : nId, clValeur);
}

bool CEChampLibelle::bEcritPropType(int nId, const CAny& clValeur)
{
    return CEChamp::bEcritPropType(nId == PROP_ATTTYPELIBELLEGABARIT ? PROP_ATTTYPERAD : nId, clValeur);
}

bool CEChampLibelle::bEcritPropElement(int nId, const CAny& clValeur)
{
    const CAny clLibelle = nId == PROP_TYPESAISIE ? LitPropValeur(PROP_LIBELLE) : CAny();
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (!clLibelle.bEstVide()) bEcritPropElement(PROP_LIBELLE, clLibelle); // as the new type shows it
    if (nId == PROP_MASQUESAISIE || nId == PROP_TYPESAISIE || nId == PROP_ATTANIMPARAM) RafraichitContenuInitial();
    return true;
}

// ---- Text -----------------------------------------------------------------------------------------------------------

bool CEChampLibelle::bGetRectClient(RECT& rc, int) const
{
    IObjetLibelle* pclLibelle = pGetObjetLibelle();
    if (!pclLibelle ||
        CTReference<ILibelle>::Adopte(pGetObjetChamp()->pGetCadreLibelle())->nGetTypeCadre() == SANS_CADRE)
        return false;
    const int nPosition = pclLibelle->nGetModePosition();
    if (pclLibelle->bAffiche() && (nPosition == LIBELLE_DANSCADRE || nPosition == LIBELLE_AGAUCHE)) {
        CListeDepMulti tabTextes;
        nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
        const auto bVide = [](const stDEPMULTI& st) { return st.sValeur.bEstVide(); };
        if (!std::ranges::all_of(tabTextes, bVide)) return false;
    }
    rc = pclLibelle->GetRectCorps(GetRect());
    return true;
}

void CEChampLibelle::AjustePositionLibelle(int& nPosition) const
{
    if (nPosition == LIBELLE_AGAUCHE) nPosition = LIBELLE_DANSCADRE;
}

void CEChampLibelle::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    const std::size_t nAvant = tabLibelles.size();
    CEChamp::DessineLibelle(tabLibelles);
    if (!nLitProp(PROP_RICHEDIT)) return;
    for (std::size_t i = nAvant; i < tabLibelles.size(); ++i) tabLibelles[i].bRTF = true;
}

// What a label shows in place of its caption: the bound data, of each row. The caption where there are none.
static std::vector<CXYString> tabGetTextesMontres(const IObjetVivant& clVivant, const CAny& clLibelle)
{
    std::vector<CXYString> tab;
    for (int i = 0; const IObjetVivant* pclItem = clVivant.pGet(eListeVivante::ITEMS, i); ++i) {
        CAny clTexte;
        pclItem->bLitPropriete(PROP_LIBELLE, clTexte);
        tab.push_back(clTexte.sVersTexte());
    }
    if (tab.empty()) tab.push_back(clLibelle.sVersTexte());
    return tab;
}

// A live copy tells how each text is displayed; that of this element stays as it is.
void CEChampLibelle::CalculeTaillesTexte(std::vector<stTAILLETEXTE>& tabTailles) const
{
    const auto clPolice = CTReference<ITexteStyle>::Adopte(pGetPoliceSousObjet(5, 0));
    const int nType = nLitProp(PROP_TYPESAISIE);
    if (!clPolice) return;
    const CTReference<IObjetVivant> clCopie = clCopieVivante();

    LOGFONTW stPolice;
    clPolice->GetPolice(stPolice);
    stPolice.lfHeight = nAppliqueEchellePlateforme(pGetPlateformeElement(), stPolice.lfHeight);
    const auto Taille = [&](CXYString sTexte, const CAny& clMasque) {
        CAny clFormat = LitPropValeur(PROP_FORMATMEMORISE), clTexte;
        if (sTexte.bEstVide() && nType == SAISIE_DATE) {
            clFormat = u"AAAAMMJJHHmmSSCCC";
            sTexte = u"2009123023595959999";
        } else if (sTexte.bEstVide() && nType == SAISIE_HEURE) {
            clFormat = u"HHmmSSCCC";
            sTexte = u"23595959999";
        }
        clCopie->bEcritPropriete(PROP_FORMATMEMORISE, clFormat);
        clCopie->bEcritPropriete(PROP_MASQUESAISIE, clMasque);
        clCopie->bEcritPropriete(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
        clCopie->bLitPropriete(PROP_TEXTEAFFICHE, clTexte);
        SIZE taille = TailleTexteChamp(stPolice, clTexte.sVersTexte());
        if (nLitProp(PROP_RICHEDIT)) clCopie->bGetTailleContenu(taille); // words of rich text have their own looks
        constexpr int BORDS = 2;
        return SIZE{taille.cx > 0 ? taille.cx + BORDS : 0, taille.cy};
    };
    const auto Mesure = [&](int nLangue, const CAny& clLibelle, const CAny& clMasque) {
        SIZE taille{};
        for (const CXYString& sTexte : tabGetTextesMontres(*pGetChampVivant(), clLibelle)) {
            const SIZE ici = Taille(sTexte, clMasque);
            taille = {std::max(taille.cx, ici.cx), std::max(taille.cy, ici.cy)};
        }
        tabTailles.push_back({nLangue, taille});
    };
    if (nGetNbAgencements() == 0) Mesure(0, LitPropValeur(PROP_LIBELLE), LitPropValeur(PROP_MASQUESAISIE));
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const int nLangue = nGetNumeroAgencement(i);
        CAny clLibelle, clMasque;
        LitPropAgencement(PROP_LIBELLE, nLangue, clLibelle);
        LitPropAgencement(PROP_MASQUESAISIE, nLangue, clMasque);
        Mesure(nLangue, clLibelle, clMasque);
    }
}

bool CEChampLibelle::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    std::vector<stTAILLETEXTE> tabTailles;
    CalculeTaillesTexte(tabTailles);
    taille = {};
    for (const stTAILLETEXTE& st : tabTailles)
        taille = {std::max(taille.cx, st.taille.cx), std::max(taille.cy, st.taille.cy)};
    if (taille.cx > 0) {
        // Frame, margins and shadow take as much as they leave of a control that has room for all of them.
        constexpr SIZE PLACE{10000, 10000};
        const CTReference<IObjetVivant> clCopie = clCopieVivante();
        RECT rcTexte{0, 0, PLACE.cx, PLACE.cy};
        clCopie->FixeTaille(PLACE);
        clCopie->bGetRectZone(ZONE_LIBELLE, -1, rcTexte);
        const bool bEnHaut = rcTexte.bottom < PLACE.cy / 2; // above its frame, or on the line
        taille.cx += PLACE.cx - rcTexte.nLargeur();
        taille.cy = bEnHaut ? rcTexte.bottom : taille.cy + PLACE.cy - rcTexte.nHauteur();
    }
    // A box around other controls keeps their room.
    if (RECT rcDedans; bGetRectClient(rcDedans, 0))
        taille = {std::max(taille.cx, GetTaille().cx), std::max(taille.cy, GetTaille().cy)};
    rc = GetRect();
    rc.right = rc.left + taille.cx;
    rc.bottom = rc.top + taille.cy;
    return taille.cx > 0;
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------

namespace {
constexpr int ALIGNEMENTS[] = {PROP_CADRAGEH, PROP_CADRAGEV};
}

void CEChampLibelle::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_RICHEDIT, 1});
    clBuffer.EcritEntier(pGetObjetLibelle() ? pGetObjetLibelle()->nGetModePosition() : 0);
    SauveProprietes(clBuffer, ALIGNEMENTS);
}

void CEChampLibelle::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetReste() == 0) return;
    const CAny clRTF = LitPropValeur(PROP_RICHEDIT);
    RestaureProprietes(clBuffer, {&PROP_RICHEDIT, 1});
    if (bPlateformeMobile()) bEcritPropBase(PROP_RICHEDIT, clRTF); // on phones the style decides
    const int nPosition = clBuffer.LitEntier();
    // An alignment only makes sense where the caption stands as it did.
    if (pGetObjetLibelle() && nPosition == pGetObjetLibelle()->nGetModePosition())
        RestaureProprietes(clBuffer, ALIGNEMENTS);
}

void CEChampLibelle::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChamp::bEcritDonneesChamp(clBuffer, sRepertoire);
    for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV, PROP_RICHEDIT}) clBuffer.EcritEntier(nLitProp(nId));
}

CEChamp::eLECTURE CEChampLibelle::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                   const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = CEChamp::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    if ((dwOptions & LECTURE_BLOCSEUL) || (eResultat != LECTURE_OK && eResultat != LECTURE_REFUSE)) return eResultat;
    int nH, nV;
    clBuffer.pLitPaireEntiers(nH, nV);
    clBuffer.LitEntier(); // whether the text was rich: that stays the control's own
    if (dwOptions & (LECTURE_TOUT | LECTURE_ALIGNEMENT)) {
        bEcritProp(PROP_CADRAGEH, nH);
        bEcritProp(PROP_CADRAGEV, nV);
    }
    return eResultat;
}
