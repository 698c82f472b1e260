/*
 * Runs a control made of options, such as a group of radio buttons. The options exist twice, as
 * live objects inside the live control and as child elements here, and both lists must keep the
 * same order and indices. Captions can also be exchanged as one text for each language, with an
 * option on each line. Mouse, cursor and drawing calls go to the control first and then to its
 * options. A change that affects the layout reapplies the style and refreshes the content. The
 * rest measures the control over its languages, stores its options as children and passes its
 * looks on to another control.
 */
#include "elements/controls/input/selector_base.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/controls/input/option_elements.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {
constexpr UINT STYLE_CADRE = CRectTracker::dottedLine | CRectTracker::resizeOutside;
constexpr DWORD POIGNEE_DROITE = 0x200;

// Answered for descriptions that know them, and kept nowhere.
constexpr int SANS_VALEUR[] = {PROP_ATTLIBELLESOPTIONS, 10150, 10151};
// Saving and restoring both go by this list, so its order is also the order in the buffer.
constexpr int CONSERVEES[] = {PROP_IMAGE, PROP_ATTOPTIONIMAGE, PROP_ATTLARGEURIMAGE};
// Writing one of these makes the control reapply its style and refresh its content.
constexpr int DISPOSITION[] = {PROP_IMAGE,          PROP_ATTNBCOLONNE,        PROP_ATTLARGEURIMAGE,
                               PROP_ATTCOLONNEPROP, PROP_ATTOPTIONMULTILIGNE, PROP_ATTLOOKVISTA};
template <std::size_t N>
bool bParmi(const int (&tabIds)[N], int nId)
{
    return std::ranges::find(tabIds, nId) != std::end(tabIds);
}

// The second field isn't the row's place in the table: after 9 it goes on with 30 and 31.
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleDehors},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementLibelleOption", 3},
    {u"CStyleElementLibelleSousOption", 4},
    {u"CStyleElementCadreInterneInterrupteur", 5},
    {u"CStyleElementCoche", 6},
    {u"CStyleElementCadreCoche", 7},
    {u"CStyleElementCadreSelectionSelInt", 8},
    {u"CStyleElementCadreFocus", 9, true},
    {u"CStyleElementAnimation", 30},
    {u"CStyleElementDivers", 31, true},
};

CAny clValeurTexte(const CXYString& sTexte)
{
    CAny clTexte;
    clTexte.AffecteChaine(sTexte);
    return clTexte;
}
} // namespace

CEChampSelecteurInterrupteurBase::CEChampSelecteurInterrupteurBase(CElementSelection* pclParent,
                                                                   IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
}

CEChampSelecteurInterrupteurBase::~CEChampSelecteurInterrupteurBase() = default;

void CEChampSelecteurInterrupteurBase::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    // Added to the state that the base has just set, so the base call must come first.
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_CONTENEUR_DECOUPE | ETAT_CONTENEUR_OPAQUE | ETAT_DUNBLOC);
    if (!pGetObjetLibelle()) PrendObjetLibelle();
    // An element around an existing live control takes up the options found there. A new one gets
    // its options later, with its texts.
    if (!bNouveau) ReconstruitSousElements();
}

CStyleElement* CEChampSelecteurInterrupteurBase::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

// ---- Options --------------------------------------------------------------------------------------------------------

CEOptionSelecteurInterrupteurBase* CEChampSelecteurInterrupteurBase::pGetOption(int nIndice) const
{
    // The cast relies on options being the only children of this control.
    return static_cast<CEOptionSelecteurInterrupteurBase*>(pGetFils(nIndice));
}

int CEChampSelecteurInterrupteurBase::nGetNbOptionsVivantes() const
{
    return pGetChampVivant() ? pGetChampVivant()->nNb(eListeVivante::OPTIONS) : 0;
}

CEOptionSelecteurInterrupteurBase* CEChampSelecteurInterrupteurBase::pAjouteOptionElement(IObjetVivant* pclOption,
                                                                                          int nIndice)
{
    // The pointer owns the element until it is among the children, so an exception before that
    // destroys it.
    std::unique_ptr<CEBase> pclElement = pCreeSousElement(pclOption->nGetType(), this, pclOption);
    // The initial values are set for each layout, so the option needs the control's layouts first.
    pclElement->CopieAgencementsDe(*this);
    pclElement->InitialiseValeursAgencement(false, true);
    AjouteFils(pclElement.get(), nIndice);
    return static_cast<CEOptionSelecteurInterrupteurBase*>(pclElement.release());
}

// The window's table knows the options of a control that it knows.
CEOptionSelecteurInterrupteurBase* CEChampSelecteurInterrupteurBase::pInsereOption(int nIndice)
{
    // The live option and its element go in at the same index, which keeps the two lists parallel.
    IObjetVivant* pclOption = pGetChampVivant()->pCreeDans(eListeVivante::OPTIONS, nIndice);
    CEOptionSelecteurInterrupteurBase* pclElement = pAjouteOptionElement(pclOption, nIndice);
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    // A control that isn't in the table yet doesn't get its options registered ahead of it.
    if (pclObjet && pclObjet->bContientElement(this)) pclObjet->AjouteElementRecursif(pclElement);
    return pclElement;
}

void CEChampSelecteurInterrupteurBase::SupprimeDerniereOption()
{
    // Takes ownership at once, and deletes the option only at the end, when neither the window's
    // table nor the list of children refers to it any more. There must be an option to remove.
    const std::unique_ptr<CEBase> pclOption(pGetFils(nGetNbFils() - 1));
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (pclObjet && pclObjet->bContientElement(pclOption.get())) pclObjet->RetireElementRecursif(pclOption.get());
    nRetireFils(pclOption.get());
}

void CEChampSelecteurInterrupteurBase::EchangeOptions(int a, int b)
{
    if (a == b) return;
    // Live objects and elements change places together; exchanging one list alone would give
    // options the values of others.
    pGetChampVivant()->Echange(eListeVivante::OPTIONS, a, b);
    EchangeFils(a, b);
}

int CEChampSelecteurInterrupteurBase::nDeplaceOption(const CElementSelection* pclOption, int nIndice)
{
    // The former place is returned, and moving the option back to it undoes the move. -1 means
    // that it isn't an option of this control.
    const int nAvant = nIndiceFils(pclOption), nDerniere = nGetNbFils() - 1;
    if (nAvant < 0) return -1;
    // An index out of range means the last place.
    if (nIndice < 0 || nIndice > nDerniere) nIndice = nDerniere;
    // Moves by exchanging neighbours, so the others keep their order: A, B, C, D with 0 moved to 2
    // becomes B, C, A, D.
    for (int i = nAvant; i < nIndice; ++i) EchangeOptions(i, i + 1);
    for (int i = nAvant; i > nIndice; --i) EchangeOptions(i, i - 1);
    return nAvant;
}

// The live options may be others than before.
void CEChampSelecteurInterrupteurBase::ReconstruitSousElements()
{
    // Surplus elements go first. Those that remain keep their own data and only adopt the live
    // option now at their index, and new ones are made for the rest.
    const int nNb = nGetNbOptionsVivantes();
    while (nGetNbFils() > nNb) SupprimeDerniereOption();
    for (int i = 0; i < nNb; ++i) {
        IObjetVivant* pclOption = pGetChampVivant()->pGet(eListeVivante::OPTIONS, i);
        if (i < nGetNbFils())
            pGetOption(i)->AdopteObjetOption(pclOption);
        else
            pAjouteOptionElement(pclOption, -1);
    }
}

// ---- Captions of the options ----------------------------------------------------------------------------------------

void CEChampSelecteurInterrupteurBase::CreeOptionsNumerotees(int nNb, int nLangue)
{
    CXYString sMot = sTexteRessource(IDS_MOT_OPTION);
    for (int i = 0; i < nNb; ++i) {
        // Options that exist are reused, so a second language writes its captions into the same
        // ones and adds none.
        CEBase* pclOption = i < nGetNbFils() ? pGetFils(i) : pInsereOption(i);
        const CXYString sLibelle = sChaineFormatee(u"%s %d", sMot.sGetChaine(), i + 1).sGetChaine();
        pclOption->bEcritPropAgencement(PROP_LIBELLE, {nLangue, clValeurTexte(sLibelle)});
    }
}

// A rich text is a document for each option.
std::vector<CXYString> CEChampSelecteurInterrupteurBase::DecoupeTexteOptions(const CXYString& sTexte)
{
    // Plain text is cut at its line breaks, and an empty text still gives one empty line, just as
    // "a" with a break behind it gives two. A rich text is cut where the next document begins,
    // because its own line breaks don't separate options.
    const std::u16string_view s = sTexte.sGetChaine(), sRTF = u"{\\rtf1", sFin = u"\r\n";
    const bool bRTF = s.starts_with(sRTF);
    std::vector<CXYString> tabLignes;
    for (std::size_t nDebut = 0; nDebut != s.npos;) {
        // The search starts behind the header of the current document, or it would find that one
        // again.
        std::size_t n = bRTF ? s.find(sRTF, nDebut + sRTF.size()) : s.find(sFin, nDebut);
        const std::u16string_view sLigne = s.substr(nDebut, n == s.npos ? n : n - nDebut);
        tabLignes.emplace_back(sLigne.data(), static_cast<int>(sLigne.size()));
        // A line break is skipped, while the header of the next document belongs to the next
        // piece.
        nDebut = n == s.npos || bRTF ? n : n + sFin.size();
    }
    return tabLignes;
}

namespace {
// A line break inside a caption, where each line is an option.
constexpr char16_t SAUT_DANS_OPTION[] = u"\v", SAUT_DE_LIGNE[] = u"\r\n";
} // namespace

void CEChampSelecteurInterrupteurBase::RemplitOptionsDepuisTexte(const CXYString& sTexte, int nLangue,
                                                                 bool bRetireSurplus)
{
    std::vector<CXYString> tabLignes = DecoupeTexteOptions(sTexte);
    // The number of options is settled before captions are written, since each line needs a child
    // at its index.
    const int nNb = static_cast<int>(tabLignes.size());
    while (nGetNbFils() < nNb) pInsereOption(nGetNbFils());
    while (bRetireSurplus && nGetNbFils() > nNb) SupprimeDerniereOption();
    for (int i = 0; i < nNb; ++i) {
        // "Red\vdark\r\nBlue" makes two options, and the first shows its caption on two lines.
        tabLignes[i].Remplace(SAUT_DANS_OPTION, SAUT_DE_LIGNE);
        pGetFils(i)->bEcritPropAgencement(PROP_LIBELLE, {nLangue, clValeurTexte(tabLignes[i])});
    }
}

// The longest text tells the number of options: a short one in one language takes none from the others.
bool CEChampSelecteurInterrupteurBase::bEcritTexteTousAgencements(int nCode, const CTStringPL& clTextes)
{
    if (nCode != CODETEXTE_CONTENU) return CEChamp::bEcritTexteTousAgencements(nCode, clTextes);
    std::size_t nNb = 0;
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const CXYString sTexte = clTextes.sGetTexteLangue(nGetNumeroAgencement(i));
        // Nothing is removed inside the loop. With three lines in one language and two in another,
        // three options remain, and the third keeps the caption it had in the shorter language.
        RemplitOptionsDepuisTexte(sTexte, nGetNumeroAgencement(i), false);
        // Even an empty text counts as one line, so an option is left as soon as there is a
        // layout.
        nNb = std::max(nNb, DecoupeTexteOptions(sTexte).size());
    }
    while (nGetNbAgencements() > 0 && nGetNbFils() > static_cast<int>(nNb)) SupprimeDerniereOption();
    return true;
}

bool CEChampSelecteurInterrupteurBase::bLitTexteTousAgencements(int nCode, CTStringPL& clTextes) const
{
    if (nCode != CODETEXTE_CONTENU) return CEChamp::bLitTexteTousAgencements(nCode, clTextes);
    // Builds the text that the writing method takes apart, with one line for each option in the
    // order of the children.
    clTextes.Vide();
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const int nLangue = nGetNumeroAgencement(i);
        CXYString sTexte;
        for (const CEBase* pclOption : m_tabFils) {
            CAny clLibelle;
            pclOption->LitPropAgencement(PROP_LIBELLE, nLangue, clLibelle);
            CXYString sLibelle = clLibelle.sVersTexte();
            // A rich text keeps its line breaks, which are part of the document.
            if (!std::u16string_view(sLibelle.sGetChaine()).starts_with(u"{\\rtf1"))
                sLibelle.Remplace(SAUT_DE_LIGNE, SAUT_DANS_OPTION);
            // The break goes in front of each option but the first, so the text doesn't end in one
            // that would read as another option.
            if (pclOption != pGetFils(0)) sTexte.nAjoute(SAUT_DE_LIGNE);
            sTexte += sLibelle;
        }
        clTextes.ModifieTexteLangue(sTexte, nLangue);
    }
    return true;
}

// ---- Values ---------------------------------------------------------------------------------------------------------

void CEChampSelecteurInterrupteurBase::InitialiseNouvelElement()
{
    constexpr int LARGEUR_IMAGE = 64;
    bEcritPropBase(PROP_ATTOPTIONMULTILIGNE, CAny(0));
    bEcritPropBase(PROP_ATTLARGEURIMAGE, CAny(LARGEUR_IMAGE));
    // Options that the live control brought along have no elements here. They are cleared so that
    // those made later start at index 0 in both lists.
    if (nGetNbFils() == 0 && pGetChampVivant()) pGetChampVivant()->Vide(eListeVivante::OPTIONS);
}

void CEChampSelecteurInterrupteurBase::InitialiseTextesNouvelElement()
{
    if (!pGetChampVivant() || nGetNbFils() > 0) return; // options of a template stay
    // Without layouts, the captions are written under language 0.
    if (nGetNbAgencements() == 0) return CreeOptionsDefaut(0);
    for (int i = 0; i < nGetNbAgencements(); ++i) CreeOptionsDefaut(nGetNumeroAgencement(i));
}

bool CEChampSelecteurInterrupteurBase::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!bParmi(SANS_VALEUR, nId)) return CEChamp::LitPropEtendue(nId, clValeur);
    // Reading one succeeds with an empty value, so the caller doesn't take the property for an
    // unknown one.
    clValeur.Vide();
    return true;
}

bool CEChampSelecteurInterrupteurBase::bEcritPropType(int nId, const CAny& clValeur)
{
    // Writing one succeeds too, without reaching the base.
    return bParmi(SANS_VALEUR, nId) || CEChamp::bEcritPropType(nId, clValeur);
}

bool CEChampSelecteurInterrupteurBase::bDisposeOptions(int nPropriete) { return bParmi(DISPOSITION, nPropriete); }

bool CEChampSelecteurInterrupteurBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (!bDisposeOptions(nId)) return true;
    // The style comes before the content, which is then refreshed under the new look.
    ReappliqueStyle();
    RafraichitContenuInitial();
    return true;
}

int CEChampSelecteurInterrupteurBase::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue) +
           CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampSelecteurInterrupteurBase::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    // The base's values come first here and when they are restored; the two methods must keep the
    // same order.
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, CONSERVEES);
}

void CEChampSelecteurInterrupteurBase::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    // A buffer may end after the base's values, and the present ones then stay.
    if (clBuffer.nGetReste() == 0) return;
    RestaureProprietes(clBuffer, CONSERVEES);
    ReappliqueStyle();
    RafraichitContenuInitial();
}

void CEChampSelecteurInterrupteurBase::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    CEChamp::CompleteDeclaration(stElement);
    // Counted on the live control, so it is 0 without one.
    stElement.nNbVolets = nGetNbOptionsVivantes();
}

// ---- Size -----------------------------------------------------------------------------------------------------------

// Tried on a copy that leaves each option the height it wants.
bool CEChampSelecteurInterrupteurBase::bGetTailleContenu(int& cx, int& cy) const
{
    constexpr int PROP_PAR_LANGUE[] = {PROP_LIBELLE, PROP_SOUSLIBELLE, PROP_IMAGE};
    constexpr LONG HAUTEUR_LIBRE = 10000;
    cx = cy = 0;
    if (!pGetChampVivant()) return true;
    // Captions and heights are changed for the trial, which must not show in the control itself.
    const CTReference<IObjetVivant> clCopie = clCopieVivante();
    clCopie->FixeReglage(PROP_ATTHAUTEUROPTIONAUTO, 0);
    // The width stays that of the control, so captions wrap as they do there and only the height
    // is free.
    clCopie->FixeTaille({clCopie->GetTaille().cx, HAUTEUR_LIBRE});

    const auto Mesure = [&] {
        SIZE taille;
        if (!clCopie->bGetTailleContenu(taille)) return;
        // Width and height are taken separately: 120 by 40 in one language and 90 by 60 in another
        // give 120 by 60. A measure that fails changes neither.
        cx = std::max<int>(cx, taille.cx);
        cy = std::max<int>(cy, taille.cy);
    };
    // Without layouts the copy is measured once, with the texts it already has.
    if (nGetNbAgencements() == 0) Mesure();
    for (int nAgencement = 0; nAgencement < nGetNbAgencements(); ++nAgencement) {
        const auto Copie = [&](const CEBase& clDe, IObjetVivant& clVers, int nId) {
            CAny clValeur;
            if (clDe.LitPropAgencement(nId, nGetNumeroAgencement(nAgencement), clValeur))
                clVers.bEcritPropriete(nId, clValeur);
        };
        Copie(*this, *clCopie, PROP_LIBELLE);
        // Child i and live option i of the copy are the same option, which holds as long as the
        // two lists are parallel.
        for (int i = 0; i < nGetNbFils(); ++i)
            for (const int nId : PROP_PAR_LANGUE) Copie(*pGetFils(i), *clCopie->pGet(eListeVivante::OPTIONS, i), nId);
        Mesure();
    }
    return true;
}

// The content counts from the control's corner, so the caption is in it.
bool CEChampSelecteurInterrupteurBase::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    return CEChamp::bGetTailleAjustee(taille, rc, false);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

RECT CEChampSelecteurInterrupteurBase::GetRectImages() const
{
    RECT rc = pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(GetRect()) : GetRect();
    // The same clamped width that an option takes off its left side, so boxes and captions share
    // one border.
    rc.right = rc.left + std::min<LONG>(rc.nLargeur(), std::max(0, nLitProp(PROP_ATTLARGEURIMAGE)));
    return rc;
}

void CEChampSelecteurInterrupteurBase::MajCadresOptions()
{
    // Without a tracker there are no frames to move, and with automatic heights those of the
    // options aren't drawn.
    if (pGetTracker() && !nLitProp(PROP_ATTHAUTEUROPTIONAUTO)) RepositionneEnfants(); // the options' frames follow
}

void CEChampSelecteurInterrupteurBase::ModifieRect(const RECT& rc)
{
    CEChamp::ModifieRect(rc);
    MajCadresOptions();
}

void CEChampSelecteurInterrupteurBase::AppliquePosition(bool bTransmet)
{
    CEChamp::AppliquePosition(bTransmet);
    // After the base, because the options' frames are placed from the position that it applies.
    MajCadresOptions();
}

void CEChampSelecteurInterrupteurBase::ReappliqueStyle()
{
    CEChamp::ReappliqueStyle();
    MajCadresOptions();
}

std::unique_ptr<CCadreTracker> CEChampSelecteurInterrupteurBase::pCreeCadre(int)
{
    // Made with an empty rectangle; the real one comes from stGetCadre.
    return pCreeCadrePartie({}, STYLE_CADRE, 0, false);
}

CEChamp::stCADRE CEChampSelecteurInterrupteurBase::stGetCadre(int) const
{
    // The right side can be dragged only under the setting that makes options leave room for the
    // boxes.
    return {GetRectImages(), TRACKER_COTES_ACTIFS | (nLitProp(PROP_ATTLOOKVISTA) ? POIGNEE_DROITE : 0) | 1};
}

std::unique_ptr<CFoncUtil> CEChampSelecteurInterrupteurBase::pCreeModifCadre(int, const RECT& rc)
{
    // The width of the dragged frame becomes the width of the boxes, as a modification that the
    // caller owns.
    return pCreeModifPropChamp(*this, PROP_ATTLARGEURIMAGE, CAny(rc.nLargeur()), 0);
}

void CEChampSelecteurInterrupteurBase::CreeTracker()
{
    CEChamp::CreeTracker();
    // Made even with automatic heights, where they just aren't drawn, so that switching the
    // setting needs no new frames.
    for (CEBase* pclOption : m_tabFils) pclOption->CreeTracker();
}

void CEChampSelecteurInterrupteurBase::DetruitTracker()
{
    CEChamp::DetruitTracker();
    for (CEBase* pclOption : m_tabFils) pclOption->DetruitTracker();
}

void CEChampSelecteurInterrupteurBase::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChamp::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    // An automatic height isn't the user's to drag, so its frame isn't shown.
    if (nLitProp(PROP_ATTHAUTEUROPTIONAUTO)) return;
    for (CEBase* pclOption : m_tabFils) pclOption->DessineTracker(pclDC, nAspect, nZoom, nDPI);
}

void CEChampSelecteurInterrupteurBase::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible,
                                                         int nZoom) const
{
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    // The options' frames belong to the region too, or it would cover the control's own frames
    // alone.
    for (const CEBase* pclOption : m_tabFils)
        AjouteRegionCadrePartie(pclOption->pGetTracker(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampSelecteurInterrupteurBase::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage,
                                                          int nZoom)
{
    // The control's own frames win over those of its options, and the first option that sets the
    // cursor ends the search.
    if (CEChamp::bPositionneCurseur(pclCalque, nZoneTouchee, ptDecalage, nZoom)) return true;
    for (CEBase* pclOption : m_tabFils)
        if (pclOption->bPositionneCurseur(pclCalque, nZoneTouchee, ptDecalage, nZoom)) return true;
    return false;
}

int CEChampSelecteurInterrupteurBase::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    // The first nonzero answer is passed on unchanged; 0 means that neither the control nor an
    // option was touched.
    if (const int nResultat = CEChamp::nTestePoigneeElement(pclCalque, pt, nOption, nZoom)) return nResultat;
    for (CEBase* pclOption : m_tabFils)
        if (const int nResultat = pclOption->nTestePoigneeElement(pclCalque, pt, nOption, nZoom)) return nResultat;
    return 0;
}

// The boxes stay inside the control, and are either gone or wide enough to be seen.
void CEChampSelecteurInterrupteurBase::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    constexpr LONG LARGEUR_MIN = 9;
    // A negative index means that the tracker isn't one of the control's inner frames, and the
    // base has its own rules for it.
    if (nIndiceCadre(pclTracker) < 0) return CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcChamp = GetRect();
    rc = {std::max(rc.left, rcChamp.left), std::max(rc.top, rcChamp.top), std::min(rc.right, rcChamp.right),
          std::min(rc.bottom, rcChamp.bottom)};
    // A width of exactly zero is left alone, since that is how the boxes are taken away.
    if (rc.right != rc.left && rc.nLargeur() < LARGEUR_MIN) rc.right = rc.left + LARGEUR_MIN - 1;
}

bool CEChampSelecteurInterrupteurBase::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                                    std::unique_ptr<CFoncUtil>& pclModif)
{
    // True ends the search even when no modification came of the drag. An option returns false
    // only if the mouse wasn't on its frame.
    if (CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    for (CEBase* pclOption : m_tabFils)
        if (pclOption->bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    return false;
}

void CEChampSelecteurInterrupteurBase::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    CEChamp::DessineLibelle(tabLibelles);
    // Captions are listed behind the control's own, in the order of the options.
    for (const CEBase* pclOption : m_tabFils) pclOption->DessineLibelle(tabLibelles);
}

// ---- Storage --------------------------------------------------------------------------------------------------------
// The options are the children of the element's buffer. Behind the control's own: an empty block.

bool CEChampSelecteurInterrupteurBase::bAccepteFils(WORD wVersion) const
{
    constexpr BYTE VERSION_AVEC_OPTIONS = 10;
    // Both bytes must be high enough: 0x010A has children, 0x0109 and 0x000A don't.
    return LOBYTE(wVersion) >= VERSION_AVEC_OPTIONS && HIBYTE(wVersion) >= 1;
}

int CEChampSelecteurInterrupteurBase::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    const int nResultat = CEChamp::nRelitElementDeclare(clGroupe, nEntree, clErreur);
    for (CEBase* pclOption : m_tabFils) {
        // Options that were read with layouts keep their values. The others take the control's
        // layouts and start from initial values, once the base has read everything.
        if (pclOption->nGetNbAgencements() > 0) continue;
        pclOption->CopieAgencementsDe(*this);
        pclOption->InitialiseValeursAgencement(false, true);
    }
    return nResultat;
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------
// Behind the common block: version; alignments; picture (from version 1); animation steps (from version 2).

namespace {
// Goes up with each field added at the end. Reading tests it field by field, and refuses a higher
// one.
constexpr BYTE VERSION_DONNEES = 2;
}

void CEChampSelecteurInterrupteurBase::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    // The order from here on is the format, and nLitDonneesChamp must read it in the same order.
    clBuffer.pEcritOctet(VERSION_DONNEES);
    clBuffer.EcritEntier(nLitProp(PROP_CADRAGEH)).EcritEntier(nLitProp(PROP_CADRAGEV));
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGE), sRepertoire));
    clBuffer.EcritEntier(nLitProp(PROP_ATTNBETAPEANIMATION));
}

CEChamp::eLECTURE CEChampSelecteurInterrupteurBase::nLitDonneesChamp(CKXBuffer& clBuffer,
                                                                     const CXYString& sRepertoireSource,
                                                                     const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    // The common block has been dealt with by now. The control's own part is skipped for another
    // type, or when only the block was asked for.
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nVersion = clBuffer.nLitOctet();
    // Given up before the first own property is written, as the layout of later fields isn't
    // known.
    if (nVersion > VERSION_DONNEES) return LECTURE_PLUSRECENT;
    int nH, nV, nEtapes = 0;
    CXYString sImage;
    clBuffer.pLitPaireEntiers(nH, nV);
    // Everything is read before anything is written, so a picture path that can't be read leaves
    // the four properties below as they were.
    if (nVersion >= 1 && !clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
    if (nVersion >= 2) clBuffer.LitEntier(nEtapes);

    bEcritProp(PROP_CADRAGEH, nH);
    bEcritProp(PROP_CADRAGEV, nV);
    // An older buffer says nothing of the picture, and the control keeps its own instead of
    // getting an empty one. The animation steps follow the same rule.
    if (nVersion >= 1) {
        AjouteSousChemin(sImage, sRepertoireSource, sRepertoireCible);
        bEcritProp(PROP_IMAGE, clValeurTexte(sImage));
    }
    if (nVersion >= 2) bEcritProp(PROP_ATTNBETAPEANIMATION, nEtapes);
    return eResultat;
}
