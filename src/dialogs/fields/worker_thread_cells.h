#pragma once
// Rows of a dialog's list that show something slow to make, such as pictures of templates. A worker thread makes it,
// row after row, while the dialog is used; what is ready is handed over on the interface thread.

#include "base/containers/callbacks.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"

#include <any>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

class CChampThread;
class IImagePeinture;
class IKXDialChamp;

// The cell of one row. Derive from it for more data.
class CChampThreadCell : public CKXUnknown
{
public:
    enum eETAT
    {
        A_PREPARER,
        EN_COURS, // being prepared, by one of the two threads
        PREPAREE, // waits to be handed over
        FINIE,    // handed over, or there was nothing
    };
    // Any function may be null. Preparing answers whether there is something to hand over.
    using PFNPREPARE = bool (*)(CChampThread& clChamp, CChampThreadCell& clCellule);
    using PFNLIVRE = void (*)(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne); // rows from 1

    PFNPREPARE m_pfnPrepareThread = nullptr; // on the worker thread
    PFNPREPARE m_pfnPrepareIHM = nullptr;    // on the interface thread, when the first had nothing
    PFNLIVRE m_pfnLivre = nullptr;           // on the interface thread
    CAny m_clValeur;                         // what the cell is made from: a path, a name
    std::any m_clResultat;                   // what was made

    eETAT eGetEtat() const { return m_eEtat; }

private:
    friend class CChampThread;
    bool bPrend(); // for the thread that calls; false when it is nobody's turn
    bool bPrepare(PFNPREPARE pfn, CChampThread& clChamp);

    std::atomic<eETAT> m_eEtat = A_PREPARER;
};

// Belongs to the dialog, and lies over the window of one of its controls. Rows of the control and cells have the same
// order. All calls come on the interface thread.
class CChampThread : public CWnd
{
public:
    explicit CChampThread(bool bSynchrone = false) : m_bSynchrone(bSynchrone) {} // true: without a thread, at once
    ~CChampThread() override;

    // The controller's controls are those that names mean while a row is handed over; null: those that they mean now,
    // whatever window is in front by then. Results go to the target, a column of the control for instance, or to the
    // control itself.
    bool bAttache(const CXYString& sChamp, IKXDialChamp* pclContexte = nullptr, const CXYString& sCible = {});
    const CXYString& sGetCible() const { return m_sCible; }

    int AjouteCellule(CChampThreadCell* pclCellule); // null for a row without anything; gives the index
    int InsereCellule(CChampThreadCell* pclCellule, int nIndice);
    void SupprimeCellule(int nIndice);
    void SupprimeToutesCellules();
    int nNombreCellules();
    CTReference<CChampThreadCell> pGetCellule(int nIndice); // null outside

    void AjouteDemande(int nIndice);    // before the others: what the user sees
    void RecalculeCellule(int nIndice); // made and handed over anew
    void RenvoieCellule(int nIndice);   // handed over once more
    void CalculeCelluleImmediat(int nIndice);

    // The worker rests from Suspend to Reprend. Whatever it does has ended when the first two return.
    void AttendFin();
    void Suspend();
    void Reprend();
    // While the worker rests; it goes on afterwards. Rows without a cell give null.
    void PourChaqueCellule(const std::function<void(int nIndice, CChampThreadCell* pclCellule)>& f);

    SIZE m_tailleApercu{256, 256};
    int m_nLot = 20; // rows between two pauses

    std::vector<CTReference<ISimpleCallBack<int>>> m_tabApresLivraison; // told the row
    // On the worker thread: as it begins and ends, and every 300 ms that it has nothing to do, with the time since.
    // They are set before the first cell.
    std::vector<CTReference<ISimpleCallBackVOID>> m_tabDebut, m_tabFin;
    std::vector<CTReference<ISimpleCallBack<DWORD>>> m_tabOisif;

    LRESULT OnLivreCellule(WPARAM wParam, LPARAM lParam);
    LRESULT OnPrepareCellule(WPARAM wParam, LPARAM lParam);
    void OnDestroy();
    DECLARE_MESSAGE_MAP()

private:
    static UINT nLance(LPVOID pChamp);
    void Travaille();
    void Parcourt(int& nLivraisons);
    int nCelluleSuivante(int& nCurseur);
    void PrepareDansThread(CChampThreadCell& clCellule);
    void LivreDepuisThread(int nIndice);
    bool bLivreCellule(int nIndice, CChampThreadCell& clCellule);
    void DemandeCellule(int nIndice);
    void DemarreThread();
    static void AttendFinThread(HANDLE hThread);

    const bool m_bSynchrone;
    bool m_bSuspendu = false;
    bool m_bAttend = false; // for the worker's end
    CXYString m_sChamp, m_sCible;
    IKXDialChamp* m_pclContexte = nullptr;
    void* m_pContexteNote = nullptr; // without a controller
    std::shared_ptr<CWinThread> m_pclThread;
    // What a row does on the interface thread may close the dialog, and this goes with it: it expires then.
    const std::shared_ptr<int> m_pclVie = std::make_shared<int>();

    // What both threads touch
    std::mutex m_clVerrou;
    std::condition_variable m_clSignal;
    std::vector<CTReference<CChampThreadCell>> m_tabCellules;
    std::deque<int> m_tabDemandes;
    CTReference<CChampThreadCell> m_pclPourIHM; // the worker waits until the interface thread has prepared it
    bool m_bTravail = false;                    // something was asked for
    bool m_bLivree = false;
    std::atomic<bool> m_bArret = false;
};

// ---- What cells commonly do ----------------------------------------------------------------------------------------

CAny clImageReduite(const IImagePeinture& clImage, SIZE taille);               // the image file, in proportion, centred
bool bPrepareImageFichier(CChampThread& clChamp, CChampThreadCell& clCellule); // the value is the image's path
bool bPrepareCheminExiste(CChampThread& clChamp, CChampThreadCell& clCellule); // hands over only what exists
void bLivreImageBitmap(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne); // scaled to the preview's size
void bLivreImageExport(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne); // in the image's own size
// Hands the image over as its own record tells.
void bLivreImageExportParam(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne);
void bLivreValeur(CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne);
