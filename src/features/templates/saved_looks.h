#pragma once
// What controls look like, and the styles that they follow, for changes that are undone by an exchange.

#include "elements/looks/shared_colours.h"
#include "modifications/common/saved_values.h"
#include "templates/model/control_style_record.h"

#include <vector>

// Gives an element another link to a style, and takes the one that it had.
void EchangeLienStyle(CEBase& clElement, CListeSurchargeStyle& clLien);

class CAspectsSauves
{
public:
    void Memorise(CEChamp& clChamp);
    void Echange(); // gives back what was saved, and saves what was there
    std::size_t nGetPoids() const;

private:
    struct stASPECT
    {
        explicit stASPECT(CEChamp& clSource);
        void Rend() const;

        CEChamp* pclChamp;
        CGabaritChamp clLooks;
        CCouleursCommunes tabCouleurs;
        int nCodeType;            // looks bring a type code, also where the control had none
        CValeursSauvees clImages; // looks bring a picture for all languages
    };
    std::vector<stASPECT> m_tabAspects;
};
