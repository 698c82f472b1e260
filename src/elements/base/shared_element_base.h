#pragma once
// Base of every element of an edited window: identity, properties, languages, stored data.

#include "elements/base/property_languages.h"
#include "elements/base/selection_base.h"
#include "platform/live/interface/objet_vivant.h"

#include <span>

class CEBase;
class CHeritage;
class CKXBuffer;
class CKXBufferMark;
class CListeLangue;
class CPointStockage;
class CTemplateBase;
class CTStringPL;
class CTabAnyML;
class CXError;
class IContexteCode;
class IEdDeserializer;
class IEdDeserializerObject;
class IEdSerializer;
class IEdSerializerObject;
class IGroupeTransfert;
class IListeProprietes;

// ---- Flags word of an element
// -----------------------------------------------------------------------------------------

constexpr DWORD DRAPEAU_GABARIT_4 = 0x4; // while this or the next is set, locked properties refuse the host's writers
constexpr DWORD DRAPEAU_GABARIT_8 = 0x8;
constexpr DWORD DRAPEAU_COLLE = 0x10;
constexpr DWORD DRAPEAU_FABRIQUE = 0x20;

// Stored with every element. Letters name words whose meaning belongs to whoever writes them.
struct CInfoBase
{
    DWORD dwPremier = 0;  // never stored
    int nCodeType = 0;    // corresponding type code; also the first template word
    int nMotGabarit = -1; // the second one
    DWORD dwDrapeaux = 1; // keeps its top byte whatever is written
    DWORD dwD = 0;
    DWORD dwE = 0;
    std::uint64_t qwGabarit = 0;
    DWORD dwG = 0, dwH = 0, dwI = 0, dwJ = 0;
    CXYString sTexte;
};

// Options of the element buffer.
constexpr DWORD TAMPON_ENFANTS = 1;
constexpr DWORD TAMPON_LANGUES = 2;
constexpr DWORD TAMPON_SUIVI = 4;
constexpr DWORD TAMPON_SANSIDENTIFIANT = 8;

// An element's place in the file being written or read.
struct stDESTINATIONDONNEES
{
    IEdSerializer* pclMagasin = nullptr;
    IEdSerializerObject* pclObjet = nullptr;
};
struct stSOURCEDONNEES
{
    IEdDeserializer* pclMagasin = nullptr;
    IEdDeserializerObject* pclObjet = nullptr;
};

// Codes of the three texts that every element can be asked for.
constexpr int TEXTE_LIBELLE = 0, TEXTE_CONTENU = 1, TEXTE_MESSAGE = 2;

class CEBaseCommun : public CElementSelection
{
public:
    explicit CEBaseCommun(CElementSelection* pclParent);
    ~CEBaseCommun() override;

    // ---- Identity
    std::int64_t nGetDateCreation() const { return m_nDateCreation; } // seconds since 1970, UTC
    std::uint64_t qwGetIdentifiantUnique() const { return m_qwIdentifiantUnique; }
    void FixeIdentifiantUnique(std::uint64_t qw) { m_qwIdentifiantUnique = qw; }
    void RenouvelleIdentite(bool bRecursif); // as if just made
    virtual CEBase* pGetElementBase() = 0;
    const CEBase* pGetElementBase() const { return const_cast<CEBaseCommun*>(this)->pGetElementBase(); }
    CEBase* pGetElementRacineEditeur();
    virtual IObjetVivant* pGetObjetAssocie() const { return nullptr; }
    std::uint64_t nGetIdentifiantObjet() const;
    void GetIdentite(stIDENTITEVIVANTE& stIdentite) const;
    // The live object takes a new identifier, the children's too when asked.
    virtual void MajIdentifiant(bool bRecursif);
    virtual void FixeNom(const CXYString&) {}

    // ---- Type registry: constant answers of each class
    virtual int nGetTypeElement() const = 0;
    int nGetType() const override { return nGetTypeElement(); }
    virtual int nGetTypeObjetHote() const { return -1; } // -1: the host doesn't know it as an object
    bool bACodeType() const { return nGetTypeObjetHote() != -1; }
    virtual int nGetGenreDeclaration() const { return 3; }
    virtual int nGetGenreObjet() const { return 0; }
    virtual bool bEstChamp() const { return false; }
    virtual int nGetIdNomType() const { return 0; }
    virtual int nGetIdNomsMultilingues() const { return 0; }
    virtual int nGetIdNomCourtType() const { return 0; }
    virtual int nGetIdPrefixeNom() const { return 0; }
    virtual const char16_t* pszGetNomClasse() const { return u""; }
    virtual std::span<const int> pGetListePropHote() const { return {}; } // up to 9998
    virtual std::span<const int> pGetListePropType() const { return {}; } // from 10000
    // The type's own properties with one value for each language, after the seven common ones.
    virtual std::span<const int> pListePropAgencementClasse() const { return {}; }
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

    // ---- Reading properties. False, and an empty value, when the element has no such property.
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
    // Copies what the source has of the lists above, but for name, place and stacking.
    virtual void CopieProprietesDe(CEBaseCommun& clSource);
    virtual void CopiePropAgencementDe(CEBaseCommun& clSource, int nIdSource, int nId);
    // Shows a value: it becomes the running one.
    virtual void FixeValeurApercu(const CAny& clValeur);

    // ---- Which properties the user changed
    bool bAjoutePropModifiee(int nId); // true when it was counted as changed already
    void RetireDernierePropModifiee();
    bool bPropModifiee(int nId) const;
    void VideProprietesModifiees();
    void FixeModeProprietesModifiees(int nMode) { m_nModeModifiees = nMode; } // 0 the list, 1 all, 2 none

    // ---- Languages. "Agencement" stands for a language here; number 0 is the current one.
    static int nIdPropTexte(int nCode);
    int nIndicePropAgencement(int nId) const;
    int nIdPropAgencement(int nIndice) const;
    int nGetNbAgencements() const { return static_cast<int>(m_tabAgencements.size()); }
    int nGetNumeroAgencement(int nIndice) const { return m_tabAgencements[nIndice].nLangue; }
    int nGetAgencementCourant() const; // language number, 0 without any
    bool bAgencementExiste(int nLangue) const;
    virtual void AjouteAgencement(int nLangue, bool bCopieCourant);
    virtual void SupprimeAgencement(int nLangue);
    int nSelectionneAgencement(int nLangue); // answers the former one
    void AppliqueAgencementCourant();
    virtual void AppliqueAgencementA(CEBaseCommun& clCible, int nLangue);
    virtual void CopieValeursTousAgencements(const CEBaseCommun& clSource, int nOption);
    virtual void CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue, int nOption);
    void InitialiseValeursAgencement(bool bRecursif, bool bTous);
    void CopieAgencementsDe(const CEBaseCommun& clSource);
    void SynchroniseAgencements(const CListeLangue& clLangues, bool bSansSuppression);
    virtual void NotifieAgencementCourant(int) {}

    bool bEcritPropAgencement(int nId, const stANYMULTI& stValeur);
    bool bEcritPropTousAgencements(int nId, const CAny& clValeur);
    bool bEcritPropTousAgencementsTexte(int nId, const CTStringPL& clTextes);
    bool bEcritPropTousAgencementsML(int nId, const CTabAnyML& clValeurs);
    bool bEcritMasqueTousAgencements(const std::vector<stANYMULTI>& tabMasques);
    bool bEcritTexteTousAgencements(int nCode, const CTStringPL& clTextes);
    bool bEcritValeurPropAgencement(const stDEPMULTI& stValeur);
    void ReappliquePropAgencement(int nId);
    bool LitPropAgencement(int nId, int nLangue, CAny& clValeur) const;
    bool LitPropTousAgencements(int nId, std::vector<stANYMULTI>& tabValeurs) const;
    bool LitPropTousAgencementsML(int nId, CTabAnyML& clValeurs) const;
    bool LitPropTousAgencementsTexte(int nId, CTStringPL& clTextes) const;
    bool bLitTexteTousAgencements(int nCode, CTStringPL& clTextes) const;
    int nListeTextesAgencements(CListeDepMulti& tabValeurs, int nId, int nLangue) const;
    bool bEcritAgencements(CKXBuffer& clBuffer) const;
    bool bLitAgencements(CKXBuffer& clBuffer, int nNb, int nVersion, CXError& clErreur);

    // ---- Geometry
    void ModifieRect(const RECT& rc) override; // moves the frame tracker, unless it is held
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
    void ImageElement(CAny& clImage); // a BMP file image

    // ---- Children
    virtual bool bEnfantsAvecElement() const { return true; } // stored with it and moving with it
    virtual bool bAccepteEnfant(const CEBaseCommun& clElement) const;
    virtual bool bAccepteEnfantType(int nType) const;
    bool bAncetreDeType(std::span<const int> tabTypes, CEBaseCommun** ppclAncetre = nullptr) const;
    bool bPlateformeMobile() const;

    // ---- Template link and stored-data point
    void FixeLienModele(CHeritage* pclLien);
    void LibereLienModele() { FixeLienModele(nullptr); }
    CHeritage* pDetacheLienModele();
    CHeritage* pGetLienModele() const { return m_pclLienModele; }
    CPointStockage* pGetPointStockage(bool bCree);                // with a reference
    virtual CTemplateBase* pGetModele() const { return nullptr; } // the template that the element itself carries

    int FixeReferenceHote(int nReference) { return m_nReferenceHote = nReference; }
    int nGetReferenceHote() const { return m_nReferenceHote; }

    // ---- Stored data: the element's buffer, and the same in the numbered blocks of an object file
    virtual bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) = 0;
    virtual bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) = 0;
    bool bEcritDonnees(const stDESTINATIONDONNEES& stDestination, DWORD dwOptions);
    bool bLitDonnees(const stSOURCEDONNEES& stSource, DWORD dwOptions, CXError& clErreur);
    virtual void ApresLectureEnfants() {}

    // ---- Declaration for clipboard, drag and comparison; answers the entry, -1 on failure
    virtual int nDeclareElement(IGroupeTransfert& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                                IContexteCode* pclContexte);
    int nDeclareElementAvecSuivi(IGroupeTransfert& clGroupe, bool bFichiers, bool bCode, IContexteCode* pclContexte);
    virtual int nRelitElementDeclare(IGroupeTransfert& clGroupe, int nEntree, CXError& clErreur);
    // Adds the properties whose value names a file, with their values for that language; answers how many.
    virtual int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const;
    void DeclareFichiers(IGroupeTransfert& clGroupe, int nEntreeParent, const CEBaseCommun* pclRacine);
    virtual void PrepareFichierDeclare(stDEPMULTI&) const {}
    bool bTesteOptionsCode() const;
    virtual DWORD dwGetOptionsEvenements() const { return 0; } // 1 or 4: may hold code

    // Fills the list of the host's information pane.
    virtual void RemplitInfoProprietes(IListeProprietes& clListe, int nContexte, bool bOption);

    // Bytes of the number type that a numeric mask needs.
    static int nTailleEntierMasque(const char16_t* pszMasque);

protected:
    struct stTABVALEURMULTI
    {
        int nLangue = 0;
        std::vector<CAny> tabValeurs; // by position of the property; an empty value: the language has none of its own
    };

private:
    int nIndiceAgencement(int nLangue) const;
    int nNbPropAgencement() const;
    bool bMemorisePourLangue(int nId, const stANYMULTI& stValeur);
    void RemplitValeurs(const CEBaseCommun& clSource, stTABVALEURMULTI& stAgencement, int nOption) const;

    std::int64_t m_nDateCreation;
    std::uint64_t m_qwIdentifiantUnique;
    CInfoBase m_clInfo;
    int m_nModeModifiees = 0;
    std::vector<int> m_tabModifiees;
    std::vector<stTABVALEURMULTI> m_tabAgencements;
    int m_nAgencementCourant = -1;
    int m_nReferenceHote = 0;
    CHeritage* m_pclLienModele = nullptr;         // one reference
    CPointStockage* m_pclPointStockage = nullptr; // one reference
};
