# Read by ctest whenever it starts: each ADD_TESTS(Class) of a folder is a test of its own, so that
# all processors have work to the end and a new class needs no entry. room_tests says which folder.
file(GLOB sources ${folder}/*.cpp)
foreach(source ${sources})
  file(STRINGS ${source} additions REGEX "^ADD_TESTS\\(")
  foreach(addition ${additions})
    string(REGEX REPLACE "^ADD_TESTS\\((.*)\\)" "\\1" class ${addition})
    add_test(${room}.${class} ${program} ${class})
    set_tests_properties(${room}.${class} PROPERTIES TIMEOUT 300 ENVIRONMENT "${environment}")
  endforeach()
endforeach()
