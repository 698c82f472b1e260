// The descriptions of controls that a XAML engine renders: a document, and a cube with a picture on each face.

#include "description/framework/control_tab_base.h"
#include "description/tabs/embedded/image_languages.h"
#include "elements/base/element_types.h"
#include "platform/live/interface/property_ids.h"

namespace {

class CFOngletXaml : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;
};

class CFOngletXamlCube final : public CFOngletXaml
{
public:
    explicit CFOngletXamlCube(const stCREATIONONGLET& stCreation)
        : CFOngletXaml(stCreation),
          m_pclImage(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    void EditeTexteMultilangue() override
    {
        RecupereSaisiesSpecifiques();
        EditeImageLangues(*this);
    }

    const CPtrObjetChampHote m_pclImage;
};

const CClasseOnglet<CFOngletXaml> s_clClasse{TYPE_XAML};
const CClasseOnglet<CFOngletXamlCube> s_clClasseCube{TYPE_CUBE};

} // namespace
