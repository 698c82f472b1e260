#pragma once

class CDocument;

// A change that somebody only tries on a document, past its history. Whoever saves the document, changes it or goes
// back in its history ends the trial first: what is tried is neither kept nor built upon.
class CEssaiModification
{
public:
    static void TermineSur(const CDocument& clDoc);

protected:
    CEssaiModification() = default;
    ~CEssaiModification() { Oublie(); }
    CEssaiModification(const CEssaiModification&) = delete;
    CEssaiModification& operator=(const CEssaiModification&) = delete;

    void Retient(const CDocument& clDoc); // the change is made
    void Oublie();                        // the change is about to be taken back
    virtual void TermineEssai() = 0;      // takes it back

private:
    const CDocument* m_pclDoc = nullptr;
};
