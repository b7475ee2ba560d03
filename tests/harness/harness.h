// What every test program shares: a test class adds itself to the program of its folder with
// ADD_TESTS, and finds the files of that folder with testData.
#pragma once

#include <QByteArray>
#include <QFile>
#include <QString>
#include <QTest>

#include <functional>
#include <memory>
#include <vector>

struct TestClass {
    const char *name;
    std::function<std::unique_ptr<QObject>()> make;
};

std::vector<TestClass> &testClasses();

#define ADD_TESTS(Class)                                                                           \
    static const bool Class##IsAdded = [] {                                                        \
        testClasses().push_back({#Class, [] { return std::make_unique<Class>(); }});               \
        return true;                                                                               \
    }();

/// The bytes of a file under tests/<folder>/data; a missing one fails the test that asks for it.
QByteArray testData(const char *name);
