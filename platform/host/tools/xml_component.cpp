/*
 * Offers pugixml's tree through the IDocumentXML and IElementXML interfaces. The manager gives out
 * documents, loaded from a file or new; a document gives out its root, and elements give out their
 * children, all made by the document's pFabrique. Each element holds a counted reference to its
 * document, so the tree lives as long as one of its elements is held. Elements are mere handles:
 * asking twice for a node gives two objects over the same data. A node that doesn't exist comes
 * out as a null reference.
 */
#include "platform/host/tools/xml_component.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

namespace {
constexpr UINT TEXTE_XMLILLISIBLE = 18, TEXTE_XMLINCORRECT = 19;
// In bytes: 4 << 20 is 4,194,304. A file of just that size is still read.
constexpr LONGLONG TAILLE_MAXI = 4 << 20;

class CDocumentXML;

// An element keeps its document.
class CElementXML final : public CImplInterfaceAddRefRelease<IElementXML>
{
public:
    CElementXML(CDocumentXML& clDocument, pugi::xml_node clNoeud) : m_clDocument(&clDocument), m_clNoeud(clNoeud) {}

    // The pointer leads into the tree, so it is good only while the document lives.
    const char* pszGetNom() const override { return m_clNoeud.name(); }
    CXYString sGetTexte() const override
    {
        // Only text directly below the element counts: <a>x<b>y</b>z</a> gives "xz".
        std::string s; // comments may stand between its pieces
        for (const pugi::xml_node cl : m_clNoeud)
            if (cl.type() == pugi::node_pcdata || cl.type() == pugi::node_cdata) s += cl.value();
        return sXYStringDepuisUTF8(s.c_str());
    }
    const char* pszGetAttribut(const char* pszNom) const override
    {
        // pugixml gives "" for a missing attribute; null lets the caller tell it from an empty
        // one.
        const pugi::xml_attribute cl = m_clNoeud.attribute(pszNom);
        return cl ? cl.value() : nullptr;
    }
    void FixeAttribut(const char* pszNom, const char* pszValeur) override
    {
        pugi::xml_attribute cl = m_clNoeud.attribute(pszNom);
        if (!cl) cl = m_clNoeud.append_attribute(pszNom);
        // A null value empties the attribute, it doesn't remove it.
        cl.set_value(pszValeur ? pszValeur : "");
    }

    // Readers go through all children in order: the last place spares them a search from the first.
    CTReference<IElementXML> pGetEnfant(int nIndice) const override
    {
        if (nIndice < 0) return nullptr;
        // After child 4, child 5 is one step away, while child 2 starts again from the first. A
        // search past the end leaves the last place null, so the next call starts over too.
        // Children are only ever appended here, which keeps the remembered place right.
        if (!m_clDernier || nIndice < m_nDernier) {
            m_clDernier = clElement(m_clNoeud.first_child());
            m_nDernier = 0;
        }
        for (; m_clDernier && m_nDernier < nIndice; ++m_nDernier) m_clDernier = clElement(m_clDernier.next_sibling());
        return pFabrique(m_clDernier);
    }
    CTReference<IElementXML> pChercheEnfant(const char* pszNom) const override
    {
        return pFabrique(m_clNoeud.child(pszNom));
    }
    CTReference<IElementXML> pAjouteEnfant(const char* pszNom) override
    {
        return pFabrique(m_clNoeud.append_child(pszNom));
    }
    void AjouteEnfantTexte(const char* pszNom, const char16_t* pszTexte) override
    {
        pugi::xml_node clEnfant = m_clNoeud.append_child(pszNom);
        // Without text the element stays, with nothing in it.
        if (pszTexte && *pszTexte) clEnfant.text().set(sUTF8DepuisXYString(pszTexte).sGetChaine());
    }

private:
    // The first element from this node on, the node itself included; to get the next one, the
    // caller has to step to the sibling first. Text and comments are passed over, so indices count
    // elements only.
    static pugi::xml_node clElement(pugi::xml_node cl)
    {
        while (cl && cl.type() != pugi::node_element) cl = cl.next_sibling();
        return cl;
    }
    // Defined below, where CDocumentXML is complete.
    CTReference<IElementXML> pFabrique(pugi::xml_node clNoeud) const;

    const CTReference<CDocumentXML> m_clDocument;
    pugi::xml_node m_clNoeud;
    mutable pugi::xml_node m_clDernier;
    mutable int m_nDernier = 0;
};

class CDocumentXML final : public CImplInterfaceAddRefRelease<IDocumentXML>
{
public:
    bool bCharge(const char16_t* pszChemin, CXError& clErreur)
    {
        std::string sContenu;
        const LONGLONG llTaille = nTailleFichier(pszChemin);
        // The size is tested before the read, so a file that is too large isn't brought into
        // memory. A negative size counts as unreadable.
        if (llTaille < 0 || llTaille > TAILLE_MAXI || !bLitFichierEntier(pszChemin, sContenu))
            return bEchec(clErreur, sTexteHote(TEXTE_XMLILLISIBLE, pszChemin));
        // The last flag keeps blank text only where it is the sole child: <a> </a> keeps its
        // space, the indentation between elements goes. load_buffer works on a copy, so sContenu
        // is still whole for counting lines below.
        const pugi::xml_parse_result st =
            m_cl.load_buffer(sContenu.data(), sContenu.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
        if (st && m_cl.document_element()) return true;
        // The line is one more than the line feeds before the error: after two of them it is 3.
        // The clamp keeps the iterator within the text whatever the offset.
        const auto itFin = sContenu.begin() + std::clamp<std::ptrdiff_t>(st.offset, 0, std::ssize(sContenu));
        const int nLigne = static_cast<int>(std::count(sContenu.begin(), itFin, '\n')) + 1;
        return bEchec(clErreur, sTexteHote(TEXTE_XMLINCORRECT, nLigne));
    }

    CTReference<IElementXML> pGetRacine() override { return pFabrique(m_cl.document_element()); }
    CTReference<IElementXML> pCreeRacine(const char* pszNom) override
    {
        // A document has one root; a second call answers null and leaves the first in place.
        return m_cl.document_element() ? nullptr : pFabrique(m_cl.append_child(pszNom));
    }
    BOOL bEcrit(IContenuXMLSortie& clSortie, CXError* pclErreur) override
    {
        std::ostringstream clFlux;
        // The declaration is written here, and format_no_declaration keeps pugixml from adding its
        // own. All is gathered in memory and goes out in one write. If the output isn't valid, the
        // answer is false and pclErreur stays untouched.
        clFlux << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n";
        m_cl.save(clFlux, "\t", pugi::format_default | pugi::format_no_declaration, pugi::encoding_utf8);
        const std::string s = clFlux.str();
        return clSortie.bValide() && clSortie.bEcrit(s.data(), static_cast<DWORD>(s.size()), pclErreur);
    }

    CTReference<IElementXML> pFabrique(pugi::xml_node clNoeud)
    {
        if (!clNoeud) return nullptr;
        return clCreeCompte<CElementXML>(*this, clNoeud);
    }

private:
    static bool bEchec(CXError& clErreur, const std::u16string& sRaison)
    {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteLigneMessage(sRaison.c_str());
        return false;
    }

    pugi::xml_document m_cl;
};

CTReference<IElementXML> CElementXML::pFabrique(pugi::xml_node clNoeud) const
{
    return m_clDocument->pFabrique(clNoeud);
}

class CGestionnaireXML final : public IGestionnaireXML
{
public:
    CTReference<IDocumentXML> pChargeDocument(const char16_t* pszChemin, CXError& clErreur) override
    {
        const CTReference<CDocumentXML> clDocument = clCreeCompte<CDocumentXML>();
        if (!clDocument->bCharge(pszChemin, clErreur)) return nullptr;
        return clDocument;
    }
    CTReference<IDocumentXML> pNouveauDocument() override { return clCreeCompte<CDocumentXML>(); }
};
} // namespace

IGestionnaireXML* pGetGestionnaireXML()
{
    // Made at the first call and shared by all callers, who don't free it. It holds no state of
    // its own.
    static CGestionnaireXML s_cl;
    return &s_cl;
}
