// Whether a calculator's document has changes that are in no file. Whatever the user can type into
// notes them here, and whoever must know asks here: the session before it closes, the line that
// says "zaktualizowano", the working copy.
#pragma once

#include <QObject>

class DocumentChanges : public QObject
{
    Q_OBJECT

public:
    using QObject::QObject;

    bool areThere() const { return areThere_; }
    void note() { set(true); }
    /// What is shown is what the file holds, or a new document.
    void forget() { set(false); }
    /// How often one of the two was said.
    int count() const { return count_; }

Q_SIGNALS:
    /// Also after each further change.
    void changed();

private:
    void set(bool areThere)
    {
        areThere_ = areThere;
        ++count_;
        Q_EMIT changed();
    }

    bool areThere_ = false;
    int count_ = 0;
};
