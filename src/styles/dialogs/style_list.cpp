/*
 * Shows styles as the rows of a repeated zone, with pictures made by a worker. The items, the rows
 * and the picture cells run in parallel, rows counting from 1 and the other two from 0;
 * AjouteLigne extends them together and Vide empties them once the worker has stopped.
 * OnInitChamps and FixeElementSource have to come before the rows, or these get no cells. A
 * selection stores the key of the style first and then runs the callbacks. CopieDepuis shares the
 * items with a second list, and RelanceCellules lets the first one show the pictures made there.
 */
#include "styles/dialogs/style_list.h"

#include "base/text/dates_and_colours.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListeStyle", *IMAGE = u"ATTImageStyle", *POINTEUR = u"ATTPtrCell",
                         *FOND = u"ImgFondStyle";
constexpr SIZE TAILLE_APERCU{154, 99};

int nPremiereVue() { return nAppelleEntierKSE(1, 281, 0, ZONE); }
} // namespace

// The worker makes the picture; the interface keeps it with the item, and shows it.
class CFDCZRListeStyle::CCellule final : public CChampThreadCell
{
public:
    CCellule(CApercuStyle& clApercu, CCacheStyleItem& clItem) : m_clApercu(clApercu), m_clItem(&clItem)
    {
        // Leaves the bytes in m_clResultat and doesn't touch the window. The return value says
        // whether there is something to deliver, and the empty vector from bReprendApercu counts
        // as such: the row is then filled although no new bytes were made.
        m_pfnPrepareThread = [](CChampThread& clChamp, CChampThreadCell& clCellule) {
            auto& cl = static_cast<CCellule&>(clCellule);
            std::vector<BYTE> tabOctets = cl.m_clItem->tabPrepareApercu(cl.m_clApercu, clChamp.m_tailleApercu);
            if (!tabOctets.empty()) cl.m_clResultat = std::move(tabOctets);
            return cl.m_clResultat.has_value();
        };
        m_pfnLivre = [](CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne) {
            auto& cl = static_cast<CCellule&>(clCellule);
            // The cast gives null when there is no result of that type, and the item is then left
            // as it is. The row is filled from the item in either case, so it shows whatever
            // picture the item holds.
            if (const auto* ptab = std::any_cast<std::vector<BYTE>>(&cl.m_clResultat)) cl.m_clItem->PrendApercu(*ptab);
            cl.m_clResultat.reset();
            EcritValeurChampIndType7(clChamp.sGetCible(), nLigne, cl.m_clItem->clGetApercu());
        };
    }

    // Takes a preview that was made elsewhere since.
    bool bReprendApercu()
    {
        // A finished cell has delivered already, and an item without a picture has nothing to
        // offer.
        if (eGetEtat() == FINIE || m_clItem->clGetApercu().bEstVide()) return false;
        if (!m_clResultat.has_value()) m_clResultat = std::vector<BYTE>();
        return true;
    }

private:
    // A plain reference, unlike the counted one to the item: the source has to outlive the cells
    // that use it.
    CApercuStyle& m_clApercu;
    const CTReference<CCacheStyleItem> m_clItem;
};

CFDCZRListeStyle::CFDCZRListeStyle(IKXDialChamp* pclParent) : CKXDialChamp(ZONE, pclParent) {}

CFDCZRListeStyle::~CFDCZRListeStyle() = default;

CKXDialChamp::tACTIONS CFDCZRListeStyle::pGetTableActions()
{
    using C = CFDCZRListeStyle;
    constexpr auto CONCERNE = &CKXDialChamp::bConcerneContexte;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnSelection_ZRListeStyle_Clic", &C::OnSelectionClic, CONCERNE},
                                {u"OnSelection_ZRListeStyle_Clavier", &C::OnSelectionClavier, CONCERNE},
                                {u"OnAffiche_ZRListeStyle", &C::OnAffiche, CONCERNE},
                                {u"OnSortieLigne_ZRListeStyle", &C::OnSortieLigne, CONCERNE},
                                {u"OnConTextMenu_ZRListeStyle", &C::OnMenuContextuel, CONCERNE}});
    return s_cl;
}

void CFDCZRListeStyle::OnInitChamps()
{
    const CGardeContexteChamp clGarde(*this);
    m_pclVignettes = std::make_unique<CChampThread>();
    const SIZE taille{nLitPropEntierChamp(u"ImgStyle", PROP_LARGEURVIVANTE),
                      nLitPropEntierChamp(u"ImgStyle", PROP_HAUTEURVIVANTE)}; // as the window shows them
    // Both dimensions must be positive, otherwise the fixed size is used: 200 by 0 gives 154 by
    // 99, not 200 by 99.
    m_pclVignettes->m_tailleApercu = taille.cx > 0 && taille.cy > 0 ? taille : TAILLE_APERCU;
    m_pclVignettes->bAttache(ZONE, this, IMAGE);
}

// From here on m_pclVignettes is null, which is why the methods that may still be called test it.
void CFDCZRListeStyle::OnFinDialogue(int) { m_pclVignettes.reset(); }

// ---- Actions --------------------------------------------------------------------------------------------------------

namespace {
// A callback may change the list, or close the window with it.
void Previent(const std::vector<std::function<void()>>& tab)
{
    for (const auto& f : std::vector(tab)) f();
}
} // namespace

void CFDCZRListeStyle::MajCleCourante()
{
    // Without a current item the key of the last selection is kept.
    if (const CCacheStyleItem* pclItem = pGetItemCourant()) pclItem->bGetIdentite(m_qwFeuille, m_dwStyle);
}

void CFDCZRListeStyle::OnSelectionClic()
{
    MajCleCourante();
    // Copied before anything is called: a selection callback may close the window and destroy this
    // list, and the second round then can't read a member any more. The first round works on a
    // copy of its own, made in Previent.
    const auto tabClic = m_tabSurClic;
    Previent(m_tabSurSelection);
    Previent(tabClic);
}

void CFDCZRListeStyle::OnSelectionClavier()
{
    MajCleCourante();
    // Copied early for the same reason as in OnSelectionClic; only the second group of callbacks
    // differs between mouse and keyboard.
    const auto tabClavier = m_tabSurClavier;
    Previent(m_tabSurSelection);
    Previent(tabClavier);
}

void CFDCZRListeStyle::OnAffiche()
{
    // The picture is asked for when its row is displayed. Row 1 has cell 0, and a value of 0 or
    // less stands for no row.
    if (const int nLigne = nLitValeurChamp(ZONE); m_pclVignettes && nLigne > 0)
        m_pclVignettes->AjouteDemande(nLigne - 1);
}

void CFDCZRListeStyle::OnSortieLigne() { Previent(m_tabSurSortie); }
void CFDCZRListeStyle::OnMenuContextuel() { Previent(m_tabSurMenu); }

// ---- Content --------------------------------------------------------------------------------------------------------

void CFDCZRListeStyle::Vide()
{
    const CGardeContexteChamp clGarde(*this);
    if (m_pclVignettes) {
        // The worker may be using a cell and its item, so it has to finish before the cells go,
        // and the cells go before the items.
        m_pclVignettes->AttendFin();
        m_pclVignettes->SupprimeToutesCellules();
    }
    m_tabItems.clear();
    m_tabCaches.clear();
    nZoneRepeteeDeselectionne(ZONE);
    nZoneRepeteeVide(ZONE);
    m_qwFeuille = 0;
    m_dwStyle = 0;
}

void CFDCZRListeStyle::AttendFin()
{
    if (m_pclVignettes) m_pclVignettes->AttendFin();
}

void CFDCZRListeStyle::FixeElementSource(const CEBase& clElement)
{
    // The cells refer to the source that is replaced below, so no picture may be in the making.
    AttendFin();
    m_pclApercu = std::make_unique<CApercuStyle>(clElement.nGetTypeElement(), &clElement);
}

void CFDCZRListeStyle::AjouteLigne(CCacheStyleItem& clItem)
{
    m_tabItems.emplace_back(&clItem);
    // Several items can come from one cache, which is held here once however many of its rows are
    // added.
    if (CCacheStyle* pclCache = clItem.pGetCache();
        pclCache && std::ranges::find(m_tabCaches, pclCache, &CTReference<CCacheStyle>::pclGet) == m_tabCaches.end())
        m_tabCaches.emplace_back(pclCache);

    nZoneRepeteeAjoute(ZONE, clItem.sGetNomOrigine());
    // The new row is the last one, so the count after adding is its number.
    const int nLigne = nZoneRepeteeNombre(ZONE);
    EcritLigne(clItem, nLigne);
    EcritValeurChampInd(u"ATTFond", nLigne, m_sFond);
    // Rows added without a worker or a source get no cell. Cells are found by position, so both
    // should be there before the first row.
    if (!m_pclVignettes || !m_pclApercu) return;
    if (clItem.clGetApercu().bEstVide())
        m_pclVignettes->AjouteCellule(clCreeCompte<CCellule>(*m_pclApercu, clItem).pclGet());
    else {
        EcritValeurChampIndType7(IMAGE, nLigne, clItem.clGetApercu());
        // The picture is there already, but an empty cell still takes the place. Without it the
        // cells of later rows would move up: row 6 would find the cell of row 7 at index 5.
        m_pclVignettes->AjouteCellule(nullptr);
    }
}

void CFDCZRListeStyle::EcritLigne(const CCacheStyleItem& clItem, int nLigne)
{
    constexpr UINT TEXTE_BULLE = 40940, TEXTE_SURCHARGES = 15773; // the second has two lines: one, and several
    EcritValeurChampInd(u"ATTLibStyle", nLigne, clItem.sGetNomStyle());
    // The address identifies the row later on, in nChercheLigne. It stays valid because m_tabItems
    // holds the item as long as the row exists.
    EcritPointeurChampInd(POINTEUR, nLigne, &clItem);
    EcritValeurChampIndEntier(u"ATTCouleurGab", nLigne, static_cast<int>(clItem.nGetCouleur()));
    CXYString sBulle;
    bFormateRessourceXY(TEXTE_BULLE, sBulle, clItem.sGetNomStyle().sGetChaine(), clItem.sGetNomOrigine().sGetChaine());
    if (clItem.bCompteurPositif()) {
        CXYString sLignes, sSurcharges;
        bFormateRessourceXY(TEXTE_SURCHARGES, sLignes, clItem.nGetCompteur());
        sLignes.bChamp(clItem.nGetCompteur() > 1, u"\r\n", sSurcharges);
        sBulle = sChaineFormatee(u"%s\r\n\r\n%s", sBulle, sSurcharges);
        EcritValeurChampIndEntier(u"ATTLibSurcharge", nLigne, clItem.nGetCompteur());
    }
    EcritValeurChampInd(u"ATTBulle", nLigne, sBulle);
    // Written in both cases, so that a row refreshed by MajLigne gets 0 here once its count is no
    // longer positive.
    EcritValeurChampIndEntier(u"ATTAvecSurcharge", nLigne, clItem.bCompteurPositif());
}

int CFDCZRListeStyle::nChercheLigne(const CCacheStyleItem& clItem)
{
    return nZoneRepeteeCherche(POINTEUR, sFormatePointeur(&clItem).sGetChaine());
}

bool CFDCZRListeStyle::MajLigne(const CCacheStyleItem& clItem)
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nChercheLigne(clItem);
    if (nLigne > 0) EcritLigne(clItem, nLigne);
    return nLigne > 0;
}

// ---- Selection ------------------------------------------------------------------------------------------------------

CCacheStyleItem* CFDCZRListeStyle::pGetItem(int nIndice) const
{
    // Takes an index from 0 and gives null outside the list, so callers can pass the result of a
    // failed search less one.
    return nIndice >= 0 && nIndice < nGetNb() ? m_tabItems[nIndice].pclGet() : nullptr;
}

int CFDCZRListeStyle::nLigneSelectionnee()
{
    const CGardeContexteChamp clGarde(*this);
    return nZoneRepeteeSelection(ZONE, 1);
}

int CFDCZRListeStyle::nLigneAffichee()
{
    const CGardeContexteChamp clGarde(*this);
    return nPremiereVue();
}

// Row 3 reads item 2. With nothing selected, a row number of 0 becomes -1, which pGetItem answers
// with null.
CCacheStyleItem* CFDCZRListeStyle::pGetItemCourant() { return pGetItem(nLigneSelectionnee() - 1); }

// Callers set the field context first. The selection is removed even if the key isn't found; then
// 0 is returned and the stored key stays. A key that is found is stored, its picture is requested,
// and its row is returned, counted from 1.
int CFDCZRListeStyle::nChercheCle(std::uint64_t qwFeuille, DWORD dwStyle)
{
    nZoneRepeteeDeselectionne(ZONE);
    const auto it =
        std::ranges::find_if(m_tabItems, [=](const auto& cl) { return cl->bMemeStyle(qwFeuille, dwStyle); });
    if (it == m_tabItems.end()) return 0;
    const int nLigne = static_cast<int>(it - m_tabItems.begin()) + 1;
    if (m_pclVignettes) m_pclVignettes->AjouteDemande(nLigne - 1);
    m_qwFeuille = qwFeuille;
    m_dwStyle = dwStyle;
    return nLigne;
}

bool CFDCZRListeStyle::bSelectionneCle(std::uint64_t qwFeuille, DWORD dwStyle, bool bPrevient)
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nChercheCle(qwFeuille, dwStyle);
    if (nLigne == 0) return false;
    nZoneRepeteeSelectionne(ZONE, nLigne);
    // Runs the same callbacks as a click of the user, those for any selection and then those for
    // the mouse.
    if (bPrevient) OnSelectionClic();
    return true;
}

void CFDCZRListeStyle::MontreLigne(int nLigne)
{
    const CGardeContexteChamp clGarde(*this);
    nAppelleKSE(1, 277, 1, ZONE, nLigne);
}

bool CFDCZRListeStyle::bMontreCle(std::uint64_t qwFeuille, DWORD dwStyle)
{
    const CGardeContexteChamp clGarde(*this);
    // Scrolls to the row without selecting it, and as the search removes the selection, the list
    // is left with none.
    const int nLigne = nChercheCle(qwFeuille, dwStyle);
    if (nLigne > 0) MontreLigne(nLigne);
    return nLigne > 0;
}

// ---- Popup ----------------------------------------------------------------------------------------------------------

void CFDCZRListeStyle::CopieDepuis(CFDCZRListeStyle& clAutre)
{
    // The items are shared, not copied, and the rows below read their pictures, so the other
    // worker must have finished with them.
    if (clAutre.m_pclVignettes) clAutre.m_pclVignettes->AttendFin();
    // This list gets a source of its own, before the rows are added, since their cells refer to
    // it.
    if (clAutre.m_pclApercu) m_pclApercu = clAutre.m_pclApercu->pCreeSemblable();
    const CGardeContexteChamp clGarde(*this);
    const CBasculeProprieteChamp clSansDessin(ZONE);
    for (const auto& clItem : clAutre.m_tabItems) AjouteLigne(*clItem);
}

void CFDCZRListeStyle::RelanceCellules(CFDCZRListeStyle& clAutre)
{
    // Wait until this list has handed over its pictures; the cells of the other one look for them
    // in the shared items.
    if (m_pclVignettes) m_pclVignettes->AttendFin();
    CChampThread* pclAutres = clAutre.m_pclVignettes.get();
    if (!pclAutres) return;
    pclAutres->PourChaqueCellule([&](int nIndice, CChampThreadCell* pclCellule) {
        // Empty cells belong to rows that had their picture from the start. The others are only
        // redone when the item has received one in the meantime.
        if (pclCellule && static_cast<CCellule*>(pclCellule)->bReprendApercu())
            pclAutres->CalculeCelluleImmediat(nIndice);
    });
}

// ---- Background -----------------------------------------------------------------------------------------------------

void CFDCZRListeStyle::AppliqueFond(int nMode, COLORREF cl, const CXYString& sImage)
{
    constexpr COLORREF SANS_COULEUR = 0xFF000000, AUTRE_SANS_COULEUR = 0xFFFFFFFF;
    const CGardeContexteChamp clGarde(*this);
    const CBasculeProprieteChamp clSansDessin(ZONE);
    // The mode is kept as text in the note of the background field, where nGetModeFond reads it
    // back.
    EcritPropChamp(FOND, PROP_NOTE, sChaineFormatee(u"%d", nMode));
    // An image is enough to show the background, even without a colour; with neither, it is
    // hidden.
    const bool bMontre = (cl != SANS_COULEUR && cl != AUTRE_SANS_COULEUR) || !sImage.bEstVide();
    m_sFond = sImage;
    // Updates the rows that exist; later ones take m_sFond in AjouteLigne.
    for (int i = 1; i <= nGetNb(); ++i) EcritValeurChampInd(u"ATTFond", i, m_sFond);
    if (bMontre) {
        EcritPropChamp(FOND, PROP_COULEURFOND, static_cast<int>(nResoutCouleur(cl)));
    }
    AfficheMasqueChamp(FOND, bMontre);
}

int CFDCZRListeStyle::nGetModeFond()
{
    const CGardeContexteChamp clGarde(*this);
    // A hidden background counts as mode 0, whatever mode its note still holds.
    return bChampVisible(FOND) ? _wtoi(sLitPropChaineChamp(FOND, PROP_NOTE)) : 0;
}

void CFDCZRListeStyle::MajCouleurFond(COLORREF cl)
{
    constexpr int FOND_FENETRE = 4;
    const CGardeContexteChamp clGarde(*this);
    // Other modes keep the colour that AppliqueFond gave them. The mode is 0 while the field is
    // hidden, so nothing is written then either.
    if (nGetModeFond() == FOND_FENETRE) EcritPropChamp(FOND, PROP_COULEURFOND, static_cast<int>(cl));
}
