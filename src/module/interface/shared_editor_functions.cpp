#include "module/interface/shared_editor_functions.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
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
