#include "module/interface/shared_editor_functions.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/text/multilingual_string_lists.h"
#include "base/host/host_services.h"
#include "editing/guides/automatic_positioning.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/statistics.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <string>

IEdObjet* CEditeurFenPageEtatCommun::pGetPartieCommune(CObjetFenetre* pclObjet)
{
    return pclObjet ? pclObjet->pGetIEdObjet() : nullptr;
}

// ---- Texts -----------------------------------------------------------------------------------------------------

CXYString sFormateDureeMinutes(int nMinutes)
{
    struct stUNITE
    {
        int nMinutes;
        int nLigne; // of the text with all units
    };
    constexpr int HEURE = 60, JOUR = 24 * HEURE;
    constexpr UINT TEXTE_UNITES = 42018;
    constexpr stUNITE s_tabUnites[] = {{7 * JOUR, 3},   {180 * JOUR, 6}, {90 * JOUR, 5}, {30 * JOUR, 4},
                                       {365 * JOUR, 7}, {JOUR, 2},       {HEURE, 1},     {1, 0}};
    const auto& stUnite =
        *std::ranges::find_if(s_tabUnites, [=](const stUNITE& st) { return nMinutes % st.nMinutes == 0; });
    const int nValeur = nMinutes / stUnite.nMinutes;
    CTString sUnites;
    bFormateSectionRessourceT(nValeur > 1, TEXTE_UNITES, sUnites, nValeur);
    std::u16string sLignes = sUnites.pszGetChaine();
    std::erase(sLignes, u'\r');
    CXYString sUnite;
    CXYString(sLignes.c_str()).bChamp(stUnite.nLigne, u"\n", sUnite);
    return sUnite;
}

CXYString sFormateReelCompact(double dValeur)
{
    std::u16string s = sChaineFormatee(u"%.*f", 3, dValeur).sGetChaine();
    s.erase(s.find_last_not_of(u'0') + 1);
    if (s.ends_with(u'.')) s.pop_back();
    return CXYString(s.c_str());
}

void NormaliseEspaces(CXYString& sTexte)
{
    const auto bSepare = [](char16_t c) {
        return c <= u' ' || (c >= 33 && c <= 47) || (c >= 58 && c <= 64) || (c >= 91 && c <= 95);
    };
    std::u16string sMots;
    bool bEspace = false;
    for (const char16_t* p = sTexte.sGetChaine(); *p; ++p) {
        if (!bSepare(*p)) {
            if (bEspace && !sMots.empty()) sMots += u' ';
            sMots += *p;
        }
        bEspace = bSepare(*p);
    }
    sTexte = sMots.c_str();
}

// ---- Statistics ------------------------------------------------------------------------------------------------

void SignaleCreationChamp(int nType)
{
    auto* pclStatistiques = nAppelleApplicationHote<IStatistiquesHote>(SERVICE_STATISTIQUES);
    if (!pclStatistiques || nType == -1) return;
    const CXYString sClasse(sGetNomClasseTypeChamp(nType));
    pclStatistiques->Evenement(u"Fenêtres.Création_Champ",
                               sClasse.bEstVide() ? sChaineFormatee(u"%d", nType) : sClasse);
}

void SignaleCreationChampMetier(const CXYString& sNom)
{
    auto* pclStatistiques = nAppelleApplicationHote<IStatistiquesHote>(SERVICE_STATISTIQUES);
    if (pclStatistiques && !sNom.bEstVide()) pclStatistiques->Evenement(u"Fenêtres.Création_Champ_Métier", sNom);
}

// ---- What there is ---------------------------------------------------------------------------------------------

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes)
{
    return std::ranges::any_of(tabTypes, [&](int nType) { return nType && !clProjet.tabGetElements(nType).empty(); });
}

bool bProjetContientTypes(IProjetHote* pclProjet)
{
    std::array<int, NB_GENREFENETRE> tabTypes;
    std::ranges::transform(g_tabGenreFenetre, tabTypes.begin(), &stGENREFENETRE::nType);
    return pclProjet && bContientTypeParmi(*pclProjet, tabTypes);
}

CVueFenetre* pGetVueFenetreActive(const CDocument& clDoc)
{
    return DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive(clDoc));
}

int nProprieteFenetreInterne(int nIndice)
{
    constexpr int s_tabProprietes[] = {PROP_ATTFENETREINTERNE,        PROP_ATTFIPULLTOREFRESH,
                                       PROP_ATTFIAJOUTELEMSUPPL,      PROP_ATTFIBALAYAGELIGNEGAUCHE,
                                       PROP_ATTFIBALAYAGELIGNEDROITE, PROP_ATTFISWIPEMENUGAUCHE,
                                       PROP_ATTFISWIPEMENUDROITE,     PROP_ATTFIETATCHARGEMENT,
                                       PROP_ATTFISOURCERUBAN,         PROP_FENETREDETAILLIGNE};
    return nIndice >= 0 && nIndice < static_cast<int>(std::size(s_tabProprietes)) ? s_tabProprietes[nIndice] : -1;
}

int nCleAgencementLangue(const CEBase& clElement, int nLangue)
{
    if (clElement.bAgencementExiste(nLangue)) return nLangue;
    CTStringPL clLangues;
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        clLangues.AjouteLangueSansActiver(clElement.nGetNumeroAgencement(i));
    const int nIndice = clLangues.nChercheLangueRepli(nLangue);
    return nIndice < 0 ? 0 : clLangues.clGetElement(nIndice).m_nLangue;
}

void RetireMargesPositionAuto(CEBase& clElement, RECT& rc)
{
    CEFenetre* pclFenetre = clElement.pGetFenetre();
    if (!pclFenetre) return;
    RECT rcMarges{};
    SIZE tailleEspace{};
    CPositionAuto(*pclFenetre).GetMargesEspacement(clElement, rcMarges, tailleEspace);
    rc = {rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right, rc.bottom - rcMarges.bottom};
}
