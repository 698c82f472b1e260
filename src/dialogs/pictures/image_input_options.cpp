/*
 * Keeps what an image input asks of its dialog: the catalogue, the starting path and the way the
 * number of states is found. The catalogue is fetched from the host on demand and kept, and
 * receives the reference and filter context when a path is asked of it. The setters that choose
 * the states reinitialise one shared record, while those for animation steps and nine images only
 * add to it, so these go after.
 */
#include "dialogs/pictures/image_input_options.h"

#include "base/host/host_services.h"

CSaisieImageFDCOptionBase::CSaisieImageFDCOptionBase() = default;
CSaisieImageFDCOptionBase::~CSaisieImageFDCOptionBase() = default;

void CSaisieImageFDCOptionBase::FixeReference(CKXUnknown* pclReference,
                                              std::shared_ptr<IFFContextGen> pclContexteFiltre)
{
    m_pReference = CTReference<CKXUnknown>(pclReference);
    m_pContexteFiltre = std::move(pclContexteFiltre);
}

ICatalogueClipartEx* CSaisieImageFDCOptionBase::pGetCatalogue(bool bOuvre)
{
    // A catalogue already held is returned as it is: bOuvre counts only in the call that obtains
    // it. While the host gives none, each call asks again.
    if (m_pCatalogue) return m_pCatalogue.pclGet();
    if (auto* pclFournisseur = nAppelleApplicationHote<IFournisseurClipart>(SERVICE_CATALOGUECLIPART))
        m_pCatalogue = pclFournisseur->pGetCatalogue();
    if (m_pCatalogue && bOuvre) m_pCatalogue->Ouvre(true);
    return m_pCatalogue.pclGet();
}

CXYString CSaisieImageFDCOptionBase::sGetChemin()
{
    // A path set by the dialog wins. Otherwise only a catalogue fetched earlier is asked, as this
    // method doesn't fetch one itself.
    if (!m_sChemin.bEstVide() || !m_pCatalogue) return m_sChemin;
    m_pCatalogue->FixeReference(pGetReference(), pGetContexteFiltre());
    return m_pCatalogue->sGetChemin(true);
}

void CSaisieImageFDCOptionBase::FixeNbEtatsChamp(const char16_t* pszChamp, int nMaximum)
{
    m_stNbEtats.Reinitialise();
    m_stNbEtats.eGenre = stNBETATSIMAGE::CHAMP;
    m_stNbEtats.sChamp = pszChamp;
    m_stNbEtats.nNombre = nMaximum;
}

void CSaisieImageFDCOptionBase::FixeNbEtats(int nNombre)
{
    m_stNbEtats.Reinitialise();
    m_stNbEtats.eGenre = stNBETATSIMAGE::FIXE;
    m_stNbEtats.nNombre = m_stNbEtats.nNombreFixe = nNombre;
}

void CSaisieImageFDCOptionBase::FixeChampNbEtats(const char16_t* pszChamp)
{
    m_stNbEtats.Reinitialise();
    m_stNbEtats.eGenre = stNBETATSIMAGE::FIXE;
    m_stNbEtats.sChamp = pszChamp;
}

void CSaisieImageFDCOptionBase::FixeChampNbEtapes(const char16_t* pszChampEtapes)
{
    m_stNbEtats.sChampEtapes = pszChampEtapes;
    m_stNbEtats.bOptionEtapes = false;
}

void CSaisieImageFDCOptionBase::FixeProprietes9Images(int nProprieteMode, int nProprieteOptions)
{
    m_stNbEtats.nProprieteMode9 = nProprieteMode;
    m_stNbEtats.nProprieteOptions9 = nProprieteOptions;
}
