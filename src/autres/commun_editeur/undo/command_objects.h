#pragma once

#include "base/containers/runtime_object.h"
#include "base/text/shared_text.h"

#include <cstddef>
#include <memory>
#include <span>
#include <typeinfo>
#include <vector>

class CDocument;
class CReplayFoncUtil;
class CReplayFoncUtilSelection;
class CView;
class IPiloteCommande;

// Merge keys with a meaning of their own; any other value merges with the entry before that has the same.
constexpr int FUSION_AUCUNE = 0;
constexpr int FUSION_GROUPE = -1; // an open group: takes whatever is executed

// What becomes of a copy that is about to be replayed.
enum eREJEU
{
    REJEU_GARDE,
    REJEU_RETIRE, // without it the others go on
    REJEU_ABANDON // nothing is replayed
};

// One change of a document. Hand a new one to CDocUndoRedo::bExecuteFoncUtil, which takes it over whatever happens.
//
// The view is the one on which the user acted, or null. A change that answers false leaves the document as it was, and
// its reason in the document's error record (CDocUndoRedo::clGetErreur).
class CFoncUtil : public CKXRuntimeObject
{
    DECLARE_CLASSE_RUNTIME(CKXRuntimeObject)

    CFoncUtil() = default;
    CFoncUtil(const CFoncUtil&) = delete;
    CFoncUtil& operator=(const CFoncUtil&) = delete;

    virtual bool bExecute(CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bAnnule(CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bRefait(CDocument* pclDoc, CView* pclVue) { return bExecute(pclDoc, pclVue); }

    // The entry leaves the undo history (the redo history) for good: free what was kept for that direction.
    virtual void OublieAnnulation() {}
    virtual void OublieRefaire() {}
    // The document may not be changed: put the display right before this object goes.
    virtual void SurRefus(CDocument* pclDoc, CView* pclVue);

    virtual bool bEnregistrable() { return true; }   // false: nothing to undo
    virtual bool bModifieDocument() { return true; } // false: the document stays as saved, and needs no right
    // True for a change that makes anew what other entries name. Before, these entries give way to such as pCreeEntiere
    // makes, each of which brings the whole document back as it is then.
    virtual bool bToutANouveau() { return false; }
    virtual std::unique_ptr<CFoncUtil> pCreeEntiere(CDocument&, const CXYString& /*sTexte*/) { return nullptr; }
    virtual bool bConcerneElementLie() { return false; } // the element that the host links to this one changes too

    // What the undo and redo menus say: a text of the module, or one that names what changed.
    virtual unsigned nGetTexteDescription() { return 0; }
    virtual void sGetDescription(CXYString& sTexte);
    virtual void sGetDescriptionRefaire(CXYString& sTexte) { sGetDescription(sTexte); }

    // Merging: an entry is offered the next change when both have the same key. True when it took over what the change
    // did; it may keep the object itself by moving the pointer, else the caller deletes it.
    virtual int nGetCleFusion() { return FUSION_AUCUNE; }
    virtual bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc);

    // Automation: the name, the parameters to record, and the way back from them. False: it has none.
    virtual const char16_t* pszGetNomCommande(); // the one under which its class is declared; empty for others
    virtual bool bGetParametres(CXYString& sTexte);
    virtual bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue);

    // Memory, in bytes: what each entry weighs from the start. What it keeps for undo is added as it comes; false when
    // the history can't hold that much.
    static constexpr unsigned nGetTailleObjet() { return 24; }
    bool bAjouteTaille(CDocument* pclDoc, std::size_t nOctets);
    virtual std::size_t nGetPoids() { return m_nPoids; }

    // Seconds since 1970 of the last execution, 0 before.
    long long nGetHeure() const { return m_nHeure; }
    void FixeHeureCourante();

    // Repeating the last actions on another selection. A change that can't be repeated keeps these.
    virtual std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue);
    virtual eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur);
    // Adds the elements that it acted on; true when the selection is of use.
    virtual bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                                CReplayFoncUtil& clRejoueur);
    virtual eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue); // right before a copy runs
    // After a copy ran: adds the elements that it really changed; false when it can't tell.
    virtual bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection);

    // Whether two groups do the same.
    virtual bool bEstSemblable(CFoncUtil& clAutre);
    virtual bool bComparableRejeu() { return false; }
    virtual bool bComparableElement() { return false; }

protected:
    void FixePoids(std::size_t nPoids) { m_nPoids = nPoids; }

private:
    long long m_nHeure = 0;
    std::size_t m_nPoids = 0;
};

// Several changes that are undone and redone as one. It takes every change that is executed while it is open: from its
// making until its own bExecute. A derived class executes its parts through the document, then calls this bExecute.
class CGroupeFoncUtil : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieAnnulation() override;
    void OublieRefaire() override;
    void sGetDescription(CXYString& sTexte) override;

    int nGetCleFusion() override { return m_bOuvert ? FUSION_GROUPE : FUSION_AUCUNE; }
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    bool bEstSemblable(CFoncUtil& clAutre) override;
    bool bComparableRejeu() override { return true; }
    bool bComparableElement() override { return true; }

    bool bEstOuvert() const { return m_bOuvert; }
    bool bEstVide() const { return m_tabMembres.empty(); }

protected:
    void Ferme() { m_bOuvert = false; }
    // The next one to undo or redo is the last.
    const std::vector<std::unique_ptr<CFoncUtil>>& tabGetMembres() const { return m_tabMembres; }

private:
    bool bRenverse(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc, CView* pclVue);

    std::vector<std::unique_ptr<CFoncUtil>> m_tabMembres;
    bool m_bOuvert = true;
};

// Asks every change of a list, whatever the others answer. True when one said yes.
template <class F>
bool bUnDeTous(const std::vector<std::unique_ptr<CFoncUtil>>& tabFoncs, F&& fDemande)
{
    bool bOui = false;
    for (const auto& pclFonc : tabFoncs) bOui |= fDemande(*pclFonc);
    return bOui;
}

// The group that the undo manager keeps open between CContremaitre::DebutModification and bFinModification.
class CFoncGroupement : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    explicit CFoncGroupement(const CXYString& sDescription) : m_sDescription(sDescription) {}

    bool bExecute(CDocument*, CView*) override { return true; } // stays open
    void Termine() { Ferme(); }

    void sGetDescription(CXYString& sTexte) override;
    // Describes one member, the next one to undo (or to redo) first; empty past the last one.
    void sGetDescriptionMembre(int nIndice, CXYString& sTexte);

    const char16_t* pszGetNomCommande() override { return u"GroupementFonctionnalite"; }

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument*, CView*, CReplayFoncUtil&) override { return REJEU_ABANDON; }
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection) override;

private:
    CXYString m_sDescription;
};

// Makes changes by their command names, for the automation. The editors declare their classes, each in its own source:
//   static const CDeclareFoncUtil<CAjouteChamp> s_clDeclaration(u"AjouteChamp");
class CListeFoncUtil
{
public:
    using PFNCREE = std::unique_ptr<CFoncUtil> (*)();

    virtual ~CListeFoncUtil() = default;
    // Case doesn't count. Null when no class goes by that name.
    virtual std::unique_ptr<CFoncUtil> pCree(const char16_t* pszNom) const;

    // The names that the automation knows, in the order in which it lists them.
    static std::span<const char16_t* const> tabGetNoms();
    static void Declare(const char16_t* pszNom, PFNCREE pfnCree, const std::type_info* pclType = nullptr);
};

template <class T>
struct CDeclareFoncUtil
{
    explicit CDeclareFoncUtil(const char16_t* pszNom)
    {
        CListeFoncUtil::Declare(
            pszNom, []() -> std::unique_ptr<CFoncUtil> { return std::make_unique<T>(); }, &typeid(T));
    }
};
