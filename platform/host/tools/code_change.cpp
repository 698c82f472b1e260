/*
 * Sets or removes the code of one event or procedure, as an undoable command when an open document
 * shows the element and directly otherwise. The command holds the code that is not in the element
 * and swaps the two, so doing, undoing and redoing are one and the same step.
 */
#include "platform/host/tools/code_change.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "autres/commun_editeur/undo/command_objects.h"
#include "module/interface/elements_for_host.h"
#include "objects/project/project_object.h"
#include "objects/window/edited_document.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/mfc/core.h"

namespace {
class CFoncChangeCode final : public CGroupeFoncUtil
{
public:
    CFoncChangeCode(ICodeObjet& clCode, const CXYString& sPartie, int nEvenement, const std::optional<CXYString>& sCode)
        : m_clCode(clCode), m_sPartie(sPartie), m_nEvenement(nEvenement), m_sCode(sCode)
    {
    }
    bool bExecute(CDocument* pclDoc, CView* pclVue) override
    {
        // A procedure stands below its element.
        const int nProcedure = m_sPartie.nCherche(sChaineFormatee(u".%s.", NOEUD_PROCEDURES));
        // Done on the first execution and not on redo. The override concerns the element, so for a
        // procedure the name is cut before the procedures node.
        if (auto* pclFenetre = dynamic_cast<CDocEdite*>(pclDoc))
            SurchargeElementQualifie(*pclFenetre, nProcedure < 0 ? m_sPartie : m_sPartie.Gauche(nProcedure));
        Echange(pclDoc);
        return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override
    {
        Echange(pclDoc);
        return CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override
    {
        Echange(pclDoc);
        return CGroupeFoncUtil::bRefait(pclDoc, pclVue);
    }
    void sGetDescription(CXYString& sTexte) override
    {
        sTexte = sTexteHote(TEXTEOUTILS_CODE, m_sPartie.sGetChaine()).c_str();
    }

private:
    // The code that isn't there waits here.
    void Echange(CDocument* pclDoc)
    {
        // With a document the code object is fetched anew at each swap, and m_clCode isn't
        // touched. The cast relies on bChangeCode handing the command only to a document that
        // pGetDocumentDuCode found.
        ICodeObjet& clCode = pclDoc ? *static_cast<CDocumentObjetKX*>(pclDoc)->pGetObjet()->pGetObjetCode() : m_clCode;
        CXYString s;
        std::optional<CXYString> sAncien;
        // Having no code is kept apart from having empty code: sAncien then stays without a value,
        // and the next swap removes the code again.
        if (clCode.bGetCode(m_sPartie, m_nEvenement, s)) sAncien = s;
        if (m_sCode)
            clCode.FixeCode(m_sPartie, m_nEvenement, *m_sCode);
        else if (clCode.bSupprimeCode(m_sPartie, m_nEvenement) &&
                 m_sPartie.nCherche(sChaineFormatee(u".%s.", NOEUD_PROCEDURES)) > 0)
            clCode.RetireNoeud(m_sPartie); // a procedure is its code
        // Going from A to B, the command starts with B and ends with A; undo puts A back and keeps
        // B for redo.
        m_sCode = sAncien;
    }

    ICodeObjet& m_clCode; // without a document; counted, it would not follow the name of its window
    const CXYString m_sPartie;
    const int m_nEvenement;
    std::optional<CXYString> m_sCode;
};
} // namespace

CDocumentObjetKX* pChercheDocument(const std::function<bool(CObjetKX&)>& fVoulu)
{
    for (CDocument* pclOuvert : tabGetDocumentsOuverts()) {
        auto* pclDoc = DYNAMIC_DOWNCAST(CDocumentObjetKX, pclOuvert);
        CObjetKX* pclObjet = pclDoc ? pclDoc->pGetObjet() : nullptr;
        if (pclObjet && fVoulu(*pclObjet)) return pclDoc;
    }
    return nullptr;
}

CDocumentObjetKX* pGetDocumentDuCode(ICodeObjet& clCode)
{
    // The code object is asked for only if the element has code. Addresses are compared, so a
    // second code object for the same element would not match.
    return pChercheDocument([&](CObjetKX& cl) { return cl.bAEnregistrementCode() && cl.pGetObjetCode() == &clCode; });
}

// A document takes over the command and can undo it. Without one, the command runs once and is
// destroyed on return, so the old code it holds is gone.
bool bChangeCode(ICodeObjet& clCode, const CXYString& sPartie, int nEvenement, const std::optional<CXYString>& sCode)
{
    auto pclFonc = std::make_unique<CFoncChangeCode>(clCode, sPartie, nEvenement, sCode);
    CDocumentObjetKX* pclDoc = pGetDocumentDuCode(clCode);
    return pclDoc ? pclDoc->bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT
                  : pclFonc->bExecute(nullptr, nullptr);
}
