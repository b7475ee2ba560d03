// Runs the test classes of one folder. With a class name as first argument only that class runs,
// and what follows goes to Qt Test: core_tests DatesTest packsAndUnpacks -v2
#include "harness/harness.h"
#include "platform/thread_ends.h"

#ifdef TEST_WITH_WIDGETS
#include <QApplication>
#else
#include <QCoreApplication>
#endif

std::vector<TestClass> &testClasses()
{
    static std::vector<TestClass> classes;
    return classes;
}

QByteArray testData(const char *name)
{
    QFile file(QString::fromUtf8(TEST_DATA) + QLatin1Char('/') + QString::fromUtf8(name));
    if (!file.open(QIODevice::ReadOnly))
        qFatal("no test data: %s", qPrintable(file.fileName()));
    return file.readAll();
}

int main(int argc, char **argv)
{
    letThreadsEnd();
#ifdef TEST_WITH_WIDGETS
    QApplication application(argc, argv);
#else
    QCoreApplication application(argc, argv);
#endif
    QStringList arguments = QCoreApplication::arguments();
    QString only;
    if (arguments.size() > 1 && !arguments.at(1).startsWith(QLatin1Char('-')))
        only = arguments.takeAt(1);

    int failures = 0;
    int ran = 0;
    for (const TestClass &tests : testClasses()) {
        if (!only.isEmpty() && only != QLatin1String(tests.name))
            continue;
        ++ran;
        failures += QTest::qExec(tests.make().get(), arguments);
    }
    if (ran == 0)
        qWarning("no test class %s", qPrintable(only));
    return failures == 0 && ran > 0 ? 0 : 1;
}
