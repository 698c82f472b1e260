/*
 * Shows the positioning items computed for a window document in a tree table, when the dialog
 * opens and again on the OnTest1 action. Each fill computes the tree afresh, then a visitor walks
 * it and writes one row per item. A child finds its parent's row by the address text in the
 * pointer column, so the walk has to reach a parent before its children.
 */
#include "dialogs/tools/position_tree_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "editing/alignment/position_tree.h"
#include "elements/window/window_element.h"
#include "view/document/window_document.h"

namespace {
constexpr const char16_t *ARBRE = u"THArbre", *POINTEUR = u"COLPtr";

// The address as text is the key of a row. Writing and searching both go through here, so that the
// two forms can't differ.
CXYString sPointeur(const CArbrePosItemBase* pcl) { return sChaineFormatee(u"%p", static_cast<const void*>(pcl)); }

// Writes a row for each item, below that of its parent.
class CArbrePosOperateur_DumpDebug final : public CArbrePosOperateur_Base
{
public:
    void VisiteGroupeV(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Ajoute(cl, st); }
    void VisiteGroupeH(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Ajoute(cl, st); }
    void VisiteACalculer(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Ajoute(cl, st); }
    void VisiteConteneur(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Ajoute(cl, st); }
    void VisiteElement(CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st) override { Ajoute(cl, st); }

private:
    static void Ajoute(const CArbrePosItemBase& cl, const stCONTEXTEARBREPOS& st)
    {
        // The last cell holds the key that the children of this item will search for.
        const CXYString tabColonnes[] = {cl.sGetDescription(), {}, sPointeur(&cl)};
        if (st.pclParent)
            nTableAjouteFils(ARBRE, nTableCherche(POINTEUR, sPointeur(st.pclParent)), tabColonnes);
        else
            nTableAjouteLigne(ARBRE, tabColonnes);
    }
};
} // namespace

CFArbrePositionnementChamp::CFArbrePositionnementChamp(CDocFenetre& clDoc, HWND hParent)
    : CKXDialog(u"ArbrePositionnementChamp", hParent), m_pclModele(clDoc.GetDocTemplate()), m_pclDoc(&clDoc)
{
}

CKXDialog::tACTIONS CFArbrePositionnementChamp::pGetTableActions()
{
    static const CActions s_cl(CKXDialog::pGetTableActions(),
                               {{u"OnTest1", &CFArbrePositionnementChamp::AfficheArbrePosition}});
    return s_cl;
}

void CFArbrePositionnementChamp::nInitDialogue()
{
    CKXDialog::nInitDialogue();
    AfficheArbrePosition();
}

CDocFenetre* CFArbrePositionnementChamp::pGetDocument() const
{
    // The stored pointer is only compared here, not followed, until the template is found to list
    // it still.
    for (POSITION pos = m_pclModele->GetFirstDocPosition(); pos;)
        if (m_pclModele->GetNextDoc(pos) == m_pclDoc) return m_pclDoc;
    return nullptr;
}

void CFArbrePositionnementChamp::AfficheArbrePosition()
{
    // Emptied before the document is looked up, so a closed one leaves an empty table and no rows
    // of old addresses.
    nTableVide(ARBRE);
    const CDocFenetre* pclDoc = pGetDocument();
    CEFenetre* pclFenetre = pclDoc ? pclDoc->pGetElementRacine() : nullptr;
    if (!pclFenetre) return;
    CArbrePosCalcule clArbre;
    // The tree lives only for this call. The rows keep texts, so nothing in the table needs it
    // afterwards.
    clArbre.Calcule(*pclFenetre);
    CArbrePosOperateur_DumpDebug clOperateur;
    clArbre.pGetRacine()->Parcourt(clOperateur);
}
