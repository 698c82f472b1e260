#include "view/document/post_it_editor.h"

#include "base/host/host_services.h"
#include "platform/host/interface/tools/post_it_service.h"

int nGenrePostIt(int nTypeObjet)
{
    static constexpr int GENRES[][3] = {{2, 258, 3}, {8, 259, 12}, {18, 260, 15}, {20, 261, 16}};
    for (const auto& [nType, nAutreType, nGenre] : GENRES)
        if (nTypeObjet == nType || nTypeObjet == nAutreType) return nGenre;
    return 0;
}

CPostItEditeur::CPostItEditeur(int nTypeObjet)
    : m_pclService(nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT)), m_nGenre(nGenrePostIt(nTypeObjet))
{
}
