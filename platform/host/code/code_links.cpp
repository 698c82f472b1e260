/*
 * Runs the commands of an element's menu through the link that is registered for the element's
 * type. bActionElementPossible tells whether a command can be offered and bActionElement runs it;
 * both look the link up anew. Without a link, the one command left is handing an extracted element
 * back to source control.
 */
#include "platform/host/code/code_links.h"

#include "base/errors/error_records.h"
#include "platform/host/application/application.h"

CRegistreLiens& CRegistreLiens::clGet()
{
    static CRegistreLiens s_cl;
    return s_cl;
}

// The registry keeps a bare pointer and doesn't own the link, so whoever declared it must pass
// null for the type before the link goes away.
void CRegistreLiens::DeclareLien(int nType, ICode2KXx* pclLien)
{
    if (pclLien)
        m_tabLiens[nType] = pclLien;
    else
        m_tabLiens.erase(nType);
}

ICode2KXx* CRegistreLiens::pGet(int nType) const
{
    const auto it = m_tabLiens.find(nType);
    return it == m_tabLiens.end() ? nullptr : it->second;
}

namespace {
ICode2KXx* pGetLien(CApplicationHote& clHote, const CXYString& sElement)
{
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    return pclProjet ? CRegistreLiens::clGet().pGet(pclProjet->nGetTypeElement(sElement)) : nullptr;
}

// Source control also works on elements that no editor has open.
class CElementTenu
{
public:
    // True only if the element wasn't open and could be opened here, so the destructor leaves
    // alone what somebody else has open.
    CElementTenu(ICode2KXx& clLien, const CXYString& sNom)
        : m_clLien(clLien),
          m_sNom(sNom),
          m_bTenu(!clLien.pChercheObjetOuvert(sNom) && clLien.bOuvreObjet(sNom, {}, false))
    {
    }
    // A copy would close the element a second time.
    CElementTenu(const CElementTenu&) = delete;
    CElementTenu& operator=(const CElementTenu&) = delete;
    ~CElementTenu()
    {
        if (m_bTenu) m_clLien.bFermeObjet(m_sNom);
    }

private:
    ICode2KXx& m_clLien;
    const CXYString m_sNom;
    const bool m_bTenu;
};
} // namespace

// Queries and reports have no editor that could hand them in.
static CXYString sGetARendre(CApplicationHote& clHote, const CXYString& sElement, int nCommande)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    IProjetHote* pclProjet = clEnvironnement.pGetProjetCourant();
    const CXYString s =
        pclProjet && clEnvironnement.bSourceActif() ? pclProjet->sGetCheminElement(sElement) : CXYString();
    const bool bExtrait = !s.bEstVide() && (clEnvironnement.dwGetEtatSource(s) & ETATSOURCE_EXTRAIT);
    // An empty path means that the command isn't possible: it is another one, source control isn't
    // active, or the element isn't extracted.
    return nCommande == COMMANDECODE_REINTEGRE && bExtrait ? s : CXYString();
}

bool bActionElementPossible(CApplicationHote& clHote, const std::u16string& sElement, int nCommande)
{
    const CXYString sNom(sElement.c_str());
    ICode2KXx* pclLien = pGetLien(clHote, sNom);
    if (!pclLien) return !sGetARendre(clHote, sNom, nCommande).bEstVide();
    if (nCommande == COMMANDECODE_METAJOUR) return pclLien->bDocumentOuvert(sNom);
    const bool bSource = nCommande == COMMANDECODE_EXTRAIT || nCommande == COMMANDECODE_REINTEGRE;
    // Other commands are asked about without opening the element.
    if (!bSource) return pclLien->bCommandePossible(nCommande, sNom);
    if (!clHote.clGetEnvironnement().bSourceActif()) return false;
    // Holds the element open while the link answers, and closes it again on return.
    const CElementTenu clTenu(*pclLien, sNom);
    return pclLien->bCommandePossible(nCommande, sNom);
}

bool bActionElement(CApplicationHote& clHote, const std::u16string& sElement, int nCommande)
{
    const CXYString sNom(sElement.c_str());
    ICode2KXx* pclLien = pGetLien(clHote, sNom);
    _CXErrorModule355 clErreur;
    bool bFait = false;
    if (pclLien) {
        const CElementTenu clTenu(*pclLien, sNom);
        bFait = pclLien->bExecuteCommande(nCommande, sNom, &clErreur);
    } else if (const CXYString s = sGetARendre(clHote, sNom, nCommande); !s.bEstVide())
        bFait = clHote.clGetEnvironnement().bReintegre(s, {}, clErreur);
    // A command that fails without leaving an error returns false and shows nothing.
    if (!bFait && clErreur.bErreur()) clHote.AfficheErreur(clErreur);
    return bFait;
}
