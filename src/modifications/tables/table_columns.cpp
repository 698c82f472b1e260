#include "modifications/tables/table_columns.h"

#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/default_event_code.h"
#include "objects/window/edited_document.h"

#include <algorithm>

namespace {
// The column keeps its own values, and those of its content that the new one has too. Undo and redo are the same
// exchange, of the content and of the code, to which a new content may add.
class CChangeTypeColonne final : public CFoncUtil
{
public:
    CChangeTypeColonne(CEColonneDeTable& clColonne, int nType) : m_clColonne(clColonne), m_nType(nType) {}

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
        const bool bPremiere = !m_pclAutre;
        CTReference<ICodeDetache> clCode;
        clDoc.DetacheElement(m_clColonne, &clCode);
        m_pclAutre = bPremiere ? m_clColonne.pChangeTypeContenu(m_nType)
                               : m_clColonne.RattacheColonne(*m_clColonne.pGetObjetAssocie(), std::move(m_pclAutre));
        clDoc.bAttacheElement(m_clColonne, (bPremiere ? clCode : m_clCode).pclGet());
        m_clCode = clCode;
        if (bPremiere) EcritCodeParDefaut(clDoc, m_clColonne, m_nType, true);
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { DecritElement(3124, m_clColonne, sTexte); }

private:
    CEColonneDeTable& m_clColonne;
    const int m_nType;
    std::unique_ptr<CEChamp> m_pclAutre;
    CTReference<ICodeDetache> m_clCode;
};

// The column joins the group of another one, whose name and code it shares then, or begins a group.
class CIndiceColonne final : public CFoncUtil
{
public:
    CIndiceColonne(CEColonneDeTable& clColonne, CEColonneDeTable* pclReference)
        : m_clColonne(clColonne),
          m_pclReference(pclReference),
          m_sNom(clColonne.sGetNom()),
          m_qwIdentifiant(clColonne.nGetIdentifiantObjet()),
          m_qwContenu(clColonne.clGetContenu().nGetIdentifiantObjet())
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
        clDoc.DetacheElement(m_clColonne, &m_clCode);
        m_clColonne.RejoindreGroupeIndice(m_pclReference, -1);
        return clDoc.bAttacheElement(m_clColonne, m_pclReference ? nullptr : m_clCode.pclGet());
    }
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
        int nIndice;
        clDoc.DetacheElement(m_clColonne, &m_clCode, m_pclReference != nullptr);
        m_clColonne.QuitterGroupeIndice(m_sNom, nIndice);
        m_clColonne.pGetObjetAssocie()->FixeIdentifiant(m_qwIdentifiant);
        m_clColonne.clGetContenu().pGetObjetAssocie()->FixeIdentifiant(m_qwContenu);
        return clDoc.bAttacheElement(m_clColonne, m_clCode.pclGet());
    }
    void sGetDescription(CXYString& sTexte) override { DecritElement(3124, m_clColonne, sTexte); }

private:
    CEColonneDeTable& m_clColonne;
    CEColonneDeTable* const m_pclReference;
    const CXYString m_sNom;
    const std::uint64_t m_qwIdentifiant, m_qwContenu;
    CTReference<ICodeDetache> m_clCode;
};

void Indice(CDocEdite& clDoc, CEColonneDeTable& clColonne, CEColonneDeTable* pclReference)
{
    if (clColonne.nGetIndice() > 0) return;
    if (pclReference) Indice(clDoc, *pclReference, nullptr);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CIndiceColonne>(clColonne, pclReference), nullptr);
}
} // namespace

CFoncColTable::CFoncColTable(CEChampTableBase& clTable, std::vector<CDescriptionColonne> tabVoulus,
                             const std::vector<int>& tabSupprimes)
    : CFoncListeParties(clTable, tabVoulus, tabSupprimes), m_clTable(clTable), m_tabColonnes(std::move(tabVoulus))
{
}

// ---- First time -----------------------------------------------------------------------------------------------------

bool CFoncColTable::bPrepare(CDocEdite&)
{
    for (CDescriptionColonne& st : m_tabColonnes) {
        st.pclColonne = m_clTable.pGetColonneDeTable(st.nAnciennePosition);
        st.nTypeContenu = st.nTypeContenu ? m_clTable.nTypeColonneCompatible(st.nTypeContenu)
                          : st.pclColonne ? st.pclColonne->nGetTypeContenu()
                                          : int{CONTENU_SAISIE};
    }
    return std::ranges::all_of(m_tabColonnes, [this](const auto& st) { return bEstPossible(st); });
}

bool CFoncColTable::bEstPossible(const CDescriptionColonne& st) const
{
    const bool bIndicee = st.bIndicee || (st.pclColonne && st.pclColonne->nGetIndice() > 0);
    if (st.nTypeContenu != CONTENU_SAISIE) return st.nTypeContenu > 0 && !bIndicee;
    if (!st.bIndicee || st.nReference < 0) return true;
    return st.nReference < std::ssize(m_tabColonnes) && &m_tabColonnes[st.nReference] != &st &&
           m_tabColonnes[st.nReference].nTypeContenu == CONTENU_SAISIE;
}

void CFoncColTable::Complete(CDocEdite& clDoc)
{
    for (CDescriptionColonne& st : m_tabColonnes) {
        if (m_clTable.nIndiceColonne(st.pclColonne) < 0) st.pclColonne = nullptr;
        if (!st.pclColonne || st.pclColonne->nGetTypeContenu() == st.nTypeContenu) continue;
        SupprimeContenu(clDoc, st.pclColonne);
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CChangeTypeColonne>(*st.pclColonne, st.nTypeContenu),
                                           nullptr);
    }
    for (const CDescriptionColonne& st : m_tabColonnes)
        if (st.pclColonne && st.bIndicee)
            Indice(clDoc, *st.pclColonne, st.nReference < 0 ? nullptr : m_tabColonnes[st.nReference].pclColonne);
}

CEBase& CFoncColTable::pCreeSousElement(int nPosition)
{
    CDescriptionColonne& st = stGetNouveau(m_tabColonnes);
    st.pclColonne = pCreeColonneNommee(m_clTable, nPosition, st.sNom, st.nTypeContenu);
    return *st.pclColonne;
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CFoncColTable::ChangeParties(CDocEdite& clDoc)
{
    m_clSuites.Memorise(m_clTable);
    AppliqueSousElements(clDoc);
}

void CFoncColTable::RendParties(CDocEdite& clDoc)
{
    AnnuleSousElements(clDoc);
    m_clSuites.Restaure(m_clTable);
}

int CFoncColTable::nGetNbSousElements() const { return m_clTable.nGetNbColonnes(); }

CEBase* CFoncColTable::pGetSousElement(int nPosition) const { return m_clTable.pGetColonneDeTable(nPosition); }

// The parts of the breaks come first.
int CFoncColTable::nGetIndiceEnfant(int nPosition) const
{
    return m_clTable.nGetNbEnfants() - m_clTable.nGetNbColonnes() + nPosition;
}

void CFoncColTable::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clTable.PermuteColonnes(nPosition1, nPosition2);
}

void CFoncColTable::SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode)
{
    clDoc.bRetireColonne(m_clTable, nGetIndiceEnfant(nPosition), pclCode);
}

void CFoncColTable::InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode)
{
    if (pclElement) {
        clDoc.InsereColonne(m_clTable, nGetIndiceEnfant(nPosition), *pclElement, pclCode);
        return;
    }
    CEColonneDeTable& clColonne = *pCreeSousElement(nPosition).pCastCEColonneDeTable();
    clDoc.bAttacheElement(clColonne);
    EcritCodeParDefaut(clDoc, clColonne, clColonne.nGetTypeContenu(), true);
}
