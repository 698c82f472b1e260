/*
 * Gathers in one reference-counted object the settings and callbacks of an image input, which
 * reads them through the ISaisieImageFDCOption getters. A dialog fills the members and binds its
 * own methods as callbacks, then passes the object on. Many getters return pointers into the
 * object itself, so both sides work on the same state and the object must live as long as those
 * pointers are used. Single callbacks sit in one slot each, whereas the lists take several
 * targets.
 */
#pragma once
// What a dialog tells the image input of one of its controls, and how it hears from it.

#include "platform/host/interface/tools/image_input.h"

#include <memory>

// Made with clCreeCompte. The members are the dialog's to set, also after the input was made.
class CSaisieImageFDCOptionBase : public CImplAddRefRelease<ISaisieImageFDCOption>
{
public:
    CSaisieImageFDCOptionBase();
    ~CSaisieImageFDCOptionBase() override;

    // The context is shared, so this object keeps it alive; pGetContexteFiltre only lends a bare
    // pointer that mustn't be kept beyond it.
    void FixeReference(CKXUnknown* pclReference, std::shared_ptr<IFFContextGen> pclContexteFiltre);
    ICatalogueClipartEx* pGetCatalogue(bool bOuvre); // null when the host has none

    // Replaces the whole list: after {1, 12}, a call with 22 leaves {22}.
    void RemplaceParValeurUnique(unsigned nGenre) { m_tabValeurs = {nGenre}; }
    // How many states the image has: chosen in a control up to a limit, fixed, or as a control says.
    void FixeNbEtatsChamp(const char16_t* pszChamp, int nMaximum = 5);
    void FixeNbEtats(int nNombre);
    void FixeChampNbEtats(const char16_t* pszChamp);
    void FixeChampNbEtapes(const char16_t* pszChampEtapes); // the control with the steps of the image's animation
    void FixeProprietes9Images(int nProprieteMode, int nProprieteOptions);

    // Member functions as callbacks. Their object must outlive the input.
    template <class C>
    void FixeActionBouton(eBOUTON eBouton, C* pclCible, void (C::*pfn)(IFDCSaisieImage*))
    {
        // eBouton must be below NB_BOUTONS, as this index isn't checked, whereas stGetBouton uses
        // at(), which throws.
        m_tabBoutons[eBouton].cbAction.Fixe(pCallBack(pclCible, pfn).pclGet());
    }
    template <class C>
    void FixeParamCatalogue(C* pclCible, void (C::*pfn)(ISaisieImageFDCParamCatalogue*))
    {
        // The reference made by pCallBack ends with this statement, so the callback lives on only
        // through what Fixe keeps.
        m_cbParamCatalogue.Fixe(pCallBack(pclCible, pfn).pclGet());
    }
    template <class C>
    void AjouteRetourCatalogue(C* pclCible, void (C::*pfn)(ISaisieImageFDCRetourCatalogue*))
    {
        // Each call adds an entry, so binding the same method twice gives two entries.
        m_lstRetourCatalogue.push_back(pCallBack(pclCible, pfn));
    }
    template <class C>
    void AjouteChangeChemin(C* pclCible, void (C::*pfn)(const STUserChangeChemin*))
    {
        m_lstChangeChemin.push_back(pCallBack(pclCible, pfn));
    }

    // ---- ISaisieImageFDCOption
    int nGetVersion() override { return 7; }
    ISaisieImageFDCOption* pGetObjet() override { return this; }
    // The text belongs to m_sRepertoire and mustn't be used after that member changes.
    const char16_t* pszGetRepertoire() override { return m_sRepertoire; }
    CXYString sGetChemin() override;
    bool bGetActif() override { return m_bActif; }
    CKXUnknown* pGetReference() override { return m_pReference.pclGet(); }
    IFFContextGen* pGetContexteFiltre() override { return m_pContexteFiltre.get(); }
    bool bGetOption1() override { return true; }
    // A copy: the caller's former content is replaced, and later changes to its list don't reach
    // this object.
    void GetValeurs(std::vector<unsigned>& tabGenres) override { tabGenres = m_tabValeurs; }
    void GetExtensions(std::vector<CXYString>& tabExtensions) override { tabExtensions = m_tabExtensions; }
    int nGetValeur1() override { return m_nValeur1; }
    int nGetValeur2() override { return m_nValeur2; }
    void GetTaille(SIZE& taille) override { taille = m_szTaille; }
    const char16_t* pszGetNom() override { return m_sNomOption; }
    // Not a copy but the record that the FixeNbEtats methods fill, so a change made through the
    // pointer is seen here too.
    stNBETATSIMAGE* pGetNbEtats() override { return &m_stNbEtats; }
    bool bGetMobile() override { return m_bMobile; }
    CSimpleCallBackRet_1Param<const char16_t*, int>* pGetCbValideChemin() override { return &m_cbValideChemin; }
    CSimpleCallBack_1Param<STTraitementApresParcourir*>* pGetCbApresParcourir() override { return &m_cbApresParcourir; }
    // AjouteChangeChemin feeds this list, not the second one.
    tLISTE<const STUserChangeChemin*>* pGetLstChangeChemin() override { return &m_lstChangeChemin; }
    tLISTE<const STUserChangeChemin*>* pGetLstChangeChemin2() override { return &m_lstChangeChemin2; }
    tLISTE<IFDCReferenceSaisieImage*>* pGetLstReference() override { return &m_lstReference; }
    tCBREFERENCE* pGetCbReference() override { return &m_cbReference; }
    tCBREFERENCE* pGetCbReference2() override { return &m_cbReference2; }
    tCBSAISIE* pGetCbImage1() override { return &m_cbImage1; }
    tCBSAISIE* pGetCbImage2() override { return &m_cbImage2; }
    stBOUTON& stGetBouton(eBOUTON eBouton) override { return m_tabBoutons.at(eBouton); }
    CSimpleCallBack_1Param<ISaisieImageFDCParamCatalogue*>* pGetCbParamCatalogue() override
    {
        return &m_cbParamCatalogue;
    }
    tLISTE<ISaisieImageFDCRetourCatalogue*>* pGetLstRetourCatalogue() override { return &m_lstRetourCatalogue; }
    CSimpleCallBackRet_1Param<ICatalogueClipartEx*, bool>* pGetCbCatalogue() override { return &m_cbCatalogue; }

    bool m_bActif = true;
    CXYString m_sRepertoire, m_sChemin;
    std::vector<unsigned> m_tabValeurs;     // kinds of images
    std::vector<CXYString> m_tabExtensions; // "svg"
    int m_nValeur1 = 0, m_nValeur2 = 0;
    // Width and height, both -1 until set. The image popups give both the same number, so 24 makes
    // {24, 24}.
    SIZE m_szTaille = {-1, -1};
    CXYString m_sNomOption;
    stNBETATSIMAGE m_stNbEtats;
    bool m_bMobile = false;

private:
    // C and P are deduced from the method's signature, so binding a method with the wrong
    // parameter type fails to compile. The target is passed as a bare pointer.
    template <class C, class P>
    static CTReference<ISimpleCallBack<P>> pCallBack(C* pclCible, void (C::*pfn)(P))
    {
        return clCreeCompte<CImplSimpleCallBack_1Param<C, P>>(pclCible, pfn);
    }

    // Null until pGetCatalogue has succeeded once; sGetChemin then returns m_sChemin even when it
    // is empty.
    CTReference<ICatalogueClipartEx> m_pCatalogue;
    CTReference<CKXUnknown> m_pReference;
    std::shared_ptr<IFFContextGen> m_pContexteFiltre;
    CSimpleCallBackRet_1Param<const char16_t*, int> m_cbValideChemin;
    tLISTE<IFDCReferenceSaisieImage*> m_lstReference;
    tLISTE<const STUserChangeChemin*> m_lstChangeChemin, m_lstChangeChemin2;
    tCBREFERENCE m_cbReference, m_cbReference2;
    CSimpleCallBack_1Param<STTraitementApresParcourir*> m_cbApresParcourir;
    CSimpleCallBack_1Param<ISaisieImageFDCParamCatalogue*> m_cbParamCatalogue;
    tLISTE<ISaisieImageFDCRetourCatalogue*> m_lstRetourCatalogue;
    tCBSAISIE m_cbImage1, m_cbImage2;
    std::array<stBOUTON, NB_BOUTONS> m_tabBoutons;
    CSimpleCallBackRet_1Param<ICatalogueClipartEx*, bool> m_cbCatalogue;
};
