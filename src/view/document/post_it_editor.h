#pragma once
// The notes on the elements of one type: who keeps them, and under which kind.

class IServicePostIt;

int nGenrePostIt(int nTypeObjet); // 0 for what has no notes

class CPostItEditeur
{
public:
    explicit CPostItEditeur(int nTypeObjet);

    IServicePostIt* pGetService() const { return m_pclService; } // null in a host without notes
    int nGetGenre() const { return m_nGenre; }

private:
    IServicePostIt* m_pclService;
    int m_nGenre;
};
