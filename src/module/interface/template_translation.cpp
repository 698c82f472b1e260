/*
 * Passes the names of a sheet's styles to the host's translators and writes the returned names
 * into the sheet in memory. Export uses the current name as the key, and reintegration finds the
 * style again by that key. The translation object holds a reference to the sheet and, once it has
 * one, to the host's object for it.
 */
#include "module/interface/template_translation.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "module/interface/template_editor_object.h"
#include "module/interface/window_translation.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_name.h"
#include "view/editview/template_document_factory.h"

bool bTraductionGabaritsActive()
{
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    const auto bActif = [&](const char16_t* pszCle) {
        int nValeur = 0;
        // A missing setting, or a thread without a context, counts as off; both settings have to
        // be on.
        return pclReglages && pclReglages->bLitEntierSection(pszCle, &nValeur, nullptr) && nValeur != 0;
    };
    return bActif(u"XTRADOC") && bActif(u"XTRADOC2");
}

CObjetForTraductionGabarit::CObjetForTraductionGabarit(CEdObjetGabarit& clObjet)
    : m_pclObjet(&clObjet), m_clFeuille(&clObjet.clGetFeuille())
{
    // Matched by the release in the destructor.
    clObjet.AddRef();
}

CObjetForTraductionGabarit::CObjetForTraductionGabarit(const CTReference<CGabaritFile>& clFeuille)
    : m_clFeuille(clFeuille)
{
}

CObjetForTraductionGabarit::~CObjetForTraductionGabarit()
{
    if (m_pclObjet) m_pclObjet->nRelease();
}

IEdObjet* CObjetForTraductionGabarit::pGetObjetEd()
{
    // The first call makes the object with one reference, which stays here. The next line adds one
    // for the caller, so the count is then 2, and the caller releases only its own.
    if (!m_pclObjet) m_pclObjet = new CEdObjetGabarit(m_clFeuille);
    m_pclObjet->AddRef();
    return m_pclObjet;
}

bool CObjetForTraductionGabarit::bExporteTextes(const CXYString&, int nLangue, ITraductionHote& clHote)
{
    stInfoTraduction stInfo;
    stInfo.sNomObjet = m_clFeuille->GetNomGabarit().sNom;
    stInfo.nTypeObjet = TYPE_FEUILLESTYLE;
    stInfo.nGenre = GENRETRADUCTION_REFERENCE;
    for (const CGabaritChamp& clStyle : m_clFeuille->tabGetChamps()) {
        // The key and the text are the same name on the way out; only the text is meant to change.
        stInfo.sCle = clStyle.sNom;
        clHote.RecoitTexte(nLangue, clStyle.sNom, stInfo);
    }
    return true;
}

// A sheet of the product keeps the names by which it is known, and shows the others.
bool CObjetForTraductionGabarit::bReintegreTextes(const CXYString&, int nLangue, ITraductionHote& clHote)
{
    constexpr int PROPRIETE_NOM = 0;
    stInfoTraduction stInfo;
    CXYString sTexte;
    while (clHote.bTexteSuivant(nLangue, sTexte, stInfo)) {
        // Other texts are read and dropped, so the loop still runs to the end of what the host
        // offers.
        if (stInfo.nGenre != GENRETRADUCTION_REFERENCE || !gbTradAvecReferences || stInfo.nPropriete != PROPRIETE_NOM)
            continue;
        for (CGabaritChamp& clStyle : m_clFeuille->tabGetChamps()) {
            if (!bMemeNom(clStyle.sNom, stInfo.sCle)) continue;
            CXYString& sNom = m_clFeuille->bProtege() ? clStyle.sAutreNom : clStyle.sNom;
            // Compared before the assignment, so a name that comes back unchanged doesn't mark the
            // sheet as modified.
            if (!(sNom == sTexte)) m_bModifie = true;
            sNom = sTexte;
        }
    }
    return true;
}

IObjetForTraduction* CEdObjetGabarit::pCreeObjetTraduction()
{
    // Null tells the host that there is nothing to translate while the settings are off.
    return bTraductionGabaritsActive() ? new CObjetForTraductionGabarit(*this) : nullptr;
}
