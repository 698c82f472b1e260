#pragma once
// Base of every element of an edited window: identity, properties, languages, stored data.

#include "base/containers/reference_counting.h"
#include "elements/properties/property_languages.h"
#include "elements/selection/selection_base.h"
#include "platform/live/interface/live_object.h"

#include <span>

class CEBase;
class CHeritage;
class CKXBuffer;
class CKXBufferMark;
class CListeLangue;
class CPointStockage;
class CSimpleBuffer;
class CTStringPL;
class CTabAnyML;
class CXError;
class IContexteCode;
class IEcritureElement;
class IEdServiceCode;
class IKXGroup;
class ILectureElement;

// ---- Flags word of an element -----------------------------------------------------------------------------------

constexpr DWORD DRAPEAU_GABARIT_4 = 0x4; // while this or the next is set, locked properties refuse the host's writers
constexpr DWORD DRAPEAU_GABARIT_8 = 0x8;
constexpr DWORD DRAPEAU_COLLE = 0x10;
constexpr DWORD DRAPEAU_FABRIQUE = 0x20;

// Stored with every element. Letters name words whose meaning belongs to whoever writes them.
struct CInfoBase
{
    int nCodeType = 0;    // corresponding type code; also the first template word
    int nMotGabarit = -1; // the second one
    DWORD dwDrapeaux = 1; // keeps its top byte whatever is written
    DWORD dwD = 0;
    std::uint64_t qwGabarit = 0; // style that the element's template comes from, and two values of that template
    DWORD dwGabaritA = 0, dwGabaritB = 0;
    DWORD dwH = 0;

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // throws at the end of the content
};

// Options of the element buffer.
constexpr DWORD TAMPON_ENFANTS = 1;
constexpr DWORD TAMPON_LANGUES = 2;
constexpr DWORD TAMPON_SUIVI = 4;
constexpr DWORD TAMPON_SANSIDENTIFIANT = 8; // to be given when reading, too

// Codes of the three texts that every element can be asked for.
constexpr int CODETEXTE_LIBELLE = 0, CODETEXTE_CONTENU = 1, CODETEXTE_MESSAGE = 2;

class CEBaseCommun : public CElementSelection
{
public:
    explicit CEBaseCommun(CElementSelection* pclParent);
    ~CEBaseCommun() override;

    // ---- Identity
    std::int64_t nGetDateCreation() const { return m_nDateCreation; } // seconds since 1970, UTC
    void FixeDateCreation(std::int64_t nDate) { m_nDateCreation = nDate; }
    std::uint64_t qwGetIdentifiantUnique() const { return m_qwIdentifiantUnique; }
    void FixeIdentifiantUnique(std::uint64_t qw) { m_qwIdentifiantUnique = qw; }
    void RenouvelleIdentite(bool bRecursif); // as if just made
    virtual CEBase* pGetElementBase() = 0;
    // Everything in the window's tree is one of these; null above the top, and outside the tree.
    CEBaseCommun* pGetParentCommun() const;
    CEBaseCommun* pGetEnfantCommun(int nIndice) const { return static_cast<CEBaseCommun*>(pGetEnfant(nIndice)); }
    CEBase* pGetElementRacineEditeur();
    virtual IObjetVivant* pGetObjetAssocie() const { return nullptr; } // borrowed
    std::uint64_t nGetIdentifiantObjet() const;
    stIDENTITEVIVANTE GetIdentite() const;
    // The live object takes a new identifier, the children's too when asked.
    virtual void MajIdentifiant(bool bRecursif);
    virtual void FixeNom(const CXYString&) {} // renames without telling anybody

    // ---- Type registry: constant answers of each type
    virtual int nGetTypeElement() const = 0;
    int nGetType() const override { return nGetTypeElement(); }
    virtual int nGetTypeObjetHote() const = 0; // -1: the host doesn't know it as an object
    bool bACodeType() const { return nGetTypeObjetHote() != -1; }
    virtual int nGetGenreDeclaration() const { return 3; }
    virtual int nGetGenreObjet() const = 0;
    virtual bool bEstChamp() const { return false; }
    virtual int nGetIdNomType() const = 0;
    virtual int nGetIdNomsMultilingues() const = 0;
    virtual int nGetIdNomCourtType() const = 0;
    virtual int nGetIdPrefixeNom() const = 0;
    virtual const char16_t* pszGetNomClasse() const = 0;
    virtual std::span<const int> pGetListePropHote() const = 0; // up to 9998
    virtual std::span<const int> pGetListePropType() const = 0; // from 10000
    // The type's own properties with one value for each language, after the seven common ones.
    virtual std::span<const int> pListePropAgencementClasse() const = 0;
    bool bEstGroupant() const { return bTesteEtat(ETAT_GROUPANT); }

    // Code that stands for a type in stored templates, 0 when it has none.
    static int nCodeTypePourType(int nType);
    int nCodeTypeCorrespondant(bool bCalcule) const;
    void FixeCodeType(int nCode) { m_clInfo.nCodeType = nCode; }

    // ---- Flags
    CInfoBase& clGetInfo() { return m_clInfo; }
    const CInfoBase& clGetInfo() const { return m_clInfo; }
    DWORD nModifieDrapeaux(DWORD dwValeur, DWORD dwMasque);
    DWORD nFixeDrapeaux(DWORD dwValeur);
    bool bDrapeauxEgalCinq() const { return (m_clInfo.dwDrapeaux & 0xFFFFFF) == 5; }

    // ---- Reading properties. False, and an empty text, when the element has no such property.
    virtual bool LitPropElement(int nId, CAny& clValeur) const;
    CAny LitPropValeur(int nId, bool* pbTrouve = nullptr) const;
    CXYString sLitProp(int nId, bool* pbTrouve = nullptr) const;
    int nLitProp(int nId, bool* pbTrouve = nullptr) const;
    virtual bool LitPropBase(int nId, CAny& clValeur) const = 0;
    virtual bool LitPropEtendue(int nId, CAny& clValeur) const;

    // ---- Writing properties. bEcritProp is the ordinary way: it keeps the copy of the current language, and the
    // element reacts. bEcritPropBase only stores.
    bool bEcritProp(int nId, const CAny& clValeur);
    bool bEcritProp(int nId, int nValeur) { return bEcritProp(nId, CAny(nValeur)); }
    bool bEcritProp(int nId, const char16_t* pszValeur);
    bool bEcritPropBooleen(int nId, bool bValeur);
    virtual bool bEcritPropElement(int nId, const CAny& clValeur) = 0;
    virtual bool bEcritPropBase(int nId, const CAny& clValeur) = 0;
    bool bEcritPlanRecursif(const CAny& clValeur);
    // Copies what the source's type lists, but for name, colours, place in the orders, note and toolbar.
    virtual void CopieProprietesDe(CEBaseCommun& clSource);
    virtual void CopiePropAgencementDe(CEBaseCommun& clSource, int nIdSource, int nId);
    // Shows a value: it becomes the running one.
    virtual void FixeValeurApercu(const CAny& clValeur);
    bool ImageElement(CAny& clImage); // the element on white, as the bytes of a BMP file

    // ---- Which properties the user changed
    bool bAjoutePropModifiee(int nId); // true when it was counted as changed already
    void RetireDernierePropModifiee();
    bool bPropModifiee(int nId) const;
    void VideProprietesModifiees();
    enum eMODIFIEES
    {
        MODIFIEES_LISTE,
        MODIFIEES_TOUTES,
        MODIFIEES_AUCUNE
    };
    void FixeModeProprietesModifiees(eMODIFIEES eMode) { m_eModifiees = eMode; }

    // ---- Languages. "Agencement" stands for a language here; number 0 is the current one.
    static int nIdPropTexte(int nCode);
    int nIndicePropAgencement(int nId) const;
    int nIdPropAgencement(int nIndice) const;
    int nGetNbAgencements() const { return static_cast<int>(m_tabAgencements.size()); }
    int nGetNumeroAgencement(int nIndice) const { return m_tabAgencements[nIndice].nLangue; }
    int nGetAgencementCourant() const; // language number, 0 without any
    bool bAgencementExiste(int nLangue) const { return nIndiceAgencement(nLangue) >= 0; }
    virtual void AjouteAgencement(int nLangue, bool bCopieCourant);
    virtual void SupprimeAgencement(int nLangue);
    int nSelectionneAgencement(int nLangue); // answers the former one; children are the caller's
    void AppliqueAgencementCourant();
    virtual void AppliqueAgencementA(CEBaseCommun& clCible, int nLangue) const;
    // Fill the copies from the source's live values: of every language, or of one.
    virtual void CopieValeursTousAgencements(const CEBaseCommun& clSource);
    virtual void CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue);
    void InitialiseValeursAgencement(bool bRecursif, bool bTous);
    void CopieAgencementsDe(const CEBaseCommun& clSource);
    void SynchroniseAgencements(const CListeLangue& clLangues, bool bSansSuppression);
    // What the live object says by itself, as names of days, is in that language; 0 leaves it the one that it has.
    virtual void NotifieAgencementCourant(int nLangue);

    bool bEcritPropAgencement(int nId, const stANYMULTI& stValeur);
    bool bEcritPropTousAgencements(int nId, const CAny& clValeur);
    bool bEcritPropTousAgencementsTexte(int nId, const CTStringPL& clTextes);
    bool bEcritPropTousAgencementsML(int nId, const CTabAnyML& clValeurs);
    bool bEcritMasqueTousAgencements(const std::vector<stANYMULTI>& tabMasques);
    virtual bool bEcritTexteTousAgencements(int nCode, const CTStringPL& clTextes);
    bool bEcritValeurPropAgencement(const stDEPMULTI& stValeur);
    void ReappliquePropAgencement(int nId);
    // The copies as they are kept; an empty one means that the language has none of its own. Giving them back touches
    // nothing else.
    std::vector<stANYMULTI> tabGetCopies(int nId) const;
    void FixeCopies(int nId, const std::vector<stANYMULTI>& tabCopies);
    bool LitPropAgencement(int nId, int nLangue, CAny& clValeur) const;
    bool LitPropTousAgencements(int nId, std::vector<stANYMULTI>& tabValeurs) const;
    bool LitPropTousAgencementsML(int nId, CTabAnyML& clValeurs) const;
    bool LitPropTousAgencementsTexte(int nId, CTStringPL& clTextes) const;
    virtual bool bLitTexteTousAgencements(int nCode, CTStringPL& clTextes) const;
    static constexpr int LANGUES_JOINTES = -2; // the texts of all languages in one, with "*" between them
    int nListeTextesAgencements(CListeDepMulti& tabValeurs, int nId, int nLangue) const;
    // The stored form, behind the number of languages. Reading throws at the end of the content, and refuses a number
    // that can't be; the element is then as it was.
    void bEcritAgencements(CKXBuffer& clBuffer) const;
    bool bLitAgencements(CKXBuffer& clBuffer, int nNb);

    // ---- Geometry
    void ModifieRect(const RECT& rc) override; // moves the frame tracker, unless the mouse holds it
    virtual SIZE GetTaille() const;
    virtual POINT GetPosition() const;
    virtual bool bACadreInterne() const { return false; }
    virtual RECT GetRectInterne() const { return {}; }
    virtual void ModifieRectInterne(const RECT&) {}
    virtual bool bCadreInterneRedimensionnable() const { return false; } // vertically
    virtual bool bACadreExterne() const { return false; }
    virtual RECT GetRectExterne() const { return {}; }
    virtual void ModifieRectExterne(const RECT&) {}
    void ModifieRectAvecInterieur(const RECT& rc, const RECT& rcInterne);
    void ModifieRectAvecExterieur(const RECT& rc, const RECT& rcExterne);
    virtual void CreeTracker() = 0;
    virtual int nGetNbElementsCadre() const { return 0; }
    virtual int nGetMasqueCadreExterne() const { return bACadreExterne() ? 7 : 0; }
    virtual int nGetIdTexteModeEditionInterne() const { return 0; }
    virtual void FixeModeEditionInterne(bool) {}
    virtual bool bModeEditionInterne() const { return false; }

    // ---- Children
    virtual bool bEnfantsAvecElement() const { return true; } // stored with it and moving with it
    virtual bool bAccepteEnfant(const CEBaseCommun& clElement) const;
    virtual bool bAccepteEnfantType(int nType) const;
    bool bAncetreDeType(std::span<const int> tabTypes, CEBaseCommun** ppclAncetre = nullptr) const;
    bool bAncetreDeTypeUnique(int nType) const { return bAncetreDeType({&nType, 1}); }

    // ---- Template link and stored-data point
    void FixeLienModele(CHeritage* pclLien);
    void LibereLienModele() { FixeLienModele(nullptr); }
    CTReference<CHeritage> pDetacheLienModele();
    CHeritage* pGetLienModele() const { return m_clLienModele.pclGet(); }
    CTReference<CPointStockage> pGetPointStockage(bool bCree);
    virtual CElementCalque* pGetModele() const { return nullptr; } // the template that the element itself carries
    virtual void FixeModele(CElementCalque*) {}                    // borrowed

    int FixeReferenceHote(int nReference) { return m_nReferenceHote = nReference; }
    int nGetReferenceHote() const { return m_nReferenceHote; }

    // ---- Stored data: the element's buffer, and the same in the numbered blocks of an object file
    virtual bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) = 0;
    // Into an element whose live object and children are there already. Throws at the end of the content; bLitTampon
    // tells that as an error, too.
    virtual bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) = 0;
    bool bLitTampon(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur);
    // With TAMPON_ENFANTS also children that aren't stored with the element. Missing or bad data fail.
    bool bEcritDonnees(IEcritureElement& clPlace, DWORD dwOptions);
    bool bLitDonnees(ILectureElement& clPlace, DWORD dwOptions, CXError& clErreur);
    virtual void ApresLectureEnfants() {}

    // ---- Declaration for clipboard, drag and comparison; both answer the entry, -1 on failure
    virtual int nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                IContexteCode* pclContexte);
    int nDeclareElementAvecSuivi(IKXGroup& clGroupe, bool bFichiers, bool bCode, IContexteCode* pclContexte);
    virtual int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur);
    // Adds the properties whose value names a file, with their values for that language; answers how many.
    virtual int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const;
    void DeclareFichiers(IKXGroup& clGroupe, int nEntreeParent, const CEBaseCommun* pclRacine);
    virtual void PrepareFichierDeclare(stDEPMULTI&) const {}
    void DeclareCodeElement(IKXGroup& clGroupe, int nEntree, IContexteCode* pclContexte) const;
    void TransmetCodeElement(const CSimpleBuffer& clCode, WORD wType, bool bSansActualisation,
                             IContexteCode* pclContexte, bool bOption) const;
    bool bTesteOptionsCode() const { return bACodeType() && (dwGetOptionsEvenements() & 5); }
    virtual DWORD dwGetOptionsEvenements() const { return 0; } // 1 or 4: may hold code

    // Bytes of the number type that a numeric mask needs, with the project's decimal separator.
    static int nTailleEntierMasque(const char16_t* pszMasque, char16_t cDecimal);

protected:
    struct stTABVALEURMULTI
    {
        int nLangue = 0;
        std::vector<CAny> tabValeurs; // by position of the property; an empty value: the language has none of its own
    };

private:
    int nIndiceAgencement(int nLangue) const;
    int nNbPropAgencement() const;
    const stTABVALEURMULTI* pstCourant() const;
    bool bMemorisePourLangue(int nId, const stANYMULTI& stValeur);
    void RemplitValeursAgencement(const CEBaseCommun& clSource, stTABVALEURMULTI& stAgencement) const;
    bool bEcritPropLangues(int nId, const std::vector<stANYMULTI>& tabValeurs);

    bool bLitDonneesEnfants(ILectureElement& clPlace, DWORD dwOptions, CXError& clErreur);
    bool bEcritDonneesEnfants(IEcritureElement& clPlace, DWORD dwOptions);
    int nDeclareEntreeFichiers(IKXGroup& clGroupe, int nEntreeParent, const CEBaseCommun& clRacine) const;

    std::int64_t m_nDateCreation;
    std::uint64_t m_qwIdentifiantUnique;
    CInfoBase m_clInfo;
    eMODIFIEES m_eModifiees = MODIFIEES_LISTE;
    std::vector<int> m_tabModifiees;
    std::vector<stTABVALEURMULTI> m_tabAgencements;
    int m_nAgencementCourant = -1;
    int m_nReferenceHote = 0;
    CTReference<CHeritage> m_clLienModele;
    CTReference<CPointStockage> m_clPointStockage;
};

// The host's code editor, as the module got it at start-up; null without.
extern IEdServiceCode* g_pclComposanteCode;
