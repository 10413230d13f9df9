# cpack runs this to find the packages of linked libraries. Its own search is slow: it starts a process for each file of
# the package, including content.
set(place ${CPACK_TOPLEVEL_DIRECTORY}/depends)
file(WRITE ${place}/debian/control "Source: vorlank\n")  # dpkg-shlibdeps requires this file
execute_process(COMMAND dpkg-shlibdeps -O ${CPACK_PROGRAMS_FOLDER}/vorlank ${CPACK_PROGRAMS_FOLDER}/vorlank_server
                WORKING_DIRECTORY ${place} OUTPUT_VARIABLE linked ERROR_QUIET OUTPUT_STRIP_TRAILING_WHITESPACE
                COMMAND_ERROR_IS_FATAL ANY)
string(REPLACE "shlibs:Depends=" "" linked "${linked}")
string(APPEND CPACK_DEBIAN_PACKAGE_DEPENDS ", ${linked}")
