// Descriptions of looks: windows on the bag of attributes, one part in one state each.
#include "platform/live/objects/appearance.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"

#include <algorithm>
#include <cstring>

namespace {
CAny clDePolice(const LOGFONTW& st)
{
    OnStack<CKXBuffer> clBuffer;
    for (const LONG n : {st.lfHeight, st.lfWidth, st.lfEscapement, st.lfOrientation, st.lfWeight})
        clBuffer.EcritEntier(n);
    for (const BYTE n : {st.lfItalic, st.lfUnderline, st.lfStrikeOut, st.lfCharSet, st.lfOutPrecision,
                         st.lfClipPrecision, st.lfQuality, st.lfPitchAndFamily})
        clBuffer.pEcritOctet(n);
    const auto pFin = std::find(std::begin(st.lfFaceName), std::end(st.lfFaceName) - 1, u'\0');
    for (auto p = std::begin(st.lfFaceName); p != std::end(st.lfFaceName); ++p)
        clBuffer.Ecrit16(static_cast<WORD>(p < pFin ? *p : 0));
    CAny clValeur;
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    return clValeur;
}

class CVue
{
protected:
    CVue(CApparence& clApparence, int nPartie, int nEtat)
        : m_clApparence(&clApparence), m_nPartie(nPartie), m_nEtat(nEtat)
    {
    }

    int nLit(int nPropriete) const { return m_clApparence->nLit(m_nPartie, nPropriete, m_nEtat); }
    COLORREF clLit(int nPropriete) const { return static_cast<COLORREF>(nLit(nPropriete)); }
    void Ecrit(int nPropriete, const CAny& clValeur) { m_clApparence->Ecrit(m_nPartie, nPropriete, m_nEtat, clValeur); }
    void Ecrit(int nPropriete, int nValeur) { Ecrit(nPropriete, CAny(nValeur)); }
    void EcritCouleur(int nPropriete, COLORREF cl)
    {
        CAny clValeur;
        clValeur.AffecteEntierNonSigne(cl);
        Ecrit(nPropriete, clValeur);
    }

    const CTReference<CApparence> m_clApparence;
    const int m_nPartie, m_nEtat;
};

class CBloc : public CImplAddRefRelease<IBlocStyle>, private CVue
{
public:
    CBloc(CApparence& clApparence, int nPartie, int nPropriete, int nEtat)
        : CVue(clApparence, nPartie, nEtat), m_nPropriete(nPropriete)
    {
    }

    void Lit(CSimpleBuffer& clSortie) const override
    {
        CXYBuffer clDonnees;
        m_clApparence->clLit(m_nPartie, m_nPropriete, m_nEtat).nLitBinaire(&clDonnees);
        clSortie.Copie(clDonnees.pGetDonnees(), static_cast<DWORD>(clDonnees.nGetLongueur()));
    }
    void Ecrit(const CSimpleBuffer& clDonnees) override
    {
        CAny clValeur;
        if (!clDonnees.bEstVide())
            clValeur.FixeBuffer(clDonnees.pGetDonnees(), static_cast<int>(clDonnees.nGetTaille()));
        CVue::Ecrit(m_nPropriete, clValeur);
    }

private:
    const int m_nPropriete;
};

class CTexte : public CImplAddRefRelease<ITexteStyle>, private CVue
{
public:
    CTexte(CApparence& clApparence, int nPartie, int nEtat) : CVue(clApparence, nPartie, nEtat) {}

    COLORREF nGetCouleurTexte() const override { return clLit(ATTRIBUT_COULEURTEXTE); }
    void FixeCouleurTexte(COLORREF cl) override { EcritCouleur(ATTRIBUT_COULEURTEXTE, cl); }
    COLORREF nGetCouleurFondTexte() const override { return clLit(ATTRIBUT_COULEURFONDTEXTE); }
    void FixeCouleurFondTexte(COLORREF cl) override { EcritCouleur(ATTRIBUT_COULEURFONDTEXTE, cl); }
    int nGetAlignementH() const override { return nLit(ATTRIBUT_ALIGNEMENTH); }
    int nGetAlignementV() const override { return nLit(ATTRIBUT_ALIGNEMENTV); }
    void FixeAlignement(int nVertical, int nHorizontal) override
    {
        Ecrit(ATTRIBUT_ALIGNEMENTV, nVertical);
        Ecrit(ATTRIBUT_ALIGNEMENTH, nHorizontal);
    }
    void GetPolice(LOGFONTW& stPolice) const override { m_clApparence->LitPoliceGardee(m_nPartie, m_nEtat, stPolice); }
    void FixePolice(const LOGFONTW& stPolice) override
    {
        LOGFONTW stDefaut;
        Ecrit(ATTRIBUT_POLICE, CAny());
        GetPolice(stDefaut);
        if (std::memcmp(&stPolice, &stDefaut, sizeof(stPolice))) Ecrit(ATTRIBUT_POLICE, clDePolice(stPolice));
    }
    int nGetTypeOmbre() const override { return nLit(ATTRIBUT_TYPEOMBRE); }
    void FixeTypeOmbre(int nType) override { Ecrit(ATTRIBUT_TYPEOMBRE, nType); }
    COLORREF nGetCouleurOmbre() const override { return clLit(ATTRIBUT_COULEUROMBRE); }
    void FixeCouleurOmbre(COLORREF cl) override { EcritCouleur(ATTRIBUT_COULEUROMBRE, cl); }
};

class CDescription : public CImplAddRefRelease<ILibelle>, private CVue
{
public:
    CDescription(CApparence& clApparence, int nPartie, int nEtat) : CVue(clApparence, nPartie, nEtat) {}

    int nGetTypeCadre() const override { return nLit(ATTRIBUT_TYPECADRE); }
    void FixeTypeCadre(int nType) override { Ecrit(ATTRIBUT_TYPECADRE, nType); }
    int nGetEpaisseur() const override { return nLit(ATTRIBUT_EPAISSEUR); }
    void FixeEpaisseur(int nEpaisseur) override { Ecrit(ATTRIBUT_EPAISSEUR, nEpaisseur); }
    void FixeCouleurFond(COLORREF clFond) override { EcritCouleur(ATTRIBUT_COULEURFOND, clFond); }
    void FixeCouleursCadre(COLORREF cl1, COLORREF cl2) override
    {
        EcritCouleur(ATTRIBUT_COULEUR, cl1);
        EcritCouleur(ATTRIBUT_COULEUR2, cl2);
    }
    void GetCouleurs(COLORREF& cl1, COLORREF& cl2, COLORREF& clFond) const override
    {
        cl1 = clLit(ATTRIBUT_COULEUR);
        cl2 = clLit(ATTRIBUT_COULEUR2);
        clFond = clLit(ATTRIBUT_COULEURFOND);
    }
    CXYString sGetImage() const override { return m_clApparence->sLit(m_nPartie, ATTRIBUT_IMAGECADRE, m_nEtat); }
    void FixeImage(const CXYString& sImage) override
    {
        CAny clValeur;
        if (sImage.nGetLongueur()) clValeur.AffecteChaine(sImage);
        Ecrit(ATTRIBUT_IMAGECADRE, clValeur);
    }
    int nGetNbEtatsImage() const override { return nLit(ATTRIBUT_NBETATSIMAGE); }
    void FixeNbEtatsImage(int n) override { Ecrit(ATTRIBUT_NBETATSIMAGE, n); }
    bool bADegrade() const override { return nLit(ATTRIBUT_AVECDEGRADE); }
    void FixeAvecDegrade(bool bDegrade) override { Ecrit(ATTRIBUT_AVECDEGRADE, bDegrade); }
    int nGetTypeTrait() const override { return nLit(ATTRIBUT_TYPETRAIT); }
    void FixeTypeTrait(int nType) override { Ecrit(ATTRIBUT_TYPETRAIT, nType); }
    double dGetArrondiHauteur() const override { return dLit(ATTRIBUT_ARRONDIHAUTEUR); }
    double dGetArrondiLargeur() const override { return dLit(ATTRIBUT_ARRONDILARGEUR); }
    void FixeArrondi(double dHauteur, double dLargeur) override
    {
        EcritArrondi(ATTRIBUT_ARRONDIHAUTEUR, dHauteur);
        EcritArrondi(ATTRIBUT_ARRONDILARGEUR, dLargeur);
    }
    IBlocStyle* pGetDecor9Image() override { return pGetBloc(ATTRIBUT_DECOR9IMAGE); }
    IBlocStyle* pGetDegrade() override { return pGetBloc(ATTRIBUT_DEGRADE); }
    IBlocStyle* pGetCadrePerso() override { return pGetBloc(ATTRIBUT_CADREPERSO); }

    void CopieCadre(const ICadre& clSource) override
    {
        COLORREF cl1, cl2, clFond;
        clSource.GetCouleurs(cl1, cl2, clFond);
        FixeTypeCadre(clSource.nGetTypeCadre());
        FixeEpaisseur(clSource.nGetEpaisseur());
        FixeCouleursCadre(cl1, cl2);
        FixeCouleurFond(clFond);
        FixeImage(clSource.sGetImage());
        FixeNbEtatsImage(clSource.nGetNbEtatsImage());
        FixeAvecDegrade(clSource.bADegrade());
        FixeTypeTrait(clSource.nGetTypeTrait());
        FixeArrondi(clSource.dGetArrondiHauteur(), clSource.dGetArrondiLargeur());
        // Every frame is one of ours: reading the blocks changes nothing.
        auto& clAutre = const_cast<ICadre&>(clSource);
        CopieBloc(clAutre.pGetDecor9Image(), pGetDecor9Image());
        CopieBloc(clAutre.pGetDegrade(), pGetDegrade());
        CopieBloc(clAutre.pGetCadrePerso(), pGetCadrePerso());
    }

    bool bLibelleAffiche() const override { return nLit(ATTRIBUT_LIBELLEAFFICHE); }
    void FixeLibelleAffiche(bool bAffiche) override { Ecrit(ATTRIBUT_LIBELLEAFFICHE, bAffiche); }
    int nGetPositionLibelle() const override { return nLit(ATTRIBUT_POSITIONLIBELLE); }
    void FixePositionLibelle(int nPosition) override { Ecrit(ATTRIBUT_POSITIONLIBELLE, nPosition); }
    void GetMarges(RECT& rcMarges) const override
    {
        rcMarges = m_clApparence->rcLit(m_nPartie, ATTRIBUT_MARGES, m_nEtat);
    }
    void FixeMarges(const RECT& rcMarges) override
    {
        m_clApparence->EcritRect(m_nPartie, ATTRIBUT_MARGES, m_nEtat, rcMarges);
    }
    ITexteStyle* pGetTexte() override { return m_clApparence->pGetTexte(m_nPartie, m_nEtat); }

private:
    double dLit(int nPropriete) const { return m_clApparence->dLit(m_nPartie, nPropriete, m_nEtat); }
    void EcritArrondi(int nPropriete, double dValeur)
    {
        CAny clValeur;
        if (dValeur != CApparence::ARRONDI) clValeur.AffecteReel(dValeur);
        Ecrit(nPropriete, clValeur);
    }
    IBlocStyle* pGetBloc(int nPropriete) { return m_clApparence->pGetBloc(m_nPartie, nPropriete, m_nEtat); }
    static void CopieBloc(IBlocStyle* pclDe, IBlocStyle* pclVers)
    {
        CSimpleBuffer clDonnees;
        pclDe->Lit(clDonnees);
        pclVers->Ecrit(clDonnees);
        pclDe->Release();
        pclVers->Release();
    }
};

class CAscenseur : public CImplAddRefRelease<IStyleAscenseur>, private CVue
{
public:
    explicit CAscenseur(CApparence& clApparence) : CVue(clApparence, PARTIE_ASCENSEUR, 0) {}

    ICadre* pGetCadreFond() override { return m_clApparence->pGetCadre(PARTIE_FONDASCENSEUR); }
    ICadre* pGetCadre(int nIndice) override
    {
        return nIndice < 0 || nIndice > 2 ? nullptr : m_clApparence->pGetCadre(m_nPartie, nIndice);
    }
    CXYString sGetImage(int nIndice) const override { return m_clApparence->sLit(m_nPartie, nImage(nIndice)); }
    void FixeImage(int nIndice, const CXYString& sImage) override
    {
        CAny clValeur;
        if (sImage.nGetLongueur()) clValeur.AffecteChaine(sImage);
        Ecrit(nImage(nIndice), clValeur);
    }
    bool bAvecFleches() const override { return nLit(ATTRIBUT_AVECFLECHES); }
    void FixeAvecFleches(bool bAvec) override { Ecrit(ATTRIBUT_AVECFLECHES, bAvec); }

private:
    static int nImage(int nIndice) { return nIndice ? ATTRIBUT_IMAGEASCH : ATTRIBUT_IMAGEASCV; }
};

class CObjetLibelle : public CImplAddRefRelease<IObjetLibelle>, private CVue
{
public:
    explicit CObjetLibelle(CApparence& clApparence) : CVue(clApparence, PARTIE_LIBELLE, 0) {}

    bool bAffiche() const override { return nLit(ATTRIBUT_LIBELLEAFFICHE); }
    void FixeAffiche(bool bAffiche) override { Ecrit(ATTRIBUT_LIBELLEAFFICHE, bAffiche); }
    int nGetModePosition() const override { return nLit(ATTRIBUT_POSITIONLIBELLE); }
    void FixeModePosition(int nMode) override { Ecrit(ATTRIBUT_POSITIONLIBELLE, nMode); }
    void GetTailles(int& n1, int& n2) const override
    {
        n1 = nLit(ATTRIBUT_TAILLELIBELLE1);
        n2 = nLit(ATTRIBUT_TAILLELIBELLE2);
    }
    void FixeTailles(int n1, int n2) override
    {
        Ecrit(ATTRIBUT_TAILLELIBELLE1, n1);
        Ecrit(ATTRIBUT_TAILLELIBELLE2, n2);
    }
    void GetMarges(RECT& rcMarges) const override { rcMarges = m_clApparence->rcLit(m_nPartie, ATTRIBUT_MARGESCORPS); }
    void FixeMarges(const RECT& rcMarges) override
    {
        m_clApparence->EcritRect(m_nPartie, ATTRIBUT_MARGESCORPS, 0, rcMarges);
    }
    int nGetAjoutGauche() const override { return nLit(ATTRIBUT_AJOUTGAUCHE); }
    void FixeAjoutGauche(int n) override { Ecrit(ATTRIBUT_AJOUTGAUCHE, n); }
    RECT GetRectCorps(const RECT& rcChamp) const override
    {
        RECT rcLibelle, rcCadre, rcCorps;
        m_clApparence->PlaceLibelle(rcChamp, rcLibelle, rcCadre, rcCorps);
        return rcCorps;
    }
};
} // namespace

ILibelle* CApparence::pGetLibelle(int nPartie, int nEtat) { return new CDescription(*this, nPartie, nEtat); }
ITexteStyle* CApparence::pGetTexte(int nPartie, int nEtat) { return new CTexte(*this, nPartie, nEtat); }
IStyleAscenseur* CApparence::pGetAscenseur() { return new CAscenseur(*this); }
IObjetLibelle* CApparence::pGetObjetLibelle() { return new CObjetLibelle(*this); }
IBlocStyle* CApparence::pGetBloc(int nPartie, int nPropriete, int nEtat)
{
    return new CBloc(*this, nPartie, nPropriete, nEtat);
}

void CApparence::FixeSuitTheme(bool bTheme) { Ecrit(PARTIE_OBJET, ATTRIBUT_THEME, 0, CAny(bTheme)); }
void CApparence::FixeFocusPersonnalise(bool bPerso) { Ecrit(PARTIE_CADREFOCUS, ATTRIBUT_FOCUSPERSO, 0, CAny(bPerso)); }

CXYString CApparence::sGetImageStyle(int n) const
{
    return n < 1 || n > 12 ? CXYString() : sLit(PARTIE_OBJET, ATTRIBUT_IMAGESTYLE + n - 1);
}

void CApparence::FixeImageStyle(int n, const CXYString& sImage)
{
    if (n < 1 || n > 12) return;
    CAny clValeur;
    if (sImage.nGetLongueur()) clValeur.AffecteChaine(sImage);
    Ecrit(PARTIE_OBJET, ATTRIBUT_IMAGESTYLE + n - 1, 0, clValeur);
}
