/*
 * Keeps the link and role fields of an organisation chart wizard in step with the chosen source,
 * and stores the result as a one-level tree description. The base class reports a new file or
 * array through ChangeFichier, which hands the path to CChamps; that one empties or reloads its
 * combos and remembers the path. Each change of a combo goes back to the page, where the buttons
 * are enabled again only if every role is filled. ValideContenu finally turns the selections into
 * text and saves the roles. CreeChamps has to run first, since it makes both the browsing table
 * and CChamps.
 */
#include "wizards/pages/organisation_chart_page.h"

#include "base/containers/name_tables.h"
#include "dialogs/runtime/named_control_access.h"

// The links and the roles, which the description has, too.
class CFImpOngletContenuAssistantOrganigramme::CChamps : public CFImpCommunContenuOrganigramme
{
public:
    CChamps(CFImpOngletContenuAssistantOrganigramme& clPage, CGestionElementLiaison& clGestion,
            CFOngletDataMgr& clOnglet)
        : CFImpCommunContenuOrganigramme(clGestion, clOnglet), m_clPage(clPage)
    {
        InitFiltres();
    }

    void CreeRoles() { InitSuperChamp(); }
    void Montre() { InitChamps(); }
    void Lit(COTHNiveau& clNiveau) const { LitCombos(clNiveau); }
    void Vide()
    {
        EffaceCombos();
        m_clRoles.VideCombos();
    }
    void Sauve() { m_clRoles.SauveCombos(); }
    // An empty path empties the combos, another path reloads them, and the same path keeps what
    // was chosen. InitChamps runs in all three cases.
    void Change(const CXYString& sFichier)
    {
        if (!bMemeNom(sFichier, m_sFichier)) {
            // The new name is in m_sFichier before ChangeFichierParcouru is called, so
            // bGetFichierParcouru already answers with the new file during the reload; the old one
            // is passed along separately.
            const CXYString sAncien = std::exchange(m_sFichier, sFichier);
            if (sFichier.bEstVide())
                Vide();
            else
                ChangeFichierParcouru(sFichier, sAncien);
        }
        InitChamps();
    }
    const CXYString& sGetFichier() const { return m_sFichier; }
    bool bComplet() const { return !m_clRoles.bUnComboVide(); }

private:
    void OnModificationCombo(CComboPopupElementLiaison&) override
    {
        InitChamps();
        ActiveDesactiveChampSiExiste(u"SUIVANT", bComplet());
        m_clPage.MajTerminer();
    }
    bool bGetFichierParcouru(CXYString& sFichier) override
    {
        sFichier = m_sFichier;
        return !sFichier.bEstVide();
    }
    int nGetSourceRemplissage() override
    {
        // The guard selects the controls of the window before the page reads the source from them;
        // it is released only after the value has been read.
        const CGardeContexteChamp clContexte(m_clFenetre.clGetChamps());
        return m_clPage.nGetSource();
    }

    CFImpOngletContenuAssistantOrganigramme& m_clPage;
    CXYString m_sFichier; // the one that the fields are about
};

void CFImpOngletContenuAssistantOrganigramme::CreeChamps(CGestionElementLiaison& clGestion)
{
    CFImpOngletContenuAssSourceBase::CreeChamps(clGestion);
    m_clParcourue.emplace(u"TABLERUBRIQUEPARCOURUE", clGestion);
    m_pclChamps = std::make_shared<CChamps>(*this, clGestion, m_clOnglet);
}

void CFImpOngletContenuAssistantOrganigramme::RemplitVolet(bool bInfosPartagees)
{
    if (!m_pclChamps) return;
    // The roles must exist before the base fills the page: loading the initial source can already
    // reach ChangeFichier, which works on these combos.
    m_pclChamps->CreeRoles();
    CFImpOngletContenuAssSourceBase::RemplitVolet(bInfosPartagees);
}

void CFImpOngletContenuAssistantOrganigramme::ChangeFichier(const CXYString& sFichier)
{
    m_pclChamps->Change(sFichier);
    // A file without a chosen item gets its first one. This comes before MajTerminer, because
    // bPageValide asks for a selection.
    if (m_clParcourue->bExiste() && !m_clParcourue->bASelection()) m_clParcourue->SelectionnePremier();
    MajTerminer();
}

void CFImpOngletContenuAssistantOrganigramme::bChoixValide(CArbreElementLiaison& clArbre, bool& bOk)
{
    // The fields follow the new array before the base judges the selection. The other trees leave
    // them alone.
    if (&clArbre == &m_stSource->clVariables) ChangeFichier(sGetVariable());
    CFImpOngletContenuAssSourceBase::bChoixValide(clArbre, bOk);
}

void CFImpOngletContenuAssistantOrganigramme::PrendSourceSelectionnee()
{
    if (!m_pclChamps) return;
    CXYString sFichier;
    if (const int nSource = nGetSource(); nSource == SOURCE_VARIABLE)
        sFichier = sGetVariable();
    else if (bSourceFichier(nSource) && m_stSource->clFichiers.bArbreExiste())
        m_stSource->clFichiers.bGetCheminSelection(&sFichier);
    // With a source filled by program, or without a selection, the path is still empty here, and
    // Change then empties the fields.
    m_pclChamps->Change(sFichier);
}

bool CFImpOngletContenuAssistantOrganigramme::bInitPageLiaison()
{
    if (m_pclChamps) m_pclChamps->Montre();
    return !m_pclChamps || m_pclChamps->bComplet();
}

bool CFImpOngletContenuAssistantOrganigramme::bPageValide()
{
    return m_clParcourue && m_clParcourue->bExiste() && m_clParcourue->bASelection();
}

void CFImpOngletContenuAssistantOrganigramme::VerifieFichier(const CXYString&, bool& bOk)
{
    // The order matters: bPageValide is false until CreeChamps has made the table, so m_pclChamps
    // isn't used before that.
    bOk = bOk && bPageValide() && m_pclChamps->bComplet();
}

// The stored form is that of a tree with a single level, whose file is linked with itself.
CXYString CFImpOngletContenuAssistantOrganigramme::sConstruitTexteFichierParcouru()
{
    const auto clOption = clCreeCompte<COptionTHFichier>();
    const int nSource = nGetSource();
    CXYString sTexte, sFichier, sParcourue;
    if (nSource == SOURCE_VARIABLE)
        sFichier = sGetVariable();
    else if (bSourceFichier(nSource)) {
        m_stSource->clFichiers.bGetCheminSelection(&sFichier);
        if (m_clParcourue->bExiste()) m_clParcourue->bGetCheminSelection(&sParcourue);
    }
    // Without a path no level is added, and the text is that of an option without levels. For an
    // array the level has a path but no item to browse by.
    if (!sFichier.bEstVide()) {
        COTHNiveau& clNiveau = *clOption->pAjouteNiveau();
        clNiveau.m_sFichier = sFichier;
        clNiveau.m_sParcours = sParcourue;
        m_pclChamps->Lit(clNiveau);
        clOption->FixeReflexive(true);
    }
    clOption->bVersTexte(sTexte);
    return sTexte;
}

void CFImpOngletContenuAssistantOrganigramme::ValideContenu()
{
    CFImpOngletContenuAssSourceBase::ValideContenu();
    if (!m_pclChamps || !bChampExiste(u"ATTSOURCEREMPLISSAGE_")) return;
    // The base has just written the plain path; this replaces it by the full description, so it
    // must come after the base call.
    FixeFichierParcouru(sConstruitTexteFichierParcouru());
    // Emptied before Sauve, so that a chart filled by program is saved with empty roles rather
    // than with those of a file chosen earlier.
    if (nGetSource() == SOURCE_PROGRAMME) m_pclChamps->Vide();
    m_pclChamps->Sauve();
}
