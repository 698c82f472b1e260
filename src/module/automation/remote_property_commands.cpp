#include "module/automation/remote_property_commands.h"

#include "base/containers/json_text_writer.h"
#include "base/errors/error_records.h"
#include "base/text/text_helpers.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_records.h"
#include "module/automation/remote_commands.h"
#include "module/automation/remote_fields.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>
#include <map>

namespace {
constexpr std::array<const char16_t*, 7> PSEUDOPROPRIETES = {u"RECT_ELEMENT", u"CONTENEUR",       u"RECT_ACCUEIL",
                                                             u"RECT_ORIGINE", u"VISIBLE_EDITEUR", u"TAB_RECT_ACTION",
                                                             u"INDICE_IMAGE"};
}

int nGetIdPseudoPropriete(const char16_t* pszNom)
{
    const auto it = std::ranges::find_if(
        PSEUDOPROPRIETES, [=](const char16_t* psz) { return nCompareChaine(psz, pszNom, COMPARE_SANS_CASSE) == 0; });
    return it == PSEUDOPROPRIETES.end() ? -1 : PSEUDO_RECT_ELEMENT + static_cast<int>(it - PSEUDOPROPRIETES.begin());
}

bool bGetNomPseudoPropriete(int nId, CXYString& sNom)
{
    const int n = nId - PSEUDO_RECT_ELEMENT;
    if (n < 0 || n >= static_cast<int>(PSEUDOPROPRIETES.size())) return false;
    sNom = PSEUDOPROPRIETES[static_cast<std::size_t>(n)];
    return true;
}

// ---- Reading and writing --------------------------------------------------------------------------------------------

bool CCloudCmd_CmdGetSetProp::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    switch (clParam.nGetIdCommande()) {
    case DISTANTE_LITPROPRIETES:
        return bCommandeLitProprietes(clParam, clReponse);
    case DISTANTE_ECRITPROPRIETES:
        return bCommandeEcritProprietes(clParam, clReponse);
    default:
        return false;
    }
}

bool CCloudCmd_CmdGetSetProp::bEcritProprietesJSON(ICloudCmdParam& clParam, CRedacteurJSON& clRedacteur)
{
    stCIBLEDISTANTE stCible;
    if (!bResoudCible(clParam, stCible)) return false;
    stLISTEPROPRIETES stListe;
    const CTReference<INoeudJSON> clContenu = clParam.pGetContenuJSON();
    if (!clContenu || !bLitListeProprietesVersion(*clContenu, stListe)) return false;
    clRedacteur.AjouteCle(u"PROPS");
    clRedacteur.OuvreObjet();
    for (const CXYString& sNom : stListe.tabNoms)
        if (const int nId = sNom.bEstVide() ? -1 : nGetIdPropriete(sNom); nId >= 0)
            nLitPropriete(stCible, nId, sNom, clRedacteur);
    clRedacteur.FermeObjet();
    clRedacteur.AjouteCle(u"VERSION");
    clRedacteur.AjouteEntierNonSigne(stListe.ullVersion);
    FinCommande(stCible);
    return true;
}

bool CCloudCmd_CmdGetSetProp::bCommandeLitProprietes(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    CRedacteurJSON clRedacteur;
    if (!bEcritProprietesJSON(clParam, clRedacteur)) return EcritStatut(clReponse, false);
    EcritErreurJSON(clRedacteur, _CXErrorModule355());
    Repond(clReponse, clRedacteur);
    return true;
}

bool CCloudCmd_CmdGetSetProp::bCommandeEcritProprietes(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    stCIBLEDISTANTE stCible;
    stMODIFICATIONPROPRIETES stModif;
    if (!bResoudCible(clParam, stCible)) return EcritStatut(clReponse, false);
    const CTReference<INoeudJSON> clContenu = clParam.pGetContenuJSON();
    if (!clContenu || !bLitModificationProprietes(*clContenu, stModif)) return EcritStatut(clReponse, false);

    CCloudNotifModificationPropriete clNotif;
    for (const stPROPRIETEDISTANTE& st : stModif.tabProprietes) {
        const int nId = st.sNom.bEstVide() ? -1 : nGetIdPropriete(st.sNom);
        if (nId < 0 || nEcritPropriete(stCible, nId, *st.clValeur, clNotif) == ECRITURE_FAITE) continue;
        FinCommande(stCible);
        return false;
    }
    const bool bEnregistre = stCible.pclDoc->DoFileSave();
    FinCommande(stCible);
    clNotif.FixeVersion(stModif.ullVersion);
    EcritStatut(clReponse, bEnregistre);
    EnvoieNotifications(clNotif);
    return true;
}

// ---- Lists of choices -----------------------------------------------------------------------------------------------

namespace {
using CListeLibelles = std::vector<std::u16string>;

// Equal lists are one. Some numbers are fixed, for lists that the window fills; the others come as the properties do.
class CCombosDistants
{
public:
    static const CCombosDistants& clGet()
    {
        static const CCombosDistants s_cl;
        return s_cl;
    }

    int nGet(const CListeLibelles& tabLibelles) const
    {
        const auto it = m_tabNumeros.find(tabLibelles);
        return it == m_tabNumeros.end() ? PANE_AUCUN : it->second;
    }
    const CListeLibelles& tabGet(int nCombo) const { return m_tabListes[static_cast<std::size_t>(nCombo)]; }

    static CListeLibelles tabLibelles(int nType, int nPropriete)
    {
        CListeLibelles tab;
        for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(nType, nPropriete)) tab.push_back(st.sLibelle);
        return tab;
    }

private:
    CCombosDistants()
    {
        for (const stPROPCONNUE& st : tabGetProprietesConnues()) {
            if (st.eGenrePane != PANE_OUINON && st.eGenrePane != PANE_CHOIX) continue;
            Ajoute(tabLibelles(-1, st.nId), st.eGenrePane == PANE_OUINON);
            for (const stCHOIXPROPRIETE& stChoix : st.tabChoix)
                for (const int nType : stChoix.tabTypes) Ajoute(tabLibelles(nType, st.nId), false);
        }
    }

    void Ajoute(const CListeLibelles& tab, bool bOuiNon)
    {
        if (m_tabNumeros.contains(tab)) return;
        while (m_nLibre == PANE_BOUTONS || m_nLibre == PANE_MENUS) ++m_nLibre;
        const int nCombo = bOuiNon && m_tabListes[PANE_OUINON].empty() ? static_cast<int>(PANE_OUINON) : m_nLibre++;
        if (nCombo >= NB_COMBOSDISTANTS) return;
        m_tabNumeros[tab] = nCombo;
        m_tabListes[static_cast<std::size_t>(nCombo)] = tab;
    }

    std::array<CListeLibelles, NB_COMBOSDISTANTS> m_tabListes;
    std::map<CListeLibelles, int> m_tabNumeros;
    int m_nLibre = PANE_CHOIX;
};
} // namespace

int nGetComboDistant(int nType, int nPropriete)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    if (!pst) return PANE_AUCUN;
    const eGENREPANE eGenre = nGenrePane(*pst, nType);
    if (eGenre != PANE_OUINON && eGenre != PANE_CHOIX) return eGenre;
    return CCombosDistants::clGet().nGet(CCombosDistants::tabLibelles(nType, nPropriete));
}

bool CCloudCmdModifieur::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    if (clParam.nGetIdCommande() != DISTANTE_COMBOS) return false;
    CRedacteurJSON clRedacteur;
    EcritCombos(clRedacteur);
    Repond(clReponse, clRedacteur);
    return true;
}

void CCloudCmdModifieur::EcritCombos(CRedacteurJSON& clRedacteur)
{
    const auto EcritTexte = [&](const char16_t* psz) {
        clRedacteur.AjouteSeparateur();
        clRedacteur.AjouteChaine(psz);
    };
    clRedacteur.AjouteCleTableau(u"Combos");
    for (int i = 0; i < NB_COMBOSDISTANTS; ++i) {
        clRedacteur.ObjetSuivant();
        clRedacteur.AjouteCle(u"TypeCombo");
        clRedacteur.AjouteEntier(i);
        clRedacteur.AjouteCleTableau(u"TabValeurs");
        if (i == PANE_BOUTONS || i == PANE_MENUS)
            for (const CXYString& s :
                 i == PANE_BOUTONS ? CProprieteModifieur::tabNomsBoutons() : CProprieteModifieur::tabNomsMenus())
                EcritTexte(s);
        else
            for (const std::u16string& s : CCombosDistants::clGet().tabGet(i)) EcritTexte(s.c_str());
        clRedacteur.FermeTableau();
    }
    clRedacteur.FermeTableauObjets();
}
