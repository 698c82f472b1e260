/*
 * Drives a window document through random changes and describes the result, so that tests can
 * compare states. One generator, seeded with the test parameter, makes the choices: pUnChangement
 * picks elements in the window and builds a command, and bExecute hands it to the document and
 * files the lines that the macro recorder gained. sArbre gives the window as readable text and
 * sEnregistre as saved bytes; bRetrouve and bRefaitParMacro compare them after a replay.
 * CreeFenetre has to run before the rest, as it sets the document and view that the other methods
 * work on. Seeds from 100 and from 200 on widen the choice of changes.
 */
#pragma once
// Random sequences on a window of the program: changes to choose from, and what the window is after each.

#include "base/buffers/buffer_variants.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/layers/layers.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/element_factory.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/arrange/alignment_feature.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/resizing_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/pasting_menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/control_style_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <cstdio>
#include <cstdlib>
#include <numeric>
#include <random>

namespace {
constexpr int SAISIE = 2, BOUTON = 4, TABLE = 9, ONGLET = 16, BARRE = 22, SUPERCHAMP = 40, COLONNE = 56;
// A type that stands here twice is drawn twice as often: SAISIE and BOUTON have 2 chances in 13
// each, the others 1.
constexpr int s_tabTypes[] = {SAISIE, SAISIE, 3, BOUTON, BOUTON, 5, 6, 8, 14, TABLE, ONGLET, BARRE, SUPERCHAMP};
constexpr unsigned PREMIERE_COMPLETE = 100; // seeds from here on take every type and every kind of creation
constexpr unsigned PREMIERE_LIEE = 200;     // these have code and menus too, and controls that name others
// Steps in one sequence; refused ones count too.
constexpr int NB_PAS = 300;
// Above this number pUnChangement turns to deleting, which keeps the window from growing without
// end.
constexpr std::size_t NB_CHAMPS_MAX = 40;

// GRAINES=400,50 tries fifty others.
std::vector<unsigned> tabGraines(std::vector<unsigned> tab)
{
    unsigned nPremiere = 0, nNombre = 0;
    const char* psz = std::getenv("GRAINES");
    // Both numbers must be readable, else the seeds of the caller stand. The variable replaces the
    // list of each suite alike: 400,50 gives 400 to 449.
    if (!psz || std::sscanf(psz, "%u,%u", &nPremiere, &nNombre) != 2) return tab;
    tab.resize(nNombre);
    std::iota(tab.begin(), tab.end(), nPremiere);
    return tab;
}

std::string sTexte(const CXYString& s) { return s8Bits(s.sGetChaine()); }

// Empty for the same; else both, around the first place where they differ, and around the last: the first may only be a
// length.
std::string sDifference(const std::string& sObtenu, const std::string& sAttendu)
{
    if (sObtenu == sAttendu) return {};
    // Stops at the end of the shorter text, so when one is the beginning of the other the place is
    // the shorter one's length.
    const auto nPlace = std::ranges::mismatch(sObtenu, sAttendu).in1 - sObtenu.begin();
    // Given both ends, since the texts may differ in length and the search from the back must not
    // run past the start of the shorter. nFin then counts the equal bytes at the end, and the last
    // difference lies just before them, at a place of its own in each text.
    const auto itFin = std::mismatch(sObtenu.rbegin(), sObtenu.rend(), sAttendu.rbegin(), sAttendu.rend()).first;
    const auto nFin = itFin - sObtenu.rbegin();
    std::string s = "at " + std::to_string(nPlace);
    // Shows 130 bytes from the given place, or from the start if that is negative. Zero bytes come
    // out as ~ and other unprintable ones as their number, such as <7>. The characters are
    // unsigned because isprint takes no negative ones.
    const auto Montre = [&](const std::string& sTout, long nDebut) {
        s += "\n";
        for (const unsigned char c : sTout.substr(std::max<long>(0, nDebut), 130))
            s += std::isprint(c) ? std::string(1, c) : c ? "<" + std::to_string(c) + ">" : "~";
    };
    // Starts 90 bytes early, so 40 of the 130 lie from the first difference on. A difference at
    // byte 50 gives -40, which is shown from 0.
    for (const std::string* ps : {&sObtenu, &sAttendu}) Montre(*ps, nPlace - 90);
    // Counted from the end of each text: 100 bytes before the common ending and 30 of that ending.
    // With 1000 bytes and nFin 200, it starts at 700.
    for (const std::string* ps : {&sObtenu, &sAttendu}) Montre(*ps, std::ssize(*ps) - nFin - 100);
    return s;
}

// Of texts: the first lines that differ.
std::string sLignesDifferentes(const std::string& sObtenu, const std::string& sAttendu)
{
    constexpr int NB_MONTREES = 12;
    std::istringstream clObtenu(sObtenu), clAttendu(sAttendu);
    std::string s;
    int nMontrees = 0;
    for (std::string sUne, sAutre; nMontrees < NB_MONTREES;) {
        // Both are read in each turn, even when one has ended, so lines are compared by number. A
        // line too many in one text therefore makes the lines after it differ as well, up to the
        // limit.
        const bool bUne = static_cast<bool>(std::getline(clObtenu, sUne)),
                   bAutre = static_cast<bool>(std::getline(clAttendu, sAutre));
        if (!bUne && !bAutre) break;
        if (bUne && bAutre && sUne == sAutre) continue;
        // A text that has ended counts as an empty line here: its string may still hold the line
        // read before.
        s += "\n got      " + (bUne ? sUne : "") + "\n expected " + (bAutre ? sAutre : "");
        ++nMontrees;
    }
    return s;
}

// Visits what is below the parent, but not the parent itself, each element before its own
// children. The child is fetched again by its index after the visit, so a visitor must not add,
// remove or reorder children.
void Parcourt(CEBase& clParent, const std::function<void(CEBase&)>& fVisite)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        fVisite(*clParent.pGetEnfantBase(i));
        Parcourt(*clParent.pGetEnfantBase(i), fVisite);
    }
}
} // namespace

// The test parameter is the seed, and the member initialisers already read it. Derived suites
// reuse the changes and descriptions, and add their own.
class CSuites : public CProgrammeEssai, public testing::WithParamInterface<unsigned>
{
protected:
    using CFonc = std::unique_ptr<CFoncUtil>;

    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        CreeFenetre();
    }
    // Also called in the middle of a test, once the first document is closed: the view and
    // document pointers are then replaced, and element pointers from before are of no more use. A
    // failed assertion leaves this method alone, not its caller.
    void CreeFenetre()
    {
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_Suite\")"), "");
        m_pclVue = m_pclProgramme->pGetVueActive();
        m_pclDoc = static_cast<CDocFenetre*>(m_pclVue->GetDocument());
        m_pclDoc->bFixeAffichageErreurs(false);
    }
    CEFenetre& clFenetre() { return *m_pclDoc->pGetElementRacine(); }
    CEnregistreurHote& clMacro() { return *static_cast<CEnregistreurHote*>(m_pclProgramme->pGetEnregistreurMacro()); }

    // ---- Chance

    int nEntre(int nMin, int nMax) { return nMin + static_cast<int>(m_clHasard() % (nMax - nMin + 1)); }
    // Returns a copy of one entry. The table must not be empty: nEntre(0, -1) would divide by
    // zero, which is why callers check first.
    template <class T>
    auto clUnDe(const T& tab)
    {
        return std::data(tab)[nEntre(0, static_cast<int>(std::size(tab)) - 1)];
    }
    // Elements in the order of Parcourt, without the window itself. The list is drawn up anew at
    // each use, because steps add and remove elements.
    CListeElementsBase tabElements(const std::function<bool(const CEBase&)>& fPris)
    {
        CListeElementsBase tab;
        Parcourt(clFenetre(), [&](CEBase& cl) {
            if (fPris(cl)) tab.push_back(&cl);
        });
        return tab;
    }
    // Columns are left out, as they are changed through their table in pChangeColonnes.
    CListeElementsBase tabChamps()
    {
        return tabElements([](const CEBase& cl) { return cl.bEstChamp() && cl.nGetTypeElement() != COLONNE; });
    }
    CEBase* pUnDuType(int nType)
    {
        const CListeElementsBase tab = tabElements([&](const CEBase& cl) { return cl.nGetTypeElement() == nType; });
        return tab.empty() ? nullptr : clUnDe(tab);
    }
    // The short weighted table for low seeds; from 100 on, each type that can be created and has a
    // width of its own in the type table, with equal chances. The types in SUPPORTS are kept out.
    int nUnType()
    {
        if (!m_bComplete) return clUnDe(s_tabTypes);
        constexpr int SUPPORTS[] = {TYPE_FENETRE, 21, 32, 42};
        std::vector<int> tab;
        for (const stTYPEELEMENT& st : tabGetTypesElements())
            if (bTypeCreable(st.nType) && st.tabTaille[0].cx && !std::ranges::count(SUPPORTS, st.nType))
                tab.push_back(st.nType);
        return clUnDe(tab);
    }
    CEBase* pUnConteneur() // null: the window
    {
        if (m_bComplete && nEntre(0, 1)) {
            const auto tab = tabElements([](const CEBase& cl) { return cl.bEstChamp() && cl.bEstConteneur(); });
            return tab.empty() ? nullptr : clUnDe(tab);
        }
        // A type that the window lacks gives null, so the window itself is then the target.
        CEBase* pcl = pUnDuType(clUnDe(std::array{1, 1, ONGLET, ONGLET, BARRE, SUPERCHAMP}));
        // Half of the time the child at index 1 stands in for the ONGLET, so that things also land
        // below it and not just in the control itself.
        return pcl && pcl->nGetTypeElement() == ONGLET && nEntre(0, 1) ? pcl->pGetEnfantBase(1) : pcl;
    }
    // Positions of children count from the window, not from the parent, so the parent's own is
    // added. For a parent at (20, 60) the point lies between (20, 60) and (80, 120).
    POINT ptDans(const CEBase* pclParent)
    {
        const POINT pt = pclParent ? pclParent->GetPosition() : POINT{};
        return {pt.x + nEntre(0, pclParent ? 60 : 400), pt.y + nEntre(0, pclParent ? 60 : 300)};
    }
    // Draws up to nMax times and drops repeats, so three draws may give two elements. The window
    // must have at least one control. What comes back is what the view has selected, not what was
    // drawn.
    CListeElementsBase tabSelectionne(int nMax)
    {
        CListeElementsBase tab;
        for (int n = nEntre(1, nMax); n > 0; --n)
            if (CEBase* pcl = clUnDe(tabChamps()); std::ranges::count(tab, pcl) == 0) tab.push_back(pcl);
        return tabSelectionne(tab);
    }
    // Selects through the view, which may record a line in the macro. The result can be longer
    // than the list asked for, so commands take the result and not the request.
    CListeElementsBase tabSelectionne(const CListeElementsBase& tab)
    {
        CElementSelectionArrayEx tabVoulus; // their groups come with them
        for (CEBase* pcl : tab) tabVoulus.Add(pcl);
        auto& clVue = static_cast<CVueFenetre&>(*m_pclVue);
        const std::size_t nLignes = clMacro().tabGetLignes().size();
        clVue.bModifieSelection(tabVoulus, SELECTION_LISTE);
        const CListeElementsBase tabPris = tabGetSelection(m_pclVue);
        // Just when the selection was recorded: a replay of that line shows the element, and the
        // window here has to end up showing the same.
        if (m_bMontre && clMacro().tabGetLignes().size() > nLignes && !tabPris.empty())
            clVue.AssureVisible(tabPris.front());
        return tabPris;
    }

    // ---- Changes

    // A refused step of a macro would end it: only those that were done are kept.
    bool bExecute(CFonc pclFonc)
    {
        // Null is how the choosing methods say that the window offers nothing for the change; it
        // counts as refused.
        if (!pclFonc) return false;
        // Read before the command is moved away on execution.
        m_sDernier = s8Bits(pclFonc->pszGetNomCommande());
        const auto& tabLignes = clMacro().tabGetLignes();
        // Lines that came in since the last command, such as selections, are needed for the replay
        // but have no state to compare, so their tree stays empty.
        for (; m_nLignes < tabLignes.size(); ++m_nLignes) m_tabMacro.push_back({s8Bits(tabLignes[m_nLignes]), {}});
        const bool bFait = m_pclDoc->bExecuteFoncUtil(std::move(pclFonc), m_pclVue) == eEXECUTION::FAIT;
        // Marks the new lines as seen even if the command was refused, so they never get into
        // m_tabMacro. With 12 lines before and 13 after, the exchange gives 12 and the last line
        // is filed below; with 12 and 12 nothing was recorded.
        if (std::exchange(m_nLignes, tabLignes.size()) == tabLignes.size()) return bFait;
        m_sDernier = s8Bits(tabLignes.back());
        if (bFait) m_tabMacro.push_back({m_sDernier, sArbre()});
        return bFait;
    }
    // The element is asked of the command after its ownership has gone to the document. That holds
    // only for a command that was done and is kept to be undone; after a refusal it is not
    // touched, and null is returned.
    CEBase* pAjoute(int nType, CEBase* pclParent, POINT pt, SIZE taille)
    {
        auto pclAjout =
            std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = nType, .taille = taille}, pclParent, pt);
        const CAjouteChamp& clAjout = *pclAjout;
        return bExecute(std::move(pclAjout)) ? clAjout.pGetElement() : nullptr;
    }
    // Gives the random steps something to work on: an ONGLET within another, a bar, a BOUTON and a
    // SAISIE in each of these and in the window, and two tables. That is 13 additions, well over
    // the five controls that many changes ask for. A parent that could not be made is null, so its
    // contents go to the window.
    void Meuble()
    {
        CEBase* pclOnglet = pAjoute(ONGLET, nullptr, {20, 60}, {400, 300});
        CEBase* pclDedans = pAjoute(ONGLET, pclOnglet, {40, 100}, {250, 200});
        CEBase* pclBarre = pAjoute(BARRE, nullptr, {0, 0}, {400, 30});
        for (CEBase* pclParent : {pclOnglet, pclDedans, pclBarre, static_cast<CEBase*>(nullptr)})
            for (const int nType : {BOUTON, SAISIE}) pAjoute(nType, pclParent, ptDans(pclParent), {90, 24});
        pAjoute(TABLE, pclOnglet, {300, 100}, {110, 150});
        pAjoute(TABLE, nullptr, {440, 60}, {180, 150});
        if (!m_bLiee) return;
        for (int i = 0; i < 2; ++i) bExecute(std::make_unique<CFoncAjoutMenuContextuel>());
        // The code of an element is its own name, so code that ends up with another element can be
        // told by its text.
        const auto Code = [&](const CEBase& cl, int nEvenement) {
            m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->FixeCode(cl.NomComplet(), nEvenement, cl.sGetNom());
        };
        for (const CEBase* pcl : tabChamps()) Code(*pcl, 18);
        for (int i = 0; i < 2; ++i) Code(*clFenetre().pGetElementListe(i)->pGetOption(0), EVENEMENT_MENU);
    }

    // Two times in three the new control is made from one to three controls already there, handed
    // over as its data and placed in the window; otherwise it is made alone, in some container.
    // Needs controls to select.
    CFonc pAjouteSelonGenre()
    {
        constexpr std::pair<int, int> DE_CHAMPS[] = {
            {SUPERCHAMP, GENRE_CADRE}, {30, GENRE_ZONE},          {31, GENRE_VERSFENETREINTERNE},
            {37, GENRE_LISTE},         {43, GENRE_NOUVEAUMODELE}, {118, GENRE_LIEN},
            {126, GENRE_LAYOUT},       {131, GENRE_CADREDECALE}};
        constexpr std::pair<int, int> SEULS[] = {
            {TABLE, GENRE_GANTT}, {31, GENRE_BALAYAGE}, {ONGLET, GENRE_ONGLETDYNAMIQUE}, {34, GENRE_SELONPARENT}};
        const bool bDeChamps = nEntre(0, 2);
        const auto [nType, nGenre] = bDeChamps ? clUnDe(DE_CHAMPS) : clUnDe(SEULS);
        stCREATIONCHAMP st{.nType = nType, .taille = {300, 200}, .nGenre = nGenre};
        if (bDeChamps) st.clDonnee = tabSelectionne(3);
        CEBase* pclParent = bDeChamps ? nullptr : pUnConteneur();
        return std::make_unique<CAjouteChamp>(st, pclParent, ptDans(pclParent));
    }
    CFonc pColle(bool bCoupe)
    {
        const CListeElementsBase tab = tabSelectionne(3);
        // The copy is a command of its own and has to be done first, since both the cut and the
        // paste rest on it. If it is refused there is no step.
        if (!bExecute(std::make_unique<CFenCopieDansPressePapier>(tab))) return nullptr;
        if (bCoupe) return std::make_unique<CSuppChamp>(tab, SUPPRESSION_COUPE);
        COleDataObject clDonnees;
        clDonnees.AttachClipboard();
        // One time in six the target is a table, or the window if there is none.
        CEBase* pclCible = nEntre(0, 5) ? pUnConteneur() : pUnDuType(TABLE);
        return std::make_unique<CFoncColleDataObjetCreation>(pclCible, clDonnees, nullptr, g_cfKXGroup,
                                                             ptDans(pclCible));
    }
    CFonc pChangePropriete()
    {
        const CXYString sNouveau = sChaineFormatee(u"Texte%d", nEntre(0, 9999));
        // The values are drawn for the whole table before one entry is picked, so the number of
        // draws does not depend on which property is chosen.
        const std::pair<int, CAny> tab[] = {
            {PROP_LIBELLE, CAny(sNouveau.sGetChaine())}, {PROP_NOM, CAny(sNouveau.sGetChaine())},
            {PROP_VISIBLEINITIAL, CAny(nEntre(0, 1))},   {PROP_ATTTABSTOP, CAny(nEntre(0, 1))},
            {PROP_XINITIAL, CAny(nEntre(0, 400))},       {PROP_LARGEURINITIALE, CAny(nEntre(30, 300))},
            {PROP_AUTOEXTENSION, CAny(nEntre(0, 15))},   {PROP_TYPESAISIE, CAny(nEntre(0, 3))},
            {PROP_ATTPOSITIONDOCK, CAny(nEntre(0, 4))}};
        const auto [nId, clValeur] = clUnDe(tab);
        // A name goes to a single control, as several would all get the same one; other values go
        // to up to three.
        return pCreeModifPropChampMulti(tabSelectionne(nId == PROP_NOM ? 1 : 3), nId, clValeur, 0);
    }
    CFonc pChangeFenetre()
    {
        const std::pair<int, CAny> tab[] = {
            {PROP_TITRE, CAny(sChaineFormatee(u"Titre %d", nEntre(0, 99)).sGetChaine())},
            {PROP_LARGEURINITIALE, CAny(nEntre(500, 800))},
            {PROP_BARREDEMESSAGE, CAny(nEntre(0, 1))},
            {PROP_ATTBARREDETITRE, CAny(nEntre(0, 1))},
            {PROP_ATTORDREAUTO, CAny(nEntre(0, 1))}};
        const auto [nId, clValeur] = clUnDe(tab);
        // Two times in three a property, otherwise a new size with nothing selected.
        if (nEntre(0, 2)) return std::make_unique<CModifPropFenetre>(nId, clValeur, 0);
        SelectionneElements(m_pclVue, {});
        return std::make_unique<CChangeTailleFenetre>(SIZE{nEntre(500, 800), nEntre(400, 600)}, nEntre(0, 3));
    }
    CFonc pChangeRectangle()
    {
        CEBase& cl = *tabSelectionne(1).front();
        const bool bInterne = cl.bACadreInterne() && nEntre(0, 1);
        RECT rc = bInterne ? cl.GetRectInterne() : cl.GetRect();
        rc.left += nEntre(0, 9);
        // Moving the left edge by up to 9 can use up a narrow frame: from 5 to 12, a shift of 9
        // gives 14, beyond the right edge. Such a change is dropped.
        if (bInterne && rc.left >= rc.right) return nullptr;
        if (bInterne) return pCreeChangeTailleInterne(cl, rc);
        // The edges move by separate amounts, so the width changes by anything from -9 to 40.
        rc.right += nEntre(0, 40);
        return pCreeChangePosTailleChamp(cl, rc, nullptr, 0);
    }
    CFonc pChangeColonnes()
    {
        CEBase* pclTable = pUnDuType(TABLE);
        // Without children there is no place to draw. The table must also come first in the
        // selection, which it may not when others are selected with it.
        if (!pclTable || !pclTable->nGetNbEnfants() || tabSelectionne({pclTable}).front() != pclTable) return nullptr;
        const int nPlace = nEntre(0, pclTable->nGetNbEnfants() - 1);
        CEBase& clColonne = *pclTable->pGetEnfantBase(nPlace);
        if (clColonne.nGetTypeElement() != COLONNE) return nullptr; // a part of a break
        // Inserts half of the time; moving and deleting share the other half equally.
        if (nEntre(0, 1)) return std::make_unique<CFoncColonneInsere>(*pclTable, nPlace);
        if (nEntre(0, 1)) return std::make_unique<CFoncColonneDeplace>(clColonne, nEntre(0, 1));
        return std::make_unique<CFoncColonneSupprime>(clColonne);
    }
    // Builds a control of the same type that is never put into the window, colours its text,
    // writes its data to a buffer and gives that to the command. The model is freed on return, so
    // the buffer is what carries the look.
    CFonc pChangeStyle()
    {
        CEBase& clChamp = *tabSelectionne(1).front();
        const std::unique_ptr<CEBase> pclModele(
            CreeEChampSelonType(clChamp.nGetTypeElement(), &clFenetre(), nullptr, false));
        if (!pclModele || !pclModele->pGetObjetChamp()) return nullptr;
        CTReference<ITexteStyle>::Adopte(pclModele->pGetObjetChamp()->pGetTexte(1))->FixeCouleurTexte(nEntre(1, 255));
        CSimpleBuffer clLooks;
        pclModele->bAppliqueDonneesChamp(nullptr, true, &clLooks);
        return std::make_unique<CModifStyleChamp>(clChamp, clLooks, nEntre(0, 1));
    }
    // Goes down one level with 2 chances in 3, and stops at an option without children. Two levels
    // down is thus reached 4 times in 9 where the menu is deep enough.
    CEOptionMenu& clUneOption(CEOptionMenu& clMenu) // or the menu itself
    {
        const int nNb = clMenu.nGetNbEnfants();
        return nNb && nEntre(0, 2) ? clUneOption(*clMenu.pGetOption(nEntre(0, nNb - 1))) : clMenu;
    }
    CFonc pChangeMenu()
    {
        const int nMenus = clFenetre().nGetNbMenusContextuels();
        // Keeps two menus in play: after one of two is deleted, the next call adds another.
        if (nMenus < 2) return std::make_unique<CFoncAjoutMenuContextuel>();
        CEOptionMenu &clMenu = *clFenetre().pGetElementListe(nEntre(0, nMenus - 1)), &clOption = clUneOption(clMenu);
        // The place runs up to nNb, one past the last, which is right for inserting. Deleting has
        // to cap it: with 3 options, place 3 becomes 2.
        const int nNb = clOption.nGetNbEnfants(), nPlace = nEntre(0, nNb);
        switch (nEntre(0, 7)) {
        case 0:
            return std::make_unique<CFoncSupprimeMenuContextuel>(clMenu.sGetNom());
        case 1:
            return std::make_unique<CFoncAjoutOptionMenu>(&clOption, nPlace, u"Option");
        case 2:
            return nNb ? std::make_unique<CFoncSupprimeOptionMenu>(&clOption, std::min(nPlace, nNb - 1)) : nullptr;
        case 3:
        case 4: {
            // Taken from the first menu or somewhere below it, while the target may be in any
            // menu, the same one included.
            CEBase* pclCopiee = &clUneOption(*clFenetre().pGetElementListe(0));
            if (!bMetDansPressePapier(new COleMenuDataSource({&pclCopiee, 1}))) return nullptr;
            COleDataObject clDonnees;
            clDonnees.AttachClipboard();
            return std::make_unique<CMenuColleDataObjet>(clOption, clDonnees, nPlace);
        }
        default:
            return pCreeModifPropChampMulti(tabSelectionne(3), PROP_ATTMENUCONTEXTUEL,
                                            CAny(clMenu.sGetNom().sGetChaine()), 0);
        }
    }
    // Writes the name of one control into properties of up to two others, or of itself, so that
    // later renaming, deleting and pasting meet names in use.
    CFonc pChangeLien()
    {
        const CXYString sNom = clUnDe(tabChamps())->sGetNom();
        const std::pair<int, CAny> tab[] = {
            {PROP_CLICDROIT, CAny(sNom.sGetChaine())},
            {PROP_DOUBLECLIC, CAny(sNom.sGetChaine())},
            {PROP_LIENOB, CAny(sChaineFormatee(u":%s", sNom.sGetChaine()).sGetChaine())}};
        const auto [nId, clValeur] = clUnDe(tab);
        return pCreeModifPropChampMulti(tabSelectionne(2), nId, clValeur, 0);
    }
    CFonc pChangeLiee()
    {
        constexpr int DERNIERE = 28; // of the alignments
        const int n = nEntre(0, 4);
        if (n < 2) return pChangeMenu();
        if (n < 4) return pChangeLien();
        // One bit from 0 to 28 is set, so one alignment is asked for at a time: 3 gives 8.
        return std::make_unique<CFoncAlign>(1U << nEntre(0, DERNIERE), nEntre(1, 4), tabSelectionne(4), false);
    }
    // What no macro tells.
    CFonc pChangeSansMacro()
    {
        if (m_bComplete && nEntre(0, 2)) return pChangeStyle();
        // The two draws are independent and may hit the same control, which is then passed as null
        // rather than as its own partner.
        CEBase *pclSaisie = pUnDuType(SAISIE), *pclAutre = pUnDuType(SAISIE);
        if (!pclSaisie) return nullptr;
        return std::make_unique<CModifChampIndice>(*pclSaisie, nEntre(0, 2),
                                                   pclAutre == pclSaisie ? nullptr : pclAutre);
    }
    // Chooses the next step, and may return null for none. With bMacro it keeps to changes that a
    // macro records, so the linked ones and those of pChangeSansMacro are left out. The checks run
    // in order, and the first that applies ends the choice.
    CFonc pUnChangement(bool bMacro)
    {
        const std::size_t nChamps = tabChamps().size();
        for (const int nType : {ONGLET, BARRE, TABLE, SUPERCHAMP}) // the window never goes without them for long
            if (!pUnDuType(nType) && nEntre(0, 1))
                return std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = nType, .taille = {300, 200}}, nullptr,
                                                      ptDans(nullptr));
        // Five controls are needed for the selections, and the upper limit holds because this adds
        // one more. Taken 1 time in 7.
        if (m_bComplete && nChamps >= 5 && nChamps <= NB_CHAMPS_MAX && nEntre(0, 6) == 0) return pAjouteSelonGenre();
        if (m_bLiee && !bMacro && nChamps >= 5 && nEntre(0, 2) == 0) return pChangeLiee();
        // Fewer than 5 controls leads to adding, more than 40 to deleting; in between the 18 cases
        // are equally likely. This also ensures that the cases which select controls find some.
        switch (nChamps < 5 ? 0 : nChamps > NB_CHAMPS_MAX ? 2 : nEntre(0, 17)) {
        case 0:
        case 1: {
            CEBase* pclParent = pUnConteneur();
            const stCREATIONCHAMP st{.nType = nUnType(), .taille = {nEntre(60, 200), nEntre(24, 120)}};
            return std::make_unique<CAjouteChamp>(st, pclParent, ptDans(pclParent));
        }
        case 2:
            return std::make_unique<CSuppChamp>(tabSelectionne(2));
        case 3:
            return std::make_unique<CDeplaceSelection>(tabSelectionne(4), nEntre(-120, 120), nEntre(-120, 120));
        case 4: // as with the arrow keys, so that steps merge
            // The last control is the same one until the list changes, so moves that follow each
            // other concern the same element.
            return std::make_unique<CDeplaceSelection>(tabSelectionne({tabChamps().back()}), 30, 0);
        case 5:
            return std::make_unique<CChangeTailleSelection>(tabSelectionne(3), nEntre(-20, 20), nEntre(-1, 1) * 8);
        case 6:
            return pChangeRectangle();
        case 7:
            return std::make_unique<CGroupeSelection>(tabSelectionne(3));
        case 8:
            return std::make_unique<CDegroupeSelection>(tabSelectionne(6));
        case 9: {
            const CListeElementsBase tab = tabSelectionne(3);
            return std::make_unique<CFoncAssoParent>(tab, pUnConteneur());
        }
        case 10:
            return std::make_unique<CFoncZOrder>(tabSelectionne(1), nEntre(0, 1) ? ORDRE_DEVANT : ORDRE_DERRIERE);
        case 11:
        case 12:
            return pColle(nEntre(0, 4) == 0);
        case 13:
        case 14:
            return pChangePropriete();
        case 15:
            return pChangeFenetre();
        case 16:
            return pChangeColonnes();
        default:
            return bMacro ? nullptr : pChangeSansMacro();
        }
    }

    // ---- What the window is

    static std::string sContenu(const CKXBuffer& cl)
    {
        // The length is given, as the bytes may include zeros.
        return {reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTailleActuelle()};
    }
    // Edition part, execution part and code, one after the other, as they would be saved. It is no
    // mere reading: template names are cleared on the objects of elements that have none, and
    // writing updates style names.
    std::string sEnregistre()
    {
        CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
        OnStack<CKXBufferMark> tab[3];
        for (CEBase* pcl : tabElements([](const CEBase& cl) { return !cl.clGetSurchargesStyle().GetGabarit().dwA; }))
            if (IObjetVivant* pclVivant = pcl->pGetObjetAssocie()) pclVivant->FixeNomGabarit({}); // of one that it left
        CXError clErreur;
        EXPECT_TRUE(clObjet.bEcritExecutionBuffer(tab[1], clErreur)); // first: it brings the names of styles up to date
        EXPECT_TRUE(clObjet.bEcritPartieEdition(tab[0], TAMPON_LANGUES));
        clObjet.pGetObjetCode()->Ecrit(tab[2]);
        OnStack<CKXBufferMark> clTampon; // saving sets the date, and that can't be undone
        // Has to be written in the same order and form as in the edition part, because the bytes
        // are searched for as one piece.
        clTampon.EcritEntier(static_cast<DWORD>(clObjet.nGetDateCreation())).EcritXYString(clObjet.sGetCreateur());
        clTampon.EcritEntier(static_cast<DWORD>(clObjet.nGetDateModif())).EcritXYString(clObjet.sGetModificateur());
        std::string s = sContenu(tab[0]);
        const std::string sTampon = sContenu(clTampon);
        // Only the last occurrence is cut out; if there is none the bytes stay whole.
        if (const std::size_t n = s.rfind(sTampon); n != s.npos) s.erase(n, sTampon.size());
        return s + sContenu(tab[1]) + sContenu(tab[2]);
    }
    // Without identifiers and dates, which are new each time.
    std::string sArbre()
    {
        // One line for each element, the window first and then in the order of Parcourt, so a
        // change in the order of children shows as well. Lines begin with the full path, which
        // tells where a difference lies.
        std::ostringstream cl;
        const auto rcGet = [](const CEBase& clElement) { // wherever the columns of a table were scrolled to
            RECT rc = clElement.GetRect();
            if (clElement.nGetTypeElement() != COLONNE) return rc;
            // Columns are measured from the first one of their table: with that at x = -40, a
            // column at 60 is written as 100, however far the table is scrolled.
            const RECT rcPremiere = clElement.pGetParentBase()->pGetEnfantBase(0)->GetRect();
            OffsetRect(&rc, -rcPremiere.left, -rcPremiere.top);
            return rc;
        };
        const auto Decrit = [&](CEBase& clElement) {
            cl << sTexte(clElement.NomCheminComplet()) << " type " << clElement.nGetTypeElement();
            for (const RECT& rc : {rcGet(clElement), clElement.GetRectInterne()})
                cl << " (" << rc.left << "," << rc.top << "," << rc.right << "," << rc.bottom << ")";
            for (const int nId : {PROP_LIBELLE, PROP_TITRE, PROP_ORDRE, PROP_AUTOEXTENSION, PROP_VISIBLEINITIAL,
                                  PROP_TYPESAISIE, PROP_ATTTABSTOP, PROP_PLAN})
                cl << " " << sTexte(clElement.sLitProp(nId));
            cl << (clElement.bEstGroupe() ? " grouped\n" : "\n");
        };
        Decrit(clFenetre());
        Parcourt(clFenetre(), Decrit);
        return cl.str();
    }
    // Asks for the undo texts from the newest on until one is refused. The count serves as the
    // index of a state: n entries, n steps from the start.
    int nEntrees()
    {
        int n = 0;
        for (CXYString s; m_pclDoc->clGetContremaitre().bGetTexteAnnuler(n, s);) ++n;
        return n;
    }

    // What changes the window is undone, and done again by what the macro has kept of it. False when nothing changed.
    template <class F>
    bool bRefaitParMacro(F&& fChange)
    {
        const auto sSelection = [&] {
            std::string s;
            for (const CEBase* pcl : tabGetSelection(m_pclVue)) s += sTexte(pcl->NomCheminComplet()) + " ";
            return s;
        };
        // Held as a reference, so the lines that fChange adds appear in it; nLignes marks where
        // they begin.
        const auto& tabLignes = clMacro().tabGetLignes();
        // The recorded lines act on what was selected before the change, so this is put back
        // before they run.
        const CListeElementsBase tabSelection = tabGetSelection(m_pclVue);
        const std::size_t nLignes = tabLignes.size();
        const int nAvant = nEntrees();
        fChange();
        const int nChanges = nEntrees() - nAvant;
        // A change merged into an earlier entry adds none, and so counts as nothing here; it stays
        // in the window.
        if (nChanges <= 0) return false;
        CXYString sPas;
        m_pclDoc->clGetContremaitre().bGetTexteAnnuler(0, sPas);
        std::string sMacro;
        for (std::size_t n = nLignes; n < tabLignes.size(); ++n) sMacro += s8Bits(tabLignes[n]) + "\n";
        // Noted before undoing, as this is what the macro has to bring back.
        const std::string sApres = sArbre(), sSelectionApres = sSelection();
        // One change may have made several entries, and the macro must start from before the first
        // of them.
        m_pclDoc->Annule(nChanges);
        SelectionneElements(m_pclVue, tabSelection);
        SCOPED_TRACE(m_sDernier + ": " + sTexte(sPas) + "\n" + sMacro);
        EXPECT_EQ(sLance(sMacro), "");
        EXPECT_EQ(sLignesDifferentes(sArbre(), sApres), "");
        EXPECT_EQ(sSelection(), sSelectionApres);
        return true;
    }

    // The macro line of a step and the window after it. An empty tree marks a line with nothing to
    // compare; empty bytes mean that the tree alone is compared.
    struct stETAT
    {
        std::string sPas, sArbre, sOctets{};
    };
    testing::AssertionResult bRetrouve(const stETAT& st)
    {
        std::string s = sLignesDifferentes(sArbre(), st.sArbre);
        // The bytes are compared only once the trees agree, since a differing line says more than
        // a place in the bytes.
        if (s.empty() && !st.sOctets.empty()) s = sDifference(sEnregistre(), st.sOctets);
        return s.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << s;
    }

    // Shared by all choices: one draw more or less anywhere changes the rest of the sequence for a
    // given seed.
    std::mt19937 m_clHasard{GetParam()};
    const bool m_bComplete = GetParam() >= PREMIERE_COMPLETE;
    const bool m_bLiee = GetParam() >= PREMIERE_LIEE;
    // Set by CreeFenetre, together with the view; neither is freed here.
    CDocFenetre* m_pclDoc = nullptr;
    CView* m_pclVue = nullptr;
    bool m_bMontre = false; // what is selected, as a script does: a tab keeps the pane that it shows, undone or not
    // The name of the last command, or the last line that it recorded, refused or not; used to
    // tell which step failed.
    std::string m_sDernier;
    // In the order of recording, so that running the lines one by one in a new window repeats the
    // sequence.
    std::vector<stETAT> m_tabMacro;
    std::size_t m_nLignes = 0; // of the recorder, that were looked at
};
