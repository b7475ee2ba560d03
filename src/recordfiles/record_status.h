// What a record file answers, and the words in which its failures are told.
#pragma once

#include <QStringList>

/// The answer of an operation on a table; 0 is success.
struct TopStatus {
    enum : quint8 {
        // Opening
        NotFound = 2,
        OpenFailed = 3,
        DescriptionUnread = 4,
        EmptyFile = 8,
        OpenedDamaged = 10,
        UnknownKeyField = 11,
        BadKeyDescription = 12,
        BadDescription = 13,
        UnknownShownField = 16,
        BadLinkedKey = 25,
        OpenStopped = 30,
        // Reading
        NoRecord = 51,
        EndOfIndex = 52,
        StartOfIndex = 53,
        ReadClosed = 55,
        ReadFailed = 60,
        BadKeyText = 71,
        ReadStopped = 80,
        // Writing
        WriteClosed = 81,
        InsertFailed = 91,
        DeleteFailed = 101,
        UpdateFailed = 111,
        WriteStopped = 150
    };

    quint8 status = 0;
    int engine = 0;           ///< the store's number, or that of the key field at fault
    int index = 0;            ///< or the position at fault
    QString identifier = {};  ///< of the field at fault
    QStringList details = {}; ///< further lines of the report: where the fault is

    bool ok() const { return status == 0; }
    /// There is no such record, which is no failure.
    bool isEnd() const { return status >= NoRecord && status <= StartOfIndex; }
    /// Another user was faster: nothing is wrong with the file.
    bool isConflict() const;
    /// After this nothing of the record files can be relied on until the next start.
    bool endsWork() const;
};

/// "Błąd sieciowy (2) :Błąd WE/WY  !", by the number of the store.
QString BtrStatusText(int number);
/// "Błąd WE/WY :Zabroniony dostęp !"
QString IoErrorText(int number);

/// The report of a failure; `file` is the record file with its folder. Empty for a success.
QString TopErrorText(const TopStatus &status, const QString &file);
